namespace Wardens.Game;

/// <summary>The state of a step.</summary>
/// <param name="Grade">The best grade, or 0.</param>
public readonly record struct StepState(string Label, bool IsOpen, int Grade = 0, bool IsClear = false);

/// <summary>A screen for what is fought in steps: the steps at the left, then who waits there, then what a step asks and gives.</summary>
public abstract class StepPanel : znUIPanelHaveTitleBar
{
    [Child] Place Ground;
    [Child] StageInfo Info;
    [Child] protected Text TextTitle, Desc;
    [Child] znUIListView<znUIContentsStepItem> ListView;
    [Child] Image IconRank;
    [Child] Node RewardInfo, FirstClear, FirstClearRewardDone;
    [Child] znUIContentsRewardIcon FirstClearRewardIcon;
    [Child("BtnEnter")] protected Button Enter;
    [Child("BtnEnter")] protected EnterPrice Price;
    [Child("BtnEnter/Notify")] protected Node EnterNotify;

    /// <summary>The step that is shown; the first is 1.</summary>
    protected int index { get; set; } = 1;

    protected abstract int StepCount { get; }

    protected abstract int StageKey { get; }

    /// <summary>How the rewards of a step are shown.</summary>
    protected virtual RewardLook Look => new(Runs: 1);

    protected abstract StepState StateOf(int step);

    /// <summary>Fills what only this screen shows of the present step.</summary>
    protected abstract void SetStep(StepState state);

    /// <summary>Shows another step.</summary>
    public void SeletStep(int step)
    {
        index = Math.Clamp(step, 1, Math.Max(StepCount, 1));
        ListView.Fill(Enumerable.Range(1, StepCount).ToList(), (item, number) => item.SetData(number, StateOf(number), number == index));
        ListView.MoveChild(Math.Max(index - 3, 0));
        if (Need<znDataInfoStage>(StageKey) is not { } stage || stage.GetSector(index) is not { } sector) return;
        if (sector.mapPrefab.Length > 0 && Ground.Address != sector.mapPrefab) Ground.Address = sector.mapPrefab;
        Info.SetData(stage, sector, Look);
        var state = StateOf(index);
        IconRank.Node.Active = state.Grade > 0;
        if (state.Grade > 0) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(state.Grade), IconRank);
        SetStep(state);
        Enter.LooksDisabled |= !state.IsOpen;
    }

    /// <summary>Shows what the first win brings, or that it was taken.</summary>
    protected void SetFirstReward(int rewardGroupKey, bool isDone)
    {
        var reward = rewardGroupKey == 0 ? null : Need<znDataInfoRewardGroup>(rewardGroupKey)?.GetReward();
        FirstClear.Active = reward is not null;
        if (reward is not null) FirstClearRewardIcon.SetData(reward, new(IsCounted: false, IsRandom: false));
        FirstClearRewardDone.Active = isDone;
    }

    /// <summary>For steps that pay only once: shows the reward, or that it was taken once the step is won.</summary>
    protected void SetOneTimeReward(bool isWon)
    {
        RewardInfo.Active = !isWon;
        SetFirstReward(isWon ? Find<znDataInfoStage>(StageKey)?.GetSector(index)?.rewardKey ?? 0 : 0, isWon);
    }

    /// <summary>Leaves a screen whose subject no longer exists.</summary>
    private protected void Leave()
    {
        Log.Warning($"{Node.Name} has nothing to show");
        NextFrame(Ui.AllBackUI);
    }

    /// <summary>The step to play next: the first whose grade does not open the one after it, or else the one after the last won.</summary>
    protected static int NextStep(znContentsInfoParam? progress, int steps) =>
        progress is null ? 1 : progress.GetLastContentsInfo()?.index ?? Math.Min(progress.clearList.Count + 1, steps);
}

/// <summary>The steps of one thing, such as a dungeon. The caller hands it over; after a battle, it is the one that was fought.</summary>
public abstract class StepPanel<T> : StepPanel, IHasSubject<T> where T : class
{
    protected T? data { get; private set; }

    /// <summary>What the last battle was about, and the step to show; 0 shows the one to play next.</summary>
    protected abstract (T? About, int Step) LastBattle { get; }

    protected abstract int NextStep(T about);

    /// <summary>Fills what stands above the steps.</summary>
    protected abstract void SetHead(T about);

    void IHasSubject<T>.ReceiveSubject(T subject) => Choose(subject);

    public sealed override void SetData()
    {
        // Back from a battle the panel is a new one.
        if (data is null && LastBattle is { About: { } fought, Step: var step }) Choose(fought, step);
        if (data is null)
        {
            Leave();
            return;
        }
        SetHead(data);
        SeletStep(index);
    }

    protected void Choose(T about, int step = 0)
    {
        data = about;
        index = step > 0 ? step : NextStep(about);
    }
}

/// <summary>A step in a list.</summary>
public sealed class znUIContentsStepItem : znUISelectItem
{
    [Child] Text Label;
    [Child] Image ClearGrade;
    [Child] Node LockInfo, ClearInfo;

    public int index { get; private set; }

    public void SetData(int number, StepState state, bool isSelected)
    {
        index = number;
        Label.Value = state.Label;
        (LockInfo.Active, ClearInfo.Active, ClearGrade.Node.Active) = (!state.IsOpen, state.IsClear, state.Grade > 0);
        if (state.Grade > 0) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(state.Grade), ClearGrade);
        Select(isSelected);
    }

    [Button]
    void Click() => Ui.CurPanel<StepPanel>()?.SeletStep(index);
}

/// <summary>The price on the button that enters a step. The button is grey if the player cannot pay.</summary>
public sealed class EnterPrice : Component
{
    [Child] Image Icon;
    [Child] Node AD, Price;
    [Child] Text txtCount;

    /// <summary>For a step that costs nothing.</summary>
    public void Hide() => Price.Active = Node.Get<Button>()!.LooksDisabled = false;

    /// <summary>Shows how many tickets the player has.</summary>
    /// <param name="of">The number after the slash: what a run costs, or the most that the player can have.</param>
    public void Show(znE_GOODS_TYPE type, double of)
    {
        var held = Player.goodsInfo.GetGoods(type);
        Write($"{held}/{of}", isEnough: held > 0, isAd: false);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(type), Icon);
    }

    /// <summary>The same; without tickets, the advertisements left today instead, if the day has any.</summary>
    public void Show(znE_GOODS_TYPE type, double of, int ads, int adsADay)
    {
        if (Player.goodsInfo.GetGoods(type) > 0 || adsADay <= 0) Show(type, of);
        else Write($"{ads}/{adsADay}", isEnough: ads > 0, isAd: true);
    }

    void Write(string count, bool isEnough, bool isAd)
    {
        (Price.Active, AD.Active, Icon.Node.Active) = (true, isAd, !isAd);
        txtCount.Value = count;
        Node.Get<Button>()!.LooksDisabled = !isEnough;
    }
}

/// <summary>Lets the player in for tickets, or for an advertisement when he has none.</summary>
static class Tickets
{
    /// <param name="run">Starts the run; true if an advertisement paid for it.</param>
    /// <param name="ask">Asks the player before he watches one.</param>
    public static void Use(znE_GOODS_TYPE type, double cost, int ads, Action<bool> run, Action<Action>? ask = null)
    {
        if (Player.goodsInfo.CheckGoods(type, cost)) run(false);
        else if (ads < 1) Ui.MessageBoxGameText("GT_Remain_AD_Count_Zero");
        else if (Player.isADView) run(true);
        else if (ask is null) Watch();
        else ask(Watch);

        void Watch() => znADViewPacket.Request(() => run(true));
    }
}
