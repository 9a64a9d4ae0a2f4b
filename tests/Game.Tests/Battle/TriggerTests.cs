/*
 * Plays a trigger inside a running battle: when one foe falls, the condition lets another foe,
 * which was waiting, go on to its idle state, and the trigger becomes inactive.
 */
namespace Wardens.Game.Tests;

public sealed class TriggerTests : FieldTest
{
    [Fact]
    public void A_waiting_foe_acts_when_its_trigger_sees_another_fall()
    {
        var trigger = new Node("Trigger");
        Node herald = new("Herald", trigger) { Active = false }, ambush = new("Ambush", trigger) { Active = false };
        var (fallen, waits) = (herald.Add<znTriggerCondition_TargetDead>(), ambush.Add<znTriggerExecute_AIState>());
        trigger.Add<znTriggerComponent>();
        var (guard, hidden) = (Spawn(Marauder, 3), Spawn(Marauder, 5));
        foreach (var foe in new[] { guard, hidden }) foe.LoadPostProcess();
        fallen.SetData(guard);
        waits.SetData(hidden);

        Game.Wait(1);
        // Nothing has fallen yet, so a second of play must change neither state.
        Assert.Equal(("AIS_Wait", true), (hidden.comAI.getCurrentState(), trigger.Active));
        guard.info.SendDead();
        Game.Wait(0.4);
        Assert.Equal(("AIS_Idle", false), (hidden.comAI.getCurrentState(), trigger.Active));
    }
}
