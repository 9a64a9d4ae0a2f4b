/*
 * Lets the player open the popup with a real press, then acts itself when the first item's button
 * is pressed.
 */
namespace Wardens.Game;

/// <summary>The first blessing of the camp fire, which costs nothing.</summary>
public sealed class znTutorial_AccountBuff : znTutorial
{
    static znUIAccountBuffItem? First => Ui.CurPopup<znUIAccountBuffInfoUI>()?.Node.GetAll<znUIAccountBuffItem>()[0];

    protected override void AddSteps()
    {
        Press("MoveUI", "UIAccountBuffInfo");
        Replace("AttackBuffBtn", static () => First?.Node.Find("BtnActive"), () =>
        {
            First?.TutorialEvent("");
            // False saves but keeps the tutorial's node, so that Next still reaches the step that
            // removes it.
            EndDoneSave(false);
        });
        Leave("End");
    }
}
