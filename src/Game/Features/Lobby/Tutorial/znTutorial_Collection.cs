namespace Wardens.Game;

/// <summary>The book of returned things, and what it pays.</summary>
public sealed class znTutorial_Collection : znTutorial
{
    protected override void AddSteps()
    {
        Press("Move", "BtnMenu");
        Press("Move2", "BtnCollection");
        Press("GetReward", "BtnAll", End);
    }
}
