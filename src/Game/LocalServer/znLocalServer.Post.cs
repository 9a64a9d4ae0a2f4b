using System.Globalization;

namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>How long the receipt of a letter is kept at least, and how long letters stay that were taken but are still shown.</summary>
    static readonly TimeSpan ReceiptTime = TimeSpan.FromDays(30), TakenTime = TimeSpan.FromDays(3) - TimeSpan.FromSeconds(1);

    /// <summary>Takes in the letters that a coupon brings, each with a receipt: once taken a letter is gone, and must not come again.</summary>
    public znResultCode PostAdd(znPostAddPacket.RequestData data)
    {
        var letters = data.infoList;
        if (letters.Exists(letter => db_account.adminReward.infoList.Exists(receipt => receipt.uid == letter.id)))
            return Refuse("These letters came before", znResultCode.Error_Coupon_AlreadyUsedCouponNumber);
        if (!letters.TrueForAll(letter => letter.isPlausible && letter.reward.count > 0
                && (letter.reward.pType == znRewardType.CashProduct || RewardKind.ByType.ContainsKey(letter.reward.pType)))
            || !PostAdd(letters, 0))
            return Refuse("These letters bring nothing new");
        letters.ForEach(letter => AddAdminReward(letter));
        return znResultCode.Success;
    }

    /// <summary>Puts letters into the player's mail, but no daily one a second time. True when any was new.</summary>
    public bool PostAdd(IEnumerable<znPostInfoParam> letters, int sendHour)
    {
        var mail = db_account.postInfoList.infoList;
        var added = letters.Where(letter => !mail.Exists(known => known.id == letter.id && IsOfToday(known, sendHour))).ToList();
        if (added.Count == 0) return false;
        mail.AddRange(added);
        db_account.SavePostInfo();
        Answer(new znPostAddPacket.ResponseData { infoList = added });
        return true;
    }

    /// <summary>Keeps a receipt for a letter of the operators or of a coupon, at least for as long as the letter could be given again.</summary>
    public void AddAdminReward(znPostInfoParam letter, long until = 0)
    {
        var now = znGameUtil.GetServerTime();
        var receipts = db_account.adminReward.infoList;
        if (receipts.Find(known => known.uid == letter.id) is { } receipt)
        {
            receipt.getDate = now.ToString("yyyy-MM-dd-HH-mm-ss", CultureInfo.InvariantCulture);
            if (receipt.isDaily) receipt.day = now.Day;
        }
        else receipts.Add(receipt = new()
        {
            uid = letter.id, removeTime = Math.Max((now + ReceiptTime).Ticks, until), isDaily = letter.param.isDaily, day = now.Day,
        });
        db_account.SaveAdminReward(receipt);
    }

    /// <summary>Gives what letters bring. A bought product comes by mail as well; taking that letter grants it, or begins the subscription.</summary>
    public znResultCode PostGet(znPostGetPacket.RequestData data)
    {
        var mail = db_account.postInfoList.infoList;
        var letters = data.list.Distinct().Select(id => mail.Find(letter => letter.id == id && letter is { isGet: false, isOver: false })).OfType<znPostInfoParam>().ToList();
        if (letters.Count == 0 || letters.Count != data.list.Count) return Refuse("Some of these letters are gone or were taken");
        if (!letters.TrueForAll(znGameUtil.IsRewardKnown)) return Refuse("A letter brings something that is not to be had any more");
        if (!db_account.goodsInfo.HasRoom(letters.SelectMany(znGameUtil.GetAllRewards)))
            return Refuse("There is no room for what the letters bring");

        letters.ForEach(TakeOut);
        db_account.SavePostInfo();
        PostInfos();
        znAnalyticsManager.Instance.EventDataEmailRewardGet(letters[^1]);

        var given = ProcessRewards([.. letters.Select(letter => letter.reward).Where(reward => reward.pType != znRewardType.CashProduct && reward.count > 0)],
            znLogReason.I_PostGet);
        var answer = new znPostGetPacket.ResponseData { rewardList = given };
        foreach (var reward in letters.Select(letter => letter.reward).Where(reward => reward.pType == znRewardType.CashProduct))
            if (znGameUtil.ProductOf(reward) is { getType: znShopGetType.Subscription } row)
            {
                answer.startTick = znGameUtil.GetServerTime().Date.Ticks;
                answer.keyList.Add(row._key);
                given.AddRange(BeginSubscription(row, answer.startTick));
            }
            else
            {
                var rewards = new List<znRewardInfoParam>();
                ShopRewardsProcess(znGameUtil.ProductOf(reward)!, rewards, (int)reward.count, isCash: true);
                given.AddRange(rewards);
            }
        return Answer(answer);
    }

    /// <summary>Takes a letter out of the mail. Letters of the operators and bought products stay for a while, marked as taken.</summary>
    void TakeOut(znPostInfoParam letter)
    {
        if (letter.param.isAdminReward) AddAdminReward(letter);
        if (letter.param.isAdminReward || letter.reward.pType == znRewardType.CashProduct) (letter.isGet, letter.remainTime) = (true, TakenTime.TotalSeconds);
        else db_account.postInfoList.infoList.Remove(letter);
    }

    /// <summary>Deletes letters. Only those that expire can be deleted.</summary>
    public znResultCode PostRemove(znPostRemovePacket.RequestData data)
    {
        var mail = db_account.postInfoList.infoList;
        var letters = data.list.ConvertAll(id => mail.Find(letter => letter.id == id));
        if (letters.Count == 0 || letters.Exists(letter => letter is not { isRemovePost: true })) return Refuse("Only letters with an end can be thrown away");
        mail.RemoveAll(letters.Contains);
        db_account.SavePostInfo();
        PostInfos();
        return Answer(new znPostRemovePacket.ResponseData());
    }

    /// <summary>Begins a subscription, and gives what it brings at once and for the first day.</summary>
    List<znRewardInfoParam> BeginSubscription(znDataInfoShop row, long today)
    {
        NoteSubscription(row, today);
        var rewards = new List<znRewardInfoParam>();
        AddRewardInfoProcess(row, rewards);
        if (Find<znDataInfoShop>(row.shopKey) is { } daily) AddRewardInfoProcess(daily, rewards);
        return ProcessRewards(rewards, znLogReason.I_ShopSubscription, isCash: true);
    }

    void NoteSubscription(znDataInfoShop row, long today)
    {
        var running = db_shop.shopSubscriptionInfo.infoList;
        var subscription = running.Find(known => known.key == row._key);
        if (subscription is null)
        {
            running.Add(subscription = new() { key = row._key, startTick = today, getTick = today });
            db_shop.SaveSubscription();
        }
        else
        {
            subscription.startTick = subscription.getTick = today;
            db_shop.SaveSubscriptionInfo(subscription);
        }
        if (db_shop.shopInfo.itemList.Find(item => item.key == row._key) is not { } bought) return;
        bought.complete = true;
        db_shop.SaveShopItem(bought);
    }

    /// <summary>True for a daily letter that still waits, or that was taken today after it was sent.</summary>
    static bool IsOfToday(znPostInfoParam letter, int sendHour)
    {
        if (!letter.param.isDaily) return false;
        var taken = znGameUtil.ConvertSeconds(letter.startTime);
        return !letter.isGet || taken.Date == znGameUtil.GetServerTime().Date && (sendHour == 0 || taken.Hour >= sendHour);
    }
}
