namespace Wardens.Game;

/// <summary>Gives a large amount of all goods, for testing. The server accepts the requests in this file only from developers.</summary>
public sealed class znAddminGetGoodsPacket() : znWebPacket<znAddminGetGoodsPacket.ResponseData>("/AddminGetGoods", server => server.AdminGetGoods)
{
    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request() => new znAddminGetGoodsPacket().Send();

    public static void Response(ResponseData data)
    {
        WithPanel<znUILobby>(lobby => lobby.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Gives any rewards.</summary>
public sealed class znAddminGetGoodsPacket2()
    : znWebPacket<znAddminGetGoodsPacket2.RequestData, znAddminGetGoodsPacket.ResponseData>("/AddminGetGoods", server => server.Admin_GetRewardPackage)
{
    public class RequestData : znwRequest
    {
        public List<znRewardInfoParam> list = [];
    }

    public static void Request(List<znRewardInfoParam> list) => new znAddminGetGoodsPacket2().Send(new() { list = list });
}

/// <summary>Gives some runes.</summary>
public sealed class znAddminGetGoodsPacket3() : znWebPacket<znAddminGetGoodsPacket.ResponseData>("/AddminGetGoods", server => server.AdminGetRune)
{
    public static void Request() => new znAddminGetGoodsPacket3().Send();
}

/// <summary>Gives every warden.</summary>
public sealed class znAddminGetLeaderPacket() : znWebPacket<znAddminGetGoodsPacket.ResponseData>("/AddminGetLeader", server => server.AdminGetLeader)
{
    public static void Request() => new znAddminGetLeaderPacket().Send();
}

/// <summary>Goes on to the next quest of the guide.</summary>
public sealed class znAddminDBClearPacket() : znWebPacket<znGuideQuestInfoPacket2.ResponseData>("/AddminDBClear", server => server.Admin_CompleteGuide)
{
    public static void Request() => new znAddminDBClearPacket().Send();
}

/// <summary>Deletes all that is saved of the player, and leads back to the login.</summary>
public sealed class znAddminDBClearPacket2() : znWebPacket<znAddminDBClearPacket2.ResponseData>("/AddminDBClear", server => server.Admin_DBClear)
{
    public class ResponseData : znwResponse;

    public static void Request() => new znAddminDBClearPacket2().Send();

    public static void Response(ResponseData data) => znSceneLoader.LoadLoginScene();
}

/// <summary>Raises a warden's level for free.</summary>
public sealed class znAdminLeaderLevelUpPacket()
    : znWebPacket<znLeaderLevelUpPacket.RequestData, znLeaderLevelUpPacket.ResponseData>("/Admin_LeaderLevelUp", server => server.AdminLeaderLevelUp)
{
    public static void Request(int key, int addLevel) => new znAdminLeaderLevelUpPacket().Send(new() { key = key, addLevel = addLevel });
}

/// <summary>Raises a warden's rank for free.</summary>
public sealed class znAdminLeaderGradeUpPacket()
    : znWebPacket<znLeaderGradeUpPacket.RequestData, znLeaderGradeUpPacket.ResponseData>("/Admin_LeaderGradeUp", server => server.AdminLeaderGradeUp)
{
    public static void Request(int key) => new znAdminLeaderGradeUpPacket().Send(new() { key = key });
}

/// <summary>Raises the captain's level for free.</summary>
public sealed class znAdminCharacterLevelUpPacket()
    : znWebPacket<znCharacterLevelUpPacket.RequestData, znCharacterLevelUpPacket.ResponseData>("/Admin_CharacterLevelUp", server => server.AdminCharacterLevelUp)
{
    public static void Request(int addLevel)
    {
        if (Player.pcInfo.level < otherData.playerMaxLevel) new znAdminCharacterLevelUpPacket().Send(new() { addLevel = addLevel });
    }
}

/// <summary>Raises an item's level for free.</summary>
public sealed class znAdminItemLevelupPacket()
    : znWebPacket<znItemLevelupPacket.RequestData, znItemLevelupPacket.ResponseData>("/Admin_ItemLevelup", server => server.AdminItemLevelup)
{
    public static void Request(int type, int key, int addlevel) => new znAdminItemLevelupPacket().Send(new() { itemType = type, key = key, addLevel = addlevel });
}

/// <summary>Makes the toll start to gather from now.</summary>
public sealed class znAdminResetTimeRewardGetTimePacket()
    : znWebPacket<znGetTimeRewardTimePacket.ResponseData>("/Admin_ResetTimeRewardGetTime", server => server.AdminResetTimeRewardGetTime)
{
    public static void Request() => new znAdminResetTimeRewardGetTimePacket().Send();
}
