namespace Wardens.Game;

/// <summary>Decides whether the relay shop deserves a red dot: for a reward that waits, or a free product that comes next.</summary>
public static class znCheckHelper
{
    public static bool Check() => znDataInfoRelayShopGroup.GetValidRelayShopData() is { } group
        && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Shop) && Check(group);

    public static bool Check(znDataInfoRelayShopGroup group) => Check(group, Player.relayShopInfo.GetInfo(group));

    public static bool Check(znRelayShopInfoWrraper records) => records.infoList.Exists(Check);

    public static bool Check(znRelayShopInfoParam record) => Check(Find<znDataInfoRelayShopGroup>(record.key), record);

    public static bool Check(znDataInfoRelayShopGroup? group, znRelayShopInfoParam? record) =>
        group is { isValid: true } && record is not null
        && (group.GetShopData(record.rewardIndex + 1) is { } next && Find<znDataInfoShop>(next.shopKey)?.buyType == znE_BUY_TYPE.Free
            || znGameUtil.IsAvailableRelayShop(record));
}
