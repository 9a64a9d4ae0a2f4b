namespace Wardens.Game;

/// <summary>Where a buff for the whole account comes from.</summary>
public enum znAddBuffType { Account, Collect_Item, Collect_member, Relation, Portrait, Collect_SpecialWeapon, Costume, Skill, Artifact, Count }

/// <summary>A buff that the account has, and its level.</summary>
public sealed class znAddBuffEntry(int key, int level)
{
    public int key { get; } = key;
    public int level { get; set; } = level;
    public znDataInfoAddBuff? data { get; } = Need<znDataInfoAddBuff>(key);
}

/// <summary>The buffs that collections, portraits, artifacts and the like give to all of the player's characters. Never saved: the answers of
/// the login fill it.</summary>
public sealed class znAccountBuffManager
{
    readonly List<znAddBuffEntry>[] buffList = [.. Enumerable.Range(0, (int)znAddBuffType.Count).Select(_ => new List<znAddBuffEntry>())];

    /// <summary>Adds a buff, or raises the one that is there.</summary>
    public void AddBuff(znAddBuffType type, int key, int level)
    {
        if (key == 0) znErrorLog.Print(false, znErrorLog.ERROR_ADD_BUFF, $"전달 인자 비정상 key : {key}");
        else if (GetBuffList(type).Find(buff => buff.key == key) is { } held) held.level = Math.Max(held.level, level);
        else GetBuffList(type).Add(new(key, level));
    }

    public List<znAddBuffEntry> GetBuffList(znAddBuffType type) => buffList[(int)type];

    public void RemoveBuff(znAddBuffType type, int key) => GetBuffList(type).RemoveAll(buff => buff.key == key);

    public void RemoveType(znAddBuffType type) => GetBuffList(type).Clear();

    /// <summary>Adds the account's buffs to a character of the player's side.</summary>
    public void SetBuff(znCharacterInfo target)
    {
        if (target.data.teamType != znTeamType.Ally) return;
        Span<float> values = stackalloc float[(int)znE_STAT.Count];
        GetAddBuffStat(target.stat.characterStat, target.data.tribeType, target.attribute, values);
        target.AddStatAll(values);
    }

    /// <summary>Adds to the result what the buffs give to a character with these stats, by <see cref="znE_STAT"/>.</summary>
    public void GetAddBuffStat(ReadOnlySpan<float> own, znTribeType tribe, znAttributeType attribute, Span<float> result)
    {
        foreach (var buffs in buffList)
            foreach (var buff in buffs)
            {
                if (buff.data is not { buffType: znE_COLLECT_BUFF_TYPE.None, baseStat.stat: var first, levelStat.stat: var further } data
                    || !Applies(data.applyType, tribe, attribute)) continue;
                for (var i = 0; i < first.Length; i++)
                {
                    var value = first[i] + further[i] * Math.Max(buff.level - 1, 0);
                    result[i] += data.isRatio && znGameUtil.GetStatType((znE_STAT)i) != znStatStringType.Percent ? own[i] * value : value;
                }
            }
    }

    /// <summary>The sum of all buffs of a type that raises something other than stats.</summary>
    public float GetCollectionBuffValue(znE_COLLECT_BUFF_TYPE type) =>
        buffList.Sum(buffs => buffs.Sum(buff => buff.data?.buffType == type ? buff.data.buffValue : 0));

    static bool Applies(znE_ADD_BUFF_APPLY_TYPE type, znTribeType tribe, znAttributeType attribute) => type switch
    {
        >= znE_ADD_BUFF_APPLY_TYPE.Human and <= znE_ADD_BUFF_APPLY_TYPE.Building => (int)tribe == (int)type,
        >= znE_ADD_BUFF_APPLY_TYPE.Fire and <= znE_ADD_BUFF_APPLY_TYPE.Dark => attribute - znAttributeType.Fire == type - znE_ADD_BUFF_APPLY_TYPE.Fire,
        _ => true,
    };
}
