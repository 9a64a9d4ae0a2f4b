using System.Globalization;

namespace Wardens.Game;

/// <summary>The thing in the bag that the guide quest asks to be used.</summary>
public sealed class znTutorial_Inventory : znTutorial
{
    protected override void Started()
    {
        EndDoneSave(false);
        base.Started();
    }

    protected override void AddSteps()
    {
        Press("MoveInventory", "BtnInventory");
        Press("MoveUseTap", "BtnUseableItem");
        Press("ClickUseItem", static () => Ui.CurPanel<znUIInventoryPanel>()?.GetFindItem(AskedKey())?.Node, needs: static () => AskedKey() != 0);
        Leave("End");
    }

    /// <summary>What the quest asks for; 0, and a line in the log, when it asks for something else.</summary>
    static int AskedKey()
    {
        var quest = Player.guideQuestInfo.data;
        if (quest is not { type: znE_QUEST_TYPE.Item }) return Wrong(znErrorLog.ERROR_QUEST_TYPE, $"quest type : {quest?.type}");
        if (quest.subType != "InventoryUse") return Wrong(znErrorLog.ERROR_QUEST_TYPE, $"quest subType : {quest.subType}");
        if (!int.TryParse(quest.subType2, CultureInfo.InvariantCulture, out var key)) return Wrong(znErrorLog.ERROR_QUEST_TYPE, $"quest subType2 : {quest.subType2}");
        return Find<znDataInfoInventory>(key) is null ? Wrong(znErrorLog.ERROR_NOT_FOUND_DATA, $"znDataInfoInventory Null Key {key}") : key;

        static int Wrong(int code, string what)
        {
            znErrorLog.Print(false, code, what);
            return 0;
        }
    }
}
