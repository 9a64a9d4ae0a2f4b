namespace Wardens.Game;

/// <summary>The members of the watch that follow the captain at a level (the key), and where they stand.</summary>
public sealed class znDataInfoPlayerDeckGroup(RowReader r) : znDataInfoBase(r)
{
    public int formationId { get; } = r.Key("Formation", znDataInfoType.PlayerDeckFormation);
    public int memberInfoId { get; } = r.Key("Member", znDataInfoType.PlayerDeckMemberInfo);

    /// <summary>The captain's level at which a place is first filled; null when it never is.</summary>
    public static int? LevelOf(int index)
    {
        int? first = null;
        foreach (var row in All<znDataInfoPlayerDeckGroup>())
            if (row.Members.Count > index && (first is null || row._key < first)) first = row._key;
        return first;
    }

    /// <summary>Each member with its place.</summary>
    public List<(int Member, Vector3 Position)> GetMemberList() => [.. Slots(Members.Count).Select(slot => (slot.Member, slot.Position))];

    /// <summary>Every place that the captain can ever fill, with 0 for an empty one.</summary>
    public List<(int Index, int Member, Vector3 Position)> GetTotalMemberlist() =>
        [.. Slots(otherData.maxPlayerMemberSlot)];

    List<int> Members => Need<znDataInfoPlayerDeckMemberInfo>(memberInfoId)?.memberKeyList ?? [];

    IEnumerable<(int Index, int Member, Vector3 Position)> Slots(int count)
    {
        var (formation, members) = (Need<znDataInfoPlayerDeckFormation>(formationId), Members);
        if (formation is null) yield break;
        for (var i = 0; i < count; i++) yield return (i, members.ElementAtOrDefault(i), formation.GetFormation(i));
    }
}

/// <summary>The places of the watch on the battle ground.</summary>
public sealed class znDataInfoPlayerDeckFormation(RowReader r) : znDataInfoBase(r)
{
    internal const int SlotCount = 28;

    public List<Vector3> formationList { get; } = Positions(r);

    public Vector3 GetFormation(int index)
    {
        if (index >= 0 && index < formationList.Count) return formationList[index];
        Fail("Index Error! ID : {0}");
        return Vector3.Zero;
    }

    static List<Vector3> Positions(RowReader r)
    {
        var positions = new List<Vector3>();
        for (var n = 1; n <= SlotCount; n++)
        {
            if (!r.Has("Pos_{0}", n)) r.Fail("Pos 수 부족! 슬롯은 {1}개까지 존재해야함 ID : {0}", $"{SlotCount}");
            var parts = r.Text("Pos_{0}", n, nameof(formationList)).Replace(" ", "").Split(',');
            if (parts.Length < 2) r.Fail("X,Y 값 부족! X와 Y값을 ,로 구분해서 넣어주세요 ID : {0}");
            else positions.Add(new Vector3(Part(r, parts[0], "X값 오류!! ID : {0}"), Part(r, parts[1], "Y값 오류!! ID : {0}"), 0));
        }
        return positions;
    }

    static float Part(RowReader r, string text, string message)
    {
        if (!Cells.TryNumber(text, out var value)) r.Warn(message);
        return (float)value;
    }
}

/// <summary>Who stands in the places of a formation, in their order.</summary>
public sealed class znDataInfoPlayerDeckMemberInfo(RowReader r) : znDataInfoBase(r)
{
    /// <summary>The members without the empty slots between them.</summary>
    public List<int> memberKeyList { get; } = Members(r);

    static List<int> Members(RowReader r)
    {
        const int count = znDataInfoPlayerDeckFormation.SlotCount;
        if (Enumerable.Range(1, count).Any(n => !r.Has("Slot_{0}", n))) r.Fail("Slot 수 부족! 슬롯은 {1}개까지 존재해야함 ID : {0}", $"{count}");
        return r.Keys("Slot_{0}", znDataInfoType.Character, count, nameof(memberKeyList));
    }
}
