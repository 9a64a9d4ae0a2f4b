/*
 * Shows the artifacts by grade together with the kiln that makes them. The panel's SetData
 * refreshes both halves; in the list, every change of grade goes through Select, which rebuilds
 * the cells and the keys for raising all at once. Each cell decides from level and copies whether
 * to offer a level-up or, at the highest level, an exchange. Grades count from 1, tabs from 0.
 */
namespace Wardens.Game;

/// <summary>The kiln, and the artifacts that came out of it.</summary>
public sealed class znUIArtifactPanel : znUIPanelHaveTitleBar
{
    [Child] znUIArtifactListView ArtifactListInfo;
    [Child] znUIArtifactGachaView ArtifactSummonInfo;

    protected override void Opened() => ArtifactListInfo.Begin();

    public override void SetData()
    {
        ArtifactListInfo.SetData();
        ArtifactSummonInfo.SetData();
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.Artifact);
    }
}

/// <summary>The artifacts of a grade, and how far those of the kiln's present level have been raised.</summary>
public sealed class znUIArtifactListView : Widget
{
    [Child] znUIListView<znUIArtifactListItem> List;
    [Child] znUITabButtons BtnTap;
    [Child] Image IconPrevGrade, IconNextGrade;
    [Child] Node NextGradeBack, BtnLevelupAll;
    [Child] Bar SliderExp;
    [Child] Text txtExp;

    /// <summary>
    /// Survives a refresh, so SetData shows the same grade again; Begin only sets it and draws
    /// nothing.
    /// </summary>
    int _selectGrade = 1;

    /// <summary>
    /// The keys LevelupAll sends, worked out anew by Select for the chosen grade.
    /// </summary>
    public List<int> availableLevelupList { get; private set; } = [];

    /// <summary>Begins at the grade that the kiln gives now.</summary>
    public void Begin() => _selectGrade = Player.artifactInfo.level;

    public void SetData()
    {
        var (level, total, current) = (Player.artifactInfo.level, Player.artifactTotalExp, Player.artifactCurrentExp);
        // The cast avoids integer division: 30 of 120 gives 0.25, not 0. A total of 0 leaves the
        // bar empty instead of dividing by it.
        SliderExp.Value = total > 0 ? current / (float)total : 0;
        txtExp.Value = $"{current}/{total}";
        // Hidden at the kiln's top level and also when the level has no entry; the next icon is
        // then not loaded.
        NextGradeBack.Active = otherDataList.GetArtifactGachaLevelData(level) is { isMax: false };
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(level), IconPrevGrade);
        if (NextGradeBack.Active) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(level + 1), IconNextGrade);
        foreach (var (i, tab) in BtnTap.tabs.Index()) tab.ShowDotIf(znArtifactNoticeCheck.Check(i + 1));
        Select(_selectGrade);
    }

    public override void Event_Click(string name)
    {
        // Names that belong to no tab give a negative index and go to the base class.
        if (BtnTap.IndexOf(name) is >= 0 and var tab) Select(tab + 1);
        else base.Event_Click(name);
    }

    protected override void Created()
    {
        BtnTap.EventBind(this);
        // Every tab needs a child IconGrade with an Image; without it this throws.
        foreach (var (i, tab) in BtnTap.tabs.Index()) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(i + 1), tab.Node.Find("IconGrade")!.Get<Image>()!);
    }

    void Select(int grade)
    {
        _selectGrade = grade;
        BtnTap.Select(grade - 1);
        availableLevelupList = znGameUtil.GetAvailableArtifactLevelupList(Player.artifactInfo.infoList, grade);
        BtnLevelupAll.Active = availableLevelupList.Count > 0;
        // Owned artifacts come first because false sorts before true, then by key: keys 5 (level
        // 0), 7 (level 2) and 9 (level 1) appear as 7, 9, 5. An artifact without a row has no
        // grade and drops out.
        List.Fill([.. Player.artifactInfo.infoList.Where(artifact => Find<znDataInfoArtifact>(artifact.key)?.grade == _selectGrade)
            .OrderBy(artifact => artifact.level < 1).ThenBy(artifact => artifact.key)],
            (cell, artifact) => cell.SetData(artifact));
    }

    [Button("BtnLevelupAll")]
    void LevelupAll()
    {
        // The content check runs first, so its message can appear even when nothing can be raised.
        if (otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.Artifact_Levelup) && availableLevelupList.Count > 0)
            znArtifactLevelupAllPacket.Request(availableLevelupList);
    }
}

/// <summary>An artifact: what it gives now and at its next level, and the copies and the luck that this takes.</summary>
public sealed class znUIArtifactListItem : Widget
{
    [Child] Image IconGradeBack, Icon;
    [Child] Text txtLevel, txtRate, txtCost, txtExchangeCount, ArtifactName;
    [Child] znUIStatItem CollectBuffValue;
    [Child] Button BtnLevelup, BtnExchange;
    [Child] Node LockInfo;

    znArtifactInfoParam _info = new();

    static int Highest => otherData.artifactMaxLevel;

    /// <summary>The copies that its next level takes.</summary>
    int Cost => Find<znDataInfoArtifactLevelInfo>(_info.level)?.cost ?? 0;

    public void SetData(znArtifactInfoParam artifact)
    {
        _info = artifact;
        if (Need<znDataInfoArtifact>(artifact.key) is not { } row) return;
        // The row of the present level holds the cost and rate of the step to the next one.
        var (canRise, step) = (artifact.level < Highest, Need<znDataInfoArtifactLevelInfo>(artifact.level));
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeBG(row.grade), IconGradeBack);
        znAddressables.LoadImage("ItemIcon", row.icon, Icon);
        txtLevel.Value = $"Lv.{artifact.level}";
        // At most two decimals, so 12.5 becomes "12.5%" and 30 becomes "30%".
        txtRate.Value = canRise ? znGameText.GetText("GT_Success_Rate", $"{(step?.rate ?? 0).ToString("0.##", System.Globalization.CultureInfo.InvariantCulture)}%") : "-";
        txtCost.Value = $"{artifact.count}/{step?.cost}";
        txtExchangeCount.Value = $"{artifact.count}";
        ArtifactName.Value = row.GetName();
        SetBuff(row, canRise);
        (BtnLevelup.Node.Active, BtnExchange.Node.Active, LockInfo.Active) = (canRise, !canRise, artifact.level == 0);
        // Only the look changes here; Levelup tells the player which of the two conditions is
        // missing.
        BtnLevelup.LooksDisabled = artifact.level < 1 || artifact.count < Cost;
        BtnExchange.Interactable = artifact.count > 0;
    }

    void SetBuff(znDataInfoArtifact row, bool canRise)
    {
        if (Need<znDataInfoAddBuff>(row.collectBuff) is not { } buff) return;
        // An artifact not yet owned shows the buff of level 1, and that of level 2 as its next.
        var level = Math.Max(_info.level, 1);
        var (now, next) = (new List<string>(), new List<string>());
        buff.GetDesc(level, now);
        if (canRise) buff.GetValueText(level + 1, next);
        // Only the first line of each list is shown; at the highest level the second value is
        // null.
        CollectBuffValue.SetData(now.FirstOrDefault() ?? "", next.FirstOrDefault());
    }

    [Button("BtnLevelup")]
    void Levelup()
    {
        // Checks run from the general to the particular, and only the first that fails is
        // reported. With a cost of 5 and 3 copies, the message is built from those two numbers.
        if (!otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.Artifact_Levelup) || _info.level >= Highest) return;
        if (_info.level < 1) znGameMessageManager.Instance.SetGameText("GT_Not_Have");
        else if (_info.count < Cost) znGameMessageManager.Instance.SetText(znGameUtil.GetMissingCopies(Cost, _info.count));
        else znArtifactLevelupPacket.Request(_info.key);
    }

    [Button("BtnExchange")]
    void Exchange()
    {
        // Sends the key alone, without the number of copies.
        if (_info.level >= Highest && _info.count > 0) znArtifactExchangePacket.Request([_info.key]);
    }
}
