namespace Wardens.Game;

/// <summary>The camp behind the lobby, where the watch spends the evening.</summary>
public sealed class LobbyCamp : Component
{
    /// <summary>Seconds between two remarks, of whomever.</summary>
    const float ShortestSilence = 6, LongestSilence = 14;

    [Child] Place Place;

    readonly List<LobbyFigure> _figures = [];
    List<Node> _spots = [];

    public IReadOnlyList<LobbyFigure> Figures => _figures;

    /// <summary>Lets these pass the evening here, the first of them by the fire. Who is here already stays where he is.</summary>
    public void Show(IReadOnlyList<znCharacterInfo> watch)
    {
        foreach (var gone in _figures.FindAll(figure => !watch.Any(character => character.key == figure.info.key)))
        {
            _figures.Remove(gone);
            gone.Node.Destroy();
        }
        foreach (var character in watch)
            if (!_figures.Exists(figure => figure.info.key == character.key)) Add(character);
    }

    /// <summary>Whoever stands near a speaker turns to him.</summary>
    internal void Turn(LobbyFigure speaker)
    {
        foreach (var figure in _figures) figure.Listen(speaker);
    }

    /// <summary>A place where nobody is and nobody goes.</summary>
    /// <param name="any">One by chance, instead of the first.</param>
    internal Node? FreeSpot(bool any = false)
    {
        var free = 0;
        Node? chosen = null;
        foreach (var spot in _spots)
            if (!IsTaken(spot) && (!any || DataHost.Now.Random.Next(++free) == 0))
            {
                chosen = spot;
                if (!any) break;
            }
        return chosen;
    }

    protected override void Created()
    {
        // The captain stands before the others, and the seats by the fire go next.
        var stands = Place.Spots("stand").ToList();
        _spots = [.. stands.Take(1), .. Place.Spots("sit"), .. stands.Skip(1)];
    }

    protected override void Started()
    {
        App.Current.Navigation.Build();
        Run(Talk());
    }

    void Add(znCharacterInfo character)
    {
        var figure = znAddressables.LoadPrefab("LobbyFigure", Place.Node)!.Get<LobbyFigure>()!;
        _figures.Add(figure);
        figure.Begin(this, character, FreeSpot());
    }

    bool IsTaken(Node spot)
    {
        foreach (var figure in _figures)
            if (ReferenceEquals(figure.Spot, spot)) return true;
        return false;
    }

    /// <summary>Now and then somebody says something.</summary>
    IEnumerator<Wait> Talk()
    {
        while (true)
        {
            yield return Wait.Seconds(float.Lerp(ShortestSilence, LongestSilence, DataHost.Now.Random.NextSingle()));
            if (_figures.Count == 0) continue;
            var speaker = _figures[DataHost.Now.Random.Next(_figures.Count)];
            if (speaker.IsSettled) speaker.Speak();
        }
    }
}
