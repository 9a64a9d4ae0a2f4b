namespace Wardens.Game;

/// <summary>Toggles of which one or more can be on, beside one that stands for all of them. The screen passes its clicks on to <see cref="Click"/>.</summary>
public sealed class FilterGroup
{
    readonly (Toggle Toggle, ulong Value) _all;
    readonly List<(Toggle Toggle, ulong Value)> _choices;

    /// <param name="all">The name of the toggle for all, and its value.</param>
    public FilterGroup(Widget screen, (string Name, ulong Value) all, IEnumerable<(string Name, ulong Value)> choices)
    {
        _all = Bind(all);
        _choices = [.. choices.Select(Bind)];

        (Toggle, ulong) Bind((string Name, ulong Value) choice)
        {
            var node = screen.Node.Find(choice.Name)!;
            znUIEventButton.EventBind(screen, node);
            return (node.Get<Toggle>()!, choice.Value);
        }
    }

    /// <summary>The values of the toggles that are on, as bits. Setting 0 turns on the toggle for all.</summary>
    public ulong Value
    {
        get;
        set
        {
            field = value == 0 ? _all.Value : value;
            _all.Toggle.On = field == _all.Value;
            foreach (var (toggle, own) in _choices) toggle.On = field != _all.Value && (field & own) != 0;
        }
    }

    /// <summary>Does what the player has pressed, if it is one of these.</summary>
    public void Click(string name)
    {
        if (name == _all.Toggle.Node.Name) Value = _all.Value;
        else if (_choices.Find(choice => choice.Toggle.Node.Name == name) is { Toggle: { } toggle, Value: var value })
            Value = toggle.On ? Value & ~_all.Value | value : Value & ~value;
    }
}
