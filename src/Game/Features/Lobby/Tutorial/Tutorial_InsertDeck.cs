namespace Wardens.Game;

/// <summary>Puts two wardens into the line. The first one is an archer and stands in front, so the player moves him back: the front belongs to the second one.
/// An archer alone would lose the first fight.</summary>
public sealed class Tutorial_InsertDeck : znTutorial
{
    /// <summary>The guide comes back to it, and by then many have filled the line themselves.</summary>
    protected override bool IsNeeded => Player.GetBattleDeckInfo() is { } deck && HasSpareLeader(deck);

    protected override void AddSteps()
    {
        Press("Move", "BtnWarden");
        Press("Tap", "BtnDeck");
        PressSpareLeader("Leader", isFarthest: true);
        Press("Insert", "BtnInsert");
        Arrange("Drag", static deck => deck.deckList.Exists(place => place is { index: 2, key: > 0 }), EndWhenFull,
            goal: static () => Ui.CurPanel<znUIBattleDeckPanel>()?.Node.Find("PosInfo/2"), words: static () => znGameText.GetText("GT_Tuto_DragThere", First?.data.GetName()));
        PressSpareLeader("Second");
        Press("InsertSecond", "BtnInsert");
        Finish("End");
    }

    /// <summary>Ends the lesson if the player has filled the line by its button.</summary>
    void EndWhenFull()
    {
        if (!IsNeeded) Cancel();
    }

    /// <summary>The warden at the front.</summary>
    static znCharacterInfo? First => Player.GetBattleDeckInfo()?.deckList.Find(place => place.index == 1) is { } place ? Player.GetCharacterInfo(place.key) : null;
}
