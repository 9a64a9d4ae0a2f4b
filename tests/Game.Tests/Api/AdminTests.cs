/*
 * Opens the workshop with F1 and presses its buttons as a player would, then checks the effect on
 * Player or on the popups. BecomeAdmin sets the flag on the account directly; without it neither
 * the popup nor its requests may work. Do is the usual path for one button: it waits, opens the
 * workshop, presses the button and closes all popups, so that the next F1 opens the workshop again
 * instead of closing it.
 */
using Microsoft.Xna.Framework.Input;

namespace Wardens.Game.Tests;

/// <summary>The workshop, which only admins can open.</summary>
public sealed class AdminTests : GameTest
{
    public AdminTests() => Game.SignedIn().Named();

    [Fact]
    public void Players_cannot_use_the_workshop_or_its_requests()
    {
        // The constructor signs in an ordinary player, and this test leaves it without the admin
        // flag.
        OpenWorkshop();
        Assert.Null(Game.App.Scene.Find("UIAdimin"));
        // Only a warden that the player has could be raised.
        Give(znRewardType.Leader, 10210001);
        // Hiding the popup is not enough, since each request can also be sent without it. So every
        // one is sent directly and must be refused.
        foreach (var request in (Action[])[znAddminGetGoodsPacket.Request, znAddminGetGoodsPacket3.Request, znAddminGetLeaderPacket.Request,
            znAddminDBClearPacket.Request, znAddminDBClearPacket2.Request,
            znItemAllPacket.Request, znSpecialWeaponAllPacket.Request, znAdminResetTimeRewardGetTimePacket.Request,
            () => znAdminCharacterLevelUpPacket.Request(5), () => znAdminLeaderLevelUpPacket.Request(10210001, 5),
            () => znAdminLeaderGradeUpPacket.Request(10210001), () => znAdminItemLevelupPacket.Request(0, 301011, 5), () => znAdmin_CharacterSkillLevelUpPacket.Request(2100001, 5),
            () => znAddminGetGoodsPacket2.Request([new() { pType = znRewardType.Goods, pCount = 5 }])])
            Refused(request);
    }

    [Fact]
    public void Workshop_buttons_act_on_the_player_and_on_the_open_panel()
    {
        BecomeAdmin();
        var gold = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold);
        Do("Goods");
        Assert.Equal(gold + 1_000_000, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold));
        Do("Rune");
        Assert.Equal(15, Player.runeInfoList.Count);
        Do("Leader");
        Assert.All(Player.leaderInfolist, leader => Assert.True(leader.isActive));
        var quest = Player.guideQuestInfo.key;
        Do("CompleteGuide");
        Assert.Equal(quest + 1, Player.guideQuestInfo.key);
        // The level buttons act on the panel that is open: here on the player, further down on the
        // warden in znUIWardenPanel.current.
        Ui.CreatePanel("UIL_CharacterPanel");
        // The players' own request uses the same records, and must still lead to its own rule.
        znCharacterLevelUpPacket.Request(1, false);
        Do("Levelup50");
        Do("Levelup100");
        Do("Levelup100");
        // Whatever the buttons add up to, the level must stop exactly at the highest one.
        Assert.Equal(otherData.playerMaxLevel, Player.pcInfo.level);
        // The panel shows the warden in this static field, so it is set before the panel is made.
        // This first one is a warden of the drill.
        znUIWardenPanel.current = Player.GetCharacterInfo(Player.levelSyncInfo.itemList[0].leaderKey);
        Ui.CreatePanel("UIL_WardenPanel");
        Do("Levelup50");
        Assert.True(znUIWardenPanel.current!.level > 50);
        // Also a warden who has no place in the drill.
        znUIWardenPanel.current = Player.leaderInfolist.Find(leader => !Player.levelSyncInfo.HasLeader(leader.key));
        Do("Levelup50");
        Assert.True(znUIWardenPanel.current!.level > 50);
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Free_and_paid_level_ups_do_not_affect_each_other()
    {
        BecomeAdmin();
        Give(znE_GOODS_TYPE.Gold, 100_000);
        // Free, paid and free again, so that each kind is tried after the other and anything left
        // over from the last request would show.
        foreach (var isGift in (bool[])[true, false, true])
        {
            var (level, gold) = (Player.pcInfo.level, Held(znE_GOODS_TYPE.Gold));
            if (isGift) znAdminCharacterLevelUpPacket.Request(1);
            else znCharacterLevelUpPacket.Request(1, false);
            // The level rises by one in both cases, while the gold stays the same only for the
            // free one.
            Assert.Equal((level + 1, isGift), (Player.pcInfo.level, Held(znE_GOODS_TYPE.Gold) == gold));
        }
    }

    [Fact]
    public void The_workshop_stays_above_the_rewards_that_it_gives()
    {
        BecomeAdmin();
        OpenWorkshop();
        Game.Press("UIAdimin/Goods");
        Game.Press("UIAdimin/BtnClose");
        // The reward popup was opened later, yet closing the workshop uncovers it, so it lay
        // below.
        Assert.True(Ui.CurPopup<znUIPopupReward>());
        OpenWorkshop();
        Assert.True(Ui.CurPopup<znUIAdimin>());
        // F1 also closes the workshop when it is open.
        OpenWorkshop();
        Assert.True(Ui.CurPopup<znUIPopupReward>());
    }

    [Theory]
    [InlineData("100111", "3", 3)]
    [InlineData("100111", "-3", 0)]
    [InlineData("100111", "2.5", 0)]
    [InlineData("100111", "99999999999", 0)]
    [InlineData("abc", "3", 0)]
    [InlineData("7", "3", 0)]
    [InlineData("", "", 0)]
    public void Workshop_fields_accept_only_valid_numbers(string key, string count, int gold)
    {
        BecomeAdmin();
        OpenWorkshop();
        Write("InputFieldPackageReward", key);
        Write("InputFieldPackageRewardCount", count);
        var before = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold);
        Game.Press("GetPackageReward");
        // Only the first row pays. The others hold a negative count, a fraction, a number beyond
        // the range of int, a key that is no number, an unknown key and empty fields; each must
        // leave the gold as it was and throw nothing.
        Assert.Equal(before + gold, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold));
    }

    [Theory]
    [InlineData("101002", 101, 2, 0)]
    [InlineData("202003", 202, 3, 2)]
    [InlineData("401002", 401, 2, 1)]
    [InlineData("1e5", 0, 0, 0)]
    public void The_workshop_can_set_up_a_battle_in_any_sector(string sector, int stage, int step, int row)
    {
        BecomeAdmin();
        OpenWorkshop();
        // Emptied first, so that the zeros expected for bad input show that nothing was written.
        Player.battleInfo.Clear();
        Write("InputFieldBattle", sector);
        Game.Press("Battle");
        // The last three digits are the step and those before them the stage: 202003 is step 3 of
        // stage 202. The row is found from the stage, and 1e5 must not be read as 100000.
        Assert.Equal((stage, 0, step, row), (Player.battleInfo.bastionKey, Player.battleInfo.innerKey, Player.battleInfo.sector, Player.battleInfo.param));
        Assert.Equal(stage > 0, Ui.CurPanel<znUIBattleDeckPanel>() is not null);
    }

    [Fact]
    public void Only_admins_can_start_a_dungeon_step_that_is_not_open_yet()
    {
        BecomeAdmin();
        // The goods include the tickets.
        znAddminGetGoodsPacket.Request();
        // Both calls send the same request and only the flag changes between them, so the second
        // can fail for no other reason than the closed step.
        Assert.Equal(znResultCode.Success, Begin());
        znAccountManager.Instance.data!.admin = false;
        Assert.NotEqual(znResultCode.Success, Begin());

        static znResultCode Begin() => znLocalServer.Instance.Handle(() => znLocalServer.Instance.BattleStart(new() { info = new() { bastionKey = 202, param = 2, sector = 3 } }));
    }

    [Fact]
    public void The_workshop_can_win_any_battle()
    {
        BecomeAdmin();
        // A new player would lose it.
        Assert.True(Showcase.Fight(otherData.battleStageKey, 37));
        Do("BattleClear");
        // The win has to go through the running battle up to its reward popup, which may take some
        // seconds.
        Game.App.Run(() => Ui.CurPopup<znUIBattleReward>(), 20);
        Assert.Equal(37, Player.GetStageClearStep());
    }

    static void BecomeAdmin() => znAccountManager.Instance.data!.admin = true;

    void OpenWorkshop()
    {
        // Press and release each get a step of their own; otherwise the next call would not count
        // as a new press.
        Game.App.Input.PressKey(Keys.F1);
        Game.App.Step();
        Game.App.Input.ReleaseKey(Keys.F1);
        Game.App.Step();
    }

    void Do(string button)
    {
        // Gives what the last button started time to finish before the next key press.
        Game.Wait(0.5);
        OpenWorkshop();
        Game.Press($"UIAdimin/{button}");
        Ui.AllClosePopup();
    }

    /// <summary>
    /// Sets the value directly instead of typing it. The workshop must be open, since the field is
    /// looked up in the scene.
    /// </summary>
    void Write(string field, string text) => Game.App.Scene.Find(field)!.Get<TextField>()!.Value = text;
}
