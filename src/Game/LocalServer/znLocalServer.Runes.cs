namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Makes a rune with options of its own. The caller puts it into the list.</summary>
    public znRuneInfoParam CreateRune(znDataInfoItem row)
    {
        var rune = new znRuneInfoParam { key = row._key, uid = znDB_Account.GetUID(id => db_rune.GetRuneInfo(id) is not null), itemType = (int)row.type };
        CreateItemOption(row.type, otherDataList.GetRandomRuneOptionCount(row.grade), rune.options);
        rune.optionCount = rune.options.Count;
        db_rune.SaveCollectRune(row);
        UpdateQuest(znE_QUEST_TYPE.Collect, "Rune", "", rune.key);
        if (row.grade > 4)
            foreach (var option in rune.options) ItemLog.Add($"{rune.key}", option.statType, option.grade, option.value * 100, znLogReason.I_RuneGetOptions);
        return rune;
    }

    /// <summary>Adds random options, of the stats and grades that a kind of item can have.</summary>
    public static void CreateItemOption(znE_ITEM_TYPE type, int count, List<znItemOptionInfoParam> options)
    {
        var able = (from stat in otherDataList.GetRuneSubOptionList(type) ?? []
                    from grade in otherDataList.itemOptionGrade
                    let lowest = Stats(grade.minKey, stat)
                    let highest = Stats(grade.maxKey, stat)
                    where lowest > 0 && highest > 0
                    select (grade.grade, stat, lowest, highest, grade.rate)).ToList();
        for (var i = 0; i < count && able.Count > 0; i++)
        {
            var (grade, stat, lowest, highest, _) = able[Math.Max(Draw.Pick(able, option => option.rate), 0)];
            options.Add(new() { uid = znDB_Account.GetUID(), grade = grade, statType = (int)stat, value = lowest + Draw.Upto(highest - lowest), isPercent = true });
        }

        static float Stats(int key, znE_STAT stat) =>
            Find<znDataInfoStat>(key, znDataInfoType.ItemStat)?.stat[(int)stat] ?? 0;
    }

    /// <summary>Takes a rune off the character that wears it. False when nobody does.</summary>
    public bool UnEquipRune(znRuneInfoParam rune)
    {
        if (rune.ownerKey <= 0) return false;
        var owner = GetLeaderInfo(rune.ownerKey);
        var isWorn = owner?.runeEquipInfo?.uid == rune.uid;
        if (isWorn)
        {
            owner!.runeEquipInfo = null;
            SaveLeaderInfo(owner);
        }
        else Log.Error($"{rune.ownerKey} does not wear the rune {rune.uid}");
        rune.ownerKey = 0;
        db_rune.SaveOwner(rune);
        return isWorn;
    }
}
