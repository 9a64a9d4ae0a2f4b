namespace Wardens.Game;

public sealed partial class znCharacterInfo
{
    /// <summary>The buffs in the order in which they came.</summary>
    public List<znBuffEffect> buffList { get; } = [];

    /// <summary>Those of them that end when the character gets into some state.</summary>
    public List<znBuffEffect> cancelBuffList { get; } = [];

    /// <summary>Keeps a buff in place of one of the same type; false for one that is over at once.</summary>
    public bool AddBuff(znBuffEffect buff)
    {
        if (buff.lifeTime == 0) return false;
        if (GetSameTypeBuff(buff) is { } same) RemoveBuff(same);
        owner?.OnAddBuff(buff);
        buffList.Add(buff);
        return true;
    }

    /// <summary>The buff that a new one replaces; buffs that overlap are never replaced.</summary>
    public znBuffEffect? GetSameTypeBuff(znBuffEffect buff)
    {
        if (buff.data.overlap) return null;
        foreach (var other in buffList)
            if (!other.data.overlap && other.IsSameType(buff)) return other;
        return null;
    }

    public void RemoveBuff(znBuffEffect buff)
    {
        buff.Clear();
        owner?.OnRemoveBuff(buff);
        Forget(buff);
        if (buff.data.type == znE_BUFF_TYPE.Stat) ComputeBuffStat();
    }

    public void RemoveBuffList(List<znBuffEffect> buffs)
    {
        if (buffs.Count == 0) return;
        List<znBuffEffect> removed = [.. buffs];
        owner?.OnRemoveBuffList(removed);
        foreach (var buff in removed)
        {
            Forget(buff);
            buff.Clear();
        }
        ComputeBuffStat();
    }

    /// <summary>Removes the first buff of each key.</summary>
    public void OnRemoveBuffList(List<int> keys) => RemoveBuffList([.. keys.Select(GetBuff).OfType<znBuffEffect>()]);

    public void RemoveBuffAll()
    {
        RemoveBuffList(buffList);
        buffList.Clear();
        cancelBuffList.Clear();
    }

    public znBuffEffect? GetBuff(int buffKey)
    {
        foreach (var buff in buffList)
            if (buff.key == buffKey) return buff;
        return null;
    }

    public znBuffEffect? GetBuff(znE_BUFF_TYPE type)
    {
        foreach (var buff in buffList)
            if (buff.data.type == type) return buff;
        return null;
    }

    public List<znBuffEffect> GetBuffs(znE_BUFF_TYPE type) => buffList.FindAll(buff => buff.data.type == type);

    public bool IsExistBuff(znE_BUFF_TYPE type) => GetBuff(type) is not null;

    /// <summary>True when one of the buffs keeps a new one off.</summary>
    public bool IsRegistance(znBuffEffect incoming)
    {
        for (var i = 0; i < buffList.Count; i++)
            if (buffList[i].data.type == znE_BUFF_TYPE.Registance && buffList[i].IsRegistance(incoming)) return true;
        return false;
    }

    /// <summary>Lets the buffs run for a frame and removes those that are over.</summary>
    public void UpdateBuff()
    {
        for (var i = buffList.Count - 1; i >= 0; i--)
            if (i < buffList.Count && buffList[i] is var buff && !buff.Update()) RemoveBuff(buff);
    }

    /// <summary>Computes the stat buffs anew. A character in full health stays so.</summary>
    public void ComputeBuffStat()
    {
        var isFull = currentHP == MaxHP;
        stat.ComputeBuffStat(buffList);
        if (isFull || MaxHP < currentHP) UpdateHP();
    }

    public void OnDestroy()
    {
        buffList.Clear();
        shieldList.Clear();
    }

    void Forget(znBuffEffect buff)
    {
        buffList.Remove(buff);
        cancelBuffList.Remove(buff);
    }
}
