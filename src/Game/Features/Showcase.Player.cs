/*
 * Fills the local server with a made-up player, so that the screens have something to show. Fill
 * writes the server's records, largely through the smaller Fill methods, then RequestAllInfos
 * brings them over to Player, and only after that come the parts that read or write Player itself,
 * such as the offline rewards. FillWatch goes further: it levels the whole list of wardens, adds
 * runes and one more of each item, weapon and skill that Player lists, and requests again. Many
 * levels and counts come from index formulas, which give neighbouring entries different values.
 */
namespace Wardens.Game;

public static partial class Showcase
{
    static znLocalServer Server => znLocalServer.Instance;

    /// <summary>Gives the player a captain, some wardens, a little of all goods, and something to do. The server has it all, and its answers fill the screens: so
    /// every button works as in the game.</summary>
    public static void Fill()
    {
        // ToList fixes the choice of five, but the entries are the server's own objects, so what
        // is set on them below changes the server. FillBoard needs at least three of them.
        var (account, captain, watch) = (Server.db_account, Server.db_player.info, Server.db_leader.wardensList.Take(5).ToList());
        znAccountManager.Instance.data!.nickName = "Rowan";
        captain.level = 24;
        // The amount falls with the enum value, by integer division: value 0 gets 128400, 1 gets
        // 32100 and 2 gets 18342. The entry with the highest value is left out. This must run
        // before FillPasses, which sets the points of the passes to amounts of their own.
        foreach (var goods in Enum.GetValues<znE_GOODS_TYPE>().SkipLast(1)) account.goodsInfo.SetGoods(goods, 128400 / ((int)goods * 3 + 1), false);
        account.goodsInfo.leaderStone.infoList.Clear();
        foreach (var leader in watch)
        {
            (leader.level, leader.uid) = (12, znDB_Account.GetUID());
            var row = Need<znDataInfoCharacter>(leader.key)!;
            account.goodsInfo.AddLeaderStone(row.attribute, row._key, row.grade);
        }
        // Zip ends with the shorter list, so at most four places are filled and any further ones
        // stay as they are.
        foreach (var (place, leader) in Server.db_leader.levelSyncInfo.itemList.Zip(watch.Take(4))) (place.leaderKey, place.level) = (leader.key, leader.level);
        account.profileLeaders.HeadKey = captain.key;
        account.profileLeaders.infoList.ReplaceWith(watch.Take(otherData.maxProfileLeaderCount).Select(leader => leader.key));
        // SetNextLamp stores the lamp minus one, so 11 makes lamp 12 the next. The ranking sent
        // below names the same 11 as its sector.
        Server.db_worldmap.stageClearInfo.clearIndex = 11;
        // The wardens get the indexes 1, 2 and 4, since place / 2 adds one only for the third.
        // Index 3 stays empty, so the line has a gap.
        Server.db_deck.GetDeckList(0)!.ReplaceWith([new() { key = captain.key, uid = captain.uid },
            .. watch.Take(3).Select((leader, place) => new znDeckPosParam { index = place + 1 + place / 2, key = leader.key, uid = leader.uid })]);
        account.postInfoList.infoList.ReplaceWith(
        [
            new() { id = "1", title = znGameText.GetText("GT_Coupon_Post_Title"), message = znGameText.GetText("GT_Coupon_Post_Message"),
                reward = new(znE_GOODS_TYPE.Gold, 500), remainTime = 9000 },
            new() { id = "2", title = znGameText.GetText("GT_Coupon_Post_Title"), message = znGameText.GetText("GT_Coupon_Post_Message"),
                reward = new(znE_GOODS_TYPE.Crystal, 50), isGet = true, remainTime = 200000 },
        ]);
        // Levels run 0, 10, 20, 30. By integer division the first two buffs get a count of 1 and
        // the next two a count of 0.
        foreach (var (i, buff) in account.accountBuff.infoList.Index()) (buff.level, buff.count) = (i * 10, 1 - i / 2);
        // The first three artifacts get the levels 0, 3 and 6, the fourth the highest level, with
        // counts from 2 to 5. The rest are not touched.
        foreach (var (i, artifact) in Server.db_artifact.artifactInfo.infoList.Index().Take(4))
            (artifact.level, artifact.count) = (i == 3 ? otherData.artifactMaxLevel : i * 3, 2 + i);
        account.guideQuest.NewData(znE_QUEST_GROUP_TYPE.Guide, Need<znDataInfoQuest>(54, znDataInfoType.GuideQuest)!, Server);
        account.guideQuest.value = 5;
        FillGrowth(captain, watch[0]);
        FillRunes(watch[0]);
        FillPasses();
        FillBoard([.. watch.Select(leader => leader.key)]);
        FillShop();
        FillSpoils();
        // The methods above changed the server's records. This call must come after them and
        // before the lines below, because GetCharacterInfo looks the warden up in Player, not in
        // the server.
        RequestAllInfos();
        Player.offlineRewardList.ReplaceWith(Toll(31320));
        Player.immediatelyOfflineRewardList.ReplaceWith(Toll(otherData.immediatelyTimeRewardTime));
        znUIWardenPanel.current = Player.GetCharacterInfo(watch[0].key);
        znRankingManager.Instance.SendRanking(znRankingType.High_Stage, 0, null, null, new znBattleInfoParam { bastionKey = otherData.battleStageKey, sector = 11 });
        znRankingManager.Instance.SendRanking(znRankingType.Ranking_Damage, 148_300, null, null,
            watch.Take(4).Select(leader => new znRankingLeaderInfoParam { key = leader.key, level = leader.level }).ToList());
        znBastionMasterEntrancePacket.Request(2, znDataInfoRankingGroup.GetBastionMasterRankingDataKey(), _ => { });
        FillChat();
    }

    /// <summary>Requests all data from the server, as at the login.</summary>
    static void RequestAllInfos()
    {
        foreach (var request in (Action[])[.. znGlobalObject.InfoRequests, znThreeDayPassInfoPacket.Request, znAttendanceInfoPacket.Request, znWPGetGoodsInfoPacket.Request])
            request();
        // These come with the answer that opens the lobby.
        var (captain, profile) = (znDeepCopy.Copy(Server.db_player.info), Server.db_account.profileLeaders);
        // The captain is handed over as a deep copy, so that Player and the server do not share
        // one object and a change to one does not show in the other.
        Player.pcInfo.SetData(captain, captain.uid, znAttributeType.Count, null);
        Player.profileLeaders.HeadKey = profile.HeadKey;
        Player.profileLeaders.infoList.ReplaceWith(profile.infoList);
    }

    /// <summary>Puts runes of all grades into the box. A warden wears one of them, another one is locked.</summary>
    /// <param name="sets">How many of each.</param>
    static void FillRunes(znCharacterInfoParam warden, int sets = 1)
    {
        var rows = All<znDataInfoItem>().Where(row => row.type == znE_ITEM_TYPE.Rune).OrderByDescending(row => row.grade).ToList();
        // Lower grades come in greater numbers: the best gets 1 of each rune, one grade below 3,
        // two below 5, all times sets, so 5, 15 and 25 for five sets. ToList creates the runes
        // once; without it, each pass over the query would create new ones, and the marks set
        // below would miss those in the box.
        var runes = rows.SelectMany(row => Enumerable.Range(0, sets * (1 + 2 * (rows[0].grade - row.grade))).Select(_ => Server.CreateRune(row))).ToList();
        Server.db_rune.runeInfoList.ReplaceWith(runes);
        // Only a call for more than one set, as from FillWatch, raises the box to its highest
        // level.
        if (sets > 1) Server.db_rune.runeInvenLevel = otherData.runeInventoryLevelMax;
        (runes[1].ownerKey, runes[2].isLock) = (warden.key, true);
        // The link is kept at both ends: the rune holds the warden's key, and the warden holds the
        // rune's uid. Change them together.
        warden.runeEquipInfo = new() { uid = runes[1].uid, itemType = runes[1].itemType };
    }

    /// <summary>Gives the captain some gear of each kind and some skills, worn and spare, and a warden some options and a weapon.</summary>
    static void FillGrowth(znCharacterInfoParam captain, znCharacterInfoParam warden)
    {
        captain.itemEquipInfo.Clear();
        // Must be empty before the last loop, which takes each slotIndex from the list's count and
        // so fills the slots 0, 1 and 2.
        captain.skillEquipInfoList.Clear();
        foreach (var kind in Server.db_item.itemInfoList.GroupBy(item => item.itemType))
        {
            // Levels repeat 1, 5, 9, and counts go 1, 6, 4, 2 and on, never below 1. Only the
            // eleven lowest keys of each kind are changed.
            foreach (var (i, item) in kind.OrderBy(item => item.key).Take(11).Index()) (item.level, item.count) = (1 + 4 * (i % 3), 1 + i * 5 % 7);
            captain.itemEquipInfo.Add(new() { itemType = kind.Key, key = kind.Min(item => item.key) + 20 });
        }
        // Leaves out the second weapon of every three, which keeps its state. Index comes after
        // Where, so it numbers only the chosen ones: levels 1, 2, 3, 4, 1 and counts 0, 3, 6, 2.
        foreach (var (i, weapon) in Server.db_specialweapon.specialWeaponInfo.infoList.Where((_, i) => i % 3 != 1).Index()) (weapon.level, weapon.count) = (1 + i % 4, 3 * i % 7);
        warden.reinforce = 3;
        warden.potentialInfo.presetInfo[0].options = [new() { uid = 1, grade = 5, statType = (int)znE_STAT.Attack, value = 0.062f, isPercent = true, isLock = true },
            new() { uid = 2, grade = 2, statType = (int)znE_STAT.HP, value = 0.026f, isPercent = true }];
        warden.specialWeaponInfo = new() { key = Server.db_specialweapon.specialWeaponInfo.infoList[^1].key, itemType = (int)znE_ITEM_TYPE.SpecialWeapon };
        // Levels go 1, 4, 7, 2 and counts 0, 4, 8, 1, so some skills have no spare copies. This
        // has to precede the next loop, which wears only skills with a level above 0.
        foreach (var (i, skill) in Server.db_skill.skillInfoList.Take(9).Index()) (skill.level, skill.reinforce, skill.count) = (1 + 3 * i % 8, i % 4, 4 * i % 11);
        foreach (var skill in Server.db_skill.skillInfoList.Where(skill => skill.level > 0 && Need<znDataInfoSkill>(skill.key)!.IsActive()).Take(3))
            captain.skillEquipInfoList.Add(new() { key = skill.key, slotIndex = captain.skillEquipInfoList.Count });
    }

    /// <summary>Lets all passes and feasts be under way, with some steps taken and some that can be.</summary>
    static void FillPasses()
    {
        var (account, now) = (Server.db_account, znGameUtil.GetServerTime());
        (account.attendance, account.isAttendance) = (5, true);
        foreach (var pass in Server.db_battlepass.battlePassInfo.infoList)
        {
            // A pass whose season is not found keeps its state.
            if (Find<znDataInfoPassRewardSeason>(pass.seasonKey) is not { } season) continue;
            // Points for seven steps and 68 percent of the eighth. With six normal and four
            // special rewards marked as taken below, one normal and three special ones remain, if
            // the season has that many steps.
            account.goodsInfo.SetGoods(season.pointType, season.levelupCost * 7.68, false);
            pass.normalRewardList.ReplaceWith(season.rewardList.Take(6).Select(step => step._key));
            pass.specialRewardList.ReplaceWith(season.rewardList.Take(4).Select(step => step._key));
            pass.buySpecial = true;
        }
        // Date cuts off the time of day, so the pass ends at a midnight, less than four full days
        // from now.
        Server.db_attendPass.passInfo = new() { expireTick = now.Date.AddDays(4).Ticks, day = 4, rewardDay = 4 };
        account.threeDayPassInfo = new() { expireBuyChanceTick = now.AddHours(20).Ticks };
        foreach (var quest in Server.db_commonPass.questList) quest.value = 32;
        foreach (var pass in Server.db_commonPass.passData.infoList) pass.normalRewardIndex = 1;
        foreach (var feast in account.eventInfo.eventList)
        {
            // Rounded up, so a goal of 5 gives 2, and a goal of 1 is already met.
            feast._questInfo.value = Math.Ceiling(feast._questInfo._destValue * 0.3);
            feast.rewardList.FirstOrDefault()?.isGetReward = true;
        }
    }

    /// <summary>Fills the bag, and marks a step of each kind as won, so that it can be swept.</summary>
    static void FillSpoils()
    {
        // One entry for each row of the table, with counts 1, 6, 11, 4 and on; the remainder stays
        // below 12, so a count lies between 1 and 12.
        Server.db_account.inventoryItems.infoList.ReplaceWith(
            All<znDataInfoInventory>().Select((row, i) => new znInventoryItemInfoParam { key = row._key, count = 1 + i * 5 % 12 }));
        var (progress, dungeon, story) = (Server.db_contents, Find<znDataInfoContents>(3)!, All<znDataInfoStoryStage>().First(stage => stage.lastStage));
        for (var step = 1; step <= 2; step++) progress.GetContentsInfo(dungeon.type)!.AddClearInfo(dungeon._key, new() { index = step, grade = (int)znE_GRADE.SR });
        progress.GetStoryInfo(story.FindThisStoryCharacter(), story.index)!.isClear = true;
        progress.trialInfo.step = 1;
    }

    /// <summary>Makes the player a good customer, with all offers open.</summary>
    static void FillShop()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        Server.db_shop.shopPersonalInfo.infoList.ReplaceWith(All<znDataInfoShopPersonal>().Select(row => new znShopPersonalInfoParam { key = row._key, openTick = now }));
        // buyCount is what is left to buy, not what was bought, so 0 shows these products as
        // bought up.
        foreach (var bought in Server.db_shop.shopInfo.itemList.Where(item => item.key is 102 or 105 or 110 or 116)) bought.buyCount = 0;
        Server.db_vip.vipParam.vipValue = 1180;
        if (znDataInfoRelayShopGroup.GetValidRelayShopData() is { } chain && Server.db_relayShop.info.GetInfo(chain) is { } state) state.rewardIndex = 3;
        foreach (var thanks in Server.db_purchaseEvent.purchaseEventParam.dataList)
        {
            thanks.sumValue = 7;
            // Reads sumValue, so that is set first. Goals up to 7 are complete; a goal whose row
            // is not found compares as null and counts as not complete.
            foreach (var goal in thanks.itemList) goal.isComplete = Find<znDataInfoPurchaseEventItem>(goal.itemKey)?.targetValue <= thanks.sumValue;
            thanks.itemList.FirstOrDefault()?.isRewardGet = true;
        }
    }

    /// <summary>Sends a chat message from another player.</summary>
    public static void Chatter() => znFBManager.Instance.community.SendMessage(
        new()
        {
            type = znChatType.Normal, message = "Who joins me at the Old Mill? I bring soup, and somebody who holds the door.",
            nick_name = "Tarn", gameID = "tarn", accountID = "tarn", portrait = 9, frame = 5,
        });

    /// <summary>Gives the player all wardens, a full line, many runes, and everything that can be found.</summary>
    public static void FillWatch()
    {
        var watch = Server.db_leader.wardensList;
        FillRunes(watch[0], sets: 5);
        // The rewards are listed from Player but given to the server, so what Player does not hold
        // yet is not added. The new state reaches Player with the request at the end.
        Server.ProcessRewards(
        [
            .. Player.itemInfoList.Select(item => new znRewardInfoParam(znRewardType.Item, item.key)),
            .. Player.specialWeaponInfoList.Select(weapon => new znRewardInfoParam(znRewardType.SpecialWeapon, weapon.key)),
            .. Player.skillInfoList.Select(skill => new znRewardInfoParam(znRewardType.Skill, skill.key)),
        ]);
        // A uid that is already there is kept, since decks refer to wardens by it; only those
        // without one get a new one.
        foreach (var leader in watch) (leader.level, leader.uid) = (12, leader.uid > 0 ? leader.uid : znDB_Account.GetUID());
        foreach (var (place, leader) in Server.db_leader.levelSyncInfo.itemList.Zip(watch)) (place.leaderKey, place.level) = (leader.key, 12);
        var captain = Server.db_player.info;
        // Unlike in Fill, the indexes run on without a gap, from 1 up to the deck count.
        Server.db_deck.GetDeckList(0)!.ReplaceWith([new() { key = captain.key, uid = captain.uid },
            .. watch.Take(znGameUtil.GetDeckCount()).Select((leader, place) => new znDeckPosParam { index = place + 1, key = leader.key, uid = leader.uid })]);
        foreach (var goods in (znE_GOODS_TYPE[])[znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.RuneTicket]) Server.db_account.goodsInfo.SetGoods(goods, 1e9, false);
        RequestAllInfos();
    }

    static List<znTimeRewardInfoParam> Toll(double seconds) => znLocalServer.Instance.GetTimeRewardList(seconds);

    /// <summary>Fills the chat with a message of each kind.</summary>
    static void FillChat()
    {
        var (chat, time) = (znFBManager.Instance.community, znGameUtil.GetServerTime());
        Say(chat.systemChatInfoList, new() { type = znChatType.System, message = "The night watch rests on Thursday between 4 and 5." });
        Say(chat.chatInfoList, Other(znChatType.Normal, "Brid", "The Drowned Bell rings back if you hit it. Bring somebody who mends.", 12));
        Say(chat.chatInfoList, Other(znChatType.Proud, "Hale", "Hale has lit the last lamp of Millmoor.", 1));
        Say(chat.chatInfoList, znChatMessageInfo.Create(znChatType.Normal, "I have soup."));
        Say(chat.chatInfoList, Other(znChatType.Normal, "Tarn", "Who joins me at the Old Mill?", -1));
        chat.blockUserDic["shade"] = "Shade";

        static znChatMessageInfo Other(znChatType type, string name, string message, int place) =>
            new() { type = type, nick_name = name, message = message, ranking = place, gameID = name, accountID = name, portrait = name.Length * 2, frame = 5 };

        // Moves the shared time on by seven minutes before each message, so the order of the calls
        // is the order in time across both lists: the first is stamped 7 minutes after the server
        // time, the fifth 35.
        void Say(List<znChatMessageInfo> room, znChatMessageInfo message)
        {
            message.ticks = (time = time.AddMinutes(7)).Ticks;
            room.Add(message);
        }
    }

    /// <summary>Hangs up requests in each of their states.</summary>
    static void FillBoard(int[] leaders)
    {
        var (board, now) = (Server.db_requstboard.requestInfo, znGameUtil.GetServerTime());
        (board.level, board.exp, board.freeChangeCount) = (4, 205, 2);
        // One request is under way for 134 minutes more, two are open and have no end or wardens,
        // one is complete with its end at the present, and the last entry is blank.
        board.infoList =
        [
            Request(10, 31, znRequestState.Proceeding, now.AddMinutes(134), leaders[2]),
            Request(11, 32, znRequestState.Common),
            Request(15, 41, znRequestState.Common),
            Request(5, 21, znRequestState.Complete, now, leaders[0], leaders[1]),
            new(),
        ];

        static znRequestInfoParam Request(int name, int row, znRequestState state, DateTime end = default, params int[] leaders) => new()
        {
            nameKey = name, requestKey = row, rewardKey = row, state = state, endTicks = end.Ticks, leaderKeyList = [.. leaders], requireLeaderCount = 2, requireLeaderLevel = 5,
            requireLeaderAttrList = [new() { type = (int)znAttributeKind.Water, count = 1 }], requireLeaderClassList = [new() { type = (int)znClassKind.Archer, count = 1 }],
        };
    }
}
