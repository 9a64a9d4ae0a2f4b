/*
 * Checks the red dots of the camp with a table of cases, one for each button. The test picks its
 * case by the button's name, runs the step that gives the reason, expects the dot, runs the step
 * that deals with it and expects the dot to be gone. IsLit reads a dot as the player would see it,
 * after clearing the popups and making the camp look again. The steps use the game's own requests
 * and, where something must come from outside, change the server directly.
 */
namespace Wardens.Game.Tests;

/// <summary>Every red dot in the camp has a reason that the player can deal with, and then it goes out.</summary>
public sealed class DotDeedTests : SignedInTest
{
    const int Odda = 10210001, Tansy = 10210003, Orrek = 10210021, Purse = 350001, FreeRing = 15, FreeCart = 101, FreeTicket = 120;

    /// <summary>The button in the camp or its menu, the reason for its dot, and the steps that deal with it.</summary>
    static readonly (string Button, Action Comes, Action Deed)[] Kinds =
    [
        ("BtnOffline", () => App.Current.Step(1000), () =>
        {
            znOfflineRewardGetPacket.Request();
            znImmediatelyOfflineRewardGetPacket.Request();
        }),
        ("BtnCharacter", () => Give(znE_GOODS_TYPE.Gold, 5000), () =>
        {
            // The game's own alarm check decides when to stop, so this step does not depend on the
            // price of a level.
            UseUp(znMainLevelAlarmCheck.CheckLevel, () => znCharacterLevelUpPacket.Request(1, isRepeat: true));
        }),
        ("BtnWarden", () => Give(znE_GOODS_TYPE.KExp, 5000), () =>
        {
            UseUp(() => znLeaderLevelAlarmCheck.Check(Player.GetCharacterInfo(Odda)!).attr != 0, () => znLeaderLevelUpPacket.Request(Odda, 1));
        }),
        ("BtnShop", Nothing, () =>
        {
            // The free gifts are there from the start, which is why this case needs no step to
            // bring its reason.
            foreach (var gift in ((int[])[FreeRing, FreeCart, FreeTicket]).Select(key => Find<znDataInfoShop>(key)!))
                UseUp(() => znShopAlarmChecker.CheckFree(gift), () =>
                {
                    // All but the first from the cart cost an advertisement each.
                    Server.ADView();
                    // A gift for an advertisement goes through the gacha request, which also needs
                    // the key of its package. The others are bought by their own key.
                    if (gift.getType == znShopGetType.AD) znShopGachaPurchasePacket.Request(gift.packageKey, gift._key, 1);
                    else znShopPurchasePacket.Request(gift._key, (int)gift.getType, 1);
                });
            // Regular players get an extra reward.
            foreach (var ladder in All<znDataInfoShopSpecialRewardGroup>()) znShopSpecialRewardGetAllPacket.Request(ladder._key);
        }),
        ("BtnDungeon", () =>
        {
            foreach (var dungeon in All<znDataInfoContents>()) Showcase.OpenWay(Find<znDataInfoStage>(dungeon.stage)!, 2);
        }, () =>
        {
            // Sweeps one at a time until the cost is used up. A dungeon whose currency an earlier
            // one has already spent is passed over.
            foreach (var dungeon in All<znDataInfoContents>())
                UseUp(() => Held(dungeon.group.costType) > 0, () => znContentsSweepPacket.Request(dungeon, 1, 1));
        }),
        ("BtnTrial", () => Give(znE_GOODS_TYPE.TrialPoint, 100), () =>
        {
            // Seasons can share a shelf, so each shelf is emptied once.
            foreach (var shelf in All<znDataInfoTrial>().Select(season => season.normalShopKey).Distinct().Select(key => Find<znDataInfoShopPackage>(key)!))
                UseUp(() => znShopAlarmChecker.CanExchange(shelf, znE_BUY_TYPE.TrialPoint), () =>
                {
                    // Takes the first goods that the points left can pay for. Goods without an
                    // entry count as available, and those with a buyCount below 1 as sold out. If
                    // the alarm sees something to buy where no row fits, First throws and the test
                    // fails.
                    var goods = shelf.dataList.First(row => row.buyValue <= Held(znE_GOODS_TYPE.TrialPoint) && Player.GetShopContentsInfo(row._key) is not { buyCount: < 1 });
                    znShopPurchasePacket.Request(goods._key, (int)goods.getType, 1);
                });
        }),
        ("BtnPost", () =>
        {
            // The letter is put straight into the server's list, so the player learns of it only
            // through the request that follows.
            Server.db_account.postInfoList.infoList.Add(new() { id = "purse", reward = Reward(znRewardType.Goods, (int)znE_GOODS_TYPE.Gold, 30) });
            znPostInfosPacket.Request();
        }, () => znPostGetPacket.Request(["purse"])),
        ("BtnEvntInfo", () => znOfflineRewardGetPacket.Request(), () =>
        {
            // The keys are copied first, so a reply that changes the list cannot break the loop.
            // Quest rewards come before the wheel so that tokens among them are spent too.
            foreach (var key in Player.eventInfo.ConvertAll(info => info.key)) znEventQuestRewardAllPacket.Request(key, index: 0);
            UseUp(() => Player.eventInfo.Exists(znEventAlarmCheck.Check_RouletteTokenCount),
                () => znEventRouletteRewardPacket3.Request((_, _, _) => { }, Player.eventInfo.Find(znEventAlarmCheck.Check_RouletteTokenCount)!.key));
        }),
        ("BtnQuest", () => znAttendanceRwardPacket.Request(), () =>
        {
            foreach (var type in (znE_QUEST_GROUP_TYPE[])[znE_QUEST_GROUP_TYPE.Daily, znE_QUEST_GROUP_TYPE.Week, znE_QUEST_GROUP_TYPE.Achieve]) znQuestRewardAllPacket.Request(type);
        }),
        ("PCIcon", () => Give(znRewardType.Leader, Orrek), () =>
        {
            // The list is made before the first request, because activating a portrait changes
            // what the check would still let through.
            foreach (var portrait in Player.portraitGroups.SelectMany(group => group.infoList).Where(znPortraitAlarmCheck.Check).ToList()) znPortraitActivePacket.Request(portrait);
        }),
        ("BtnInventory", () => Give(znRewardType.InventoryUse, Purse, 2), () => znInventoryUsePacket.Request(Purse, 2, 0)),
        ("BtnAttendPass", Nothing, () => znAttendPassRewardPacket.Request()),
        ("BtnCommonPass", () => Server.UpdateQuest(znE_QUEST_TYPE.Spawn, "Character", "", 100), () =>
        {
            foreach (var pass in Player.commonPassInfo.infoList.ConvertAll(pass => pass.key)) znCommonPassGetRewardPacket.Request(pass);
        }),
        ("BtnMenu/BtnAttendance", Nothing, () => znAttendanceRwardPacket.Request()),
        ("BtnMenu/BtnCollection", () => Give(znRewardType.Leader, Tansy), () =>
        {
            // Stops before Skill. Kinds with nothing to collect send no request.
            for (var type = znCollectType.Leader; type < znCollectType.Skill; type++)
            {
                var found = new List<int>();
                Player.GetCollectRewardAll(type, found);
                if (found.Count > 0) znWPCollectedRewardPacket.Request(type, found);
            }
        }),
        ("BtnMenu/BtnRelation", () => All<znDataInfoCharacter>().Where(row => row.characterType == znCharacterType.WardenLeader).ToList().ForEach(row => Give(znRewardType.Leader, row._key)), () =>
        {
            foreach (var relation in Player.relation)
                for (var i = 0; i < relation.data!.collectBuff.Count; i++)
                    if (znRelationAlarmCheck.CheckAvailable(relation, i)) znRelationActivatePacket.Request(relation.key, i);
        }),
        ("BtnMenu/BtnArtifact", () => Give(znE_GOODS_TYPE.ArtifactTicket, 20), () =>
        {
            // The draws come first, as they can make artifacts ready for a level. The second loop
            // asks again after each round, since one raise may leave enough for another.
            UseUp(() => Held(znE_GOODS_TYPE.ArtifactTicket) > 0, () => znArtifactGachaPacket.Request(1));
            UseUp(() => Player.artifactInfo.infoList.Exists(znArtifactNoticeCheck.Check),
                () => znArtifactLevelupAllPacket.Request(Player.artifactInfo.infoList.FindAll(znArtifactNoticeCheck.Check).ConvertAll(artifact => artifact.key)));
        }),
    ];

    public DotDeedTests()
    {
        Game.Named();
        TestGame.EndOffers();
        Guide(60);
        Give(znRewardType.Leader, Odda);
        // With Odda in the deck the camp has a warden whose level can be raised, and SetData then
        // shows the new state.
        znDeckSetLeaderPacket.Request(0, [new() { index = 1, key = Odda }]);
        Ui.CurPanel<znUILobby>()!.SetData();
    }

    /// <summary>
    /// Passes on the names alone, which xUnit can show as separate cases. The steps are looked up
    /// again in the test.
    /// </summary>
    public static TheoryData<string> Buttons => [.. Kinds.Select(kind => kind.Button)];

    [Theory]
    [MemberData(nameof(Buttons))]
    public void A_red_dot_appears_with_its_reason_and_goes_once_that_is_dealt_with(string button)
    {
        // Single throws if two cases name the same button, so a new case needs a name of its own.
        var (_, comes, deed) = Kinds.Single(kind => kind.Button == button);
        comes();
        Assert.True(IsLit(button), "It has no dot");
        deed();
        Assert.False(IsLit(button), "It still has its dot");
    }

    static void Nothing() { }

    /// <summary>Repeats a step as long as it is possible.</summary>
    static void UseUp(Func<bool> canBeDone, Action deed)
    {
        for (var i = 0; canBeDone(); i++)
        {
            // Allows 100 deeds and fails before the next, so a step that changes nothing ends the
            // test instead of hanging it.
            Assert.True(i < 100, "It never ends");
            deed();
        }
    }

    /// <summary>Checks the dot from the camp, with all popups closed.</summary>
    bool IsLit(string button)
    {
        // Several rounds, because closing one popup can bring up the next. The queue is cleared
        // each time for the same reason.
        for (var i = 0; i < 3; i++)
        {
            Game.Wait(0.5);
            Ui.reservationPopupUI.Clear();
            Ui.AllClosePopup();
        }
        // Closing a window makes the camp look after its dots again.
        Game.Press("BtnMenu");
        Game.Back();
        Game.Wait(0.5);
        var parts = button.Split('/');
        // Read before the menu opens. For a button inside the menu, a dot there without one on the
        // menu itself fails, since the player would not find it. The reverse is allowed, as
        // another entry may light the menu.
        var isLit = IsOn(parts[0]);
        if (parts.Length == 1) return isLit;
        Game.Press(parts[0]);
        Game.Wait(0.5);
        Assert.True(isLit || !IsOn(parts[1]), $"{parts[0]} does not lead there");
        return IsOn(parts[1]);

        // The mark is looked for below the button and counts only if it and everything above it is
        // active.
        bool IsOn(string name) => Game.App.Scene.Find(name)!.Find("Notify")!.ActiveInTree;
    }
}
