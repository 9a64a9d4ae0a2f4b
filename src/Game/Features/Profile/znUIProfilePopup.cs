namespace Wardens.Game;

/// <summary>The parts of the player's own profile that can change.</summary>
public enum znProfilePart { NickName, Portrait, Leaders, Introduce }

/// <summary>The player's own profile, with the ways to change it.</summary>
public sealed class znUIProfilePopup : znUIProfilePopup_Base
{
    [Child("BtnPortrait/Notify")] Node _notiPortrait;

    public override void SetData()
    {
        SetData(znProfilePart.NickName);
        SetLevel(Player.pcInfo.level);
        SetData(znProfilePart.Portrait);
        SetData(znProfilePart.Introduce);
        SetData(znProfilePart.Leaders);
        SetRanking(0);
        // Quests about portraits open the profile with the key 0, to lead on to them.
        if (GetMetaValue(znUIMetaType.key) == 0) Portrait();
    }

    /// <summary>Shows one part anew.</summary>
    public void SetData(znProfilePart part)
    {
        switch (part)
        {
            case znProfilePart.NickName: SetNickName(znAccountManager.Instance.nickName); break;
            case znProfilePart.Portrait: SetPortrait(Player.portraitId, Player.portraitFrameId); break;
            case znProfilePart.Leaders: SetLeaderList(); break;
            case znProfilePart.Introduce: SetIntroduce(Player.profileIntroduce); break;
        }
    }

    public override void SetPortrait(int portraitKey, int frameKey)
    {
        base.SetPortrait(portraitKey, frameKey);
        _notiPortrait.Active = znPortraitAlarmCheck.Check().attr != 0;
    }

    /// <summary>The captain counts with those who follow him, as he does in the line.</summary>
    protected override float PowerOf(znCharacterInfo leader) => leader.GetDeckCombat();

    /// <summary>Shows the characters chosen for the profile, or the line if there are none.</summary>
    void SetLeaderList()
    {
        var shown = Player.profileLeaders;
        var people = shown.infoList.Prepend(shown.HeadKey).Select(Player.GetCharacterInfo).OfType<znCharacterInfo>().ToList();
        if (people.Count == 0) people = [.. (Player.GetBattleDeckInfo()?.deckList ?? []).Select(place => Player.GetCharacterInfo(place.key)).OfType<znCharacterInfo>()];
        ShowLeaders(people, Player.GetCharacterInfo(shown.HeadKey)?.key ?? 0);
    }

    [Button("BtnPortrait")]
    void Portrait()
    {
        RulesHost.Now.ReportGuideQuest(znE_QUEST_TYPE.OpenUI, "Subquest_WardensStory", 1);
        if (Ui.CreatePopup("UIPortraitPopup") is not znUIPortraitPopup portraits) return;
        portraits.cb_Close = part =>
        {
            SetData(part);
            // A new portrait may make all wardens stronger.
            SetData(znProfilePart.Leaders);
        };
    }

    [Button("BtnChangeNickName")]
    void ChangeNickName() => Ui.CreatePopup("UINickName");

    [Button("BtnChangeLearders")]
    void ChangeLeaders()
    {
        if (Ui.CreatePopup("UIProfileLeaderPopup") is znUIProfileLeaderPopup leaders) leaders.cb_Close = SetData;
    }

    [Button("IntroduceBack")]
    void Introduce() => Ui.CreatePopup("UIIntroducePopup");

    [Button("BtnAddBuffInfo")]
    void AddBuffInfo() => Ui.CreatePopup("UIAddBuffPopup");
}
