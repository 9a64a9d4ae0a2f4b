/*
 * Plays the result of artifact level-ups as waves of effects over a list of cells. SetData fills
 * the cells and starts Reveal, which lights in each wave the cells with at least that many
 * successes, then calls ShowCompete. The active state of BtnSkip doubles as the flag that keeps
 * the waves going. Closing once BtnOk is active leads on to the leftover rewards.
 */
namespace Wardens.Game;

/// <summary>Shows what came of raising artifacts: a wave of light for each success, which can be skipped.</summary>
public sealed class znUIArtifactLevelupResultPopup : RevealPopup<znArtifactLevelupResult>
{
    /// <summary>
    /// Seconds between two waves.
    /// </summary>
    const float Wave = 0.15f;

    [Child] znUIListView<znUIArtifactLevelupResultListItem> RewardListView;
    [Child] Node BtnOk, BtnSkip;

    /// <summary>What was paid for copies left over at the highest level. Shown after this popup.</summary>
    public List<znRewardInfoParam> Rewards { get; set; } = [];

    protected override Node Done => BtnOk;

    public override void Close()
    {
        // Read before base.Close, so that the answer reflects the state at the time of the call.
        var isDone = Done.Active;
        base.Close();
        if (isDone) Ui.ShowRewardUI(Rewards);
    }

    public override void SetData()
    {
        // The cells must be filled first, as Reveal picks them from itemList.
        RewardListView.Fill(Subject, (cell, result) => cell.SetData(result));
        Run(Reveal());
    }

    IEnumerator<Wait> Reveal()
    {
        BtnSkip.Active = false;
        yield return Wait.RealSeconds(Interval);
        BtnSkip.Active = true;
        // Successes of 3 and 1 light two cells, then one, then one; the fourth wave is empty and
        // ends the loop. A skip takes effect when the current wait is over.
        for (var wave = 1; BtnSkip.Active; wave++)
        {
            var rising = RewardListView.itemList.Where(cell => cell.data.successCount >= wave).ToList();
            foreach (var cell in rising) znEffectManager.Instance.CreateGrowthEffect("UI_Spawn_N", cell.tfEffect);
            yield return Wait.RealSeconds(Wave);
            if (rising.Count == 0) BtnSkip.Active = false;
        }
        ShowCompete();
    }

    [Button("BtnSkip")]
    void Skip() => BtnSkip.Active = false;

    [Button("BtnOk")]
    void Ok() => Close();
}

/// <summary>An artifact after some tries: its level before and now.</summary>
public sealed class znUIArtifactLevelupResultListItem : Component
{
    [Child] Image IconGradeBack, Icon;
    [Child] Text txtPrevLevel, txtNextLevel, txtTryCount, txtSuccessCount;
    [Child] Node EffectArea;

    public znArtifactLevelupResult data { get; private set; } = new();

    public Node tfEffect => EffectArea;

    public void SetData(znArtifactLevelupResult result)
    {
        // Kept before the lookup, so that Reveal counts this cell even if the artifact has no row.
        data = result;
        if (Need<znDataInfoArtifact>(result.param.key) is not { } row) return;
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeBG(row.grade), IconGradeBack);
        znAddressables.LoadImage("ItemIcon", row.icon, Icon);
        (txtPrevLevel.Value, txtNextLevel.Value) = ($"{result.prevLeve}", $"{result.param.level}");
        (txtTryCount.Value, txtSuccessCount.Value) = (znGameText.GetText("GT_Try_Count", result.tryCount), znGameText.GetText("GT_Success_Count", result.successCount));
    }
}
