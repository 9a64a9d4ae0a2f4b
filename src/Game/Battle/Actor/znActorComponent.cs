namespace Wardens.Game;

/// <summary>The role of an actor in the battle: captain, warden, one of the watch, foe, thing or summon. This base role adds no behaviour.</summary>
public class znActorComponent : BaseComponent
{
    static readonly Dictionary<znCharacterType, Func<Node, znActorComponent>> Roles = new()
    {
        [znCharacterType.Monster] = node => node.GetOrAdd<znMonsterComponent>(),
        [znCharacterType.EpicMonster] = node => node.GetOrAdd<znMonsterComponent>(),
        [znCharacterType.Warden] = node => node.GetOrAdd<znMemberComponent>(),
        [znCharacterType.WardenLeader] = node => node.GetOrAdd<znLeaderComponent>(),
        [znCharacterType.Player] = node => node.GetOrAdd<znPlayerComponent>(),
        [znCharacterType.SceneProp] = node => node.GetOrAdd<znSummonComponent>(),
        [znCharacterType.Summon] = node => node.GetOrAdd<znSummonComponent>(),
        [znCharacterType.EpicSummon] = node => node.GetOrAdd<znSummonComponent>(),
        [znCharacterType.Object] = node => node.GetOrAdd<znSummonComponent>(),
        [znCharacterType.Contents_Arsenal] = node => node.GetOrAdd<znObjectComponent>(),
        [znCharacterType.Contents_Camp] = node => node.GetOrAdd<znObjectComponent>(),
        [znCharacterType.Contents_Tree] = node => node.GetOrAdd<znObjectComponent>(),
    };

    /// <summary>Count until it has been assigned.</summary>
    public znCharacterType actorType { get; private set; } = znCharacterType.Count;

    /// <summary>The bar over its head, where it has one.</summary>
    public znHPBar? hpBar { get; private set; }

    /// <summary>Gives an actor its role.</summary>
    public static znActorComponent? AddActorComponent(znCharacter? character, znHPBar? hpBar)
    {
        if (!character)
        {
            Log.Error("전달인자가 비정상!");
            return null;
        }
        var type = character.info.data.characterType;
        // The watch is drawn small, so that the wardens stand out.
        if (type == znCharacterType.Warden) character.Node.Scale *= 0.7f;
        var role = Roles.TryGetValue(type, out var make) ? make(character.Node) : character.Node.GetOrAdd<znActorComponent>();
        (character.comActor, role.actorType, role.hpBar) = (role, type, hpBar);
        role.OnInitComponent();
        return role;
    }

    public void OnInitComponent()
    {
        if (znGameUtil.IsStaticObject(character.info.data)) character.DisableMove();
        if (hpBar) hpBar.Node.Active = true;
        Init();
    }

    public void OnAddBuff(znBuffEffect buff)
    {
        if (hpBar) hpBar.AddBuff(buff);
    }

    public void OnRemoveBuff(znBuffEffect buff)
    {
        if (hpBar) hpBar.RemoveBuff(buff);
    }

    public void OnRemoveBuffList(List<znBuffEffect> buffs)
    {
        foreach (var buff in buffs) OnRemoveBuff(buff);
    }

    /// <summary>Moves the actor as the player steers, unless he has no control of himself or is in the middle of a cast.
    /// Letting go always counts, or he would go on waiting for the player.</summary>
    public void ControlMove(float dir_x, float dir_y, float rate)
    {
        const znCharacterState helpless = znCharacterState.DisableControl | znCharacterState.CC | znCharacterState.AllStop;
        if (rate <= 0 || !character.comSkill.isSkillDue && !character.IsState(helpless)) character.ControlMove(dir_x, dir_y, rate);
    }

    public void Dead()
    {
        if (hpBar) hpBar.OnDead();
        Dead__();
    }

    /// <summary>Decides whether the small map shows it.</summary>
    public virtual void SetShowMinimap(Image icon)
    {
    }

    protected virtual void Init()
    {
    }

    protected virtual void Dead__()
    {
    }
}
