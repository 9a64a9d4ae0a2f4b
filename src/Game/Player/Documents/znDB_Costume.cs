/*
 * Keeps three lists in one wrapper: costumes, single pictures and picture books. FollowTables
 * aligns each with its table, then adapts books whose way of buying has changed. SaveCustume
 * writes the whole wrapper.
 */
namespace Wardens.Game;

/// <summary>The costumes and pictures of the characters, also those that the player does not have.</summary>
public sealed class znDB_Costume : znDB_GameBase
{
    public znCostumeInfoWrapper custumeInfo = new();

    public override void FollowTables()
    {
        // A costume with a buff gets a record at any login, one without only at the first login
        // and if it is not a default. So GetCustumeInfo can return null for a costume that is in
        // the table.
        Follow(nameof(custumeInfo), custumeInfo.infoList, costume => costume.key, All<znDataInfoCharacterCostume>(), row => row._key,
            row => row.buff != 0 || isFirst && !row.isDefault ? new() { key = row._key } : null);
        Follow(nameof(custumeInfo), custumeInfo.singleIllustList, illust => illust.illustkey, All<znDataInfoSingleIllust>(), row => row._key,
            row => row.index == 1 ? null : new()
            {
                illustkey = row._key, selectIndex = row.index, characterKey = Need<znDataInfoIllustGroup>(row.groupKey)?.characterKey ?? 0,
            }, nameof(custumeInfo.singleIllustList));
        Follow(nameof(custumeInfo), custumeInfo.illustBookInfoList, book => book.illustBookkey, All<znDataInfoIllustBook>(), row => row._key,
            row => new() { illustBookkey = row._key, buyType = row.buytype, isGet = row.buytype == znE_ILLUST_BOOK_BUY_TYPE.Free }, nameof(custumeInfo.illustBookInfoList));
        foreach (var book in custumeInfo.illustBookInfoList)
        {
            var type = Find<znDataInfoIllustBook>(book.illustBookkey)!.buytype;
            // A changed type decides anew whether the book is owned: one that turns free is given,
            // one that stops being free is taken back.
            if (type == book.buyType) continue;
            (book.buyType, book.isGet) = (type, type == znE_ILLUST_BOOK_BUY_TYPE.Free);
            SaveCustume();
        }
    }

    public znCostumeInfoParam? GetCustumeInfo(int key) => custumeInfo.infoList.Find(costume => costume.key == key);

    public void SaveCustume() => SaveData1s(nameof(custumeInfo));
}
