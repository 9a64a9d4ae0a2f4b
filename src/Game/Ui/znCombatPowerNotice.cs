namespace Wardens.Game;

/// <summary>Shows how a change alters the combat power: it is noted before and compared after, which also gives back the difference.</summary>
public static class znCombatPowerNotice
{
    static float _prevCombat, _prevCombatCharacter;

    /// <summary>The power of all who are there. Whoever has yet to come grows along, but that is nobody's gain.</summary>
    public static void SetPrev() => _prevCombat = CombatOfAll();

    public static float Show()
    {
        var change = CombatOfAll() - _prevCombat;
        znCombatMessageManager.Instance.SetData(change);
        return change;
    }

    public static void SetPrevCharacter(znCharacterInfo info) => _prevCombatCharacter = info.GetCombat(0);

    public static float ShowCharacter(znCharacterInfo info) => ShowCharacter(info.GetCombat(0));

    /// <summary>The power of the captain with those who follow him, as his screen has it.</summary>
    public static void SetPrevMain() => _prevCombatCharacter = CombatMain();

    public static float ShowMain() => ShowCharacter(CombatMain());

    static float ShowCharacter(float combat)
    {
        var change = combat - _prevCombatCharacter;
        znCombatMessageManager.Instance.SetCharacterData(change);
        return change;
    }

    static float CombatMain() => znGameUtil.GetLeaderCombat(Player.pcInfo.key, Player.pcInfo.GetCombat(0));

    static float CombatOfAll() => Player.GetTotalCombatMain() + Player.leaderInfolist.Where(leader => leader.isActive).Concat(Player.memberInfolist).Sum(info => info.GetCombat(0));
}
