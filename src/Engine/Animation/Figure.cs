namespace Wardens.Engine;

/// <summary>Shows a figure where its node stands, its feet on the node's place. Half a turn about y lets it face left.</summary>
public sealed class Figure : Drawable
{
    const float BlinkEvery = 3.75f, BlinkSpread = 1.25f, BlinkLength = .1f;

    static readonly Sprite Disc = Sprite.FromSvg("shadow", """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 18"><ellipse cx="50" cy="9" rx="50" ry="9" fill="#FFFFFF"/></svg>
        """);

    readonly List<(int Bone, Node Node)> _bones = [];
    FigureData? _data;
    FigurePose? _pose;

    /// <summary>The player whose pose has yet to be taken over.</summary>
    ClipPlayer? _shown;

    FigureSkin? _skin;
    string _skinName = "";
    int _eyes;
    bool _drawn;

    public FigureData? Data
    {
        get => _data;
        set
        {
            if (_data == value) return;
            _data = value;
            _pose = value is null ? null : new FigurePose(value);
            _eyes = value?.IndexOf("eyes") ?? -1;
            Skin = _skinName;
            _bones.RemoveAll(bone => bone.Node == null);
            for (var i = 0; i < _bones.Count; i++) _bones[i] = (value?.IndexOf(_bones[i].Node.Name) ?? -1, _bones[i].Node);
            PlaceBones();
        }
    }

    /// <summary>What it wears; an empty or unknown name stands for its plain look.</summary>
    public string Skin
    {
        get => _skinName;
        set
        {
            _skinName = value;
            _skin = _data?.Skin(value);
            _drawn = false;
        }
    }

    /// <summary>Node units per unit of the drawings, in which people are 256 high.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Colour of the shadow under its feet; transparent casts none. An opaque colour hides where shadows overlap.</summary>
    public Color Shadow { get; set; }

    /// <summary>How far it is drawn from where it stands, as when a blow throws it back.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The box that it covers in its node's space in the set-up pose, without its glow.</summary>
    public Box Bounds => _skin is null ? default : new Box(_skin.Bounds.Min * Zoom, _skin.Bounds.Max * Zoom);

    /// <summary>How high it reaches above its node in the set-up pose, not counting what its hands hold.</summary>
    public float Top => (_skin?.Top ?? 0) * Zoom;

    /// <summary>A node that follows a bone, for what hangs on it; null if the figure has no such bone.</summary>
    public Node? Bone(string name)
    {
        if (_data is null || _data.IndexOf(name) is not (>= 0 and var bone)) return null;
        foreach (var (known, node) in _bones)
            if (known == bone && node != null) return node;
        // A copied figure brings the nodes of its bones along.
        var follower = Node.ChildList.Find(child => child.Name == name) ?? new Node(name, Node);
        _bones.Add((bone, follower));
        PlaceBones();
        return follower;
    }

    /// <summary>Takes over the player's pose only when it is needed: before drawing, or at once if nodes follow its bones.</summary>
    internal void Show(ClipPlayer player)
    {
        _shown = player;
        if (_bones.Count > 0) PlaceBones();
    }

    internal override bool Covers(Vector2 point) => Bounds.Contains(point);

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        if (CurrentPose() is not { } pose || _skin is not { } skin) return;
        var place = Matrix3x2.CreateScale(Zoom) * (Offset == default ? at : Matrix3x2.CreateTranslation(Offset) * at);
        // Moves and lights reach further than the figure as it is set up.
        if (!painter.Sees(new Box(_data!.Bounds.Min - _data.Bounds.Size, _data.Bounds.Max + _data.Bounds.Size), place)) return;
        // A figure appears whole, not part by part while its pictures are being drawn.
        if (!_drawn && !(_drawn = Prepare(painter, place))) return;
        if (Shadow.A > 0 && _data!.Shadow > 0 && !look.IsSilhouette)
        {
            var size = new Vector2(_data.Shadow, _data.Shadow * .18f);
            painter.Draw(Disc, Matrix3x2.CreateTranslation(size / -2) * place, size, new Look(Shadow).Faded(look.Tint.A / 255f * (1 - look.Dissolve)));
        }
        for (var i = 1; i < _data!.Bones.Count; i++)
        {
            if (pose.Pose[i, Channel.Opacity] <= 0 || skin.Picture(i) is not { } picture) continue;
            var partAt = pose[i] * place;
            var face = pose.Pose.Face(i) ?? (i == _eyes && Blinks ? "shut" : null);
            if (face is not null && skin.Picture(i, face) is { } other && painter.Prepare(other.Sprite, other.Frame.Size, partAt)) picture = other;
            var tint = pose.Pose.Tint(i);
            painter.Draw(picture.Sprite, Matrix3x2.CreateTranslation(picture.Frame.Min) * partAt, picture.Frame.Size, tint == Color.White ? look : look.Tinted(tint));
        }
    }

    bool Prepare(Painter painter, in Matrix3x2 place)
    {
        var ready = true;
        for (var i = 1; i < _data!.Bones.Count; i++)
            if (_skin!.Picture(i) is { } picture) ready &= painter.Prepare(picture.Sprite, picture.Frame.Size, _pose![i] * place);
        return ready;
    }

    /// <summary>True during a blink. Each figure blinks at its own times, every 2.5 to 5 seconds.</summary>
    bool Blinks
    {
        get
        {
            var time = App.Current.Clock.Now + Serial * 1.7;
            var turn = Math.Floor(time / BlinkEvery);
            var later = (turn * .618034 + Serial * .414214) % 1 * BlinkSpread;
            return time - turn * BlinkEvery - later is >= 0 and < BlinkLength;
        }
    }

    FigurePose? CurrentPose()
    {
        if (_shown is { } player) _pose?.Show(player);
        _shown = null;
        return _pose;
    }

    void PlaceBones()
    {
        if (CurrentPose() is not { } pose) return;
        foreach (var (bone, node) in _bones)
        {
            if (bone < 0 || node == null) continue;
            node.Position = new Vector3(pose.Joint(bone) * Zoom, 0);
            node.Angle = float.RadiansToDegrees(MathF.Atan2(pose[bone].M12, pose[bone].M11));
        }
    }
}
