/*
 * Turns an error number into a log entry and, where the number has a description, into a message
 * for the player. The numbers and their texts live together as constants with a Description
 * attribute, and Print finds the text by reflection over those constants. The log gets the message
 * with the caller's details, while ShowBox gets the message alone. ShowBox is the one piece of
 * state here, and until it is set, reports reach only the log.
 */
using System.ComponentModel;
using System.Reflection;

namespace Wardens.Game;

/// <summary>Reports errors to the player by number: a box says what is wrong, and closing it leads back to the login.</summary>
public static class znErrorLog
{
    /// <summary>
    /// To add an error, declare a public int constant with a number of its own and a Description.
    /// Nothing else has to be registered, because Describe searches the public fields of this
    /// class. If two constants shared a number, the text of whichever field came first would be
    /// used for both. The text is put into the player's message as it stands, so it should hold
    /// nothing meant only for the log.
    /// </summary>
    [Description("Dungeon Contents Data Param Null")] public const int ERROR_PARAM_DG_CONTENTS = 101001;
    [Description("Need Contents Clear Type")] public const int ERROR_CONTENTS_CLEAR_TYPE = 199019;
    [Description("Quest Type")] public const int ERROR_QUEST_TYPE = 102019;
    [Description("Contents Open Type")] public const int ERROR_CONTENTS_OPEN_TYPE = 199029;
    [Description("Contents Name")] public const int ERROR_CONTENTS_NAME = 199039;
    [Description("Contents Goods")] public const int ERROR_CONTENTS_GOODS = 199049;
    [Description("Sector Data Null")] public const int ERROR_SECTOR = 103001;
    [Description("Contents Data")] public const int ERROR_CONTENTS = 199011;
    [Description("Stage Data")] public const int ERROR_STAGE = 104001;
    [Description("Stage Type")] public const int ERROR_STAGE_TYPE = 104011;
    [Description("Quest Data")] public const int ERROR_QUEST = 102001;
    [Description("Relation Data")] public const int ERROR_RELATION = 105001;
    [Description("Contents Type")] public const int ERROR_CONTENTS_TYPE = 199059;
    [Description("Player Data Null")] public const int ERROR_PLAYER = 201001;
    [Description("Leader Data Null")] public const int ERROR_LEADER = 202001;
    [Description("Member Data Null")] public const int ERROR_MEMBER = 203001;
    [Description("Member Formation Data Null")] public const int ERROR_MEMBER_FORMATION = 203019;
    [Description("Monster Data Null")] public const int ERROR_MONSTER = 204001;
    [Description("Boss Data Null")] public const int ERROR_BOSS = 205001;
    [Description("Target Data Null")] public const int ERROR_TARGET = 206001;
    [Description("Character Data Null")] public const int ERROR_CHARACTER = 299001;
    [Description("Character Spawn Data")] public const int ERROR_CHARACTER_SPAWN = 299011;
    [Description("Character Stat Data")] public const int ERROR_CHARACTER_STAT = 299031;
    [Description("Character Create Fail")] public const int ERROR_CHARACTER_CREATE = 299002;
    [Description("Character Data")] public const int ERROR_CHARACTER_DATA = 299041;
    [Description("AI Order Range")] public const int ERROR_AI_ORDER_RANGE = 207009;
    [Description("Projectile Data Null")] public const int ERROR_PROJECTILE = 301001;
    [Description("Contents Reward Data Null")] public const int ERROR_REWARD_CONTENTS = 401001;
    [Description("Attendance Reward Data Null")] public const int ERROR_REWARD_ATTENDANCE = 403001;
    [Description("BattlePass Reward Data Null")] public const int ERROR_REWARD_BATTLE_PASS = 404001;
    [Description("Reward Type")] public const int ERROR_REWARD_TYPE = 499019;
    [Description("Reward Group Data Null")] public const int ERROR_REWARD_GROUP = 499011;
    [Description("Add Buff Data Null")] public const int ERROR_ADD_BUFF = 501001;
    [Description("Buff Value Type")] public const int ERROR_BUFF_VALUE_TYPE = 599019;
    [Description("Buff Data Type")] public const int ERROR_BUFF_DATA_TYPE = 599029;
    [Description("Buff Time")] public const int ERROR_BUFF_TIME = 599039;
    [Description("Account Buff")] public const int ERROR_ACCOUNT_BUFF = 502011;
    [Description("Buff Desc")] public const int ERROR_BUFF_DESC = 504011;
    [Description("Shop Gacha Data")] public const int ERROR_SHOP_GACHA = 601001;
    [Description("Shop Personal Data")] public const int ERROR_SHOP_PERSONAL = 602001;
    [Description("Shop Personal Open Data Add")] public const int ERROR_SHOP_PERSONAL_OPEN_DATA_ADD = 602019;
    [Description("Item Equipment")] public const int ERROR_ITEM_EQUIPMENT = 701001;
    [Description("Item Rune")] public const int ERROR_ITEM_RUNE = 702001;
    [Description("Item Point")] public const int ERROR_ITEM_GOODS_ITEM_POINT = 703059;
    [Description("Item Leader Point")] public const int ERROR_ITEM_GOODS_LEADER_POINT = 703079;
    [Description("Item Type")] public const int ERROR_ITEM_TYPE = 799019;
    [Description("Item Data Null")] public const int ERROR_ITEM = 799011;
    [Description("Item Leader Stone")] public const int ERROR_ITEM_LEADER_STONE = 7031901;
    [Description("Item Inventory")] public const int ERROR_ITEM_INVENTORY = 704001;
    [Description("Item Rune Option")] public const int ERROR_ITEM_RUNE_OPTION = 702011;
    [Description("SpecialWeapon Null")] public const int ERROR_ITEM_SPECIALWEAPON = 705001;
    [Description("desc")] public const int ERROR_SKILL_NOT_FOUND = 801001;
    [Description("Skill Tree Data Null")] public const int ERROR_SKILL_TREE = 801011;
    [Description("Skill Info Null")] public const int ERROR_SKILL_INFO = 801021;
    [Description("Skill Data Error")] public const int ERROR_SKILL_DATA = 801031;
    [Description("Grade Filter")] public const int ERROR_GRADE_FILTER = 901019;
    [Description("Enum Convert Fail")] public const int ERROR_ENUM_CONVERT = 902019;
    [Description("Battle Deck")] public const int ERROR_BATTLE_DECK = 903011;
    [Description("UI Error")] public const int ERROR_UI_ERROR = 904000;
    [Description("UI Init")] public const int ERROR_UI_INIT = 904001;
    [Description("UI Popup")] public const int ERROR_UI_POPUP = 904002;
    [Description("Camera Null")] public const int ERROR_CAMERA = 905001;
    [Description("Effect")] public const int ERROR_EFFECT = 906001;
    [Description("Not Found Child")] public const int ERROR_UI_NOT_FOUND_CHILD = 904003;
    [Description("Server Error")] public const int ERROR_SERVER = 907001;
    [Description("DB Error")] public const int ERROR_DB = 909001;
    [Description("DB Error SetValue")] public const int ERROR_DB_SAVE = 909002;
    [Description("Connect Erro")] public const int ERROR_CONNECT = 910001;
    [Description("Chat error")] public const int ERROR_CHAT = 911001;
    [Description("Error Other Data List")] public const int ERROR_OTHER_DATA_LIST = 908002;
    [Description("Error Load Data")] public const int ERROR_LOAD_DATA = 912002;
    [Description("Error Other Data One")] public const int ERROR_OTHER_DATA_ONE = 908001;
    [Description("Error Data")] public const int ERROR_DATA = 912001;
    [Description("Error Read Data")] public const int ERROR_DATA_READ = 912003;
    [Description("Error Not Found Data")] public const int ERROR_NOT_FOUND_DATA = 912004;
    [Description("Error Param is null")] public const int ERROR_UI_PARAM = 904005;
    [Description("Error Type Process")] public const int ERROR_TYPE_PROCESS = 914001;
    [Description("Error Ranking process")] public const int ERROR_RANKING = 914002;
    [Description("Error Pause Time")] public const int ERROR_PAUSE_TIME_ZERO = 915009;
    [Description("Error Empty NickName")] public const int ERROR_EMPTY_NICK_NAME = 920001;
    [Description("Error Empty GameID")] public const int ERROR_EMPTY_GAME_ID = 920002;
    [Description("Error BLOCK USER")] public const int ERROR_BLOCK_USER = 930001;
    /// <summary>
    /// Print returns on this number before any lookup, so the empty text is not displayed.
    /// </summary>
    [Description("")] public const int ERROR_DEBUG_LOG = 999901;
    [Description("Error BastionMaster Ranking")] public const int ERROR_SERVER_BASTION_MASTER_RANKING = 907101;
    /// <summary>
    /// This number and the two after it carry no Description, so Describe returns null for them.
    /// Print then writes them to the log as unknown codes and opens no box, which also means that
    /// the player is not led back to the login.
    /// </summary>
    public const int ERROR_CC = 503011;
    public const int ERROR_ALREADY_GET_REWARD = 95001;
    public const int ERROR_SERVER_URL_NOT_VAILD = 980001;

    /// <summary>Shows a report to the player. The UI sets it; once the player has confirmed, it goes back to the login scene.</summary>
    public static Action<string>? ShowBox { get; set; }

    /// <summary>Every report is shown, even if isShow is false. The arguments are for the log alone.</summary>
    public static void Print(bool isShow, int code, params object?[] args)
    {
        // Leaves before anything is formatted, so this code produces neither a log entry nor a
        // box.
        if (code == ERROR_DEBUG_LOG) return;
        // Puts each argument on a line of its own after the message. A null argument gives a blank
        // line, and without arguments the string is empty.
        var details = string.Concat(args.Select(arg => $"\n {arg}"));
        if (Describe(code) is not { } desc)
        {
            // Reached by numbers that match no constant as well as by constants without a
            // Description. The number and the details are kept here, as nothing else records them.
            Log.Error($"해당 에러코드 없음! {code}{details}");
            return;
        }
        // For ERROR_STAGE this gives "Error : 104001", then a second line " Desc : Stage Data".
        // The details are left out here and joined on only for the log.
        var message = AddDesc($"Error : {code}", desc);
        Log.Error(message + details);
        // Runs after the log entry is written, so the report is kept even when no box has been
        // set. Print then returns normally instead of throwing, so a caller that cannot go on
        // without the missing data has to leave its own method after the call.
        ShowBox?.Invoke(message);
    }

    public static string AddDesc(string error, string desc) => $"{error}\n Desc : {desc}";

    /// <summary>
    /// Compares the number with the constant value of each public field and reads the Description
    /// of the first match: 103001 finds ERROR_SECTOR and gives "Sector Data Null". The result is
    /// null both when no field matches and when the match has no attribute. GetRawConstantValue
    /// throws on a field that is not a constant, so other public state of this class has to be a
    /// property, as ShowBox is; its backing field is private and GetFields does not return it.
    /// Equals also compares the type, so a constant of a type other than int would not be found.
    /// </summary>
    static string? Describe(int code) => Array.Find(typeof(znErrorLog).GetFields(),
        field => code.Equals(field.GetRawConstantValue()))?.GetCustomAttribute<DescriptionAttribute>()?.Description;
}
