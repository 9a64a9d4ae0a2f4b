namespace Wardens.Game;

/// <summary>States of an actor in battle; most members are single bits.</summary>
[Flags]
public enum znCharacterState
{
    None = 0, CantFindEnemy = 2, Stun = 4, Fear = 8, Invincible = 16, DisableControl = 32, StaticObject = 128, DisableSkill = 512,
    Rotation = 1024, ControlMove = 2048, StartAttackTimeRandom = 4096, SelfDead = 8192, AllStop = 16384, Freezing = 32768,
    Blindness = 65536, IgnoreBuff = 131072,

    /// <summary>All states in which a character has lost control of itself.</summary>
    CC = Stun | Fear | Freezing,
}

/// <summary>What a character asks of the actor that plays it in battle.</summary>
public interface IBattleActor
{
    /// <summary>True in any of these states.</summary>
    bool IsState(znCharacterState state);

    void AddState(znCharacterState state, bool isSet);

    /// <summary>Shows a hit or a heal that has just happened.</summary>
    void OnDamage(znDamageInfo damage);

    /// <summary>Lets a number or the name of a buff rise over the actor.</summary>
    void ShowDamage(znDamageInfo damage);

    void OnDead();

    void OnAddBuff(znBuffEffect buff);

    void OnRemoveBuff(znBuffEffect buff);

    void OnRemoveBuffList(List<znBuffEffect> buffs);

    /// <summary>Attaches an effect, which stays until it is disposed of; none when there is no such effect.</summary>
    IDisposable? AddEffect(string name);
}
