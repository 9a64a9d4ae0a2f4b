namespace Wardens.Services;

/// <summary>What became of a coupon; the numbers are those of the coupon server.</summary>
public enum CouponResult { Redeemed = 0, AlreadyUsed = 1, Invalid = 2, OutsideItsTime = 3 }

/// <summary>A coupon's outcome, and when redeemed its rewards as "kind,value,count".</summary>
public sealed record CouponAnswer(CouponResult Result, IReadOnlyList<string> Rewards);

/// <summary>Turns codes into rewards, each once for an account.</summary>
public interface ICoupons
{
    void Redeem(string account, string code, Action<Answer<CouponAnswer>> done);
}

/// <summary>A coupon of the local table, valid from one server time to another.</summary>
public sealed record Coupon(string Code, IReadOnlyList<string> Rewards, DateTime From, DateTime Until);

/// <summary>Knows the coupons of a table and remembers which account has used which.</summary>
public sealed class LocalCoupons(IEnumerable<Coupon> coupons, DatabaseFile file, LocalServerClock clock, ServiceContext context) : LocalService(context), ICoupons
{
    readonly Dictionary<string, Coupon> _table = coupons.ToDictionary(coupon => coupon.Code, StringComparer.OrdinalIgnoreCase);
    readonly Kept<string[]> _used = new(file, "coupons", []);

    public void Redeem(string account, string code, Action<Answer<CouponAnswer>> done)
    {
        if (!Accepts(done)) return;
        var coupon = _table.GetValueOrDefault(code.Trim());
        var use = $"{account} {coupon?.Code}";
        var result = coupon is null ? CouponResult.Invalid
            : clock.Now < coupon.From || clock.Now >= coupon.Until ? CouponResult.OutsideItsTime
            : _used.Value.Contains(use) ? CouponResult.AlreadyUsed
            : CouponResult.Redeemed;
        if (result != CouponResult.Redeemed) Answer(done, new(new(result, [])));
        else _used.Set([.. _used.Value, use], saved => Answer(done, saved.Failed ? new(null, saved.Error) : new(new(result, coupon!.Rewards))));
    }
}
