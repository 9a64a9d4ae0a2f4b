using System.Globalization;

namespace Wardens.Game;

/// <summary>Turns a code into letters with its rewards. The coupon service knows the codes, and who has used them.</summary>
public sealed class znCouponPacket() : znWebPacket("/Coupon")
{
    /// <summary>How long the letters wait to be opened, in seconds.</summary>
    const long LetterTime = 30 * 24 * 60 * 60;

    /// <summary>The name of each result in the analytics, and the text key of what the player is told.</summary>
    static readonly Dictionary<CouponResult, (string Name, string Text)> Results = new()
    {
        [CouponResult.Redeemed] = ("SUCCESS", "GT_Coupon_Success"), [CouponResult.AlreadyUsed] = ("ALREADY_COUPON", "GT_Coupon_Already_Use"),
        [CouponResult.Invalid] = ("INVALID_COUPON", "GT_Coupon_Invalid"), [CouponResult.OutsideItsTime] = ("INVALID_TIME_COUPON", "GT_Coupon_Invalid_Time"),
    };

    public class ResponseData : znwResponse
    {
        public CouponResult result;
        public List<znPostInfoParam> postList = [];
    }

    public static void Request(string couponID)
    {
        var (coupons, account, code) = (GameHost.Services.Coupons, znAccountManager.Instance.accountID, couponID.Trim().ToUpperInvariant());
        Ui.ShowMiniLoading(true);
        coupons.Redeem(account, code, answer =>
        {
            if (answer.Value is not { } coupon)
            {
                Log.Warning($"The coupon was not redeemed: {answer.Error}");
                Ui.ShowMiniLoading(false);
                Ui.MessageBox(znGameText.GetText("GT_Account_Failed", Disk.Trouble ?? answer.Error!));
                return;
            }
            var data = new ResponseData
            {
                result = coupon.Result,
                postList = [.. coupon.Rewards.Select(Read).OfType<znRewardInfoParam>().Select((reward, i) => Letter(code, i, reward))],
            };
            Response(data);
            znAnalyticsManager.Instance.EventDataCouponExChange(couponID, Results[data.result].Name);
            // The gift first, then the code: a game that ends in between must not cost the player both.
            if (coupon.Result == CouponResult.Redeemed && data.result != CouponResult.Invalid) znLocalServer.Instance.WhenSaved(() => coupons.Confirm(account, code));
        });
    }

    public static void Response(ResponseData data)
    {
        Ui.ShowMiniLoading(false);
        if (data.result == CouponResult.Redeemed)
            znPostAddPacket.Request(data.postList, refused => data.result = refused == znResultCode.Error_Coupon_AlreadyUsedCouponNumber
                ? CouponResult.AlreadyUsed : CouponResult.Invalid);
        Ui.MessageBoxGameText(Results[data.result].Text);
    }

    /// <summary>Reads "kind,value,count".</summary>
    static znRewardInfoParam? Read(string text)
    {
        if (text.Split(',') is [var kind, var value, var count, ..] && Enum.TryParse<znRewardType>(kind, out var type) && Enum.IsDefined(type)
            && int.TryParse(value, CultureInfo.InvariantCulture, out var key) && int.TryParse(count, CultureInfo.InvariantCulture, out var amount))
            return new() { pType = type, pValue = key, pCount = amount };
        Log.Error($"A coupon's reward cannot be read: {text}");
        return null;
    }

    /// <summary>Makes the letter with one reward. A coupon can have its own texts; an id made from its code keeps the letter from coming twice.</summary>
    static znPostInfoParam Letter(string code, int index, znRewardInfoParam reward)
    {
        var letter = znGameUtil.PostAdd(Text($"{code}_title", "GT_Coupon_Post_Title"), Text($"{code}_msg", "GT_Coupon_Post_Message"), LetterTime, reward);
        letter.id = $"{code} {index}";
        return letter;
    }

    static string Text(string own, string common) => znGameText.GetText(znGameText.IsHasText(own) ? own : common);
}
