namespace Wardens.Game;

/// <summary>A stage with foes who call one another when they are shot at.</summary>
public class znEnemyBattleProcessor : znBattleProcessor
{
    const float AlarmChance = 0.5f, AlarmTime = 3;

    public override void SetAttack(znCharacter attacker, znCharacter target) => SetTargetByDamage(attacker, target);

    public override void OnBattleEnd()
    {
        foreach (var actor in znCharacterManager.Instance.characterList.ToArray())
            if (actor && !actor.isDead && actor.info.data.teamType == znTeamType.Enemy) actor.info.SelfDead();
    }

    /// <summary>Rarely a blow of a warden wakes all who stand around the one he hit.</summary>
    void SetTargetByDamage(znCharacter attacker, znCharacter target)
    {
        if (!target || attacker.info.data.characterType != znCharacterType.WardenLeader || target.info.data.teamType != znTeamType.Enemy || target.comTarget.target
            || Draw.NumberUpTo(100) > AlarmChance) return;
        using var near = TargetList.New();
        target.comTarget.Search("Ally_Dist_3", Vector3.Zero, near);
        foreach (var ally in near)
            if (!ally.comTarget.target) ally.comTarget.AddAggroDelayClear(attacker, AlarmTime);
    }
}

/// <summary>A lamp of the road.</summary>
public sealed class znMainStageProcessor : znEnemyBattleProcessor
{
    public override void TargetRendering(znCharacter character, Vector3 point, float distance)
    {
        if (character.info.data.characterType == znCharacterType.SceneProp) character.EnableRenderer(true);
        else base.TargetRendering(character, point, distance);
    }
}
