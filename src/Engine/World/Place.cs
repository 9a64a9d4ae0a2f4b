using System.Xml.Linq;

namespace Wardens.Engine;

/// <summary>A drawn place as its file describes it: layers, things among the figures, lights, ground, obstacles and marked spots.</summary>
public sealed class PlaceData
{
    internal readonly List<(string Kind, Sprite? Sprite, Vector2 At, float Move, float Size, Vector2[] Points, bool FacesLeft)> Parts = [];

    internal static PlaceData Read(AssetFile file, Assets assets)
    {
        var place = new PlaceData();
        var faults = new Faults(file.Place);
        var move = 1f;
        foreach (var element in faults.Load(file.Text())?.Elements() ?? [])
        {
            var kind = element.Name.LocalName;
            var needs = kind switch
            {
                "layer" => ["sprite", "at", "move"],
                "thing" => ["sprite", "at"],
                "light" or "lamp" => ["at", "size"],
                "ground" or "obstacle" => ["points"],
                "sit" or "stand" or "wait" or "stage" => ["at"],
                _ => Array.Empty<string>(),
            };
            if (needs.Length == 0) faults.Add(element, $"there is no <{kind}> in a place");
            foreach (var missing in needs.Where(name => element.Attribute(name) is null)) faults.Add(element, $"<{kind}> needs {missing}");
            var points = Numbers(element, "points").Chunk(2).Where(pair => pair.Length == 2).Select(pair => new Vector2(pair[0], pair[1])).ToArray();
            var at = Numbers(element, "at") is [var x, var y, ..] ? new Vector2(x, y) : Vector2.Zero;
            var sprite = element.Attribute("sprite") is { } address ? faults.Picture(address, assets) : null;
            // A light belongs to the layer before it.
            move = kind is "layer" ? Number(element, "move", 1) : kind is "light" ? move : 1;
            place.Parts.Add((kind, sprite, at, move, Number(element, "size", 0), points, element.Attribute("face")?.Value == "left"));
        }
        faults.Report();
        return place;
    }

    static float[] Numbers(XElement element, string name) => Values.Numbers(element.Attribute(name)?.Value ?? "");

    static float Number(XElement element, string name, float fallback) => Numbers(element, name) is [var number] ? number : fallback;
}

/// <summary>Builds a place below its node. When the camera moves, near layers shift more than far ones. In the interface the middle of the window is the camera.</summary>
public sealed class Place : Component
{
    /// <summary>How far a light's size breathes, and how long a breath takes.</summary>
    const float Breath = 0.04f, BreathSeconds = 2.4f;

    /// <summary>The most by which the middle of the window counts as above or below a place in the interface.</summary>
    const float MaxVerticalOffset = 140;

    readonly List<(Node Layer, Vector2 At, float Move)> _layers = [];
    readonly List<(Node Light, float Phase)> _lights = [];
    readonly List<(Node Sky, float Width)> _skies = [];
    bool _inInterface;

    /// <summary>The address of its file.</summary>
    public string Address
    {
        get;
        set
        {
            field = value;
            if (IsCreated) Build();
        }
    } = "";

    /// <summary>The tone of all that lies behind the figures; its lights stay as they are.</summary>
    public Color Tone
    {
        set
        {
            foreach (var (layer, _, _) in _layers)
                if (layer is { Name: "layer", DrawOrder: < 0 } && layer.Get<Picture>() is { } picture) picture.Color = value;
        }
    }

    /// <summary>The places that the file marks, such as seats: each a node named after its kind.</summary>
    public IEnumerable<Node> Spots(string kind) => Node.Children.Where(child => child.Name == kind);

    protected override void Created()
    {
        _inInterface = UiRoot.Contains(Node);
        if (Address.Length > 0) Build();
    }

    void Build()
    {
        foreach (var old in Node.Children) old.Destroy();
        _layers.Clear();
        _lights.Clear();
        _skies.Clear();
        if (App.Current.Assets.LoadNow<PlaceData>(Address) is not { } data) return;
        // Layers are drawn in the order of the file, behind the figures; only the nearest ones cover them.
        var order = -10_000;
        foreach (var part in data.Parts)
        {
            var node = new Node(part.Kind, Node) { Position = new Vector3(part.At, 0) };
            switch (part.Kind)
            {
                case "layer":
                    node.Add<Picture>().Sprite = part.Sprite;
                    node.DrawOrder = part.Move > 1 ? 20_000 : order++;
                    _layers.Add((node, part.At, part.Move));
                    if (part.Move == 0 && _inInterface) _skies.Add((node, part.Sprite!.Size.X));
                    break;
                case "thing":
                    node.DrawOrder = Depth(node.WorldPosition.Y);
                    node.Position += new Vector3(0, part.Sprite!.Size.Y / 2, 0);
                    node.Add<Picture>().Sprite = part.Sprite;
                    break;
                case "light" or "lamp":
                    AddLight(node, part.Sprite, part.Size);
                    node.DrawOrder = part.Kind == "light" ? order++ : Depth(node.WorldPosition.Y);
                    _layers.Add((node, part.At, part.Move));
                    break;
                case "ground": node.Add<Ground>().Points = part.Points; break;
                case "obstacle": node.Add<Obstacle>().Points = part.Points; break;
                default: node.Scale = new Vector3(part.FacesLeft ? -1 : 1, 1, 1); break;
            }
        }
    }

    /// <summary>Draw order for a height: things that stand lower are nearer.</summary>
    public static int Depth(float y) => (int)MathF.Floor(5000 - 10 * y);

    protected override void LateUpdate()
    {
        var eye = _inInterface ? FromMiddle(Node.WorldPosition)
            : App.Current.Renderer.Cameras.Find(static camera => camera.Target is null) is { } view ? (view.Node.WorldPosition - Node.WorldPosition) / Node.World.M22 : default;
        // The nearest layers begin at the lower edge of the window, which lies deeper in a tall one.
        var deeper = _inInterface ? (App.Current.Screen.Size.Y - Screen.Reference.Y) / 2 / Node.World.M22 : 0;
        foreach (var (layer, at, move) in _layers) layer.Position = new Vector3(at.X + eye.X * (1 - move), at.Y + eye.Y * (1 - move) - (move > 1 ? deeper : 0), 0);
        // In the interface a wide window shows more of the place, and the sky must fill it.
        foreach (var (sky, width) in _skies) sky.Scale = new Vector3(Math.Max(1, App.Current.Screen.Size.X / width / Node.World.M11), 1, 1);
        foreach (var (light, phase) in _lights)
            light.Scale = new Vector3(1 + Breath * MathF.Sin((float)(App.Current.Clock.Now / BreathSeconds % 1) * MathF.Tau + phase));
    }

    /// <summary>The way to the middle of the window. It is limited up and down, so that a place at the edge of a tall window looks as it does in a low one.</summary>
    static Vector3 FromMiddle(Vector3 place)
    {
        var way = App.Current.Screen.Size / 2 - new Vector2(place.X, place.Y);
        return new(way.X, Math.Clamp(way.Y, -MaxVerticalOffset, MaxVerticalOffset), 0);
    }

    void AddLight(Node node, Sprite? sprite, float size)
    {
        var glow = node.Add<Picture>();
        glow.Sprite = sprite ?? App.Current.Assets.LoadNow<Sprite>("Glow");
        glow.Size = new Vector2(size);
        _lights.Add((node, _lights.Count * 1.7f));
    }
}

/// <summary>A sprite in the world, with its middle on its node.</summary>
public sealed class Picture : Drawable
{
    public Sprite? Sprite { get; set; }

    /// <summary>Its size in the node's units; null takes the sprite's own.</summary>
    public Vector2? Size { get; set; }

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        if (Sprite is null) return;
        var size = Size ?? Sprite.Size;
        painter.Draw(Sprite, Matrix3x2.CreateTranslation(size / -2) * at, size, look);
    }
}
