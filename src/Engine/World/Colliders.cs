namespace Wardens.Engine;

/// <summary>Lets its node be found by point, box and ray; it blocks no one.</summary>
public sealed class Collider : Area
{
    protected override void Activated() => App.Current.Colliders.All.Add(this);

    protected override void Deactivated() => App.Current.Colliders.All.Remove(this);
}

/// <summary>Finds the colliders at a place in the world. The results start with the one that is drawn last, and so lies on top.</summary>
/// <remarks>A query for a layer sees only nodes on it (<see cref="Node.Layer"/>); without one it sees all.</remarks>
public sealed class Colliders
{
    internal readonly List<Collider> All = [];

    public IReadOnlyList<Collider> At(Vector3 point, string layer = "") => Along(point, Vector3.Zero, layer);

    /// <summary>What a straight way from a point meets, its beginning and end included.</summary>
    public IReadOnlyList<Collider> Along(Vector3 from, Vector3 way, string layer = "")
    {
        var found = new List<Collider>();
        foreach (var collider in All)
            if (Matches(collider, layer) && Plane.Meets(collider.Outline, from.AsVector2(), way.AsVector2())) found.Add(collider);
        return Sorted(found);
    }

    /// <summary>The colliders that overlap an upright box.</summary>
    public IReadOnlyList<Collider> In(Vector3 centre, Vector2 size, string layer = "")
    {
        Vector2 middle = centre.AsVector2(), across = new(size.X / 2, 0), up = new(0, size.Y / 2);
        ReadOnlySpan<Vector2> box = [middle - across - up, middle + across - up, middle + across + up, middle - across + up];
        var found = new List<Collider>();
        foreach (var collider in All)
            if (Matches(collider, layer) && Plane.Overlap(collider.Outline, box)) found.Add(collider);
        return Sorted(found);
    }

    static bool Matches(Collider collider, string layer)
    {
        if (!collider.Enabled) return false;
        if (layer == "") return true;
        var node = collider.Node;
        while (node.Layer == "" && node.Parent is { } parent) node = parent;
        return node.Layer == layer;
    }

    static List<Collider> Sorted(List<Collider> found)
    {
        if (found.Count > 1) found.Sort(static (a, b) => Compare(b.Node, a.Node));
        return found;
    }

    static int Compare(Node a, Node b)
    {
        var order = DrawOrder(a).CompareTo(DrawOrder(b));
        return order != 0 || ReferenceEquals(a, b) ? order : CompareInTree(a, b);
    }

    static int DrawOrder(Node? node)
    {
        for (; node is not null; node = node.Parent)
            if (node.DrawOrder is { } order) return order;
        return 0;
    }

    /// <summary>A parent is drawn before its children, and siblings in their order.</summary>
    static int CompareInTree(Node a, Node b)
    {
        int depthA = Depth(a), depthB = Depth(b);
        Node aboveA = a, aboveB = b;
        for (var i = depthA; i > depthB; i--) aboveA = aboveA.Parent!;
        for (var i = depthB; i > depthA; i--) aboveB = aboveB.Parent!;
        if (ReferenceEquals(aboveA, aboveB)) return depthA.CompareTo(depthB);
        while (!ReferenceEquals(aboveA.Parent, aboveB.Parent)) (aboveA, aboveB) = (aboveA.Parent!, aboveB.Parent!);
        return aboveA.Index.CompareTo(aboveB.Index);
    }

    static int Depth(Node node)
    {
        var depth = 0;
        for (var parent = node.Parent; parent is not null; parent = parent.Parent) depth++;
        return depth;
    }
}
