/*
 * Turns the bag item's reward group into a list of wardens and lets the player pick one. SetData
 * builds the list and picks its first entry. Select then redraws the list and the details, and it
 * is also the callback of the cells, so a click leads back to it. The pick is kept in info, which
 * the skill button and Confirm read; Confirm asks first and then requests the use of one item for
 * that warden.
 */
namespace Wardens.Game;

/// <summary>An item of the bag that brings a warden of the player's choice.</summary>
public sealed record WardenChoiceItem(znInventoryItemInfo Item);

/// <summary>Lets the player look at the wardens on offer and call one of them.</summary>
public sealed class znUILeaderSelectItemPopup : znUIPopup<WardenChoiceItem>
{
    [Child] znUIListView<znUILeaderSelectItem> ListView;
    [Child] znUIIllustViewer IllustViewer;
    [Child] znStatGraph UIStatGraph;
    [Child] Text LeaderName, SkillName;
    [Child] Image Bg, SkillIcon, Type, Class;

    List<znCharacterInfo> _leaders = [];

    public znCharacterInfo? info { get; private set; }

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        var rewards = new List<znDataInfoReward>();
        Need<znDataInfoRewardGroup>(Subject.Item.data!.param1)?.GetAllRewards(rewards);
        // OfType drops rewards whose value yields no warden. A missing reward group leaves the
        // list empty, and Select then gets null.
        _leaders = [.. rewards.Select(reward => Player.GetCharacterInfo(reward.value)).OfType<znCharacterInfo>()];
        Select(_leaders.FirstOrDefault());
    }

    void Select(znCharacterInfo? leader)
    {
        info = leader;
        // The whole list is filled again on each pick, so that the mark leaves the old cell and
        // lands on the new one.
        ListView.Fill(_leaders, (item, entry) =>
        {
            item.SetData(entry, Select);
            item.Select(entry == leader);
        });
        if (leader is null) return;
        var data = leader.data;
        IllustViewer.SetCommonData(leader.key);
        UIStatGraph.SetData(leader.stat.GetGroupStat());
        LeaderName.Value = data.GetName();
        znGameUtil.SetClassType(data.classType, Type);
        znGameUtil.SetAttribute(data.attribute, Class);
        Bg.Color = Theme.ColorOf($"attribute-{data.attribute.ToString().ToLowerInvariant()}");
        if (leader.skillInfoList.FirstOrDefault() is not { } skill) return;
        SkillName.Value = skill.data.GetName();
        znAddressables.LoadImage("SkillIcon", skill.data.icon, SkillIcon);
    }

    [Button("BtnSkillInfo")]
    void ExplainSkill()
    {
        if (info?.skillInfoList.FirstOrDefault() is { } skill) Ui.CreatePopup("UISkillDescUI", new WardenSkill(skill.info, info.reinforce));
    }

    [Button("BtnConfirm")]
    void Confirm()
    {
        // The local copy keeps the answer tied to the warden named in the question, even if info
        // changes while the box is open.
        if (info is not { } leader) return;
        var question = leader.isActive ? "GT_LeaderSelectItem_StoneDesc" : "GT_LeaderSelectItem_ConfirmDesc";
        Ui.OfferMessageBox(znGameText.GetText("GT_LeaderSelectItem_Label"), znGameText.GetText(question, leader.data.GetName()), () =>
        {
            Close();
            znInventoryUsePacket.Request(Subject.Item.key, 1, leader.key);
        }, () => { });
    }
}

/// <summary>A warden on offer.</summary>
public sealed class znUILeaderSelectItem : CharacterCell
{
    [Child] Text Name;

    Action<znCharacterInfo>? _select;

    /// <summary>
    /// Must run before a click can count: until then _select is null and Choose does nothing.
    /// </summary>
    public void SetData(znCharacterInfo leader, Action<znCharacterInfo> select)
    {
        (info, _select) = (leader, select);
        Name.Value = leader.data.GetName();
        SetIcon(leader.data.iconSmall, leader);
        SetKind(leader.data);
    }

    [Button]
    void Choose() => _select?.Invoke(info!);
}
