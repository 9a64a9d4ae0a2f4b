namespace Wardens.Game;

/// <summary>A shape with a corner for each group of stats: the further out, the stronger. Held down, a name tells what counts there.</summary>
public sealed class znStatGraph : Widget
{
    const float MaxButton = 34;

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
            button.Rect!.Place = StatShape.Corner((int)group, (int)znStatGroupType.Count) * distance * new Vector2(1.15f, 1);
            znUIEventButton.EventBind(this, button, gameText: $"GT_Group_Stat_{group}");
        }
    }

    protected override string Tip(string name) => znGameText.GetText($"GT_Group_Stat_Desc_{name}");
}

/// <summary>Draws a shape whose corners lie between the middle and the rim of its rectangle, over the outline of the whole.</summary>
public sealed class StatShape : Drawable
{
    readonly MeshVertex[] _mesh = new MeshVertex[7];
    readonly short[] _triangles = new short[18];
    Color _ground, _line, _inside;

    public float[] Shares { get; set; } = [];

    /// <summary>The direction of a corner: the first is at the top, the others follow clockwise.</summary>
    public static Vector2 Corner(int index, int count)
    {
        var (x, y) = MathF.SinCos(MathF.Tau * index / count);
        return new Vector2(x, y);
    }

    protected override void Created() => (_ground, _line, _inside) = (Theme.ColorOf("well"), Theme.ColorOf("rim"), Theme.ColorOf("lantern 75%"));

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        DrawShape(painter, at, look, _line, 1.03f, []);
        DrawShape(painter, at, look, _ground, 1, []);
        if (Shares.Length > 0) DrawShape(painter, at, look, _inside, 1, Shares);
    }

    void DrawShape(Painter painter, in Matrix3x2 at, in Look look, Color color, float size, float[] shares)
    {
        var count = _mesh.Length - 1;
        _mesh[0] = new MeshVertex(Vector2.Zero, Vector2.Zero, color);
        for (var i = 0; i < count; i++)
        {
            var share = i < shares.Length ? Math.Clamp(shares[i], 0, 1) : 1;
            _mesh[i + 1] = new MeshVertex(Corner(i, count) * (size * share * Node.Rect!.Size.Y / 2), Vector2.Zero, color);
            (_triangles[i * 3], _triangles[i * 3 + 1], _triangles[i * 3 + 2]) = (0, (short)(i + 1), (short)((i + 1) % count + 1));
        }
        painter.DrawMesh(_mesh, _triangles, at, null, look);
    }
}
