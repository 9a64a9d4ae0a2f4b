/*
 * Shows the player's finds one kind at a time and lets him claim the rewards of the open page
 * together. Both the parameterless SetData and SetTap end in SetData(znCollectType), which stores
 * the kind in type and then redraws the tabs, the list, the alarms and the claim button from it.
 * FillPage, GetUnclaimedKeys and TakeAll read type instead of taking a parameter, so it has to be
 * set before they run.
 */
namespace Wardens.Game;

/// <summary>The book of returned things: all that can be found again, a page for each kind. Every find pays once.</summary>
public sealed class znUICollectPanel : znUIPanelHaveTitleBar
{
    [Child] znUIListView<znUICollectLeaderInfo> LeaderListView;
    [Child] znUIListView<znUICollectItemInfo> ItemListView;
    [Child] znUIListView<znUICollectSpecialWeaponInfo> SpecialWeaponListView;
    [Child] znUIListView<znUICollectSkillInfo> SkillListView;
    [Child] Button BtnAll;

    readonly znUIAlarmList<znCollectAlarmType> _redDot = new(znCollectAlarmCheck.Check);

    /// <summary>The page that is open; the player finds it again.</summary>
    public znCollectType type { get; private set; }

    public override void SetTap(int tab) => SetData((znCollectType)tab);

    /// <summary>
    /// A tab handed over as meta wins; without one the page last open is shown again, or the kind
    /// with value 0 on the first opening.
    /// </summary>
    public override void SetData() => SetData(IsMeta(znUIMetaType.Tap) ? (znCollectType)GetMetaValue(znUIMetaType.Tap) : type);

    public void SetData(znCollectType tab)
    {
        type = tab;
        RulesHost.Now.ReportGuideQuest(znE_QUEST_TYPE.OpenUI, $"Collection_{type}", 1);
        tapButtons!.Select((int)type);
        FillPage();
        _redDot.UpdateAlarm(0.3f);
        // The button only looks disabled, because TakeAll answers a click on an empty page with a
        // message.
        BtnAll.LooksDisabled = GetUnclaimedKeys().Count == 0;
        BtnAll.ShowDotIf(znCollectAlarmCheck.Check(type));
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.CollectInfo);
        // Help pages count from 1 and kinds from 0, so kind 2 asks for help page 3.
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.Collect, (int)type + 1);
    }

    protected override void Created() => _redDot.AddAlarms(Node, ("BtnLeader", znCollectAlarmType.Leader), ("BtnItem", znCollectAlarmType.Item),
        ("BtnSpecialWeapon", znCollectAlarmType.SpecialWeapon), ("BtnSkill", znCollectAlarmType.Skill));

    void FillPage()
    {
        (LeaderListView.Node.Active, ItemListView.Node.Active) = (type == znCollectType.Leader, type == znCollectType.Item);
        (SpecialWeaponListView.Node.Active, SkillListView.Node.Active) = (type == znCollectType.SpecialWeapon, type == znCollectType.Skill);
        // Only the list of the open kind is filled; the hidden ones are filled anew when their
        // page is opened.
        switch (type)
        {
            case znCollectType.Leader:
                LeaderListView.Fill(znUILeaderIllustratedGuidePanel.Order, (cell, leader) => cell.SetData(leader));
                break;
            case znCollectType.Item:
                ItemListView.Fill(Player.itemInfoList, (cell, item) => cell.SetData(item));
                break;
            case znCollectType.SpecialWeapon:
                SpecialWeaponListView.Fill(Player.specialWeaponInfoList.FindAll(IsKnown), (cell, weapon) => cell.SetData(weapon));
                break;
            case znCollectType.Skill:
                SkillListView.Fill(Player.skillInfoList, (cell, skill) => cell.SetData(skill));
                break;
        }
    }

    /// <summary>The weapon of a warden who is not in the game yet stays a secret.</summary>
    static bool IsKnown(znSpecialWeaponInfo weapon) => weapon.specialWeaponData is { } row && (row.ownerKey < 1 || Need<znDataInfoCharacter>(row.ownerKey) is { isOpen: true });

    /// <summary>The finds on this page that have not paid yet.</summary>
    List<int> GetUnclaimedKeys()
    {
        // GetCollectRewardAll adds to the list it is given, so each call starts with a new one.
        var keys = new List<int>();
        Player.GetCollectRewardAll(type, keys);
        return keys;
    }

    [Button("BtnAll")]
    void TakeAll()
    {
        // The keys are gathered again at the click, so the request follows the present state and
        // not that of the last redraw.
        if (GetUnclaimedKeys() is { Count: > 0 } keys) znWPCollectedRewardPacket.Request(type, keys);
        else Ui.MessageBoxGameText("GT_No_Get_Reward");
    }
}
