/*
 * Collects the uids of runes in _runeList and sends them in one request. Touches add or remove
 * single runes, and the grade toggles add or remove a whole grade. Both paths end in
 * UpdateDismentleList, which redraws the total, the marks in the box and the list from _runeList.
 */
namespace Wardens.Game;

/// <summary>Grinds runes to dust, singly or by whole grades, and says before how much there will be.</summary>
public sealed class znUIRuneDismentleView : znUIRuneTapBase
{
    [Child] znUIListView<znUIRuneInfoItem> ListView;
    [Child] Text Count;
    [Child] Button BtnDismentle;

    readonly List<ulong> _runeList = [];

    protected override void Opened() => Clear();

    public override void SetTapData(object? param) => UpdateDismentleList();

    public override void SetData(znRuneInfo rune)
    {
        if (!_runeList.Contains(rune.uid)) _runeList.Add(rune.uid);
        UpdateDismentleList();
    }

    public override void RemoveData(znRuneInfo? rune)
    {
        if (rune is not null) _runeList.Remove(rune.uid);
        else Clear();
        UpdateDismentleList();
    }

    void Clear()
    {
        // Nothing is redrawn here; that is left to the next UpdateDismentleList.
        _runeList.Clear();
        for (var grade = 1; grade <= (int)znE_GRADE.SSR; grade++) ToggleOf(grade).On = false;
    }

    Toggle ToggleOf(int grade) => Node.Find($"TG_{grade}")!.Get<Toggle>()!;

    void UpdateDismentleList()
    {
        // The box may have changed.
        _runeList.RemoveAll(uid => Player.GetRuneInfo(uid) is null);
        // No entry can be null, since uids without a rune were removed just before.
        var runes = _runeList.ConvertAll(uid => Player.GetRuneInfo(uid)!);
        Count.Value = znGameText.GetCommaString(runes.Sum(rune => otherDataList.GetRuneDismentleValue(rune.data!.grade)));
        BtnDismentle.Interactable = runes.Count > 0;
        RuneListView?.SetCombineData(0, 0, znRuneListAttr.ShowMaxGrade);
        RuneListView?.Mark(_runeList);
        ListView.Fill(runes, (cell, rune) => cell.SetData(rune));
    }

    [Button("TG_1"), Button("TG_2"), Button("TG_3"), Button("TG_4"), Button("TG_5"), Button("TG_6")]
    void SelectGrade(string name)
    {
        // The last character of the button's name is the grade: "TG_3" gives '3' - '0' = 3.
        var grade = name[^1] - '0';
        var runes = new List<znRuneInfo>();
        Player.GetRuneCombineEnableList(grade, 0, runes, znRuneListAttr.ShowMaxGrade);
        var uids = runes.Select(rune => rune.uid).ToHashSet();
        // Removed first in either case, so runes already chosen singly are not listed twice when
        // the toggle is on. When it is off, this is all that happens.
        _runeList.RemoveAll(uids.Contains);
        if (ToggleOf(grade).On) _runeList.AddRange(uids);
        UpdateDismentleList();
    }

    [Button("BtnDismentle")]
    void Dismentle()
    {
        if (_runeList.Count > 0) znRuneDismentlePacket.Request(_runeList);
    }
}
