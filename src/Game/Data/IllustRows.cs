/*
 * Holds the rows that tell which picture of a character a place shows and how it lies there, and
 * the rows of the picture books. Pictures and common settings hang themselves onto their group in
 * DoAfterLoad, so the group's lists are complete only after that step has run for them. The static
 * getters then go from a character key to its group, from there to one picture, and by the key of
 * that picture to its row in the table of the place. Picture books are a separate tree that is
 * built the same way, with pages joining books and books joining categories.
 */
namespace Wardens.Game;

/// <summary>Whether a place shows a character's first picture or the one that the player has chosen.</summary>
public enum znE_ILLUST_TYPE { Default, SingleIllust }

/// <summary>The pictures of a character, and which of them each place shows.</summary>
public sealed class znDataInfoIllustGroup(RowReader r) : znDataInfoBase(r)
{
    /// <summary>
    /// FindGroup searches by this value, so if two groups name the same character, the first one
    /// found answers and the other's pictures are not reached through the static getters.
    /// </summary>
    public int characterKey { get; } = r.Key("CharacterKey", znDataInfoType.Character);
    /// <summary>
    /// This type and the five below are the rules that Choose consults, one for each kind of place.
    /// </summary>
    public znE_ILLUST_TYPE skillIllustType { get; } = r.Enum<znE_ILLUST_TYPE>("SkillillustType", "skillIllust Type 비정상! 키 {1}");
    public znE_ILLUST_TYPE profileIllustType { get; } = r.Enum<znE_ILLUST_TYPE>("ProfileillustType", "profileIllust Type 비정상! 키 {1}");
    public znE_ILLUST_TYPE bookIllustType { get; } = r.Enum<znE_ILLUST_TYPE>("BookillustType", "bookIllust Type 비정상! 키 {1}");
    public znE_ILLUST_TYPE gachaIllustType { get; } = r.Enum<znE_ILLUST_TYPE>("GachaillustType", "GachaIllust Type 비정상! 키 {1}");
    public znE_ILLUST_TYPE battleIllustType { get; } = r.Enum<znE_ILLUST_TYPE>("BattleIllustType", "BattleIllust Type 비정상! 키 {1}");
    public znE_ILLUST_TYPE panelIllustType { get; } = r.Enum<znE_ILLUST_TYPE>("PanelIllustType", "panelIllust Type 비정상! 키 {1}");

    /// <summary>
    /// Filled by the pictures as they join, in the order of joining and not by index; lookups
    /// therefore compare the index field and not the position in the list.
    /// </summary>
    public List<znDataInfoSingleIllust> singleIllustList { get; } = [];
    public List<znDataInfoCommonIllust> commonIllust { get; } = [];

    /// <summary>
    /// Gives null when the character has no group, but an empty list when the group has no
    /// pictures. The list is a new one, so changing it leaves the group as it is.
    /// </summary>
    public static List<znDataInfoSingleIllust>? GetSingleIllustDataList(int characterKey) =>
        FindGroup(characterKey) is { } group ? group.GetSingleIllustList(group._key) : null;

    /// <summary>
    /// Null has two causes here: no group, which FindGroup logs, or a group without a common
    /// setting, which is not logged.
    /// </summary>
    public static znDataInfoCommonIllust? GetCommonIllustData(int characterKey) =>
        FindGroup(characterKey) is { } group ? group.GetCommonIllust(group._key) : null;

    /// <summary>True when one of the character's pictures has a place in battles.</summary>
    public static bool CheckBattleIllust(int characterKey) =>
        FindGroup(characterKey)?.singleIllustList.Exists(single => All<znDataInfoBattleIllust>().Any(placed => placed.illustKey == single._key)) ?? false;

    /// <summary>
    /// The getters of this shape differ only in the rule they hand to Choose and in the type of
    /// placement, from which the compiler infers the table to search.
    /// </summary>
    public static void GetProfileIllustData(int characterKey, int index, ref znDataInfoProfileIllust? placement, ref znDataInfoSingleIllust? single) =>
        Choose(characterKey, index, group => group.profileIllustType, ref placement, ref single);

    public static void GetBookIllustData(int characterKey, int index, ref znDataInfoBookIllust? placement, ref znDataInfoSingleIllust? single) =>
        Choose(characterKey, index, group => group.bookIllustType, ref placement, ref single);

    public static void GetSkillIllustData(int characterKey, int index, ref znDataInfoSkillIllust? placement, ref znDataInfoSingleIllust? single) =>
        Choose(characterKey, index, group => group.skillIllustType, ref placement, ref single);

    public static void GetGachaIllustData(int characterKey, int index, ref znDataInfoGachaIllust? placement, ref znDataInfoSingleIllust? single) =>
        Choose(characterKey, index, group => group.gachaIllustType, ref placement, ref single);

    public static void GetBattleIllustData(int characterKey, int index, ref znDataInfoBattleIllust? placement, ref znDataInfoSingleIllust? single) =>
        Choose(characterKey, index, group => group.battleIllustType, ref placement, ref single);

    public static void GetPanelIllustData(int characterKey, int index, ref znDataInfoPanelIllust? placement, ref znDataInfoSingleIllust? single) =>
        Choose(characterKey, index, group => group.panelIllustType, ref placement, ref single);

    public void Add(znDataInfoSingleIllust single) => singleIllustList.Add(single);

    public void Add(znDataInfoCommonIllust common) => commonIllust.Add(common);

    public List<znDataInfoSingleIllust> GetSingleIllustList(int groupKey) =>
        singleIllustList.FindAll(single => single.groupKey == groupKey);

    /// <summary>
    /// Takes the index as given, without the rule of any place, and returns null when no picture
    /// has it.
    /// </summary>
    public znDataInfoSingleIllust? GetSingleIllustData(int groupKey, int index) =>
        singleIllustList.Find(single => single.groupKey == groupKey && single.index == index);

    public znDataInfoCommonIllust? GetCommonIllust(int groupKey) => commonIllust.Find(common => common.groupKey == groupKey);

    /// <summary>
    /// Scans the groups for the character and logs an error on a miss, so callers only need to
    /// handle the null.
    /// </summary>
    static znDataInfoIllustGroup? FindGroup(int characterKey)
    {
        var group = All<znDataInfoIllustGroup>().FirstOrDefault(row => row.characterKey == characterKey);
        if (group is null) Log.Error($"프로파일 일러스트 그룹 데이터가 없음 : {characterKey}");
        return group;
    }

    /// <summary>Finds the picture that a place shows, and its position and size there.</summary>
    static void Choose<T>(int characterKey, int index, Func<znDataInfoIllustGroup, znE_ILLUST_TYPE> rule, ref T? placement, ref znDataInfoSingleIllust? single)
        where T : znIllustPlacement
    {
        // Without a group both ref arguments keep what the caller passed in.
        if (FindGroup(characterKey) is not { } group) return;
        // With index 3, a Default rule shows picture 1 and a SingleIllust rule shows picture 3.
        var shown = rule(group) == znE_ILLUST_TYPE.Default ? 1 : index;
        // Overwrites the caller's value even when nothing matches, so null afterwards means that
        // the group lacks this picture.
        single = group.singleIllustList.Find(row => row.index == shown);
        // The pattern rejects null and copies the key into a local, which is needed because a
        // lambda cannot capture a ref parameter. A picture without a row for this place sets
        // placement to null and logs nothing; if the picture itself is missing, placement stays
        // untouched.
        if (single is { _key: var key }) placement = All<T>().FirstOrDefault(row => row.illustKey == key);
        else Log.Error($"해당 캐릭터에 해당 키에 일러스트 키가 없음 : {index}");
    }
}

/// <summary>A picture of a character; the one with the index 1 is shown first.</summary>
public sealed class znDataInfoSingleIllust(RowReader r) : znDataInfoBase(r)
{
    /// <summary>
    /// The key of the picture group, not of the character; the group holds the character key.
    /// </summary>
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.IllustGroup);
    /// <summary>
    /// Compared with the index that callers pass to the getters; if two pictures of a group share
    /// one, the picture that joined first is found.
    /// </summary>
    public int index { get; } = r.Int("Index");
    public string illustName { get; } = r.Picture("IllustName");
    public string icon { get; } = r.Picture("Icon");
    public string illustDesc { get; } = r.TextKey("IllustDesc");

    public override bool DoAfterLoad() => Join<znDataInfoIllustGroup>(groupKey, group => group.Add(this), "일러스트 그룹 데이터가 없음 : {1}");
}

/// <summary>The position and size of a character's picture in places that have no setting of their own.</summary>
public sealed class znDataInfoCommonIllust(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.IllustGroup);
    /// <summary>
    /// Fixed in code and not read from the row.
    /// </summary>
    public znE_ILLUST_TYPE illustType => znE_ILLUST_TYPE.Default;
    public float offsetX { get; } = r.Float("offsetX");
    public float offsetY { get; } = r.Float("offsetY");
    public float scale { get; } = r.Float("Scale");

    /// <summary>
    /// Not a column of the row: it stays 0 until DoAfterLoad copies it from the group.
    /// </summary>
    public int characterKey { get; private set; }

    public override bool DoAfterLoad() => Join<znDataInfoIllustGroup>(groupKey, group =>
    {
        // Both steps stand in the callback because the group is at hand only there. The group
        // reads its character key when it is constructed, so the copy does not depend on the
        // group's own DoAfterLoad.
        group.Add(this);
        characterKey = group.characterKey;
    }, "일러스트 그룹 데이터가 없음 : {1}");
}

/// <summary>The position and size of one picture in one kind of place.</summary>
public abstract class znIllustPlacement(RowReader r) : znDataInfoBase(r)
{
    /// <summary>
    /// Choose matches this with the key of the chosen picture and takes the first hit, so a second
    /// row for the same picture in one table has no effect there.
    /// </summary>
    public int illustKey { get; } = r.Key("IllustKey", znDataInfoType.SingleIllust);
    public float offsetX { get; } = r.Float("offsetX");
    public float offsetY { get; } = r.Float("offsetY");
    public float scale { get; } = r.Float("Scale");
}

/// <summary>A picture beside a skill.</summary>
public sealed class znDataInfoSkillIllust(RowReader r) : znIllustPlacement(r);

/// <summary>A picture in a player's profile.</summary>
public sealed class znDataInfoProfileIllust(RowReader r) : znIllustPlacement(r);

/// <summary>A picture in the book of wardens.</summary>
public sealed class znDataInfoBookIllust(RowReader r) : znIllustPlacement(r);

/// <summary>A picture shown when its character is drawn from a gacha.</summary>
public sealed class znDataInfoGachaIllust(RowReader r) : znIllustPlacement(r);

/// <summary>A picture in a battle.</summary>
public sealed class znDataInfoBattleIllust(RowReader r) : znIllustPlacement(r);

/// <summary>A picture on a panel.</summary>
public sealed class znDataInfoPanelIllust(RowReader r) : znIllustPlacement(r);

/// <summary>A character of the book of wardens; the keys run without gaps.</summary>
public sealed class znDataInfoBookInfo(RowReader r) : znDataInfoBase(r)
{
    public int characterKey { get; } = r.Key("CharacterKey", znDataInfoType.Character);
}

/// <summary>How a picture book is obtained.</summary>
public enum znE_ILLUST_BOOK_BUY_TYPE { Free, Point, Cash }

/// <summary>A shelf of picture books.</summary>
public sealed class znDataInfoIllustBookCategory(RowReader r) : znDataInfoBase(r)
{
    public int index { get; } = r.Int("Index");
    /// <summary>
    /// Books stand in the order in which they joined; nothing here sorts them by their index.
    /// </summary>
    public List<znDataInfoIllustBook> illustBookList { get; } = [];

    public void Add(znDataInfoIllustBook book) => illustBookList.Add(book);
}

/// <summary>A picture book.</summary>
public sealed class znDataInfoIllustBook(RowReader r) : znDataInfoBase(r)
{
    public int categoryKey { get; } = r.Key("CategoryKey", znDataInfoType.IllustBookCategory);
    public int index { get; } = r.Int("Index");
    public string bookName { get; } = r.TextKey("BookName");
    public string icon { get; } = r.Picture("Icon");
    public string desc { get; } = r.TextKey("Desc");
    public znE_ILLUST_BOOK_BUY_TYPE buytype { get; } =
        r.Enum<znE_ILLUST_BOOK_BUY_TYPE>("BuyType", "IllustBook BuyType 비정상! 키 {0} / type {1}");

    /// <summary>
    /// Pages are likewise in joining order, so the page field and not the list position tells where
    /// a page belongs.
    /// </summary>
    public List<znDataInfoIllustBookContent> contentList { get; } = [];

    public void Add(znDataInfoIllustBookContent page) => contentList.Add(page);

    /// <summary>
    /// The category keeps a reference to the book, so pages that join the book later are still
    /// reached through the category.
    /// </summary>
    public override bool DoAfterLoad() =>
        Join<znDataInfoIllustBookCategory>(categoryKey, category => category.Add(this), "카테고리 키 이상 : {0} / {1} ");
}

/// <summary>A page of a picture book.</summary>
public sealed class znDataInfoIllustBookContent(RowReader r) : znDataInfoBase(r)
{
    public int illustBookKey { get; } = r.Key("IllustBookKey", znDataInfoType.IllustBook);
    public int page { get; } = r.Int("Page");
    public string atlas { get; } = r.Text("Atlas");
    public string image { get; } = r.Picture("Image");
    /// <summary>
    /// A page carries its own position and size, whereas a character's picture gets them from a
    /// separate row for each place.
    /// </summary>
    public float offsetX { get; } = r.Float("offsetX");
    public float offsetY { get; } = r.Float("offsetY");
    public float scale { get; } = r.Float("Scale");

    /// <summary>
    /// Joins only the book; the page knows nothing of the category above it.
    /// </summary>
    public override bool DoAfterLoad() => Join<znDataInfoIllustBook>(illustBookKey, book => book.Add(this), "일러스트 키 이상 : {0} / {1} ");
}
