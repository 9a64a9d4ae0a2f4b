namespace Wardens.Game;

public sealed partial class znGameInfo
{
    public int GetStageClearStep() => stageClearInfo.pClearIndex;
}
