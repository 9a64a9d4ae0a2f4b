/*
 * Plays real games against the server in a temporary folder and looks at what is on disk
 * afterwards. Actions is one long session: its entries share a player and run in order, and later
 * ones use what earlier ones left behind, so moving or removing a line can break those after it.
 * The static _before links the loop with the entries: the loop sets it before each one, and First
 * sets it again once an entry has prepared its own needs. The other two tests copy the folder
 * frame by frame and start a new game from each copy.
 */
namespace Wardens.Game.Tests;

/// <summary>Everything that the player has seen is saved, however the game ends. The next game starts from a copy of the save, taken after any frame.</summary>
public sealed class KeptTests : FolderTest
{
    const string Code = "LANTERN";
    /// <summary>
    /// Relic, Tansy and Purse are keys of goods that Give and Provide hand out, and Nights is the
    /// key of an event. They have to exist in the game data.
    /// </summary>
    const int Relic = 330001, Tansy = 10210003, Purse = 350003, Nights = 1;

    /// <summary>The state before the action.</summary>
    static string _before = "";

    /// <summary>All actions that pay, win or raise something. Each new action of that kind gets a line here.</summary>
    static readonly (string Name, Action Act)[] Actions =
    [
        ("the captain raised", () => znCharacterLevelUpPacket.Request(1, true)),
        ("a warden raised", () => znLeaderLevelUpPacket.Request(Player.leaderInfolist[0].key, 1)),
        ("a warden's rank raised", () => znLeaderGradeUpPacket.Request(Player.leaderInfolist[0].key)),
        ("gear raised", () => znItemLevelupPacket.Request((int)znE_ITEM_TYPE.Weapon, Player.itemInfoList[0].key, 1, false)),
        ("a skill raised", () => znSkillLevelUpPacket.Request(Player.skillInfoList[0].key)),
        ("skills strengthened", () => znSkillAutoReinforcePacket.Request([Player.skillInfoList[0].key])),
        ("a weapon raised", () => znSpecialWeaponLevelUpPacket.Request(Player.specialWeaponInfoList[0].key, 1)),
        ("a weapon borne", () => znSpecialWeaponAutoEquipPacket.Request(Player.leaderInfolist[0].key)),
        ("potential rolled", () => znLeaderPotentialRollPacket.Request(Player.leaderInfolist[0].key, 1)),
        ("another page of potential opened", () => znLeaderPotentialPresetPacket.Request(Player.leaderInfolist[0].key, 2)),
        ("weapons forged", () => znItemCombineAllPacket.Request(znE_ITEM_TYPE.Weapon)),
        ("a relic found", () => znArtifactGachaPacket.Request(1)),
        ("a relic raised", () => znArtifactLevelupPacket.Request(Relic)),
        ("rarer relics to be found", () =>
        {
            // All others are at their highest level.
            var relics = Server.db_artifact.artifactInfo;
            // Picks a relic whose grade is still above the current level of the collection. It is
            // chosen before First changes anything, so the lambda below can tell it from the rest.
            var rarer = relics.infoList.First(relic => Find<znDataInfoArtifact>(relic.key)!.grade > relics.level);
            First(() =>
            {
                // With all others at the top and without copies, this relic is the only one left
                // to raise. It gets level 1 and 9 copies to pay with.
                relics.infoList.ForEach(relic => (relic.level, relic.count) = relic == rarer ? (1, 9) : (otherData.artifactMaxLevel, 0));
                znArtifactInfosPacket.Request();
            });
            znArtifactLevelupPacket.Request(rarer.key);
            // Raising that relic has to lift the level of the whole collection as well, and the
            // loop then checks that this second change is saved too.
            Assert.Equal(2, relics.level);
        }),
        ("runes drawn", () => znRuneSummonPacket.Request(30)),
        ("a rune tuned", () => znRuneOptionPacket.Request(Player.runeInfoList[0].uid)),
        ("runes combined", () => znRuneCombineAllTypePacket.Request(new() { [1] = [] }, (ulong)znE_FILTER_GRADE.None)),
        ("a line of a rune kept", () => znRuneOptionLockPacket.Request(Player.runeInfoList[0].uid, Player.runeInfoList[0].param.options[0].uid, true)),
        ("a rune ground", () => znRuneDismentlePacket.Request([Player.runeInfoList[^1].uid])),
        ("a larger rune box", () => znRuneInvenLevelupPacket.Request(1)),
        ("wardens called", () => znShopGachaPurchasePacket.Request(packageKey: 1, shopKey: 14, purchaseCount: 10)),
        ("crate keys bought", () => znShopPurchasePacket.Request(102, (int)znShopGetType.None, 2)),
        ("a purchase thanked for", () => znShopSpecialRewardGetAllPacket.Request(1)),
        ("an offer taken", () =>
        {
            // The offer has to be set for this player before it can be bought as a personal one.
            // Setting it is preparation, so only the purchase counts as the effect.
            First(() => znShopPersonalInfoSetPacket.Request([135]));
            znShopPurchasePacket.Request(135, (int)znShopGetType.Personal, 1);
        }),
        ("a patron's goods taken", () => znShopPurchasePacket.Request(1, (int)znShopGetType.VIP, 1)),
        ("a step of a chain bought", () => znShopPurchasePacket.Request(1101, (int)znShopGetType.None, 1)),
        ("a chain's reward taken", () =>
        {
            // The action before bought step 1101. Step 1102 is bought here, and the reward is what
            // is being tested.
            First(() => znShopPurchasePacket.Request(1102, (int)znShopGetType.None, 1));
            znRelayShopGetBuyRewardPacket.Request(1);
        }),
        ("thanks taken", () =>
        {
            // Marks the goal as reached directly on the server, so that no real purchases are
            // needed before the reward is taken.
            First(() => Server.db_purchaseEvent.purchaseEventParam.dataList[0].itemList[0].isComplete = true);
            znPurchaseEventRewardGetPacket.Request(1, 11);
        }),
        ("a story's jar filled", () =>
        {
            First(() =>
            {
                // The copies are given first and then spent on ranks, because story steps ask for
                // a minimum rank as well as for the step before.
                Give(znRewardType.Leader, Tansy, 99);
                znLeaderGradeUpAllPacket.Request([Tansy]);
                // The four evenings are won in order. The last one has sector 4 and param 20 + 4 =
                // 24, the numbers that the reward request below names.
                for (var evening = 1; evening <= 4; evening++) Win(new() { bastionKey = 502, sector = evening, param = 20 + evening });
            });
            // The next action names the same 24, Tansy and 4 and prepares nothing itself, so it
            // depends on this one having run.
            znMilegeRewardGetPacket.Request(24, Tansy, 4, 9);
        }),
        ("a story's jar emptied", () => znMilegeRewardGetPacket2.Request(24, Tansy, 4)),
        ("stones exchanged", () =>
        {
            First(() =>
            {
                // The rank is written into the server's data, and the request after it brings
                // Player up to date. The same pattern serves for weapons and skills below.
                Server.db_leader.GetCharacterInfo(Player.leaderInfolist[0].key)!.reinforce = otherData.leaderMaxReinforce;
                znLeaderInfosPacket.Request();
            });
            znExChangeWardenPacket.Request(Player.leaderInfolist[0].key);
        }),
        ("weapons exchanged", () =>
        {
            var weapon = Server.db_specialweapon.GetSpecialWeaponInfo(Player.specialWeaponInfoList[0].key)!;
            First(() =>
            {
                // An exchange is for what can't be raised any further, so the weapon is put at its
                // highest level first. Its copies come from Provide.
                weapon.level = otherData.specialWeaponMaxLevel;
                znSpecialWeaponInfosPacket.Request();
            });
            znExChangeSpecialWeaponPacketB.Request(weapon.key);
        }),
        ("slips spent", () => znExChangeBuyPacket.Request(1)),
        ("slips spent on what comes once a month", () => znExChangeBuyPacket.Request(12)),
        ("a lamp lit", () => Win(new() { bastionKey = 101, sector = Player.stageClearInfo.clearIndex + 1 })),
        ("a dungeon cleared", () => Win(new() { bastionKey = 205, sector = 1, param = 5 })),
        ("a dungeon swept", () => znContentsSweepPacket.Request(Find<znDataInfoContents>(5)!, 1, 2)),
        ("a side quest ended", () =>
        {
            First(() =>
            {
                // All three steps are won as preparation, since the reward requested afterwards is
                // the one for the whole side quest.
                for (var step = 1; step <= 3; step++) Win(new() { bastionKey = 311, sector = step, param = 1 });
            });
            znSubQuestFinalRewardPacket.Request(Find<znDataInfoSubQuest>(1)!);
        }),
        ("a step of the trial won and swept", () =>
        {
            // A step has to be won before it can be swept. The victory is saved by First, so the
            // sweep has to show a change of its own.
            First(() => Win(new() { bastionKey = 401, sector = 1, param = 1 }));
            znTrialSweepPacket2.Request(Find<znDataInfoTrial>(1)!, 1, 2);
        }),
        ("a line set", () => znDeckSetLeaderPacket.Request(1, [new() { key = Player.leaderInfolist[0].key, index = 2 }])),
        ("a quest paid", znGuideQuestRewardPacket.Request),
        ("a code redeemed", () => znCouponPacket.Request(Code)),
        ("a letter opened", Open),
        ("wardens sent for a request", Send),
        ("the wardens called back", () => znRequestCancelPacket.Request(1)),
        ("an answer hurried", () =>
        {
            // The action before called the wardens back, so the same request can be sent out
            // again. Send calls First itself, and the outer First then takes the state once more
            // after the wardens have left.
            First(Send);
            znRequestImmediatelyDonePacket.Request(1, otherData.requestImmediatelyDoneCrystalCost);
        }),
        ("a request thanked for, with which the board rises", () =>
        {
            // The request hurried by the action before is still waiting for thanks. With this much
            // experience, being thanked must also raise the board, so one answer changes two
            // things.
            First(() => Server.db_requstboard.requestInfo.exp = 1_000_000);
            znRequestDonePacket.Request(1, isAD: false);
        }),
        ("a score handed in", HandIn),
        ("a keep chosen", () => znBastionMasterEntrancePacket.Request(2, znDataInfoRankingGroup.GetBastionMasterRankingDataKey(), _ => { })),
        ("the toll of a fast rider taken", znImmediatelyOfflineRewardGetPacket.Request),
        ("the night book signed", znAttendanceRwardPacket.Request),
        ("a night of the pass taken", znAttendPassRewardPacket.Request),
        ("the lamps of a season taken", () => znBattlePassRewardAllPacket.Request(Find<znDataInfoPassRewardSeason>(Player.battlepass[0].seasonKey)!)),
        ("the mill pushed", () => znEventRouletteRewardPacket3.Request((_, _, _) => { }, 3)),
        ("a board of stars dealt", () => znEventRouletteRewardPacket2.Request(11, -1, newGame: true)),
        ("a star picked", () => znEventRouletteRewardPacket2.Request(11, 0, newGame: false)),
        ("a page of the book paid", () => znWPCollectedRewardPacket.Request(znCollectType.SpecialWeapon, [Player.specialWeaponInfoList[0].key])),
        ("a name paid", () => znSetNicknamePacket.Request("Tallow", true)),
        ("a purse opened", () =>
        {
            // Two purses are given and one is opened, so the stack shrinks but does not vanish.
            First(() => Give(znRewardType.InventoryUse, Purse, 2));
            znInventoryUsePacket.Request(Purse, 1, 0);
        }),
        ("another purse", () => Give(znRewardType.InventoryUse, Purse, 1)),
        ("a lamp of the long pass taken", () =>
        {
            // Drives the quest behind the pass forward on the server, without any battle, so that
            // the reward of lamp 2 is reached.
            First(() => Server.UpdateQuest(znE_QUEST_TYPE.Spawn, "Character", "", 65));
            znCommonPassGetRewardPacket.Request(2);
        }),
        ("the pass of three nights", () =>
        {
            // The pass is created as preparation, and giving it to the player is the action.
            First(Server.db_account.CreateThreeDayPass);
            Give(znRewardType.ThreeDayPass, 1, 1);
        }),
        ("three nights paid", () =>
        {
            // Needs the pass that the action before has given.
            znThreeDayPassGetRewardPacket.Request();
        }),
        ("something bought of the contest's shop", () => znShopPurchasePacket.Request(501, (int)znShopGetType.Contents, 1)),
        ("a blessing raised", () =>
        {
            // The advertisement is answered and saved first. Otherwise its trace on the server
            // could pass for the effect of the blessing.
            First(() => Server.Handle(Server.ADView));
            znAccountBuffInfosPacket.Request(Player.accountBuff[0].index);
        }),
        ("crystals for money", () => Buy(112)),
        ("lamp oil for a week", () => Buy(116)),
        ("tickets for dungeons", () => Give(znRewardType.Dungeon_Plus, 1, 1)),
        ("tickets for runes", () => Give(znRewardType.Rune_Plus, 1, 1)),
        ("no more advertisements", () => Give(znRewardType.AdRemove, 1, 1)),
        ("a step of a pick-up taken", () =>
        {
            // The draws bring the pick-up to the step whose reward is taken next. They change a
            // great deal themselves, so they have to be saved before the reward is requested.
            First(() => znShopGachaPurchasePacket.Request(51, 512, 100));
            znGachaPickupStepRewardPacket.Request(51, 511);
        }),
        ("a portrait unlocked and chosen", () =>
        {
            // Looks for a portrait whose quest is to have a certain warden. Its subType2 holds
            // that warden's key as text, so giving this one warden fulfils the quest.
            var portrait = Player.GetPortraitGroupInfo(znE_PORTRAIT_TYPE.Portrait)!.infoList.First(info => info.questInfo?.data is { type: znE_QUEST_TYPE.Leader, subType: "Have" });
            First(() => Give(znRewardType.Leader, int.Parse(portrait.questInfo!.data.subType2), 1));
            znPortraitActivePacket.Request(portrait);
            // Two requests in one action: a portrait has to be unlocked before it can be chosen,
            // and both answers have to be on disk after the same frame.
            znPortraitSelectPacket.Request(portrait);
        }),
        ("a word about oneself", () => znSetIntroducePacket.Request("Here.")),
        ("who stands in the camp", () => znSetProfileLeaderHeadPacket.Request(Player.leaderInfolist[0].key)),
        ("a lesson learnt", () => znTutorialDonePacket.Request(znE_CONTENTS_OPEN_TYPE.Ranking_Damage)),
        ("the day's duties paid", () => znQuestRewardAllPacket.Request(znE_QUEST_GROUP_TYPE.Daily)),
        ("another request drawn", () => znRequestChangeAllPacket.Request(1, 0)),
        ("a rune kept", () => znRuneLockPacket.Request(Player.runeInfoList[0].uid, true)),
        ("a rune borne", () => znRuneEquipPacket.Request(Player.runeInfoList[0].uid, Player.pcInfo.key, true)),
        ("a friendship sealed", () =>
        {
            var relation = Player.relation[0];
            // A relation needs all of its wardens, so one copy of each is given. The 0 in the
            // request is the first of the relation's buffs.
            First(() => relation.data!.leaderKeyList.ForEach(key => Give(znRewardType.Leader, key, 1)));
            znRelationActivatePacket.Request(relation.key, 0);
        }),
        ("the toll taken", () =>
        {
            // Moves the last payment back by an hour, so that some toll has built up without the
            // test having to wait.
            First(() => Server.db_account.timeReward.timeRewardTakeitTime -= TimeSpan.TicksPerHour);
            znOfflineRewardGetPacket.Request();
        }),
        ("gear put on", () => znItemEquipPacket.Request(Player.pcInfo.key, (int)znE_ITEM_TYPE.Weapon, Player.itemInfoList[0].key, true)),
        ("a weapon forged", () =>
        {
            // Gives 9 more copies, since earlier actions may have used up those from Provide.
            First(() => Give(znRewardType.Item, Player.itemInfoList[0].key, 9));
            znItemCombinePacket.Request((int)znE_ITEM_TYPE.Weapon, Player.itemInfoList[0].key, 1);
        }),
        ("skills chosen", znSkillAutoEquipPacket.Request),
        ("a skill cast by hand", () => znSkillAutoPacket.Request(Player.pcInfo.key, Player.pcInfo.param.skillEquipInfoList[0].key, !Player.pcInfo.param.skillEquipInfoList[0].isAuto)),
        ("skills exchanged", () =>
        {
            First(() =>
            {
                (Server.db_skill.skillInfoList[0].reinforce, Server.db_skill.skillInfoList[0].count) = (otherData.playerSkillMaxReinforce, 5);
                znSkillInfosPacket.Request();
            });
            znExChangeSkillAllPacket.Request();
        }),
        ("a line of potential kept", () => znLeaderPotentialLockPacket.Request(Player.leaderInfolist[0].key, 1, Server.db_leader.GetCharacterInfo(Player.leaderInfolist[0].key)!.potentialInfo.presetInfo[1].options[0].uid)),
        ("the best rune borne", () => znRuneAutoEquipPacket.Request(Player.leaderInfolist[0].key)),
        ("a warden begun anew", () => znLeaderResetPacket.Request(Player.leaderInfolist[0].key)),
        ("another warden in the drill", () => znSwitchLeaderLevelSyncPacket.Request(Player.leaderInfolist[0].key, Player.leaderInfolist.First(leader => !Player.levelSyncInfo.HasLeader(leader.key)).key)),
        ("the level of a bell paid", () =>
        {
            // All bells stand at level 3, so the reward for level 2 asked for below is already
            // earned.
            First(() => Server.db_shop.shopGachaLevelInfo.infoList.ForEach(gacha => gacha.level = 3));
            znShopGachaLevelRewardPacket.Request(1, [2]);
        }),
        ("somebody more on the profile", () => znSetProfileLeaderListPacket.Request(Player.leaderInfolist[1].key)),
        ("somebody less on the profile", () => znRemoveProfileLeaderListPacket.Request(Player.leaderInfolist[1].key)),
        ("the long pass bought", () => Give(znRewardType.CommonPassPremium, Server.db_commonPass.passData.infoList[0].key)),
        ("the pass of a season bought", () => Give(znRewardType.BattlePassPremium, Player.battlepass[0].seasonKey)),
        ("the pass of the nights bought", () => Give(znRewardType.AttendPassPremium, 1)),
        ("more of each blessing bought", () => Give(znRewardType.Account_Buff_Plus, 1)),
        ("a night of a feast paid", () =>
        {
            // Finishes the quests of the first day only. The request after it names the same day,
            // also counted from 0.
            First(() => Server.db_account.eventInfo.eventList_2[0].questInfosList[0]._questInfoList.ForEach(quest => quest.value = quest._destValue));
            znEventQuestRewardAllPacket.Request(Nights, 0);
        }),
        ("a gift of a feast taken", () => znEventGetRewardPacket.RequestAll(Nights, Player.eventInfo.Find(info => info.key == Nights)!.GetWillObtainItemkey())),
        ("a step of a keep won", () =>
        {
            // The key is looked up once, because the battle and the score handed in must belong to
            // the same ranking.
            var key = znDataInfoRankingGroup.GetBastionMasterRankingDataKey();
            // The victory is saved as preparation. What is tested is the score that is registered
            // for it.
            First(() => Win(new() { bastionKey = 302, param = key, sector = 1 }));
            znRegistBastionMasterRankingScorePacket.Request(znRankingType.Ranking_BastionMaster_1, key, 1, 1);
        }),
        ("a dress", () => Give(znRewardType.Costume, Server.db_costume.custumeInfo.infoList.First(costume => !costume.isGet).key)),
    ];

    [Fact]
    public void Every_answered_request_is_saved_in_the_same_frame()
    {
        // Both are declared out here because the first game has to be closed before the second one
        // starts from the copied folder.
        string seen, folder;
        // In January 2027, while chains are sold.
        using (var game = new TestGame(Folder, days: -1090, gold: 1).Started().SignedIn().Named())
        {
            Provide();
            foreach (var (name, act) in Actions)
            {
                // An action that uses First replaces this value, so that its preparation does not
                // count as a change.
                _before = State();
                act();
                // One frame is always played, and up to ten more only while nothing has changed.
                // The loop stops at the first change, so the answer and its save have to fall into
                // the same frame for the check of Unsaved to pass.
                game.App.Step();
                // Some answers come from the contents server.
                for (var frame = 0; frame < 10 && State() == _before; frame++) game.App.Step();
                // The name, the lines written by the game and the open box go into the message,
                // because an action that was refused would otherwise fail without a hint of the
                // reason.
                Assert.False(State() == _before, $"{name}: {string.Join(" | ", game.Lines)} {game.Box}");
                // The name is on both sides so that a failure shows which action left something
                // unsaved.
                Assert.Equal((name, ""), (name, string.Join(' ', PlayerGame.Unsaved(game.App))));
            }
            Assert.Equal([], game.Lines);
            (seen, folder) = (PlayerGame.Seen, Copy(game));
            // The copy and the text to compare were taken before these resets, so they do not
            // affect the second game.
            foreach (var reset in (Action[])[Server.OnResetDaily, Server.OnResetWeekly, Server.OnResetWeekly2, Server.OnResetMonthly])
            {
                reset();
                // The player has seen no answer yet, so the change may be written a moment later.
                Server.Save();
                Assert.Empty(PlayerGame.Unsaved(game.App));
            }
        }
        // A tenth of a day after the first game, so some time has passed, as it would for a
        // returning player.
        using var next = new TestGame(folder, days: -1089.9).Started().SignedIn();
        Assert.Equal(seen, PlayerGame.Seen);
    }

    [Fact]
    public void A_gift_code_pays_once_whenever_the_game_is_killed()
    {
        var folders = new List<string>();
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            znCouponPacket.Request(Code);
            for (var frame = 0; frame < 5; frame++)
            {
                // The copy is taken before the step, so the first one shows the folder after the
                // request but before any further frame.
                folders.Add(Copy(game));
                game.App.Step();
            }
        }
        Assert.All(folders, folder =>
        {
            using var next = new TestGame(folder).Started().SignedIn();
            // The letter was never opened in the first game, so the 500 gold can't be in this
            // amount yet.
            var gold = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold);
            // Two rounds are needed to cover both kinds of copy. If the code was not yet saved,
            // round one redeems it and round two opens the letter. If it was saved, round one
            // opens the letter and the code is refused. Either way it is asked for again
            // afterwards and must not pay a second time.
            for (var i = 0; i < 2; i++)
            {
                if (Player.postList.Count > 0) Open();
                znCouponPacket.Request(Code);
                next.Wait(0.2);
            }
            Assert.Equal(gold + 500, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold));
        });
    }

    [Fact]
    public void A_purchase_is_delivered_once_whenever_the_game_is_killed()
    {
        var folders = new List<string>();
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            // The purchase opens a box first, which needs a frame to appear. Only the press on its
            // button starts the payment, and the copies begin right after it.
            znUIShopItem.PurchaseItem(Find<znDataInfoShop>(112)!);
            game.App.Step();
            game.Press("BTN_OK");
            for (var frame = 0; frame < 6; frame++)
            {
                folders.Add(Copy(game));
                game.App.Step();
            }
            Assert.Empty(PlayerGame.Unsaved(game.App));
        }
        var came = folders.ConvertAll(folder =>
        {
            using var next = new TestGame(folder).Started().SignedIn();
            // The crystals are counted before the wait, during which a purchase that was cut off
            // can still arrive, and before the letters are opened.
            var crystals = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal);
            next.Wait(0.2);
            Open();
            // A payment still listed here would be one that was never settled with the store, even
            // if the crystals had arrived.
            Assert.Empty(next.Services.Store.Paid);
            return Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal) - crystals;
        });
        // The expected list is as long as the real one, so a failure shows the amount for each
        // frame and thereby the moment at which a purchase was lost or paid twice.
        Assert.Equal([.. came.Select(_ => 300d)], came);
    }

    /// <summary>Lets the player do each of the actions once.</summary>
    internal static void PlayEverything(TestGame game)
    {
        Provide();
        foreach (var (_, act) in Actions)
        {
            // Nothing is checked here, and each action gets exactly one frame, without the extra
            // ones that the test above allows for late answers. The game passed in has to be
            // signed in already, since the actions read the first entries of the player's lists.
            act();
            game.App.Step();
        }
    }

    /// <summary>Gives the goods that the actions cost.</summary>
    static void Provide() => Server.ProcessRewards(
    [
        Reward(znRewardType.Leader, Player.leaderInfolist[0].key, 9), Reward(znRewardType.Artifact, Relic, 9), Reward(znRewardType.Item, Player.itemInfoList[0].key, 9),
        Reward(znRewardType.SpecialWeapon, Player.specialWeaponInfoList[0].key, 9), Reward(znRewardType.Skill, Player.skillInfoList[0].key, 9),
        .. Enumerable.Range(0, (int)znE_GOODS_TYPE.Count).Select(goods => Reward(znRewardType.Goods, goods, 100_000)),
    ]);

    /// <summary>A battle without a fight.</summary>
    static void Win(znBattleInfoParam info)
    {
        // Neither the start nor the end request names a battle, so battleInfo has to be set before
        // both. FellAll stands between them because the end is reported as a victory.
        Player.battleInfo.SetData(info);
        znBattleStartPacket.Request();
        FellAll();
        znBattleEndPacket.Request(znBattleEndReason.Clear, clearTime: 10);
    }

    /// <summary>
    /// Letters already opened are left out. The ids are copied into a list of their own, so the
    /// request does not depend on postList staying as it is.
    /// </summary>
    static void Open() => znPostGetPacket.Request([.. Player.postList.Where(letter => !letter.isGet).Select(letter => letter.id)]);

    static void Buy(int product)
    {
        // The letter with the product is posted and saved as preparation, so the effect that
        // counts is opening it.
        First(() => Server.PostAdd([znGameUtil.PostAdd("Goods", "", 0, new(znRewardType.CashProduct, product, 1))], 0));
        Open();
    }

    static void Send()
    {
        var request = Server.db_requstboard.requestInfo.infoList[1];
        // Lowers the demands to a single warden of level 1, without any attribute or class, so
        // that the first warden of the list will always do.
        First(() => (request.requireLeaderCount, request.requireLeaderLevel, request.requireLeaderAttrList, request.requireLeaderClassList) = (1, 1, [], []));
        znRequestStartPacket.Request(1, [Player.leaderInfolist[0].key]);
    }

    /// <summary>Saves what an action needs before it begins. Otherwise this would save what the action itself forgets, or pass for the action's effect.</summary>
    static void First(Action provide)
    {
        // The order matters: the state contains the saved documents, so it can be taken only after
        // SaveAll, and SaveAll only after the preparation.
        provide();
        PlayerGame.SaveAll();
        _before = State();
    }

    /// <summary>
    /// Joins what the player sees with the server's documents, so a change in either of them counts
    /// as the effect of an action.
    /// </summary>
    static string State() => PlayerGame.Seen + PlayerGame.Documents;

    static void HandIn()
    {
        Player.battleInfo.SetData(new() { bastionKey = 301, sector = 1, param = 1 });
        znBattleStartPacket.Request();
        // Ends the battle on the server directly, because this one ends with the time running out
        // and a score of 1000, while Win always reports a victory. The score can be registered
        // only afterwards.
        Server.Handle(() => Server.BattleEndReq(new() { reason = znBattleEndReason.TimeOver, param = 1000 }));
        znRegistRankingScorePacket.Request(znRankingType.Ranking_Damage, 1, 1);
    }

    /// <summary>The player's files as a power cut would leave them now.</summary>
    string Copy(TestGame game)
    {
        // Writes that are still under way are finished first. Otherwise the copy could catch a
        // file half written.
        game.Services.File!.Flush();
        // The number of copies so far gives the next name: copy0, copy1 and so on. This stays
        // unique as long as no copy is deleted during a test.
        var copy = Directory.CreateDirectory(Path.Combine(Folder, $"copy{Directory.GetDirectories(Folder, "copy*").Length}")).FullName;
        // Only files directly in the folder are taken, so earlier copies, which lie in folders
        // below it, are not copied along.
        foreach (var file in Directory.GetFiles(Folder)) File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        return copy;
    }
}
