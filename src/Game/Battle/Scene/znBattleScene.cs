namespace Wardens.Game;

/// <summary>A leader of the deck on the field, with his followers; most have none.</summary>
public readonly record struct DeckEntry(znCharacter leader, List<znCharacter>? members);

/// <summary>Leads a battle from its first frame to its result.</summary>
/// <remarks>The other files tell how it begins, who takes part, what the player can order, and how it ends.</remarks>
public sealed partial class znBattleScene : znBattleSceneBase
{
    static znBattleScene? _battle;

    readonly znObjectPool<znBattleDropItem> dropItem = new();
    readonly List<znActorComponent> actorList = [];

    /// <summary>The battle that is fought; none anywhere else.</summary>
    public static znBattleScene? battle => _battle ? _battle : null;

    /// <summary>In the order of the deck.</summary>
    public List<DeckEntry> deckInfo { get; } = [];

    public znUIBattle? uiBattle { get; private set; }

    /// <summary>The dialog before or after the battle, while it is open.</summary>
    public znUIBattleDialog? uiDialog { get; private set; }

    /// <summary>Shows the great moments; none in an unseen battle.</summary>
    public BattleShow? show { get; private set; }

    public znBattleDamageRecordManager damageRecordManager { get; private set; } = null!;

    public bool isBattleActive => state == znBattleState.Play;

    /// <summary>True once all fighters are in their places.</summary>
    public bool loadComplete { get; private set; }

    /// <summary>The server has judged the battle.</summary>
    public bool isBattleComplete { get; private set; }

    public override void Clear()
    {
        base.Clear();
        pc = null;
        if (damageRecordManager) damageRecordManager.Clear();
        znSkillTimelinePlayer.Instance.Clear();
        if (dropItem.isInit) dropItem.RemoveAll();
        znStageManager.Instance.Clear();
    }

    /// <summary>Somewhere on the ground.</summary>
    public override Vector3 GetRandomPosition()
    {
        var pos = Vector3.Zero;
        if (znStageManager.Instance.comStage is { } stage) znGameUtil.GetRandomPosition(stage.bound.Min, stage.bound.Max, ref pos);
        return pos;
    }

    public override Vector3 GetRandomPosition(Vector3 centerPos, float radius)
    {
        var pos = centerPos;
        znGameUtil.GetRandomPosition(centerPos, radius, ref pos);
        return pos;
    }

    public override void BattleStop(bool stop)
    {
        base.BattleStop(stop);
        if (uiBattle) uiBattle.StopTime(stop);
    }

    protected override void Created()
    {
        base.Created();
        _battle = this;
        SetState(znBattleState.Loading);
    }
}
