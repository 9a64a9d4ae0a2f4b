namespace Wardens.Game;

/// <summary>Stands there with a word of advice while a battle is loaded, and begins it.</summary>
public sealed class znUIBattleLoadPanel : znUIPanel
{
    [Child("Progress")] Bar _progress;
    [Child("BG")] Node _loadingBGParent;

    znAssetLoadState _loadState;

    public override string? Music => null;

    public override bool OnBack() => true;

    protected override void Created()
    {
        _progress.Value = 0;
        znAddressables.onChangeStateCB = state => _loadState = state;
        var tip = znGameTipTable.Instance.Getidx(0);
        if (App.Current.Assets.Has($"GameTipData{tip}")) CreateUI<znUIBattleLoadingGameTip>(_loadingBGParent, $"GameTipData{tip}")?.SetText(tip);
    }

    protected override void Started() => Run(Load());

    protected override void Destroyed() => znAddressables.onChangeStateCB = null;

    IEnumerator<Wait> Load()
    {
        _loadState = znAssetLoadState.Check;
        znAddressables.LoadBattle(Preload());
        // The bar takes its second, however fast the machine is: a flash could not be read.
        for (var passed = 0f; _progress.Value < 1 || _loadState != znAssetLoadState.Complete; passed += App.Current.Clock.RealDelta)
        {
            _progress.Value = Math.Min(passed, znAddressables.loadRate);
            yield return Wait.NextFrame;
        }
        znSceneLoader.LoadBattleScene();
    }

    /// <summary>The place, its foes, and all who set out.</summary>
    static List<string> Preload()
    {
        var names = new List<string>();
        if (Player.battleInfo.GetStage()?.GetSector(Player.battleInfo.sector) is { } sector)
        {
            names.Add(sector.mapPrefab);
            znSectorComponent.GetPreloadData(sector, names);
        }
        foreach (var place in Player.GetBattleDeckInfo()?.deckList ?? [])
        {
            Add(place.key);
            foreach (var member in Player.GetLeaderDeckInfo(place.key)?.members ?? []) Add(member.key);
        }
        return names;

        void Add(int key)
        {
            if (key != 0 && Need<znDataInfoCharacter>(key) is { } row) names.Add(row.model);
        }
    }
}

/// <summary>A piece of advice, with a picture of the one who gives it.</summary>
public sealed class znUIBattleLoadingGameTip : Widget
{
    [Child] Text TextTip;

    public void SetText(int index) => TextTip.Key = $"GT_Tip_Loading_{index}";
}
