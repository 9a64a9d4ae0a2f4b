/*
 * Tests how quests count, pay and follow each other. Many tests use the single guide slot of the
 * account as a test bench: Guide.NewData puts a quest of some list into it, the player acts, and
 * the slot's value and goal tell the result. Do fulfils a guide quest by its type, so that the
 * whole guide can be played through in order. Other tests set the documents directly and then look
 * at the quest lists on the player's side.
 */
namespace Wardens.Game.Tests;

public sealed class QuestTests : GameTest
{
    /// <summary>
    /// Read anew on each use. It is the server's record; the player's view of it is
    /// Player.guideQuestInfo.
    /// </summary>
    static znQuestInfoParam_Server Guide => Server.db_account.guideQuest;

    /// <summary>
    /// All goods as one text, so that a test can tell whether anything was paid without knowing
    /// what.
    /// </summary>
    static string Purse => SavedJson.Write(Player.goodsInfo);

    [Fact]
    public void An_action_counts_at_once_for_the_quests_of_every_list()
    {
        // The same quest everywhere: watch two advertisements.
        const int Key = 9001;
        object quest = new { Key, Type = "ADViewCount", Param1 = 2, RewardKey = 2101 };
        // The rows must be there before the sign-in. Both events name the same parameter row,
        // whose two groups, 9001 and 9002, are the first and second day of the second event.
        Game.With(
            (znDataInfoType.DailyQuest, quest), (znDataInfoType.PortraitQuest, quest), (znDataInfoType.CommonPassQuest, quest), (znDataInfoType.GuideQuest, quest),
            (znDataInfoType.Portrait, new { Key, Type = "Portrait", ConditionType = "Quest", Param1 = Key }),
            (znDataInfoType.EventQuestGroup, new { Key }), (znDataInfoType.EventQuestGroup, new { Key = Key + 1 }),
            (znDataInfoType.EventQuestParam, new { Key, Param1 = $"{Key},{Key + 1}" }),
            (znDataInfoType.EventQuest, new { Key, Type = "ADViewCount", Param1 = 2, RewardKey = 2101, GroupKey = Key, Point = 30 }),
            (znDataInfoType.EventQuest, new { Key = Key + 1, Type = "ADViewCount", Param1 = 2, RewardKey = 2101, GroupKey = Key + 1 }),
            (znDataInfoType.Event, Event(Key, "UIType1")), (znDataInfoType.Event, Event(Key + 1, "UIType5"))).SignedIn();
        // The guide holds one quest at a time, so this one has to be put there by hand.
        Guide.NewData(znE_QUEST_GROUP_TYPE.Guide, znDataInfoManager.Instance.GetDataInfo<znDataInfoQuest>(Key, znDataInfoType.GuideQuest)!, Server);

        Player.isAdRemove = true;
        // Three views for a goal of two, which shows where counting goes on past the goal.
        for (var i = 0; i < 3; i++) znADViewPacket.Request(() => { });
        Assert.Equal(3, Player.guideQuestInfo.info!.value);
        var days = (znEventQuestProgress)Player.eventInfo.Find(info => info.key == Key + 1)!;
        // The quests of events end when they are done, and those of later days have not begun.
        Assert.Equal([3, 3, 3, 2, 2, 0], (double[])
        [
            Player.questGroupInfos[0].GetData(Key)!.value, Player.GetPortraitGroupInfo(znE_PORTRAIT_TYPE.Portrait)!.GetInfo(Key)!.questInfo!.value,
            Player.commonPassQuestList.Find(quest => quest.key == Key)!.value, Player.eventInfo.Find(info => info.key == Key)!.quest!.value,
            days.questInfosList[0].questInfoList[0].value, days.questInfosList[1].questInfoList[0].value,
        ]);

        var purse = Purse;
        // Claims the quest of the first day. Its row carries 30 points, which must arrive together
        // with the goods.
        znEventQuestPacket.Request(Key + 1, days.questInfosList[0].questInfoList[0].param);
        Assert.NotEqual(purse, Purse);
        Assert.Equal((true, 30), (days.questInfosList[0].questInfoList[0].IsGetReward(), days.currPoint));
        Assert.Equal([], Game.Lines);

        // The dates have to enclose the game's clock, or the event would not run.
        static object Event(int key, string type) =>
            new { Key = key, Type = type, Process = "Normal", QuestKey = Key, Open = true, StartTime = "2030-01-01", EndTime = "2030-02-01" };
    }

    [Fact]
    public void Quests_pay_only_when_they_are_done_and_only_once()
    {
        Game.SignedIn();
        var quests = Server.db_quest;
        var (daily, achievement) = (quests.GetGroup(znE_QUEST_GROUP_TYPE.Daily)!.infoList[1], quests.GetGroup(znE_QUEST_GROUP_TYPE.Achieve)!.infoList[0]);
        // A completed weekly quest counts only for the weekly list.
        var weekly = quests.GetGroup(znE_QUEST_GROUP_TYPE.Week)!.infoList[1];
        // Sets the goal as reached in the document, so that no play is needed.
        weekly.value = weekly._destValue;
        Claim(weekly);
        Assert.Equal((0, 1), (Done("Daily"), Done("Weekly")));

        var answers = new List<znQuestInfoParam>();
        // Subscribed after the weekly claim, so the list holds the payments from here on, and
        // Single below proves that the daily quest was paid once.
        Server.Answered += (_, answer) => { if (answer is znQuestRewardPacket.ResponseData paid) answers.Add(paid.param); };
        // One short of the goal. The refusals that follow are for an unfinished quest, an unknown
        // key, a guide quest sent through the wrong request, and an unfinished guide quest.
        daily.value = daily._destValue - 1;
        Refused(() => Claim(daily));
        Refused(() => Claim(new() { groupType = znE_QUEST_GROUP_TYPE.Daily, key = 987 }));
        Refused(() => Claim(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 1 }));
        Guide.value = 0;
        Refused(znGuideQuestRewardPacket.Request);

        daily.value++;
        var done = Done("Daily");
        Claim(daily);
        Refused(() => Claim(daily));
        // Taking all rewards when none is left changes nothing, but is no error either.
        var taken = PlayerGame.Documents;
        znQuestRewardAllPacket.Request(znE_QUEST_GROUP_TYPE.Daily);
        Assert.Equal(taken, PlayerGame.Documents);
        Assert.Equal((daily.key, true), (answers.Single().key, Player.questGroupInfos[0].GetData(daily.key)!.IsGetReward()));
        Assert.Equal(done + 1, Done("Daily"));

        // An achievement pays each tier that was reached.
        achievement.value = 3.5 * achievement._destValue;
        var gold = Purse;
        znQuestRewardAllPacket.Request(znE_QUEST_GROUP_TYPE.Achieve);
        Assert.Equal(4, achievement.level);
        Assert.NotEqual(gold, Purse);
        Refused(() => Claim(achievement));

        static void Claim(znQuestInfoParam quest) => znQuestRewardPacket.Request(quest);
        // The quest that counts completed quests of a list, so it shows which lists a claim was
        // added to.
        static double Done(string list) => Player.questGroupInfos.SelectMany(group => group.infoList).First(quest => quest.data.subType == $"{list}_Quest_Clear").value;
    }

    [Fact]
    public void The_guide_can_be_completed_and_goes_on_with_repeat_quests()
    {
        Game.SignedIn();
        var (last, claimed) = (znDataInfoManager.Instance.GetDataCount(znDataInfoType.GuideQuest), new List<int>());
        // The count of claims ends the loop even if the guide never changes over to repeat quests.
        while (Guide.groupType == znE_QUEST_GROUP_TYPE.Guide && claimed.Count < last)
        {
            var quest = Player.guideQuestInfo.data!;
            Do(quest);
            // Asks the player's side, so it also proves that the progress has arrived there.
            Assert.True(Player.guideQuestInfo.AvailableReward(), $"Quest {quest._key} is not done");
            if (quest.tutorial.Length > 0) znGuideQuestTutorialPacket.Request();
            claimed.Add(quest.index);
            znGuideQuestRewardPacket.Request();
            // The mark belongs to one quest. If it stayed, the next quest would start with its
            // tutorial already done.
            Assert.Equal((false, false), (Player.guideQuestInfo.tutorialDone, Guide.tutorialDone));
            // The pass of three nights is offered on the way, for a day.
            Assert.Equal(claimed.Count >= otherData.threeDayPassOpenGuide - 1, Player.threeDayPassInfo.expireBuyChanceTick > 0);
        }
        // Every guide quest came exactly once and in order.
        Assert.Equal(Enumerable.Range(1, last), claimed);

        for (var i = 0; i < 5; i++)
        {
            var repeat = (znDataInfoRepeatQuest)Player.guideQuestInfo.data!;
            // The goal is drawn at random below paramMax, and both bounds of InRange are
            // inclusive, hence the - 1.
            Assert.InRange(Guide._destValue, repeat.param1, repeat.paramMax - 1);
            Do(repeat);
            znGuideQuestRewardPacket.Request();
            Assert.Equal((znE_QUEST_GROUP_TYPE.Repeat, false), (Guide.groupType, Guide.isGetReward));
        }
        Assert.Equal([], Game.Lines);

        // A goal that was drawn when the table asked for more is lowered to what it asks for now.
        var current = (znDataInfoRepeatQuest)Player.guideQuestInfo.data!;
        // Far above what the table allows. Loading must keep the quest and cut the goal to
        // paramMax.
        Guide._destValue = 7000;
        GameData.Lines(Server.db_account.LoadPostProcess);
        Assert.Equal((current._key, current.paramMax), (Guide.key, Guide._destValue));

        // A saved quest that is no longer in the tables ends the guide.
        (Guide.groupType, Guide.key) = (znE_QUEST_GROUP_TYPE.Guide, 999);
        GameData.Lines(Server.db_account.LoadPostProcess);
        Assert.Equal((znE_QUEST_GROUP_TYPE.Repeat, false), (Guide.groupType, Guide.isGetReward));
    }

    /// <summary>Once all levels are reached, gold has no use. A repeating quest about either would then stop the guide for good, and leave the trial without candles.</summary>
    [Theory]
    [InlineData(znE_QUEST_GROUP_TYPE.Repeat, 1)]
    [InlineData(znE_QUEST_GROUP_TYPE.Trial, 1)]
    [InlineData(znE_QUEST_GROUP_TYPE.Daily, 1)]
    [InlineData(znE_QUEST_GROUP_TYPE.Week, 7)]
    [InlineData(znE_QUEST_GROUP_TYPE.Pass_Daily, 1)]
    [InlineData(znE_QUEST_GROUP_TYPE.Pass_Weekly, 7)]
    [InlineData(znE_QUEST_GROUP_TYPE.Pass_Achieve, 40)]
    public void Repeating_quests_can_be_done_in_time_without_new_levels_or_gold(znE_QUEST_GROUP_TYPE list, int days)
    {
        Game.SignedIn();
        Give(znE_GOODS_TYPE.ItemTicket, 999);
        var watch = Player.leaderInfolist.Take(2).Select(leader => leader.key).ToList();
        watch.ForEach(leader => Give(znRewardType.Leader, leader));
        // Marks each dungeon as won, because PlayADay sweeps them without a fight.
        foreach (var dungeon in All<znDataInfoContents>())
            Server.db_contents.GetContentsInfo(dungeon.type)!.AddClearInfo(dungeon._key, new() { index = 1, grade = (int)znE_GRADE.SR, count = 99 });
        // One quest for each typeCode is enough.
        foreach (var quest in All<znDataInfoQuest>(znGameUtil.GetQuestDataType(list)).DistinctBy(quest => quest.typeCode).Where(quest => !IsEndless(quest)))
        {
            // The guide slot stands in for the list under test. The quest must start incomplete,
            // or the days played would prove nothing.
            Guide.NewData(list, quest, Server);
            Assert.False(Guide.IsComplete());
            // Stops early when the quest is done; a weekly quest has seven of these days.
            for (var day = 0; day < days && !Guide.IsComplete(); day++) PlayADay();
            Assert.True(Guide.IsComplete(), $"{list} {quest._key} asks for more than there is: {Guide.value} of {Guide._destValue}");
        }

        // Nights, completed quests, runes and the bell never run out.
        static bool IsEndless(znDataInfoQuest quest) => quest.type is znE_QUEST_TYPE.Attendance or znE_QUEST_TYPE.ETC or znE_QUEST_TYPE.Rune
            || quest is { type: znE_QUEST_TYPE.Spawn, subType: "Character" };

        void PlayADay()
        {
            for (var visit = 0; visit < 2; visit++)
            {
                // An hour must pass before each visit, so that there is a toll to collect.
                Game.App.Step(TimeSpan.FromHours(1).TotalSeconds);
                Game.App.Step();
                znOfflineRewardGetPacket.Request();
            }
            znShopGachaPurchasePacket.Request(packageKey: 2, shopKey: 24, purchaseCount: 20);
            foreach (var type in (znE_ITEM_TYPE[])[znE_ITEM_TYPE.Weapon, znE_ITEM_TYPE.Armor, znE_ITEM_TYPE.Accessory]) znItemCombineAllPacket.Request(type);
            foreach (var dungeon in All<znDataInfoContents>())
            {
                var tickets = dungeon.group.dayCount;
                // Hands out a day's tickets and spends them at once, so the sweeps stay within
                // what a day allows.
                Give(dungeon.group.costType, tickets);
                znContentsSweepPacket.Request(dungeon, 1, tickets);
            }
            for (var i = 0; i < watch.Count; i++)
            {
                // Rewrites the request so that any single warden fits it. Its end time is then set
                // to 0, so that it can be finished without waiting.
                var request = Server.db_requstboard.requestInfo.infoList[i];
                (request.requireLeaderCount, request.requireLeaderLevel, request.requireLeaderAttrList, request.requireLeaderClassList) = (1, 1, [], []);
                znRequestStartPacket.Request(i, [watch[i]]);
                request.endTicks = 0;
                znRequestDonePacket.Request(i, isAD: false);
            }
        }
    }

    /// <summary>A quest that counts something that can run out needs a line in <see cref="znGameUtil.GetQuestEnd"/>.</summary>
    [Fact]
    public void Achievements_are_complete_when_nothing_more_can_be_reached()
    {
        Game.SignedIn();
        // ToList copies the list but not the records, so the edits below reach the documents.
        // Everything that achievements count is raised to its maximum.
        var (wardens, skills, items) = (Server.db_leader.wardensList.ToList(), Server.db_skill.skillInfoList, Server.db_item.itemInfoList);
        var (weapons, artifacts) = (Server.db_specialweapon.specialWeaponInfo.infoList, Server.db_artifact.artifactInfo.infoList);
        Server.db_worldmap.stageClearInfo.clearIndex = Find<znDataInfoStage>(otherData.battleStageKey)!.sectorCount;
        Server.db_player.info.level = otherData.playerMaxLevel;
        wardens.ForEach(warden => (warden.level, warden.reinforce) = (otherData.leaderMaxLevel, otherData.leaderMaxReinforce));
        skills.ForEach(skill => (skill.level, skill.reinforce) = (otherData.playerSkillMaxLevel, otherData.playerSkillMaxReinforce));
        items.ForEach(item => item.level = otherData.itemMaxLevel);
        weapons.ForEach(weapon => weapon.level = 1);
        artifacts.ForEach(artifact => artifact.level = otherData.artifactMaxLevel);
        // One entry for each warden, skill, item and weapon that can be collected.
        Server.db_account.collectedRewardList.Add(znCollectType.Leader, new int[wardens.Count + skills.Count + items.Count + weapons.Count]);
        Server.db_library.relationWrapper.infoList.ForEach(relation => relation.activeLevelList = [0, 1, 2]);
        // The side quests of a feast are open for some months only.
        foreach (var step in All<znDataInfoSubQuestStage>())
            Server.db_subquest.GetContentsInfo(Find<znDataInfoSubQuest>(step.subQuestKey)!.type)?.AddClearInfo(step.subQuestKey, new() { index = step.index });
        // The records were changed without requests, so the quests have to be brought up to date
        // here, before the rewards are taken.
        Server.db_quest.LoadPostProcess();
        // One press does not pay the highest number of tiers.
        for (var press = 0; press < 2; press++) znQuestRewardAllPacket.Request(znE_QUEST_GROUP_TYPE.Achieve);

        foreach (var record in Server.db_quest.GetGroup(znE_QUEST_GROUP_TYPE.Achieve)!.infoList)
        {
            var quest = Player.questGroupInfos[(int)znE_QUEST_GROUP_TYPE.Achieve].GetData(record.key)!;
            // The key stands on both sides so that a failure names the quest. A quest for which
            // GetQuestEnd gives null must have the value 0.
            Assert.Equal((record.key, record.value), (record.key, znGameUtil.GetQuestEnd(quest.data) ?? 0));
            // Quests with progress must be paid in full, with a rate of 1; those at 0 must be
            // unpaid, and their rate is not checked.
            Assert.Equal((record.key, record.value > 0, 1), (record.key, quest.IsGetReward(), quest.IsGetReward() ? quest.rate : 1));
        }
    }

    /// <summary>The first dungeons open one quest before the guide asks for them, and by then the player may have used up his tickets.</summary>
    [Fact]
    public void A_dungeon_that_was_won_before_the_guide_asks_for_it_counts()
    {
        const int OldRoad = 16, Yard = 17;
        Game.SignedIn();
        // Wins only the gold dungeon. That completes quest 16 and must not count for quest 17,
        // which asks for another.
        Server.db_contents.GetContentsInfo(znE_CONTENTS_TYPE.Gold)!.AddClearInfo(1, new() { index = 1, grade = 1 });
        Assert.Equal((true, false), (IsDone(OldRoad), IsDone(Yard)));
    }

    /// <summary>Crates bring so much gear that its first levels alone would complete the quest. The player would then miss the lesson about the whetstone.</summary>
    [Fact]
    public void Only_raising_gear_completes_the_whetstone_quest()
    {
        Game.SignedIn();
        var gear = Server.db_item.itemInfoList.Take(20).ToList();
        gear.ForEach(item => Give(znRewardType.Item, item.key));
        Give(znE_GOODS_TYPE.ItemPoint, 100);
        // Twenty pieces of gear are owned by now, and still none of them may count.
        Assert.False(IsDone(18));
        // One level on one piece is enough.
        znItemLevelupPacket.Request(gear[0].itemType, gear[0].key, 1, false);
        Assert.True(Guide.IsComplete());
    }

    [Fact]
    public void New_wardens_and_items_count_at_once_for_quests_that_add_up_levels()
    {
        Game.SignedIn();
        foreach (var (type, key, list, quest) in new[]
        {
            (znRewardType.Leader, Server.db_leader.wardensList.First().key, znE_QUEST_GROUP_TYPE.Achieve, 303),
            (znRewardType.Skill, Server.db_skill.skillInfoList.First().key, znE_QUEST_GROUP_TYPE.Achieve, 308),
            (znRewardType.Item, Server.db_item.itemInfoList.First().key, znE_QUEST_GROUP_TYPE.Achieve, 309),
            (znRewardType.Artifact, Server.db_artifact.artifactInfo.infoList.First().key, znE_QUEST_GROUP_TYPE.Achieve, 312),
            (znRewardType.SpecialWeapon, Server.db_specialweapon.specialWeaponInfo.infoList.First().key, znE_QUEST_GROUP_TYPE.Guide, 58),
        })
        {
            // The starting value already includes what the player owns, so the comparison is with
            // the value before the gift.
            Guide.NewData(list, Find<znDataInfoQuest>(quest, znGameUtil.GetQuestDataType(list))!, Server);
            var before = Guide.value;
            Give(type, key);
            // What is new comes at level 1, so a sum of levels grows by exactly one. The type is
            // in the tuple to name the failing case.
            Assert.Equal((type, before + 1), (type, Guide.value));
        }
    }

    /// <summary>Begins a quest of the guide, and returns whether it is already done.</summary>
    static bool IsDone(int key)
    {
        // NewData also counts what was achieved earlier, so a quest can be complete the moment it
        // begins.
        Guide.NewData(znE_QUEST_GROUP_TYPE.Guide, Find<znDataInfoQuest>(key, znDataInfoType.GuideQuest)!, Server);
        return Guide.IsComplete();
    }

    /// <summary>Fulfils a quest with the requests that a player would send for it.</summary>
    void Do(znDataInfoQuest quest)
    {
        switch (quest.type, quest.subType)
        {
            case (znE_QUEST_TYPE.TimeReward, _):
                Game.App.Step(TimeSpan.FromHours(1).TotalSeconds);
                Game.App.Step();
                znOfflineRewardGetPacket.Request();
                break;
            // Opening a window sends no request, so it is reported to the rules directly.
            case (znE_QUEST_TYPE.OpenUI, _): RulesHost.Now.ReportGuideQuest(quest.type, quest.subType, 1); break;
            case (znE_QUEST_TYPE.ETC, "AccountBuff_Active"):
                znADViewPacket.Request(() => { });
                // The buff can be claimed only after the advertisement counts as watched, which
                // takes some steps.
                Game.App.Run(() => Player.isADView);
                znAccountBuffInfosPacket.Request(Player.accountBuff[0].index);
                break;
            case (znE_QUEST_TYPE.Item, "EquipItem"):
                // Relies on the item types being numbered in a row from weapon to accessory.
                for (var type = znE_ITEM_TYPE.Weapon; type <= znE_ITEM_TYPE.Accessory; type++)
                {
                    var key = Server.db_item.itemInfoList.Find(item => item.itemType == (int)type)!.key;
                    Give(znRewardType.Item, key);
                    znItemEquipPacket.Request(Player.pcInfo.key, (int)type, key, true);
                    // An item that is taken off again no longer counts.
                    znItemEquipPacket.Request(Player.pcInfo.key, (int)type, key, false);
                    // With the new item off, only the earlier types are worn: 0 for the weapon,
                    // then 1, then 2, which are also the numbers of the types. Then it is put on
                    // again for good.
                    Assert.Equal((int)type, Guide.value);
                    znItemEquipPacket.Request(Player.pcInfo.key, (int)type, key, true);
                }
                break;
            default:
                // The requests for battles, draws and growth have tests of their own.
                Guide.value = Guide._destValue;
                znGuideQuestInfoPacket2.Request();
                break;
        }
    }
}
