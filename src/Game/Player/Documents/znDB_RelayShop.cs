namespace Wardens.Game;

/// <summary>How far the player has come in the shops that sell one product after another.</summary>
public sealed class znDB_RelayShop : znDB_GameBase
{
    public znRelayShopInfoWrraper info = new();

    public override void FollowTables() => Follow(nameof(info), info.infoList, shop => Term.GetSaveKey(shop.key, shop.returns), All<znDataInfoRelayShopGroup>(),
        row => Term.GetSaveKey(row._key, row.returns), row => new() { key = row._key, returns = row.returns });

    /// <summary>Shops that return with the new day begin anew.</summary>
    public override void OnResetDaily() => FollowTables();

    public void Save(znRelayShopInfoParam shop) => SaveData1s(nameof(info), nameof(info.infoList), shop);
}
