namespace Wardens.Game;

/// <summary>Shows how a change alters the combat power: it is noted before and compared after.</summary>
public static class znCombatPowerNotice
{
    static float _prevCombat, _prevCombatCharacter;

    static znGameInfo Player => znGameInfo.Instance;

    /// <summary>The power of all characters.</summary>
    public static void SetPrev() => _prevCombat = Player.GetTotalCombat();

    public static void Show() => znCombatMessageManager.Instance.SetData(Player.GetTotalCombat() - _prevCombat);

    public static void SetPrevCharacter(znCharacterInfo info) => _prevCombatCharacter = info.GetCombat(0);

    public static void ShowCharacter(znCharacterInfo info) => znCombatMessageManager.Instance.SetCharacterData(info.GetCombat(0) - _prevCombatCharacter);

    /// <summary>The power of the main character.</summary>
    public static void SetPrevMain() => SetPrevCharacter(Player.pcInfo);

    public static void ShowMain() => ShowCharacter(Player.pcInfo);
}
