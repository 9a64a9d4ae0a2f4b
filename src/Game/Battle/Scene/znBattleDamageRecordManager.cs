namespace Wardens.Game;

/// <summary>Records how much each actor on the player's side deals, takes and heals.</summary>
public sealed class znBattleDamageRecordManager : Component
{
    readonly Dictionary<ulong, znDamageRecord> recordDic = [];

    public static bool CheckType(znTeamType team) => team == znTeamType.Ally;

    public void Clear() => recordDic.Clear();

    public void AddCharacter(znCharacterInfo info)
    {
        if (CheckType(info.data.teamType) && !recordDic.ContainsKey(info.uid)) recordDic.Add(info.uid, new());
    }

    /// <summary>What the actor has done himself.</summary>
    public znDamageRecord GetRecord(znCharacterInfo info) => recordDic.GetValueOrDefault(info.uid) ?? new();

    /// <summary>Notes a hit for both sides, and a heal for the healer. What a shield took does not count.</summary>
    public void AddRecord(znDamageInfo damage, znCharacter? attacker, znCharacterInfo? target)
    {
        var amount = damage.damage;
        if (amount == 0 || damage.attr.IsAttr(znDamageAttr.Shield)) return;
        if (attacker && CheckType(attacker.info.data.teamType))
        {
            var record = Keep(attacker.info);
            if (amount > 0) record.attackRecord += amount;
            else record.healRecord -= amount;
        }
        if (target is not null && amount > 0 && CheckType(target.data.teamType)) Keep(target).defenceRecord += amount;
    }

    /// <summary>What a leader and those who follow him have done.</summary>
    public znDamageRecord GetDamageRecord(DeckEntry entry)
    {
        var (own, sum) = (GetRecord(entry.leader.info), new znDamageRecord());
        (sum.attackRecord, sum.defenceRecord, sum.healRecord) = (own.attackRecord, own.defenceRecord, own.healRecord);
        foreach (var member in entry.members ?? [])
        {
            var record = GetRecord(member.info);
            sum.attackRecordMember += record.attackRecord;
            sum.defenceRecordMember += record.defenceRecord;
            sum.healRecordMember += record.healRecord;
        }
        return sum;
    }

    /// <summary>Key of the leader who has done most, the first of equals; 0 when there is none.</summary>
    public int GetBattleBestDamageCharacterKey(IEnumerable<DeckEntry> deck) =>
        deck.OrderByDescending(entry => GetDamageRecord(entry).total).Select(entry => entry.leader.info.key).FirstOrDefault();

    public znDamageRecord GetTotalRecord()
    {
        var sum = new znDamageRecord();
        foreach (var record in recordDic.Values)
        {
            sum.attackRecord += record.attackRecord;
            sum.defenceRecord += record.defenceRecord;
            sum.healRecord += record.healRecord;
        }
        return sum;
    }

    /// <summary>The most that any leader has done in each field.</summary>
    public znDamageRecord GetHighestRecord(IReadOnlyList<DeckEntry> deck)
    {
        var records = deck.Select(GetDamageRecord).DefaultIfEmpty(new()).ToList();
        return new()
        {
            attackRecord = records.Max(record => record.attackTotal), defenceRecord = records.Max(record => record.defenceTotal),
            healRecord = records.Max(record => record.healTotal),
        };
    }

    znDamageRecord Keep(znCharacterInfo info)
    {
        AddCharacter(info);
        return recordDic[info.uid];
    }
}
