namespace Wardens.Game;

/// <summary>Shows how a change alters the combat power: it is noted before and compared after, which also gives back the difference.</summary>
public static class znCombatPowerNotice
{
    static float _prevCombat, _prevCombatCharacter;

    /// <summary>Notes the power of all characters that the player has. Wardens who have yet to come also grow, but that is no gain.</summary>
    public static void SetPrev() => _prevCombat = CombatOfAll();

    public static float Show()
    {
        var change = CombatOfAll() - _prevCombat;
        znCombatMessageManager.Instance.SetData(change);
        return change;
    }

    public static void SetPrevCharacter(znCharacterInfo info) => _prevCombatCharacter = info.GetCombat(0);

    public static float ShowCharacter(znCharacterInfo info) => ShowCharacter(info.GetCombat(0));

    /// <summary>Notes the power of the captain with his followers, as his screen shows it.</summary>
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
