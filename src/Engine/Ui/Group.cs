namespace Wardens.Engine;

/// <summary>How a group lines up its children.</summary>
public enum Flow { Row, Column, Grid }

/// <summary>Places its children in a row, a column or a grid; switched off, it leaves them where they are.</summary>
public sealed class Group : Component, IMeasured
{
    public Flow Flow { get; set; }

    /// <summary>Free room at the left, top, right and bottom.</summary>
    public Borders Pad { get; set; }

    /// <summary>Between neighbours, and between the lines of a grid.</summary>
    public Vector2 Gap { get; set; }

    /// <summary>Where the children stand in what is left over: 0 to 1 from the left and from the top.</summary>
    public Vector2 Align { get; set; }

    /// <summary>Children take the whole width of a column, or the whole height of a row.</summary>
    public bool Stretch { get; set; }

    /// <summary>How many stand side by side in a grid; 0 for as many as fit.</summary>
    public int Columns { get; set; }

    protected override void Created() => Node.Rect!.Arrangers++;

    Vector2 Room => new(Pad.Left + Pad.Right, Pad.Top + Pad.Bottom);

    Vector2 IMeasured.Measure(float width) => Enabled ? Walk(width, null) + Room : Vector2.Zero;

    /// <summary>Puts the children where they belong.</summary>
    internal void Place()
    {
        if (!Enabled) return;
        var size = Node.Rect!.Size;
        var content = Walk(size.X, null);
        var left = (size - Room - content) * Align;
        // From the top left corner, y down, as children are read.
        Walk(size.X, new Vector2(Pad.Left + left.X, Pad.Top + left.Y), size - Room);
    }

    /// <summary>Goes through the children as they will stand; with a start it also places them. Answers the room that they take.</summary>
    Vector2 Walk(float width, Vector2? start, Vector2 inner = default)
    {
        var at = Vector2.Zero;
        var content = Vector2.Zero;
        var line = 0f;
        var inLine = 0;
        foreach (var child in Node.ChildList)
        {
            if (child is not { Active: true, Rect: { } rect } || child.Get<Loose>() is not null) continue;
            var size = Layout.Measure(rect, Stretch && Flow == Flow.Column ? width - Room.X : null);
            if (Stretch && Flow == Flow.Row && start is not null) size.Y = inner.Y;
            if (Flow == Flow.Grid && inLine > 0 && (Columns > 0 ? inLine == Columns : at.X + size.X > width - Room.X + 0.01f))
            {
                at = new Vector2(0, at.Y + line + Gap.Y);
                (line, inLine) = (0, 0);
            }
            if (start is { } origin) Put(rect, size, origin + at + Across(size, inner, origin));
            content = Vector2.Max(content, at + size);
            line = Math.Max(line, size.Y);
            inLine++;
            if (Flow == Flow.Column) at.Y += size.Y + Gap.Y;
            else at.X += size.X + Gap.X;
        }
        return content;
    }

    /// <summary>In a row or column each child is aligned across on its own, not as part of the whole.</summary>
    Vector2 Across(Vector2 size, Vector2 inner, Vector2 origin) => Flow switch
    {
        Flow.Row => new Vector2(0, Pad.Top + (inner.Y - size.Y) * Align.Y - origin.Y),
        Flow.Column => new Vector2(Pad.Left + (inner.X - size.X) * Align.X - origin.X, 0),
        _ => Vector2.Zero,
    };

    void Put(Rect child, Vector2 size, Vector2 topLeft)
    {
        child.Size = size;
        var box = Node.Rect!.Local;
        var place = new Vector2(box.Min.X + topLeft.X, box.Max.Y - topLeft.Y - size.Y) + size * child.Pivot;
        child.Node.Position = new Vector3(place, child.Node.Position.Z);
    }
}

/// <summary>Keeps a child of a group out of its line.</summary>
public sealed class Loose : Component;
