namespace Wardens.Game;

/// <summary>What an actor and his followers have dealt, taken and healed.</summary>
public sealed class znDamageRecord
{
    public float attackRecord, defenceRecord, healRecord;
    public float attackRecordMember, defenceRecordMember, healRecordMember;

    public float attackTotal => attackRecord + attackRecordMember;
    public float defenceTotal => defenceRecord + defenceRecordMember;
    public float healTotal => healRecord + healRecordMember;
    public float total => attackTotal + defenceTotal + healTotal;
}
