/*
 * Spawns characters for the holder and ties their lives to the buff. InitData__ settles how many
 * come and in which spawn group, Apply__ spawns them at once or over several frames, and Update__
 * drops the dead and ends the buff when none is left. All of them share the summons list, which
 * znSkillChangeBuff also reads to reach those already there.
 */
namespace Wardens.Game;

/// <summary>Summons others to fight beside its holder. It ends when the last of them has died, and they die when it ends.</summary>
public sealed class znSummonBuff : znBuffEffect
{
    /// <summary>Most summons that appear in one frame.</summary>
    const int SPAWN_COUNT = 5;

    /// <summary>How far from their place they may appear, and how far they look for ground.</summary>
    const float Spread = 2.5f, GroundDistance = 3;

    int count, spawnGroup;
    /// <summary>
    /// Set by Clear__ before it kills the summons, so that neither the coroutine nor a running
    /// spawn loop adds more afterwards.
    /// </summary>
    bool _isOver;

    public List<znCharacter> summons { get; } = [];

    protected override void InitData__()
    {
        count = znGameUtil.GetSummonCount(level, data);
        // The group is the second part of the cell: "0,2" gives 2, while "0" alone gives -1 and so
        // a random group of the summoner.
        spawnGroup = data.param3.Split(',') is [_, var group, ..] && int.TryParse(group, out var named) ? named : -1;
        if (spawnGroup < 0 && target.actor is { } actor) spawnGroup = znGameUtil.IntRandom(0, actor.Node.GetOrAdd<znSummonerComponent>().spawnPosCount);
    }

    protected override bool Apply__()
    {
        if (count <= SPAWN_COUNT) SpawnCharacters(count);
        else znCoroutineRunner.RunCoroutine(C_SpawnProcess());
        return true;
    }

    protected override bool Update__()
    {
        summons.RemoveAll(static summon => !summon || summon.isDead);
        return summons.Count > 0;
    }

    protected override void Clear__()
    {
        _isOver = true;
        // Goes over a copy, so that a death that changes the list cannot break the loop.
        foreach (var summon in summons.ToArray())
            if (summon && !summon.isDead) summon.info.SelfDead();
        summons.Clear();
    }

    IEnumerator<Wait> C_SpawnProcess()
    {
        // A count of 12 comes as 5, 5 and 2.
        for (var left = count; left > 0; left -= SPAWN_COUNT)
        {
            SpawnCharacters(Math.Min(left, SPAWN_COUNT));
            yield return Wait.NextFrame;
            // Their caller may have fallen by now.
            if (_isOver || !target.actor) yield break;
        }
    }

    void SpawnCharacters(int count)
    {
        for (var i = 0; i < count && !_isOver; i++)
            if (SpawnCharacter() is { } summon)
            {
                summons.Add(summon);
                // Skill changes meant for summons reached only those present when they were
                // applied; newcomers get them here.
                foreach (var buff in attacker.GetBuffs(znE_BUFF_TYPE.AddBuff))
                    if (buff is znAddBuffBuff { addTarget: znBuffAddTarget.Summon } added) added.AddBuffToTarget(summon);
            }
    }

    znCharacter? SpawnCharacter()
    {
        if (target.actor is not { } caller) return null;
        var place = Place(caller) with { Z = 0 };
        var drawn = place;
        znGameUtil.GetRandomPos(ref drawn, Math.Max(caller.radius, Spread));
        // The drawn place counts only if there is ground near it; otherwise the summon appears at
        // the undrawn place.
        var summon = znCharacterManager.Instance.SpawnCharacter(new znSpawnInfo
        {
            key = (int)Cells.Number(data.param1), level = level, uid = Player.GetUID(), pos = znGameUtil.GetValidPosition(drawn, GroundDistance, out var ground) ? ground : place,
            rot = caller.Node.Rotation, isSummon = true, setAttribute = attacker.attribute,
        });
        if (data is { dataType: znE_BUFF_DATA_TYPE.AttackerStat, valueType: znE_BUFF_VALUE_TYPE.Percent })
        {
            Span<float> stats = stackalloc float[(int)znE_STAT.Count];
            attacker.GetStatAll(stats, Cells.Number(data.param2), false);
            summon.info.SummonAddStat(stats);
        }
        if (summon.comActor is znSummonComponent role) role.SetSummoner(caller, spawnGroup);
        return summon;
    }

    /// <summary>Where they appear: in front of the summoner, or at his enemy when the buff is a harmful one.</summary>
    Vector3 Place(znCharacter caller)
    {
        if (data.applyType == znE_BUFF_APPLY_TYPE.Buff) return caller.position + caller.GetForward();
        var (aim, isAlly) = (caller.comTarget, caller.info.data.teamType == znTeamType.Ally);
        // An ally always searches anew; others keep a target of another team and search only
        // without one. If the search fails, the last line falls back on a remembered position.
        if (!isAlly && aim.target is { } enemy && enemy.info.data.teamType != caller.info.data.teamType || aim.ForceFindTarget())
            return aim.target?.position ?? aim.lastTargetPosition;
        return isAlly ? aim.summonToTargetPosition : aim.lastTargetPosition;
    }
}
