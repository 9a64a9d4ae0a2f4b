namespace Wardens.Game;

/// <summary>Decides what is left out while too much happens at once to be read.</summary>
public static class BattleCrowd
{
    const int CrowdSize = 12;

    const float LookTime = 0.25f, LowHealth = 0.3f, Heard = 0.4f;

    static double _looked;
    static bool _isCrowded;

    /// <summary>Many actors are in view, not counting the followers of wardens, or the battle runs at double speed.</summary>
    public static bool IsCrowded
    {
        get
        {
            if (Math.Abs(App.Current.Clock.RealNow - _looked) < LookTime) return _isCrowded;
            _looked = App.Current.Clock.RealNow;
            var count = 0;
            foreach (var actor in znCharacterManager.Instance.characterList)
                if (actor && actor is { isShow: true, isDead: false } && actor.info.data.characterType != znCharacterType.Warden) count++;
            return _isCrowded = count > CrowdSize || Player.isSpeedX2;
        }
    }

    /// <summary>The captain or a warden, whom the player must always find.</summary>
    public static bool IsOurs(znCharacter actor) => actor.info.data.characterType is znCharacterType.Player or znCharacterType.WardenLeader;

    /// <summary>Whether one hears a blow: always those of captain and wardens, in a crowd two of five others.</summary>
    public static bool IsHeard(znCharacter actor) => IsOurs(actor) || !IsCrowded || DataHost.Now.CosmeticRandom.NextSingle() < Heard;

    /// <summary>Whether a number or the name of a state rises over an actor.</summary>
    public static bool IsShown(znCharacter actor, znDamageInfo damage)
    {
        if (!IsCrowded || damage.attr.IsAttr(znDamageAttr.Critical)) return true;
        if (IsOurs(actor)) return !damage.attr.IsAttr(znDamageAttr.Heal) || damage.attackerType != znCharacterType.Warden || actor.info.hpRate < LowHealth;
        if (damage.attr.IsAttr(znDamageAttr.BuffText)) return actor.info.data.IsBossCharacter();
        return actor.info.data.characterType != znCharacterType.Warden && damage.attackerType != znCharacterType.Warden;
    }
}
