namespace Wardens.Game;

/// <summary>The camera zooms out until all fighters are in view.</summary>
public class znGoldStageProcessor : znBattleProcessor
{
    public override void PostProcess()
    {
        base.PostProcess();
        Widen();
    }

    public override float GetCameraOffset() => 0;
}

/// <summary>The straw figure stays in sight too.</summary>
public sealed class znScarecrowBattleProcessor : znGoldStageProcessor
{
    public override void PostProcess()
    {
        base.PostProcess();
        if (znCharacterManager.Instance.GetCharacter(znCharacterType.Contents_Scarecrow) is { } straw) FieldCamera()?.SetSubTargetList(straw);
    }
}

/// <summary>The camera looks further ahead, to where the bell stands.</summary>
public sealed class znRuneStageProcessor : znBattleProcessor
{
    public override float GetCameraOffset() => 6;
}

/// <summary>The camera looks further ahead, to where the keeper of the kiln stands.</summary>
public sealed class znLavaGolemStageProcessor : znBattleProcessor
{
    public override float GetCameraOffset() => 6;
}

/// <summary>The camera makes room for foes who come from everywhere.</summary>
public sealed class znInfiniteKillStageProcessor : znBattleProcessor
{
    public override void PostProcess()
    {
        base.PostProcess();
        Widen();
    }

    public override float GetCameraOffset() => 0;
}
