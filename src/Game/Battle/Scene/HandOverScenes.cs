namespace Wardens.Game;

/// <summary>Leads from a battle to the one at the next step of its stage. Nothing in the game leads here; it opens by its name.</summary>
public sealed class znEmptyScene : znSceneBase
{
    const float Rest = 0.5f;

    protected override void Started() => Run(C_Next());

    static IEnumerator<Wait> C_Next()
    {
        yield return Wait.Seconds(Rest);
        var battle = Player.battleInfo;
        battle.sector = battle.GetStage()?.GetNextSector(battle.sector) ?? 0;
        znBattleStartPacket.Request();
    }
}

/// <summary>Forgets the battle and asks for one anew: without a battle the server refuses, and the player gets to the lobby.</summary>
public sealed class znStoryScene : znSceneBase
{
    const float Rest = 3;

    protected override void Started() => Run(C_Anew());

    static IEnumerator<Wait> C_Anew()
    {
        yield return Wait.Seconds(Rest);
        Log.Info("Login 3");
        Player.battleInfo.Clear();
        znBattleStartPacket.Request();
    }
}
