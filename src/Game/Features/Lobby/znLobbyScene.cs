namespace Wardens.Game;

/// <summary>The lobby: its screen, and behind it the camp where the player's wardens pass the evening.</summary>
public sealed class znLobbyScene : znSceneBase
{
    /// <summary>More would hide the fire.</summary>
    const int MostCharacters = 8;

    /// <summary>Nothing stands before the lobby, and nobody leads the player.</summary>
    static readonly Func<bool> InLobby = static () => !Ui.IsPopupShow() && !znTutorialManager.Instance.isRun && Ui.CurPanel<znUILobby>() is not null;

    /// <summary>What opens by itself in the lobby, and when.</summary>
    static readonly (string Popup, Func<bool> IsDue)[] OfToday =
    [
        ("UIAttendance", () => !Player.isAttendance),
        ("UIAttendPassPopup", () => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Attendance_Pass) && Player.attendPassInfo.AvailableReward()),
        ("UI_ThreeDayPassPopup", znShopNoticeCheck.Check),
        ("UINoticePanel", () => znFBManager.Instance.login.connectInfo?.isNoticeExist() == true && !Player.isNoticeTodayDone && !znUINotice.isOpen),
    ];

    [Child] LobbyCamp Camp;

    /// <summary>Those whom the player chose for his profile, or else his first deck.</summary>
    public List<znCharacterInfo> GetLobbyCharacterList()
    {
        var profile = Player.profileLeaders;
        var isDeck = profile.HeadKey == 0 && profile.infoList.Count == 0;
        var keys = isDeck ? Player.GetBattleDeckInfo(0)?.deckList.Select(place => place.key) ?? [] : profile.infoList.Prepend(profile.HeadKey);
        return keys.Where(key => key > 0).Select(Player.GetCharacterInfo).OfType<znCharacterInfo>()
            .Where(info => info.data.characterType == znCharacterType.Player || info.isActive).ToList();
    }

    /// <summary>Fills the camp: after those whom the player chose come the captain's followers at his level, as far as there is room.</summary>
    public void SpawnCharacter()
    {
        var level = Player.pcInfo.level;
        var watch = Find<znDataInfoPlayerDeckGroup>(level)?.GetMemberList().Select(place => place.Member).Distinct() ?? [];
        Camp.Show([.. GetLobbyCharacterList().Concat(watch.Select(key => znGameUtil.CreateCharacterInfo(key, level, 0))).Take(MostCharacters)]);
    }

    /// <summary>Everybody puts on what he wears now.</summary>
    public void ResetSkinCharacter()
    {
        foreach (var guest in Camp.Guests) znGameUtil.SetCharacterSkin(guest.character.info, guest.character.figure);
    }

    public void RemoveDropItem(znLobbyDropItem item) => Camp.Node.Get<LobbyWaves>()?.RemoveDropItem(item);

    /// <summary>The chest shows how much of the toll has gathered.</summary>
    public void SetOfflineReward()
    {
        var most = Player.GetTimeRewardMaxTime();
        Camp.ShowToll(otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.TimeReward) && most > 0 ? (float)(Player.timeRewardTime / most) : null);
    }

    protected override void Started()
    {
        znPersonalShopManager.Instance.SetData();
        Ui.CreateSceneUI("UILobby");
        znRankingManager.Instance.ShowRewards();
        Ui.OpenReserved();
        SpawnCharacter();
        SetOfflineReward();
        znFBManager.Instance.community.SyncIngameMessage();
        znSoundManager.Instance.PlayBGM("LobbyBGM");
        znAddressables.CheckText();
        Run(C_Greet());
    }

    protected override void Update()
    {
        var input = App.Current.Input;
        if (!input.WasReleased || input.OverUi || !znGameCamera.camera) return;
        // Others may stand before him, who have nothing to say.
        var tapped = App.Current.Colliders.At(znGameCamera.camera.ToWorld(input.Position), "Character").Select(body => body.Node.Get<LobbyGuest>())
            .FirstOrDefault(guest => guest?.character.info.data.characterType == znCharacterType.WardenLeader);
        if (tapped is null) return;
        tapped.Speak();
        znSoundManager.Instance.Play("ButtonSound");
    }

    /// <summary>
    /// Who is here for the first time is asked for his name. All others find, one after the other, what the day has for them, as soon as they have come far
    /// enough in the game.
    /// </summary>
    static IEnumerator<Wait> C_Greet()
    {
        // While the documents were read, a message would have gone with the login scene.
        if (znLocalServer.Instance.isRestored) Ui.MessageBoxGameText("GT_DB_Restored");
        znLocalServer.Instance.isRestored = false;
        var guide = Player.guideQuestInfo;
        if (guide.key == otherData.guideQuestKey && !guide.tutorialDone)
        {
            yield return Wait.Until(InLobby);
            znTutorialManager.Instance.RunTutorial("Tutorial_BattleEnd");
            yield break;
        }
        if (otherDataList.GetContentsOpenInfo(znE_CONTENTS_OPEN_TYPE.Attendance) is { } opening) yield return Wait.Until(() => otherDataList.IsContentsOpen(opening));
        // Only then is it quiet: while the texts are on their way, something else may open.
        yield return Wait.Until(Doors.Newest());
        foreach (var (popup, isDue) in OfToday)
        {
            yield return Wait.For(C_Quiet());
            if (isDue()) Ui.CreatePopup(popup);
        }
    }

    /// <summary>Waits until nobody has anything more to say: after a reward comes the word of what it has opened.</summary>
    static IEnumerator<Wait> C_Quiet()
    {
        do
        {
            yield return Wait.Until(InLobby);
            yield return Wait.NextFrame;
        }
        while (!InLobby());
    }
}
