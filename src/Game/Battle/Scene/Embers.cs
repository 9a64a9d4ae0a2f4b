namespace Wardens.Game;

/// <summary>The stolen lights that have flown home: embers in the glass of a dark lamp.</summary>
public sealed class Embers : Component
{
    /// <summary>Seconds between two that go out.</summary>
    const float GoesAfter = 0.06f;

    const float Size = 15;

    /// <summary>Where they lie, in pixels around the middle of the glass.</summary>
    static readonly Vector2[] Places = [new(0, -9), new(-7, -6), new(7, -7), new(-3, -1), new(5, 0), new(-8, 3), new(1, 6), new(8, 7), new(-4, 11)];

    readonly List<Picture> _embers = [];

    /// <summary>Shows embers for the share of lights that have come home, from 0 to 1. Even the first of many lights shows one.</summary>
    public void Show(float share)
    {
        var count = (int)MathF.Ceiling(share * Places.Length);
        for (var i = 0; i < _embers.Count; i++) _embers[i].Node.Active = i < count;
    }

    /// <summary>They go out one by one.</summary>
    public void GoOut() => Run(C_GoOut());

    protected override void Created()
    {
        foreach (var place in Places)
        {
            var ember = new Node("Ember", Node) { Position = new Vector3(place, 0), DrawOrder = Node.DrawOrder + 1 }.Add<Picture>();
            (ember.Sprite, ember.Size, ember.Color, ember.Glow) = (App.Current.Assets.LoadNow<Sprite>("fx-mote"), new Vector2(Size), Theme.ColorOf("lantern"), 1);
            _embers.Add(ember);
        }
        Show(0);
    }

    IEnumerator<Wait> C_GoOut()
    {
        for (var i = _embers.Count - 1; i >= 0; i--)
        {
            if (!_embers[i].Node.Active) continue;
            _embers[i].Node.Active = false;
            yield return Wait.Seconds(GoesAfter);
        }
    }
}
