namespace Wardens.Game;

/// <summary>Shows how far the player is in what the stage asks of him, and the grade that he would have now.</summary>
public abstract class znUIBattleContentsBase : Widget
{
    [Child("Grade")] Image? _gradeIcon;

    int _prevGrade = -1;

    /// <summary>It works out the grade by itself; the server's answers do not matter.</summary>
    protected virtual bool IsOwnGrade => false;

    /// <summary>Something that it shows has changed.</summary>
    public virtual void SetData()
    {
    }

    /// <summary>Asks which grade has been reached.</summary>
    public void SetGrade()
    {
        if (_gradeIcon is { ActiveInTree: true }) znBattleRealTimeGradePacket.Request();
    }

    /// <summary>Shows a grade; 0 is none.</summary>
    public void SetGrade(int grade)
    {
        if (!_gradeIcon || grade == _prevGrade) return;
        _prevGrade = grade;
        if (grade == 0) znAddressables.HideImage(_gradeIcon);
        else znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(grade), _gradeIcon);
    }

    /// <summary>The server tells the grade that has been reached.</summary>
    public void SetRealTimeGrade(int grade)
    {
        if (!IsOwnGrade) SetGrade(grade);
    }

    public void HideGrade()
    {
        if (_gradeIcon) _gradeIcon.Node.Parent!.Active = false;
    }

    protected override void Started() => SetData();
}
