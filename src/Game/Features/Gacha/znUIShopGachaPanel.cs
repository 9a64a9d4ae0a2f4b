using static Wardens.Game.znE_CONTENTS_OPEN_TYPE;
using static Wardens.Game.znE_NEED_GOODS_CONTENTS;

namespace Wardens.Game;

/// <summary>A tab of the shop with draws: a page for each kind.</summary>
public sealed class znUIShopGachaPanel : znUIShopCategoryAndGroupPanel
{
    static readonly Dictionary<znShopPackageType, ShopGroupPage> Pages = new()
    {
        [znShopPackageType.CharacterGacha] = new("UIGachaCharacter", GachaCharacter, GachaLeader),
        [znShopPackageType.EquipmentGacha] = new("UIGachaEquipment", GachaEquipment, GachaItem),
        [znShopPackageType.SkillGacha] = new("UIGachaSkill", znE_NEED_GOODS_CONTENTS.GachaSkill, znE_CONTENTS_OPEN_TYPE.GachaSkill),
        [znShopPackageType.SpecialWeaponGacha] = new("UIGachaSpecialWeapon", znE_NEED_GOODS_CONTENTS.GachaSpecialWeapon, znE_CONTENTS_OPEN_TYPE.GachaSpecialWeapon),
        [znShopPackageType.PickUpCharacterGacha] = new("UIPickUpGachaCharacter", GachaPickUpCharacter),
        [znShopPackageType.PickUpSpecialWeaponGacha] = new("UIPickUpGachaSpecialWeapon", GachaPickUpSpecialWeapon),
    };

    znShopCategoryType _type;

    /// <summary>The goods in the title bar for a kind of draw.</summary>
    public static znE_NEED_GOODS_CONTENTS BarOf(znShopPackageType type) => Pages[type].Bar;

    public override void SetData(znDataInfoShopCategory category, znShopCategoryType type)
    {
        _type = type;
        base.SetData(category, type);
    }

    protected override bool IsAnythingWaiting(znDataInfoShopGroup group) => znGachaAlarmChecker.Check(group.dataList[0]._key);

    /// <summary>Tabs of pick-ups have numbers, since there can be several of a kind.</summary>
    protected override string TabName(znDataInfoShopGroup group, int place) =>
        _type == znShopCategoryType.Gacha_2 ? $"{group.GetPackageType()}_{place}" : $"{group.GetPackageType()}";

    /// <summary>In its own tab, the smith's draw unlocks together with the special weapons.</summary>
    protected override ShopGroupPage? PageOf(znDataInfoShopGroup group) =>
        Pages.GetValueOrDefault(group.GetPackageType()) is { } page && _type == znShopCategoryType.Gacha_3
            ? page with { Content = SpecialWeapon } : Pages.GetValueOrDefault(group.GetPackageType());

    protected override void Fill(znUIBase page, znDataInfoShopGroup group)
    {
        if (page is znUIGachaBase draws) draws.SetData(group.dataList);
        else if (page is znUIGacha pickUp) pickUp.InitData(group.dataList[0]);
    }

    /// <summary>The sign of a draw is the ticket that pays for it.</summary>
    protected override void SetTabLook(Node tab, znDataInfoShopGroup group)
    {
        base.SetTabLook(tab, group);
        if (group.dataList[0].dataList.Find(row => row.shopKey > 0) is { } row && Find<znDataInfoShop>(row.shopKey) is { } ticket && tab.Find("Icon") is { } icon)
            znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(znGameUtil.ConvertGoodsType(ticket.buyType)), icon.Get<Image>()!);
    }
}
