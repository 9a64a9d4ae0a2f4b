/*
 * Ties each VIP step to its level while the game data loads: a step finds its group by vipGroupKey
 * in the first join pass and puts itself into vipStepList, which is empty until then.
 */
namespace Wardens.Game;

/// <summary>What a step of a VIP level gives.</summary>
public enum znE_VIP_BENEFIT_TYPE
{
    None, TimeRewardRateInc, TimeRewardTimeInc, RequestInc, ContentPlayInc, ContentAutoClear, Protrait, ShopPackageDiscount,
    CrystalDiscount
}

/// <summary>A VIP level, reached at its threshold.</summary>
public sealed class znDataInfoVipStepGroup(RowReader r) : znDataInfoBase(r)
{
    public int threshold { get; } = r.Int("Threshold");
    /// <summary>
    /// Filled in the order of the VipStep table, not by stepThreshold.
    /// </summary>
    public List<znDataInfoVipStep> vipStepList { get; } = [];

    public void AddVipData(znDataInfoVipStep step) => vipStepList.Add(step);
}

/// <summary>One benefit of a VIP level.</summary>
public sealed class znDataInfoVipStep(RowReader r) : znDataInfoBase(r)
{
    public int vipGroupKey { get; } = r.Key("VipGroupKey", znDataInfoType.VipStepGroup);
    public int stepThreshold { get; } = r.Int("StepThreshold");
    public znE_VIP_BENEFIT_TYPE vipBenefit { get; } = r.Enum<znE_VIP_BENEFIT_TYPE>("vipBenefit", "vipstep enum값이 잘못됨 : {1}");
    public float value { get; } = r.Float("Value");

    /// <summary>
    /// A missing group returns false, which ends the load; {0} becomes the key of the step, not of
    /// the group.
    /// </summary>
    public override bool DoAfterLoad() =>
        Join<znDataInfoVipStepGroup>(vipGroupKey, group => group.AddVipData(this), "groupKey not Exist in vipStep : {0}");
}
