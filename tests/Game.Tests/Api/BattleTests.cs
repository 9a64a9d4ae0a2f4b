/*
 * Starts battles, reports falls and results that no fight has produced, and checks what the server
 * makes of them: the reason, the grade, the rewards and the tickets. The constructor adds stages
 * that the tests need to the data, signs in, and from then on keeps the server's answers in
 * _answers. Ready picks a stage and its ticket, Begin starts the battle, Fell reports one fallen
 * foe and End the result; the last two return what Last finds in the answers. This order matters,
 * since the server judges a report by the battle that it has on record.
 */
using static Wardens.Game.znBattleEndReason;
using static Wardens.Game.znE_STAGE_TYPE;

namespace Wardens.Game.Tests;

/// <summary>Battles without a fight: how the server judges what is reported to it.</summary>
public sealed class BattleTests : GameTest
{
    /// <summary>
    /// Trial goes with a battle of the trial as its param, Story is the key of the story stage
    /// added below, and Warden the character to whom that story belongs.
    /// </summary>
    const int Trial = 1, Story = 78, Warden = 10210002;

    /// <summary>Keys of the test stages that belong to a side quest, by type.</summary>
    static readonly Dictionary<znE_STAGE_TYPE, int> SideQuests = new()
    {
        [SubQuest_Kill_Boss] = 951, [SubQuest_Kill_All] = 952, [SubQuest_Time] = 953, [SubQuest_Kill_Object] = 954, [SubQuest_Kill_Count] = 955,
        [Contents_Story] = 956, [Ranking_BastionMaster] = 957,
    };

    /// <summary>
    /// In the order in which they came, over the whole test. Last searches it from the end.
    /// </summary>
    readonly List<znwResponse> _answers = [];

    public BattleTests()
    {
        // The costs here explain the tickets expected below: a side quest takes 2 of
        // Stamina_Event1, so 9 become 7.
        var rows = new List<(znDataInfoType, object)>
        {
            (znDataInfoType.SubQuestGroup, new { Key = 91, Type = "SubStory_2", PlayType = "Cost", SubType = "SubQuest", CostType = "Stamina_Event1", CostValue = 2 }),
            (znDataInfoType.StoryGroup, new { Key = 91, CharacterKey = Warden, CostType = "Stamina_Story" }),
            (znDataInfoType.StoryStage, new { Key = Story, StoryGroupKey = 91, StageKey = 956, Index = 1, LastStage = true }),
            (znDataInfoType.RankingGroup, new { Key = 92, Type = "Ranking_BastionMaster", CostType = "Gold" }),
            (znDataInfoType.Ranking, new { Key = 92, GroupKey = 92, Stage = 957 }),
        };
        foreach (var (type, key) in SideQuests)
        {
            // Each type gets a stage, two sectors and a side quest. The quest has the same key as
            // its stage, which lets Ready use one number for both.
            rows.Add((znDataInfoType.Stage, new { Key = key, RegionKey = 2, Type = $"{type}", PlayTime = 100 }));
            // Three waves: one with a boss, one with an object among the monsters, one with a foe who summons others.
            rows.Add((znDataInfoType.Sector, new
            {
                Key = key * 10, StageKey = key, Index = 1, SpawnGroupList = "1010012,1010013,1010441",
                Attribute = "Fire", Reward = 1001, RewardCount = 1,
            }));
            // The second sector names a spawn group that has a key and nothing else. It serves as
            // the battle without monsters, which must not begin.
            rows.Add((znDataInfoType.Sector, new { Key = key * 10 + 1, StageKey = key, Index = 2, SpawnGroupList = "5000", Attribute = "Fire", Reward = 1001, RewardCount = 1 }));
            rows.Add((znDataInfoType.SubQuest, new { Key = key, GroupKey = 91, Stage = key, ConditionType = "None" }));
        }
        rows.Add((znDataInfoType.SpawnGroup, new { Key = 5000 }));
        Game.With([.. rows]).SignedIn();
        // Subscribed after signing in, so the answers to that are not among those that the tests
        // search.
        Server.Answered += (_, answer) => _answers.Add(answer!);
    }

    /// <summary>
    /// The foes of the battle that began last, as the player's side knows them. Tests that report
    /// several falls take a copy first, so the list may change meanwhile.
    /// </summary>
    static List<znSpawnMobInfoParam> Mobs => Player.stageMobInfo.mobList;

    [Fact]
    public void Every_lamp_of_the_road_can_be_won_in_order()
    {
        foreach (var sector in Find<znDataInfoStage>(101)!.sectorList)
        {
            // Lamps open one by one, so each round depends on the win of the round before it.
            Assert.Equal(sector.index - 1, Player.stageClearInfo.clearIndex);
            Begin(101, 0, sector.index);
            // Where there are bosses, their falls alone decide; otherwise every foe has to fall.
            // The last fall must report Clear and each earlier one None.
            var reasons = Decisive().ConvertAll(Fell);
            Assert.Equal(Clear, reasons[^1]);
            Assert.All(reasons[..^1], reason => Assert.Equal(znBattleEndReason.None, reason));
            var end = End(Clear);
            Assert.Equal((Clear, 1, sector.index), (end.info.reason, end.grade, Player.stageClearInfo.clearIndex));
            Assert.NotEmpty(end.rewardList);
        }
    }

    /// <summary>Which foes fall, as counts and types (* for all, + for summoned ones); why the battle ends; what is left by then, in percent; what the server judges;
    /// the grade; and how many of 9 tickets are left.</summary>
    [Theory]
    [InlineData(Contents_Gold, "", TimeOver, 0, TimeOver, 0, 9)]
    [InlineData(Contents_Gold, "6 Monster", TimeOver, 0, Clear, 2, 8)]
    [InlineData(Contents_Gold, "25 Monster", Clear, 0, Clear, 5, 8)]
    [InlineData(Contents_Exp, "", TimeOver, 37, Clear, 3, 8)]
    [InlineData(Contents_Exp, "", TimeOver, 0, Clear, 5, 8)]
    [InlineData(Contents_Exp, "* Contents_Scarecrow", Clear, 0, Clear, 6, 8)]
    [InlineData(Contents_Item, "", TimeOver, 0, TimeOver, 0, 9)]
    [InlineData(Contents_Item, "* Contents_Arsenal", Clear, 0, Clear, 6, 8)]
    [InlineData(Contents_Skill, "1 Contents_Tree", Failed, 0, Failed, 0, 9)]
    [InlineData(Contents_Skill, "", TimeOver, 81, Clear, 5, 8)]
    [InlineData(Contents_Rune, "* Contents_RuneBoss", Clear, 0, Clear, 6, 8)]
    [InlineData(Contents_LavaGolem, "", AllDead, 50, AllDead, 0, 9)]
    [InlineData(Contents_InfiniteKill, "", TimeOver, 0, TimeOver, 0, 9)]
    [InlineData(Contents_InfiniteKill, "20 Monster", TimeOver, 0, Clear, 3, 8)]
    [InlineData(Ranking_Damage, "", AllDead, 60000, Clear, 3, 9)]
    [InlineData(Trial_Kill_Boss, "* Boss", Clear, 0, Clear, 6, 8)]
    [InlineData(Trial_Kill_Boss, "", TimeOver, 0, TimeOver, 0, 9)]
    [InlineData(SubQuest_Kill_Boss, "* Boss", Clear, 0, Clear, 5, 7)]
    [InlineData(SubQuest_Kill_All, "5 + * Monster * Boss", Clear, 0, Clear, 5, 7)]
    [InlineData(SubQuest_Time, "* Boss", TimeOver, 0, Clear, 5, 7)]
    [InlineData(SubQuest_Kill_Object, "", TimeOver, 0, TimeOver, 0, 9)]
    [InlineData(Contents_Story, "* Boss", Clear, 0, Clear, 1, 8)]
    [InlineData(Contents_Story, "", AllDead, 0, AllDead, 0, 9)]
    [InlineData(Ranking_BastionMaster, "", AllDead, 0, AllDead, 0, 9)]
    public void Each_type_of_stage_is_judged_by_its_own_rules(znE_STAGE_TYPE type, string fallen, znBattleEndReason reason, int left, znBattleEndReason judged, int grade, int tickets)
    {
        var (ticket, info) = Ready(type);
        // Leaves exactly 9 tickets, whatever the player had: a negative amount adds, so from 0
        // tickets -9 are consumed.
        Server.ConsumeGoods(ticket, Held(ticket) - 9);
        Begin(info);
        var last = znBattleEndReason.None;
        // The words come in pairs of a count and a type. In "5 + * Monster * Boss" five summoned
        // foes fall, then all monsters, then all bosses.
        var words = fallen.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < words.Length; i += 2)
        {
            // Summoned foes are not in the list of the battle, so their list stays empty and the
            // count must be a number.
            var some = words[i + 1] == "+" ? [] : Mobs.FindAll(mob => $"{mob.data!.characterType}" == words[i + 1]);
            var count = words[i] == "*" ? some.Count : int.Parse(words[i]);
            // Guards the rows themselves: a type that this stage does not have, or more falls than
            // foes, fails here instead of testing nothing.
            Assert.True(count > 0 && (some.Count == 0 || some.Count >= count), fallen);
            for (var n = 0; n < count; n++)
            {
                // No fall may come after the one that has decided the battle.
                Assert.Equal(znBattleEndReason.None, last);
                // Summoned foes get made-up uids from 1 on, as nothing in the list stands for
                // them.
                last = Fell(some.Count == 0 ? new() { uid = (ulong)(n + 1) } : some[n]);
            }
        }
        // A fall reports a result only if it decides the battle.
        Assert.Equal(reason is Clear or Failed && fallen.Length > 0 ? reason : znBattleEndReason.None, last);
        // The reported reason is not simply taken over: a dungeon of Contents_Exp that runs out of
        // time with 37 percent left is judged as Clear with grade 3.
        var end = End(reason, left);
        // A lost battle keeps all 9 tickets. Ranking_Damage keeps them even when it is won, since
        // its score is paid for when it is registered.
        Assert.Equal((judged, tickets), (end.info.reason, (int)Held(ticket)));
        // A grade has meaning only for a win; a loss must pay nothing.
        if (judged == Clear) Assert.Equal(grade, end.grade);
        else Assert.Empty(end.rewardList);
    }

    [Theory]
    [InlineData("an unknown stage", 999, 0, 1)]
    [InlineData("a lamp behind the last", 101, 0, 181)]
    [InlineData("a lamp behind an unlit one", 101, 0, 2)]
    [InlineData("a battle without monsters", 957, 92, 2)]
    [InlineData("the story of a warden whom the player lacks", 956, Story, 1)]
    [InlineData("an unknown contest", 301, 99, 1)]
    [InlineData("a step that is not open", 201, 1, 2)]
    [InlineData("a dungeon's stage for the ticket of another", 202, 1, 1)]
    [InlineData("a dungeon without a ticket", 202, 2, 1)]
    [InlineData("a side quest without a ticket", 951, 951, 1)]
    [InlineData("a later step of the trial", 401, Trial, 2)]
    [InlineData("another season of the trial", 401, 1, 1)]
    public void A_battle_that_cannot_begin_leads_back_to_the_lobby(string what, int stage, int param, int sector)
    {
        // Makes sure that the dungeon without a ticket is refused for that reason.
        Server.ResetGoods(znE_GOODS_TYPE.Stamina_Exp);
        // This battle is over once the next one has failed to begin.
        Begin(101, 0, 1);
        // Taken after the first battle has begun, so the comparison covers the failed start alone.
        var documents = PlayerGame.Documents;
        // Marks the present scene. It goes away with the scene, which is how the way to the lobby
        // is noticed.
        _ = new Node("here");
        Player.battleInfo.SetData(stage, 0, sector, param);
        znBattleStartPacket.Request();
        // Compared by hand so that a failure can name the case.
        Assert.True(documents == PlayerGame.Documents, what);
        Assert.Contains("FailedParameter", Game.Box);
        // The earlier battle must not be won in place of the one that did not begin.
        Assert.NotEqual(znResultCode.Success, Server.BattleEndReq(new() { reason = Clear }));
        Game.Press("UIMessageBox/BTN_OK");
        // The message box comes first, and the lobby follows only once it is confirmed.
        Game.App.Run(() => !IsHere, 5);
    }

    [Fact]
    public void A_kill_and_the_end_of_a_battle_count_only_once()
    {
        Showcase.SetNextLamp(4);
        Begin(101, 0, 4);
        var mobs = Mobs.ToList();
        Fell(mobs[0]);
        // The answer gives the number of falls so far, so the first report must bring it to 1.
        Assert.Equal(1, Last<znBattleKillMobPacket.ResponseData>().count);
        Assert.Equal("Ui_Icon_Item_Gold", Last<znBattleKillMobPacket.ResponseData>().dropItems!.icon);
        // The same foe cannot fall twice, or one uid could be reported until the battle is won.
        Refused(() => Server.BattleKillMob(new() { uid = mobs[0].uid }));
        // Clear comes too early while foes are still standing, and the other values are no results
        // that this battle can have now. A refused report must also leave the battle open, as the
        // win below shows.
        foreach (var reason in new[] { znBattleEndReason.None, Clear, Failed, (znBattleEndReason)5, (znBattleEndReason)(-1) }) Refused(() => Server.BattleEndReq(new() { reason = reason }));
        // No foe here summons others.
        Refused(() => Server.BattleKillMob(new() { uid = 7 }));
        End(Clear);
        Assert.Equal(4, Player.stageClearInfo.clearIndex);
        // Once the battle has ended, neither its end nor a fall counts again, even for a foe that
        // was there. Leaving the battle does not open it again either.
        Refused(() => Server.BattleEndReq(new() { reason = Clear }));
        Refused(() => Server.BattleKillMob(new() { uid = mobs[1].uid }));
        Server.BattleExit(new());
        Refused(() => Server.BattleEndReq(new() { reason = Clear }));
    }

    [Theory]
    [InlineData(Contents_Rune)]
    [InlineData(SubQuest_Time)]
    [InlineData(Trial_Kill_Boss)]
    public void A_battle_won_after_its_ticket_was_spent_elsewhere_pays_nothing(znE_STAGE_TYPE type)
    {
        var (ticket, info) = Ready(type);
        // There are tickets when the battle begins, so the start passes; they are taken away while
        // it runs.
        Server.ConsumeGoods(ticket, -9);
        Begin(info);
        Server.ResetGoods(ticket);
        var before = PlayerGame.Documents;
        // SubQuest_Time is won by lasting until the time is over, the other two by Clear. The win
        // is still judged as one, but nothing is paid for it.
        var end = End(type == SubQuest_Time ? TimeOver : Clear);
        Assert.Equal((Clear, 0), (end.info.reason, end.rewardList.Count));
        // The judged reason is stored with the battle. It is put back so that the documents can be
        // compared for anything else that has changed, such as goods or progress.
        Server.db_battle.battleInfo.reason = znBattleEndReason.None;
        Assert.Equal(before, PlayerGame.Documents);

        // The same battle with tickets pays, so the missing ticket was the cause before.
        Server.ConsumeGoods(ticket, -9);
        Begin(info);
        Assert.NotEmpty(End(type == SubQuest_Time ? TimeOver : Clear).rewardList);
    }

    [Theory]
    [InlineData(0.004f, 5)]
    [InlineData(0, 6)]
    public void A_foe_with_almost_no_health_left_does_not_count_as_fallen(float left, int grade)
    {
        var (ticket, info) = Ready(Contents_Exp);
        Server.ConsumeGoods(ticket, -9);
        Begin(info);
        var mob = Mobs.Find(mob => mob.data!.characterType == znCharacterType.Contents_Scarecrow)!;
        // The scarecrow is spawned under the uid of the battle's own foe and brought to the given
        // share of its health.
        znCharacterManager.Instance.SpawnCharacter(new znSpawnInfo { key = mob.key, level = 1, uid = mob.uid }).info.Resurrect(left);
        // Only a foe at exactly 0 is reported as fallen. A share of 0.004 would round to 0
        // percent, which gives grade 5; grade 6 needs the fall itself.
        if (left == 0) znBattleKillMobPacket.Request(mob.uid);
        // Uses the client's own request instead of End, because End would pass on a finished
        // number for the health left.
        znBattleEndPacket.Request(TimeOver, 60);
        Assert.Equal(grade, Last<znBattleEndPacket.ResponseData>().grade);
    }

    /// <summary>The grade opens the next step, and lets this one be swept.</summary>
    [Fact]
    public void A_worse_result_does_not_lower_the_grade()
    {
        var (ticket, info) = Ready(Contents_Exp);
        Server.ConsumeGoods(ticket, -9);
        // The first round earns grade 5 with nothing left. The second leaves 90 percent, which is
        // worth less, and the record must still say 5 after it.
        foreach (var left in (int[])[0, 90])
        {
            Begin(info);
            End(TimeOver, left);
            Assert.Equal(5, Server.db_contents.GetContentsClearInfo(znE_CONTENTS_TYPE.Exp, info.param, info.sector)!.grade);
        }
    }

    /// <summary>This also holds for rewards that come only once, however well the fight went.</summary>
    [Fact]
    public void Three_sweeps_pay_three_times_as_much_as_one()
    {
        var (ticket, info) = Ready(Contents_Item);
        Server.ConsumeGoods(ticket, -9);
        // Puts the cleared step straight into the records, so no fight and no first reward come
        // into the count.
        Server.db_contents.GetContentsInfo(znE_CONTENTS_TYPE.Item)!.AddClearInfo(info.param, new() { index = 1, grade = (int)znE_GRADE.SR, count = 3 });
        var one = Sweep(1);
        // Without this check the next one would also hold if sweeps paid nothing, since three
        // times 0 is 0.
        Assert.True(one > 0);
        Assert.Equal(3 * one, Sweep(3));

        double Sweep(int count)
        {
            var before = Held(znE_GOODS_TYPE.ItemTicket);
            znContentsSweepPacket.Request(Find<znDataInfoContents>(info.param)!, 1, count);
            return Held(znE_GOODS_TYPE.ItemTicket) - before;
        }
    }

    [Fact]
    public void An_advertisement_can_pay_for_a_dungeon()
    {
        var (ticket, info) = Ready(Contents_Exp);
        var group = Server.db_contents.GetContentsInfo(znE_CONTENTS_TYPE.Exp)!;
        Server.ResetGoods(ticket);
        // The ticket is gone, so one view is all that can pay. It must be used up by the win.
        group.adCount = 1;
        Server.ADView();
        Begin(info);
        Assert.NotEmpty(End(Clear, 50).rewardList);
        // The count and the marks on both sides are cleared, so one advertisement does not pay for
        // a second battle.
        Assert.Equal((0, false, false), (group.adCount, Server.isADView, Player.isADView));
    }

    [Fact]
    public void A_battle_of_a_past_trial_season_does_not_advance_the_new_one()
    {
        var (_, info) = Ready(Trial_Kill_Boss);
        Server.ConsumeGoods(znE_GOODS_TYPE.Stamina_Trial, -9);
        Begin(info);
        var trial = Server.db_contents.trialInfo;
        (trial.key, trial.step) = (Trial + 1, 0);
        End(Clear);
        Assert.Equal(0, trial.step);

        (trial.key, trial.step) = (Trial, 0);
        // With the old key back, the steps are won in order, and each win raises the step by one
        // on the server and in Player.
        for (var step = 1; step <= 5; step++)
        {
            info.sector = step;
            Begin(info);
            End(Clear);
            Assert.Equal((step, step), (trial.step, Player.trialInfo.step));
        }
        // The last step can be fought again, for the rewards that it pays each time.
        Begin(info);
        Assert.NotEmpty(End(Clear).rewardList);
        Assert.Equal(5, trial.step);
    }

    [Fact]
    public void Gold_depends_on_the_number_of_kills_and_the_first_win_pays_extra()
    {
        // Each round overwrites the rewards of the one before. After the loop they are those of
        // the second win, without the extra, and the checks at the end rely on this.
        var rewards = new Dictionary<znE_STAGE_TYPE, List<znRewardInfoParam>>();
        foreach (var (type, fallen, goods) in new[] { (Contents_Gold, 10, znE_GOODS_TYPE.Gold), (Contents_Item, 0, znE_GOODS_TYPE.ItemTicket) })
        {
            var (ticket, info) = Ready(type);
            Server.ConsumeGoods(ticket, -9);
            for (var round = 0; round < 2; round++)
            {
                Begin(info);
                foreach (var mob in Mobs.Take(fallen).ToList()) Fell(mob);
                // Read after the falls, so that anything they bring on their own does not count as
                // reward.
                var held = Held(goods);
                // Gold ends with TimeOver because End lets all foes fall for a Clear, and then it
                // would be more than the 10 kills that are wanted.
                var given = End(type == Contents_Gold ? TimeOver : Clear).rewardList;
                // Only the first clear pays extra.
                if (round == 1) Assert.True(rewards[type].Sum(reward => reward.count) > given.Sum(reward => reward.count));
                rewards[type] = given;
                // The player has received exactly what is shown.
                Assert.Equal(held + Given(type, goods), Held(goods));
            }
        }
        // The table's gold is for one kill, so 10 kills pay ten times as much; the item dungeon
        // pays its row once.
        Assert.Equal(10 * Rolled(201, 1, znE_GOODS_TYPE.Gold), Given(Contents_Gold, znE_GOODS_TYPE.Gold));
        Assert.Equal(Rolled(203, 1, znE_GOODS_TYPE.ItemTicket), Given(Contents_Item, znE_GOODS_TYPE.ItemTicket));

        // Single also demands that the same goods are not listed twice.
        float Given(znE_STAGE_TYPE type, znE_GOODS_TYPE goods) => rewards[type].Single(reward => reward.pType == znRewardType.Goods && reward.value == (int)goods).count;

        // Rolls the stage's reward again to find the expected amount, which works only if a roll
        // gives the same sum of these goods each time.
        static float Rolled(int stage, int sector, znE_GOODS_TYPE goods) =>
            znDataInfoRewardGroup.Roll(Find<znDataInfoStage>(stage)!.GetSector(sector)!.rewardKey).Where(row => row.value == (int)goods).Sum(row => row.count);
    }

    [Fact]
    public void A_contest_score_costs_one_ticket_and_is_registered_once()
    {
        var (ticket, info) = Ready(Ranking_Damage);
        Server.ResetGoods(ticket);
        // Talks to the judge directly, so the battle is placed in the server's records by hand
        // instead of by Begin.
        var judge = new znRankingBattleProcessor(Server);
        Server.db_battle.battleInfo.SetData(info);
        judge.SetClearInfo(Ranking_Damage, []);
        // The reported param becomes the score.
        judge.BattleEnd(new() { param = 60000 }, new());
        // Without a ticket the score cannot be registered, but it is not lost: the call after the
        // tickets are added still finds it.
        Assert.False(judge.CheckTicketAndRegistScore(info, out _, out _));
        // Two tickets and not one, so that the second try below fails because the score is
        // registered already and not for want of a ticket.
        Server.ConsumeGoods(ticket, -2);
        Assert.True(judge.ConsumTicketAndRegistScroe(info, out var score, out var grade));
        Assert.Equal((60000, 3, 1), (score, grade, (int)Held(ticket)));
        Assert.NotEmpty(Server.battleRewards);
        Assert.False(judge.ConsumTicketAndRegistScroe(info, out _, out _));
        // The refused try must not take the ticket that is left.
        Assert.Equal(1, Held(ticket));
    }

    [Fact]
    public void Finished_dialogs_are_remembered_until_the_next_lamp()
    {
        znBattleFirstDialogueDonePacket.Request();
        znBattleEndDialogueDonePacket.Request();
        znContentsFirstDialogueDonePacket.Request(znE_CONTENTS_TYPE.Rune, 5);
        // The server's records are checked first and then the copies in Player, since either could
        // miss the change.
        var (road, dungeon) = (Server.db_worldmap.stageClearInfo, Server.db_contents.GetContentsInfo(znE_CONTENTS_TYPE.Rune)!.GetContentsInfo(5)!);
        Assert.True(road.isShowDialog && road.isShowDialogEnd && dungeon.isDialogueDone);
        Assert.True(Player.stageClearInfo is { isShowDialog: true, isShowDialogEnd: true } && Player.GetContentsInfo(znE_CONTENTS_TYPE.Rune)!.GetContentsInfo(5)!.isDialogueDone);
        // Winning a lamp makes way for the dialogs of the next one, so both marks of the road must
        // be cleared again.
        Begin(101, 0, 1);
        End(Clear);
        Assert.True(Player.stageClearInfo is { clearIndex: 1, isShowDialog: false, isShowDialogEnd: false });
    }

    [Fact]
    public void The_last_stage_of_a_story_can_be_replayed_but_pays_only_once()
    {
        var (ticket, info) = Ready(Contents_Story);
        // Enough for exactly two battles.
        Server.ConsumeGoods(ticket, Held(ticket) - 2);
        // The first win pays. The second pays nothing but still costs a ticket and raises the
        // count, which leaves 0 tickets for the refused start after the loop.
        foreach (var (isPaid, left, count) in new[] { (true, 1, 1), (false, 0, 2) })
        {
            Begin(info);
            Assert.Equal(isPaid, End(Clear).rewardList.Count > 0);
            var story = Player.GetStory(Warden, 1)!;
            Assert.Equal((true, count, left), (story.isClear, (int)story.count, (int)Held(ticket)));
        }
        Refused(() => Server.BattleStart(new() { info = info }));
    }

    [Theory]
    [InlineData(znBattleGuideType.Next, 4, 5, false)]
    [InlineData(znBattleGuideType.Next, 180, 0, false)]
    [InlineData(znBattleGuideType.NextBattleStart, 4, 5, true)]
    [InlineData(znBattleGuideType.None, 4, 4, false)]
    public void Leaving_a_battle_leads_to_the_next_one_or_to_the_lobby(znBattleGuideType guide, int sector, int next, bool isBattle)
    {
        // The lamp to be fought must be the next one in order, or the battle would not begin.
        Showcase.SetNextLamp(sector);
        Begin(101, 0, sector);
        End(Clear);
        // Otherwise the lobby would turn to the guide's quest that this win completes.
        Guide(7);
        _ = new Node("here");
        znBattleExitPacket.Request(guide);
        Game.Wait(0.5);
        // From lamp 4 the guide leads to 5. Lamp 180 is the last, so nothing is left to choose and
        // the sector is 0; None leaves the choice as it was.
        Assert.Equal(next, Player.battleInfo.sector);
        // Either the next battle runs already, or the lobby has come.
        Assert.Equal(isBattle, IsHere);
        // Asks the server as well as the scene: a defeat can be reported only while a battle runs.
        Assert.Equal(isBattle, Server.BattleEndReq(new() { reason = AllDead }) == znResultCode.Success);
    }

    [Theory]
    [InlineData(znBattleGuideType.NextBattleStart, true)]
    [InlineData(znBattleGuideType.Main, false)]
    [InlineData(znBattleGuideType.Leader, false)]
    public void Leaving_a_lost_keep_to_grow_stronger_does_not_start_it_again(znBattleGuideType guide, bool isBattle)
    {
        var (_, info) = Ready(Ranking_BastionMaster);
        Begin(info);
        End(AllDead);
        Guide(60);
        _ = new Node("here");
        znBattleExitPacket.Request(guide);
        Game.Wait(0.5);
        // The node stays if the keep has started again in the same scene. With Main and Leader the
        // player wants to leave, so the scene must change.
        Assert.Equal(isBattle, IsHere);
    }

    /// <summary>
    /// Calls the server without a packet. The documents are compared as well, so a request that is
    /// refused after it has already taken a ticket or noted a fall fails too.
    /// </summary>
    static void Refused(Func<znResultCode> request)
    {
        var before = PlayerGame.Documents;
        Assert.NotEqual(znResultCode.Success, request());
        Assert.Equal(before, PlayerGame.Documents);
    }

    /// <summary>A battle on a stage of this type that can begin, with its ticket.</summary>
    static (znE_GOODS_TYPE Ticket, znBattleInfoParam Info) Ready(znE_STAGE_TYPE type)
    {
        // A story can begin only for a warden whom the player has, and a level of 1 makes this one
        // count as such.
        if (type == Contents_Story) Server.db_leader.GetCharacterInfo(Warden)!.level = 1;
        // The param means something else for each type: the row of the story stage, the contest,
        // or the side quest that shares the key of its stage.
        if (SideQuests.TryGetValue(type, out var own))
            return (type == Contents_Story ? znE_GOODS_TYPE.Stamina_Story : znE_GOODS_TYPE.Stamina_Event1,
                new() { bastionKey = own, sector = 1, param = type switch { Contents_Story => Story, Ranking_BastionMaster => 92, _ => own } });
        if (type == Trial_Kill_Boss) return (znE_GOODS_TYPE.Stamina_Trial, new() { bastionKey = 401, sector = 1, param = Trial });
        if (type == Ranking_Damage) return (znE_GOODS_TYPE.Stamina_RankingDamage, new() { bastionKey = 301, sector = 1, param = 1 });
        // The remaining types are dungeons. The first row whose stage has the type is taken, and
        // its group tells the ticket; a type without a row throws here.
        var row = All<znDataInfoContents>().First(row => Find<znDataInfoStage>(row.stage)!.type == type);
        return (row.group.costType, new() { bastionKey = row.stage, sector = 1, param = row._key });
    }

    /// <summary>The foes whose fall ends a battle on the road.</summary>
    static List<znSpawnMobInfoParam> Decisive() =>
        Mobs.FindAll(mob => mob.data!.characterType == znCharacterType.Boss) is { Count: > 0 } bosses ? bosses : [.. Mobs];

    /// <summary>
    /// Takes the param before the sector, while SetData with four numbers takes the sector before
    /// the param.
    /// </summary>
    static void Begin(int stage, int param, int sector) => Begin(new() { bastionKey = stage, param = param, sector = sector });

    static void Begin(znBattleInfoParam info)
    {
        // The request takes no arguments, so the wanted battle has to be in Player.battleInfo
        // before it is sent.
        Player.battleInfo.SetData(info);
        znBattleStartPacket.Request();
    }

    /// <summary>False once the scene with the node "here" is gone.</summary>
    bool IsHere => Game.App.Scene.Find("here") is not null;

    /// <summary>
    /// Reports one fall with the client's request and returns what the server says about the battle
    /// after it: None as long as it goes on.
    /// </summary>
    znBattleEndReason Fell(znSpawnMobInfoParam mob)
    {
        znBattleKillMobPacket.Request(mob.uid);
        return Last<znBattleKillMobPacket.ResponseData>().reason;
    }

    /// <summary>
    /// The param is what the rules of the stage look at: the health left in percent, or the damage
    /// done in Ranking_Damage. The return value holds the server's judgement, which may differ from
    /// the reason passed in.
    /// </summary>
    znBattleEndPacket.ResponseData End(znBattleEndReason reason, long param = 0)
    {
        // The server refuses a Clear while foes that matter are standing, so they have to fall
        // first. A test that wants to count falls must therefore end with another reason.
        if (reason == Clear) FellAll();
        Server.Handle(() => Server.BattleEndReq(new() { reason = reason, param = param, clearTime = 10 }));
        return Last<znBattleEndPacket.ResponseData>();
    }

    /// <summary>
    /// Throws if no such answer has come yet. If the latest request brought none, it returns an
    /// older one, so a test should use it right after a request that is answered.
    /// </summary>
    T Last<T>() where T : znwResponse => _answers.OfType<T>().Last();
}
