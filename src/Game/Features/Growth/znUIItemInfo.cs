/*
 * Fills the icon of one piece of gear, or clears it. The base class binds the nodes and prepares
 * the stars, znUIItemInfo loads the pictures and texts from an item's data, and znUIEquipItem adds
 * a slot that may be empty and reacts to clicks. A slot needs SetType before it is clicked,
 * because the click passes itemType on to the character panel.
 */
namespace Wardens.Game;

/// <summary>What the icons of equipment share.</summary>
public abstract class znUIItemInfoBase : znUISelectItem
{
    [Child("Icon")] protected Image icon;
    [Child("IconBG")] protected Image bg;
    /// <summary>
    /// Grade, level and notify may be missing from a layout, so each use has to test them first.
    /// </summary>
    [Child("Grade")] protected Image? grade;
    [Child("Level")] protected Text? level;
    [Child("Notify")] protected Node? notify;

    protected znUIStarGrade starSetter { get; } = new();

    /// <summary>
    /// The stars must be bound before SetData or Empty touches them, so an override has to call
    /// this first.
    /// </summary>
    protected override void Created() => starSetter.Init(Node);

    /// <summary>Leaves an empty place.</summary>
    protected void Empty()
    {
        znAddressables.HideImage(icon);
        znAddressables.HideImage(bg);
        if (grade) znAddressables.HideImage(grade);
        if (level) level.Enabled = false;
        if (notify) notify.Active = false;
        starSetter.Clear();
    }
}

/// <summary>A piece of the captain's gear: rank, level and stars.</summary>
public class znUIItemInfo : znUIItemInfoBase
{
    public znItemInfo? info { get; protected set; }

    public virtual void SetData(znItemInfo? item)
    {
        // Without an item or its data this logs and returns before anything changes, so info and
        // the pictures keep their earlier state.
        if (item?.data is not { } data)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_ITEM, "znItemInfo Null");
            return;
        }
        info = item;
        znAddressables.LoadImage("ItemIcon", data.icon, icon);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeLineBG(data.grade), bg);
        if (grade) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetLeftGradeIcon(data.grade), grade);
        starSetter.SetData(data.starGrade);
        if (notify) notify.Active = znItemAlarmCheck.CheckItem(item);
        if (!level) return;
        // Empty turns the text off, so it has to be turned on again when a slot is refilled.
        level.Enabled = true;
        level.Value = znGameText.GetLevelString(item.level) + (item.level >= otherData.itemMaxLevel ? $" {znGameUtil.GetMaxString()}" : "");
    }
}

/// <summary>A place for one kind of gear on the captain. A click leads to the gear of that kind.</summary>
public sealed class znUIEquipItem : znUIItemInfo
{
    public znE_ITEM_TYPE itemType { get; private set; }

    public void SetType(znE_ITEM_TYPE type) => itemType = type;

    /// <summary>Shows what is worn there; none leaves the place empty.</summary>
    public override void SetData(znItemInfo? item)
    {
        // Cleared first because Empty does not touch info; otherwise a click on an emptied slot
        // would open the item worn before.
        info = null;
        if (item is not null) base.SetData(item);
        else Empty();
    }

    protected override void Created()
    {
        base.Created();
        Empty();
    }

    [Button]
    void Choose()
    {
        if (Ui.CurPanel<znUICharacterPanel>() is not { } panel) return;
        // Noted before the tab changes, since the gear page reads ItemType to choose which list it
        // opens.
        panel.AddMeta(znUIMetaType.ItemType, (int)itemType);
        panel.SetTap((int)znCharacterTab.Item);
        // The tab is checked again after SetTap, so the popup opens only if the panel really
        // stands on the gear page.
        if (info is not null && panel.tapIndex == (int)znCharacterTab.Item) Ui.CreatePopup("UIMainItemDescUI", info);
    }
}
