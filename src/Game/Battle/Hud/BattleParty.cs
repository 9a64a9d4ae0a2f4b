namespace Wardens.Game;

/// <summary>All who were in the battle, alive on the result: who did most stands in front, and the taller behind the others.</summary>
public sealed class BattleParty : Widget
{
    IReadOnlyList<Standee> _places = [];

    public string Motion { get; set; } = "victory";

    public void SetData()
    {
        var best = znBattleScene.battle?.GetBattleBestDamageCharacterKey(false) ?? 0;
        var party = znBattleScene.battle?.deckInfo.Select(entry => entry.leader.info).OrderByDescending(info => info.key == best)
            .ThenBy(info => App.Current.Assets.Now<FigureData>(info.data.model)?.Bounds.Max.Y).ToList() ?? [];
        for (var i = 0; i < _places.Count; i++) _places[_places.Count - 1 - i].Show(i < party.Count ? party[i] : null);
    }

    // The last one stands before all others.
    protected override void Created()
    {
        _places = Node.GetAll<Standee>();
        foreach (var place in _places) place.Motion = Motion;
    }
}
