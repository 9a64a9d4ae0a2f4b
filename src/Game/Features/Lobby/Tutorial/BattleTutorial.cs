namespace Wardens.Game;

/// <summary>A lesson in the middle of a battle, which stands still until the player has done what he is shown. The guide's quests know nothing of it.</summary>
public abstract class BattleTutorial : znTutorial
{
    protected override void Started()
    {
        Hold(true);
        base.Started();
    }

    public override void Cancel()
    {
        Hold(false);
        End();
    }

    /// <summary>The horn that calls everybody to the captain. The battle goes on with it.</summary>
    protected void CallAll(string step) => Replace(step, static () => Find("BtnAllCall"), static () =>
    {
        Hold(false);
        if (znBattleScene.battle is { pc.character: { } captain } battle) battle.BattleOrder(captain, znBattleOrderType.Call_All);
    });
}
