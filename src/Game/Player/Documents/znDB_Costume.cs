namespace Wardens.Game;

/// <summary>The costumes and pictures of the characters, also those that the player does not have.</summary>
public sealed class znDB_Costume : znDB_GameBase
{
    public znCostumeInfoWrapper custumeInfo = new();

    public override void LoadPostProcess()
    {
        var isChanged = Reconcile(custumeInfo.infoList, costume => costume.key,
            All<znDataInfoCharacterCostume>().Where(row => row.buff != 0 || isFirst && !row.isDefault), row => row._key, row => new() { key = row._key });
        isChanged |= Reconcile(custumeInfo.singleIllustList, illust => illust.illustkey, All<znDataInfoSingleIllust>().Where(row => row.index != 1), row => row._key,
            row => new() { illustkey = row._key, selectIndex = row.index, characterKey = Need<znDataInfoIllustGroup>(row.groupKey)?.characterKey ?? 0 });
        isChanged |= Reconcile(custumeInfo.illustBookInfoList, book => book.illustBookkey, All<znDataInfoIllustBook>(), row => row._key,
            row => new() { illustBookkey = row._key, buyType = row.buytype, isGet = row.buytype == znE_ILLUST_BOOK_BUY_TYPE.Free });
        foreach (var book in custumeInfo.illustBookInfoList)
        {
            if (Need<znDataInfoIllustBook>(book.illustBookkey) is not { } row || row.buytype == book.buyType) continue;
            (book.buyType, book.isGet, isChanged) = (row.buytype, row.buytype == znE_ILLUST_BOOK_BUY_TYPE.Free, true);
        }
        if (isChanged) SaveCustume();
    }

    public znCostumeInfoParam? GetCustumeInfo(int key) => custumeInfo.infoList.Find(costume => costume.key == key);

    public void SaveCustume() => SaveData1s(nameof(custumeInfo));
}
