namespace Wardens.Game;

/// <summary>From the lobby to the first request on the board.</summary>
public sealed class znTutorial_StartRequest : znTutorial
{
    protected override void AddSteps()
    {
        Press("MoveMenu", "BtnMenu");
        Press("MoveRequest", "BtnRequestBoard");
        Press("BtnSet", "BtnRequestStaffing", End);
    }
}
