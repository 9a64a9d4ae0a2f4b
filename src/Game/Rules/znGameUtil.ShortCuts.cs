using System.Globalization;

namespace Wardens.Game;

/// <summary>The tabs of the captain's screen.</summary>
public enum znCharacterTab { Stat, Item, Skill, Costume, Count }

/// <summary>The tabs of a warden's screen.</summary>
public enum znWardenTab { StatInfo, Skill, Rune, GradeUp, SpecialWeapon, Potential, Costume, Count }

/// <summary>The tabs of the rune lab.</summary>
public enum znRuneLabTab { Info, Summon, Combine, Dismentle, Count }

public static partial class znGameUtil
{
    /// <summary>Where each short cut leads. Missing or wrong parameters lead to the first tab.</summary>
    static readonly Dictionary<znE_SHORTCUT_TYPE, Action<string, string>> ShortCuts = new()
    {
        [znE_SHORTCUT_TYPE.Character] = (tab, item) => MoveCharacter(Read(tab, znCharacterTab.Stat), Read(item, znE_ITEM_TYPE.None)),
        [znE_SHORTCUT_TYPE.Wardens] = (tab, _) => MoveWarden(Read(tab, znWardenTab.StatInfo)),
        [znE_SHORTCUT_TYPE.Shop] = (category, group) => MoveShop(Read(category, 1), Read(group, 0)),
        [znE_SHORTCUT_TYPE.Rune] = (tab, _) => MoveRuneLab(Read(tab, znRuneLabTab.Info)),
        [znE_SHORTCUT_TYPE.Contents] = (type, _) => MoveContents(Read(type, znE_CONTENTS_TYPE.None)),
        [znE_SHORTCUT_TYPE.SubQuest] = (type, _) => MoveSubQuest(Read(type, znE_SUBQUEST_GROUP_TYPE.Manual)),
        [znE_SHORTCUT_TYPE.Request] = (_, _) => MoveRequest(),
        [znE_SHORTCUT_TYPE.WorldMap] = (_, _) => OpenUI("UI_WorldMap", false),
        [znE_SHORTCUT_TYPE.ShopGacha] = (type, _) => MoveShopGacha(Read(type, znShopPackageType.CharacterGacha)),
        [znE_SHORTCUT_TYPE.ExChange] = (tab, _) => MoveExChange(Read(tab, 1)),
    };

    /// <summary>What must be open for a gacha; the others are open with the shop.</summary>
    internal static readonly Dictionary<znShopPackageType, znE_CONTENTS_OPEN_TYPE> GachaOpen = new()
    {
        [znShopPackageType.CharacterGacha] = znE_CONTENTS_OPEN_TYPE.GachaLeader,
        [znShopPackageType.EquipmentGacha] = znE_CONTENTS_OPEN_TYPE.GachaItem,
        [znShopPackageType.SpecialWeaponGacha] = znE_CONTENTS_OPEN_TYPE.GachaSpecialWeapon,
        [znShopPackageType.SkillGacha] = znE_CONTENTS_OPEN_TYPE.GachaSkill,
    };

    /// <summary>Goes where a short cut of the tables leads. If that is still closed, the player is told so instead.</summary>
    public static void MoveShortCut(znE_SHORTCUT_TYPE type, string param1, string param2)
    {
        if (ShortCuts.TryGetValue(type, out var move)) move(param1, param2);
    }

    public static void MoveCharacter(znCharacterTab tab, znE_ITEM_TYPE type = znE_ITEM_TYPE.None)
    {
        if (IsOpen(znE_CONTENTS_OPEN_TYPE.MainCharacter))
            RulesHost.Now.Screens.OpenPanel("UIL_CharacterPanel", null, (znUIMetaType.Tap, (int)tab), (znUIMetaType.ItemType, (int)type));
    }

    /// <summary>Shows the first warden of the level sync; without one the list of all.</summary>
    public static void MoveWarden(znWardenTab tab)
    {
        if (!IsOpen(znE_CONTENTS_OPEN_TYPE.WardensLeader)) return;
        var leader = Player.GetLevelSyncLeader();
        if (leader == 0) OpenUI("UIL_WardenListPanel", false);
        else RulesHost.Now.Screens.OpenPanel("UIL_WardenPanel", null, (znUIMetaType.key, leader), (znUIMetaType.Tap, (int)tab));
    }

    public static void MoveWardenList() => Open(znE_CONTENTS_OPEN_TYPE.Wardens_List, "UIL_WardenListPanel");

    /// <summary>Shows a group in a tab of the shop, even if the shop is already open at another one.</summary>
    public static void MoveShop(int category, int group = 0)
    {
        if (IsOpen(znE_CONTENTS_OPEN_TYPE.Shop)) RulesHost.Now.Screens.OpenPanel("UIL_ShopPanel", null, (znUIMetaType.Tap, category), (znUIMetaType.SubTap, group));
    }

    public static void MoveRuneLab(znRuneLabTab tab)
    {
        if (IsOpen(znE_CONTENTS_OPEN_TYPE.RuneLab))
            RulesHost.Now.Screens.OpenPanel("UIL_WardenRuneLab", null, (znUIMetaType.RuneTap, (int)tab), (znUIMetaType.NoSetData, 0));
    }

    /// <summary>Shows a dungeon; those without a screen of their own stand in the list of all.</summary>
    public static void MoveContents(znE_CONTENTS_TYPE type)
    {
        if (!IsOpen(znE_CONTENTS_OPEN_TYPE.Dungeon)) return;
        if (type > znE_CONTENTS_TYPE.LavaGolem) OpenUI("UIL_ContentsPanel", false);
        else if (IsOpen(GetContentsOpenType(type)) && FirstOf(Player.GetContentsInfo(type)) is { } first)
            RulesHost.Now.Screens.OpenPanel("UIL_ContentsInfoPanel", Need<znDataInfoContents>(first));
    }

    /// <summary>Shows the side quests of a kind; without one the list of all.</summary>
    public static void MoveSubQuest(znE_SUBQUEST_GROUP_TYPE type)
    {
        if (!IsOpen(znE_CONTENTS_OPEN_TYPE.SubQuest)) return;
        if (type is znE_SUBQUEST_GROUP_TYPE.None or znE_SUBQUEST_GROUP_TYPE.Count) OpenUI("UISubQuestPanel", false);
        else if (FirstOf(Player.GetSubQuestInfo(type)) is { } first && Need<znDataInfoSubQuest>(first) is { } quest)
            RulesHost.Now.Screens.OpenPanel(quest.group.uiPrefabName, quest.group);
    }

    /// <summary>Shows a side quest by its number in the group of another one; the first is 1.</summary>
    public static void MoveSubQuest(int key, int number)
    {
        if (!IsOpen(znE_CONTENTS_OPEN_TYPE.SubQuest)) return;
        if (number < 1) Log.Error("서브 퀘스트 param1 데이터 확인");
        else if (Need<znDataInfoSubQuest>(key)?.group.GetContents(number - 1) is { } quest)
            RulesHost.Now.Screens.OpenPanel("UISubQuestInfoPanel", quest);
    }

    public static void MoveRequest() => Open(znE_CONTENTS_OPEN_TYPE.Request, "UIRequestBoardPanel");

    /// <summary>Shows a gacha in the shop.</summary>
    public static void MoveShopGacha(znShopPackageType type)
    {
        if (GachaOpen.TryGetValue(type, out var needed) && !IsOpen(needed)) return;
        if (Find<znDataInfoShopCategory>(otherData.shopDefaultGachaCategoryKey) is { } category)
            MoveShop(category.sortIndex, category.GetGroupIndex(type));
    }

    public static void MoveExChange(int tab)
    {
        if (IsOpen(znE_CONTENTS_OPEN_TYPE.ExChange)) RulesHost.Now.Screens.OpenPanel("UIExChangePanel", null, (znUIMetaType.Tap, tab));
    }

    public static void MoveInventory(int tab) => RulesHost.Now.Screens.OpenPanel("InventoryPanel", null, (znUIMetaType.Tap, tab));

    public static void MoveCollect(int tab)
    {
        if (IsOpen(znE_CONTENTS_OPEN_TYPE.Collection)) RulesHost.Now.Screens.OpenPanel("UIL_CollectPanel", null, (znUIMetaType.Tap, tab));
    }

    public static void MoveArtifact() => Open(znE_CONTENTS_OPEN_TYPE.Artifact, "UI_ArtifactPanel");

    /// <summary>Shows the player's profile, which a guide quest may ask for.</summary>
    public static void MovePortrait()
    {
        RulesHost.Now.Screens.OpenPopup("UIProfilePopup", (znUIMetaType.key, 0));
        RulesHost.Now.ReportGuideQuest(znE_QUEST_TYPE.OpenUI, "Profile", 1);
    }

    public static void OpenUI(string name, bool isPopup)
    {
        if (isPopup) RulesHost.Now.Screens.OpenPopup(name);
        else RulesHost.Now.Screens.OpenPanel(name);
    }

    /// <summary>Shows the next battle on the road.</summary>
    public static void MoveMission() => Player.ReadyBattle(0, 0, 1, 0);

    static void Open(znE_CONTENTS_OPEN_TYPE needed, string panel)
    {
        if (IsOpen(needed)) OpenUI(panel, false);
    }

    static bool IsOpen(znE_CONTENTS_OPEN_TYPE type) => otherDataList.ContentsCheckAndMessage(type);

    /// <summary>The key of the first entry of a group; the player is told when there is none.</summary>
    static int? FirstOf(ContentsProgress? group)
    {
        if (group is { contentsList: [var first, ..] }) return first.key;
        znErrorLog.Print(true, znErrorLog.ERROR_CONTENTS);
        return null;
    }

    internal static T Read<T>(string text, T otherwise) where T : struct, Enum => Cells.TryEnum<T>(text, out var value) ? value : otherwise;

    internal static int Read(string text, int otherwise) => int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : otherwise;
}
