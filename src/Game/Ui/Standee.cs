namespace Wardens.Game;

/// <summary>Shows an animated character in a screen, no larger than the parent node.</summary>
public sealed class Standee : Component
{
    /// <summary>The scale of the figure where there is room for it.</summary>
    public float Largest { get; set; } = 0.9f;

    /// <summary>True when the character looks to the left, as foes do.</summary>
    public bool IsFoe { get; set; }

    public string Motion { get; set; } = "idle";

    /// <summary>Who stands there.</summary>
    [NotCopied]
    public znCharacterInfo? info { get; private set; }

    Figure Figure => Node.Get<Figure>()!;

    /// <summary>Shows a character; null leaves the place empty.</summary>
    public void Show(znCharacterInfo? character)
    {
        info = character;
        if (character is null)
        {
            Figure.Data = null;
            return;
        }
        App.Current.Assets.Load<FigureData>(character.data.model, data =>
        {
            // Another character may have taken the place meanwhile.
            if (Node && info == character && data is not null) Stand(data, character);
        });
    }

    void Stand(FigureData data, znCharacterInfo character)
    {
        var figure = Figure;
        if (figure.Data != data)
        {
            figure.Data = data;
            Node.Get<Animator>()!.Play(Motion);
        }
        znGameUtil.SetCharacterSkin(character, figure);
        var room = Node.Parent!.Rect!.Size / figure.Bounds.Size;
        var scale = Math.Min(Largest, Math.Min(room.X, room.Y));
        Node.Scale = new Vector3(IsFoe ? -scale : scale, scale, 1);
    }
}
