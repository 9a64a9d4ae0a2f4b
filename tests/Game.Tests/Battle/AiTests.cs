/*
 * Checks how characters choose states, targets and places, from single conditions up to whole
 * fights. The tests of the rules build small pieces of AI data from XML and run them by hand or as
 * the chart of a spawned foe. The others place actors along the X axis, run the game until a state
 * is reached, and compare states, targets and distances. An order is given in two steps: its place
 * or target goes into the reservationValue of the AI first, and ChangeAI then starts the state
 * that uses it.
 */
namespace Wardens.Game.Tests;

public sealed class AiTests : FieldTest
{
    const int Odda = 10210001;

    /// <summary>
    /// A failed And settles the result as false and a fulfilled Or settles it as true, and what
    /// follows is not looked at. So "yes And no Or yes" is false and "no Or yes And no" is true,
    /// although plain evaluation from left to right would give the opposite for both.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("yes", true)]
    [InlineData("no", false)]
    [InlineData("yes And no", false)]
    [InlineData("no And yes", false)]
    [InlineData("no Or yes", true)]
    [InlineData("no Or yes And no", true)]
    [InlineData("yes And no Or yes", false)]
    [InlineData("yes And yes And no", false)]
    public void AI_conditions_are_evaluated_left_to_right_until_the_result_is_certain(string expression, bool result)
    {
        // The leading None serves as the operator of the first condition, so that the words pair
        // up: "yes And no" becomes (None, yes) and (And, no). An empty expression leaves None
        // alone, which is dropped, and a branch without conditions passes.
        var words = $"None {expression}".Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // Only one Marauder is on the field, so a count of 1 holds and a count of 7 does not.
        var conditions = words.Chunk(2).Where(pair => pair.Length == 2).Select(pair => $"""<ConditionData OP="{pair[0]}" Type="TeamCount" Team="Enemy" Sign="Equal" Count="{(pair[1] == "yes" ? 1 : 7)}"/>""");
        var branch = new znAIBranchData(znXmlDocument.Parse("Test", $"""<BranchData>{string.Concat(conditions)}<ExecuteData ExecuteAI="Pop"/></BranchData>""")!);
        Assert.Equal(result, branch.Check(Spawn(Marauder, 0)));
    }

    [Fact]
    public void AI_states_update_at_their_interval_and_take_Once_branches_only_once()
    {
        Add("AIOrderList", """<AIOrder Name="First" OrderType="ChangeChart"/><AIOrder Name="Later" OrderType="SetTarget"/>""");
        Add("AIStateList", """
            <AIState Name="Watch">
              <Update UpdateTime="1">
                <BranchData Once="true"><ExecuteData ExecuteOrder="First"/></BranchData>
                <BranchData><ExecuteData ExecuteOrder="Later"/></BranchData>
              </Update>
            </AIState>
            """);
        var actor = Spawn(Marauder, 0);
        // This state is driven by hand and is not the one that the foe's own AI runs, so each
        // Update passes exactly the time given.
        var state = new znAIStateRuntime(actor, znAIDataRegistry.Instance.GetAIStateData("watch")!, "Idle");
        state.Start();
        List<(znAIOrderType, int)> seen = [];
        for (var i = 0; i < 6; i++)
        {
            // Steps of 0.75 do not divide the interval of 1, which shows that left-over time is
            // kept.
            state.Update(0.75f);
            seen.Add((actor.comAI.prevOrder, actor.comAI.orderCount));
        }
        // The updates fall due at 0, 1, 2, 3 and 4 seconds. The six steps end at 0.75, 1.5, 2.25,
        // 3, 3.75 and 4.5, so only the fifth has nothing to do. The first update takes the Once
        // branch and stops there; the later ones pass on to the second branch. The count starts at
        // 1 again when the order changes.
        Assert.Equal([(znAIOrderType.ChangeChart, 1), (znAIOrderType.SetTarget, 1), (znAIOrderType.SetTarget, 2),
            (znAIOrderType.SetTarget, 3), (znAIOrderType.SetTarget, 3), (znAIOrderType.SetTarget, 4)], seen);
    }

    [Fact]
    public void A_Once_branch_that_restarts_its_own_state_runs_only_once()
    {
        Add("AIOrderList", """<AIOrder Name="First" OrderType="ChangeChart"/>""");
        // The branch gives its order and then starts the state that it belongs to. If the restart
        // cleared the mark of the Once branch, the order would be given again and again.
        Add("AIStateList", """
            <AIState Name="Watch"><Update UpdateTime="1"><BranchData Once="true"><ExecuteData ExecuteOrder="First"/><ExecuteData ExecuteAI="Watch"/></BranchData></Update></AIState>
            """);
        Add("AIChartList", """<AIChart Name="Again"><Include AIChart="Foe"/><State Name="Watch" ActionName="Idle"/></AIChart>""");
        var foe = Spawn(Marauder, 2, ai: "Again");
        foe.comAI.ChangeAI(znAIChangeType.Clear, "Watch");
        Game.Wait(5);
        // A count of 1 after five seconds shows one order, though the update was due several
        // times.
        Assert.Equal(("Watch", 1), (foe.comAI.getCurrentState(), foe.comAI.orderCount));
    }

    [Fact]
    public void AI_states_that_restart_each_other_are_logged_once_and_the_fight_goes_on()
    {
        // Leaving Ping starts Pong, and leaving Pong starts Ping, so one change of state would go
        // round without end.
        Add("AIStateList", """
            <AIState Name="Ping"><End><ExecuteData ExecuteAI="Pong"/></End></AIState>
            <AIState Name="Pong"><End><ExecuteData ExecuteAI="Ping"/></End></AIState>
            """);
        Add("AIChartList", """<AIChart Name="Dizzy"><Include AIChart="Foe"/><State Name="Ping"/><State Name="Pong"/></AIChart>""");
        var foe = Spawn(Marauder, 2, ai: "Dizzy");
        var lines = GameData.Lines(() =>
        {
            foe.comAI.ChangeAI(znAIChangeType.Clear, "Ping");
            // The second change meets the same circle but must not add a second line to the log.
            foe.comAI.ChangeAI(znAIChangeType.Clear, "Ping");
        });
        Assert.StartsWith("MyAIStateList(2): Ping starts itself", Assert.Single(lines));
        Spawn(Captain, -2);
        // The foe has to come out of the circle in working order: back in its default state, it
        // must find and attack the captain.
        foe.comAI.ChangeAI(znAIChangeType.Default);
        Game.App.Run(() => foe.comAI.getCurrentState() == "AIS_Attack", 5);
    }

    [Fact]
    public void A_stunned_foe_changes_state_only_by_force_and_forgets_pending_orders()
    {
        var foe = Spawn(Marauder, 0);
        // The last argument switches the stun on, and the same call with false further down takes
        // it off.
        foe.AddCC(znE_CC_TYPE.Stun, "AIS_Stun", true);
        foe.comAI.ChangeAIForce(znAIChangeType.Clear, "AIS_Stun");
        // SetPos only stores the place. The change of state that follows must be refused and must
        // also clear the place, or the foe would walk there after the stun.
        znAIOrderExecutor.SetPos(foe, new Vector3(9, 0, 0));
        foe.comAI.ChangeAI(znAIChangeType.Clear, "AIS_ForceMove");
        Assert.Equal(("AIS_Stun", false), (foe.comAI.getCurrentState(), foe.comAI.reservationValue.IsData()));

        foe.AddCC(znE_CC_TYPE.Stun, "AIS_Stun", false);
        Assert.Equal("AIS_Idle", foe.comAI.getCurrentState());
        // The same order without a stun is carried out, and the foe is idle again once it has
        // arrived.
        znAIOrderExecutor.SetPos(foe, new Vector3(3, 0, 0));
        foe.comAI.ChangeAI(znAIChangeType.Clear, "AIS_ForceMove");
        Game.App.Run(() => foe.comAI.getCurrentState() == "AIS_Idle", 5);
        Assert.Equal(3, foe.position.X, 0.3f);

        znAIOrderExecutor.SetPos(foe, new Vector3(9, 0, 0));
        // A state that does not exist is refused like one during a stun: the foe keeps its state
        // and the stored place is cleared.
        foe.comAI.ChangeAI(znAIChangeType.Clear, "AIS_Nowhere");
        Assert.Equal(("AIS_Idle", false), (foe.comAI.getCurrentState(), foe.comAI.reservationValue.IsData()));
    }

    [Fact]
    public void A_search_for_hurt_allies_does_not_change_the_target_of_a_taunted_warden()
    {
        var (warden, captain, foe) = (Spawn(Odda, 0), Spawn(Captain, -2), Spawn(Marauder, 2));
        foreach (var actor in new[] { warden, captain, foe }) actor.comAI.Enabled = false;
        // Half his health brings the captain under the 75 percent that the condition asks for.
        captain.info.SetDamage(new() { damage = captain.info.curHP / 2 }, foe.info);
        warden.comTarget.AddAggro(foe);
        warden.comTarget.SetTarget(foe);
        var isHurt = znAIConditionData.Load(znXmlDocument.Parse("Test", """<ConditionData Type="HP" CheckType="Under" CheckValue="75" FindTarget="AI_Hurt"/>""")!)!;
        // The condition finds the hurt captain and is true, yet the warden's target must still be
        // the foe that taunted him.
        Assert.Equal((true, foe), (isHurt.Run(warden), warden.comTarget.target));
    }

    [Fact]
    public void Wardens_stay_near_the_captain_while_there_are_no_foes()
    {
        // They start 14 apart, well beyond the distance of 4 at which the warden may stop.
        var (captain, warden) = (Spawn(Captain, -8), Spawn(Odda, 6));
        Game.App.Run(() => Vector3.Distance(captain.position, warden.position) < 4, 8);
        // The extra second lets the walk end, so that both states can be compared as idle.
        Game.Wait(1);
        Assert.Equal(("AIS_Idle", "AIS_Idle"), (captain.comAI.getCurrentState(), warden.comAI.getCurrentState()));
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void A_duskwing_flies_over_the_front_row_to_attack_the_back_row()
    {
        var (front, back) = (Spawn(Captain, -2), Spawn(Odda, -6));
        var bird = Spawn(Duskwing, 2);
        var (frontHealth, backHealth) = (front.info.currentHP, back.info.currentHP);
        // The run ends at the first loss of health in either row, so the check below tells which
        // row was struck first. The death of the bird ends it too, and then the test fails because
        // the back row is unhurt.
        Game.App.Run(() => back.info.currentHP < backHealth || front.info.currentHP < frontHealth || bird.isDead, 20);
        Assert.Equal((frontHealth, true), (front.info.currentHP, back.info.currentHP < backHealth));
    }

    [Fact]
    public void A_called_warden_leaves_the_fight_for_the_captain_and_then_fights_on()
    {
        var (captain, warden, foe) = (Spawn(Captain, -8), Spawn(Odda, 6), Spawn(Marauder, 8));
        // The captain stays at -8, so the warden has to cover the way alone and away from the foe.
        captain.comAI.Init("Still");
        Game.App.Run(() => warden.comAI.getCurrentState() == "AIS_Attack", 5);
        // The target is stored as the uid of the captain, and this has to happen before the state
        // that reads it starts.
        warden.comAI.reservationValue.AddMeta(znMetaKey.Target, captain.info.uid);
        warden.comAI.ChangeAI(znAIChangeType.Clear, "AIS_ForceMoveTarget");
        Game.App.Run(() => warden.comAI.getCurrentState() != "AIS_ForceMoveTarget", 8);
        Assert.InRange(Vector3.Distance(captain.position, warden.position), 0, 4);
        // Being in the attack state is not enough: the warden must have picked the foe again after
        // having the captain as his goal.
        Game.App.Run(() => warden.comAI.getCurrentState() == "AIS_Attack" && warden.comTarget.target == foe, 8);
    }

    [Fact]
    public void A_captain_ordered_to_move_but_unable_to_walk_fights_on_the_spot()
    {
        var (captain, foe) = (Spawn(Captain, 0), Spawn(Marauder, 1.5f));
        // The negative speed keeps the captain from walking, so he can never reach -8. He must
        // give up the order within five seconds instead of waiting in the move state.
        captain.info.stat.stat[(int)znE_STAT.MoveSpeed] = -1;
        znAIOrderExecutor.SetPos(captain, new(-8, 0, 0));
        captain.comAI.ChangeAI(znAIChangeType.Clear, "AIS_ForceMove");
        Game.App.Run(() => captain.comAI.getCurrentState() == "AIS_Attack" && captain.comTarget.target == foe, 5);
    }

    [Fact]
    public void Each_taunt_lasts_for_its_own_time()
    {
        var (captain, first, second) = (Spawn(Captain, 0), Spawn(Marauder, 9), Spawn(Marauder, 10));
        foreach (var actor in new[] { captain, first, second }) actor.comAI.Enabled = false;
        // The taunt that is given first lasts longer. After 1.5 seconds only the second has ended,
        // and after 2.5 seconds both have, so neither may end or prolong the other.
        captain.comTarget.AddAggroDelayClear(first, 2);
        captain.comTarget.AddAggroDelayClear(second, 1);
        Game.Wait(1.5);
        Assert.Equal(first, Target());
        Game.Wait(1);
        Assert.Null(Target());

        // At 9 and 10 the foes are too far away for this search, so it returns one of them only
        // while a taunt lasts.
        znCharacter? Target() => captain.comTarget.GetTarget(znFindTargetTable.Instance.GetData("Enemy_5")!);
    }

    [Fact]
    public void A_box_search_finds_every_enemy_inside_including_the_captain()
    {
        var foe = Spawn(Marauder, 0);
        // The box reaches forward from the foe, so its direction must be set at once and not by a
        // gradual turn.
        foe.RotationToTarget(Vector3.UnitX, true);
        var (captain, warden) = (Spawn(Captain, 2), Spawn(Odda, 3));
        znActorComponent.AddActorComponent(captain, null);
        // These three must be left out: 7 is beyond the distance of 4, -3 is behind the foe, and
        // the Marauder at 2 is on the foe's own side.
        Spawn(Odda, 7);
        Spawn(Odda, -3);
        Spawn(Marauder, 2);
        var box = new znFindTargetData(znXmlDocument.Parse("Test", """<FindTarget FindType="Collider" Distance="4" Width="1"/>""")!);
        var found = new List<znCharacter>();
        Assert.True(foe.comTarget.Search(box, Vector3.Zero, found));
        // The result is sorted by place, so the test does not depend on the order of the search.
        Assert.Equal([captain, warden], found.OrderBy(actor => actor.position.X));
    }

    [Fact]
    public void Foes_stay_idle_until_an_enemy_comes_near_or_hits_their_group()
    {
        var captain = Spawn(Captain, -8);
        captain.comAI.Init("Still");
        // The stranger stands exactly where the foe that is hit stands, so only the group can
        // explain why it stays idle.
        var (hit, friend, stranger) = (Spawn(Marauder, 0), Spawn(Marauder, 0.5f), Spawn(Marauder, 0));
        hit.comAI.orderGroup = friend.comAI.orderGroup = 1;
        stranger.comAI.orderGroup = 2;
        string[] States() => [.. new[] { hit, friend, stranger }.Select(foe => foe.comAI.getCurrentState())];
        Game.Wait(1);
        Assert.Equal(["AIS_Idle", "AIS_Idle", "AIS_Idle"], States());
        hit.info.SetDamage(new() { damage = 1 }, captain.info);
        Game.Wait(0.3);
        Assert.Equal(["AIS_Move", "AIS_Move", "AIS_Idle"], States());
        // At -8 the captain was too far away to be noticed. At -4.5 he is near enough to wake the
        // stranger without a blow.
        captain.position = new Vector3(-4.5f, 0, 0);
        Game.Wait(0.3);
        Assert.NotEqual("AIS_Idle", stranger.comAI.getCurrentState());
    }
}
