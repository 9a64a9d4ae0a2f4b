/*
 * Checks when the alarm classes light a red dot, using a signed-in player whose state the tests
 * edit directly. Most tests pass a condition and a list of steps to Changes, which runs a step and
 * then asks the condition again. Steps build on the state left by earlier ones, so their order
 * matters. Guide sets the guide quest that several alarms depend on, and Wait lets game time pass.
 * The last test drives znUIAlarmList through a small subclass instead and looks at the nodes it
 * switches on.
 */
namespace Wardens.Game.Tests;

public sealed class RedDotTests : GameTest
{
    public RedDotTests() => Game.SignedIn();

    /// <summary>Checks the red dot before and after each step.</summary>
    static void Changes(Func<bool> waits, params (Action Do, bool Expected)[] steps)
    {
        // The state is not reset between steps, so a step's expected value holds only after those
        // before it. The message counts from 1, because a failed Assert.True would not tell which
        // step went wrong.
        for (var i = 0; i < steps.Length; i++)
        {
            steps[i].Do();
            Assert.True(waits() == steps[i].Expected, $"step {i + 1}: expected {steps[i].Expected}");
        }
    }

    void Wait(int seconds)
    {
        // Moves the app forward in steps of one second rather than one long step, so code that
        // runs on each step gets its turn for every second.
        for (var i = 0; i < seconds; i++) Game.App.Step(1);
    }

    /// <summary>
    /// Replaces the current guide quest with one of the given key. Tests use it as a gate: the
    /// dungeon dot stays dark at 15 and may light from 16, and the request dot lights at 25 but not
    /// at 24.
    /// </summary>
    static void Guide(int index) => Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = index, level = 1, _destValue = 1 });

    [Fact]
    public void The_captains_red_dot_needs_gold_and_a_level_below_the_highest()
    {
        // The price is read once for a single level from the captain's present level. One gold
        // less must keep the dot dark and the exact amount must light it, so the limit itself is
        // included. At the highest level the same gold no longer counts.
        var (cost, gold) = (znGrowthFormula.GetNextExp(Player.pcInfo.level, 1), znE_GOODS_TYPE.Gold);
        Changes(() => znMainCharacterAlarmCheck.Check().IsAttr(znMainCharacterAlarmType.Stat),
            (() => Player.goodsInfo.SetGoods(gold, cost - 1, false), false),
            (() => Player.goodsInfo.SetGoods(gold, cost, false), true),
            (() => Player.pcInfo.param.level = otherData.playerMaxLevel, false));
    }

    [Fact]
    public void Gear_has_a_red_dot_when_it_can_be_combined_or_is_better()
    {
        // Opens the gate for gear alarms; without a suitable guide quest the steps below could
        // stay dark for another reason.
        Guide(8);
        var (worse, better) = (Item(grade: 1), Item(grade: 2));
        // Removes the gear the account came with, so that nothing but the two weapons made here
        // can light the dot.
        Player.itemInfoList.Clear();
        // A lone weapon lights the dot while nothing is worn, and wearing it puts the dot out.
        // Spare copies light it only on reaching itemCombineCount, hence the step with one less.
        // The count goes back to 0 before the better weapon is added, so that the last dot can
        // come only from the higher grade.
        Changes(() => znItemAlarmCheck.Check().attr != 0,
            (() => Player.itemInfoList.Add(worse), true),
            (() => Player.pcInfo.itemEquipInfo.Add(new() { key = worse.key }), false),
            (() => worse.count = otherData.itemCombineCount - 1, false),
            (() => worse.count++, true),
            (() => worse.count = 0, false),
            (() => Player.itemInfoList.Add(better), true));
        // Comparing the whole value, not one flag, proves that no other slot or combine flag is
        // set as well.
        Assert.Equal((ulong)znItemAlarmType.Equip_Weapon, znItemAlarmCheck.Check().attr);

        // Picks the first weapon row of the grade that has a next item. Without nextKey > 0 the
        // row might be the end of its chain, and the combine steps would have nothing to combine
        // into.
        static znItemInfo Item(int grade)
        {
            var item = new znItemInfo();
            item.SetData(new()
            {
                key = All<znDataInfoItem>(znDataInfoType.Item).First(row => row is { type: znE_ITEM_TYPE.Weapon, nextKey: > 0 } && row.grade == grade)._key,
                itemType = 0, level = 1,
            });
            return item;
        }
    }

    [Fact]
    public void The_warden_list_has_a_red_dot_when_a_warden_of_the_line_can_grow()
    {
        // The first warden of the account is used for all steps, and the lines below strip away
        // other causes of a dot: level 1, no KExp and an empty deck.
        var leader = Player.leaderInfolist[0];
        Guide(14);
        leader.param.level = 1;
        Player.stageClearInfo.pClearIndex = 1;
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.KExp, 0, false);
        Player.GetBattleDeckInfo()!.deckList.Clear();
        // A thousand stones do nothing until the warden joins the deck, and at leaderMaxReinforce
        // they stop counting. From there on only raising the level can light the dot, and the KExp
        // for it is not enough without an entry in levelSyncInfo.
        Changes(() => znLeaderAlarmCheck.CheckAll().attr != 0,
            (() => Player.goodsInfo.AddLeaderStone(leader.attribute, leader.key, 1000), false),
            (() => Player.GetBattleDeckInfo()!.deckList.Add(new() { key = leader.key }), true),
            (() => leader.param.reinforce = otherData.leaderMaxReinforce, false),
            (() => Player.goodsInfo.SetGoods(znE_GOODS_TYPE.KExp, 1e9, false), false),
            // Only a warden with a place in the drill can be raised.
            (() => Player.levelSyncInfo.itemList.Add(new() { leaderKey = leader.key }), true));
    }

    [Fact]
    public void A_finished_quest_has_a_red_dot_until_its_reward_is_taken()
    {
        var quest = Player.questGroupInfos.Find(group => group.type == znE_QUEST_GROUP_TYPE.Week)!.infoList[0];
        // The empty first step checks the starting state, since Changes looks only after a step
        // has run. Reaching destValue lights the dot, and isGetReward puts it out although the
        // value stays reached.
        Changes(() => znQuestAlarmCheck.Check().IsAttr(znQuestAlarmType.Week),
            (() => { }, false),
            (() => quest.param.pValue = quest.destValue, true),
            (() => quest.param.isGetReward = true, false));

        // A quest of a pass lights the dot of its own season only.
        var errand = Player.questGroupInfos.Find(group => group.type == znE_QUEST_GROUP_TYPE.Pass_Weekly)!.infoList[0];
        var season = ((znDataInfoPassQuest)errand.data).seasonKey;
        // The lambda reads the variable season anew at each check. The last step therefore asks
        // about the next season while the finished errand stays as it is, and the dot must go out.
        Changes(() => znQuestAlarmCheck.CheckPassQuest(new() { seasonKey = season }).IsAttr(znQuestAlarmType.Week),
            (() => { }, false),
            (() => errand.param.pValue = errand.destValue, true),
            (() => season++, false));
    }

    [Fact]
    public void The_request_board_has_a_red_dot_for_open_and_finished_requests()
    {
        Guide(25);
        // The end lies 30 seconds ahead of server time. Waiting 31 seconds thus passes it, and the
        // running request counts as finished without any change to its state.
        var request = new znRequestInfoParam { endTicks = znGameUtil.GetServerTime().AddSeconds(30).Ticks };
        Player.requestInfo.infoList.Clear();
        Player.requestInfo.infoList.Add(request);
        Changes(() => znMenuAlarmCheck.Check().IsAttr(znMenuAlarmType.Request),
            (() => request.state = znRequestState.Common, true),
            (() => request.state = znRequestState.Proceeding, false),
            (() => Wait(31), true),
            (() => Guide(24), false));
    }

    [Fact]
    public void The_toll_has_a_red_dot_after_ten_minutes()
    {
        Player.offlineRewardList.Clear();
        // The limit is strict: exactly 600 seconds keep the dot dark and 600.5 light it. With the
        // timer back at 0, one entry in offlineRewardList is enough on its own, which is why that
        // list is emptied first.
        Changes(() => znLobbyMenuAlarm.Check(znLobbyMenuType.TimeReward),
            (() => Player.timeRewardTime = 600, false),
            (() => Player.timeRewardTime = 600.5, true),
            (() => Player.timeRewardTime = 0, false),
            (() => Player.offlineRewardList.Add(new()), true));
    }

    [Fact]
    public void An_open_dungeon_has_a_red_dot_while_tickets_are_left()
    {
        Player.contentsInfoList.Clear();
        // The Gold dungeon is the sole content the player has, so its key must come from a real
        // Contents row of that type for the alarm to find it.
        Player.contentsInfoList.Add(new()
        {
            type = znE_CONTENTS_TYPE.Gold,
            contentsList = { new() { key = All<znDataInfoContents>(znDataInfoType.Contents).First(row => row.type == znE_CONTENTS_TYPE.Gold)._key } },
        });
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Stamina_Gold, 1, false);
        // One Stamina_Gold does not help before guide quest 16. Once it is spent the dot goes out,
        // but an adCount of 1 lights it again without any stamina.
        Changes(() => znDungeonAlarmCheck.Check().IsAttr(znDungeonAlarmType.Enter),
            (() => Guide(15), false),
            (() => Guide(16), true),
            (() => Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Stamina_Gold, 0, false), false),
            (() => Player.contentsInfoList[0].adCount = 1, true));
    }

    [Fact]
    public void More_than_32_tabs_have_their_own_red_dots_from_a_single_check()
    {
        var (tabs, looks) = (new Tabs(), 0);
        var screen = new Node("screen");
        // The second argument is the parent, so each tab hangs under the screen and has one child,
        // "Notify". That child is the node whose Active is read at the end.
        for (var i = 0; i < 40; i++) _ = new Node("Notify", new Node($"tab{i}", screen));
        for (var i = 0; i < 40; i++) tabs.AddIndexAlarm(i, screen.Children[i]);
        tabs.Looked = () => looks++;
        Game.App.Step();
        Game.App.Step();
        // Two app steps with 40 tabs must lead to one look, not 40 or 80. The indexes 3 and 35
        // prove that both halves of the 64-bit mask reach their own tabs.
        Assert.Equal((1, "3 35"), (looks, string.Join(' ', Enumerable.Range(0, 40).Where(i => screen.Children[i].Children[0].Active))));
    }

    sealed class Tabs : znUIAlarmList<znEventAlarmType>
    {
        public Action Looked = () => { };

        protected override void UpdateAlarm_(int index)
        {
            Looked();
            // The suffix ul is needed: for a 32-bit number C# uses only the low five bits of the
            // shift, so 1 << 35 would equal 1 << 3 and tab 35 would stay dark.
            UpdateUIList_Index(1ul << 3 | 1ul << 35);
        }
    }

    static IEnumerable<T> All<T>(znDataInfoType type) => znDataInfoManager.Instance.GetDatas(type).Values.OfType<T>();
}
