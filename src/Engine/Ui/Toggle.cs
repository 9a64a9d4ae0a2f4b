namespace Wardens.Engine;

/// <summary>A button that is on or off. Below a <see cref="ToggleGroup"/> only one is on: a tab, a choice.</summary>
public sealed class Toggle : Button
{
    bool _on;

    /// <summary>Setting it raises no event; <see cref="Set"/> can.</summary>
    public bool On
    {
        get => _on;
        set => Set(value);
    }

    /// <summary>Shown while it is on.</summary>
    public Sprite? Chosen { get; set; }

    /// <summary>The colour of its words while it is on.</summary>
    public Color? ChosenColor { get; set; }

    /// <summary>Shown only while it is on.</summary>
    public Node? Mark { get; set; }

    public override bool IsHeard => base.IsHeard || Changed is not null || Group is { IsHeard: true };

    /// <summary>The player switched it, or code did with <c>notify</c>.</summary>
    public event Action<bool>? Changed;

    /// <summary>The group that it belongs to, if any.</summary>
    public ToggleGroup? Group
    {
        get
        {
            for (var node = Node.Parent; node is not null; node = node.Parent)
                if (node.Get<ToggleGroup>() is { } group) return group;
            return null;
        }
    }

    /// <summary>Switches it on or off. Switching it on switches off the others of its group.</summary>
    /// <param name="notify">Raises the events of all toggles that change.</param>
    public void Set(bool on, bool notify = false)
    {
        if (_on == on) return;
        _on = on;
        if (!IsCreated) return;
        var group = Group;
        if (on) group?.Release(this, notify);
        Show();
        if (!notify) return;
        Changed?.Invoke(on);
        if (on) group?.Tell(this);
    }

    private protected override void Accept()
    {
        if (!On || Group is not { AllowNone: false }) Set(!On, notify: true);
    }

    private protected override (Sprite? Sprite, Color? Color) State
    {
        get
        {
            var (sprite, color) = base.State;
            return !On ? (sprite, color) : Interactable ? (Chosen, ChosenColor) : (sprite ?? Chosen, color);
        }
    }

    protected override void Show()
    {
        base.Show();
        if (Mark) Mark.Active = On;
    }
}

/// <summary>Lets only one of the toggles below be on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>The one that is on can be switched off again.</summary>
    public bool AllowNone { get; set; }

    /// <summary>The toggles below, in the order of the tree.</summary>
    public IReadOnlyList<Toggle> Toggles => Node.GetAll<Toggle>();

    /// <summary>Index of the toggle that is on, or -1; setting it raises no event.</summary>
    [NotCopied]
    public int Index
    {
        get => Toggles.ToList().FindIndex(toggle => toggle.On);
        set => Choose(value);
    }

    internal bool IsHeard => Changed is not null;

    /// <summary>Another one is on.</summary>
    public event Action<int>? Changed;

    public void Choose(int index, bool notify = false)
    {
        var toggles = Toggles;
        if (index >= 0 && index < toggles.Count) toggles[index].Set(true, notify);
        else foreach (var toggle in toggles) toggle.Set(false, notify);
    }

    internal void Release(Toggle chosen, bool notify)
    {
        foreach (var toggle in Toggles)
            if (toggle != chosen) toggle.Set(false, notify);
    }

    internal void Tell(Toggle chosen) => Changed?.Invoke(Toggles.ToList().IndexOf(chosen));
}
