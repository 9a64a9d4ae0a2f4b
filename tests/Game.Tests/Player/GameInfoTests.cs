/*
 * Checks the answers that Player gives from its own state and the loaded tables: settings,
 * characters, ranks, runes, open steps, patron levels, buffs and the map. A test builds rows on
 * top of World, calls Load, fills the lists of Player and then asks. Load comes before the
 * questions because the answers look up rows by key. Where a refusal is told to the player, the
 * Screens class at the end takes the place of the real screens and records the words.
 */
namespace Wardens.Game.Tests;

public sealed class GameInfoTests : PlayerTest
{
    static string Seen<T>(IEnumerable<T> items) => string.Join(' ', items);

    [Fact]
    public void Device_settings_survive_a_player_reset()
    {
        var player = Player;
        Player.Init();
        // These are the values without any stored setting: double speed is on, the other two are
        // off.
        Assert.Equal((false, true, false), (Player.isAutoBattle, Player.isSpeedX2, Player.isNoticeTodayDone));
        // The second argument makes ConfigData store the value, as the Init further down shows by
        // reading it back.
        Player.ConfigData(znConfigType.SpeedX2, true, false);
        Player.ConfigData(znConfigType.NoticeToday, true, true);
        Player.SetSkipTimeline(true);
        (Player.isOffline, Player.profileIntroduce) = (false, "Hello");
        Player.bastionOpenList.Add(1);
        Player.Clear();
        // Clear empties the same object and does not replace it, so references to Player that are
        // held elsewhere stay valid.
        Assert.Same(player, Player);
        // Clear does not read the stored settings: isSpeedX2 is true here although false was
        // stored. Only the next Init brings the stored value back, so Init has to follow Clear.
        Assert.Equal((true, true, "", 0), (Player.isOffline, Player.isSpeedX2, Player.profileIntroduce, Player.bastionOpenList.Count));
        Player.Init();
        Assert.Equal((false, true, true), (Player.isSpeedX2, Player.isNoticeTodayDone, Player.isSkipTimeline));
        Player.SetNoticeDayCheck();
        // The flag is assigned directly, and Init still has to overwrite it with false, because
        // SetNoticeDayCheck ran before. Without that call the Init above kept the flag at true.
        Player.isNoticeTodayDone = true;
        Player.Init();
        Assert.False(Player.isNoticeTodayDone);
    }

    [Fact]
    public void Characters_are_found_by_key_or_created_for_the_first_battle()
    {
        World().Load();
        Assert.Null(Player.GetCharacterInfo(Captain));
        Player.pcInfo.SetData(new() { key = Captain, level = 8 }, 1, znAttributeType.Count, null);
        Player.leaderInfolist.Add(Make(Warden));
        Player.pcMemberDeck.members.Add(new() { key = Follower, uid = 30 });
        Player.SyncMemberInfos();
        // The second call must not add the follower again, which Assert.Single checks. The deck
        // entry has no level of its own, so the 8 comes from the captain, while the uid 30 comes
        // from the deck.
        Player.SyncMemberInfos();
        Assert.Equal((8, 30ul), (Assert.Single(Player.memberInfolist).level, Player.memberInfolist[0].uid));
        // The three keys are found in three different places: the captain in pcInfo, the warden in
        // leaderInfolist and the follower in memberInfolist.
        Assert.Equal([Captain, Warden, Follower], new[] { Captain, Warden, Follower }.Select(key => Player.GetCharacterInfo(key)!.key));

        Assert.Null(Player.GetCharacterInfo(Monster));
        // A character that the player does not own is null outside the first battle. During it one
        // is made on demand at the captain's level 8, and as soon as the clear index reaches 1 the
        // answer is null again.
        Player.battleInfo.SetData(1, 0, 0, 0);
        Assert.Equal((Monster, 8), (Player.GetCharacterInfo(Monster)!.key, Player.GetCharacterInfo(Monster)!.level));
        Player.stageClearInfo.pClearIndex = 1;
        Assert.Null(Player.GetCharacterInfo(Monster));
    }

    [Theory]
    [InlineData(0, 5, 0, "GT_Relation_Condition_Need_Get")]
    [InlineData(1, 4, 0, "GT_NeedMainStoneCount")]
    [InlineData(1, 5, 3, "GT_LeaderMaxReinforce")]
    [InlineData(1, 5, 2, "")]
    public void A_rank_up_names_what_is_missing(int level, int stones, int reinforce, string missing)
    {
        // Param2 is the rank to be reached and Param3 its price in stones. A warden at rank 0
        // needs the row with 1, and one at rank 2 the row with 3, both for 5 stones.
        World().Constant("LeaderMaxReinforce", 3).List("LeaderReinforceCostInfo", new { Param1 = 6, Param2 = 1, Param3 = 5 }, new { Param1 = 6, Param2 = 3, Param3 = 5 }).Load();
        var screens = new Screens();
        RulesHost.Now = RulesHost.Now with { Screens = screens };
        Player.goodsInfo.AddLeaderStone(znAttributeType.Water, Warden, stones);
        // Each refused case breaks a single condition while the others hold: not owned at level 0,
        // 4 stones where 5 are needed, or already at the highest rank 3. The cases therefore say
        // nothing about which message wins if two conditions fail.
        Assert.Equal(missing == "", Player.IsAvailableReinforceLeader(Make(Warden, level, reinforce), true));
        Assert.Equal(missing, screens.Told);
        // A level of 0 would be refused with a message, but false as the last argument keeps the
        // check silent. Told collects by appending, so any further message would show up in the
        // next comparison.
        Player.IsAvailableReinforceLeader(Make(Warden, 0), false);
        Assert.Equal(missing, screens.Told);
    }

    [Fact]
    public void Locked_or_worn_runes_are_never_combined()
    {
        var data = World();
        foreach (var grade in new[] { 3, 5, 6 }) data.With(znDataInfoType.Item, new { Key = grade, ItemType = "Rune", Grade = grade });
        data.Constant("RuneMaxCount", 100).Constant("RunInventoryAddPerLevel", 5).Load();
        void Add(ulong uid, int key, int type = 1, int owner = 0, bool isLock = false)
        {
            var rune = new znRuneInfo();
            rune.SetData(new() { uid = uid, key = key, itemType = type, ownerKey = owner, isLock = isLock });
            Player.runeInfoList.Add(rune);
        }
        // The key of a rune is also its grade here. Rune 3 is worn and rune 4 is locked, so
        // neither may appear in any of the lists below.
        Add(1, 3);
        Add(2, 3, type: 2);
        Add(3, 3, owner: 7);
        Add(4, 5, isLock: true);
        Add(5, 5);
        Add(6, 6);

        string Free(int grade, int type, znRuneListAttr attr = znRuneListAttr.None)
        {
            var runes = new List<znRuneInfo>();
            Player.GetRuneCombineEnableList(grade, type, runes, attr);
            return Seen(runes.Select(rune => rune.uid));
        }
        // The list counts from 0, so this selects the rune with uid 5.
        Player.runeInfoList[4].attr.SetAttr(znRuneListAttr.Select);
        // A grade or type of 0 means no filter. Grade 6 is the highest and is left out unless
        // ShowMaxGrade asks for it. A selected rune stays in the list by default and is dropped
        // only when the Select attribute is passed.
        Assert.Equal(["1 2 5", "1 2 5 6", "1 5", "5", "1 2"], [Free(0, 0), Free(0, 0, znRuneListAttr.ShowMaxGrade), Free(0, 1), Free(5, 0), Free(0, 0, znRuneListAttr.Select)]);

        var byGrade = new Dictionary<int, List<ulong>>();
        Player.GetRuneCombineAllEnableList(byGrade, (ulong)znE_FILTER_GRADE.None);
        // The dictionary has an entry for grade 6 too, but its list is empty. Code that walks
        // through it has to cope with a grade that has no runes.
        Assert.Equal("3:1 5:5 6:", Seen(byGrade.Select(grade => $"{grade.Key}:{Seen(grade.Value)}")));
        // The same dictionary is used again, so it is emptied first. Otherwise the keys 3 and 6 of
        // the first call could hide whether the SR filter works.
        byGrade.Clear();
        Player.GetRuneCombineAllEnableList(byGrade, (ulong)znE_FILTER_GRADE.SR);
        Assert.Equal([5], byGrade.Keys);

        Player.runeInventoryLevel = 3;
        // 100 places to begin with and 5 for each of the 3 levels make 115.
        Assert.Equal(115, Player.GetRuneInventoryMax());
    }

    [Fact]
    public void Dungeon_and_story_steps_open_one_after_another()
    {
        World().With(znDataInfoType.StoryGroup, new { Key = 1, CharacterKey = Warden, CostType = "Gold" })
            .With(znDataInfoType.Stage, new { Key = 1, Type = "Contents_Story", RegionKey = 1 })
            .With(znDataInfoType.Region, new { Key = 1 }).With(znDataInfoType.StoryStage, new { Key = 1, StoryGroupKey = 1, StageKey = 1, Index = 2, OpenGrade = 4 }).Load();
        var dungeon = new znContentsGroupInfoParam { type = znE_CONTENTS_TYPE.Rune };
        dungeon.AddClearInfo(7, new() { index = 1, grade = 4 });
        dungeon.AddClearInfo(7, new() { index = 2, grade = 3 });
        Player.contentsInfoList.Add(dungeon);
        // Clearing a step is not enough to open the next one. Step 1 was cleared with grade 4 and
        // opens step 2, while step 2 with grade 3 leaves step 3 shut.
        Assert.Equal([true, true, false, false], new[] { 1, 2, 3, 4 }.Select(step => Player.IsContentsStepOpen(znE_CONTENTS_TYPE.Rune, 7, step)));
        // A dungeon type without any clear info has its first step open.
        Assert.True(Player.IsContentsStepOpen(znE_CONTENTS_TYPE.Gold, 7, 1));

        var stage = Row<znDataInfoStoryStage>(1);
        Player.pcInfo.SetData(new() { key = Captain, level = 1 }, 1, znAttributeType.Count, null);
        Player.leaderInfolist.Add(Make(Warden, 1, 3));
        // The first step is open without a story record, even though the warden's rank 3 is below
        // the OpenGrade 4 of the row passed in. Without a row it is shut, and the clear index
        // starts at 1, not 0.
        Assert.Equal((true, false, 1), (Player.IsStoryStepOpen(Warden, 1, stage), Player.IsStoryStepOpen(Warden, 1, null), Player.GetStoryClearIndex(Warden)));
        Player.storyInfoList.Add(new() { characterKey = Warden, storyList = [new() { index = 1, isClear = true }, new() { index = 2 }] });
        // From step 2 on both conditions count. Step 1 is cleared, but the rank 3 is still below
        // 4, so the step opens only after SetReinforce.
        Assert.False(Player.IsStoryStepOpen(Warden, 2, stage));
        Player.leaderInfolist[0].SetReinforce(4);
        Assert.True(Player.IsStoryStepOpen(Warden, 2, stage));

        Player.UpdateOpenBastionList([1, 2], false);
        Player.UpdateOpenBastionList([1, 2, 3], true);
        // Only 3 is reported as new, since 1 and 2 were already in the open list. That list takes
        // each key once, although two calls named 1 and 2.
        Assert.Equal(("3", "1 2 3"), (Seen(Player.newOpenBastion), Seen(Player.bastionOpenList)));
    }

    [Theory]
    [InlineData(0, 1, 0, 0f, false)]
    [InlineData(99, 1, 0, 5, false)]
    [InlineData(120, 2, 1, 7, true)]
    [InlineData(900, 3, 2, 7, true)]
    public void Purchases_raise_the_vip_level(double value, int step, int level, float hours, bool isOpen)
    {
        var data = World();
        foreach (var (key, threshold) in new[] { (1, 0), (2, 100), (3, 500) }) data.With(znDataInfoType.VipStepGroup, new { Key = key, Threshold = threshold });
        data.With(znDataInfoType.VipStep, new { Key = 1, VipGroupKey = 1, StepThreshold = 50, vipBenefit = "TimeRewardTimeInc", Value = 5 })
            .With(znDataInfoType.VipStep, new { Key = 2, VipGroupKey = 2, StepThreshold = 100, vipBenefit = "TimeRewardTimeInc", Value = 7 })
            .With(znDataInfoType.VipStep, new { Key = 3, VipGroupKey = 2, StepThreshold = 100, vipBenefit = "CrystalDiscount", Value = 9 })
            .With(znDataInfoType.ShopCategory, new { Key = 9, Type = "Type1" }).With(znDataInfoType.ShopCategory, new { Key = 8, Type = "Type1" })
            .Constant("TimeRewardMaxTime", 10).Load();
        Player.vipParam.vipValue = value;
        // The level is always one below the step in these cases. The hours come from the highest
        // threshold reached and are not added up: 99 passes 50 and gives 5, while 120 passes 100
        // and gives 7, not 5 + 7. The 9 belongs to another benefit and must not leak in.
        Assert.Equal((step, level, 10 + (int)hours), (Player.GetVipCurrStep(), Player.GetVipLevel(), Player.GetTimeRewardMaxTime()));
        // The two categories differ only in their key. Category 9 opens with patron level 1, while
        // 8 is open in all four cases.
        Assert.Equal((isOpen, true), (Player.GetVIPShopActiveCheck(Row<znDataInfoShopCategory>(9)), Player.GetVIPShopActiveCheck(Row<znDataInfoShopCategory>(8))));
    }

    [Theory]
    [InlineData("MainStage", 1, true, "")]
    [InlineData("MainStage", 2, false, "GT_AutoBattleStartStop_NotHaveNextStage")]
    [InlineData("Ranking_BastionMaster", 2, true, "")]
    [InlineData("Contents_Gold", 1, false, "")]
    [InlineData("SubQuest_Time", 1, false, "")]
    [InlineData("Contents_Story", 1, false, "")]
    public void Automatic_battles_continue_only_where_a_next_battle_exists(string type, int sector, bool goesOn, string reason)
    {
        World().With(znDataInfoType.Region, new { Key = 1 }).With(znDataInfoType.Stage, new { Key = 5, Type = type, RegionKey = 1 })
            .With(znDataInfoType.Sector, new { Key = 1, StageKey = 5, Index = 1, Attribute = "None" })
            .With(znDataInfoType.Sector, new { Key = 2, StageKey = 5, Index = 2, Attribute = "None" }).Load();
        // Stage 5 has two sectors, so in sector 2 of the main stage there is no next battle. The
        // ranking battle goes on from sector 2 all the same, and the last three types are refused
        // without a message.
        Player.battleInfo.SetData(5, 0, sector, 0);
        // A tuple is evaluated from left to right, so message is already filled by the call when
        // it is read as the second element.
        Assert.Equal((goesOn, reason), (Player.AvailableAutoBattleStart(out var message), message));
    }

    [Fact]
    public void The_buffs_of_all_collections_are_added_up()
    {
        var data = World().With(znDataInfoType.Relation, new
        {
            Key = 1, CollectBuff1 = 1, ConditionLevel1 = 1, CollectBuff2 = 2, ConditionLevel2 = 2,
            CollectBuff3 = 3, ConditionLevel3 = 3,
        })
            .With(znDataInfoType.Portrait, new { Key = 1, Type = "Portrait", ConditionType = "None", Buff = 1 })
            .With(znDataInfoType.PortraitFrame, new { Key = 1, Type = "Frame", ConditionType = "None", Buff = 3 })
            .With(znDataInfoType.CharacterCostume, new { Key = 5, Buff = 1, Group = 1 }).With(znDataInfoType.CharacterCostumeGroup, new { Key = 1 });
        foreach (var (key, type, value) in new[] { (1, "NormalTimeRewardInc", 1), (2, "SpecialTimeRewardInc", 10), (3, "NormalTimeRewardInc", 100) })
            data.With(znDataInfoType.AddBuff, new { Key = key, Name = "Buff", Type = type, Apply_Type = "None", Value = value });
        data.Load();
        var relation = new znRelationInfo();
        // The list holds the places of active buffs, counted from 0, not levels. Places 0 and 2
        // switch on the first and third buff, the second stays off, and 7 has no buff and must be
        // ignored.
        relation.SetData(new() { key = 1, activeLevelList = [0, 2, 7] });
        Player.relation.Add(relation);
        foreach (var type in new[] { znE_PORTRAIT_TYPE.Portrait, znE_PORTRAIT_TYPE.Frame })
        {
            var group = new znPortraitGroupInfo();
            group.SetData(new() { type = type, list = [new() { key = 1, type = type, isOn = type == znE_PORTRAIT_TYPE.Frame }] });
            Player.portraitGroups.Add(group);
        }
        Player.costumeList.AddRange([new() { key = 5, isGet = true }, new() { key = 5 }]);
        // The relation gives 1 + 100, the active frame 100 and the owned costume 1, together 202.
        // The portrait that is off and the costume not yet owned add nothing. The special buff is
        // 0 because only the second place of the relation carries it.
        Assert.Equal((202f, 0f), (Player.GetCollectionBuffValue(znE_COLLECT_BUFF_TYPE.NormalTimeRewardInc),
            Player.GetCollectionBuffValue(znE_COLLECT_BUFF_TYPE.SpecialTimeRewardInc)));

        Player.leaderInfolist.AddRange([Make(Warden), Make(Follower, 0)]);
        var result = new List<int>();
        Player.GetCollectRewardAll(znCollectType.Leader, result);
        // The follower has level 0, so it counts as not owned and has no reward waiting.
        Assert.Equal([Warden], result);
        Player.collectedList.Add(znCollectType.Leader, [Warden]);
        // The list from the first call is passed in again. A second Warden in it would mean that
        // an entry already collected is offered once more.
        Player.GetCollectRewardAll(znCollectType.Leader, result);
        Assert.Equal([Warden], result);
    }

    [Fact]
    public void Blessings_show_their_current_and_highest_value()
    {
        Texts(("GT_AccountBuff_Desc4", "Toll +{0}"), ("GT_AccountBuff_Max", "up to {0}"), ("GT_Account_Buff_Plus_Desc", "and"), ("GT_Buff_Stat_Inc",
            "{0} +{1}"), ("GT_Attack", "Attack"), ("GT_Buff", "Buff"));
        World().With(znDataInfoType.AddBuffStat, new { Key = 1, Type1 = "Attack", Value1 = 5 }).Constant("AccountBuffMaxLevel", 10)
            .With(znDataInfoType.AddBuff, new { Key = 1, Name = "GT_Buff", Base = 1, Level = 1, Type = "None", Apply_Type = "None" })
            .With(znDataInfoType.AddBuff, new { Key = 20, Name = "GT_Buff", Base = 20, Level = 5, Type = "NormalTimeRewardInc", Apply_Type = "None" })
            .List("AccountBuff", new { Param1 = 1, Param2 = "Stat", Param3 = 1, Param5 = 1 }, new { Param1 = 2, Param2 = "TimeReward", Param3 = 20, Param5 = 20 }).Load();
        Player.accountBuff.AddRange([new() { index = 1, level = 2 }, new() { index = 2, level = 3, isBuyPlus = true }]);
        var blessings = otherDataList.accountBuff;
        // The amount is Base + Level * (level - 1). The first blessing has 1 + 1 = 2 at level 2,
        // times 5 Attack is 10, and 10 * 5 = 50 at level 10. The second has 20 + 2 * 5 = 30, and
        // 20 + 9 * 5 = 65 at most. The bought extra adds a tenth of each.
        Assert.Equal(["Attack +10\nup to 50", "Toll +30%\nup to 65%\n\nand\nToll +3%\nup to 6.5%"], Told());
        Assert.Equal([1, 1], blessings.Select(blessing => blessing.GetDescList().Count));
        // 30% and the extra 3% are added up and returned as a fraction.
        Assert.Equal(0.33f, Player.GetTimeRewardAddRate(), 0.0001f);
        // Nothing before the first level.
        Player.accountBuff.ForEach(blessing => (blessing.level, blessing.isBuyPlus) = (0, false));
        // Level 0 needs a case of its own, as the rule for higher levels would give 20 - 5 = 15.
        // The blessings were fetched before the levels changed, so they have to read the level
        // each time they are asked.
        Assert.Equal(["Attack +0\nup to 50", "Toll +0%\nup to 65%"], Told());
        Assert.Equal(0, Player.GetTimeRewardAddRate());

        // The lazy pattern removes one tag at a time. A greedy one would swallow the text between
        // two tags as well.
        IEnumerable<string> Told() => blessings.Select(blessing => System.Text.RegularExpressions.Regex.Replace(blessing.GetDesc(blessing.index), "<.*?>", ""));
    }

    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(10, 2, 1, 3)]
    [InlineData(19, 2, 2, 3)]
    [InlineData(20, 0, 2, 3)]
    public void The_map_shows_where_the_road_goes_on(int cleared, int next, int last, int difficult)
    {
        World().With(znDataInfoType.WorldMapRegion, new { Key = 1 }).With(znDataInfoType.WorldMapRegion, new { Key = 2 })
            .With(znDataInfoType.WorldMapStage, new { Key = 1, Region = 1, Start_Index = 1, End_Index = 10, Difficult = 2 })
            .With(znDataInfoType.WorldMapStage, new { Key = 2, Region = 2, Start_Index = 11, End_Index = 20, Difficult = 3 }).Load();
        Player.stageClearInfo.pClearIndex = cleared;
        // The first call looks for the region of the stage after the last cleared one, the second
        // for the region of the cleared stage itself. After 10 these are regions 2 and 1. After 20
        // there is no stage 21, so the first returns null, and before any victory the second does.
        Assert.Equal((next, last), (Player.GetCurrentWorldMapRegionData(out var now)?._key ?? 0, Player.GetClearIndexWorldMapRegionData(out _)?._key ?? 0));
        // Without a next region the difficulty falls back to 1. The difficult column of the cases
        // is used only where the next region is 2.
        Assert.Equal(next switch { 0 => 1, 1 => 2, _ => difficult }, now);
    }

    sealed class Screens : IScreens
    {
        /// <summary>
        /// Each method appends its text here, so a panel or popup that should not have opened
        /// spoils the comparison just as a wrong message would.
        /// </summary>
        public string Told = "";

        public void OpenPanel(string name, object? about, params ReadOnlySpan<(znUIMetaType Type, int Value)> metas) => Told += name;

        public void OpenPopup(string name, params ReadOnlySpan<(znUIMetaType Type, int Value)> metas) => Told += name;

        public void Refresh(string panel) => Told += panel;

        public void OpenInLobby(string panel) => Told += panel;

        public void MessageBox(string message, Action? cb_ok, Action? cb_cancel) => Told += message;
    }
}
