/*
 * Fills one cell from a reward record. SetData stores the record, wipes the cell, then switches
 * over the reward kind to look up its table row and draw amount, icon, frame, grade and stars. A
 * second SetData does this for a package, whose icon the record names itself. Both keep info and
 * packageInfo because GetTooltip and Click read them later. Created has to run before either,
 * since it readies the star pool and ends by blanking the cell.
 */
namespace Wardens.Game;

/// <summary>A reward as a cell: what it is, its rank and how much of it. Held down, it tells what it is for.</summary>
public class znUIOfflineRewardItem : Widget
{
    [Child] Image Icon, Grade, Box;
    [Child] Text Count;
    [Child] Text? RewardName;

    readonly znUIStarGrade _stars = new();

    public znRewardInfoParam info { get; private set; } = new();

    /// <summary>What a box gives when it is opened; a click lists it.</summary>
    public znDataInfoRewardPackage? packageInfo { get; private set; }

    /// <summary>Hears clicks in place of the cell itself.</summary>
    public Action<string>? onClick { get; set; }

    string Words => znGameUtil.GetRewardTip(info);

    public Image icon => Icon;

    public Image bg => Box;

    public void SetData(znRewardInfoParam record)
    {
        (info, packageInfo) = (record, PackageOf(record));
        // Each case below draws only some of the parts, so what a reused cell showed before must
        // go first. A costume, for one, sets only amount and icon and would keep the old stars.
        Clear();
        var value = record.pValue;
        if (RewardName) RewardName.Value = znGameUtil.GetRewardTitle(record);
        switch (record.pType)
        {
            case znRewardType.Goods:
                Show(znGameText.GetNumberShort(record.pCount));
                break;
            // The guard looks up the table row. When the row is missing this case does not match,
            // and unless a later case takes the kind, the cell stays as Clear left it, apart from
            // the name.
            case znRewardType.Item or znRewardType.Rune when Need<znDataInfoItem>(value) is { } item:
                Show(Whole(record), item.grade, item.starGrade);
                break;
            case znRewardType.SpecialWeapon when Need<znDataInfoSpecialWeapon>(value) is { } weapon:
                Show(Whole(record), weapon.grade, weapon.starGrade);
                // A weapon made for one warden shows no grade.
                if (weapon.ownerKey != 0) HideGradeInfo();
                break;
            case znRewardType.Skill when Need<znDataInfoPlayerSkill>(value) is { } learnt && Need<znDataInfoSkill>(learnt.skillId) is { } skill:
                Show(Whole(record), skill.grade);
                break;
            case znRewardType.Artifact when Need<znDataInfoArtifact>(value) is { } artifact:
                Show(Whole(record), artifact.grade);
                HideGradeInfo();
                break;
            case znRewardType.Costume when Need<znDataInfoCharacterCostume>(value) is { } costume:
                Count.Value = Whole(record);
                znAddressables.LoadImage("ItemIcon", costume.icon, Icon);
                break;
            case znRewardType.Leader when Need<znDataInfoCharacter>(value) is { } character:
                Show(Whole(record), character.grade, character.starGrade);
                if (character.characterType == znCharacterType.WardenLeader) SetLeaderCount(record);
                break;
            case znRewardType.LeaderStone when Need<znDataInfoCharacter>(value) is not null:
            case znRewardType.InventoryUse when Need<znDataInfoInventory>(value) is not null:
            // The range at the end takes the kinds between Artifact and Count that no case above
            // took, so a new kind placed there shows a plain icon and amount until it gets a case
            // of its own.
            case znRewardType.BattlePassSpecial or znRewardType.BattlePassPremium or znRewardType.AdRemove or > znRewardType.Artifact and < znRewardType.Count:
                Show(znGameText.GetFloatString(record.pCount));
                break;
            case znRewardType.None or znRewardType.CashProduct or znRewardType.TimeReward or >= znRewardType.Count:
                Log.Error($"There is no cell for the reward {record.pType}");
                break;
        }
    }

    /// <summary>Shows the icon of a package, and the amount where it is known.</summary>
    public void SetData(znTimeRewardInfoParam record, float? count = null)
    {
        (info, packageInfo) = (record.data, Need<znDataInfoRewardPackage>(record.key));
        Clear();
        znAddressables.LoadImage(record.atlasName, record.iconName, Icon);
        if (count is { } known) Count.Value = znGameText.GetCommaString(known);
    }

    /// <summary>Whether the cell takes the pointer and explains itself, or lets it through to what lies behind.</summary>
    public void SetEnableToolTip(bool enable) => Node.GetOrAdd<Veil>().Catches = enable;

    public void HideGradeInfo()
    {
        _stars.Clear();
        znAddressables.HideImage(Grade);
    }

    /// <summary>
    /// The cast cuts off the fraction, so alpha counts in whole steps from 0 to 255: 127.9 gives
    /// 127, and 0.5 gives 0.
    /// </summary>
    public void SetCountTextColorAlpha(float alpha) => Count.Color = Count.Color with { A = (byte)alpha };

    /// <summary>
    /// Null for a package set through the second SetData, unless its record is an inventory box.
    /// The first SetData finds packages only for such boxes, so its cells have words for every
    /// kind.
    /// </summary>
    protected override string? GetTooltip(string name) => packageInfo is null || info.pType == znRewardType.InventoryUse ? Words : null;

    protected override void Created()
    {
        _stars.Init(Node);
        Clear();
    }

    /// <summary>Shows the number of wardens, unless it is one, or the others come as stones beside it.</summary>
    protected virtual void SetLeaderCount(znRewardInfoParam record)
    {
        HideGradeInfo();
        // Show has already written the amount. Three wardens without a LeaderStone entry keep
        // their "3"; a single warden, or three with that entry, end up with a blank.
        if (record.pCount <= 1 || record.GetMeta(znRewardMetaType.LeaderStone) is not null) Count.Value = "";
    }

    [Button]
    void Click()
    {
        if (onClick is not null) onClick(Node.Name);
        else if (packageInfo?.GetRewardType() is znRewardType.FakeItem or znRewardType.Costume) ShowTooltip(Words, Node);
        else if (packageInfo is not null) Ui.CreatePopup("UIProbabilityPopup", packageInfo);
    }

    static string Whole(znRewardInfoParam record) => znGameText.GetCommaString(record.pCount);

    /// <summary>The package in a box from the bag; null for all other rewards.</summary>
    public static znDataInfoRewardPackage? PackageOf(znRewardInfoParam record) =>
        record.pType == znRewardType.InventoryUse && Find<znDataInfoInventory>(record.pValue) is { } box && !box.IsTimeReward()
            ? Find<znDataInfoRewardGroup>(box.param1)?.GetRewardPackageData(0) : null;

    void Clear()
    {
        HideGradeInfo();
        znAddressables.HideImage(Icon);
        Count.Value = "";
        SetBG(0);
    }

    /// <summary>
    /// With grade 0 the frame comes from GetFrameGrade, and grade icon and stars stay cleared,
    /// whatever stars holds. Any other grade sets icon, stars and frame alike. It reads info, so
    /// SetData must store the record before calling it.
    /// </summary>
    void Show(string count, int grade = 0, int stars = 0)
    {
        Count.Value = count;
        znGameUtil.SetRewardIcon(info, Icon);
        if (grade == 0)
        {
            SetBG(znGameUtil.GetFrameGrade(info));
            return;
        }
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(grade), Grade);
        _stars.SetData(stars);
        SetBG(grade);
    }

    void SetBG(int grade)
    {
        if (Box.Node.Active) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeBG(grade), Box);
    }
}
