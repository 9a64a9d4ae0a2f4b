namespace Wardens.Game;

/// <summary>Casts the ready skills of captain and wardens by itself, one after another.</summary>
public sealed class znBattleAutoManager : Component
{
    /// <summary>Seconds between two looks at all skills.</summary>
    const float updateTime = 0.1f;

    /// <summary>States in which a character cannot cast.</summary>
    const znCharacterState Helpless = znCharacterState.CantFindEnemy | znCharacterState.CC | znCharacterState.ControlMove | znCharacterState.AllStop;

    readonly List<znSkill> skillList = [];
    readonly List<znCharacter> actorList = [];
    readonly List<znSkill> runList = [];

    static bool isEnable => Player.isAutoBattle && znBattleScene.battle is { isBattleActive: true };

    /// <summary>Adds an actor whose skills are cast too.</summary>
    public void SetActor(znCharacter? actor)
    {
        if (actor && !actorList.Contains(actor)) actorList.Add(actor);
    }

    /// <summary>Begins as soon as the battle does.</summary>
    public void Run() => Run(C_Run());

    public void Clear() => skillList.Clear();

    /// <summary>A skill was cast, by hand or not: all others wait a moment.</summary>
    public void SetGlobalCoolTime()
    {
        foreach (var skill in skillList) skill.SetGlobalCoolTime();
    }

    IEnumerator<Wait> C_Run()
    {
        yield return Wait.Until(() => znBattleScene.battle is { isBattleActive: true });
        foreach (var actor in actorList) actor.comSkill.GetActiveSkill(skillList);
        foreach (var skill in skillList) skill.CreateAutoState();
        while (true)
        {
            while (!isEnable) yield return Wait.NextFrame;
            foreach (var skill in skillList) skill.autoState?.Reset();
            while (isEnable)
            {
                // One skill a frame, so that no frame has to think for all.
                for (var i = 0; i < skillList.Count; i++)
                {
                    if (!CanCast(skillList[i])) continue;
                    if (skillList[i] is { isReady: true, autoState: { } state } skill && state.Update(updateTime))
                    {
                        // The captain casts one at a time.
                        if (IsCaptain(skill) && runList.Exists(IsCaptain)) continue;
                        runList.Add(skill);
                    }
                    yield return Wait.NextFrame;
                }
                foreach (var skill in runList)
                {
                    // Meanwhile the player may have cast it himself.
                    if (!isEnable || !CanCast(skill) || !skill.isReady) continue;
                    znBattleScene.battle!.RunSkill(skill.owner, skill, true);
                    yield return Wait.Seconds(znSkill.GLOBAL_COOLTIME);
                }
                runList.Clear();
                yield return Wait.Seconds(updateTime);
            }
        }
    }

    static bool CanCast(znSkill skill) =>
        skill is { owner: { } owner, info.isAuto: true } && owner && !owner.isDead && !owner.IsState(Helpless) && !owner.comSkill.isRunnigSkill;

    static bool IsCaptain(znSkill skill) => skill.owner.info.data.characterType == znCharacterType.Player;
}
