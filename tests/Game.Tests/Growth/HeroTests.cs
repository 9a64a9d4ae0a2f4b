/*
 * Tests the captain's panel: buying levels, the highest level, locked tabs and the formation. Each
 * test opens the panel through Open with an exact amount of gold, which Cost works out from the
 * growth formula, then presses or holds the level-up button. What the screen shows is compared
 * with Player, the client's state, and in places with Server, which must agree with it. Many
 * checks wait with Game.App.Run until a condition holds, since labels, dots and effects follow
 * with a delay.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>The captain's screen, played by a guest who has just signed in.</summary>
public sealed class HeroTests : GameTest
{
    public HeroTests()
    {
        Game.SignedIn();
        // No tutorial runs.
        Player.guideQuestInfo.SetTutorialDone(true);
        Game.App.Run(() => Ui.CurPanel<znUILobby>());
    }

    static znUICharacterPanel Panel => Ui.CurPanel<znUICharacterPanel>()!;

    /// <summary>
    /// Formats the power as the screen does, anew at each use, so it can be compared with the label
    /// after each change.
    /// </summary>
    static string Power => znGameText.GetCommaString(Math.Truncate(Player.pcInfo.GetDeckCombat()));

    /// <summary>The red dots of the button and of its tab.</summary>
    (bool, bool) Dots => (LevelUp.Node.Find("Notify")!.Active, Game.App.Scene.Find("BtnStat")!.Find("Notify")!.Active);

    Button LevelUp => Game.App.Scene.Find("LevelInfo")!.Find("BtnLevelUp")!.Get<Button>()!;

    [Fact]
    public void A_press_buys_one_level_and_holding_buys_levels_until_the_gold_is_gone()
    {
        // Pays for 30 levels from level 1 and leaves 100 over, so buying has to stop at level 31
        // with exactly 100 gold.
        Open(gold: Cost(1, 30) + 100);
        Assert.Equal(("Lv. 1", Power), (Game.TextOf("LevelInfo/Level"), Game.TextOf("CombatValue")));
        Game.App.Run(() => Dots == (true, true), 0.4);

        var before = Player.pcInfo.GetDeckCombat();
        Game.Press("BtnLevelUp");
        // The client and the server must both have counted the level.
        Assert.Equal((2, 2), (Player.pcInfo.level, Server.db_player.info.level));
        Assert.Equal("Lv. 2", Game.TextOf("LevelInfo/Level"));
        Assert.NotNull(Game.App.Scene.Find("UILevelUp_PC"));
        Game.App.Run(() => Game.App.Scene.Find("hero-rowan")!.Get<Animator>()!.State == "victory", 0.2);
        Game.App.Run(() => Game.App.Scene.Find("UITotalCombatMessage") is not null, 0.2);
        Assert.StartsWith(znGameText.GetText("CT_Character_Combat"), Game.TextOf("UITotalCombatMessage/Text"));
        Assert.Contains($"+{znGameText.GetCommaString(Player.pcInfo.GetDeckCombat() - before)}", Game.TextOf("UITotalCombatMessage/Text"));

        // The single press has bought level 2, so holding has to buy the other 29.
        Hold(5);
        Assert.Equal((31, 100), (Player.pcInfo.level, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold)));
        Assert.False(LevelUp.Interactable);
        Game.App.Run(() => Game.TextOf("CombatValue") == Power);
        Game.App.Run(() => Dots == (false, false), 0.4);
        Assert.Equal(Player.pcMemberDeck.count, Find<znDataInfoPlayerDeckGroup>(31)!.GetMemberList().Count);

        // Other players see the changes only once he has left the screen.
        Assert.NotEqual(31, Seen());
        Game.Back();
        Assert.Equal(31, Seen());
        Assert.Equal([], Game.Lines);

        // Asks the server for the profile as another player would. The reply comes through a
        // callback, so the game runs on until it is there.
        int Seen()
        {
            PKResGetUserInfo? profile = null;
            znVirtualServerManager.instance.SendGetUserInfo("guest", reply => profile = reply);
            Game.App.Run(() => profile is not null);
            return profile!.userInfo!.accountLevel;
        }
    }

    [Fact]
    public void A_level_up_effect_does_not_go_on_when_the_screen_is_opened_again()
    {
        Open(gold: Cost(1, 1));
        Game.Press("BtnLevelUp");
        // Makes sure that the effect was running when the screen closed; otherwise its absence
        // later would prove nothing.
        Assert.NotNull(Game.App.Scene.Find("UILevelUp_PC"));
        Game.Back();
        Open();
        Assert.Null(Game.App.Scene.Find("UILevelUp_PC"));
    }

    [Fact]
    public void At_the_highest_level_there_is_nothing_to_buy()
    {
        var highest = otherData.playerMaxLevel;
        // The server adds levels while the client sets one: from level 1, adding highest - 2 gives
        // highest - 1 on both sides, which leaves one level to buy.
        Server.db_player.AddLevel(highest - 2);
        Player.pcInfo.SetLevel(highest - 1);
        // Far more gold than one level needs, so that only the highest level can end the buying.
        Open(gold: 1e9);
        Hold(1);
        Assert.Equal($"Lv. {highest} [Max]", Game.TextOf("LevelInfo/Level"));
        Assert.False(LevelUp.ActiveInTree);
        Game.Press("BtnMax");
        Assert.Equal(znGameText.GetText("GT_NoMoreLevelup"), Game.Box);
        Assert.Equal(highest, Server.db_player.info.level);
    }

    [Fact]
    public void Locked_tabs_show_a_message_and_do_not_change_the_page()
    {
        Open();
        // Sets the guide back to its first quest, at which these tabs are still locked.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 1 });
        foreach (var tab in new[] { "BtnSkill", "EquipItem1" })
        {
            // Each tab shows a message of its own.
            Game.App.Run(() => Game.App.Scene.Find("GameMessage0") is null);
            Game.Press(tab);
            Assert.Equal(((int)znCharacterTab.Stat, true), (Panel.tapIndex, Game.App.Scene.Find("BtnStat")!.Get<Toggle>()!.On));
            Assert.NotNull(Game.App.Scene.Find("LevelPanel"));
            Assert.NotNull(Game.App.Scene.Find("GameMessage0"));
        }
        // A shortcut to the locked tab leads to this page too.
        Ui.AllBackUI();
        // Asks for the skill tab directly, without a press, so the lock has to hold when the panel
        // opens too.
        RulesHost.Now.Screens.OpenPanel("UIL_CharacterPanel", null, (znUIMetaType.Tap, (int)znCharacterTab.Skill));
        Game.App.Run(() => Panel.tapIndex == (int)znCharacterTab.Stat, 0.2);
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void The_formation_shows_the_captains_members_who_grow_in_number_with_his_level()
    {
        Open(gold: Cost(1, 10));
        Game.Press("BtnSwitchStatInfo");
        Assert.Equal(Members(1), Standing());
        Hold(3);
        Assert.Equal(Members(Player.pcInfo.level), Standing());
        // Without a real growth in number, the two comparisons above could pass on an unchanged
        // formation.
        Assert.True(Members(1).Count < Members(Player.pcInfo.level).Count);

        // All figures are released when the panel closes, even those that are still loading.
        Assert.NotEmpty(Game.App.Scene.Find("RootCharacterView")!.GetAll<Figure>());
        Ui.AllHide(true);
        Assert.Empty(znUICharacterRenderManager.Instance.goRootCharacterView.GetAll<Figure>());

        // Both lists are sorted, so only who stands there matters and not the place; a member who
        // appears twice is counted twice.
        static List<int> Members(int level) => [.. Find<znDataInfoPlayerDeckGroup>(level)!.GetMemberList().Select(member => member.Member).Order()];
        List<int> Standing() =>
            [.. Game.App.Scene.Find("FormationView")!.GetAll<znCharacterMemberItem>().Where(item => item.Node.ActiveInTree && item.key != 0).Select(item => item.key).Order()];
    }

    static double Cost(int level, int levels) => znGrowthFormula.GetNextExp(level, levels);

    void Open(double gold = 0)
    {
        // Sets the gold on the server and on the client, since the screen reads one and purchases
        // are booked on the other.
        Server.db_account.goodsInfo.SetGoods(znE_GOODS_TYPE.Gold, gold, false);
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Gold, gold, false);
        Ui.CreatePanel("UIL_CharacterPanel");
        // Steps through the first four frames one by one, so that a picture missing for only a
        // single frame is noticed.
        for (var frame = 0; frame < 4; frame++)
        {
            Game.App.Step();
            // An image without a picture is a white field.
            Assert.DoesNotContain(Game.App.Scene.Find("CharacterInfoPanel")!.GetAll<Image>(), image => image is { Enabled: true, ActiveInTree: true, Sprite: null }
                && image.Color == Microsoft.Xna.Framework.Color.White);
        }
    }

    void Hold(double seconds) => Game.Hold("BtnLevelUp", seconds);
}
