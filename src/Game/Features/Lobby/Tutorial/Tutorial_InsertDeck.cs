namespace Wardens.Game;

/// <summary>Somebody joins the line, and the player moves him to where he belongs. It is a bow: whoever comes first stands in front, and the shields belong there.</summary>
public sealed class Tutorial_InsertDeck : znTutorial
{
    protected override void AddSteps()
    {
        Press("Move", "BtnWarden");
        Press("Tap", "BtnDeck");
        PressSpareLeader("Leader", isFarthest: true);
        Press("Insert", "BtnInsert");
        Arrange("Drag", static deck => deck.deckList.Exists(place => place is { index: 2, key: > 0 }),
            goal: static () => Ui.CurPanel<znUIBattleDeckPanel>()?.Node.Find("PosInfo/2"), words: static () => znGameText.GetText("GT_Tuto_DragThere", First?.data.GetName()));
        Finish("End");
    }

    /// <summary>Whoever stands in front.</summary>
    static znCharacterInfo? First => Player.GetBattleDeckInfo()?.deckList.Find(place => place.index == 1) is { } place ? Player.GetCharacterInfo(place.key) : null;
}
