/*
 * Trades surplus warden stones and special weapon copies for exchange points, and spends points on
 * products. Wardens and special weapons each have one packet for a single key and one without
 * request data that covers them all. The answers bring the points as a reward list, which is shown
 * to the player. The warden answers change no Player data here and just refresh their panel, the
 * special weapon answers go through the shared SpecialWeaponResult, and a purchase updates the
 * stored product before its panel is filled again.
 */
namespace Wardens.Game;

/// <summary>Changes the stones that a warden no longer needs into points for the exchange.</summary>
public sealed class znExChangeWardenPacket() : znWebPacket<znExChangeWardenPacket.RequestData, znExChangeWardenPacket.ResponseData>("/ExChangeWarden",
    server => server.ExChangeWarden)
{
    public class RequestData : znwRequest
    {
        public int leaderKey;
    }

    public class ResponseData : znwResponse
    {
        public int leaderKey;
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request(int leaderKey) => new znExChangeWardenPacket().Send(new() { leaderKey = leaderKey });

    public static void Response(ResponseData data)
    {
        // The answer carries no new stone count, so the panel is filled from what Player holds at
        // this moment.
        WithPanel<znUIWardenPanel>(warden => warden.SetData());
        Ui.ShowRewardUI(data.pointList);
    }
}

/// <summary>The same for all wardens.</summary>
public sealed class znExChangeWardensAllPacket() : znWebPacket<znExChangeWardensAllPacket.ResponseData>("/ExChangeWardensAll", server => server.ExChangeWardenAll)
{
    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request() => new znExChangeWardensAllPacket().Send();

    public static void Response(ResponseData data)
    {
        WithPanel<znUIWardensListPanel>(wardens => wardens.SetData());
        Ui.ShowRewardUI(data.pointList);
    }
}

/// <summary>Changes the copies that a special weapon no longer needs into points for the exchange.</summary>
public sealed class znExChangeSpecialWeaponPacketB()
    : znWebPacket<znExChangeSpecialWeaponPacketB.RequestData, znExChangeSpecialWeaponPacketB.ResponseData>("/ExChangeSpecialWeapon", server => server.ExChangeSpecialWeapon)
{
    public class RequestData : znwRequest
    {
        public int spWPKey;
    }

    public class ResponseData : znwResponse
    {
        public znSpecialWeaponInfoParam spWPParam = new();
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request(int key) => new znExChangeSpecialWeaponPacketB().Send(new() { spWPKey = key });

    /// <summary>
    /// Wraps the single record in a list, so that one weapon and all weapons take the same path
    /// through SetExChanged.
    /// </summary>
    public static void Response(ResponseData data) => SpecialWeaponResult.SetExChanged([data.spWPParam], data.pointList);
}

/// <summary>The same for all special weapons.</summary>
public sealed class znExChangeSpecialWeaponAllPacket()
    : znWebPacket<znExChangeSpecialWeaponAllPacket.ResponseData>("/ExChangeSpecialWeaponAll", server => server.ExChangeSpecialWeaponAll)
{
    public class ResponseData : znwResponse
    {
        public List<znSpecialWeaponInfoParam> spWPParamList = [];
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request() => new znExChangeSpecialWeaponAllPacket().Send();

    /// <summary>
    /// The list goes on as it came, with one record for each weapon that the server reports, and
    /// the points come as one list for the whole exchange.
    /// </summary>
    public static void Response(ResponseData data) => SpecialWeaponResult.SetExChanged(data.spWPParamList, data.pointList);
}

/// <summary>Buys a product of the exchange for points.</summary>
public sealed class znExChangeBuyPacket() : znWebPacket<znExChangeBuyPacket.RequestData, znExChangeBuyPacket.ResponseData>("/ExChangeBuy", server => server.ExChangeBuy)
{
    public class RequestData : znwRequest
    {
        public int buyItemKey;
    }

    public class ResponseData : znwResponse
    {
        public znExChangeItemParam buyItemParam = new();
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request(int key) => new znExChangeBuyPacket().Send(new() { buyItemKey = key });

    public static void Response(ResponseData data)
    {
        var bought = data.buyItemParam;
        // Overwrites the stored product in place with the server's count and time. The count
        // replaces the old one and is not added to it: a stored 2 and an answered 3 give 3. A
        // product that is not in the list is skipped without a log, and the points are still
        // shown. This has to come before SetData, or the panel would be filled with the old count.
        Player.exchangeGroupList.infoList.Find(item => item.key == bought.key)?.Init(bought.key, bought.buyCount, bought.lastExChangeTime);
        WithPanel<znUIExChangePanel>(exchange => exchange.SetData());
        Ui.ShowRewardUI(data.pointList);
    }
}
