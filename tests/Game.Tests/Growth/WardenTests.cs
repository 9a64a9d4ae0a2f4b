/*
 * Tests the list of wardens and the page of a single one: drill places, levels, ranks, arrows,
 * stats and the filter. The constructor gives six wardens and opens the list, from which Tap
 * reaches a page by pressing a card. The page keeps its warden in the static
 * znUIWardenPanel.current, which tests read, and set themselves when they open the page without a
 * card. Goods given while a page is open are followed by SetData, so that its buttons know of
 * them.
 */
namespace Wardens.Game.Tests;

public sealed class WardenTests : SignedInTest
{
    static readonly int[] Wardens = [10210001, 10210002, 10210003, 10210004, 10210005, 10210006];

    public WardenTests()
    {
        Game.Named();
        Guide(60);
        foreach (var key in Wardens) Give(znRewardType.Leader, key, 1);
        Game.Wait(1);
        Ui.AllClosePopup();
        Ui.CreatePanel("UIL_WardenListPanel");
        Game.Wait(0.2);
    }

    static znUIWardensTapListPanel List => Ui.CurPanel<znUIWardensListPanel>()!.listPanel!;

    /// <summary>
    /// The keys come in the order of the places, so comparing two of these lists also notices a
    /// swap.
    /// </summary>
    static IEnumerable<int> Drilling => Player.levelSyncInfo.itemList.Select(place => place.leaderKey);

    /// <summary>Presses the card of a warden, wherever he stands.</summary>
    void Tap(int key)
    {
        // Hidden cards and cards without a warden are passed over. First throws if no visible card
        // is left, so a wrong key fails here and not later.
        var card = List.Node.GetAll<znUILeaderGridItem>().First(item => item.Node.ActiveInTree && item.info?.key == key);
        card.Click();
        Game.Wait(0.1);
    }

    [Fact]
    public void Two_wardens_tapped_one_after_the_other_swap_their_drill_places()
    {
        var first = Drilling.ToList();
        Assert.Equal(Wardens.Take(4), first);
        // From here on a tap marks a warden for a swap, where it would otherwise open his page.
        Game.Press("BtnEditLevelSync");
        // Two wardens who do not drill have no places to swap.
        Tap(Wardens[4]);
        Tap(Wardens[5]);
        Assert.Equal(first, Drilling);
        Tap(Wardens[4]);
        Tap(Wardens[1]);
        // The fifth warden has taken the second place, and the others have kept theirs.
        Assert.Equal([Wardens[0], Wardens[4], Wardens[2], Wardens[3]], Drilling);
        // The same taps now find the fifth warden inside and the second outside, so they must undo
        // the swap.
        Tap(Wardens[4]);
        Tap(Wardens[1]);
        Assert.Equal(first, Drilling);
    }

    [Fact]
    public void A_wardens_page_says_whose_level_rises_with_his_next_one()
    {
        Give(znE_GOODS_TYPE.KExp, 100_000);
        Tap(Wardens[0]);
        Game.Wait(0.3);
        Assert.Equal(znGameText.GetText("GT_Levelup_Waiting", Name(0), Name(1)), Game.TextOf("Rising"));
        // The range covers places 1 to 3, the other three who drill. Once they are at level 2,
        // only the first warden holds the shared level back, and the text changes.
        foreach (var other in Wardens[1..4]) znLeaderLevelUpPacket.Request(other, 1);
        Assert.Equal(znGameText.GetText("GT_Levelup_All_Rise", 2), Game.TextOf("Rising"));
        Game.Press("BtnLevelup");
        // The sixth warden neither drills nor was raised himself. He reaches level 2 because the
        // last of the four who drill has got there.
        Assert.Equal(2, Player.GetCharacterInfo(Wardens[5])!.level);

        static string Name(int place) => Player.GetCharacterInfo(Wardens[place])!.data.GetName();
    }

    [Fact]
    public void The_next_warden_shows_his_own_stats_from_the_first_moment()
    {
        Tap(Wardens[0]);
        Game.Wait(0.5);
        var (next, before) = (Player.GetCharacterInfo(Wardens[1])!, Seen());
        Ui.CurPanel<znUIWardenPanel>()!.SetCurrent(next);
        // Read with no wait after the change, so texts that lag behind or still count up would
        // differ from those a second later.
        var first = Seen();
        Game.Wait(1);
        Assert.Equal(Seen(), first);
        // Without this, two wardens with equal stats would let the test pass even if the page
        // never changed.
        Assert.NotEqual(before, first);

        string Seen() => Game.TextOf("LeaderStatInfoView/CombatValue") + string.Concat(Game.App.Scene.Find("StatListView")!.GetAll<Text>().Select(text => " " + text.Value));
    }

    [Fact]
    public void Levels_and_ranks_are_raised_on_a_wardens_page_and_the_arrow_keeps_its_tab()
    {
        Tap(Wardens[0]);
        Game.Wait(0.3);
        var panel = Ui.CurPanel<znUIWardenPanel>()!;
        Assert.Equal(Wardens[0], znUIWardenPanel.current!.key);
        Give(znE_GOODS_TYPE.KExp, 100_000);
        panel.SetData();
        Game.Press("BtnLevelup");
        Assert.Equal((2, "Lv.2"), (Player.GetCharacterInfo(Wardens[0])!.level, Game.TextOf("LevelValue")));

        Game.Press("BtnGradeUpTap");
        Game.Press("BtnGradeUp");
        Assert.Equal(znGameText.GetText("GT_NeedMainStoneCount"), Game.Box);
        Game.Press("BTN_OK");
        // More copies of a warden who is already there count as the stones that the box asked for.
        Give(znRewardType.Leader, Wardens[0], 20);
        panel.SetData();
        Game.Press("BtnGradeUp");
        Game.Wait(0.3);
        Assert.Equal(1, Player.GetCharacterInfo(Wardens[0])!.reinforce);
        Assert.True(Ui.CurPopup<znUIGradeUpResult>());
        Ui.ClosePopup();
        Game.Press("BtnNext");
        // The page was opened on the first of the list, so the arrow must lead to the second, and
        // the rank tab must stay open.
        Assert.Equal((znUIWardenLeaderListView.infoList[1].key, (int)znWardenTab.GradeUp), (znUIWardenPanel.current!.key, panel.tapIndex));
    }

    [Fact]
    public void The_arrows_follow_the_list_that_was_seen_last_and_work_after_a_new_sign_in()
    {
        Ui.AllBackUI();
        Player.ShowBattleDeck(false);
        Game.Wait(0.3);
        var cells = Ui.CurPanel<znUIBattleDeckPanel>()!.Node.GetAll<znUILeaderDeckGridItem>().Where(cell => cell.Node.ActiveInTree).ToList();
        // Taken from the cells in the order in which they are seen, which the arrows must then
        // follow.
        var seen = cells.Take(Wardens.Length).Select(cell => cell.info!.key).ToList();
        cells[0].Click();
        Game.Wait(0.3);
        Game.Press("BtnDetail");
        Game.Wait(0.3);
        Assert.Equal(seen, PressThrough());

        znSceneLoader.LoadLoginScene();
        Game.App.Run(() => znGlobalObject.isLoadComplete);
        Game.SignedIn();
        Game.Wait(1);
        Ui.AllClosePopup();
        // A static field outlives the change of scene, so it is set again from the player data of
        // the new sign-in.
        znUIWardenPanel.current = Player.GetCharacterInfo(Player.levelSyncInfo.itemList[0].leaderKey);
        Ui.CreatePanel("UIL_WardenPanel");
        Game.Wait(0.3);
        // Sorted, because no sequence is asked for here: it is enough that five presses bring up
        // six different wardens.
        Assert.Equal(Wardens, PressThrough().Order());

        List<int> PressThrough()
        {
            List<int> keys = [znUIWardenPanel.current!.key];
            // Each press adds a key, even a repeated one, so an arrow that is stuck gives a wrong
            // list and not an endless loop.
            while (keys.Count < Wardens.Length)
            {
                Game.Press("BtnNext");
                keys.Add(znUIWardenPanel.current!.key);
            }
            return keys;
        }
    }

    [Fact]
    public void A_rank_that_unlocks_a_skill_names_the_level_that_is_still_missing()
    {
        var warden = Player.GetCharacterInfo(10210016)!;
        Assert.Contains(RankGain.Of(warden, 1), gain => gain.Text.EndsWith(znGameText.GetText("GT_Condition_Learn_Level", 16), StringComparison.Ordinal));
        // With the level reached, the text for the same rank must name the attainment and no
        // longer level 16.
        warden.param.level = 16;
        Assert.Contains(RankGain.Of(warden, 1), gain => gain.Text.EndsWith(znGameText.GetText("GT_Condition_Learn_Attainment"), StringComparison.Ordinal));
    }

    [Fact]
    public void Each_corner_of_the_stat_graph_reaches_from_the_weakest_warden_to_the_strongest()
    {
        var graphs = Player.leaderInfolist.Select(leader => leader.stat.GetGroupStat()).ToList();
        // For each group of stats the lowest value among the wardens must be exactly the inner
        // edge of the graph and the highest exactly 1, so the scale depends on who is in the list.
        for (var i = 0; i < (int)znStatGroupType.Count; i++)
            Assert.Equal((otherData.statGraphMin, 1f), (graphs.Min(graph => graph[i]), graphs.Max(graph => graph[i])));
    }

    [Fact]
    public void Stones_of_wardens_at_the_highest_rank_are_exchanged_for_points()
    {
        // Set directly on the server's side. At the highest rank the five copies given next have
        // no further use, so the button may turn them all into points.
        Server.db_leader.GetCharacterInfo(Wardens[0])!.reinforce = otherData.leaderMaxReinforce;
        Give(znRewardType.Leader, Wardens[0], 5);
        Game.Press("BtnExChangeAll");
        Assert.True(Held(znE_GOODS_TYPE.ExChangePoint) > 0);
        Assert.Equal(0, Player.goodsInfo.GetLeaderStoneCount(Wardens[0]));
    }

    [Theory]
    [InlineData("Water", 256, 2)]
    [InlineData("Water,Water", 6, 2)]
    [InlineData("Fire,Light,All", 6, 2)]
    [InlineData("Tanker,Wizard", 6, 20)]
    [InlineData("Tanker,Wizard", 6, 20, true)]
    public void The_filter_selects_one_kind_several_kinds_or_all(string pressed, int attributes, int classes, bool isEscape = false)
    {
        // With nothing chosen the two values are 6 and 2: pressing Water twice or ending with All
        // returns to them. Tanker and Wizard change only the classes, to 20, and the attributes
        // stay at 6.
        Game.Press("BtnFilter");
        Game.Wait(0.3);
        foreach (var name in pressed.Split(','))
        {
            Game.Press(name);
            Game.Wait(0.4);
        }
        // Both ways of closing must keep the choice. The point near the corner lies beside the
        // box.
        if (isEscape) Game.Back();
        else Game.Press("TouchClose", new Vector2(20, 20));
        Assert.Equal(((ulong)attributes, (ulong)classes), (List.listView.attributes.attr, List.listView.classes.attr));
    }
}
