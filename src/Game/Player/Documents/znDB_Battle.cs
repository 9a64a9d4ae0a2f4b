namespace Wardens.Game;

/// <summary>The battle that is fought.</summary>
public sealed class znDB_Battle : znDB_GameBase
{
    /// <summary>True until the battle of the tutorial is over.</summary>
    public bool isTutorialBattle = true;

    public znBattleInfoParam battleInfo = new();

    public void ClearTutorial()
    {
        isTutorialBattle = false;
        SaveData1s(nameof(isTutorialBattle));
    }
}
