namespace Wardens.Game;

/// <summary>Filters a box of runes by grade and by whether they are worn. The box is told when the popup closes.</summary>
public sealed class znUIRuneFilter : znUIPopup<znUIRuneListView>
{
    FilterGroup _gradefilter = null!, _equipfilter = null!;

    public override bool isFilledOnce => true;

    public override void SetData() => (_gradefilter.Value, _equipfilter.Value) = (Subject.gradeFilter, Subject.equipFilter);

    public override void Event_Click(string name)
    {
        _gradefilter.Click(name);
        _equipfilter.Click(name);
        base.Event_Click(name);
    }

    public override void Close()
    {
        Subject.SetData(_gradefilter.Value, _equipfilter.Value);
        base.Close();
    }

    protected override void Created()
    {
        _gradefilter = new(this, ("GradeALL", (ulong)znE_FILTER_GRADE.None),
            Enumerable.Range(1, 6).Select(grade => ($"{(znE_GRADE)grade}", (ulong)znGameUtil.ConvertGrade(grade))));
        _equipfilter = new(this, ("EquipALL", (ulong)znE_FILTER_GRADE.Equip_All), [("Equip", (ulong)znE_FILTER_GRADE.Equip), ("UnEquip", (ulong)znE_FILTER_GRADE.UnEquip)]);
    }
}
