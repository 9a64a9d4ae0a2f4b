namespace Wardens.Engine;

/// <summary>How a group lines up its children.</summary>
public enum Flow { Row, Column, Grid }

/// <summary>Places its children in a row, a column or a grid; switched off, it leaves them where they are.</summary>
public sealed class Group : Component, IMeasured, IArranger
{
    public Flow Flow { get; set; }

    /// <summary>Free room at the left, top, right and bottom.</summary>
    public Borders Pad { get; set; }

    /// <summary>Between neighbours, and between the lines of a grid.</summary>
    public Vector2 Gap { get; set; }

    /// <summary>Where the children stand in what is left over: 0 to 1 from the left and from the bottom.</summary>
    /// <remarks>By default a row is centred vertically and starts at the left; everything else starts at the top left.</remarks>
    public Vector2? Align { get; set; }

    /// <summary>Children take the whole width of a column, or the whole height of a row.</summary>
    public bool Stretch { get; set; }

    /// <summary>The children of a row share its width equally.</summary>
    public bool Share { get; set; }

    /// <summary>How many stand side by side in a grid; 0 for as many as fit.</summary>
    public int Columns { get; set; }

    Vector2 Room => new(Pad.Left + Pad.Right, Pad.Top + Pad.Bottom);

    protected override void Created() => Node.Rect!.Arrangers++;

    Vector2 IMeasured.Measure(float width) => Enabled ? Walk(width - Room.X, null) + Room : Vector2.Zero;

    void IArranger.Place()
    {
        var inner = Vector2.Max(Vector2.Zero, Node.Rect!.Size - Room);
        Walk(inner.X, inner);
    }

    /// <summary>Goes through the children as they will stand in that width, and returns the size that they take.</summary>
    /// <param name="inner">The size to place them in; without it they are only measured.</param>
    Vector2 Walk(float width, Vector2? inner)
    {
        // Places count from the top left corner, y down, as children are read.
        var start = Vector2.Zero;
        var align = Align is { } own ? new Vector2(own.X, 1 - own.Y) : Flow == Flow.Row ? new Vector2(0, 0.5f) : Vector2.Zero;
        if (inner is { } whole) start = (whole - Walk(width, null)) * align;
        var share = Share && Flow == Flow.Row ? SharedWidth(width) : (float?)null;
        Vector2 at = default, content = default;
        float line = 0;
        var inLine = 0;
        foreach (var child in Node.ChildList)
        {
            if (child is not { Active: true, Rect: { } rect } || child.Get<Loose>() is not null) continue;
            var size = share is { } part ? Layout.Measure(rect, part, fill: true)
                : Layout.Measure(rect, Flow == Flow.Row ? Math.Max(1, width - at.X) : width, fill: Stretch && Flow == Flow.Column && inner is not null);
            if (Flow == Flow.Grid && inLine > 0 && (Columns > 0 ? inLine == Columns : at.X + size.X > width + 0.01f))
            {
                at = new Vector2(0, at.Y + line + Gap.Y);
                (line, inLine) = (0, 0);
            }
            if (inner is { } room)
            {
                if (Stretch && Flow == Flow.Row) size.Y = room.Y;
                // In a row or column each child is aligned across on its own, not as part of the whole.
                Put(rect, size, at + Flow switch
                {
                    Flow.Row => new Vector2(start.X, (room.Y - size.Y) * align.Y),
                    Flow.Column => new Vector2((room.X - size.X) * align.X, start.Y),
                    _ => start,
                });
            }
            content = Vector2.Max(content, at + size);
            line = Math.Max(line, size.Y);
            inLine++;
            if (Flow == Flow.Column) at.Y += size.Y + Gap.Y;
            else at.X += size.X + Gap.X;
        }
        return content;
    }

    float SharedWidth(float width)
    {
        var count = 0;
        foreach (var child in Node.ChildList)
            if (child is { Active: true, Rect: not null } && child.Get<Loose>() is null) count++;
        return (width - Gap.X * (count - 1)) / Math.Max(1, count);
    }

    void Put(Rect child, Vector2 size, Vector2 topLeft)
    {
        child.Size = size;
        var box = Node.Rect!.Local;
        var place = new Vector2(box.Min.X + Pad.Left + topLeft.X, box.Max.Y - Pad.Top - topLeft.Y - size.Y) + size * child.Pivot;
        child.Node.Position = new Vector3(place, child.Node.Position.Z);
    }
}

/// <summary>Keeps a child from being placed by its group.</summary>
public sealed class Loose : Component;
