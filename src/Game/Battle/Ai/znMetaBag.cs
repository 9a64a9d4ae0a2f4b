namespace Wardens.Game;

/// <summary>What can be handed to an AI state.</summary>
public enum znMetaKey
{
    /// <summary>Where to go.</summary>
    PosX, PosY, PosZ,

    /// <summary>The id of the actor to go to.</summary>
    Target,

    /// <summary>The number of the skill to cast.</summary>
    Skill,

    /// <summary>Above 0: face right on arrival.</summary>
    DefaultRatation,
}

/// <summary>A value for an AI state. Only one of the three numbers is used, depending on the type.</summary>
public record struct znMetaValue(znMetaKey type, int iValue, float fValue, ulong ulValue);

/// <summary>Values that a caller hands over to the AI state that it asks for.</summary>
public sealed class znMetaBag
{
    /// <summary>At most four: the three numbers of a place, and where to face there.</summary>
    public List<znMetaValue> meta { get; } = new(4);

    public void AddMeta(znMetaKey key, int value) => Add(new(key, value, 0, 0));

    public void AddMeta(znMetaKey key, float value) => Add(new(key, 0, value, 0));

    public void AddMeta(znMetaKey key, ulong value) => Add(new(key, 0, 0, value));

    public void RemoveMeta(znMetaKey key)
    {
        if (IndexOf(key) is >= 0 and var index) meta.RemoveAt(index);
    }

    public znMetaValue? GetMeta(znMetaKey key) => IndexOf(key) is >= 0 and var index ? meta[index] : null;

    public int GetValueInt(znMetaKey key) => GetMeta(key)?.iValue ?? 0;

    public float GetValueFloat(znMetaKey key) => GetMeta(key)?.fValue ?? 0;

    public ulong GetValueULong(znMetaKey key) => GetMeta(key)?.ulValue ?? 0;

    public bool IsData(znMetaKey key) => IndexOf(key) >= 0;

    public bool IsData() => meta.Count > 0;

    /// <summary>Takes all values of another bag, which is empty then.</summary>
    public void SetData(znMetaBag other)
    {
        meta.Clear();
        meta.AddRange(other.meta);
        other.Clear();
    }

    public void Clear() => meta.Clear();

    public string GetString() => string.Concat(meta.Select(value => $"{value.type} {value.iValue} : {value.fValue} / "));

    void Add(znMetaValue value)
    {
        if (IsData(value.type)) Log.Error($"이미 있음 {value.type}");
        else meta.Add(value);
    }

    int IndexOf(znMetaKey key)
    {
        for (var i = 0; i < meta.Count; i++)
            if (meta[i].type == key) return i;
        return -1;
    }
}
