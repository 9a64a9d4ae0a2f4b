/*
 * Compares a warden's present rank with the next one, offers the step up or the exchange of
 * stones, and celebrates a rank once gained. The page and the result popup both take their list of
 * gains from RankGain.Of. The page asks for the rank after the present one, while the popup asks
 * for the present one, because its warden has already risen. The page follows
 * znUIWardenPanel.current, and its handlers test the stones again before they send a packet.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>The page of a warden's rank: what the next one costs and brings.</summary>
public sealed class znUIWardenLeaderGradeInfoView : znUITapPanel
{
    [Child] znUIGradeStarCompare GradeInfo;
    [Child] znUICombatCompare CombatInfo;
    [Child] znUIStatListView StatListView;
    [Child] znUIWardenLeaderGradeDifferencesListView DifferencesListView;
    [Child] Image StoneIcon, ExStoneIcon;
    [Child] Text StoneValue, ExStoneValue;
    [Child] Node ButtonInfo, ExNotify;
    [Child] Button BtnGradeUp, BtnExChange;

    /// <summary>
    /// The function reads Shown at each check, so the dot follows a change of warden; with none
    /// shown it yields an empty result.
    /// </summary>
    readonly znUIAlarmList<znGradeUpAlarmType> _redDot = new(() => Shown is { } info ? znLeaderGradeAlarmCheck.Check(info) : new());

    static znCharacterInfo? Shown => znUIWardenPanel.current;

    public override void SetTapData(object? param)
    {
        if (Shown is not { } info)
        {
            Log.Error("There is no warden to show");
            return;
        }
        GradeInfo.SetData(info.reinforce);
        CombatInfo.SetDataNext(info);
        StatListView.SetDataNextGrade(info, 0);
        // The texts are not needed here, so the list that collects them is thrown away.
        DifferencesListView.SetData(info, []);
        SetStones(info);
        // Comes after the calls that fill the page, because it measures ButtonInfo.
        MakeRoom();
        _redDot.UpdateAlarm(0.3f);
    }

    protected override void Created() => _redDot.AddAlarm(znGradeUpAlarmType.GradeUp, BtnGradeUp.Node);

    /// <summary>At the highest rank, stones can only be exchanged.</summary>
    void SetStones(znCharacterInfo info)
    {
        var isHighest = info.reinforce >= otherData.leaderMaxReinforce;
        BtnGradeUp.Node.Active = !isHighest;
        // The same check as in GradeUp, but silent; there it may show its message.
        BtnGradeUp.LooksDisabled = !Player.IsAvailableReinforceLeader(info, isShowMessage: false);
        BtnExChange.Node.Active = isHighest && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ExChange);
        znAddressables.LoadImage("CharacterIconAtlas", znGameUtil.GetLeaderStoneIcon(info.key), isHighest ? ExStoneIcon : StoneIcon);
        var stones = Player.goodsInfo.GetLeaderStoneCount(info.key);
        // The count goes to the text beside the icon chosen above: StoneValue below the highest
        // rank, ExStoneValue at it.
        if (!isHighest) znGameUtil.SetLeaderStoneCount(info, StoneValue, out _);
        else ExStoneValue.Value = stones.ToString(CultureInfo.InvariantCulture);
        BtnExChange.LooksDisabled = stones < 1;
        // Needs a visible exchange button as well as a stone, so below the highest rank it stays
        // dark however many stones there are.
        ExNotify.Active = BtnExChange.Node.Active && stones > 0;
    }

    /// <summary>The stats get all that is free above the rest.</summary>
    void MakeRoom()
    {
        var (stats, rest) = (StatListView.Node.Rect!, ButtonInfo.Rect!);
        // The layout has to be brought up to date before Size is read, or the height could be that
        // of the earlier content. A height of 120 then puts the lower edge of the stats at 126; X
        // is kept.
        rest.LayoutNow();
        stats.OffsetMin = stats.OffsetMin with { Y = rest.Size.Y + 6 };
    }

    [Button("BtnExChange")]
    void ExChange()
    {
        if (Shown is { } info && Player.goodsInfo.GetLeaderStoneCount(info.key) >= 1) znExChangeWardenPacket.Request(info.key);
        else Ui.MessageBoxGameText("GT_LeaderStoneNotEneough");
    }

    [Button("BtnGradeUp")]
    void GradeUp()
    {
        if (Shown is { } info && Player.IsAvailableReinforceLeader(info, isShowMessage: true)) znLeaderGradeUpPacket.Request(info.key);
    }
}

/// <summary>What the next rank of a warden brings beside strength.</summary>
public sealed class znUIWardenLeaderGradeDifferencesListView : znUIListView<znUIWardenLeaderGradeDifferencesItem>
{
    [Child] Node? EmptyText;

    /// <param name="descList">Gets the text of each gain.</param>
    public void SetData(znCharacterInfo info, List<string> descList)
    {
        // At the highest rank there is no next one to ask about, so the list is empty. Below it
        // RankGain.Of gives at least one gain, which means that EmptyText shows only at the
        // highest rank.
        var gains = info.reinforce < otherData.leaderMaxReinforce ? RankGain.Of(info, info.reinforce + 1) : [];
        if (EmptyText) EmptyText.Active = gains.Count == 0;
        // Appends to the caller's list without clearing it first.
        descList.AddRange(gains.Select(gain => gain.Text));
        Fill(gains, (item, gain) => item.SetData(gain));
    }
}

/// <summary>A gain: its picture and its words.</summary>
public sealed class znUIWardenLeaderGradeDifferencesItem : Component
{
    [Child] Image Icon;
    [Child] Text Desc;

    public void SetData(RankGain gain)
    {
        znAddressables.LoadImage("SkillIcon", gain.Icon, Icon);
        Desc.Value = gain.Text;
    }
}

/// <summary>Something that a warden gets with a rank, beside strength.</summary>
public sealed record RankGain(string Icon, string Text)
{
    /// <summary>All skills grow with each rank; some ranks teach another one, or open a place for potential.</summary>
    public static List<RankGain> Of(znCharacterInfo info, int reinforce)
    {
        List<RankGain> gains = [new("Ui_Icon_Skill_AllSkill_Up", znGameText.GetText("GT_All_Skill_Reinforce"))];
        foreach (var (i, key) in info.data.skillKeyList.Index())
        {
            if (info.skillInfoList.Find(slot => slot.data._key == key) is not { } slot) continue;
            // The index starts at 0 but the lookup counts skills from 1, hence i + 1.
            otherDataList.GetLeaderSKillOpenLevelAndReinforce(i + 1, out var level, out var opens);
            // Only a skill that opens at exactly this rank is a gain; one that opened at rank 2 is
            // not repeated at rank 3.
            if (opens <= 0 || opens != reinforce) continue;
            // The rank alone may not be enough: if the skill asks for level 20, a warden of level
            // 15 gets the text that names 20, and one of level 25 the text without a level.
            var learnt = info.level >= level ? znGameText.GetText("GT_Condition_Learn_Attainment") : znGameText.GetText("GT_Condition_Learn_Level", level);
            gains.Add(new(slot.data.icon, $"{slot.data.GetName()} {learnt}"));
        }
        for (var i = 0; i < otherData.leaderPotentialCount; i++)
        {
            otherDataList.CheckLeaderPotentialOpenGrade(i, reinforce, out var grade);
            // Stops at the first place that opens at this rank, so two places opening together
            // still give one line.
            if (grade != reinforce) continue;
            gains.Add(new("Ui_Icon_Skill_Soilder_Add", znGameText.GetText("GT_Condition_Attainment_Leader_Potential_Slot")));
            break;
        }
        return gains;
    }
}

/// <summary>The moment in which a warden has risen.</summary>
public sealed class znUIGradeUpResult : znUIPopup<znCharacterInfo>
{
    [Child] znUIGradeStarCompare GradeInfo;
    [Child] znUICombatCompare CombatInfo;
    [Child] znUIStatListView StatListView;
    [Child] znUIIllustViewer IllustViewer;
    [Child] Text txtName, DifferencesDesc;
    [Child] Animator SkeletonGraphic_Grade_Up;

    znEffectObject? _eo;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        znSoundManager.Instance.Play("GradeUp");
        // Clears the effect of an earlier fill, so that a second one does not leave two running.
        znEffectManager.Instance.Destroy(ref _eo);
        _eo = znEffectManager.Instance.CreateGrowthEffect("UI_GradeUp", IllustViewer.Node);
        SkeletonGraphic_Grade_Up.Play("Upgrade_Start");
        SkeletonGraphic_Grade_Up.Queue("Upgrade_Idle");
        // Subject already has its new rank, so the comparison starts one lower: for rank 4 it gets
        // 3. The -1 for the stats below shifts them in the same way.
        GradeInfo.SetData(Subject.reinforce - 1);
        CombatInfo.SetDataPrev(Subject);
        StatListView.SetDataNextGrade(Subject, -1);
        IllustViewer.SetCommonData(Subject.key);
        txtName.Value = Subject.data.GetName();
        DifferencesDesc.Value = string.Join('\n', RankGain.Of(Subject, Subject.reinforce).Select(gain => gain.Text));
    }

    public override void Show(bool isShow)
    {
        // Hiding the popup ends the effect as well, since it was created apart from the popup's
        // own children.
        if (!isShow) znEffectManager.Instance.Destroy(ref _eo);
        base.Show(isShow);
    }

    [Button]
    void Done() => Close();
}
