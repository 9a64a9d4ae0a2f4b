namespace Wardens.Game.Tests;

/// <summary>A test about actors on an open field, without a battle around them.</summary>
public abstract class FieldTest : GameTest
{
    protected const int Captain = 10110001, Marauder = 10410002;

    protected FieldTest()
    {
        var ground = new Node("Ground").Add<Ground>();
        ground.Size = new Vector2(40, 10);
        Game.App.Navigation.Build();
        Game.App.Run(() => Game.App.Navigation.Ready);
    }

    ulong _uid;

    /// <summary>Lets somebody appear so far to the right of the middle.</summary>
    protected znCharacter Spawn(int key, float x, int level = 1) =>
        znCharacterManager.Instance.SpawnCharacter(new znSpawnInfo { key = key, level = level, uid = ++_uid, pos = new Vector3(x, 0, 0) });

    /// <summary>Reads a script of its own in place of one of the game's.</summary>
    protected void Write(string file, string records) => Game.App.Assets.Put(file, $"<Root>\n{records}\n</Root>");
}
