/*
 * Shows one warden at a time with his story, skill, stats, pictures and the reward for finding
 * him. SetData settles which warden is meant and then draws the texts, the picture and the reward
 * button in turn. _leader and _illustSelectIndex are shared by nearly all methods: the warden
 * arrows change the first, the picture arrows only the second. Claiming and equipping just send a
 * request; Refresh redraws the reward button from the player's data.
 */
namespace Wardens.Game;

/// <summary>The page of a warden in the book: who he is, what he looks like, what he can do. The arrows go round through all wardens, owned or not.</summary>
public sealed class znUILeaderIllustratedGuidePanel : znUIPanelHaveTitleBar
{
    [Child] znUIIllustViewer IllustViewer;
    [Child] Text LeaderName, SkillName, TribeText, AttributeText, ClassText, StoryText;
    [Child] Image SkillIcon;
    [Child] znStatGraph UIStatGraph;
    [Child] Button BtnGetReward, BtnEquip;
    [Child("BtnGetReward/Notify")] Node Notify;
    [Child("BtnGetReward/Complete")] Node Complete;
    [Child("BtnEquip/Text")] Text EquipText;
    [Child] Node BtnIllustLeftChange, BtnIllustRightChange, LockIllust, EquipBtnLockObj, EquipBtnIngObj;

    /// <summary>
    /// Null until SetData has found a warden; the click handlers for pictures and equipping rely on
    /// it being set.
    /// </summary>
    znCharacterInfo? _leader;

    /// <summary>Number of the warden's picture that is shown. Turning the page keeps it where possible.</summary>
    int _illustSelectIndex = 1;

    /// <summary>The wardens in the order of the book.</summary>
    public static List<znCharacterInfo> Order =>
        [.. All<znDataInfoBookInfo>().OrderBy(row => row._key).Select(row => Player.leaderInfolist.Find(leader => leader.key == row.characterKey)).OfType<znCharacterInfo>()];

    public override void SetData()
    {
        if (GetMetaValue(znUIMetaType.key) is > 0 and var key) SetLeader(Player.GetCharacterInfo(key));
        // Reached with null when no key was given on the first opening or when the key matches no
        // warden; the first of the book then steps in.
        _leader ??= Order.FirstOrDefault();
        if (_leader is null)
        {
            Log.Error("Leader znCharacterInfo Null");
            return;
        }
        SetBaseInfo(_leader);
        SetLeaderIllust(_leader);
        Refresh();
    }

    /// <summary>Updates the button for the warden's reward.</summary>
    public void Refresh()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.IllustratedGuide);
        if (_leader is null) return;
        // A warden the player lacks has no reward button at all; for an active one it shows either
        // the notice or the completed mark.
        BtnGetReward.Node.Active = _leader.isActive;
        var isTaken = Player.collectedList.IsCollectReward(znCollectType.Leader, _leader.key);
        (BtnGetReward.Interactable, Notify.Active, Complete.Active) = (!isTaken, !isTaken, isTaken);
    }

    void SetLeader(znCharacterInfo? leader)
    {
        _leader = leader;
        // The picture in use is shown first. Without a selected record the number from the
        // previous warden stays, and SetLeaderIllust checks whether it fits.
        if (leader is not null && Player.singleIllustList.Find(picture => picture.characterKey == leader.key && picture.isSelect) is { } chosen)
            _illustSelectIndex = chosen.selectIndex;
    }

    void SetBaseInfo(znCharacterInfo leader)
    {
        var data = leader.data;
        LeaderName.Value = data.GetName();
        TribeText.Value = znGameText.GetText("GT_Tribe_Guide", znGameUtil.GetTribeString(data.tribeType));
        AttributeText.Value = znGameText.GetText("GT_Attribute_Guide", znGameUtil.GetAttributeString(data.attribute));
        ClassText.Value = znGameText.GetText("GT_Class_Guide", znGameUtil.GetClassString(data.classType));
        // The text key is built from the warden's key: 12 gives GT_Leader_Story_12.
        StoryText.Value = znGameText.GetText($"GT_Leader_Story_{leader.key}");
        if (leader.skillInfoList.FirstOrDefault() is { } skill)
        {
            SkillName.Value = skill.data.GetName();
            znAddressables.LoadImage("SkillIcon", skill.data.icon, SkillIcon);
        }
        UIStatGraph.SetData(leader.stat.GetGroupStat());
    }

    void SetLeaderIllust(znCharacterInfo leader)
    {
        var pictures = znDataInfoIllustGroup.GetSingleIllustDataList(leader.key) ?? [];
        // Coming from picture 3 to a warden with only two pictures falls back to 1. The arrows
        // compare this number with the count, which relies on pictures being numbered from 1
        // without gaps.
        if (!pictures.Exists(picture => picture.index == _illustSelectIndex)) _illustSelectIndex = 1;
        IllustViewer.SetBookData(leader.key, _illustSelectIndex);
        (BtnIllustLeftChange.Active, BtnIllustRightChange.Active) = (_illustSelectIndex > 1, _illustSelectIndex < pictures.Count);

        // The first picture is always owned. It has no record, and is in use while no other one is selected.
        var records = Player.singleIllustList.FindAll(record => record.characterKey == leader.key);
        var shown = records.Find(record => record.illustkey == PictureKey(leader));
        var isOwned = shown is null or { isGet: true };
        // With a record, its own isSelect decides. Without one, the picture is in use unless
        // another owned picture is selected: if picture 2 is owned and selected, picture 1 can be
        // equipped, while picture 2 shows as in use.
        var isWorn = shown?.isSelect ?? !records.Exists(record => record is { isGet: true, isSelect: true });
        LockIllust.Active = !isOwned;
        // With a single picture there is nothing to choose, so the button is hidden.
        BtnEquip.Node.Active = pictures.Count > 1;
        BtnEquip.Interactable = isOwned && !isWorn;
        (EquipBtnLockObj.Active, EquipBtnIngObj.Active) = (!isOwned, isWorn);
        EquipText.Key = isWorn ? "GT_CostumeSetting" : "GT_Equip";
    }

    /// <summary>
    /// Turns the shown number into the key that records and the equip request use; 0 when the
    /// warden has no such picture.
    /// </summary>
    int PictureKey(znCharacterInfo leader) => znDataInfoIllustGroup.GetSingleIllustDataList(leader.key)?.Find(picture => picture.index == _illustSelectIndex)?._key ?? 0;

    [Button("BtnLeft")]
    void Previous() => Turn(-1);

    [Button("BtnRight")]
    void Next() => Turn(1);

    void Turn(int step)
    {
        // Order is built anew on each read, so one copy serves for both the position and the
        // count.
        var order = Order;
        if (order.Count == 0) return;
        // Adding the count keeps the remainder from going negative: with five wardens, back from
        // position 0 is (0 - 1 + 5) % 5 = 4, and on from 4 is 0.
        SetLeader(order[(order.IndexOf(_leader!) + step + order.Count) % order.Count]);
        SetData();
    }

    [Button("BtnIllustLeftChange")]
    void PreviousPicture() => ShowPicture(_illustSelectIndex - 1);

    [Button("BtnIllustRightChange")]
    void NextPicture() => ShowPicture(_illustSelectIndex + 1);

    void ShowPicture(int index)
    {
        // Only looks at another picture; nothing is equipped until Equip sends its request.
        _illustSelectIndex = index;
        SetLeaderIllust(_leader!);
    }

    [Button("BtnGetReward")]
    void TakeReward()
    {
        // The conditions of the button are checked again here, so a reward already taken sends no
        // second request.
        if (_leader is { isActive: true } && !Player.collectedList.IsCollectReward(znCollectType.Leader, _leader.key))
            znWPCollectedRewardPacket.Request(znCollectType.Leader, [_leader.key]);
    }

    [Button("BtnSkillInfo")]
    void ExplainSkill()
    {
        // A warden without skills opens no popup; otherwise the first skill is explained at his
        // current rank.
        if (_leader?.skillInfoList.FirstOrDefault() is { } skill) Ui.CreatePopup("UISkillDescUI", new WardenSkill(skill.info, _leader.reinforce, ShowNext: false));
    }

    [Button("BtnEquip")]
    void Equip() => znIllustEquipPacket.Request(PictureKey(_leader!), _leader!.key);
}
