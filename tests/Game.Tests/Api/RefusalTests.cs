/*
 * Sends forged requests to the local server one after another and gathers the names of those that
 * changed the player's documents or left no line in the log. A case holds a name, the request and,
 * where needed, a preparation that brings the player into the right state. The cases run in list
 * order on one player, so what a preparation changes still holds for the cases after it.
 */
namespace Wardens.Game.Tests;

/// <summary>Requests that no screen sends, as a cheater would write them.</summary>
public sealed class RefusalTests : SignedInTest
{
    const int Tansy = 10210003;

    /// <summary>
    /// The entries are only delegates, so Server and Gear are looked up when a case runs and not
    /// when this list is built.
    /// </summary>
    static readonly List<(string Name, Action Request, Action? Before)> Cases =
    [
        ("crystals from the till, requested as a draw", () => znShopGachaPurchasePacket.Request(40, 114, 100), null),
        ("three pieces of a product that is free once a day", () => Buy(101, 3), null),
        ("a bought ticket for which there is no room", () => Buy(106, 1), null),
        ("gear beyond its highest level", () => znItemLevelupPacket.Request(0, Gear.key, 1, false), () => Gear.level = otherData.itemMaxLevel),
        ("gear for a warden", () => znItemAutoEquipPacket.Request(Tansy, znE_ITEM_TYPE.Weapon), () => Server.CollectLeader(Tansy)),
        ("more runes than are drawn at once", () => znRuneSummonPacket.Request(znLocalServer.MostDrawsAtOnce + 1), () => Server.db_rune.runeInvenLevel = 99),
        ("more artifacts than are drawn at once", () => znArtifactGachaPacket.Request(znLocalServer.MostDrawsAtOnce + 1), null),
        ("more sweeps of a dungeon than are allowed at once", () => Sweep(1, otherData.maxContentsSweepCount + 1), () => Win(1, znE_GRADE.SR)),
        ("a sweep of a dungeon that was won with too low a grade", () => Sweep(2, 1), () => Win(2, znE_GRADE.S)),
        ("a lamp that is lit", () => Fight(101, 1, 0), null),
        ("a lamp behind an unlit one", () => Fight(101, 4, 0), null),
        ("a contest in the place of another", () => Fight(301, 1, 2), null),
        ("a side quest that was won", () => Fight(311, 1, 1),
            () => Server.db_subquest.GetContentsInfo(znE_SUBQUEST_GROUP_TYPE.Manual)!.AddClearInfo(1, new() { index = 1, grade = 5 })),
        ("a side quest of a warden whom the player lacks", () => Fight(314, 1, 4), null),
        ("the last evening of a story before the others", () => Fight(502, 4, 24), null),
        ("an evening without a ticket", () => Fight(502, 4, 24), () =>
        {
            // An earlier case has already collected this warden, and the lookup counts on finding
            // an entry.
            Server.db_leader.GetCharacterInfo(Tansy)!.reinforce = 2;
            Server.db_contents.GetStoryGroupInfo(Tansy)!.storyList.ForEach(evening => evening.isClear = true);
            // Takes back the story tickets that the test handed out at its start, which would
            // otherwise pay for the evening.
            Server.ResetGoods(znE_GOODS_TYPE.Stamina_Story);
        }),
        ("a ticket for which there is no room", () => znPostGetPacket.Request(["ticket"]),
            () => Server.PostAdd([new() { id = "ticket", reward = new(znE_GOODS_TYPE.Stamina_Gold, 1) }], 0)),
        ("an infinite gift", () => Redeem(new() { pType = znRewardType.Goods, count = float.PositiveInfinity }), null),
        ("a product that comes a million times", () => Redeem(new(znRewardType.CashProduct, 112, 1_000_000)), null),
    ];

    static znItemInfoParam Gear => Server.db_item.itemInfoList[0];

    [Fact]
    public void Forged_requests_change_nothing_and_are_logged()
    {
        // With lamp 2 as the next one, lamp 1 is lit and lamp 4 lies behind unlit ones, as the two
        // lamp cases need.
        Showcase.SetNextLamp(2);
        // A full purse keeps a lack of goods from being the reason for a refusal.
        for (var goods = default(znE_GOODS_TYPE); goods < znE_GOODS_TYPE.Count; goods++) Give(goods, 99_999);
        Assert.Equal([], Cases.FindAll(entry =>
        {
            // The preparation may itself log and change documents, so the log is cleared and the
            // documents are noted only after it.
            entry.Before?.Invoke();
            Game.Lines.Clear();
            var documents = PlayerGame.Documents;
            entry.Request();
            // True marks a failed case, so the assertion shows all failing names at once instead
            // of stopping at the first.
            return documents != PlayerGame.Documents || Game.Lines.Count == 0;
        }).ConvertAll(entry => entry.Name));
    }

    /// <summary>
    /// Writes the win under key 2, the dungeon that Sweep asks for. Step 1 is won with SR, so only
    /// the count is wrong there, while step 2 is won with S and fails by its grade.
    /// </summary>
    static void Win(int step, znE_GRADE grade) => Server.db_contents.GetContentsInfo(znE_CONTENTS_TYPE.Exp)!.AddClearInfo(2, new() { index = step, grade = (int)grade });

    /// <summary>
    /// Sends the type from the product's own row, so that a mismatch there is not what gets the
    /// request refused.
    /// </summary>
    static void Buy(int key, int count) => znShopPurchasePacket.Request(key, (int)Find<znDataInfoShop>(key)!.getType, count);

    static void Sweep(int step, int count) => znContentsSweepPacket.Request(Find<znDataInfoContents>(2)!, step, count);

    static void Fight(int stage, int sector, int param)
    {
        // The start request takes no arguments, so the fight has to be set in the player's battle
        // info first.
        Player.battleInfo.SetData(stage, 0, sector, param);
        znBattleStartPacket.Request();
    }

    static void Redeem(znRewardInfoParam gift) => znPostAddPacket.Request([new() { id = "gift", reward = gift }]);
}
