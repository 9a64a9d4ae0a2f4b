/*
 * Checks moves, attacks, pushes and boss skills of characters that fight on a test field. Each
 * test spawns actors at places along the X axis, lets game time run, and reads the state, the
 * animation or the blows reported through cbDamage. Where an actor must not act by itself, its AI
 * is switched off or given the "Still" chart. Tests that need special actions first add their own
 * chart and then start the actors' actions with it.
 */
namespace Wardens.Game.Tests;

public sealed class ActionTests : FieldTest
{
    [Fact]
    public void Enemies_approach_and_fight_until_one_dies_and_is_removed()
    {
        var (captain, foe) = (Spawn(Captain, -3, level: 9), Spawn(Marauder, 3));
        var states = new List<string>();
        Game.App.Run(() =>
        {
            // A state is noted only when it differs from the last one, so the list holds the order
            // of the changes and not one entry per step.
            if (states.LastOrDefault() != foe.comAI.getCurrentState()) states.Add(foe.comAI.getCurrentState());
            return foe.isDead;
        }, 60);
        Assert.Equal(["AIS_Idle", "AIS_Move", "AIS_Attack"], states.Take(3));
        Assert.Equal(("AIS_Dead", "death"), (foe.comAI.getCurrentState(), foe.comAction.actionName.ToLowerInvariant()));
        // A removed actor tests as false, so this waits for the removal itself, which follows the
        // death animation.
        Game.App.Run(() => !foe, 5);
        Assert.Equal([captain], znCharacterManager.Instance.characterList);
        Assert.Equal("AIS_Idle", captain.comAI.getCurrentState());
        Assert.Equal([], Game.Lines);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_foe_killed_while_unable_to_move_falls_at_once_and_is_removed(bool isFrozen)
    {
        var foe = Spawn(Marauder, 3);
        Game.Wait(0.5);
        // Two different ways to hold a foe still: a freeze of that one foe for nine seconds, or a
        // stop of all characters. The death must show within 0.3 seconds in both, so it cannot
        // wait for the hold to end.
        if (isFrozen) foe.comAction.SetFreeze(9);
        else znCharacterManager.Instance.AllStop(true);
        foe.info.SendDead();
        Game.Wait(0.3);
        Assert.Equal("death", foe.Node.Get<Animator>()!.State);
        Game.App.Run(() => !foe, 5);
    }

    [Fact]
    public void A_push_without_a_time_or_a_distance_does_nothing()
    {
        var foe = Spawn(Marauder, 3);
        // Without its AI the foe does not walk, so a change of place can only come from the
        // pushes.
        foe.comAI.Enabled = false;
        Game.Wait(0.5);
        var place = foe.position;
        foe.comMove.Pushing(Vector3.Zero, 0, 2, false, false);
        foe.comMove.Pushing(Vector3.Zero, 0.5f, 0, false, false);
        foe.comMove.Throw(Vector3.Zero, 0, 2, 45, 1);
        Game.Wait(0.5);
        Assert.Equal(place, foe.position);
        // The same push with both a time and a distance moves the foe by 2, which shows that the
        // calls above failed to move it only because of their zeros.
        foe.comMove.Pushing(Vector3.Zero, 0.5f, 2, false, false);
        Game.Wait(1);
        Assert.Equal(place.X + 2, foe.position.X, 0.3f);
    }

    [Theory]
    [InlineData(-0.5)]
    [InlineData(0)]
    [InlineData(0.5)]
    [InlineData(5)]
    public void The_attack_speed_stat_sets_the_time_between_attacks(float attackSpeed)
    {
        var (captain, straw) = (Spawn(Captain, -1), Spawn(StrawSergeant, 1));
        captain.info.stat.stat[(int)znE_STAT.AtkSpeed] = attackSpeed;
        var blows = new List<double>();
        straw.cbDamage = (_, _) => blows.Add(Game.App.Clock.Now);
        Game.Wait(10);
        // The blend from one motion into the next takes a tenth of a second less than the stat allows for.
        Assert.Equal(captain.info.GetStat(znE_STAT.AtkSpeed) - 0.1f, (blows[^1] - blows[1]) / (blows.Count - 2), 0.02f);
    }

    [Fact]
    public void Attack_events_affect_the_attacker_and_OnHitTarget_events_those_hit()
    {
        // The Push stands directly under the Attack event and must move the attacker. The Freeze
        // stands inside OnHitTarget and must reach only those hit. Guard gives the third foe
        // SuperArmor.
        Add("ActionChartList", """
            <ActionChart Name="Icy"><Include ActionChart="Body"/><AnimationEventKey Name="People"/>
              <Action Name="Attack" Attribute="Attack"><Animation Name="attack"/>
                <AnimationEvent Type="Sound" Name=""/>
                <AnimationEvent Type="Attack" FindTarget="Enemy_6">
                  <AnimationEvent Type="Push" Time="0.2" Distance="1"/>
                  <OnHitTarget><AnimationEvent Type="Freeze" Time="9"/></OnHitTarget>
                </AnimationEvent>
              </Action>
              <Action Name="Guard" Attribute="SuperArmor"><Animation Name="idle"/></Action>
            </ActionChart>
            """);
        var captain = Spawn(Captain, -1);
        // The armoured foe stands between the other two, so it is not spared for being out of
        // reach.
        var (near, far, armoured) = (Spawn(Marauder, 1), Spawn(Marauder, 3), Spawn(Marauder, 2));
        foreach (var foe in (znCharacter[])[near, far, armoured])
        {
            foe.comAI.Init("Still");
            foe.comAction.Init("Icy");
        }
        captain.comAction.Init("Icy");
        armoured.comAction.ChangeAction("Guard");
        var hit = new HashSet<znCharacter>();
        foreach (var foe in (znCharacter[])[near, far, armoured]) foe.cbDamage = (actor, _) => hit.Add(actor);
        Game.App.Run(() => hit.Count > 0, 5);
        Assert.Equal(new HashSet<znCharacter> { near, far }, hit);
        // A frozen actor shows as an animator slower than 1. Only the two foes that were hit may
        // be slowed, not the armoured one and not the captain.
        Assert.Equal([true, true, false, false], new[] { near, far, armoured, captain }.Select(actor => actor.Node.Get<Animator>()!.Speed < 1));
        Assert.Equal(znMoveType.Pushing, captain.comMove.moveType);
    }

    [Fact]
    public void A_boss_skill_marks_its_area_and_hits_only_those_inside()
    {
        var boss = Spawn(MotherSnuffle, 0);
        var (inside, beside) = (Spawn(Captain, -3), Spawn(Captain, -1));
        // The ground is drawn at a slant: a place that looks outside the area is outside.
        beside.position = new Vector3(-1, 4, 0);
        foreach (var actor in (znCharacter[])[inside, beside]) actor.comAI.Init("Still");
        var hits = new List<(znCharacter, float)>();
        znIndicator? indicator = null;
        // The width of the growing mark is stored at the moment of each hit, to be compared with
        // the full width later.
        foreach (var actor in (znCharacter[])[inside, beside]) actor.cbDamage = (who, _) => hits.Add((who, indicator!.Node.Find("Progress")!.Rect!.Size.X));
        boss.comSkill.RunSkill(1);
        // The condition also stores the indicator. It has to be found before the first blow,
        // because the damage callbacks read it.
        Game.App.Run(() => (indicator = boss.comSkill.GetCurrentSkill()?.findData!.indicator) != null, 1);
        Assert.Equal(10, indicator!.Node.Find("Base")!.Rect!.Size.X);
        Game.App.Run(() => hits.Count > 0, 1);
        Assert.Equal([inside], hits.Select(hit => hit.Item1).Distinct());
        // The blow falls when the progress mark has filled the base of width 10, give or take 0.7.
        Assert.Equal(10, hits[0].Item2, 0.7f);
        // The mark stays for 0.9 seconds after the blow and is gone by 1.1 seconds.
        Game.Wait(0.9);
        Assert.True(indicator.ActiveInTree);
        Game.Wait(0.2);
        Assert.False(indicator.ActiveInTree);
    }
}
