using static Wardens.Game.znE_QUEST_TYPE;

namespace Wardens.Game;

/// <summary>Points at the button that leads one step closer to what the guide quest asks for, wherever the player is.</summary>
/// <remarks>It stands above all screens and follows its button, so that no list that fills its cells anew and no screen that closes takes it along.</remarks>
public sealed class znUIGuideArrow : Widget
{
    /// <summary>Seconds until it first looks where the player is, and between two looks.</summary>
    const float FirstCheckDelay = 0.1f, CheckInterval = 0.5f;

    /// <summary>
    /// From the middle of a button to the middle of the arrow: the button's name may stand between them. At a tab the arrow begins on its edge, for what lies
    /// beyond it is another button.
    /// </summary>
    const float ArrowDistance = 78, FromEdge = 14;

    [Child] Node GuideArrow, Look;

    Job _coObj;
    znDataInfoQuest? _quest;
    Node? _goTarget;

    /// <summary>What was on top when it last looked; what has opened since may cover the button.</summary>
    znUIPopup? _top;

    /// <summary>A button and the side from which the arrow points at it. Without a button the arrow stays as it is.</summary>
    readonly record struct Hint(Node? Button, bool IsDown, bool IsTab = false);

    /// <summary>The button that it points at; none while it has no advice.</summary>
    public Node? Target => _goTarget ? _goTarget : null;

    /// <summary>Begins to look, if the guide quest is one that it can help with.</summary>
    public void SetData()
    {
        if (_coObj.Running && _quest == Player.guideQuestInfo.data) return;
        EndGuideArrow();
        _quest = Player.guideQuestInfo.data;
        if (_quest is not null && Way(_quest) is { } way) _coObj = Run(C_Look(way));
    }

    public void EndGuideArrow()
    {
        _coObj.Stop();
        RecallGuideArrow();
    }

    protected override void Created() => GuideArrow.Active = false;

    protected override void Update()
    {
        GuideArrow.Active = _goTarget && _goTarget.ActiveInTree && Top == _top && !Ui.IsChatting();
        if (GuideArrow.Active) GuideArrow.WorldPosition = _goTarget!.WorldPosition;
    }

    static znUIPopup? Top => Ui.CurPopup<znUIPopup>();

    IEnumerator<Wait> C_Look(Func<Hint?> way)
    {
        yield return Wait.Seconds(FirstCheckDelay);
        while (true)
        {
            if (Player.guideQuestInfo.IsComplete() || way() is not { } hint) RecallGuideArrow();
            else if (hint.Button) Point(hint);
            yield return Wait.Seconds(CheckInterval);
        }
    }

    void Point(Hint hint)
    {
        (_goTarget, _top, GuideArrow.Angle) = (hint.Button, Top, hint.IsDown ? 180 : 0);
        Look.Rect!.Place = new(0, hint.IsTab ? -hint.Button!.Rect!.Size.Y / 2 - FromEdge : -ArrowDistance);
        Update();
    }

    void RecallGuideArrow()
    {
        _goTarget = null;
        GuideArrow.Active = false;
    }

    /// <summary>The way to where a quest is done: gives the first hint that fits where the player is now, if any. Null for quests without hints.</summary>
    static Func<Hint?>? Way(znDataInfoQuest quest) => (quest.type, quest.subType) switch
    {
        (Leader, "TotalLevel") => static () => Lobby("BtnWarden") ?? InWardenList() ?? Tab<znUIWardenPanel>((int)znWardenTab.StatInfo)
            ?? (PageOf<znUIWardenPanel, znUIWardenLeaderStatInfoView>() is { } stats ? stats.CheckLevel(false) ? PointDownAt(stats.Node.Find("BtnLevelup")) : default(Hint) : null),
        (Leader, "PotentialRoll") => static () => Lobby("BtnWarden") ?? InWardenList() ?? Tab<znUIWardenPanel>((int)znWardenTab.Potential)
            ?? (PageOf<znUIWardenPanel, znUIWardenLeaderPotentialInfoView>() is { } rolls && rolls.Tuto_IsAvailable() ? PointDownAt(rolls.Node.Find("BtnPotentialRoll")) : null),
        (Character, "TotalLevel") => static () => Lobby("BtnCharacter") ?? Tab<znUICharacterPanel>((int)znCharacterTab.Stat)
            ?? Page<znUICharacterPanel, znUILevelPanel>("BtnLevelUp"),
        (Character, "SkillLevel") => static () => Lobby("BtnCharacter") ?? Popup<znUIMainSkillDescUI>("BtnLevelup") ?? Tab<znUICharacterPanel>((int)znCharacterTab.Skill),
        (Item, "TypeLevel" or "TypeTotalLevel") => static () => Lobby("BtnCharacter") ?? Popup<znUIItemDescUI>("BtnLevelup") ?? Tab<znUICharacterPanel>((int)znCharacterTab.Item)
            ?? (PageOf<znUICharacterPanel, znUIItemPanel>() is { } items ? new Hint(items.listView.GetPossibleLevelUpItem(isInSight: true), IsDown: false) : null),
        (Item, "EquipItem") => static () => Lobby("BtnCharacter") ?? Tab<znUICharacterPanel>((int)znCharacterTab.Item)
            ?? (PageOf<znUICharacterPanel, znUIItemPanel>()?.listView.GetNextEquipButton() is { } way ? way.Name == "BtnAutoEquip" ? PointDownAt(way) : AtTab(way) : null),
        (Item, "CombineCount") => static () => Lobby("BtnCharacter") ?? Tab<znUICharacterPanel>((int)znCharacterTab.Item)
            ?? Page<znUICharacterPanel, znUIItemPanel>("BtnCombineAll"),
        (StageClear, _) => static () => Lobby("BtnMission") ?? Popup<znUIStagePopup>("BtnEnter")
            ?? (Panel<znUIWorldMap>()?.GetCurrentStageItem() is { } lamp ? PointDownAt(lamp.Node.Find("Sign")) : null),
        (DungionClear, "ClearCount") when Cells.TryEnum<znE_CONTENTS_TYPE>(quest.subType2, out var type) => () => Lobby("BtnDungeon")
            ?? (Panel<znUIL_ContentsPanel>()?.listView.GetItem(type) is { } door ? PointDownAt(door.Node.Find("BtnEnter")) : null),
        (DungionClear, "ClearCount") => static () => Lobby("BtnDungeon"),
        (Artifact, "Summon") => static () => Menu("BtnArtifact") ?? Button<znUIArtifactPanel>("BtnSummon"),
        (Artifact, "Levelup" or "TotalLevel") => static () => Menu("BtnArtifact") ?? Button<znUIArtifactPanel>("BtnLevelupAll"),
        (Artifact, _) => static () => Menu("BtnArtifact"),
        (Rune, "CombineCount") => static () => Menu("BtnRune"),
        (Rune, "Summon") => static () => Menu("BtnRune") ?? Tab<znUIWardenRuneLab>((int)znRuneLabTab.Summon, isDown: true)
            ?? Page<znUIWardenRuneLab, znUIRuneSummonView>("BtnSummon"),
        (ETC, "Get_Immediately_TimeReward") => static () => Popup<znUIOfflineRewardPopup>("BtnImmediately", isDown: false) ?? Popup<znUIImmediatelyTimeRewardPopup>("BtnFirstFree")
            ?? Lobby("BtnOffline", isDown: false) ?? default(Hint),
        (ETC, "AccountBuff_Active") => static () => Lobby("UIAccountBuffInfo", isDown: false) ?? default(Hint),
        _ => null,
    };

    static Hint PointDownAt(Node? button) => new(button, IsDown: true);

    static Hint AtTab(Node? tab, bool isDown = false) => new(tab, isDown, IsTab: true);

    /// <summary>The current panel, while nothing lies over it.</summary>
    static T? Panel<T>() where T : znUIPanel => Ui.IsPopupShow() ? null : Ui.CurPanel<T>();

    static Hint? Lobby(string button, bool isDown = true) => Button<znUILobby>(button, isDown);

    static Hint? Button<T>(string button, bool isDown = true) where T : znUIPanel => Panel<T>() is { } panel ? new(panel.Node.Find(button), isDown) : null;

    static Hint? Popup<T>(string button, bool isDown = true) where T : znUIPopup => Ui.CurPopup<T>() is { } popup ? new(popup.Node.Find(button), isDown) : null;

    /// <summary>An entry of the lobby's menu, and the way there.</summary>
    static Hint? Menu(string entry) => Popup<znUILobbyMenu>(entry) ?? Lobby("BtnMenu", isDown: false);

    /// <summary>The first warden in the drill places. His pages lead on.</summary>
    static Hint? InWardenList() => Button<znUIWardensListPanel>("UILeaderGridItem");

    /// <summary>A tab, while another one is chosen.</summary>
    static Hint? Tab<T>(int tab, bool isDown = false) where T : PagedPanel => Panel<T>() is { } panel && panel.tapIndex != tab ? AtTab(panel.ButtonOf(tab), isDown) : null;

    static TPage? PageOf<TPanel, TPage>() where TPanel : PagedPanel where TPage : znUITapPanel => Panel<TPanel>() is { } panel ? panel.GetPanel(panel.tapIndex) as TPage : null;

    static Hint? Page<TPanel, TPage>(string button) where TPanel : PagedPanel where TPage : znUITapPanel =>
        PageOf<TPanel, TPage>() is { } page ? PointDownAt(page.Node.Find(button)) : null;
}
