namespace Wardens.Game;

/// <summary>A lamp on the map: lit, next or still dark.</summary>
public sealed class znUIWorldMapStageItem : Widget
{
    /// <summary>How large a lamp is on the middle line of the map, and how much it grows for each unit further down.</summary>
    const float Size = 0.64f, Growth = 0.0024f;

    /// <summary>The next lamp is the one to look at.</summary>
    const float NextSize = 1.22f;

    /// <summary>How far its sign hangs below the road, and how low the middle of a sign can be in the window.</summary>
    const float SignDepth = 106, LowestSign = -314;

    static readonly Color Dark = new(128, 128, 128);

    [Child] Node Lamp, Clear, Ember, LockInfo, Next, Label;
    [Child] Image StageSkeleton;
    [Child] Text txtStage;
    [Child("Next/Sign")] Node Sign;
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
        Sign.Rect!.Place = new Vector2(0, Math.Max(-SignDepth, LowestSign - Node.Parent.Position.Y));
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

/// <summary>A sector of the stage that the player is in, as a button.</summary>
public sealed class znUISectorItem : Widget
{
    [Child] Text Name;
    [Child] Node Complete, SectorName;

    int _index;

    public void SetData(znDataInfoStage stage, int index) => (_index, Name.Value) = (index, stage.GetName(index + 1));

    public void SetComplete(bool isComplete) => (Complete.Active, SectorName.Active) = (isComplete, !isComplete);

    [Button]
    void Click()
    {
        var battle = Player.battleInfo;
        Player.ReadyBattle(battle.bastionKey, battle.innerKey, _index + 1, battle.param);
    }
}
