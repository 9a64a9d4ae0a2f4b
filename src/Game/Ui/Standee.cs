namespace Wardens.Game;

/// <summary>Lets a character stand alive on its place in a screen, no larger than the room of the node above.</summary>
public sealed class Standee : Component
{
    /// <summary>People are this large where there is room.</summary>
    public float Largest { get; set; } = 0.9f;

    /// <summary>It looks to the left, as whoever waits for the watch does.</summary>
    public bool IsFoe { get; set; }

    public string Motion { get; set; } = "idle";

    /// <summary>Who stands there.</summary>
    [NotCopied]
    public znCharacterInfo? info { get; private set; }

    Figure Figure => Node.Get<Figure>()!;

    /// <summary>Shows somebody, or nobody.</summary>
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
            // Meanwhile somebody else may have taken the place.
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
