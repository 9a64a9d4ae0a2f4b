namespace Wardens.Game.Tests;

/// <summary>A test about actors on an open field, without a battle around them.</summary>
public abstract class FieldTest : GameTest
{
    protected const int Captain = 10110001, Marauder = 10410002, Duskwing = 10410001, StrawSergeant = 10510002, MotherSnuffle = 10420001;

    ulong _uid;

    protected FieldTest()
    {
        var ground = new Node("Ground").Add<Ground>();
        ground.Size = new Vector2(40, 10);
        Game.App.Navigation.Build();
        Game.App.Run(() => Game.App.Navigation.Ready);
    }

    /// <summary>Spawns a fighter at this distance to the right of the middle.</summary>
    protected znCharacter Spawn(int key, float x, int level = 1, string ai = "")
    {
        var actor = znCharacterManager.Instance.SpawnCharacter(new znSpawnInfo { key = key, level = level, uid = ++_uid, pos = new Vector3(x, 0, 0) });
        if (ai.Length > 0) actor.comAI.Init(ai);
        // In a battle, the stage decides when fighters begin to look for enemies.
        actor.AddState(znCharacterState.CantFindEnemy, false);
        return actor;
    }

    /// <summary>Adds records to a list of scripts and reads all scripts again. Returns the errors and warnings of the log.</summary>
    protected List<string> Add(string list, string records)
    {
        Game.App.Assets.Put(list, $$"""{ "assets": ["{{list.Replace("List", "s")}}", "My{{list}}"] }""");
        Write($"My{list}", records);
        return GameData.Lines(() =>
        {
            znAIDataRegistry.Instance.Init();
            znActionChartRegistry.Instance.Init();
        });
    }

    /// <summary>Replaces a script of the game.</summary>
    protected void Write(string file, string records) => Game.App.Assets.Put(file, $"<Root>\n{records}\n</Root>");
}
