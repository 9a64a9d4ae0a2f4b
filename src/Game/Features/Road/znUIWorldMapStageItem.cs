namespace Wardens.Game;

/// <summary>A lamp on the map: lit, next or still dark.</summary>
public sealed class znUIWorldMapStageItem : Widget
{
    /// <summary>How large a lamp is on the middle line of the map, and how much it grows for each unit further down.</summary>
    const float Size = 0.64f, Growth = 0.0024f;

    /// <summary>The next lamp is the one to look at.</summary>
    const float NextSize = 1.22f;

    static readonly Color Dark = new(128, 128, 128);

    [Child] Node Lamp, Clear, Ember, LockInfo, Next, Label;
    [Child] Image StageSkeleton;
    [Child] Text txtStage;
    [Child("Next/Number")] Text Number;
    [Child("Next/Captain")] Figure Captain;

    znDataInfoSector? _sectorData;

    /// <summary>Shows a stage of the road; true for the one that comes next.</summary>
    public bool SetData(znDataInfoStage stage, znDataInfoSector sector, int region, int number)
    {
        _sectorData = sector;
        var clear = Player.stageClearInfo.pClearIndex;
        bool isClear = clear >= sector.index, isNext = sector.index == clear + 1;
        txtStage.Value = Number.Value = $"{region}-{number}";
        txtStage.Color = Theme.ColorOf(isClear ? "paper" : "pale");
        (Clear.Active, LockInfo.Active, Next.Active, Ember.Active, Label.Active) = (isClear, !isClear && !isNext, isNext, isNext, !isNext);
        StageSkeleton.Color = isClear || isNext ? Color.White : Dark;
        Lamp.Scale = new Vector3((Size - Growth * Node.Parent!.Position.Y) * (isNext ? NextSize : 1));
        if (isNext) ShowCaptain();
        return isNext;
    }

    [Button]
    void Click()
    {
        if (_sectorData is null) return;
        if (_sectorData.index == Player.stageClearInfo.pClearIndex + 1) Player.ReadyBattle(otherData.battleStageKey, 0, _sectorData.index, 0);
        else Ui.CreatePopup("UIWorldStagePopup", _sectorData);
    }

    void ShowCaptain()
    {
        Captain.Data = App.Current.Assets.Now<FigureData>(Player.pcInfo.data.model);
        znGameUtil.SetCharacterSkin(Player.pcInfo, Captain);
    }
}
