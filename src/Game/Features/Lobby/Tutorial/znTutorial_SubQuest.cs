namespace Wardens.Game;

/// <summary>How to call the whole watch to the captain, in the first battle for a neighbour.</summary>
public sealed class znTutorial_SubQuest : BattleTutorial
{
    protected override void AddSteps()
    {
        CallAll("LeaderCallButton");
        Leave("End");
    }
}
