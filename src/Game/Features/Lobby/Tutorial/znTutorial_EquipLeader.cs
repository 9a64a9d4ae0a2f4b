/*
 * Leads from the mission button over the world map to the deck, where a leader is inserted and
 * dragged into line before the battle starts.
 */
namespace Wardens.Game;

/// <summary>Dunstan joins the line on the way to a battle.</summary>
public sealed class znTutorial_EquipLeader : znTutorial
{
    const int _redleaderKey = 10210002;

    protected override void AddSteps()
    {
        Press("Move", "BtnMission");
        Press("WorldMapItem", static () => Ui.CurPanel<znUIWorldMap>()?.GetCurrentStageItem()?.Node);
        Press("ReadyBattle", "BtnEnter");
        PressSpareLeader("Leader", static deck => deck.GetLeader(_redleaderKey) is null);
        Press("Insert", "BtnInsert");
        // True for a deck with someone in it but nobody at index 1: places 0 and 2 pass, 0 and 1
        // do not.
        Arrange("Drag", static deck => deck.deckList.Count > 0 && !deck.deckList.Exists(place => place.index == 1), () => EndDoneSave(false));
        Press("Start", "BtnBattleStart", End);
    }
}
