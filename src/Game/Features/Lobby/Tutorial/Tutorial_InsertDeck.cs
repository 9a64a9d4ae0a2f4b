namespace Wardens.Game;

/// <summary>Somebody joins the line, and the player moves him to where he belongs.</summary>
public sealed class Tutorial_InsertDeck : znTutorial
{
    protected override void AddSteps()
    {
        Press("Move", "BtnWarden");
        Press("Tap", "BtnDeck");
        PressSpareLeader("Leader");
        Press("Insert", "BtnInsert");
        Arrange("Drag", static deck => deck.deckList.Exists(place => place is { index: 2, key: > 0 }),
            goal: static () => Ui.CurPanel<znUIBattleDeckPanel>()?.Node.Find("PosInfo/2"));
        Finish("End");
    }
}
