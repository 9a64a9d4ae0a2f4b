namespace Wardens.Game;

/// <summary>Holds all actors of the scene: makes them, finds them and lets them go.</summary>
public sealed partial class znCharacterManager : znSingleton<znCharacterManager>
{
    public Node rootCharacter => field ? field : field = new Node("RootCharacter");

    /// <summary>In the order in which they came.</summary>
    public List<znCharacter> characterList { get; } = [];

    /// <summary>Called for each actor that joins a battle, and for each that is removed from it.</summary>
    public Action<znCharacter>? cbSpawnCharacter { get; set; }
    public Action<znCharacter>? cbRemoveCharacter { get; set; }

    /// <summary>Creates an actor without a battle, as in the camp of the lobby.</summary>
    /// <param name="aiChart">In place of the one in his row.</param>
    /// <param name="state">His states from the start.</param>
    public znCharacter CreateCharacter(znCharacterInfo info, Vector3 spawnPos, Quaternion rotation, string aiChart = "", znCharacterState state = znCharacterState.None)
    {
        var data = info.data;
        var node = new Node(data.model, rootCharacter) { Position = spawnPos };
        var actor = node.Add<znCharacter>();
        actor.Stand(App.Current.Assets.LoadNow<FigureData>(data.model), isShadow: !data.noTargeting);
        actor.Init(info, aiChart, state);
        // Half a turn faces left.
        if (Vector3.Transform(Vector3.UnitX, rotation).X < 0) actor.Face(false);
        characterList.Add(actor);
        return actor;
    }

    /// <summary>Puts an actor on the field, with the ring under his feet that tells wardens and bosses apart, and with all that the battle adds.</summary>
    public znCharacter SpawnCharacter(znCharacterInfo info, Vector3 spawnPos, Quaternion rotation)
    {
        var actor = CreateCharacter(info, spawnPos, rotation);
        if (PlatformOf(info.data) is { } platform)
            actor.Ring = znEffectManager.Instance.ProcessAttachEffect(actor, znEffectManager.Instance.GetData(platform), true)?.Node.GetAll<FootRing>().FirstOrDefault();
        cbSpawnCharacter?.Invoke(actor);
        return actor;
    }

    /// <summary>Creates an actor for a character that is not saved, such as a summon.</summary>
    public znCharacter SpawnCharacter(znSpawnInfo spawn)
    {
        var info = new znCharacterInfo();
        info.SetData(new() { key = spawn.key, level = spawn.level }, spawn.uid, spawn.setAttribute, null);
        return SpawnCharacter(info, spawn.pos, spawn.rot);
    }

    /// <summary>Loads all characters again after new game data has come.</summary>
    public void Reset()
    {
        foreach (var actor in characterList.ToArray())
        {
            actor.info.SetData(actor.info.param, 0, znAttributeType.Count, null);
            actor.Init(actor.info);
        }
    }

    public void Clear()
    {
        foreach (var actor in characterList.ToArray())
        {
            if (!actor) continue;
            actor.Clear();
            actor.Node.Destroy();
        }
        characterList.Clear();
    }

    public void Remove(znCharacter? actor, float delay)
    {
        if (!actor) return;
        actor.info.OnDestroy();
        characterList.Remove(actor);
        actor.Node.Destroy(delay);
    }

    /// <summary>The same, but the battle first takes back what it has lent, such as the health bar.</summary>
    public void RemoveCharacter(znCharacter? actor, float delay)
    {
        if (!actor) return;
        cbRemoveCharacter?.Invoke(actor);
        Remove(actor, delay);
    }

    /// <summary>Stops all who live, or lets them go on.</summary>
    public void AllStop(bool isStop)
    {
        for (var i = 0; i < characterList.Count; i++)
        {
            var actor = characterList[i];
            if (!actor || actor.isDead) continue;
            actor.comAI.ChangeAI(znAIChangeType.Clear);
            if (isStop) actor.AddState(znCharacterState.AllStop, true);
            else actor.RemoveAllStop();
        }
    }

    static string? PlatformOf(znDataInfoCharacter data) => data.characterType switch
    {
        znCharacterType.Boss => "Attr_Fire_Enemy",
        znCharacterType.Player => "Attr_Main",
        znCharacterType.WardenLeader => $"Attr_{data.attribute}",
        _ => null,
    };
}
