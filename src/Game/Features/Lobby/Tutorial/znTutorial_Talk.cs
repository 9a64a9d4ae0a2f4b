namespace Wardens.Game;

/// <summary>A step in which a speaker only talks.</summary>
public class znTutorial_Talk : znTutorial
{
    protected override void AddSteps() => Finish("TutoEnd");
}

/// <summary>What grades do, told beside the bell.</summary>
public sealed class znTutorial_GachaLeader : znTutorial
{
    protected override void AddSteps() => Finish("End");
}

/// <summary>What the captain's level is good for.</summary>
public sealed class Tutorial_MainLevelup : znTutorial
{
    protected override void AddSteps() => Finish("End");
}
