namespace Wardens.Game;

/// <summary>The live figure of a warden in the light of his attribute, with arrows to the next and the previous one.</summary>
public sealed class znUIWardenLeaderInfoView : Widget
{
    const float PreviewAlpha = 0.6f;

    /// <summary>How far the next warden slides in, and how many seconds that takes.</summary>
    const float Slide = 48, SlideTime = 0.22f;

    [Child("NameInfo/Name")] Text Name;
    [Child] Text CharacterInfos;
    [Child] Image IconAttribute, Viewer, Window, Platform, PlatformLight;
    [Child] Button BtnPrev, BtnNext;
    [Child] znUIIllustViewer IllustViewer;
    [Child] znUIRuneInfoItem RuneInfoItem;
    [Child] znUIEquipSpecialWeapon EquipSpecialWeapon;

    readonly znUIGrowthEffect _effectSetter = new(znGrowthEffectKind.Leader);
    znUICharacterRender? _render;
    Vector2 _place;
    Job _slide;
    int _shown;

    public void SetData(znCharacterInfo info)
    {
        SetViewer(info);
        _effectSetter.SetEffect(info, Viewer.Node);
        var data = info.data;
        CharacterInfos.Value = $"{znGameUtil.GetClassString(data.classType)}/{znGameUtil.GetTribeString(data.tribeType)}";
        znGameUtil.SetAttribute(data.attribute, IconAttribute);
        Name.Value = znGameUtil.GetLevelAndName(data.GetName(), info.level);
        // The window looks out to where his attribute is at home.
        znAddressables.LoadTexture($"hall-window-{data.attribute}", Window);
        znAddressables.LoadTexture($"Platform_In_{data.attribute}", Platform);
        PlatformLight.Color = Theme.ColorOf($"light-{data.attribute}".ToLowerInvariant());
        IllustViewer.SetPanelData(info.key);
        IllustViewer.viewer.Color = OwnedLook.GetColor(info.isActive);
        RuneInfoItem.SetData(info.runeEquipInfo is { uid: > 0 } worn ? Player.GetRuneInfo(worn.uid) : null);
        EquipSpecialWeapon.SetData(info);
        SetSelectButtons(info);
    }

    /// <summary>Tries a coat on, which he does not wear yet.</summary>
    public void ChangeLeaderCostume(int costumeKey)
    {
        SelectLeaderCostume(costumeKey);
        if (_render) znGameUtil.SetCharacterSkin(znUIWardenPanel.current, costumeKey, _render.character);
    }

    public void SelectLeaderCostume(int costumeKey) =>
        Viewer.Color = Viewer.Color with { A = (byte)(costumeKey == znUIWardenPanel.current?.param.costumeKey ? 255 : 255 * PreviewAlpha) };

    // The image would be white until the figure has loaded.
    protected override void Created() => (Viewer.Enabled, _place) = (false, Viewer.Node.Rect!.Place);

    protected override void Deactivated()
    {
        _shown = 0;
        // The panel may close while he slides in.
        (Viewer.Node.Rect!.Place, Viewer.Node.GetOrAdd<Veil>().Opacity) = (_place, 1);
        znUICharacterRenderManager.Instance.Remove(ref _render);
    }

    void SetViewer(znCharacterInfo info)
    {
        if (_shown != info.key || !_render)
        {
            znUICharacterRenderManager.Instance.Remove(ref _render);
            _render = znUICharacterRenderManager.Instance.New(info.key, Viewer);
            _shown = info.key;
        }
        else znGameUtil.SetCharacterSkin(info, _render.character);
        Viewer.Color = OwnedLook.GetColor(info.isActive);
    }

    void SetSelectButtons(znCharacterInfo info)
    {
        var order = znUIWardenLeaderListView.infoList;
        // The list may be empty, or lack him, for example after another player has signed in.
        if (!order.Contains(info)) znUIWardenLeaderListView.InitCharacterInfoList();
        var place = order.IndexOf(info);
        (BtnPrev.Interactable, BtnNext.Interactable) = (place != 0, place == 0 || place < order.Count - 1);
    }

    [Button("BtnPrev")]
    void Previous() => Go(-1);

    [Button("BtnNext")]
    void Next() => Go(1);

    void Go(int step)
    {
        var order = znUIWardenLeaderListView.infoList;
        if (znUIWardenPanel.current is not { } shown || order.ElementAtOrDefault(order.IndexOf(shown) + step) is not { } next) return;
        Ui.CurPanel<znUIWardenPanel>()?.SetCurrent(next);
        _slide.Stop();
        _slide = Run(Tween.Run(SlideTime, Ease.OutCubic, t =>
        {
            Viewer.Node.Rect!.Place = _place + new Vector2(step * Slide * (1 - t), 0);
            Viewer.Node.GetOrAdd<Veil>().Opacity = t;
        }, real: true));
    }
}
