/*
 * Shows the player's trial season in four pages: the next step to fight, two shops and the quests.
 * znUITrialPanel finds the season by the key in Player.trialInfo and passes it on as PageData;
 * each view's SetTapData takes it back as an untyped param and must cope with null. From the
 * challenge view control goes to Player.ReadyTrialContents, to the sweep popup, or through a
 * monster's skill button to the skill popup. A season can end while a page is open, so fighting
 * and sweeping ask its validity again on the press.
 */
namespace Wardens.Game;

/// <summary>The season of the trial: its steps, what its wax buys, and the tasks that bring candles.</summary>
public sealed class znUITrialPanel : PagedPanel
{
    readonly znUIAlarmList<znTrialAlarmType> _redDot;

    /// <summary>
    /// The lambda reads data at each check, so a change of season is followed; without a season an
    /// empty result stands for no alarms.
    /// </summary>
    public znUITrialPanel() => _redDot = new(() => data is { } season ? znTrialShopAlarmChecker.Check(season) : new());

    /// <summary>The player's season.</summary>
    public znDataInfoTrial? data => Find<znDataInfoTrial>(Player.trialInfo.key);

    protected override IReadOnlyList<PanelPage> Pages { get; } =
    [
        new("BtnChallenge", "UITrialChallengeView", znE_NEED_GOODS_CONTENTS.Trial),
        new("BtnSpecialExchange", "UITrialSpecialExchangeView", znE_NEED_GOODS_CONTENTS.Trial),
        new("BtnNormalExchange", "UITrialNormalExchangeView", znE_NEED_GOODS_CONTENTS.Trial),
        new("BtnQuest", "UITrialQuestView", znE_NEED_GOODS_CONTENTS.Trial),
    ];

    protected override znE_CONTENTS_HELP_TYPE Help => znE_CONTENTS_HELP_TYPE.None;

    protected override object? PageData => data;

    protected override int FirstTab => LastTab;

    protected override void Created() => _redDot.AddAlarms(Node, ("BtnChallenge", znTrialAlarmType.Challenge), ("BtnSpecialExchange", znTrialAlarmType.ExchangeSpecial),
        ("BtnNormalExchange", znTrialAlarmType.ExchangeNormal), ("BtnQuest", znTrialAlarmType.Quest));

    protected override void SetSide() => _redDot.UpdateAlarm(0.3f);
}

/// <summary>The step of the trial that comes next.</summary>
public sealed class znUITrialChallengeView : znUITapPanel
{
    [Child] Text StepTitleText, TrialDescText, RemainTime;
    [Child] Place Ground;
    [Child] StageInfo Info;
    [Child] znUIListView<znUITrialMonsterInfo> MonsterListView;
    [Child] Node SweepNotify, MonsterGroup, Time, Over;
    [Child] Button BtnSweep, BtnStart;
    [Child("BtnStart")] EnterPrice Price;
    [Child("BtnStart/Notify")] Node StartNotify;

    znDataInfoTrial? _data;

    static znTrialInfoParam Trial => Player.trialInfo;

    static bool HasCandle => Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Stamina_Trial, otherData.trialStaminaCost);

    public override void SetTapData(object? param)
    {
        // Kept before the checks below, because Play and Sweep read it even when this method
        // returns early. A param of another type makes it null, which Obstacle reports as an ended
        // season.
        _data = param as znDataInfoTrial;
        if (_data is null || Need<znDataInfoStage>(_data.stageKey) is not { } stage || stage.GetSector(Trial.GetCurrStep(true)) is not { } sector) return;
        StepTitleText.Value = $"{_data._name} {znGameText.GetText("GT_ContentsStep", sector.index)}";
        TrialDescText.Value = _data.GetDesc();
        if (sector.mapPrefab.Length > 0 && Ground.Address != sector.mapPrefab) Ground.Address = sector.mapPrefab;
        var first = Find<znDataInfoClearRewardGroup>(_data.clearRewardKey)?.GetReward(Trial.GetCurrStep(false));
        Info.SetData(stage, sector, new(MaxShown: 4, IsRandom: false), first is null ? null : Find<znDataInfoReward>(first.reward));

        // Only epic monsters get a cell. A spawn whose character row is missing drops out too,
        // since null never equals EpicMonster.
        var others = sector.groupList.SelectMany(group => group.dataList)
            .Where(spawn => Need<znDataInfoCharacter>(spawn.characterKey)?.characterType == znCharacterType.EpicMonster).ToList();
        MonsterGroup.Active = others.Count > 0;
        MonsterListView.Fill(others, (item, spawn) => item.SetData(spawn, sector.AttributeOf(spawn.attribute)));

        (SweepNotify.Active, StartNotify.Active) = (Trial.step > 0 && HasCandle && _data.IsValid(), HasCandle && _data.IsValid());
        BtnSweep.LooksDisabled = !SweepNotify.Active;
        Price.Show(znE_GOODS_TYPE.Stamina_Trial, otherData.trialStaminaCost);
        // Adds to the look the button already has: with a plain assignment, a running season would
        // clear a disabled look set before.
        BtnStart.LooksDisabled |= !_data.IsValid();
        // Validity is asked on each run, so the clock gives way to the Over node when the season
        // ends with the page open.
        RunEachSecond(() =>
        {
            (Time.Active, Over.Active) = (_data.IsValid(), !_data.IsValid());
            RemainTime.Value = znGameText.GetTimeTwoPartShortString(_data.endTime);
        });
    }

    [Button("BtnStart")]
    void Play()
    {
        // No obstacle also proves that _data is set, since Obstacle answers null with a text;
        // hence the _data! below. The step sent is asked for in the same way as the one shown,
        // with GetCurrStep(true).
        if (Obstacle() is { } obstacle) Ui.MessageBoxGameText(obstacle);
        else Player.ReadyTrialContents(_data!, Trial.GetCurrStep(true));
    }

    [Button("BtnSweep")]
    void Sweep()
    {
        if (Obstacle(isSweep: true) is { } obstacle) Ui.MessageBoxGameText(obstacle);
        else Ui.CreatePopup("UITrialSweepPopup", _data!);
    }

    /// <summary>
    /// Returns the key of the first reason against playing, or null if there is none. The order
    /// decides what the player reads: with a valid season, step 0 and no candles, a sweep gives
    /// GT_Trial_Sweep_Disable, while a normal start gives GT_Remain_Stamina_Trial. The comparison
    /// with true covers both a null season and an ended one.
    /// </summary>
    string? Obstacle(bool isSweep = false) => _data?.IsValid() != true ? "GT_Period_End_Desc" : isSweep && Trial.step == 0
        ? "GT_Trial_Sweep_Disable" : HasCandle ? null : "GT_Remain_Stamina_Trial";
}

/// <summary>A foe who stands beside the boss of a step, with the skills that he uses there.</summary>
public sealed class znUITrialMonsterInfo : Widget
{
    [Child] Text NameText;
    [Child] Image IconCharacter, IconClass, IconAttr;
    [Child] znUIListView<znUITrialMonsterSimpleSkillInfoButton> ListView;

    /// <summary>
    /// The attribute comes from the caller, who takes it from the sector and not from the character
    /// row. An unknown character leaves the cell as it was.
    /// </summary>
    public void SetData(znDataInfoSpawnData spawn, znAttributeType attribute)
    {
        if (Find<znDataInfoCharacter>(spawn.characterKey) is not { } row) return;
        NameText.Value = row.GetName();
        znAddressables.LoadImage("CharacterIconAtlas", row.icon, IconCharacter);
        znGameUtil.SetClassType(row.classType, IconClass);
        znGameUtil.SetAttribute(attribute, IconAttr);
        var about = new TrialMonster(row, spawn.skillCount);
        // Filled with positions instead of keys, because the position decides the lock: with 4
        // skills and a skillCount of 2, places 0 and 1 are open, 2 and 3 locked. The buttons share
        // one TrialMonster, so the popup can apply the same rule.
        ListView.Fill(Enumerable.Range(0, row.skillKeyList.Count).ToList(),
            (item, place) => item.SetData(Need<znDataInfoSkill>(row.skillKeyList[place]), place >= spawn.skillCount, about));
    }
}

/// <summary>A monster of the trial, and how many of its skills it uses.</summary>
public sealed record TrialMonster(znDataInfoCharacter Row, int OpenCount);

/// <summary>A skill of a monster; a press tells about all of them.</summary>
public sealed class znUITrialMonsterSimpleSkillInfoButton : Widget
{
    [Child] Image SkillIcon;
    [Child] Node Lock;

    TrialMonster? _owner;

    public void SetData(znDataInfoSkill? skill, bool isLock, TrialMonster owner)
    {
        _owner = owner;
        if (skill is not null) znAddressables.LoadImage("SkillIcon", skill.icon, SkillIcon);
        Lock.Active = isLock;
    }

    [Button]
    void Click() => Ui.CreatePopup("UITrialMonsterSkillInfoPopup", _owner);
}

/// <summary>The skills of a monster, and which of them it does not use here.</summary>
public sealed class znUITrialMonsterSkillInfoPopup : znUIPopup<TrialMonster>
{
    [Child("Title")] Text OwnerText;
    [Child] znUIListView<znUITrialMonsterSkillInfoItem> ListView;

    public override void SetData()
    {
        OwnerText.Value = znGameText.GetText("GT_TrialSkillInfo_Title", Subject.Row.GetName());
        // Index() pairs each key with its position, which is compared with OpenCount just as the
        // small buttons do with skillCount.
        ListView.Fill(Subject.Row.skillKeyList.Index().ToList(), (item, skill) => item.SetData(skill.Item, skill.Index >= Subject.OpenCount));
    }
}

/// <summary>A skill with all that there is to know of it.</summary>
public sealed class znUITrialMonsterSkillInfoItem : Component
{
    [Child] Image SkillIcon;
    [Child] Text NameText, DescText, TypeText, CoolTimeText;
    [Child] Node Lock;

    public void SetData(int skillKey, bool isLock)
    {
        if (Need<znDataInfoSkill>(skillKey) is not { } skill) return;
        znAddressables.LoadImage("SkillIcon", skill.icon, SkillIcon);
        (NameText.Value, DescText.Value) = (skill.GetName(), skill.GetDesc());
        TypeText.Key = skill.IsActive() ? "GT_Active" : "GT_Passive";
        // Emptied for a passive skill, so that no earlier cool time stays in the cell.
        CoolTimeText.Value = skill.IsActive() ? znGameText.GetCoolTimeString(skill.coolTime) : "";
        Lock.Active = isLock;
    }
}

/// <summary>Sweeps the last step of the trial that was won.</summary>
public sealed class znUITrialSweepPopup : SweepPopup<znDataInfoTrial>
{
    /// <summary>
    /// Read afresh on each use, so title, preview and request follow the player's present progress.
    /// </summary>
    static int Step => Player.trialInfo.step;

    protected override string TitleName => $"{Subject._name} {znGameText.GetText("GT_ContentsStep", Step)}";

    protected override znE_GOODS_TYPE Ticket => znE_GOODS_TYPE.Stamina_Trial;

    protected override double Cost => otherData.trialStaminaCost;

    protected override string Help => znGameText.GetText("GT_TrialSweepDesc");

    protected override bool SetRewards()
    {
        // The preview is filled for the same step and sweepCnt that Sweep later requests. Without
        // a stage row it is left alone, and the result is still true.
        if (Find<znDataInfoStage>(Subject.stageKey) is { } stage) Rewards.SetData(stage, Step, new(sweepCnt, sweepCnt));
        return true;
    }

    protected override void Sweep()
    {
        // Checked again, because the season can end while the popup is open.
        if (Subject.IsValid()) znTrialSweepPacket2.Request(Subject, Step, sweepCnt);
        else Ui.MessageBoxGameText("GT_Period_End_Desc");
    }
}

/// <summary>A shop page of the trial, where the player pays with wax.</summary>
public abstract class znUITrialExchangeView : znUITapPanel
{
    [Child] znUIListView<znUIShopItem> ListView;
    [Child] Node Time, Over;
    [Child] Text RemainTime;

    /// <summary>The package that stands on the shelf in a season.</summary>
    protected abstract int PackageOf(znDataInfoTrial season);

    public override void SetTapData(object? param)
    {
        if (param is not znDataInfoTrial season || Need<znDataInfoShopPackage>(PackageOf(season)) is not { } package) return;
        // Sort works in place, so it gets a copy; otherwise the order of the package's own list
        // would change too.
        var rows = package.dataList.ToList();
        rows.Sort(znGameUtil.Comparer);
        ListView.Fill(rows, (cell, row) => cell.SetData(row));
        RunEachSecond(() =>
        {
            // What was earned can still be spent until another season begins.
            (Time.Active, Over.Active) = (season.IsValid(), !season.IsValid());
            RemainTime.Value = znGameText.GetTimeTwoPartShortString(season.endTime);
        });
    }
}

/// <summary>What there is in this season alone.</summary>
public sealed class znUITrialSpecialExchangeView : znUITrialExchangeView
{
    protected override int PackageOf(znDataInfoTrial season) => season.specialShopKey;
}

/// <summary>What there is in each season.</summary>
public sealed class znUITrialNormalExchangeView : znUITrialExchangeView
{
    protected override int PackageOf(znDataInfoTrial season) => season.normalShopKey;
}

/// <summary>The tasks of the trial, which bring its candles.</summary>
public sealed class znUITrialQuestView : znUITapPanel
{
    [Child] znUIQuestListView ListView;
    [Child] Node Lock, Time;
    [Child] Text RemainTime;
    [Child] Button BtnAll;

    public override void SetTapData(object? param)
    {
        // False also for a null param or one of another type; the page then shows the lock, hides
        // the list and starts no countdown.
        var isOn = param is znDataInfoTrial season && season.IsValid();
        (Lock.Active, Time.Active) = (!isOn, isOn);
        (BtnAll.Interactable, BtnAll.LooksDisabled) = (isOn, !znQuestAlarmCheck.Check(znE_QUEST_GROUP_TYPE.Trial));
        ListView.Node.Active = isOn;
        if (!isOn) return;
        ListView.SetData(znE_QUEST_GROUP_TYPE.Trial);
        // Counts down to the daily timer, not to the season's end as the other pages do; server
        // time is read on each run.
        RunEachSecond(() => RemainTime.Value = znGameText.GetTimeTwoPartShortString(otherDataList.GetTimerDateTime(znGameUtil.GetServerTime(), znE_TIMER_TYPE.Daily)));
    }

    [Button("BtnAll")]
    void All() => znQuestRewardAllPacket.Request(znE_QUEST_GROUP_TYPE.Trial);
}
