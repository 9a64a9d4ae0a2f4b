namespace Wardens.Game;

/// <summary>A defeat: what ended the fight, who did how much, then what may help the next time.</summary>
public sealed class znUIBattleDefeat : znUIPopup
{
    [Child] Node Step1, Step2, Content;
    [Child] BattleParty Party;
    [Child] Text Advice;

    public override bool isFilledOnce => true;

    public override bool OnBack() => true;

    public override void ShowSub(bool isShow) => znUIBattle.SetResult(isShow);

    public override void SetData()
    {
        (Step1.Active, Step2.Active) = (true, false);
        Party.SetData();
        // Says what ended the battle, because others may still have been standing.
        Advice.Value = string.Join('\n', (string[])[znGameText.GetText($"GT_Battle_Defeat_{Player.battleInfo.reason}"), .. Hint()]);
        znSoundManager.Instance.Play("DefeatUI");
        if (!Player.isAutoBattleStart) return;
        Ui.MessageBoxGameText("GT_AutoBattleStartStop_Defeat");
        Player.isAutoBattleStart = false;
    }

    /// <summary>What may help the next time. A player who has skipped the first night may not know that the watch casts by itself, and a warden who is strong here may
    /// have stayed at home.</summary>
    static IEnumerable<string> Hint()
    {
        if (!Player.isAutoBattle && znBattleScene.battle?.deckInfo.Count > 1) return [znGameText.GetText("GT_Battle_Defeat_Auto")];
        var strong = znGameUtil.GetStrongAttribute(Player.battleInfo.GetStage()?.GetSector(Player.battleInfo.sector)?.attribute ?? znAttributeType.None);
        if (strong == znAttributeType.None) return [];
        var wardens = Player.leaderInfolist.Where(warden => warden.isActive)
            .ToLookup(warden => Player.GetBattleDeckInfo()?.GetLeader(warden.key) is not null, warden => warden.attribute == strong);
        var (line, home) = (wardens[true].ToList(), wardens[false]);
        // A player who has taken this advice needs another one.
        var isTaken = line.Count > 0 && line.Count(isStrong => isStrong) * 2 >= line.Count;
        return !isTaken && home.Contains(true) ? [znGameText.GetText("GT_Battle_Defeat_Line", znGameText.GetText($"GT_Attr_{strong}"))] : [];
    }

    /// <summary>Leads out of the battle, to where the player can grow or change his line.</summary>
    public void SetGuideType(znBattleGuideType type) => znUIBattle.Leave(type);

    protected override void Created()
    {
        base.Created();
        // The items stand in the order of znBattleGuideType, without None.
        for (var i = 0; i < Content.Children.Count; i++) Content.Children[i].Get<znUIDefeatGuideItem>()!.SetData((znBattleGuideType)(i + 1));
    }

    /// <summary>A tap goes on wherever it lands, also above and below the middle of a high window.</summary>
    [Button("Step1"), Button("Dusk")]
    void Next()
    {
        if (!Step1.Active) return;
        (Step1.Active, Step2.Active) = (false, true);
        FadeInButtons(Step2);
    }

    [Button("BtnExit")] void Exit() => SetGuideType(znBattleGuideType.None);

    [Button("BtnDamageInfo")] void DamageInfo() => Ui.CreatePopup("UIBattleDamageInfoPopup");
}

/// <summary>A way on after a defeat: to the captain, to the wardens, or to the line and the same battle.</summary>
public sealed class znUIDefeatGuideItem : Widget
{
    [Child] Text GuideText;

    znBattleGuideType type;

    public void SetData(znBattleGuideType type)
    {
        this.type = type;
        GuideText.Key = $"GT_DefeatGuide_{type}";
    }

    static znE_CONTENTS_OPEN_TYPE DefeatTypeToContentsType(znBattleGuideType type) =>
        type == znBattleGuideType.Leader ? znE_CONTENTS_OPEN_TYPE.Wardens_List : znE_CONTENTS_OPEN_TYPE.MainCharacter;

    [Button]
    void Choose()
    {
        if (otherDataList.ContentsCheckAndMessage(DefeatTypeToContentsType(type)) && Ui.CurPopup<znUIBattleDefeat>() is { } result) result.SetGuideType(type);
    }
}
