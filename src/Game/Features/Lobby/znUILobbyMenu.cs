using static Wardens.Game.znE_CONTENTS_OPEN_TYPE;

namespace Wardens.Game;

/// <summary>The menu of the lobby: all that has no button of its own there. A click beside it closes it.</summary>
public sealed class znUILobbyMenu : znUIPopup
{
    readonly znUIAlarmList<znMenuAlarmType> _redDot = new(znMenuAlarmCheck.Check);

    [field: Child("BtnRelation")] public Node goRelation { get; }

    public override void SetData()
    {
        _redDot.UpdateAlarm(0.3f);
        LobbyButtons.Lock(Node, ("BtnCollection", Collection), ("BtnRune", RuneLab), ("BtnSubQuest", SubQuest), ("BtnRequestBoard", Request),
            ("BtnArtifact", Artifact), ("BtnRelation", Relation));
    }

    protected override void Created() => _redDot.AddAlarms(Node,
        ("BtnCollection", znMenuAlarmType.Collect), ("BtnRelation", znMenuAlarmType.Relation), ("BtnAttendance", znMenuAlarmType.Attendance),
        ("BtnSubQuest", znMenuAlarmType.SubQuest), ("BtnRequestBoard", znMenuAlarmType.Request), ("BtnArtifact", znMenuAlarmType.Artifact));

    [Button("BtnSetting")]
    void Setting() => ShowPopup("UISettingPanel");

    [Button("BtnAddBuffInfo")]
    void AddBuffInfo() => ShowPopup("UIAddBuffPopup");

    [Button("BtnAttendance")]
    void Attendance() => ShowPopup("UIAttendance");

    [Button("BtnUserRanking")]
    void UserRanking() => ShowPopup("UIUserRanking");

    // The menu stays open until the texts have arrived. If the player closes it meanwhile, the notice does not open.
    [Button("BtnNotice")]
    void Notice() => LobbyButtons.OpenAfterNews(() =>
    {
        if (Node.Active) ShowPopup("UINoticePanel");
    });

    [Button("BtnCollection")]
    void ShowCollection() => Panel("UIL_CollectPanel", Collection, "Collection");

    [Button("BtnRelation")]
    void ShowRelation() => Panel("UIRelationPanel", Relation, "Library_Relation");

    [Button("BtnSubQuest")]
    void ShowSubQuest() => Panel("UISubQuestPanel", SubQuest);

    [Button("BtnRune")]
    void ShowRune() => Panel("UIL_WardenRuneLab", RuneLab);

    [Button("BtnArtifact")]
    void ShowArtifact() => Panel("UI_ArtifactPanel", Artifact);

    [Button("BtnRequestBoard")]
    void ShowRequestBoard()
    {
        if (otherDataList.IsContentsOpen(Request)) ShowPanel("UIRequestBoardPanel");
    }

    /// <param name="seen">The name under which quests count a visit to the panel.</param>
    void Panel(string name, znE_CONTENTS_OPEN_TYPE needed, string? seen = null)
    {
        if (!otherDataList.ContentsCheckAndMessage(needed)) return;
        ShowPanel(name);
        if (seen is not null) RulesHost.Now.ReportGuideQuest(znE_QUEST_TYPE.OpenUI, seen, 1);
    }

    void ShowPanel(string name)
    {
        Ui.CreatePanel(name);
        Close();
    }

    void ShowPopup(string name)
    {
        Close();
        Ui.CreatePopup(name);
    }
}
