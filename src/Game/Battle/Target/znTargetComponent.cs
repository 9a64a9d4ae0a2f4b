namespace Wardens.Game;

/// <summary>Remembers an actor's target, and finds new ones.</summary>
public sealed partial class znTargetComponent : BaseComponent
{
    znCharacter? _target;

    /// <summary>The battle's own rule for who may be aimed at.</summary>
    public Func<znCharacter, znCharacter, bool>? cbCheckTargetByScene { get; set; }

    /// <summary>The search and the place that the last field on the ground has fixed.</summary>
    public znFindTargetData? fixedFindData { get; private set; }
    public Vector3 fixedTargetPosition { get; private set; }

    /// <summary>The target from an order of others, for when it finds none itself.</summary>
    public znCharacter? baseTarget { get; private set; }

    /// <summary>Where its last target of another side stood.</summary>
    public Vector3 lastTargetPosition { get; private set; }

    /// <summary>Where the summons of its skill appear.</summary>
    public Vector3 summonToTargetPosition { get; set; }

    /// <summary>Always a living actor who may be aimed at, or none.</summary>
    public znCharacter? target
    {
        get
        {
            CheckEnableTarget();
            return _target;
        }
    }

    public bool SetTarget(znCharacter? actor)
    {
        _target = actor ? actor : null;
        if (_target is not null && IsOpponent(_target)) lastTargetPosition = _target.position;
        return _target is not null;
    }

    public void SetbaseTarget(znCharacter? actor) => baseTarget = actor;

    /// <summary>Lets go of a target that is dead or hidden from this one, and takes the one that it was called to.</summary>
    public void CheckEnableTarget()
    {
        if (character.comAI.aiValue is { } bag && bag.IsData(znMetaKey.Target))
        {
            var called = znCharacterManager.Instance.GetCharacter(bag.GetValueULong(znMetaKey.Target));
            if (!called) bag.Clear();
            SetTarget(called);
        }
        if (_target is null) return;
        if (!_target || _target.isDead || cbCheckTargetByScene?.Invoke(character, _target) == false) SetTarget(null);
    }

    /// <summary>The target it would take without a new search.</summary>
    public znCharacter? GetTarget(znFindTargetData findData)
    {
        var current = target;
        var found = aggroList.Count > 0 ? aggroList[0].Attacker
            : !current ? baseTarget
            : findData.type == znFindType.AITarget && !IsOpponent(current) ? null
            : current;
        return found && !found.isDead ? found : null;
    }

    /// <summary>Takes the nearest enemy that it can strike; the old target stays when there is none.</summary>
    public bool ForceFindTarget()
    {
        using var found = TargetList.New();
        znCharacterManager.Instance.SearchCharacter(character, znFindType.Enemy, character.info.data.charStat!.attackDistance, character.position, Vector3.Zero, null, found);
        return found.Count > 0 && SetTarget(found[0]);
    }

    public void Dead() => ClearAggro();

    bool IsOpponent(znCharacter actor) => actor.info.data.teamType != character.info.data.teamType;
}
