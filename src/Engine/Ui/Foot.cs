namespace Wardens.Engine;

/// <summary>Lies over the foot of a list and is seen only while more of it follows below.</summary>
public sealed class Foot : Component
{
    /// <summary>What scrolls.</summary>
    public Node? Of { get; set; }

    internal override void Animate()
    {
        if (Of?.Get<ScrollView>() is { } view) Node.GetOrAdd<Veil>().Opacity = Math.Min(1, view.Left / Node.Rect!.Size.Y);
    }
}
