/*
 * Plays the game through its screens in two runs that share one folder, and compares what the
 * lobby shows at the end of the first with what it shows in the second. The first run accepts the
 * policies, signs in as a guest, takes the first lessons, changes settings and raises a warden's
 * level. The first TestGame must be disposed before the second one opens the folder. Both runs
 * must end without a logged line.
 */
namespace Wardens.Game.Tests;

/// <summary>A first evening from the title to a stronger captain, and the next one, on which nothing is lost.</summary>
public sealed class EveningTests : FolderTest
{
    [Fact]
    public void The_progress_of_a_first_evening_is_unchanged_on_the_next_one()
    {
        // Declared outside the block, because it has to outlive the first game.
        State left;
        using (var game = new TestGame(Folder, isNew: true))
        {
            game.Await("BtnStart");
            game.Press("tg_Policy");
            game.Press("tg_Privacy");
            game.Press("BtnStart");
            game.Await("BtnGuest");
            game.Press("BtnGuest");

            game.Await("BtnTutoSkip");
            game.Press("BtnTutoSkip");
            game.Await("BtnOK_Tutorial");
            game.Press("InputField");
            game.App.Input.Type("Wick");
            game.Press("BtnOK_Tutorial");
            // Runs the game until the tutorial reports that it has finished, however long that
            // takes.
            game.App.Run(() => !znTutorialManager.Instance.isRun);
            Assert.Equal("Wick", game.TextOf("txtUserName"));

            // Remembered to show that taking the reward moves the guide on to another quest.
            var quest = game.TextOf("GuideQuestInfo/Title");
            new Pupil(game).Follow("Tutorial_GuideReward");
            game.Await("UIPopupReward/BtnGet");
            game.Press("UIPopupReward/BtnGet");
            Assert.NotEqual(quest, game.TextOf("GuideQuestInfo/Title"));
            // Something new opens with it.
            game.Await("BtnExit");
            game.Press("BtnExit");

            RingTheBell(game);

            game.Press("BtnMenu");
            game.Press("BtnSetting");
            game.Press("BtnGame");
            game.Press("ToggleMuteBgm");
            game.Choose("BtnRadioFrameRate", 0);
            game.Back();
            Assert.False(Ui.IsPopupShow());
            // Settings are stored under the MD5 of their name, so the plain name would not be the
            // stored key. New Preferences are read from the folder, which shows that the setting
            // was written there.
            Assert.True(new Preferences(new Files(Folder)).Has(znSecurePrefs.EncodeMD5("MuteBGM")));

            game.Press("BtnCharacter");
            game.Press("BtnLevelUp");
            Assert.Equal("Lv. 2", game.TextOf("LevelInfo/Level"));
            game.Await("UITotalCombatMessage");
            // One level is all that can be had here: the button is off afterwards.
            Assert.False(game.App.Scene.Find("BtnLevelUp")!.Get<Button>()!.Interactable);

            game.Back();
            Assert.True(Ui.CurPanel<znUILobby>());
            game.Wait(1);
            left = See(game);
            // Back in the lobby asks before it quits. Cancel is tried first, so the second
            // question shows that the game went on.
            game.Back();
            Assert.Equal(znGameText.GetText("GT_GameQuit"), game.Box);
            game.Press("BTN_Cancel");
            game.Back();
            game.Press("BTN_OK");
            Assert.True(game.App.IsEnding);
            Assert.Equal([], game.Lines);
        }

        using var next = new TestGame(Folder, isNew: true);
        next.Await("BtnStart");
        // Neither the policies nor the guest button is needed again: the start button leads to the
        // lobby.
        Assert.Null(next.App.Scene.Find("tg_Policy"));
        next.Press("BtnStart");
        next.App.Run(() => Ui.CurPanel<znUILobby>());
        next.Wait(2);
        // The second run is compared after two seconds in the lobby, with all values in one
        // assert.
        Assert.Equal(left, See(next));
        Assert.False(znTutorialManager.Instance.isRun);
        Assert.Equal([], next.Lines);
    }

    /// <summary>Follows the lesson of the bell: the same wardens answer it for every player, those who come again leave stones, and then two of them join the line.</summary>
    static void RingTheBell(TestGame game)
    {
        var pupil = new Pupil(game);
        // Follow returns the names of the buttons that the lesson had pressed, so the path itself
        // is checked too.
        Assert.Equal("BtnShop BtnGachaBatch BtnGachaStart BtnExit", pupil.Follow("Tutorial_GachaCharacter"));
        Assert.Equal(0, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.MemberTicket));
        Assert.Equal([10210001, 10210003, 10210004], Player.leaderInfolist.Where(leader => leader.isActive).Select(leader => leader.key).Order());
        // Wardens that were drawn more than once are counted here as stones, seven in all.
        Assert.Equal(7, Player.goodsInfo.leaderStone.infoList.Sum(stone => stone.count));

        var quest = game.TextOf("GuideQuestInfo/Title");
        Assert.Equal("BtnGet", pupil.Follow("Tutorial_GuideReward"));
        game.Await("UIPopupReward/BtnGet");
        game.Press("UIPopupReward/BtnGet");
        Assert.NotEqual(quest, game.TextOf("GuideQuestInfo/Title"));
        pupil.Follow("Tutorial_InsertDeck");
        Assert.Equal(2, Player.GetBattleDeckInfo()!.count);
        // The caller goes on from the lobby, so the lesson must end there.
        game.Press("BtnLobby");
        game.Wait(1);
    }

    /// <summary>What the player sees of himself in the lobby, and what he has set.</summary>
    static State See(TestGame game) => new(
        game.TextOf("txtUserName"), game.TextOf("PCLevel"), game.TextOf("Goods_1/Value"), game.TextOf("Goods_2/Value"),
        game.TextOf("GuideQuestInfo/Title"), game.TextOf("GuideQuestInfo/Desc"),
        Player.leaderInfolist.Count(leader => leader.isActive), game.App.Scene.Find("Camp")!.Get<LobbyCamp>()!.Guests.Count,
            znSoundManager.Instance.muteBGM, game.App.Clock.TargetRate);

    /// <summary>
    /// Records compare by value, field by field. A list added here would be compared by reference
    /// and would differ between the runs.
    /// </summary>
    sealed record State(string Name, string Level, string Gold, string Crystals, string Quest, string Progress, int Wardens, int Watch, bool IsMute, int Rate);
}
