using System.Globalization;

namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>How long the receipt of a letter is kept at least.</summary>
    static readonly TimeSpan ReceiptTime = TimeSpan.FromDays(30);

    /// <summary>Puts letters into the player's mail, but no daily one a second time. True when any was new.</summary>
    public bool PostAdd(IEnumerable<znPostInfoParam> letters, int sendHour)
    {
        var mail = db_account.postInfoList.infoList;
        var added = letters.Where(letter => !mail.Exists(known => known.id == letter.id && IsOfToday(known, sendHour))).ToList();
        if (added.Count == 0) return false;
        mail.AddRange(added);
        db_account.SavePostInfo();
        return true;
    }

    /// <summary>Notes that the player has had a letter of the operators, which could be given until some time.</summary>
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

    /// <summary>True for a daily letter that still waits, or that was taken today after it was sent.</summary>
    static bool IsOfToday(znPostInfoParam letter, int sendHour)
    {
        if (!letter.param.isDaily) return false;
        var taken = znGameUtil.ConvertSeconds(letter.startTime);
        return !letter.isGet || taken.Date == znGameUtil.GetServerTime().Date && (sendHour == 0 || taken.Hour >= sendHour);
    }
}
