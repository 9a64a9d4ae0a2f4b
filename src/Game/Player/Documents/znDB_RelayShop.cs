namespace Wardens.Game;

/// <summary>How far the player has come in the shops that sell one product after another.</summary>
public sealed class znDB_RelayShop : znDB_GameBase
{
    public znRelayShopInfoWrraper info = new();

    public override void FollowTables() =>
        Follow(nameof(info), info.infoList, shop => shop.key, All<znDataInfoRelayShopGroup>(), row => row._key, row => new() { key = row._key });

    public void Save(znRelayShopInfoParam shop) => SaveData1s(nameof(info), nameof(info.infoList), shop);
}
