using System.Text.Json.Serialization;

namespace Wardens.Game;

/// <summary>How far the player has come on the road, and which scenes of the next stage were shown.</summary>
public sealed class znWorldClearInfoParam
{
    /// <summary>The last sector that was won; 0 at the start.</summary>
    public int clearIndex;
    public bool isShowDialog;
    public bool isShowDialogEnd;

    [JsonIgnore] public int pClearIndex { get => clearIndex; set => clearIndex = value; }
    [JsonIgnore] public bool pIsShowDialog { get => isShowDialog; set => isShowDialog = value; }
    [JsonIgnore] public bool pIsShowDialogEnd { get => isShowDialogEnd; set => isShowDialogEnd = value; }
}

/// <summary>A limited offer to this player.</summary>
public sealed class znShopPersonalInfoParam
{
    public int key;

    /// <summary>It was bought or closed.</summary>
    public bool complete;

    /// <summary>When it opened; 0 before.</summary>
    public long openTick;
}
