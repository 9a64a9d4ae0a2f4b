namespace Wardens.Game;

/// <summary>How far the player has come on the road.</summary>
public sealed class znDB_WorldMap : znDB_GameBase
{
    public znWorldClearInfoParam stageClearInfo = new();

    public void SaveStageClearInfo() => SaveData1s(nameof(stageClearInfo));
}
