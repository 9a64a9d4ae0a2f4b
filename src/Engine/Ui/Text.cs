namespace Wardens.Engine;

/// <summary>A text in its rectangle. The only markup is <c>&lt;color=#RRGGBB&gt;…&lt;/color&gt;</c>.</summary>
public sealed class Text : Drawable, IMeasured
{
    readonly TextLayout _layout = new();
    TextStyle _style = new();
    string _value = "";
    string? _key;

    /// <summary>Finds the words for a key in the player's language; what is no key stays as it is.</summary>
    public static Func<string, string> Translate { get; set; } = key => key;

    /// <summary>What is written.</summary>
    public string Value
    {
        get => _value;
        set
        {
            _key = null;
            Write(value);
        }
    }

    /// <summary>The key of its words in each language. A template does not look them up yet: it can be read on another thread, and may outlast a change of language.</summary>
    public string? Key
    {
        get => _key;
        set
        {
            _key = value;
            if (Node is { Awake: true }) WriteKey();
        }
    }

    /// <summary>The height of the letters.</summary>
    public float Font
    {
        get => _style.Size;
        set => Restyle(_style with { Size = value });
    }

    public bool Bold
    {
        get => _style.Bold;
        set => Restyle(_style with { Bold = value });
    }

    /// <summary>The width of the line around the letters, which cover its inner half.</summary>
    public override float Outline
    {
        get => _style.Outline;
        set => Restyle(_style with { Outline = value });
    }

    public override Color OutlineColor
    {
        get => _style.OutlineColor;
        set => Restyle(_style with { OutlineColor = value });
    }

    /// <summary>Where the lines stand in the rectangle: 0 to 1 from the left and from the bottom.</summary>
    public Vector2 Align
    {
        get => _style.Align;
        set => Restyle(_style with { Align = value });
    }

    /// <summary>Breaks lines at the rectangle's width.</summary>
    public bool Wrap { get; set; } = true;

    public int MaxLines
    {
        get => _style.MaxLines;
        set => Restyle(_style with { MaxLines = value });
    }

    /// <summary>A text that is too long for its rectangle shrinks down to this size; 0 leaves it as it is.</summary>
    public float MinFont
    {
        get => _style.MinSize;
        set => Restyle(_style with { MinSize = value });
    }

    /// <summary>The distance of lines in letter heights; 0 takes the usual one of the language.</summary>
    public float LineHeight
    {
        get => _style.LineHeight;
        set => Restyle(_style with { LineHeight = value });
    }

    public float LetterSpacing
    {
        get => _style.LetterSpacing;
        set => Restyle(_style with { LetterSpacing = value });
    }

    /// <summary>The size that its text needs now: in the rectangle's width, unless that follows the text.</summary>
    public Vector2 PreferredSize => Measure(Node.Rect is { } rect && Node.Get<Fit>() is not { Width: true } ? rect.Size.X : 0);

    /// <summary>Escapes markup characters in what players wrote, so that they show as they are.</summary>
    public static string Escape(string text) => TextLayout.Escape(text);

    /// <summary>Writes it anew after the language has changed.</summary>
    public void Refresh()
    {
        WriteKey();
        Changed();
    }

    public Vector2 Measure(float width)
    {
        _layout.Set(_value, _style, Area);
        return _layout.Measure(Wrap ? width : 0);
    }

    /// <summary>How far from the start of a line the letter at an index of the text begins, without its markup.</summary>
    internal float PlaceOf(int index)
    {
        Measure(0);
        var place = 0f;
        for (var i = 0; i < _layout.Ellipsis && _layout.Letters[i].At < index; i++)
            place += _layout.Letters[i].Advance * _layout.FontSize + _style.LetterSpacing;
        return place;
    }

    /// <summary>The gap between two letters of a line that is nearest to a place.</summary>
    internal int IndexAt(float place)
    {
        Measure(0);
        var at = 0f;
        for (var i = 0; i < _layout.Ellipsis; i++)
        {
            var advance = _layout.Letters[i].Advance * _layout.FontSize + _style.LetterSpacing;
            if (place < at + advance / 2) return _layout.Letters[i].At;
            at += advance;
        }
        return int.MaxValue;
    }

    protected override void Created() => WriteKey();

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        if (_value.Length == 0) return;
        _layout.Set(_value, _style, Area);
        var box = Node.Rect?.Local ?? Box.Of(-_layout.Size / 2, _layout.Size);
        painter.Draw(_layout, Matrix3x2.CreateTranslation(box.Min) * at, box.Size, look);
    }

    /// <summary>Each letter draws its own outline.</summary>
    private protected override void DrawOutline(Painter painter, in Matrix3x2 at, in Look look) { }

    Vector2 Area => Node.Rect is { } rect ? new Vector2(Wrap || MinFont > 0 ? rect.Size.X : 0, MinFont > 0 ? rect.Size.Y : 0) : Vector2.Zero;

    void WriteKey()
    {
        if (_key is not null) Write(Translate(_key));
    }

    void Write(string value)
    {
        if (_value == value) return;
        _value = value;
        Changed();
    }

    void Restyle(in TextStyle style)
    {
        if (_style == style) return;
        _style = style;
        Changed();
    }

    void Changed() => Node?.Rect?.Invalidate();
}
