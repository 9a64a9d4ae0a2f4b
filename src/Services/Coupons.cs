namespace Wardens.Services;

/// <summary>What became of a coupon; the numbers are those of the coupon server.</summary>
public enum CouponResult { Redeemed = 0, AlreadyUsed = 1, Invalid = 2, OutsideItsTime = 3 }

/// <summary>A coupon's outcome, and when redeemed its rewards as "kind,value,count".</summary>
public sealed record CouponAnswer(CouponResult Result, IReadOnlyList<string> Rewards);

/// <summary>Turns codes into rewards, each once for an account.</summary>
public interface ICoupons
{
    /// <summary>Answers with the rewards of a code. The code stays valid until it is confirmed.</summary>
    void Redeem(string account, string code, Action<Answer<CouponAnswer>> done);

    /// <summary>Marks the code as used by the account. Called once the player has its rewards.</summary>
    void Confirm(string account, string code);
}

/// <summary>A coupon of the local table, valid from one server time to another.</summary>
public sealed record Coupon(string Code, IReadOnlyList<string> Rewards, DateTime From, DateTime Until);

/// <summary>Knows the coupons of a table and remembers which account has used which.</summary>
public sealed class LocalCoupons(IEnumerable<Coupon> coupons, DatabaseFile file, LocalServerClock clock, ServiceContext context) : LocalService(context), ICoupons
{
    readonly Dictionary<string, Coupon> _table = coupons.ToDictionary(coupon => coupon.Code, StringComparer.OrdinalIgnoreCase);
    readonly SavedValue<string[]> _used = new(file, "coupons", []);

    public void Redeem(string account, string code, Action<Answer<CouponAnswer>> done)
    {
        if (!Accepts(done)) return;
        var coupon = _table.GetValueOrDefault(code.Trim());
        var result = coupon is null ? CouponResult.Invalid
            : clock.Now < coupon.From || clock.Now >= coupon.Until ? CouponResult.OutsideItsTime
            : _used.Value.Contains(Use(account, coupon)) ? CouponResult.AlreadyUsed
            : CouponResult.Redeemed;
        Answer(done, new(new(result, result == CouponResult.Redeemed ? coupon!.Rewards : [])));
    }

    public void Confirm(string account, string code)
    {
        if (_table.GetValueOrDefault(code.Trim()) is { } coupon) _used.Set([.. _used.Value.Union([Use(account, coupon)])]);
    }

    static string Use(string account, Coupon coupon) => $"{account} {coupon.Code}";
}
