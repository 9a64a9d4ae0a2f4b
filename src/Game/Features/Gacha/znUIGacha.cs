/*
 * Shows a pick-up draw and the rewards that its points earn. InitData stores the package, fills
 * the parts common to both kinds of draw, and calls SetFeatured, in which each subclass shows its
 * warden or weapon. It then hands the player's points for that package to RewardInfo, which sets
 * one item for each reward along a bar. An item offers its reward once the points suffice, and a
 * tap on it sends the request.
 */
namespace Wardens.Game;

/// <summary>A draw that favours one warden or weapon for a while: which one, until when, and the rewards for points.</summary>
public abstract class znUIGacha : znUIBase
{
    [Child] Text DefaultGachaName, DecoText1, DecoText2, PickUpTermText;
    [Child] Image GachaBgImg;
    [Child] Node PeriodEnd;
    [Child] znUIGachaButtonGroup Rings;
    [Child] znUIGachaPickUpStepRewardInfo RewardInfo;

    /// <summary>
    /// Null until InitData has run, so the subclasses may read it only from SetFeatured onwards.
    /// </summary>
    protected znDataInfoShopPackage Package { get; private set; } = null!;

    /// <summary>The number of the tab in the texts.</summary>
    protected abstract string TextTab { get; }

    protected abstract string ProbabilityPopup { get; }

    public void InitData(znDataInfoShopPackage package)
    {
        // Comes first because SetFeatured reads Package.
        Package = package;
        // A package that is not valid is still filled in below, with PeriodEnd shown as well.
        PeriodEnd.Active = !package.IsValid();
        DefaultGachaName.Value = package.GetName();
        znAddressables.LoadImage("Contents", package.pickupImgName, GachaBgImg);
        (DecoText1.Key, DecoText2.Key) = ($"GT_DecoText1_{TextTab}", $"GT_DecoText2_{TextTab}");
        PickUpTermText.Value = znGameText.GetText("GT_PickUpPeriod_Tab1", znGameText.GetDateYMDHM(package.startTime), znGameText.GetDateYMDHM(package.endTime));
        SetFeatured();
        Rings.SetData(package);
        // The record of points carries the key of the package. Without one, RewardInfo keeps what
        // it showed before.
        if (Player.shopGachaPickUpInfoList.Find(info => info.key == package._key) is { } points) RewardInfo.SetData(points);
        else Log.Error($"pickup Info null :::: {package._key}");
    }

    /// <summary>Shows the warden or weapon that is favoured.</summary>
    protected abstract void SetFeatured();

    [Button("BtnProbability")]
    void ShowGachaProbability() => Ui.CreatePopup(ProbabilityPopup, Package);
}

/// <summary>The warden of the month.</summary>
public sealed class znUIPickUpGachaCharacter : znUIGacha
{
    [Child] Text PickupLeaderNameText, LeaderDecoText;
    [Child] Image IconTribe, IconAttribute;

    protected override string TextTab => "Tab1";

    protected override string ProbabilityPopup => "UIGachaProbabilityPopup";

    protected override void SetFeatured()
    {
        // This text depends on the package alone, so it is set even if no character is found; the
        // name and the icons then stay as they were.
        LeaderDecoText.Key = $"GT_LeaderDecoText_{Package._key}";
        if (Find<znDataInfoCharacter>(Package.rewardValue) is not { } leader) return;
        PickupLeaderNameText.Value = znGameText.GetText("GT_PickUpLeaderName_Tab1", leader.GetName());
        znGameUtil.SetClassType(leader.classType, IconTribe);
        znGameUtil.SetAttribute(leader.attribute, IconAttribute);
    }
}

/// <summary>The weapon that was made for the warden of the month.</summary>
public sealed class znUIPickUpGachaSpecialWeapon : znUIGacha
{
    [Child] Text PickupWeaponNameText, WeaponDecoText;
    [Child] Image Weapon;

    protected override string TextTab => "Tab2";

    protected override string ProbabilityPopup => "UIPickUpGachaSpecialWeaponProbability";

    protected override void SetFeatured()
    {
        WeaponDecoText.Key = $"GT_WeaponDecoText_{Package._key}";
        // rewardValue is looked up among the special weapons here, where the other subclass looks
        // among the characters. Without a match the name and the picture stay as they were.
        if (Find<znDataInfoSpecialWeapon>(Package.rewardValue) is not { } weapon) return;
        PickupWeaponNameText.Value = weapon.GetName();
        znAddressables.LoadImage("ItemIcon", weapon.icon, Weapon);
    }
}

/// <summary>The points of a pick-up on a bar, with their rewards along it.</summary>
public sealed class znUIGachaPickUpStepRewardInfo : Widget
{
    [Child] Text CurrPointText;
    [Child] Bar Progress;
    [Child] Node PickUpStepRewardItem;

    readonly znObjectPool<znUIGachaPickUpStepRewardItem> _steps = new();

    public void SetData(znShopGachaPickUpInfoParam points)
    {
        CurrPointText.Value = znGameText.GetCommaString(points.currentPoint);
        // A key without a group gives no rows, and so a bar without rewards.
        var rows = Find<znDataInfoGachaPickUpRewardGroup>(points.key)?.rewardList ?? [];
        // The last row sets the length of the bar, so the rows should rise in value. With rows of
        // 50, 100 and 200, 120 points fill 0.6 of it. The lower limit of 1 prevents a division by
        // zero, and the float keeps the fractions.
        float last = Math.Max(rows.LastOrDefault()?.value ?? 1, 1);
        Progress.Value = (float)points.currentPoint / last;
        // The items of the previous call go back first, or each refresh would add another set.
        _steps.RemoveAll();
        // Steps and rows are paired by position, not by key, so both lists must have the same
        // order. What one list has beyond the other is left out.
        foreach (var (step, row) in points.rewardList.Zip(rows))
        {
            if (_steps.New() is not { } item) return;
            // Place each reward in proportion to its points.
            var place = item.Node.Rect!;
            // Equal anchors pin the item to one point of the bar: a row of 50 out of 200 sits at
            // 0.25. Math.Min keeps a row that exceeds the last one from leaving the bar.
            place.AnchorMin = place.AnchorMax = new Vector2(Math.Min(1, row.value / last), 0.5f);
            item.SetData(step, row, points);
        }
    }

    /// <summary>
    /// The pool needs its template before SetData asks it for items.
    /// </summary>
    protected override void Created() => _steps.Init(PickUpStepRewardItem);
}

/// <summary>What a number of points pays. A tap takes it, as long as the pick-up runs.</summary>
public sealed class znUIGachaPickUpStepRewardItem : Widget
{
    [Child] Image Icon;
    [Child] Text PointText, CountText;
    [Child] Node PopUp, Complete;

    znShopGachaPickUpRewardInfoParam _step = null!;
    znDataInfoGachaPickUpRewardInfo _row = null!;
    znShopGachaPickUpInfoParam _points = null!;

    /// <summary>
    /// Worked out anew at each use from the records that SetData stored; reaching the value exactly
    /// is enough.
    /// </summary>
    bool IsWaiting => !_step.isGetReward && _points.currentPoint >= _row.value;

    public void SetData(znShopGachaPickUpRewardInfoParam step, znDataInfoGachaPickUpRewardInfo row, znShopGachaPickUpInfoParam points)
    {
        (_step, _row, _points) = (step, row, points);
        PointText.Value = znGameText.GetCommaString(row.value);
        (Complete.Active, PopUp.Active) = (step.isGetReward, IsWaiting);
        if (row.GetRewardFirst() is not { } reward) return;
        znGameUtil.SetRewardIcon(reward, Icon, false);
        // A single piece needs no number.
        CountText.Value = reward.count > 1 ? znGameText.GetNumberShort(reward.count) : "";
    }

    /// <summary>
    /// A reward that can be taken has no tooltip, which leaves the tap to Take.
    /// </summary>
    protected override string? GetTooltip(string name) => !IsWaiting && _row.GetRewardFirst() is { } reward ? znGameUtil.GetRewardTip(reward.GetInfoParam()) : null;

    [Button]
    void Take()
    {
        // Validity is checked at the tap, since the pick-up may have ended while the page was
        // open. If it still runs, a tap on a reward that is taken or not yet reached does nothing.
        if (Find<znDataInfoShopPackage>(_points.key)?.IsValid() != true) znGameMessageManager.Instance.SetGameText("GT_Not_Vailed_Event");
        else if (IsWaiting) znGachaPickupStepRewardPacket.Request(_points.key, _row._key);
    }
}
