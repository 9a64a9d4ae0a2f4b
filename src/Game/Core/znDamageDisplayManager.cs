namespace Wardens.Game;

/// <summary>Which numbers pop up in battle: of damage, and of healing.</summary>
[Flags]
public enum znDamageDisplayType
{
    None = 0, AllDamage = 1, Critical = 2, DamageDisable = 8, AllHeal = 16, EffectiveHeal = 32, HealDisable = 64,
    All = AllDamage | AllHeal, DamageGroup = AllDamage | Critical | DamageDisable, HealGroup = AllHeal | EffectiveHeal | HealDisable
}

/// <summary>Keeps which numbers the player wants to see in battle.</summary>
public static class znDamageDisplayManager
{
    const string Key = "DisplayOption";

    public static znDamageDisplayType type { get; private set; } = znDamageDisplayType.All;

    public static void Init()
    {
        var stored = znSecurePrefs.Get(Key, 0);
        type = stored == 0 ? znDamageDisplayType.All : (znDamageDisplayType)stored;
    }

    public static void SaveDisplayOption(znDamageDisplayType newType) => znSecurePrefs.Set(Key, (int)(type |= newType));

    /// <summary>Clears options without saving; <see cref="SaveDisplayOption"/> does that with the new choice.</summary>
    public static void RemoveDisplayOption(znDamageDisplayType removeType) => type &= ~removeType;
}
