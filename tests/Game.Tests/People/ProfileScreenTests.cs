/*
 * Drives the profile popups through the scene, for the player's own profile and for profiles that
 * arrive in server answers. The first test edits name, introduction, portrait and wardens by
 * button presses, signs in again and compares. The other two hand a made-up packet straight to
 * znGetUserInfoPacket.Response and read the popup it opens. Each popup is closed with Back before
 * the next one is awaited.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>The player's profile and the profiles of others.</summary>
public sealed class ProfileScreenTests : GameTest
{
    [Fact]
    public void Profile_changes_are_saved()
    {
        // The tags count as plain letters: 24 characters before the foxes and 4 foxes make 28,
        // while the string's Length is 32, as each fox takes two chars.
        const string words = "The <b>last</b> lamp is 🦊🦊🦊🦊";
        Game.SignedIn().Named();
        Server.ProcessRewards([Crystals(5000), Warden(10210001), Warden(10210021)]);
        Ui.AllClosePopup();
        Game.Press("PCIcon");
        // Without chosen wardens the profile shows the line.
        Assert.Equal(znGameText.GetCommaString(Math.Truncate(Player.GetBattleDeckInfo()!.GetTotalCombat())), Game.TextOf("TextCombatValue"));

        Game.Press("BtnChangeNickName");
        Write("Rowan77");
        Game.Press("BtnOK");
        Game.Press("UIMessageBox/BTN_OK");
        // The new name shows only after the request is answered, so the game runs until the text
        // has changed.
        Game.App.Run(() => Game.TextOf("TextNickName") == "Rowan77");

        Game.Press("IntroduceBack");
        // An emoji counts as one letter, which makes 28.
        Write(words);
        Game.Press("UIIntroducePopup/BtnOK");
        Assert.False(Game.App.Scene.Find("UIProfilePopup")!.Find("txtIntroduceLabel")!.Active);

        // Orrek's portrait can be taken since he joined, and has a red dot.
        Assert.True(Game.App.Scene.Find("BtnPortrait")!.Find("Notify")!.Active);
        Game.Press("BtnPortrait");
        // The item with index 21 stands for portrait 22, which is the id checked after the new
        // sign-in.
        Game.Press("UIPortraitItem21");
        Game.Press("BtnActive");
        Game.Press("InfoView/BtnSelect");
        Assert.False(Game.App.Scene.Find("InfoView")!.Find("BtnSelect")!.Get<Button>()!.Interactable);
        Game.Back();

        // BtnSelect is pressed for item 1 and BtnHead for item 2. Afterwards HeadKey must be set
        // while the list holds a single entry.
        Game.Press("BtnChangeLearders");
        Game.Press("ListView/UIProfileLeaderPopupItem1");
        Game.Press("UIProfileLeaderPopup/BtnSelect");
        Game.Press("ListView/UIProfileLeaderPopupItem2");
        Game.Press("BtnHead");
        Game.Back();
        Assert.Equal([], Game.Lines);

        // The list is joined to text here because the second sign-in loads the player anew, and
        // the two states are then compared by value.
        var shown = (Player.profileLeaders.HeadKey, string.Join(',', Player.profileLeaders.infoList));
        Assert.NotEqual(0, shown.HeadKey);
        Assert.Single(Player.profileLeaders.infoList);
        // Going back to the login scene and signing in again makes the checks below read what was
        // saved, not what the popups left in memory.
        znSceneLoader.LoadLoginScene();
        Game.App.Run(() => znGlobalObject.isLoadComplete);
        Game.SignedIn();
        Assert.Equal(("Rowan77", words, 22), (znAccountManager.Instance.nickName, Player.profileIntroduce, Player.portraitId));
        Assert.Equal(shown, (Player.profileLeaders.HeadKey, string.Join(',', Player.profileLeaders.infoList)));
    }

    [Fact]
    public void Invalid_profiles_of_others_are_shown_as_far_as_possible()
    {
        Game.SignedIn().Named();
        // The profiles get worse in different ways: no deck, a null deck with extreme numbers and
        // markup in the name, and a deck of 102 entries with a null, key 77 and a hundred equal
        // wardens.
        UserInfoPacket[] profiles =
        [
            new() { deckDic = null },
            new() { nick = "<size=900>", selfIntroduce = new string('x', 10_000), portraitID = 999, portraitFrameID = -4,
                accountLevel = int.MaxValue, deckDic = new() { [0] = null } },
            new() { nick = "Rowan77", deckDic = new() { [0] = [null!, new() { key = 77 },
                .. Enumerable.Repeat(new DeckCharacterPacket { key = 10210001, level = int.MaxValue, reinforce = 3 }, 100)] } },
        ];
        foreach (var profile in profiles)
        {
            znGetUserInfoPacket.Response(new() { info = profile, result = ContentsErrorCode.SUCCESS });
            Game.Await("UIUserProfilePopup");
            Game.Wait(0.5);
            // Only the third profile has a deck to draw. Of its 102 entries 7 items are visible,
            // and the first two profiles show none.
            Assert.Equal(profile == profiles[2] ? 7 : 0, Game.App.Scene.Find("LeaderList")!.GetAll<znUIProfileLeaderItem>().Count(item => item.Node.ActiveInTree));
            Game.Back();
        }
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void The_players_own_skills_do_not_change_the_power_of_others()
    {
        // The skill is given to the player between two views of the same foreign deck, so a
        // different power text would mean that his own skills leak into the sum.
        const int NightDrill = 2100005;
        Game.SignedIn().Named();
        var before = Power();
        Give(znRewardType.Skill, NightDrill);
        Assert.Equal(before, Power());

        string Power()
        {
            var deck = new UserInfoPacket { nick = "Ann", deckDic = new() { [0] = [new() { key = 10110001, level = 20 }, new() { key = 10210001, level = 20, reinforce = 3 }] } };
            znGetUserInfoPacket.Response(new() { info = deck, result = ContentsErrorCode.SUCCESS });
            Game.Await("UIUserProfilePopup");
            Game.Wait(0.5);
            var power = Game.TextOf("UIUserProfilePopup/TextCombatValue");
            Game.Back();
            return power;
        }
    }

    static znRewardInfoParam Crystals(int count) => Reward(znRewardType.Goods, (int)znE_GOODS_TYPE.Crystal, count);

    static znRewardInfoParam Warden(int key) => Reward(znRewardType.Leader, key);

    /// <summary>
    /// Sets the value of the field directly, without key presses. The popup with the field must
    /// already be open, as a missing node ends in a null reference.
    /// </summary>
    void Write(string text) => Game.App.Scene.Find("InputField")!.Get<TextField>()!.Value = text;
}
