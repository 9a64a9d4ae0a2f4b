namespace Wardens.Game;

/// <summary>The camera makes room for everybody.</summary>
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

/// <summary>The bell stands far ahead.</summary>
public sealed class znRuneStageProcessor : znBattleProcessor
{
    public override float GetCameraOffset() => 6;
}

/// <summary>So does the keeper of the kiln.</summary>
public sealed class znLavaGolemStageProcessor : znBattleProcessor
{
    public override float GetCameraOffset() => 6;
}

/// <summary>Foes come from everywhere.</summary>
public sealed class znInfiniteKillStageProcessor : znBattleProcessor
{
    public override void PostProcess()
    {
        base.PostProcess();
        Widen();
    }

    public override float GetCameraOffset() => 0;
}
