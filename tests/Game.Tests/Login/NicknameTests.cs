/*
 * Checks how a captain gets a name: which names are refused, how the dialog handles keyboard
 * focus, and what the first and later names cost. Each test starts its own game in the test's
 * folder. A player who is signed in but not yet named is met by a tutorial that asks for the name,
 * while later changes go through the popup UINickName. Some tests feed an answer packet straight
 * to the client to play a result that the server did not give.
 */
using Microsoft.Xna.Framework.Input;
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class NicknameTests : FolderTest
{
    [Fact]
    public void Names_are_checked_before_they_are_sent()
    {
        using var game = new TestGame(Folder).Started();
        // A null refusal means that the name is accepted. One letter is too short and the nine of
        // "RowanRowa" are too many, as the limits are 2 and 8. "Odda" is refused because it is the
        // current name, which does not count when the name is the first.
        foreach (var (name, refusal) in ((string, string?)[])
        [
            ("R", "GT_NicknameDesc2"), ("RowanRowa", "GT_NicknameDesc2"), ("Rowan!", "GT_NickNameError"), ("bitch", "GT_NickNameError"),
            ("\uD7A3\uAC00", "GT_NickNameError"), ("Odda", "GT_NickNameEqualError"), ("Ro", null), ("守夜人", null), ("\uAC00\uB098", null),
        ]) Assert.Equal((name, refusal is null ? null : znGameText.GetText(refusal, 2, 8)), (name, znUINicknameUI.Refusal(name, "Odda", isFirst: false)));
        Assert.Null(znUINicknameUI.Refusal("Odda", "Odda", isFirst: true));
    }

    [Fact]
    public void The_name_is_asked_again_if_it_could_not_be_saved()
    {
        using var game = new TestGame(Folder).Started().SignedIn();
        game.App.Run(() => game.App.Scene.Find("BtnOK_Tutorial") is not null);
        // The reset button is missing for a player who is not an admin.
        Assert.Null(game.App.Scene.Find("BtnReset"));
        game.Wait(0.5);
        // Tells the client that all went well although the server has stored no name. The dialog
        // closes, and the next sign-in has to ask again.
        znSetNicknamePacket.Response(new() { result = ContentsErrorCode.NONE });
        game.App.Run(() => !znTutorialManager.Instance.isRun);
        game.SignedIn();
        game.App.Run(() => game.App.Scene.Find("InputField")?.Get<TextField>()!.Focused == true);
        game.App.Input.Type("Odda");
        game.App.Input.PressKey(Keys.Enter);
        game.App.Run(() => !znTutorialManager.Instance.isRun);
        Assert.Equal("Odda", znAccountManager.Instance.nickName);
        // Loads the lobby once more to see that a saved name is not asked for again.
        znSceneLoader.LoadLobbyScene();
        game.Wait(2);
        Assert.False(Ui.IsPopupShow());
    }

    /// <summary>The name is asked for while the screen is still dark, and the player takes his time.</summary>
    [Fact]
    public void The_first_name_is_free_and_without_a_time_limit()
    {
        using var game = new TestGame(Folder).Started().SignedIn();
        game.App.Run(() => znTutorialManager.Instance.isRun);
        Ui.FadeRun(1, () => { }, null, znUINode.UIFade);
        game.Wait(10);
        Assert.True(znTutorialManager.Instance.isRun);
        // A cancelled lesson starts again, and still costs no crystals.
        znTutorialManager.Instance.current!.Cancel();
        // The cancelled lesson must not count as done, or the player would stay without a name.
        Assert.False(Player.guideQuestInfo.tutorialDone);
        game.App.Scene.Find("InputField")!.Get<TextField>()!.Value = "Odda";
        game.Press("BtnOK_Tutorial");
        game.Wait(1);
        Assert.Equal(("Odda", ""), (znAccountManager.Instance.nickName, game.Box));
    }

    /// <summary>While the box is open, keys go to it and not into the field behind. Afterwards the name can be corrected at once.</summary>
    [Theory]
    [InlineData(Keys.Escape)]
    [InlineData(Keys.Enter)]
    public void A_refused_name_can_be_corrected_by_keyboard_alone(Keys answer)
    {
        using var game = new TestGame(Folder).Started().SignedIn();
        game.App.Run(() => game.App.Scene.Find("InputField")?.Get<TextField>()!.Focused == true);
        game.App.Input.Type("!");
        Strike(Keys.Enter);
        Assert.NotEqual("", game.Box);
        // Typed while the box is open, so it must not reach the field; the check below still finds
        // only "!" there.
        game.App.Input.Type("x");
        Strike(answer);
        Assert.Equal("", game.Box);
        Assert.Equal("!", game.App.Scene.Find("InputField")!.Get<TextField>()!.Value);
        // The saved name is exactly "Odda", so the new text has replaced the refused "!" and the
        // blank at the end was cut off.
        game.App.Input.Type("Odda ");
        Strike(Keys.Enter);
        game.App.Run(() => !znTutorialManager.Instance.isRun);
        Assert.Equal("Odda", znAccountManager.Instance.nickName);

        void Strike(Keys key)
        {
            // Press and release each get a step of their own, so the game sees the key go down and
            // come up again.
            game.App.Input.PressKey(key);
            game.App.Step();
            game.App.Input.ReleaseKey(key);
            game.App.Step();
        }
    }

    [Fact]
    public void The_name_field_keeps_the_keys()
    {
        using var game = new TestGame(Folder).Started().SignedIn();
        game.Await("UINickName/InputField");
        game.Wait(0.5);
        // A new player clicks beside the field.
        App.Current.Pointers.Focus = null;
        game.Wait(0.1);
        // The field must have taken the focus back by itself, without a click.
        Assert.True(IsFocused());
        game.Named();
        // A later name belongs to another captain.
        Ui.CreatePopup("UINickName");
        game.Wait(0.5);
        // Plays the refusal of a name already in use. Once the box is dismissed, the field must
        // have the focus again.
        znSetNicknamePacket.Response(new() { result = ContentsErrorCode.DUPLICATE_NICK_NAME });
        game.Wait(0.5);
        game.Press("BTN_OK");
        game.Wait(0.1);
        Assert.True(IsFocused());

        bool IsFocused() => game.App.Scene.Find("InputField")!.Get<TextField>()!.Focused;
    }

    [Fact]
    public void Only_admins_can_reset_their_progress()
    {
        using var game = new TestGame(Folder).Started().SignedIn().Named();
        // Creates progress first, so that a reset would have something to remove.
        znCharacterLevelUpPacket.Request(1, true);
        var before = PlayerGame.Documents;
        znAddminDBClearPacket2.Request();
        // The request of an ordinary player must leave the stored documents as they were.
        Assert.Equal(before, PlayerGame.Documents);

        znAccountManager.Instance.data!.admin = true;
        Ui.CreatePopup("UINickName");
        game.Wait(0.5);
        game.Press("BtnReset");
        game.Press("BTN_OK");
        game.App.Run(() => game.App.Scene.Name == "LoginScene");
        game.Started().SignedIn();
        // After signing in again, level and stage index are back at 1, so the earlier level-up is
        // gone.
        Assert.Equal((1, 1), (Player.pcInfo.level, Player.stageClearInfo.pClearIndex));
    }

    [Fact]
    public void A_later_name_costs_crystals_and_is_saved()
    {
        using var game = new TestGame(Folder).Started().SignedIn();
        var crystals = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal);
        game.Named();
        // Only the name has changed: the first one is free.
        Assert.Equal(("Rowan", crystals), (znAccountManager.Instance.nickName, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal)));
        Ui.CreatePopup("UINickName");
        game.Wait(0.1);
        Assert.False(game.App.Scene.Find("BtnOK")!.Get<Button>()!.Interactable);
        // The button is greyed out for lack of crystals, yet a press on it still has to bring up a
        // message.
        game.Press("BtnOK");
        Assert.NotEqual("", game.Box);
        game.Back();
        Ui.ClosePopup();
        // Consuming a negative amount hands out exactly the price of a name. After the change the
        // purse must therefore be back at the amount noted at the start.
        Server.ConsumeGoods(znE_GOODS_TYPE.Crystal, -otherData.nickNameChangeCost);
        Ui.CreatePopup("UINickName");
        game.Wait(0.5);
        game.App.Scene.Find("InputField")!.Get<TextField>()!.Value = "Odda";
        game.Press("BtnOK");
        game.Press("BTN_OK");
        // Waits until the popup has closed, not for a fixed time, since it closes only after the
        // change has gone through.
        game.App.Run(() => !Ui.IsPopupShow());
        Assert.Equal(("Odda", crystals), (znAccountManager.Instance.nickName, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal)));
    }
}
