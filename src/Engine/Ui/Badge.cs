using System.Globalization;

namespace Wardens.Engine;

/// <summary>Tells how many new things wait, up to "99+"; at 0 its node is switched off.</summary>
public sealed class Badge : Component
{
    int _count = 1;

    public int Count
    {
        get => _count;
        set
        {
            _count = value;
            if (IsCreated) Show();
        }
    }

    protected override void Created() => Show();

    void Show()
    {
        Node.Active = _count > 0;
        if (Node.Find("Text")?.Get<Text>() is { } text) text.Value = _count > 99 ? "99+" : _count.ToString(CultureInfo.InvariantCulture);
    }
}

/// <summary>Shows <see cref="Count"/> of its children, and more of them pale up to <see cref="Of"/>: the stars of a rank, the steps of a way.</summary>
public sealed class Tally : Component
{
    int _count, _of;

    public int Count
    {
        get => _count;
        set
        {
            _count = value;
            if (IsCreated) Show();
        }
    }

    /// <summary>How many children show in all, pale ones included.</summary>
    public int Of
    {
        get => _of;
        set
        {
            _of = value;
            if (IsCreated) Show();
        }
    }

    protected override void Created() => Show();

    void Show()
    {
        for (var i = 0; i < Node.ChildList.Count; i++)
        {
            var child = Node.ChildList[i];
            child.Active = i < Math.Max(_count, _of);
            if (child.Get<Image>() is { } image) image.Color = image.Color with { A = (byte)(i < _count ? 255 : 64) };
        }
    }
}
