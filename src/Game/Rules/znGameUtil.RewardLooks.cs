/*
 * Turns a reward, given as a kind and a value, into a picture, a name, a description, a tip, a
 * frame grade or a notice that it is still locked. The value means what the kind says: a goods
 * type, or the key of a row in the table of that kind. Pictures come from RewardIcons or
 * ContentsRewardIcons through Look; words come mostly from RewardDescs, on which titles, uses and
 * tips fall back. ContentsRewardIcons copies entries of RewardIcons while it is being initialised,
 * so RewardIcons must stay above it.
 */
namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>
    /// The one picture that stands for items in general, used by the battle drops and by
    /// ContentsRewardIcons. The "ItemIcon" in RewardIcons is the name of an atlas, not this
    /// picture.
    /// </summary>
    const string ItemIcon = "Ui_Icon_Item_ItemIcon";

    /// <summary>
    /// GetRandomBattleDropIcon draws from these with equal chances, one in two each; a further
    /// entry lowers the share of the others.
    /// </summary>
    static readonly string[] sMissionDropList = [ItemIcon, "Ui_Icon_Item_WardenIcon"];
    /// <summary>
    /// GetRandomLobbyDropIcon draws from these, one in three each.
    /// </summary>
    static readonly string[] sLobbyDropList = ["Ui_Icon_Item_Gold", "Ui_Icon_Item_ExpWarden", "Ui_Icon_Item_RuneDismentle"];

    /// <summary>The atlas of each kind of reward, and the picture of what it gives.</summary>
    static readonly Dictionary<znRewardType, (string Atlas, Func<int, string> Icon)> RewardIcons = new()
    {
        [znRewardType.Goods] = (CommonAtlas, value => GetGoodsIcon((znE_GOODS_TYPE)value)),
        [znRewardType.LeaderStone] = ("CharacterIconAtlas", GetLeaderStoneIcon),
        [znRewardType.Item] = ("ItemIcon", value => Find<znDataInfoItem>(value)?.icon ?? ""),
        [znRewardType.Rune] = ("ItemIcon", value => Find<znDataInfoItem>(value)?.icon ?? ""),
        [znRewardType.Leader] = ("CharacterIconAtlas", value => Find<znDataInfoCharacter>(value)?.iconSmall ?? ""),
        [znRewardType.InventoryUse] = (CommonAtlas, InventoryIcon),
        [znRewardType.SpecialWeapon] = ("ItemIcon", value => Need<znDataInfoSpecialWeapon>(value)?.icon ?? ""),
        [znRewardType.Costume] = ("ItemIcon", value => Find<znDataInfoCharacterCostume>(value)?.icon ?? ""),
        [znRewardType.Skill] = ("SkillIcon", SkillIcon),
        [znRewardType.Artifact] = ("ItemIcon", value => Need<znDataInfoArtifact>(value)?.icon ?? ""),
        [znRewardType.Account_Buff_Plus] = (CommonAtlas, _ => "Ui_Icon_Item_Account_Buff_Plus"),
        [znRewardType.Dungeon_Plus] = (CommonAtlas, _ => "Ui_Icon_Item_Dungeon_Plus"),
        [znRewardType.Rune_Plus] = (CommonAtlas, _ => "Ui_Icon_Item_Rune_Plus"),
        [znRewardType.SingleIllust] = (CommonAtlas, value => Need<znDataInfoSingleIllust>(value)?.icon ?? ""),
        [znRewardType.IllustBook] = (CommonAtlas, value => Need<znDataInfoIllustBook>(value)?.icon ?? ""),
        [znRewardType.BattlePassSpecial] = Numbered(znRewardType.BattlePassSpecial),
        [znRewardType.BattlePassPremium] = Numbered(znRewardType.BattlePassPremium),
        [znRewardType.AdRemove] = Numbered(znRewardType.AdRemove),
        [znRewardType.AttendPassPremium] = Numbered(znRewardType.AttendPassPremium),
        [znRewardType.CommonPassPremium] = Numbered(znRewardType.CommonPassPremium),
        [znRewardType.ThreeDayPass] = Numbered(znRewardType.ThreeDayPass),
        [znRewardType.RelayShop] = Numbered(znRewardType.RelayShop),
        [znRewardType.FakeItem] = Numbered(znRewardType.FakeItem),
    };

    /// <summary>The same for the lists of what dungeons and stages can give, which show kinds rather than things.</summary>
    static readonly Dictionary<znRewardType, (string Atlas, Func<int, string> Icon)> ContentsRewardIcons = new()
    {
        [znRewardType.Goods] = RewardIcons[znRewardType.Goods],
        [znRewardType.Item] = (CommonAtlas, _ => ItemIcon),
        [znRewardType.Rune] = (CommonAtlas, _ => "Ui_Icon_Item_RuneIcon"),
        [znRewardType.Leader] = (CommonAtlas, _ => "Ui_Icon_Item_WardenIcon"),
        [znRewardType.InventoryUse] = RewardIcons[znRewardType.InventoryUse],
        [znRewardType.SpecialWeapon] = RewardIcons[znRewardType.SpecialWeapon],
        [znRewardType.Costume] = RewardIcons[znRewardType.Costume],
        [znRewardType.Skill] = (CommonAtlas, _ => "Ui_Icon_Item_SkillIcon"),
        [znRewardType.SingleIllust] = RewardIcons[znRewardType.SingleIllust],
        [znRewardType.IllustBook] = RewardIcons[znRewardType.IllustBook],
        [znRewardType.FakeItem] = Numbered(znRewardType.FakeItem),
    };

    /// <summary>
    /// Holds only the kinds that GetRewardName can name; for the rest it returns an empty string.
    /// GetRewardTitle covers more kinds and does not read this table.
    /// </summary>
    static readonly Dictionary<znRewardType, Func<int, string>> RewardNames = new()
    {
        [znRewardType.Goods] = value => GetGoodsName((znE_GOODS_TYPE)value),
        [znRewardType.LeaderStone] = _ => znGameText.GetText("GT_LeaderStoneDesc"),
        [znRewardType.Item] = Name<znDataInfoItem>,
        [znRewardType.Leader] = Name<znDataInfoCharacter>,
        [znRewardType.InventoryUse] = Name<znDataInfoInventory>,
    };

    /// <summary>What a reward is in words; the flag asks for the bare name.</summary>
    static readonly Dictionary<znRewardType, Func<int, bool, string>> RewardDescs = new()
    {
        [znRewardType.Goods] = (value, _) => GetGoodsDesc((znE_GOODS_TYPE)value),
        [znRewardType.LeaderStone] = Text("GT_LeaderStoneDesc"),
        [znRewardType.Item] = (value, _) => Name<znDataInfoItem>(value),
        [znRewardType.Rune] = RuneDesc,
        [znRewardType.Leader] = (value, _) => Name<znDataInfoCharacter>(value),
        [znRewardType.InventoryUse] = (value, _) => Name<znDataInfoInventory>(value),
        [znRewardType.BattlePassSpecial] = Text("GT_BattlePassSpecial_Desc"),
        [znRewardType.BattlePassPremium] = Text("GT_BattlePassPremium_Desc"),
        [znRewardType.AdRemove] = Text("GT_AdRemove_Desc"),
        [znRewardType.Costume] = (value, _) => Find<znDataInfoCharacterCostume>(value) is { } costume
            ? znGameText.GetText(costume.explain) : "",
        [znRewardType.AttendPassPremium] = Text("GT_AttendPassPremium_Desc"),
        [znRewardType.CommonPassPremium] = (value, _) =>
            znGameText.GetText("GT_CommonPass_Product_Desc", Name<znDataInfoCommonPassGroup>(value)),
        [znRewardType.ThreeDayPass] = Text("GT_ThreeDayPass"),
        [znRewardType.RelayShop] = (value, _) => Name<znDataInfoRelayShopGroup>(value),
        [znRewardType.Account_Buff_Plus] = Text("GT_Account_Buff_Plus"),
        [znRewardType.Dungeon_Plus] = Text("GT_Dungeon_Plus"),
        [znRewardType.Rune_Plus] = Text("GT_Rune_Plus"),
        [znRewardType.FakeItem] = (value, _) => znGameText.GetText($"GT_FakeItem_FakeItem_{value}"),
        [znRewardType.SingleIllust] = (value, _) => Find<znDataInfoSingleIllust>(value) is { } illust
            ? znGameText.GetText(illust.illustDesc) : "",
        [znRewardType.IllustBook] = (value, _) => Find<znDataInfoIllustBook>(value) is { } book ? znGameText.GetText(book.bookName) : "",
    };

    /// <summary>What must be open before these goods of the shop are of use. All others are of use from the start.</summary>
    static readonly Dictionary<znE_GOODS_TYPE, znE_CONTENTS_OPEN_TYPE> GoodsOpen = new()
    {
        [znE_GOODS_TYPE.ItemTicket] = znE_CONTENTS_OPEN_TYPE.GachaItem,
        [znE_GOODS_TYPE.ItemPoint] = znE_CONTENTS_OPEN_TYPE.MainCharacterItem,
        [znE_GOODS_TYPE.SkillTicket] = znE_CONTENTS_OPEN_TYPE.GachaSkill,
        [znE_GOODS_TYPE.SkillPoint] = znE_CONTENTS_OPEN_TYPE.MainCharacterSkill,
        [znE_GOODS_TYPE.SpecialWeaponTicket] = znE_CONTENTS_OPEN_TYPE.GachaSpecialWeapon,
        [znE_GOODS_TYPE.RuneTicket] = znE_CONTENTS_OPEN_TYPE.RuneLab,
        [znE_GOODS_TYPE.RuneDismentle] = znE_CONTENTS_OPEN_TYPE.RuneLab,
        [znE_GOODS_TYPE.ArtifactTicket] = znE_CONTENTS_OPEN_TYPE.Artifact,
        [znE_GOODS_TYPE.PotentialDice] = znE_CONTENTS_OPEN_TYPE.Wardens_Potential,
        [znE_GOODS_TYPE.Stamina_Gold] = znE_CONTENTS_OPEN_TYPE.Dungeon_Gold,
        [znE_GOODS_TYPE.Stamina_Exp] = znE_CONTENTS_OPEN_TYPE.Dungeon_Exp,
        [znE_GOODS_TYPE.Stamina_Item] = znE_CONTENTS_OPEN_TYPE.Dungeon_Item,
        [znE_GOODS_TYPE.Stamina_Skill] = znE_CONTENTS_OPEN_TYPE.Dungeon_Skill,
        [znE_GOODS_TYPE.Stamina_Rune] = znE_CONTENTS_OPEN_TYPE.Dungeon_Rune,
        [znE_GOODS_TYPE.Stamina_LavaGolem] = znE_CONTENTS_OPEN_TYPE.Dungeon_LavaGolem,
    };

    /// <summary>The atlas and the picture of a reward; goods that lie among rewards have pictures of their own.</summary>
    public static void GetRewardIcon(znRewardType type, int value, out string atlas, out string icon, bool isGoodsReward = false)
    {
        (atlas, icon) = Look(RewardIcons, type, value);
        // The flag changes nothing for other kinds. GetGoodsRewardIcon adds the same suffix by
        // itself, so the two must change together.
        if (isGoodsReward && type == znRewardType.Goods) icon += "_Reward";
    }

    /// <summary>
    /// Leaves isGoodsReward at false, so goods get their plain picture.
    /// </summary>
    public static void GetRewardIcon(znDataInfoReward reward, out string atlas, out string icon) =>
        GetRewardIcon(reward.type, reward.value, out atlas, out icon);

    /// <summary>
    /// Goods get their plain picture here too; the overload for a reward row lets the caller
    /// choose.
    /// </summary>
    public static void SetRewardIcon(znRewardInfoParam reward, Image image) => SetRewardIcon(reward.pType, reward.pValue, image, false);

    /// <summary>
    /// Unpacks the row for the private overload, which does the work for both kinds of reward
    /// record.
    /// </summary>
    public static void SetRewardIcon(znDataInfoReward reward, Image image, bool isGoodsReward) =>
        SetRewardIcon(reward.type, reward.value, image, isGoodsReward);

    /// <summary>
    /// Gives the same name as GetRewardIcon does for goods with isGoodsReward set, for a caller
    /// that has only the goods type. It names no atlas; the one for goods is CommonAtlas.
    /// </summary>
    public static string GetGoodsRewardIcon(znE_GOODS_TYPE type) => $"{GetGoodsIcon(type)}_Reward";

    /// <summary>
    /// Items, runes, wardens and skills get one picture each here, whatever their value. A kind
    /// that only RewardIcons knows, such as Artifact or LeaderStone, is logged by Look and gets an
    /// empty icon name.
    /// </summary>
    public static (string Atlas, string Icon) GetRewardIconForContents(znDataInfoReward reward) =>
        Look(ContentsRewardIcons, reward.type, reward.value);

    /// <summary>
    /// Next gives 0 up to the length less one, so the index follows the list when entries are added
    /// or removed.
    /// </summary>
    public static string GetRandomBattleDropIcon() => sMissionDropList[DataHost.Now.CosmeticRandom.Next(sMissionDropList.Length)];

    public static string GetRandomLobbyDropIcon() => sLobbyDropList[DataHost.Now.CosmeticRandom.Next(sLobbyDropList.Length)];

    /// <summary>
    /// A costume, for example, gives an empty string here, though GetRewardTitle has a name for it.
    /// </summary>
    public static string GetRewardName(znRewardType type, int value) => RewardNames.TryGetValue(type, out var name) ? name(value) : "";

    /// <summary>What a reward is in words; one that is still to be drawn is described by its kind alone.</summary>
    public static string GetRewardDesc(znRewardType type, int value, string name, bool isRandom, bool isBasic) =>
        isRandom ? znGameText.GetText($"GT_Random_{type}_Reward_Desc")
            : RewardDescs.TryGetValue(type, out var desc) ? desc(value, isBasic) : name;

    /// <summary>
    /// The row's own name is the fallback for kinds without an entry in RewardDescs, such as
    /// SpecialWeapon, Skill and Artifact.
    /// </summary>
    public static string GetRewardDesc(znDataInfoReward reward, bool isRandom, bool isBasic) =>
        GetRewardDesc(reward.type, reward.value, reward.GetName(), isRandom, isBasic);

    /// <summary>
    /// This record passes no name, so a kind without an entry in RewardDescs gives an empty string.
    /// GetRewardTip relies on that: an artifact has no use text and its tip is the name alone.
    /// </summary>
    public static string GetRewardDesc(znRewardInfoParam reward, bool isRandom, bool isBasic) =>
        GetRewardDesc(reward.pType, reward.pValue, "", isRandom, isBasic);

    /// <summary>What a reward is for: the description of a thing in the bag, the owner of a coat, or the general description of the reward.</summary>
    public static string GetRewardUse(znRewardInfoParam reward) => reward.pType switch
    {
        znRewardType.InventoryUse => Need<znDataInfoInventory>(reward.pValue)?.GetGameDesc() ?? "",
        znRewardType.Costume when Find<znDataInfoCharacterCostume>(reward.pValue) is { } coat =>
            znGameText.GetText("GT_Costume_Of", Name<znDataInfoCharacter>(coat.group.ownerKey)),
        znRewardType.SpecialWeapon when Find<znDataInfoSpecialWeapon>(reward.pValue) is { skillDataInfo: { } skill } weapon => GetTaughtSkill(weapon.ownerKey, skill),
        _ => GetRewardDesc(reward, isRandom: false, isBasic: true),
    };

    /// <summary>Who learns a skill from a special weapon, and what it does.</summary>
    static string GetTaughtSkill(int owner, znDataInfoSkill skill) => string.Join('\n',
        skill.GetValueStrings(1, false, [znGameText.GetText("GT_SpecialWeaponSkill_Desc_Label", Name<znDataInfoCharacter>(owner), skill.GetName())]));

    /// <summary>Says which of the rewards the player cannot use yet, and when he can; empty when he can use them all.</summary>
    public static string GetLockedRewardsText(IReadOnlyCollection<znRewardInfoParam> rewards)
    {
        // Keeps the order of the rewards. One for which NeededFor gives null counts as usable and
        // is left out.
        var later = new List<(string Name, string When)>();
        foreach (var reward in rewards)
            if (NeededFor(reward) is { } needed && !otherDataList.IsContentsOpen(needed))
                later.Add((GetRewardTitle(reward), otherDataList.GetContentsOpenConditionMessage(needed)));
        // One sentence does for all only if every reward is locked and their conditions read the
        // same; the texts are compared, not the contents behind them. Two rewards that both wait
        // for the same condition give one GT_Use_Later; if two of three are locked, each of the
        // two gets its own line. With no rewards the counts are equal, but the empty list does not
        // match a single entry, so the join gives an empty string.
        return later.Count == rewards.Count && later.Select(some => some.When).Distinct().ToList() is [var all] ? znGameText.GetText("GT_Use_Later", all)
            : string.Join("\n", later.Select(some => znGameText.GetText("GT_Use_Later_Some", some.Name, some.When)));
    }

    /// <summary>What must be open before a reward is of use; null for a box unless all its contents need the same.</summary>
    static znE_CONTENTS_OPEN_TYPE? NeededFor(znRewardInfoParam reward) => reward.pType switch
    {
        znRewardType.Goods when GoodsOpen.TryGetValue((znE_GOODS_TYPE)reward.pValue, out var needed) => needed,
        znRewardType.Costume => znE_CONTENTS_OPEN_TYPE.Costume,
        znRewardType.SpecialWeapon => znE_CONTENTS_OPEN_TYPE.SpecialWeapon,
        znRewardType.InventoryUse when Find<znDataInfoInventory>(reward.pValue) is { } box =>
            GetContents(box).Select(NeededFor).Distinct().ToList() is [var needed] ? needed : null,
        _ => null,
    };

    /// <summary>
    /// NeededFor looks only at the kinds, so the amount of 1 for time rewards has no effect. A box
    /// that pays only RuneDismentle needs RuneLab. One that pays Gold, KExp and RuneDismentle
    /// yields null and RuneLab, which are two different answers, so NeededFor gives null and the
    /// box counts as usable. A box inside a box is followed in the same way.
    /// </summary>
    static List<znRewardInfoParam> GetContents(znDataInfoInventory box) =>
        box.IsTimeReward() ? GetTimeRewardGoodsType(box.rewardType).ConvertAll(goods => new znRewardInfoParam(goods, 1)) : GetAllRewards(box.param1);

    /// <summary>The tip of a cell that has no room for the reward's name: the name, then what the reward is for.</summary>
    public static string GetRewardTip(znRewardInfoParam reward)
    {
        // Both are fetched first because either can be empty, and because the use often begins
        // with the name.
        string name = GetRewardTitle(reward), use = GetRewardUse(reward);
        // For a rune both texts are the item's name, so it is shown once and not on two lines. The
        // ordinal comparison matches the characters exactly, whatever the culture.
        return name.Length == 0 || use.StartsWith(name, StringComparison.Ordinal) ? use : use.Length == 0 ? name : $"{name}\n{use}";
    }

    /// <summary>The name that stands below a reward.</summary>
    public static string GetRewardTitle(znRewardInfoParam reward) => reward.pType switch
    {
        znRewardType.Goods => GetGoodsName((znE_GOODS_TYPE)reward.pValue),
        znRewardType.LeaderStone => GetLeaderStoneName(reward.pValue),
        znRewardType.Rune => Name<znDataInfoItem>(reward.pValue),
        znRewardType.SpecialWeapon => Name<znDataInfoSpecialWeapon>(reward.pValue),
        znRewardType.Artifact => Name<znDataInfoArtifact>(reward.pValue),
        znRewardType.Costume => Name<znDataInfoCharacterCostume>(reward.pValue),
        znRewardType.Skill => Need<znDataInfoPlayerSkill>(reward.pValue) is { } row ? Name<znDataInfoSkill>(row.skillId) : "",
        znRewardType.BattlePassSpecial => znGameText.GetText("GT_BattlePass_Special"),
        znRewardType.BattlePassPremium => znGameText.GetText("GT_BattlePass_Premium"),
        znRewardType.AttendPassPremium => znGameText.GetText("GT_AttendPass"),
        znRewardType.CommonPassPremium => Name<znDataInfoCommonPassGroup>(reward.pValue),
        _ => GetRewardDesc(reward, isRandom: false, isBasic: true),
    };

    /// <summary>
    /// The text key is built from the name of the enum member, so renaming a member or adding one
    /// calls for a text under the matching key.
    /// </summary>
    public static string GetGoodsName(znE_GOODS_TYPE type) => znGameText.GetText($"GT_GoodsName_{type}");

    /// <summary>
    /// Apart from Crystal, the key is the bare name of the member, without the GT_ prefix that the
    /// other texts here have.
    /// </summary>
    public static string GetGoodsDesc(znE_GOODS_TYPE type) =>
        znGameText.GetText(type == znE_GOODS_TYPE.Crystal ? "Crystal_Tooltip" : type.ToString());

    /// <summary>The grade whose frame a reward gets that has no grade of its own, so that rare things look rare.</summary>
    public static int GetFrameGrade(znRewardInfoParam reward) => (reward.pType, reward.pValue) switch
    {
        (znRewardType.Goods, (int)znE_GOODS_TYPE.Crystal) => (int)znE_GRADE.SR,
        (znRewardType.Goods, (int)znE_GOODS_TYPE.MemberTicket or (int)znE_GOODS_TYPE.ItemTicket or (int)znE_GOODS_TYPE.SkillTicket
            or (int)znE_GOODS_TYPE.RuneTicket or (int)znE_GOODS_TYPE.SpecialWeaponTicket or (int)znE_GOODS_TYPE.ArtifactTicket) => (int)znE_GRADE.A,
        (znRewardType.Goods, (int)znE_GOODS_TYPE.CharacterPickUpTicket) => (int)znE_GRADE.S,
        (znRewardType.Goods, (int)znE_GOODS_TYPE.ItemPoint or (int)znE_GOODS_TYPE.SkillPoint or (int)znE_GOODS_TYPE.PotentialDice
            or (int)znE_GOODS_TYPE.EventShopCoin_01 or (int)znE_GOODS_TYPE.EventShopCoin_02 or (int)znE_GOODS_TYPE.EventShopCoin_03
            or (int)znE_GOODS_TYPE.EventShopCoin_04 or (int)znE_GOODS_TYPE.EventShopCoin_05) => (int)znE_GRADE.B,
        (znRewardType.InventoryUse, var key) => Find<znDataInfoInventory>(key)?.IsTimeReward() == true ? (int)znE_GRADE.A : (int)znE_GRADE.S,
        (znRewardType.Costume, _) => (int)znE_GRADE.S,
        _ => (int)znE_GRADE.C,
    };

    /// <summary>What a time reward from the bag pays out.</summary>
    public static List<znE_GOODS_TYPE> GetTimeRewardGoodsType(znE_INVENTORY_REWARD_TYPE type) => type switch
    {
        znE_INVENTORY_REWARD_TYPE.TimeReward_RuneDismentle => [znE_GOODS_TYPE.RuneDismentle],
        znE_INVENTORY_REWARD_TYPE.TimeReward_KExp => [znE_GOODS_TYPE.KExp],
        znE_INVENTORY_REWARD_TYPE.TimeReward_Gold => [znE_GOODS_TYPE.Gold],
        _ => [znE_GOODS_TYPE.Gold, znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.RuneDismentle],
    };

    /// <summary>
    /// None and All stand for no single kind. Whatever is not listed counts as goods, and
    /// GetGoodsType then finds which goods by the name.
    /// </summary>
    public static znRewardType GetRewardType(znTimeRewardType type) => type switch
    {
        znTimeRewardType.None or znTimeRewardType.All => znRewardType.None,
        znTimeRewardType.Item => znRewardType.Item,
        _ => znRewardType.Goods,
    };

    /// <summary>The goods of the same name; Count for none.</summary>
    public static znE_GOODS_TYPE GetGoodsType(znTimeRewardType type) =>
        Cells.TryEnum<znE_GOODS_TYPE>(type.ToString(), out var goods) ? goods : znE_GOODS_TYPE.Count;

    /// <summary>
    /// The picture's name is made of the kind and the value: AdRemove with value 1 gives
    /// Ui_Icon_Item_AdRemove_1. No table is read, so the value is not checked.
    /// </summary>
    static (string Atlas, Func<int, string> Icon) Numbered(znRewardType type) => (CommonAtlas, value => $"Ui_Icon_Item_{type}_{value}");

    /// <summary>
    /// Makes an entry of RewardDescs whose text depends on neither the value nor the flag. The text
    /// is fetched at each call, not when the table is built.
    /// </summary>
    static Func<int, bool, string> Text(string key) => (_, _) => znGameText.GetText(key);

    /// <summary>
    /// T chooses the table in which the key is looked up, so it must fit the kind of the reward. A
    /// missing row gives an empty string.
    /// </summary>
    static string Name<T>(int key) where T : znDataInfoBase => Need<T>(key)?.GetName() ?? "";

    /// <summary>
    /// Takes two steps: the key leads to a player skill, and its skillId to the skill that has the
    /// icon. If either row is missing, the icon name is empty. GetRewardTitle goes the same way for
    /// the name.
    /// </summary>
    static string SkillIcon(int key) =>
        Need<znDataInfoPlayerSkill>(key) is { } row ? Need<znDataInfoSkill>(row.skillId)?.icon ?? "" : "";

    /// <summary>
    /// A missing row leaves the icon name empty, while Look still returns CommonAtlas.
    /// </summary>
    static string InventoryIcon(int key) => Need<znDataInfoInventory>(key)?.icon ?? "";

    /// <summary>
    /// Runes are rows of the item table. GetRewardUse asks for the bare name, so the longer text
    /// appears only for callers that pass isBasic as false.
    /// </summary>
    static string RuneDesc(int key, bool isBasic)
    {
        // A missing row also ends here, and Name then turns it into an empty string.
        if (isBasic || Need<znDataInfoItem>(key) is not { } rune) return Name<znDataInfoItem>(key);
        return znGameText.GetText("GT_Obtainable", rune.GetName(), "\n", znGameText.GetText($"GT_Item_Desc_{rune.type}"));
    }

    /// <summary>
    /// The caller's choice of table decides whether a reward shows its own picture or that of its
    /// kind.
    /// </summary>
    static (string Atlas, string Icon) Look(
        Dictionary<znRewardType, (string Atlas, Func<int, string> Icon)> looks, znRewardType type, int value)
    {
        // The atlas is fixed for each kind; only the icon is worked out from the value, and a row
        // that is not found can leave it empty.
        if (looks.TryGetValue(type, out var look)) return (look.Atlas, look.Icon(value));
        // Reached when the kind is not in the table that was passed. The caller still gets a pair
        // without nulls, with an empty icon name.
        znErrorLog.Print(true, znErrorLog.ERROR_REWARD_TYPE, type, value);
        return (CommonAtlas, "");
    }

    /// <summary>
    /// Both public overloads end here. The names are settled first, then the host is told to put
    /// the picture on the image.
    /// </summary>
    static void SetRewardIcon(znRewardType type, int value, Image image, bool isGoodsReward)
    {
        GetRewardIcon(type, value, out var atlas, out var icon, isGoodsReward);
        RulesHost.Now.SetImage(atlas, icon, image);
    }
}
