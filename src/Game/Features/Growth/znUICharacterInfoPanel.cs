/*
 * Draws the captain from Player.pcInfo: name, worn gear, skills, illustration and a rendered
 * figure. Created builds the gear slots once, and SetData refills them on each refresh. The figure
 * is made by the first SetData, reused by later ones and handed back in Deactivated.
 */
namespace Wardens.Game;

/// <summary>The captain as he stands there, with his gear and the skills that he casts.</summary>
public sealed class znUICharacterInfoPanel : Widget
{
    const float PreviewAlpha = 0.6f;

    [Child] Text txtCharacterName;
    [Child] Image View;
    [Child] Node Items;
    [Child] znUISkillEquipInfoView EquipInfoView;
    [Child] znUIIllustViewer IllustViewer;

    readonly List<znUIEquipItem> _equipItems = [];
    readonly znUIGrowthEffect _effectSetter = new(znGrowthEffectKind.Main);
    znUICharacterRender? _render;

    static znCharacterInfo Captain => Player.pcInfo;

    public void SetData()
    {
        txtCharacterName.Value = $"{znGameText.GetText("GT_Level_Value", Captain.level)} {Captain.data.GetName()}";
        foreach (var slot in _equipItems)
        {
            var worn = Captain.itemEquipInfo.Find(item => item.itemType == (int)slot.itemType);
            slot.SetData(worn is null ? null : Player.GetItemByKey(worn.key));
        }
        SetDataSkill();
        // Undoes the transparency that SetCharacterCostume leaves while a costume is tried on.
        View.Color = Color.White;
        if (!_render) _render = znUICharacterRenderManager.Instance.New(Captain.key, View);
        else znGameUtil.SetCharacterSkin(Captain, _render.character);
        // SetEffect stands first so that it runs on each refresh, even with no figure there to
        // play the victory.
        if (_effectSetter.SetEffect(Captain, View.Node) && _render && _render.character) _render.ChangeAI("victory");
        if (IllustViewer.characterKey != Captain.key) IllustViewer.SetPanelData(Captain.key);
    }

    public void SetDataSkill() => EquipInfoView.SetData();

    /// <summary>Tries a costume on, which he does not wear yet.</summary>
    public void SetCharacterCostume(int costumeKey)
    {
        // A costume he does not wear is drawn at alpha 153 (255 * 0.6), the worn one at 255.
        View.Color = Color.White with { A = (byte)(costumeKey == Captain.param.costumeKey ? 255 : 255 * PreviewAlpha) };
        if (_render) znGameUtil.SetCharacterSkin(Captain, costumeKey, _render.character);
    }

    protected override void Created()
    {
        // The image would be white until the figure has loaded.
        View.Enabled = false;
        for (var type = znE_ITEM_TYPE.Weapon; type < znE_ITEM_TYPE.Count; type++)
        {
            // Names count one higher than the enum: value 0 looks for EquipItem1. A type without a
            // place in the layout gets no slot.
            if (Items.Find($"EquipItem{(int)type + 1}") is not { } place) continue;
            var slot = place.GetOrAdd<znUIEquipItem>();
            slot.SetType(type);
            _equipItems.Add(slot);
        }
    }

    protected override void Deactivated() => znUICharacterRenderManager.Instance.Remove(ref _render);
}
