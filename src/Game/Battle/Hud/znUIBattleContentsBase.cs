namespace Wardens.Game;

/// <summary>Shows how far the player is in what the stage asks of him.</summary>
public abstract class znUIBattleContentsBase : Widget
{
    /// <summary>Something that it shows has changed.</summary>
    public virtual void SetData()
    {
    }

    /// <summary>Asks which grade has been reached.</summary>
    public void SetGrade()
    {
    }

    public void SetGrade(int grade)
    {
    }

    /// <summary>The server tells the grade that has been reached.</summary>
    public void SetRealTimeGrade(int grade)
    {
    }
}
