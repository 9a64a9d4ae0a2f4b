namespace Wardens.Game;

/// <summary>Narrows a list of wardens by attribute and class. The list hears of it when the popup is closed beside it.</summary>
public sealed class znUIWardenLeaderFilter : znUIPopup<znLeaderFilterTarget>
{
    const string AllAttributes = "All", AllClasses = "All_Class";

    readonly znAttrFlags<znAttributeType> _filter = new(znAttributeType.Filter_All);
    readonly znAttrFlags<znClassFilter> _filterClass = new(znClassFilter.All);

    static readonly (string Name, znAttributeType Value)[] Attributes =
        [.. Enumerable.Range((int)znAttributeType.Fire, 5).Select(type => ($"{(znAttributeType)type}", znGameUtil.GetFilterType((znAttributeType)type)))];

    static readonly (string Name, znClassFilter Value)[] Classes =
        [.. Enum.GetValues<znClassFilter>().Where(type => type != znClassFilter.All).Select(type => ($"{type}", type))];

    public override void SetData()
    {
        _filter.SetValue(Subject.attributes.attr);
        _filterClass.SetValue(Subject.classes.attr);
        Show();
    }

    public override void Event_Click(string name)
    {
        if (name == AllAttributes || Choose(name, Attributes, _filter, znAttributeType.Filter_All)) _filter.SetValue((ulong)znAttributeType.Filter_All);
        if (name == AllClasses || Choose(name, Classes, _filterClass, znClassFilter.All)) _filterClass.SetValue((ulong)znClassFilter.All);
        if (name != "TouchClose")
        {
            Show();
            return;
        }
        Subject.SetFilter(_filter.attr, _filterClass.attr);
        Close();
    }

    protected override void Created()
    {
        foreach (var name in (string[])[AllAttributes, AllClasses, .. Attributes.Select(entry => entry.Name), .. Classes.Select(entry => entry.Name)])
            znUIEventButton.EventBind(this, Node.Find(name)!);
    }

    /// <summary>Adds one to a filter, or takes it out. True when nothing is left, which lets everybody through.</summary>
    bool Choose<T>(string name, (string Name, T Value)[] choices, znAttrFlags<T> filter, T all) where T : unmanaged, Enum
    {
        if (Array.Find(choices, choice => choice.Name == name) is not { Name: not null } chosen) return false;
        filter.RemoveAttr(all);
        filter.SetAttr(chosen.Value, Node.Find(name)!.Get<Toggle>()!.On);
        return filter.attr == 0;
    }

    void Show()
    {
        Set(AllAttributes, _filter.IsAttr(znAttributeType.Filter_All));
        foreach (var (name, value) in Attributes) Set(name, !_filter.IsAttr(znAttributeType.Filter_All) && _filter.IsAttr(value));
        Set(AllClasses, _filterClass.IsAttr(znClassFilter.All));
        foreach (var (name, value) in Classes) Set(name, !_filterClass.IsAttr(znClassFilter.All) && _filterClass.IsAttr(value));

        void Set(string name, bool on) => Node.Find(name)!.Get<Toggle>()!.On = on;
    }
}
