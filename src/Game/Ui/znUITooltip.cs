namespace Wardens.Game;

/// <summary>A line over everything, such as "Connecting…".</summary>
public sealed class znUIFloatingMessage : Component
{
    [Child] Text Text;

    /// <summary>Shows a text until the next one; an empty one hides the line.</summary>
    public void SetData(string text)
    {
        Node.Active = text.Length > 0;
        Text.Value = text;
    }
}

/// <summary>Explains something in a small box until the player presses anywhere.</summary>
public sealed class znUITooltip : Component
{
    [Child] Text Text;

    /// <param name="about">Where it points; without it the box stands where its layout puts it.</param>
    public void SetData(string text, Node? about)
    {
        Text.Value = text;
        Node.Active = true;
        Node.Index = int.MaxValue;
        if (about) Node.Get<Tooltip>()?.PointAt(about);
    }
}
