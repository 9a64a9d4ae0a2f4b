namespace Wardens.Game;

/// <summary>Part of what a time reward gives: one thing, or something that stands for a package or a group, which a click lists.</summary>
public sealed class znUITimeRewardItem : Widget
{
    [Child] Image? Frame;
    [Child] Image Icon;
    [Child("Icon/Grade")] Image Grade;
    [Child] Text Count;

    readonly znUIStarGrade _starSetter = new();
    znDataInfoRewardPackage? _packageInfo;
    znTimeRewardInfoParam? _timeRewardInfo;
    znRewardInfoParam? _info;

    // What it shows: a reward, a package or a group. Count stands for something that a click cannot open.
    znDataInfoType _eType = znDataInfoType.Count;

    public float specialRate { get; private set; }

    /// <summary>What kind of things a package holds.</summary>
    public znRewardType type => _packageInfo?.GetRewardType() ?? znRewardType.None;

    public void SetData(znDataInfoReward reward, znDataInfoRewardPackage? package = null, float rate = 0)
    {
        SetData(reward.GetInfoParam());
        (_packageInfo, specialRate) = (package, rate);
    }

    public void SetData(znRewardInfoParam record)
    {
        SetInfo(znDataInfoType.Reward, info: record);
        if (record.pType == znRewardType.SpecialWeapon) SetSpecialWeapon(record.pValue);
        else if (record.pType == znRewardType.Item) SetItem(record.pValue);
        Count.Value = znGameText.GetNumberShort(record.pCount);
        znGameUtil.SetRewardIcon(record, Icon);
    }

    /// <summary>Shows a package by an icon of its own. Without a count it can only be opened when it gives several things.</summary>
    public void SetData(znDataInfoRewardPackage package, string atlas, string icon, float rate, int count)
    {
        var opens = count > 0 || package is { getType: znRewardGetType.All, package.Count: > 1 };
        SetInfo(opens ? znDataInfoType.RewardPackage : znDataInfoType.Count, package);
        specialRate = rate;
        Show(atlas, icon, count > 0 ? znGameText.GetNumberShort(count) : "");
    }

    /// <summary>Shows a package with all that several entries give of it.</summary>
    public void SetData(znTimeRewardInfoParam entry, float count)
    {
        SetInfo(znDataInfoType.RewardPackage, Need<znDataInfoRewardPackage>(entry.key), entry);
        Show(entry.atlasName, entry.iconName, znGameText.GetNumberShort(count));
    }

    public void SetGroupData(znTimeRewardInfoParam entry, int count)
    {
        SetInfo(znDataInfoType.RewardGroup, entry: entry);
        Show(entry.atlasName, entry.iconName, znGameText.GetNumberShort(count));
    }

    public void SetItem(int key)
    {
        if (Need<znDataInfoItem>(key) is { } item) SetRank(item.grade, item.starGrade);
    }

    /// <summary>A weapon made for one warden shows no grade.</summary>
    public void SetSpecialWeapon(int key)
    {
        if (Need<znDataInfoSpecialWeapon>(key) is { ownerKey: 0 } weapon) SetRank(weapon.grade, weapon.starGrade);
    }

    public void SetMember(int key)
    {
        if (Need<znDataInfoCharacter>(key) is { } character) SetRank(character.grade, character.starGrade);
    }

    protected override string? GetTooltip(string name) => _eType == znDataInfoType.Reward && _info is not null ? znGameUtil.GetRewardTip(_info) : null;

    protected override void Created() => _starSetter.Init(Icon.Node);

    [Button]
    void Open()
    {
        if (_eType == znDataInfoType.RewardPackage && _packageInfo is not null) Ui.CreatePopup("UIProbabilityPopup", _packageInfo);
        else if (_eType == znDataInfoType.RewardGroup && Need<znDataInfoRewardGroup>(_timeRewardInfo!.key) is { } group) Ui.CreatePopup("UIProbabilityPopup", group);
    }

    /// <summary>Forgets what the cell showed before.</summary>
    void SetInfo(znDataInfoType kind, znDataInfoRewardPackage? package = null, znTimeRewardInfoParam? entry = null, znRewardInfoParam? info = null)
    {
        (_eType, _packageInfo, _timeRewardInfo, _info, specialRate) = (kind, package, entry, info, 0);
        _starSetter.Clear();
        znAddressables.HideImage(Grade);
        SetFrame(info is null ? (int)znE_GRADE.C : znGameUtil.GetFrameGrade(info));
    }

    /// <summary>On the request board nothing has a frame.</summary>
    void SetFrame(int grade)
    {
        if (Frame) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeBG(grade), Frame);
    }

    void SetRank(int grade, int stars)
    {
        _starSetter.SetData(stars);
        SetFrame(grade);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(grade), Grade);
    }

    void Show(string atlas, string icon, string count)
    {
        Count.Value = count;
        znAddressables.LoadImage(atlas, icon, Icon);
    }
}
