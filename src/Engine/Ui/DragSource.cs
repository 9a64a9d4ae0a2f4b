namespace Wardens.Engine;

/// <summary>Lets the player pick its node up: a copy follows the pointer, while the node itself waits half seen.</summary>
public sealed class DragSource : Control, IDrag
{
    float _opacity = 1;

    /// <summary>The copy that follows the pointer.</summary>
    [NotCopied]
    public Node? Copy { get; private set; }

    /// <summary>Size of the copy as a multiple of the node's.</summary>
    public float Growth { get; set; } = 1.2f;

    /// <summary>Whether there is something to pick up now.</summary>
    public Func<bool>? CanPickUp { get; set; }

    public event Action? Began, Ended;

    public bool CanDrag(Vector2 way) => InteractableInTree && CanPickUp?.Invoke() != false;

    public void DragBegin(Pointer pointer)
    {
        var size = Node.Rect!.Size;
        Copy = Node.Clone(UiRoot.Of(Node));
        Copy.Get<DragSource>()!.Destroy();
        var rect = Copy.Rect!;
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new Vector2(0.5f);
        rect.Size = size;
        Copy.Scale = Node.Scale * Growth;
        Copy.GetOrAdd<Veil>().Catches = false;
        var veil = Node.GetOrAdd<Veil>();
        _opacity = veil.Opacity;
        veil.Opacity = _opacity / 2;
        Drag(pointer);
        Began?.Invoke();
    }

    public void Drag(Pointer pointer)
    {
        if (Copy) Copy.WorldPosition = new Vector3(pointer.Position, 0);
    }

    public void DragEnd(Pointer pointer)
    {
        if (!PutDown()) return;
        Ended?.Invoke();
    }

    protected override void Deactivated() => PutDown();

    bool PutDown()
    {
        if (!Copy) return false;
        Copy.Destroy();
        Copy = null;
        Node.Get<Veil>()!.Opacity = _opacity;
        return true;
    }
}

/// <summary>Takes what is dropped on it.</summary>
public sealed class DropTarget : Component, IDrop
{
    /// <summary>With the node that was dragged.</summary>
    public event Action<Node>? Dropped;

    public void Drop(Pointer pointer)
    {
        if (pointer.Dragged is { } dragged && dragged) Dropped?.Invoke(dragged);
    }
}
