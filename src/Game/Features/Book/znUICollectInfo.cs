namespace Wardens.Game;

/// <summary>A find in the book. What is missing lies under a lock; what was found pays once, and a touch tells more about it.</summary>
public abstract class znUICollectInfoBase : Widget
{
    [Child] Text RewardCount;
    [Child] Image RewardIcon;
    [Child] Node Content, LockInfo, RewardInfo;

    int _key;

    protected abstract znCollectType Type { get; }

    /// <param name="isOpen">The player has it, or had it once.</param>
    protected void SetData(int key, bool isOpen)
    {
        _key = key;
        LockInfo.Active = !isOpen;
        Content.ShowOwned(isOpen);
        RewardInfo.Active = isOpen && !Player.collectedList.IsCollectReward(Type, key);
        if (!RewardInfo.Active || Need<znDataInfoReward>(znGameUtil.GetCollectReward(Type, key)) is not { } reward) return;
        RewardCount.Value = znGameText.GetCommaString(reward.count);
        znGameUtil.SetRewardIcon(reward.GetInfoParam(), RewardIcon);
    }

    [Button("BtnDetail")]
    protected abstract void OnClickDetail();

    [Button("RewardInfo")]
    void OnClickGetReward() => znWPCollectedRewardPacket.Request(Type, [_key]);
}

/// <summary>A warden in the book.</summary>
public sealed class znUICollectLeaderInfo : znUICollectInfoBase
{
    [Child] znUILeaderItem_Info UILeaderItem_Info;

    protected override znCollectType Type => znCollectType.Leader;

    public void SetData(znCharacterInfo leader)
    {
        UILeaderItem_Info.SetData(leader);
        SetData(leader.key, leader.isActive);
    }

    protected override void OnClickDetail() => Ui.CreatePanel("UILeaderIllustratedGuidePanel")?.AddMeta(znUIMetaType.key, UILeaderItem_Info.info!.key);
}

/// <summary>A piece of gear in the book.</summary>
public sealed class znUICollectItemInfo : znUICollectInfoBase
{
    [Child] znUIItemInfo Gear;

    protected override znCollectType Type => znCollectType.Item;

    public void SetData(znItemInfo item)
    {
        Gear.SetData(item);
        SetData(item.key, item.level > 0);
    }

    protected override void OnClickDetail() => Ui.CreatePopup("UICollectItemDesc", Gear.info!);
}

/// <summary>A special weapon in the book.</summary>
public sealed class znUICollectSpecialWeaponInfo : znUICollectInfoBase
{
    [Child] znUISpecialWeaponInfo Gear;

    protected override znCollectType Type => znCollectType.SpecialWeapon;

    public void SetData(znSpecialWeaponInfo weapon)
    {
        Gear.SetData(weapon);
        SetData(weapon.key, weapon.isActive);
    }

    /// <summary>Elsewhere a click on the picture opens the popup to raise and equip the weapon, not the one of the book.</summary>
    [Button("Gear")]
    protected override void OnClickDetail() => Ui.CreatePopup("UICollectSpecialWeaponDesc", Gear.info!);
}

/// <summary>A skill of the captain in the book. More about it stands on his own page.</summary>
public sealed class znUICollectSkillInfo : znUICollectInfoBase
{
    [Child] znUISkillItem SkillItem;

    znSkillInfo? _skill;

    protected override znCollectType Type => znCollectType.Skill;

    public void SetData(znSkillInfo skill)
    {
        _skill = skill;
        SkillItem.SetData(skill, setGray: false);
        SetData(skill.key, skill.level > 0);
    }

    protected override void OnClickDetail()
    {
        if (!otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.MainCharacter)) return;
        Ui.CreatePanel("UIL_CharacterPanel")?.AddMeta(znUIMetaType.Tap, (int)znCharacterTab.Skill);
        Ui.CreatePopup("UIMainSkillDescUI", _skill);
    }
}
