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

    Vector2 _stand;
    Job _way;

    protected override void Created() => _stand = Captain.Node.Rect!.Place;

    /// <summary>Shows a stage of the road; true for the one that comes next.</summary>
    public bool SetData(znDataInfoStage stage, znDataInfoSector sector, int region, int number)
    {
        _sectorData = sector;
        _way.Stop();
        var clear = Player.stageClearInfo.pClearIndex;
        bool isClear = clear >= sector.index, isNext = sector.index == clear + 1;
        // At the end of the road he stays beside the last lamp.
        var isHere = isNext || sector.index == clear && stage.GetSector(clear + 1) is null;
        (Sign.Active, Clear.Scale) = (isNext, Vector3.One);
        txtStage.Value = Number.Value = $"{region}-{number}";
        txtStage.Color = Theme.ColorOf(isClear ? "paper" : "pale");
        (Clear.Active, LockInfo.Active, Next.Active, Ember.Active, Label.Active) = (isClear, !isClear && !isNext, isHere, isNext, !isHere);
        StageSkeleton.Color = isClear || isNext ? Color.White : Dark;
        Lamp.Scale = new Vector3((Size - Growth * Node.Parent!.Position.Y) * (isNext ? NextSize : 1));
        Sign.Rect!.Place = new Vector2(0, Math.Max(-SignDepth, LowestSign - Node.Parent.Position.Y));
        if (isHere) ShowCaptain();
        return isNext;
    }

    [Button]
    void Click()
    {
        if (_sectorData is null) return;
        if (_sectorData.index == Player.stageClearInfo.pClearIndex + 1) Player.ReadyBattle(otherData.battleStageKey, 0, _sectorData.index, 0);
        else Ui.CreatePopup("UIWorldStagePopup", _sectorData);
    }

    /// <summary>The captain walks on from a lamp that he has just lit.</summary>
    public void Arrive(znUIWorldMapStageItem from)
    {
        _way.Stop();
        _way = Run(C_Arrive(from));
    }

    IEnumerator<Wait> C_Arrive(znUIWorldMapStageItem from)
    {
        var (rect, animator, way) = (Captain.Node.Rect!, Captain.Node.Get<Animator>()!, from.Node.Parent!.Position - Node.Parent!.Position);
        (Sign.Active, from.Clear.Scale) = (false, Vector3.Zero);
        animator.Play("walk");
        yield return Wait.For(Tween.Run(0.7f, Ease.Linear, part => rect.Place = _stand + new Vector2(way.X, way.Y) * (1 - part)));
        animator.Play("idle");
        yield return Wait.For(Tween.Run(0.2f, Ease.OutBack, part => from.Clear.Scale = new Vector3(part)));
        Sign.Active = true;
    }

    void ShowCaptain()
    {
        Captain.Node.Rect!.Place = _stand;
        Captain.Data = App.Current.Assets.LoadNow<FigureData>(Player.pcInfo.data.model);
        znGameUtil.SetCharacterSkin(Player.pcInfo, Captain);
        Captain.Node.Get<Animator>()!.Play("idle");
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
