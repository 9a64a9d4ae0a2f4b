namespace Wardens.Game;

/// <summary>A kind of draw: its packages one behind the other, each with a picture and buttons of its own, and the level that they share.</summary>
public abstract class znUIGachaBase : znUIBase
{
    [Child] Text txtGroupName;
    [Child] Node BtnPrevGroup, BtnNextGroup, Bubble, PanelPos;
    [Child] Image Banner;
    [Child] znUIGachaLevelInfo GachaLevelInfo;

    readonly znObjectPool<Image> _bubblePool = new();
    readonly List<znDataInfoShopPackage> _packageDataList = [];

    /// <summary>The pictures with their buttons, by the keys of the packages.</summary>
    readonly Dictionary<int, znUIGachaButtonGroup> _uiDic = [];
    int _gachaIndex;

    public znDataInfoShopPackage packageData => _packageDataList[_gachaIndex];

    protected abstract string ProbabilityPopup { get; }

    /// <summary>Shows a group of packages, beginning with the first, or with the one shown last if the group is the same.</summary>
    public void SetData(IReadOnlyList<znDataInfoShopPackage> packages)
    {
        if (!packages.SequenceEqual(_packageDataList)) _gachaIndex = 0;
        _packageDataList.ReplaceWith(packages);
        Refresh();
    }

    /// <summary>The buttons to draw belong to the layout of the shown package.</summary>
    public override void Event_Click(string name)
    {
        if (name is "BtnGachaAD" or "BtnGachaBasic" or "BtnGachaBatch") _uiDic[packageData._key].Event_Click(name);
        else base.Event_Click(name);
    }

    protected override void Created() => _bubblePool.Init(Bubble);

    void Refresh()
    {
        var levels = Need<znDataInfoGachaLevelGroup>(packageData.gachaLevelKey)!;
        GachaLevelInfo.SetData(packageData);
        txtGroupName.Value = packageData.GetName();
        _bubblePool.RemoveAll();
        // A single package needs no dots.
        for (var i = 0; i < _packageDataList.Count && _packageDataList.Count > 1; i++) _bubblePool.New()!.Node.Find("On")!.Active = i == _gachaIndex;
        BtnPrevGroup.Active = _gachaIndex > 0;
        BtnNextGroup.Active = _gachaIndex < _packageDataList.Count - 1;
        znAddressables.LoadImage("Shop", levels.banner, Banner);
        if (!_uiDic.TryGetValue(packageData._key, out var detail))
        {
            if (CreateUI<znUIGachaButtonGroup>(PanelPos, levels.prefab) is not { } made) return;
            _uiDic[packageData._key] = detail = made;
        }
        foreach (var (_, other) in _uiDic) other.Node.Active = other == detail;
        detail.SetData(packageData);
    }

    [Button("BtnPrevGroup")]
    void Previous() => Turn(-1);

    [Button("BtnNextGroup")]
    void Next() => Turn(1);

    void Turn(int by)
    {
        if (_gachaIndex + by < 0 || _gachaIndex + by >= _packageDataList.Count) return;
        _gachaIndex += by;
        Refresh();
    }

    [Button("BtnProbability")]
    void ShowGachaProbability() => Ui.CreatePopup(ProbabilityPopup, packageData);
}

/// <summary>Draws wardens, by ringing the bell.</summary>
public sealed class znUIGachaCharacter : znUIGachaBase
{
    protected override string ProbabilityPopup => "UIGachaCharacterProbability";
}

/// <summary>Draws gear, from crates.</summary>
public sealed class znUIGachaEquipment : znUIGachaBase
{
    protected override string ProbabilityPopup => "UIGachaEquipmentProbability";
}

/// <summary>Draws skills, from pages.</summary>
public sealed class znUIGachaSkill : znUIGachaBase
{
    protected override string ProbabilityPopup => "UIGachaSkillProbability";
}

/// <summary>Draws special weapons, ordered from the smith.</summary>
public sealed class znUIGachaSpecialWeapon : znUIGachaBase
{
    protected override string ProbabilityPopup => "UIGachaSpecialWeaponProbability";
}
