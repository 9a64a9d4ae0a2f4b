namespace Wardens.Game;

/// <summary>Asks for the player's purse.</summary>
public sealed class znWPGetGoodsInfoPacket() : znWebPacket<znWPGetGoodsInfoPacket.ResponseData>("/znWP_GetGoodsInfo", server => server.GoodsInfo)
{
    public class ResponseData : znwResponse
    {
        public znGoodsInfo goodsInfo = new();
    }

    public static void Request() => new znWPGetGoodsInfoPacket().Send();

    public static void Response(ResponseData data) => Player.goodsInfo = data.goodsInfo;
}

/// <summary>Removes, on a new day, the coins of events that have ended.</summary>
public sealed class znWPGetGoodsInfoPacket2() : znWebPacket<znWPGetGoodsInfoPacket2.ResponseData>("/znWP_GetGoodsInfo", server => server.ResetEventGoods)
{
    public class ResponseData : znwResponse
    {
        public znGoodsInfo goodsInfo = new();
    }

    public static void Request() => new znWPGetGoodsInfoPacket2().Send();

    public static void Response(ResponseData data) => Player.goodsInfo = data.goodsInfo;
}

/// <summary>Shows an advertisement and notes that it was watched.</summary>
public sealed class znADViewPacket() : znWebPacket<znADViewPacket.ResponseData>("/ADView", server => server.ADView)
{
    static Action? _cbResponse;

    public class ResponseData : znwResponse
    {
        public bool isWatched;
    }

    /// <summary>Calls back once the advertisement has been watched to its end, or when there is none. Players who have bought ad removal see none.</summary>
    public static void Request(Action cbResponse)
    {
        var start = znGameUtil.GetServerTime();
        if (Player.isAdRemove) Watched();
        else GameHost.Services.Ads.Show(answer =>
        {
            if (answer.Error is not null)
            {
                Ui.MessageBoxGameText("GT_RetryADShow", Watched);
                return;
            }
            if (answer.Value != AdEnd.Watched) return;
            znAnalyticsManager.Instance.EventDataAdRequest(znGameUtil.GetServerTime() - start);
            Watched();
        });

        void Watched()
        {
            _cbResponse = cbResponse;
            new znADViewPacket().Send();
        }
    }

    public static void Response(ResponseData data)
    {
        Player.isADView = data.isWatched;
        if (!data.isWatched || _cbResponse is not { } watched) return;
        _cbResponse = null;
        znCoroutineRunner.SetCoroutineFrameCount(1, watched);
    }
}

/// <summary>Asks for the buffs that the player can switch on.</summary>
public sealed class znAccountBuffInfosPacket2() : znWebPacket<znAccountBuffInfosPacket2.ResponseData>("/AccountBuffInfos", server => server.GetAccountBuffInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znAccountBuffInfoParam> buffInfos = [];
    }

    public static void Request() => new znAccountBuffInfosPacket2().Send();

    public static void Response(ResponseData data)
    {
        Player.accountBuff.ReplaceWith(data.buffInfos);
        foreach (var buff in data.buffInfos) Add(buff);
        // On a new day the buffs can be raised again, which these screens show.
        WithPanel<znUILobby>(lobby => lobby.SetAccountBuff());
        WithPopup<znUIAccountBuffInfoUI>(blessings => blessings.SetData());
    }

    /// <summary>Applies a buff, and returns its row.</summary>
    internal static znAccountBuffText? Add(znAccountBuffInfoParam buff)
    {
        var row = otherDataList.accountBuff.Find(row => row.index == buff.index);
        if (row is not { type: znE_ACCOUNT_BUFF_TYPE.Stat }) return row;
        AddBuff(znAddBuffType.Account, row.key, buff.level);
        if (buff.isBuyPlus) AddBuff(znAddBuffType.Account, row.keyPlus, buff.level);
        return row;
    }
}

/// <summary>Raises a buff in return for watching an advertisement.</summary>
public sealed class znAccountBuffInfosPacket()
    : znWebPacket<znAccountBuffInfosPacket.RequestData, znAccountBuffInfosPacket.ResponseData>("/AccountBuffInfos", server => server.GetAccountBuffActive)
{
    public class RequestData : znwRequest
    {
        public int index;
    }

    public class ResponseData : znwResponse
    {
        public znAccountBuffInfoParam info = new();
    }

    public static void Request(int index) => new znAccountBuffInfosPacket().Send(new() { index = index });

    public static void Response(ResponseData data)
    {
        if (Player.GetAccountBuff(data.info.index) is { } known) (known.level, known.count) = (data.info.level, data.info.count);
        if (znAccountBuffInfosPacket2.Add(data.info) is not { } row) return;
        WithPanel<znUILobby>(lobby => lobby.SetAccountBuff());
        WithPopup<znUIAccountBuffInfoUI>(blessings => blessings.SetData());
        var lines = row.GetDescList();
        foreach (var text in lines) znGameMessageManager.Instance.SetText(text, lines.Count);
        znSoundManager.Instance.Play("AccountBuffActive");
    }
}

/// <summary>Takes the rewards for things that were collected.</summary>
public sealed class znWPCollectedRewardPacket()
    : znWebPacket<znWPCollectedRewardPacket.RequestData, znWPCollectedRewardPacket.ResponseData>("/znWP_CollectedReward", server => server.GetCollectedReward)
{
    public class RequestData : znwRequest
    {
        public znCollectType type;
        public List<int> keyList = [];
    }

    public class ResponseData : znwResponse
    {
        public znCollectType type;

        /// <summary>Keys of all things of this type whose reward has been taken so far.</summary>
        public List<int> collectedRewardList = [];

        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(znCollectType type, List<int> keys) => new znWPCollectedRewardPacket().Send(new() { type = type, keyList = [.. keys] });

    public static void Response(ResponseData data)
    {
        Player.collectedList.AddRange(data.type, data.collectedRewardList);
        WithPanel<znUICollectPanel>(book => book.SetData(data.type));
        WithPanel<znUILeaderIllustratedGuidePanel>(page => page.Refresh());
        Ui.ShowRewardUI(data.rewardList);
    }
}
