/*
 * Checks that saved player documents follow the data tables when these change between sessions,
 * and that resets, letters, requests and events update them rightly. Most tests open a PlayerGame
 * on the shared folder, change the server's documents, save and dispose it, then open another with
 * different tables and compare. Disposing comes first, as both games use the same folder. Small
 * tables come from GameData through Play, while tests that need the full set edit a copy of
 * TestTables.Now as JSON.
 */
using System.Text.Json.Nodes;
using static Wardens.Game.znDataInfoType;

namespace Wardens.Game.Tests;

public sealed class DocumentTests : FolderTest
{
    /// <summary>
    /// Sessions start from this fixed morning, so daily and weekly resets fall on known days.
    /// </summary>
    static readonly DateTime Monday = new(2026, 3, 2, 8, 0, 0);

    [Fact]
    public void Documents_add_and_drop_elements_with_their_table_rows()
    {
        static GameData Quests(params int[] keys) => keys.Aggregate(new GameData(), (data, key) => data.With(DailyQuest, new { Key = key, Type = "ADViewCount", Param1 = 5 }));
        // The empty body is enough: loading creates the quests 1 to 3, and disposing leaves them
        // in the folder for the second game.
        using (Play(Quests(1, 2, 3)).Loaded())
        {
        }
        using var game = Play(Quests(2, 3, 4)).Loaded();
        Server.UpdateQuest(znE_QUEST_TYPE.ADViewCount, "", "", 2);
        var last = Server.db_quest.GetGroup(znE_QUEST_GROUP_TYPE.Daily)!.infoList[^1];
        last.isGetReward = true;
        // Only this one element is saved explicitly; the check below shows that the others are
        // stored as well.
        Server.db_quest.Save(last);
        // Time has to pass before the store is read, as the documents are not expected there at
        // once.
        game.Pass(TimeSpan.FromSeconds(2));

        var saved = JsonNode.Parse(game.Stored("DB_Quest", game.Id, "questTypeInfos", "0", "infoList")!)!.AsArray();
        // Quest 1 has lost its row and is dropped, 4 is new, and all have counted 2 of the 5
        // views. Only quest 4 has its reward marked as taken.
        Assert.Equal([(2, 2.0, false), (3, 2.0, false), (4, 2.0, true)], saved.Select(quest => ((int)quest!["key"]!, (double)quest["value"]!, (bool)quest["isGetReward"]!)));
    }

    [Fact]
    public void Rows_added_by_an_update_also_reach_existing_players()
    {
        const int Chapter = 24, Tansy = 10210003, Goal = 11;
        // These tables stand for the state before the update: the same rows, without the chapter
        // and the goal.
        var earlier = TestTables.Now;
        foreach (var (kind, key) in ((znDataInfoType, int)[])[(StoryStage, Chapter), (PurchaseEventItem, Goal)])
            earlier.Rows(kind).RemoveAll(row => (int)row!["Key"]! == key);
        using (new PlayerGame(Folder, Monday, earlier.ToJsonString()).Loaded())
        {
            Assert.Null(Server.db_contents.GetStoryInfo(Tansy, 4));
            // The sum is far beyond the missing goal, so the goal must count as reached as soon as
            // its row appears.
            Server.db_purchaseEvent.purchaseEventParam.dataList[0].sumValue = 1_000_000;
            Server.db_purchaseEvent.SavePurchaseEventParam();
        }
        using (new PlayerGame(Folder, Monday, TestTables.Now.ToJsonString()).Loaded())
        {
            Assert.NotNull(Server.db_contents.GetStoryInfo(Tansy, 4));
            // The new goal is judged by the sum saved earlier: it is complete on loading, but its
            // reward is still to be taken.
            Assert.True(Server.db_purchaseEvent.purchaseEventParam.dataList[0].itemList.Find(goal => goal.itemKey == Goal) is { isComplete: true, isRewardGet: false });
        }
    }

    [Fact]
    public void Levels_missing_from_the_tables_for_a_while_are_restored()
    {
        var (now, shorter) = (TestTables.Now, TestTables.Now);
        // The shorter tables keep request levels up to 2 and lose the fourth kiln level, so the
        // same player shows kiln 3 and board 2 with them.
        shorter.Rows(RequestLevel).RemoveAll(row => (int)row!["Key"]! > 2);
        ((JsonArray)shorter["OtherDataList"]!["ArtifactGachaLevelInfo"]!).RemoveRange(3, 1);
        // The shorter tables are loaded twice in a row to show that the lowered levels do not
        // overwrite the earned ones: the last round must again give 4 and 9.
        foreach (var (tables, kiln, board) in new[] { (now, 1, 1), (now, 4, 9), (shorter, 3, 2), (shorter, 3, 2), (now, 4, 9) })
        {
            using var game = new PlayerGame(Folder, Monday, tables.ToJsonString()).Loaded();
            Assert.Equal((kiln, board), (Server.db_artifact.artifactInfo.level, Server.db_requstboard.requestInfo.level));
            // Only the first round, with the board at level 1, goes on to raise and save the
            // levels. Later rounds just load and compare.
            if (board > 1) continue;
            foreach (var artifact in Server.db_artifact.artifactInfo.infoList) artifact.level = otherData.artifactMaxLevel;
            Server.db_requstboard.requestInfo.level = 9;
            Server.db_artifact.Save();
            Server.db_requstboard.Save();
        }
    }

    /// <summary>One artifact is missing from the tables for an evening, while all others of its grade are complete.</summary>
    [Fact]
    public void The_kiln_level_follows_the_artifacts_that_exist()
    {
        var (now, without) = (TestTables.Now, TestTables.Now);
        // One artifact of grade 1 is enough, since a single incomplete one holds the kiln at level
        // 1.
        var lost = without.Rows(znDataInfoType.Artifact).First(row => (int)row!["Grade"]! == 1)!;
        without.Rows(znDataInfoType.Artifact).Remove(lost);
        // Without the lost artifact, grades 1 and 2 are complete and the kiln reaches 3. When it
        // returns, unfinished, the level falls back to 1, so it is worked out from the artifacts
        // on each load.
        foreach (var (tables, level) in new[] { (now, 1), (without, 3), (now, 1) })
        {
            using var game = new PlayerGame(Folder, Monday, tables.ToJsonString()).Loaded();
            Assert.Equal(level, Server.db_artifact.artifactInfo.level);
            // The grade is looked up before the key is compared, so each artifact in the list must
            // have a row, also while the lost one is missing.
            foreach (var artifact in Server.db_artifact.artifactInfo.infoList.Where(artifact => Find<znDataInfoArtifact>(artifact.key)!.grade < 3 && artifact.key != (int)lost["Key"]!))
                artifact.level = otherData.artifactMaxLevel;
            Server.db_artifact.Save();
        }
    }

    /// <summary>A day brings some tickets, but never more than can be held; what was bought beyond stays.</summary>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(4, 5)]
    [InlineData(6, 6)]
    public void A_new_day_adds_tickets_up_to_the_limit(int held, int after)
    {
        // Two tickets come each day and five can be held: 1 becomes 3, 4 stops at 5, and 6 is
        // already above the limit and stays.
        using var game = Play(new GameData().With(ContentsGroup, new { Key = 1, Type = "Gold", CostType = "Stamina_Gold", DayCount = 2, MaxCount = 5 })).Loaded();
        Server.db_account.goodsInfo.SetGoods(znE_GOODS_TYPE.Stamina_Gold, held, false);
        Server.OnResetDaily();
        Assert.Equal(after, Server.db_account.goodsInfo.GetGoods(znE_GOODS_TYPE.Stamina_Gold));
    }

    [Fact]
    public void The_attendance_pass_lasts_a_week_from_its_first_day()
    {
        var data = Enumerable.Range(1, 7).Aggregate(new GameData(), (data, day) => data.With(AttendPassReward, new { Key = day, Day = day }));
        using var game = Play(data).Loaded();
        var days = new List<int>();
        // The day is read after the reset and before time moves on, so the first reset gives day
        // 1. After day 7 the pass starts over, and the nine days end with 1 and 2.
        for (var day = 0; day < 9; day++)
        {
            Server.OnResetDaily();
            days.Add(Server.db_attendPass.passInfo.day);
            game.Pass(TimeSpan.FromDays(1));
        }
        Assert.Equal([1, 2, 3, 4, 5, 6, 7, 1, 2], days);
    }

    [Fact]
    public void Wardens_follow_the_lowest_slot_unless_they_have_one()
    {
        // The number is the count of level slots. With 0 of them each warden keeps a level of his
        // own.
        static GameData Wardens(int slots) => Watch("Tanker", "Tanker", "Tanker").Constant("BattleDeckLeaderMax", slots);
        using (var game = Play(Wardens(0)).Loaded())
        {
            (Server.db_leader.wardensList[0].level, Server.db_leader.wardensList[1].level) = (9, 40);
            Server.db_leader.Save();
        }
        using (var game = Play(Wardens(0)).Loaded()) Assert.Equal([9, 40, 0], Server.db_leader.wardensList.Select(warden => warden.level));
        using (var game = Play(Wardens(2)).Loaded())
        {
            // With slots, both owned wardens follow the lowest slot, which is still at 1. The
            // third has level 0 and is left alone.
            Assert.Equal([1, 1, 0], Server.db_leader.wardensList.Select(warden => warden.level));
            (Server.db_leader.levelSyncInfo.AddLeader(2)!.level, Server.db_leader.levelSyncInfo.GetItemByIndex(2)!.level) = (40, 12);
            Server.db_leader.Save();
        }
        // Warden 2 has a slot of his own at 40. Warden 1 has none and takes the lowest slot's 12,
        // in place of the 9 he had at first.
        using (var game = Play(Wardens(2)).Loaded()) Assert.Equal([12, 40, 0], Server.db_leader.wardensList.Select(warden => warden.level));
    }

    [Fact]
    public void Operator_letters_arrive_once_or_once_a_day()
    {
        using var game = Play(new GameData()).Loaded();
        // Writes a letter straight into the community store, under a fixed name for each kind. The
        // daily one has a sending hour of 6, which has passed when the session starts at 8.
        void Send(bool isDaily) => game.Services.Database("community").Set(["Reward", isDaily ? "daily" : "once"], SavedJson.Write(new znAdminRewardInfo
        {
            period = DateTime.MaxValue.Ticks, removeTime = DateTime.MaxValue.Ticks, sendHour = isDaily ? 6 : 0,
            rewardInfo = new() { id = isDaily ? "daily" : "once", param = new() { isAdminReward = true, isDaily = isDaily } },
        }));
        Send(false);
        Send(true);
        // An unreadable letter does not hold back the others.
        game.Services.Database("community").Set(["Reward", "a slip"], "7");
        // An invalid number would damage the purse or the whole mail.
        foreach (var (number, flood) in ((string, string)[])[("\"count\":7", "\"count\":1e39"), ("\"value\":8", "\"value\":1e39"), ("\"startTime\":9", "\"startTime\":-1e400"), ("\"endTime\":10", "\"endTime\":1e12")])
            game.Services.Database("community").Set(["Reward", $"a flood of {number[1]}"], SavedJson.Write(new znAdminRewardInfo
            {
                period = DateTime.MaxValue.Ticks, removeTime = DateTime.MaxValue.Ticks,
                rewardInfo = new() { id = flood, startTime = 9, endTime = 10, reward = new() { count = 7, metaList = [new() { value = 8 }] } },
            }).Replace(number, flood, StringComparison.Ordinal));
        // The list is taken once and read again after the loop, so later letters must be added to
        // this same list.
        var letters = Server.db_account.postInfoList.infoList;
        for (var day = 0; day < 3; day++)
        {
            if (day > 0) game.Pass(TimeSpan.FromDays(1));
            // Asking twice a day shows that the second request brings no further copy.
            for (var i = 0; i < 2; i++)
            {
                znFBManager.Instance.community.GetReward(true);
                game.Pass(TimeSpan.FromSeconds(1));
            }
            // The daily letters are marked as taken, so that the next day is tested with the
            // earlier one already collected.
            foreach (var letter in letters.Where(letter => letter.param.isDaily)) (letter.isGet, letter.remainTime) = (true, 100);
        }
        // Three days bring three daily letters and a single other one. A letter with a bad number
        // would show up here under its own id.
        Assert.Equal(["daily", "daily", "daily", "once"], letters.Select(letter => letter.id).Order());
        Assert.All(Server.db_account.adminReward.infoList, receipt => Assert.Equal(DateTime.MaxValue.Ticks, receipt.removeTime));
    }

    [Fact]
    public void Requests_only_ask_for_existing_wardens()
    {
        // Three wardens are to go, two of them of one class and of one attribute.
        var data = Watch("Tanker", "Tanker", "Archer").With(RequestLevel, new { Key = 1, RequestCount = 40, RankRate1 = 0, RankRate2 = 1 })
            .With(RequestGroup, new { Key = 2 }).With(RequestName, new { Key = 1, Rank = 2 }).With(RequestReward, new { Key = 1, Rank = 2 }).With(Request, new
            {
                Key = 1, Rank = 2, MinLeaderLevel = 30, MaxLeaderLevel = 30, LeaderLevelRange = 10, MinLeaderCount = 3, MaxLeaderCount = 3,
                MinLeaderClass = 2, MaxLeaderClass = 2, MinLeaderAttr = 2, MaxLeaderAttr = 2,
            });
        using var game = Play(data).Loaded();
        // The first request is left out of the checks, so 39 of the 40 remain.
        var drawn = Server.db_requstboard.requestInfo.infoList.Skip(1).ToList();
        Assert.Equal(39, drawn.Count);
        Assert.All(drawn, request =>
        {
            Assert.Equal((30, 3), (request.requireLeaderLevel, request.requireLeaderCount));
            // Two of one class are asked for, and only the Tanker has two wardens, so each draw
            // has to end there. All three are of fire, which leaves one choice of attribute too.
            Assert.Equal([((int)znClassKind.Tanker, 2)], request.requireLeaderClassList.Select(kind => (kind.type, kind.count)));
            Assert.Equal([((int)znAttributeKind.Fire, 2)], request.requireLeaderAttrList.Select(kind => (kind.type, kind.count)));
        });

        Server.db_leader.wardensList.Clear();
        // The request is drawn again in place with no wardens left. It then has to fall back to
        // the common state without class or attribute demands.
        Server.CreateRequest(GameData.Manager.GetDataInfo<znDataInfoRequestLevel>(1, RequestLevel)!, drawn[0]);
        Assert.Equal((znRequestState.Common, 0, 0), (drawn[0].state, drawn[0].requireLeaderClassList.Count, drawn[0].requireLeaderAttrList.Count));
    }

    [Fact]
    public void An_event_opens_its_quests_day_by_day_and_follows_its_table()
    {
        // Event 5 leads through its quest key to the groups 11 and 12, one for each day, with one
        // quest in each. The argument sets how many reward rows the event has.
        static GameData Event(int rewards)
        {
            var data = new GameData().With(znDataInfoType.Event, new { Key = 5, Type = "UIType5", Process = "Repeat", StartTime = "Weekly", QuestKey = 1, Open = true })
                .With(EventQuestParam, new { Key = 1, Param1 = "11,12" }).With(EventQuestGroup, new { Key = 11 }).With(EventQuestGroup, new { Key = 12 })
                .With(EventQuest, new { Key = 1, GroupKey = 11, Type = "ADViewCount", Param1 = 3 })
                .With(EventQuest, new { Key = 2, GroupKey = 12, Type = "ADViewCount", Param1 = 3 });
            // With changes the data it is called on, so its result can be dropped here.
            for (var key = 1; key <= rewards; key++) data.With(EventReward, new { Key = key, EventKey = 5, Value = 9 });
            return data;
        }
        // Reads the values of the quests day by day from the running server. The sequence is
        // evaluated on each use, so a call always shows the current state.
        static IEnumerable<double> Progress() => Server.db_account.eventInfo.eventList_2[0].questInfosList.SelectMany(day => day._questInfoList).Select(quest => quest.value);

        using (var game = Play(Event(1)).Loaded())
        {
            Server.db_account.eventInfo.NewEventInfo(5, Server);
            Server.db_account.eventInfo.eventList_2[0].rewardList[0].isGetReward = true;
            Server.db_account.SaveEventInfo();
            Server.UpdateQuest(znE_QUEST_TYPE.ADViewCount, "", "", 2);
            // On the first day only the first group is open, so the second quest stays at 0.
            Assert.Equal([2, 0], Progress());
        }
        using (var game = Play(Event(2), days: 1).Loaded())
        {
            Server.UpdateQuest(znE_QUEST_TYPE.ADViewCount, "", "", 2);
            Server.UpdateQuest(znE_QUEST_TYPE.ADViewCount, "", "", 2);
            // One day later the second quest counts as well, 2 + 2 = 4, which is not cut to its
            // target of 3.
            Assert.Equal([4, 4], Progress());
            // The taken reward is still marked after the table has grown, and the new row is added
            // as not yet taken.
            Assert.Equal([true, false], Server.db_account.eventInfo.eventList_2[0].rewardList.Select(reward => reward.isGetReward));
            Server.OnResetWeekly2();
            Assert.Equal([4, 4], Progress());
            // The weekly reset runs inside this check, which also demands that it logs nothing.
            // Unlike OnResetWeekly2 above, it sets the progress back to 0.
            Assert.Equal([], GameData.Lines(Server.OnResetWeekly));
            Assert.Equal([0, 0], Progress());
        }
    }

    /// <summary>Wardens of fire, by their classes.</summary>
    static GameData Watch(params string[] classes)
    {
        // The stat rows come first because each warden below refers to them by key 1. Wardens get
        // keys from 1 in the order of the classes, so list index 1 is warden 2.
        var data = new GameData().With(Stat, new { Key = 1 }).With(CharacterStat, new { Key = 1, BaseStat = 1, LevelStat = 1, GradeStat = 1 });
        for (var i = 0; i < classes.Length; i++)
            data.With(Character, new
            {
                Key = i + 1, TeamType = "Ally", ClassType = classes[i], Attribute = "Fire", CharacterType = "WardenLeader", TribeType = "Human", CharacterStat = 1,
                Rotation = true, Open = true,
            });
        return data;
    }

    /// <summary>
    /// Each call opens the test's one folder, so a later game finds what an earlier one saved. The
    /// days move its start on from Monday.
    /// </summary>
    PlayerGame Play(GameData data, int days = 0) => new(Folder, Monday.AddDays(days), data.Text);
}
