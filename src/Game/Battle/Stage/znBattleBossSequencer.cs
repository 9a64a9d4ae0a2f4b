namespace Wardens.Game;

/// <summary>Lets a boss enter, once in a battle, when the player's side comes near. Meanwhile all actors are stopped and the interface is hidden.
/// An unseen battle has it too, because it takes time.</summary>
public sealed class znBattleBossSequencer : Component
{
    /// <summary>How near that is, and how often it looks.</summary>
    const float Near = 8, Look = 0.2f;

    /// <summary>Seconds after all fighters have stopped.</summary>
    const float CastAfter = 0.1f, RoarAfter = 0.4f, ScreensBackAfter = 1.4f, FightGoesOnAfter = 1.6f;

    znCharacter? boss;

    /// <summary>Stops all fighters and hides the interface.</summary>
    public void Play(znCharacter boss)
    {
        this.boss = boss;
        znCharacterManager.Instance.AllStop(true);
        Hide(true);
    }

    /// <summary>All go on, unless the battle was decided meanwhile.</summary>
    public void Clear()
    {
        if (boss is null) return;
        boss = null;
        Hide(false);
        if (znBattleScene.battle is not { isBattleActive: true } || Player.battleInfo.reason != znBattleEndReason.None) return;
        znCharacterManager.Instance.AllStop(false);
        foreach (var actor in znCharacterManager.Instance.characterList.ToArray())
            if (actor && !actor.isDead) actor.comAI.ChangeAI(znAIChangeType.Clear);
        // When the player has let go of the pad meanwhile, that was ignored, so it is done now.
        if (znGamePad.instance is { isDrag: false, pc: { } captain } && captain && captain.character.IsState(znCharacterState.ControlMove)) captain.ControlMove(0, 0, 0);
    }

    // The first night has lessons of its own, during which all fighters move.
    protected override void Started()
    {
        if (!Player.battleInfo.IsBattleTutorial()) Run(C_Enter());
    }

    protected override void Deactivated() => Clear();

    IEnumerator<Wait> C_Enter()
    {
        znCharacter? entering;
        while ((entering = WhoEnters()) is null) yield return Wait.Seconds(Look);
        Play(entering);
        var show = znBattleScene.battle!.show;
        if (show) show.BossEnters(entering, ScreensBackAfter);
        yield return Wait.Seconds(CastAfter);
        if (entering) entering.animator.Play("cast", 0.1f);
        yield return Wait.Seconds(RoarAfter - CastAfter);
        if (show && entering) show.Roar(entering);
        yield return Wait.Seconds(ScreensBackAfter - RoarAfter);
        Hide(false);
        yield return Wait.Seconds(FightGoesOnAfter - ScreensBackAfter);
        Clear();
    }

    /// <summary>The boss that one of the line has come near, if there is one.</summary>
    static znCharacter? WhoEnters()
    {
        if (znBattleScene.battle is not { isBattleActive: true } battle) return null;
        foreach (var actor in znCharacterManager.Instance.characterList)
        {
            if (!actor || actor.isDead || actor.info.data is not { characterType: znCharacterType.Boss, teamType: znTeamType.Enemy }) continue;
            foreach (var (leader, _) in battle.deckInfo)
                if (leader && !leader.isDead && Math.Abs(leader.position.X - actor.position.X) < Near) return actor;
        }
        return null;
    }

    static void Hide(bool isHidden)
    {
        // When the battle has ended meanwhile, the interface stays hidden behind the result.
        if (znBattleSceneBase.isUnseen || znBattleScene.battle is not { isBattleComplete: false } battle) return;
        if (battle.uiBattle is { } screen && screen) screen.SetVisible(!isHidden);
    }
}
