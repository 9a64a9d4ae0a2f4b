namespace Wardens.Game;

/// <summary>A lesson about the captain's gear.</summary>
public abstract class ItemTutorial : znTutorial
{
    protected static znUIItemListView? Items => (Ui.CurPanel<znUICharacterPanel>()?.GetPanel((int)znCharacterTab.Item) as znUIItemPanel)?.listView;

    /// <summary>Something lies ready that is better than what the captain wears.</summary>
    protected static bool HasBetter() => znUIItemListView.FindBetterItem() is not null;
}

/// <summary>Shows how to put gear on, and the button that chooses the best.</summary>
public sealed class znTutorial_EquipItem : ItemTutorial
{
    protected override void AddSteps()
    {
        Press("MoveMain", "BtnCharacter");
        Press("MoveTap", "BtnItem");
        Press("EquipItem", static () => Items?.GetBetterItem(), needs: HasBetter);
        Press("BtnEquip", "BtnEquip", () => EndDoneSave(false));
        Press("BtnClose", "BtnClose");
        Explain("HighlightAutoEquip", "BtnAutoEquip");
        Leave("End");
    }
}

/// <summary>Shows how to put gear on, and leads back to the lobby.</summary>
public sealed class znTutorial_MainEquipmentEquip : ItemTutorial
{
    protected override void AddSteps()
    {
        Press("TutoMove", "BtnCharacter");
        Press("OnClickEquipmentTap", "BtnItem");
        Press("OnClickEquipmentItem", static () => Items?.GetBetterItem(), needs: HasBetter);
        Press("OnClickEquipmentEquip", "BtnEquip", () => EndDoneSave(false));
        GoHome("OnClickExit");
        Finish("TutoEnd");
    }
}

/// <summary>Shows how to raise gear with whetstones.</summary>
public sealed class znTutorial_MainEquipmentLevelUp : ItemTutorial
{
    protected override void AddSteps()
    {
        Press("TutoMove", "BtnCharacter");
        Press("OnClickEquipmentTap", "BtnItem");
        Press("OnClickEquipmentItem", static () => Items?.GetWornLevelUpItem() ?? Items?.GetPossibleLevelUpItem());
        Explain("HighlightEquipmentLevelUp", "BtnLevelup");
        Explain("HighlightEquipmentCombine", "BtnCombine");
        PressUntil("OnClickEquipmentLevelUp", "BtnLevelup", static () => Player.guideQuestInfo.IsComplete()
            || Ui.CurPopup<znUIItemDescUI>() is not { } item || !item.CheckLevel(false) || !item.CheckGoods());
        Press("BtnClose", "BtnClose");
        GoHome("OnClickExit");
        Finish("TutoEnd");
    }
}
