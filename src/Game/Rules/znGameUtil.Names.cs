namespace Wardens.Game;

/// <summary>The classes as requests and some screens count them.</summary>
public enum znClassKind { Tanker, Archer, Wizard, Warrior, Supporter, Count }

/// <summary>The attributes as requests and some screens count them.</summary>
public enum znAttributeKind { Fire, Water, Nature, Light, Dark, Count }

/// <summary>The bits by which lists of items and runes are filtered: by grade, and by whether they are worn.</summary>
[Flags]
public enum znE_FILTER_GRADE : ulong
{
    None = 1, C = 2, B = 4, A = 8, S = 16, SR = 32, SSR = 64, Equip_All = 65536, Equip = 131072, UnEquip = 262144
}

public static partial class znGameUtil
{
    internal const string CommonAtlas = "CommonAtlas";

    static readonly string[] RankColors = ["#BBBBBB", "#BBBBBB", "#7EFF16", "#16E6FF", "#F15EFE", "#FDEE01", "#FE3B3B"];

    public static string GetRankHexColorCode(int grade) => RankColors.ElementAtOrDefault(grade) ?? RankColors[0];

    public static string GetMaxString() => "[Max]";

    /// <summary>Something by its level and name: Lv.7[Max] Old Mace. What the player does not have says so in place of a level.</summary>
    public static string GetLevelAndName(string name, int level, bool isMax = false) => $"{GetLevelOrMissing(level)}{(isMax ? GetMaxString() : "")} {name}";

    /// <summary>The text for a level, or the note that the player does not have the thing.</summary>
    public static string GetLevelOrMissing(int level) => level > 0 ? znGameText.GetLevelString(level) : $"({znGameText.GetText("GT_Not_Have")})";

    public static string GetGradeIcon(int grade) => $"Ui_Skin_Icon_Grade{grade}";

    public static string GetLeftGradeIcon(int grade) => $"Ui_Skin_Icon_Left_Grade{grade}";

    public static string GetLeaderGradeIcon(int grade) => $"Ui_Skin_Icon_Leader_Grade{grade}";

    public static string GetSpecialWeaponGradeIcon() => "Ui_Skin_Icon_Grade_SpecialWaepon";

    public static string GetGradeBG(int grade) => $"Ui_Skin_Grade_Slot_{GradeName(grade)}";

    public static string GetGradeLineBG(int grade) => $"Ui_Skin_Grade_Line_{GradeName(grade)}";

    public static string GetLeaderGradeBG(int grade) => $"Ui_Skin_Cha_Warden_Card_Grade_{grade}";

    /// <summary>The line around a warden's card; true for the grades that have one.</summary>
    public static bool GetLeaderGradeLine(int grade, out string name)
    {
        name = $"Ui_Skin_Cha_Warden_Card_Line_Grade_{grade}";
        return grade > 4;
    }

    public static string GetCharacterSmallIconName(string icon) => $"{icon}_Small";

    public static string GetLeaderIconSmall(string icon) => $"{icon}small";

    public static string GetClassString(znClassType type) => znGameText.GetText($"GT_Class_{type}");

    public static string GetAttributeString(znAttributeType type) => znGameText.GetText($"GT_Attr_{type}");

    public static string GetAttributeStringWithLabel(znAttributeType type) =>
        $"{GetAttributeString(type)} {znGameText.GetText("GT_Attribute_Type_Label")}";

    public static string GetTribeString(znTribeType type) => znGameText.GetText($"GT_Tribe_{type}");

    public static string GetItemType(znE_ITEM_TYPE type)
    {
        var isItem = Enum.IsDefined(type) && type is not (znE_ITEM_TYPE.Count or znE_ITEM_TYPE.None);
        if (isItem) return znGameText.GetText($"GT_ItemType_{type}");
        znErrorLog.Print(false, znErrorLog.ERROR_ITEM_TYPE, $"GetItemType 에러 {type}");
        return "";
    }

    public static string GetStageDifficultTextKey(int difficult) => $"GT_Difficult{difficult}";

    public static string GetStageDifficultName(int difficult) => znGameText.GetText(GetStageDifficultTextKey(difficult));

    public static void SetClassType(znClassType type, Image image) => RulesHost.Now.SetImage(CommonAtlas, $"Ui_Icon_Class_{type}", image);

    public static void SetClassType(znClassKind type, Image image) => RulesHost.Now.SetImage(CommonAtlas, $"Ui_Icon_Class_{type}", image);

    public static void SetAttribute(znAttributeType type, Image image) =>
        RulesHost.Now.SetImage(CommonAtlas, $"Ui_Skin_Icon_Attribute_{type}", image);

    public static void SetAttribute(znAttributeKind type, Image image) =>
        RulesHost.Now.SetImage(CommonAtlas, $"Ui_Skin_Icon_Attribute_{type}", image);

    public static void SetPortraitIcon(int key, Image image) => SetPortrait(key, znDataInfoType.Portrait, image);

    public static void SetPortraitFrameIcon(int key, Image image) => SetPortrait(key, znDataInfoType.PortraitFrame, image);

    public static string GetGoodsIcon(znE_GOODS_TYPE type) => otherDataList.GetGoodsIcon(type);

    /// <summary>The icon of a reward that drops in battle; empty for rewards that cannot. Unused: no reward drops there.</summary>
    public static string GetBattleDropIcon(znRewardInfoParam reward) => reward.pType switch
    {
        znRewardType.Goods => GetGoodsIcon((znE_GOODS_TYPE)reward.pValue),
        znRewardType.Item => ItemIcon,
        _ => "",
    };

    /// <summary>The filter bit of a grade.</summary>
    public static znE_FILTER_GRADE ConvertGrade(int grade)
    {
        if (grade is >= 0 and <= 6) return (znE_FILTER_GRADE)(1ul << grade);
        znErrorLog.Print(false, znErrorLog.ERROR_GRADE_FILTER, $"ZNE_FILTER_GRADE convert 처리 요망 {grade}");
        return znE_FILTER_GRADE.None;
    }

    public static znE_FILTER_GRADE ConvertRuneEquip(bool isEquip) => isEquip ? znE_FILTER_GRADE.Equip : znE_FILTER_GRADE.UnEquip;

    /// <summary>The table of a kind of portrait; Count for none.</summary>
    public static znDataInfoType ConventPortRateType(znE_PORTRAIT_TYPE type) => type switch
    {
        znE_PORTRAIT_TYPE.Portrait => znDataInfoType.Portrait,
        znE_PORTRAIT_TYPE.Frame => znDataInfoType.PortraitFrame,
        _ => znDataInfoType.Count,
    };

    /// <summary>The key of a stage within a bastion.</summary>
    public static int GetInerKey(int innerKey, int difficult) => innerKey + difficult;

    /// <summary>Shows the lock on a part of a panel while what it leads to is closed.</summary>
    public static bool SetOpen(Node panel, string child, znE_CONTENTS_OPEN_TYPE type)
    {
        var isOpen = otherDataList.IsContentsOpen(type);
        if (panel.Find(child)?.Find("LockInfo") is { } locked) locked.Active = !isOpen;
        return isOpen;
    }

    /// <summary>Hides a part of a panel while what it leads to is closed.</summary>
    public static bool SetHide(Node panel, string child, znE_CONTENTS_OPEN_TYPE type)
    {
        var isOpen = otherDataList.IsContentsOpen(type);
        if (panel.Find(child) is { } part) part.Active = isOpen;
        return isOpen;
    }

    static string GradeName(int grade) => (grade is > 0 and <= 6 ? (znE_GRADE)grade : znE_GRADE.C).ToString();

    static void SetPortrait(int key, znDataInfoType kind, Image image)
    {
        if (Find<znDataInfoPortraitFrame>(key, kind) is { } row)
            RulesHost.Now.SetImage(row.atlas, row.icon, image);
    }
}
