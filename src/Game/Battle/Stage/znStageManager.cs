namespace Wardens.Game;

/// <summary>Builds the ground on which a battle is fought.</summary>
public sealed class znStageManager : znSingleton<znStageManager>
{
    Action? cbStageClear;

    /// <summary>The ground of this battle; none anywhere else.</summary>
    public znStageComponent? comStage
    {
        get => field ? field : null;
        private set;
    }

    /// <summary>Lets a foe appear at a place, with further levels; none when the battle does not allow it.</summary>
    public Func<znDataInfoSpawnData, Node, int, znCharacter?>? cbSpawnCharacter { get; private set; }

    /// <summary>False when there is no such stage or sector.</summary>
    public bool LoadStage(int stage, int sectorIndex, Action stageClear, Func<znDataInfoSpawnData, Node, int, znCharacter?> spawnCharacter)
    {
        (cbStageClear, cbSpawnCharacter) = (stageClear, spawnCharacter);
        if (Find<znDataInfoStage>(stage) is not { } row || row.GetSector(sectorIndex) is not { } sector) return false;
        if (comStage is not { } known || known.data != row || known.mapPrefab != sector.mapPrefab)
        {
            Clear();
            comStage = znAddressables.LoadPrefab("BattleStage")?.Get<znStageComponent>();
        }
        return comStage is { } ground && ground.SetData(row, sector);
    }

    /// <summary>What the stage asks for has been done.</summary>
    public void StageClear() => cbStageClear?.Invoke();

    public void Clear()
    {
        if (comStage is not { } ground) return;
        ground.Clear();
        ground.Node.Destroy();
        comStage = null;
    }
}
