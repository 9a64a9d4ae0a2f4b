namespace Wardens.Game;

/// <summary>Shows the line on the result screen, the fallen too: the one who did most stands in front, taller ones behind.</summary>
public sealed class BattleParty : Widget
{
    IReadOnlyList<Standee> _places = [];

    public string Motion { get; set; } = "victory";

    public void SetData()
    {
        var best = znBattleScene.battle?.GetBattleBestDamageCharacterKey(false) ?? 0;
        var party = znBattleScene.battle?.deckInfo.Select(entry => entry.leader.info).OrderByDescending(info => info.key == best)
            .ThenBy(info => App.Current.Assets.LoadNow<FigureData>(info.data.model)?.Bounds.Max.Y).ToList() ?? [];
        for (var i = 0; i < _places.Count; i++) _places[_places.Count - 1 - i].Show(i < party.Count ? party[i] : null);
    }

    // The last one stands before all others.
    protected override void Created()
    {
        _places = Node.GetAll<Standee>();
        foreach (var place in _places) place.Motion = Motion;
    }
}
