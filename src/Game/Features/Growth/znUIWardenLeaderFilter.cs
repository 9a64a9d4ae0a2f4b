/*
 * Copies the target's two filters into button groups, lets clicks change only those groups, and
 * hands both values back through SetFilter on closing.
 */
namespace Wardens.Game;

/// <summary>Narrows a list of wardens by attribute and class. The list hears of it when the popup is closed.</summary>
public sealed class znUIWardenLeaderFilter : znUIPopup<znLeaderFilterTarget>
{
    FilterGroup _filter = null!, _filterClass = null!;

    public override bool isFilledOnce => true;

    public override void SetData() => (_filter.Value, _filterClass.Value) = (Subject.attributes.attr, Subject.classes.attr);

    public override void Event_Click(string name)
    {
        // Both groups and the base class get each name, so a group has to cope with names that are
        // not its own.
        _filter.Click(name);
        _filterClass.Click(name);
        base.Event_Click(name);
    }

    public override void Close()
    {
        Subject.SetFilter(_filter.Value, _filterClass.Value);
        base.Close();
    }

    protected override void Created()
    {
        // Takes five consecutive enum values from Fire on; their names become the button names, so
        // reordering the enum changes this group.
        _filter = new(this, ("All", (ulong)znAttributeType.Filter_All),
            Enumerable.Range((int)znAttributeType.Fire, 5).Select(type => ($"{(znAttributeType)type}", (ulong)znGameUtil.GetFilterType((znAttributeType)type))));
        _filterClass = new(this, ("All_Class", (ulong)znClassFilter.All),
            Enum.GetValues<znClassFilter>().Where(type => type != znClassFilter.All).Select(type => ($"{type}", (ulong)type)));
    }
}
