namespace Wardens.Game;

/// <summary>A lesson during a battle, which stops until the player has done what he is shown. It belongs to no guide quest.</summary>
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

    /// <summary>The player blows the horn, which calls the whole line to the captain and lets the battle go on.</summary>
    protected void CallAll(string step) => Replace(step, static () => Find("BtnAllCall"), static () =>
    {
        Hold(false);
        if (znBattleScene.battle is { pc.character: { } captain } battle) battle.BattleOrder(captain, znBattleOrderType.Call_All);
    });
}
