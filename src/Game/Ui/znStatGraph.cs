namespace Wardens.Game;

/// <summary>A shape with a corner for each group of stats: the further out, the stronger. Holding down a group's name explains it.</summary>
public sealed class znStatGraph : Widget
{
    const float MaxButton = 26;

    [Child] StatShape Graph;
    [Child] Node Buttons;

    /// <summary>Shows a share for each group; 1 reaches the rim.</summary>
    public void SetData(float[] stats) => Graph.Shares = stats;

    protected override void Created()
    {
        var distance = Graph.Node.Rect!.Size.Y / 2 + MaxButton;
        for (var group = znStatGroupType.Attack; group < znStatGroupType.Count; group++)
        {
            if (Buttons.Find(group.ToString()) is not { } button)
            {
                Log.Error($"StatGraph Icon Not Found {group}");
                continue;
            }
            // Words are wider than high.
            button.Rect!.Place = StatShape.Corner((int)group, (int)znStatGroupType.Count) * distance * new Vector2(1.22f, 1);
            znUIEventButton.EventBind(this, button, gameText: $"GT_Group_Stat_{group}");
        }
    }

    protected override string GetTooltip(string name) => znGameText.GetText($"GT_Group_Stat_Desc_{name}");
}

/// <summary>Draws a shape whose corners lie between the middle and the rim of its rectangle.</summary>
public sealed class StatShape : Drawable
{
    readonly MeshVertex[] _mesh = new MeshVertex[7];
    readonly short[] _triangles = new short[18];
    Color _line, _inside;

    public float[] Shares { get; set; } = [];

    /// <summary>The picture of an edge, which is stretched to the edge's length.</summary>
    public Sprite? Edge { get; set; }

    /// <summary>The direction of a corner: the first is at the top, the others follow clockwise.</summary>
    public static Vector2 Corner(int index, int count)
    {
        var (x, y) = MathF.SinCos(MathF.Tau * index / count);
        return new Vector2(x, y);
    }

    protected override void Created() => (_line, _inside) = (Theme.ColorOf("lantern"), Theme.ColorOf("lantern 60%"));

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        var count = Shares.Length;
        if (count == 0) return;
        _mesh[0] = new MeshVertex(Vector2.Zero, Vector2.Zero, _inside);
        for (var i = 0; i < count; i++)
        {
            _mesh[i + 1] = new MeshVertex(Corner(i, count) * (Shares[i] * Node.Rect!.Size.Y / 2), Vector2.Zero, _inside);
            (_triangles[i * 3], _triangles[i * 3 + 1], _triangles[i * 3 + 2]) = (0, (short)(i + 1), (short)((i + 1) % count + 1));
        }
        painter.DrawMesh(_mesh, _triangles, at, null, look);
        for (var i = 0; i < count; i++) DrawEdge(painter, _mesh[i + 1].Position, _mesh[(i + 1) % count + 1].Position, at, look);
    }

    void DrawEdge(Painter painter, Vector2 from, Vector2 to, in Matrix3x2 at, in Look look)
    {
        var (along, width) = (to - from, Edge!.Size.Y);
        var turned = Matrix3x2.CreateTranslation(width / -2, width / -2) * Matrix3x2.CreateRotation(MathF.Atan2(along.Y, along.X)) * Matrix3x2.CreateTranslation(from);
        painter.DrawSliced(Edge, turned * at, new Vector2(along.Length() + width, width), look.Tinted(_line));
    }
}
