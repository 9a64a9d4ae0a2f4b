namespace Wardens.Game;

/// <summary>What only those may ask for who make the game.</summary>
public sealed partial class znLocalServer
{
    /// <summary>Gives one of each item.</summary>
    public znResultCode Admin_ItemAll() => !znAccountManager.Instance.isAdmin ? Refuse("Only the makers of the game are given all items")
        : Answer(new znItemAllPacket.ResponseData { rewardList = ProcessRewards([.. db_item.itemInfoList.Select(item => ConvertRewardItem(item, 1))]) });

    /// <summary>Lets the player begin anew, with nothing but his account.</summary>
    public znResultCode Admin_DBClear()
    {
        if (!znAccountManager.Instance.isAdmin) return Refuse("Only the makers of the game delete documents");
        DBDelete();
        return Answer(new znAddminDBClearPacket2.ResponseData());
    }
}
