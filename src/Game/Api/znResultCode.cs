/*
 * Numbers the outcomes of a request and gives some a text key, which znWebPacket shows for a
 * refused web answer when the packet has no OnResErrorCB.
 */
namespace Wardens.Game;

/// <summary>How a request ended.</summary>
public enum znResultCode
{
    /// <summary>
    /// Web answers are cast to this type by number. Members without one count on from the one
    /// before, so OtherConnect is 1101, and inserting a member there shifts those after it.
    /// </summary>
    Success = 0,
    GoogleAuthFailed = 110, FacebookAuthFailed = 120,
    NotFoundAPI = 1000, ServerCheck = 1003, FastCall = 1005, Odd_Damage = 1007, ClientVersion = 1011,
    FailedAuth = 1100, OtherConnect, FailedParameter, DifferentDataVersion,
    NotExitAccount = 1201, AlreadyExistAccount, AccountBlock = 1205,
    AlreadyGivePayment = 4401,
    Error_Coupon_NotExist = 4500, Error_Coupon_InvalidCoupon, Error_Coupon_AlreadyUsedCouponNumber, Error_Coupon_AlreadyUsedCouponGroup,
    Error_Coupon_NotEffectiveTime,
}

static class ResultCodeTexts
{
    /// <summary>
    /// Coupon codes, 4500 to 4504, build the key from the member's own name, so renaming one
    /// changes its key.
    /// </summary>
    extension(znResultCode code)
    {
        /// <summary>What the player is told; nothing where only the makers can help.</summary>
        public string? TextKey => code switch
        {
            znResultCode.ClientVersion => "GT_Client_Version_Error",
            znResultCode.OtherConnect => "GT_Error_OtherConnect",
            znResultCode.AccountBlock => "GT_Account_Block",
            >= znResultCode.Error_Coupon_NotExist and <= znResultCode.Error_Coupon_NotEffectiveTime => $"GT_{code}",
            _ => null,
        };
    }
}
