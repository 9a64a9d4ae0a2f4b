namespace Wardens.Game;

/// <summary>The lobby: its screen, and behind it the camp where the player's wardens pass the evening.</summary>
public sealed class znLobbyScene : znSceneBase
{
    /// <summary>More would hide the fire.</summary>
    const int MostCharacters = 8;

    /// <summary>Whether the lobby is open, without a popup or a tutorial.</summary>
    static readonly Func<bool> InLobby = static () => !Ui.IsPopupShow() && !znTutorialManager.Instance.isRun && Ui.CurPanel<znUILobby>() is not null;

    /// <summary>What opens by itself in the lobby, and when.</summary>
    static readonly (string Popup, Func<bool> IsDue)[] DailyPopups =
    [
        ("UIAttendance", () => !Player.isAttendance),
        ("UIAttendPassPopup", () => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Attendance_Pass) && Player.attendPassInfo.AvailableReward()),
        ("UI_ThreeDayPassPopup", znShopNoticeCheck.Check),
        ("UINoticePanel", () => znFBManager.Instance.login.connectInfo?.isNoticeExist() == true && !Player.isNoticeTodayDone && !znUINotice.isOpen),
    ];

    [Child] LobbyCamp Camp;

    /// <summary>The characters that the player chose for his profile, or else his first line.</summary>
    public List<znCharacterInfo> GetLobbyCharacterList()
    {
        var profile = Player.profileLeaders;
        var isDeck = profile.HeadKey == 0 && profile.infoList.Count == 0;
        var keys = isDeck ? Player.GetBattleDeckInfo(0)?.deckList.Select(place => place.key) ?? [] : profile.infoList.Prepend(profile.HeadKey);
        return keys.Where(key => key > 0).Select(Player.GetCharacterInfo).OfType<znCharacterInfo>()
            .Where(info => info.data.characterType == znCharacterType.Player || info.isActive).ToList();
    }

    /// <summary>Fills the camp: after the wardens that the player chose come the captain's followers at his level, as far as there is room.</summary>
    public void SpawnCharacter()
    {
        var level = Player.pcInfo.level;
        var watch = Find<znDataInfoPlayerDeckGroup>(level)?.GetMemberList().Select(place => place.Member).Distinct() ?? [];
        Camp.Show([.. GetLobbyCharacterList().Concat(watch.Select(key => znGameUtil.CreateCharacterInfo(key, level, 0))).Take(MostCharacters)]);
    }

    /// <summary>Draws all wardens in the coats that they wear now.</summary>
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
        // Followers have nothing to say, and may stand in front of a warden.
        var tapped = App.Current.Colliders.At(znGameCamera.camera.ToWorld(input.Position), "Character").Select(body => body.Node.Get<LobbyGuest>())
            .FirstOrDefault(guest => guest?.character.info.data.characterType == znCharacterType.WardenLeader);
        if (tapped is null) return;
        tapped.Speak();
        znSoundManager.Instance.Play("ButtonSound");
    }

    /// <summary>Asks a new player for his name. Shows all others the popups of the day, one after the other, once they have come far enough in the game.</summary>
    static IEnumerator<Wait> C_Greet()
    {
        // Shown only now: while the documents were read, it would have closed with the login scene.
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
        // Wait for the texts first, because other popups may open meanwhile.
        yield return Wait.Until(LobbyButtons.LoadNews());
        foreach (var (popup, isDue) in DailyPopups)
        {
            yield return Wait.For(C_Quiet());
            if (isDue()) Ui.CreatePopup(popup);
        }
    }

    /// <summary>Waits until no further popup follows: a reward is often followed by the news of what it has opened.</summary>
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
