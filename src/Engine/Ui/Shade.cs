namespace Wardens.Engine;

/// <summary>Darkens the screen below a box, by the colour of its image.</summary>
/// <remarks>
/// Several shades over one another darken the screen only as much as the darkest of them. It also stays dark for a moment,
/// in case another box follows.
/// </remarks>
public sealed class Shade : Component
{
    const double ComingTime = 0.16, StayingTime = 0.1, GoingTime = 0.12;

    double _since;
    float _first;

    /// <summary>How far it has faded in, from 0 to 1.</summary>
    float Part
    {
        get
        {
            var time = App.Current.Clock.RealNow - _since;
            return (float)Math.Clamp(ActiveInTree ? _first + time / ComingTime : _first - (time - StayingTime) / GoingTime, 0, ActiveInTree ? 1 : _first);
        }
    }

    float Full => Node.Get<Image>() is { } image ? image.Color.A / 255f : 1;

    protected override void Activated()
    {
        var shades = App.Current.Renderer.Shades;
        // Takes over the darkness of shades that are still fading out.
        _first = shades.Where(shade => !shade.IsDestroyed && !shade.ActiveInTree).Select(shade => shade.Part).DefaultIfEmpty().Max();
        shades.RemoveAll(shade => shade == this || shade.IsDestroyed || !shade.ActiveInTree);
        shades.Add(this);
        _since = App.Current.Clock.RealNow;
    }

    protected override void Deactivated()
    {
        _first = Math.Min(1, _first + (float)((App.Current.Clock.RealNow - _since) / ComingTime));
        _since = App.Current.Clock.RealNow;
        if (!App.Current.Renderer.IsVisible) App.Current.Renderer.Shades.Remove(this);
    }

    /// <summary>Gives each shade the part of the darkness that those above it leave over.</summary>
    internal static void Settle(List<Shade> shades)
    {
        var light = 1f;
        for (var i = shades.Count - 1; i >= 0; i--)
        {
            var shade = shades[i];
            if (shade.IsDestroyed || !shade.ActiveInTree && shade.Part == 0)
            {
                shades.RemoveAt(i);
                continue;
            }
            var (full, left) = (shade.Full, 1 - shade.Part * shade.Full);
            shade.Node.GetOrAdd<Veil>().Opacity = left < light && full > 0 ? (1 - left / light) / full : 0;
            light = Math.Min(light, left);
        }
    }
}
