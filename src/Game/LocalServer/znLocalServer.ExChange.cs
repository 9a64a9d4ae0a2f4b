using System.Globalization;

namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Changes the stones of a warden of the highest rank into points for the exchange.</summary>
    public znResultCode ExChangeWarden(znExChangeWardenPacket.RequestData data)
    {
        if (db_leader.GetCharacterInfo(data.leaderKey) is not { } leader || TakeStones(leader) is not (> 0 and var points)) return Refuse($"영혼석이 없음 : {data.leaderKey}");
        return Answer(new znExChangeWardenPacket.ResponseData { leaderKey = data.leaderKey, pointList = GiveExChangePoints(points) });
    }

    /// <summary>The same for all wardens.</summary>
    public znResultCode ExChangeWardenAll() => Answer(new znExChangeWardensAllPacket.ResponseData { pointList = GiveExChangePoints(db_leader.wardensList.Sum(TakeStones)) });

    /// <summary>Changes the copies of a special weapon of the highest level into points for the exchange. One copy stays.</summary>
    public znResultCode ExChangeSpecialWeapon(znExChangeSpecialWeaponPacketB.RequestData data)
    {
        if (db_specialweapon.GetSpecialWeaponInfo(data.spWPKey) is not { } weapon) return Refuse($"교환소 전환 중 전용장비 키가 없음 : {data.spWPKey}");
        return Answer(new znExChangeSpecialWeaponPacketB.ResponseData { spWPParam = weapon, pointList = GiveExChangePoints(TakeCopies(weapon)) });
    }

    /// <summary>The same for all special weapons.</summary>
    public znResultCode ExChangeSpecialWeaponAll()
    {
        var finished = db_specialweapon.specialWeaponInfo.infoList.FindAll(weapon => weapon.level >= otherData.specialWeaponMaxLevel);
        return Answer(new znExChangeSpecialWeaponAllPacket.ResponseData { spWPParamList = finished, pointList = GiveExChangePoints(finished.Sum(TakeCopies)) });
    }

    /// <summary>Sells a product of the exchange for points.</summary>
    public znResultCode ExChangeBuy(znExChangeBuyPacket.RequestData data)
    {
        if (Find<znDataInfoExChangeItem>(data.buyItemKey) is not { isActive: true, buyType: znE_BUY_TYPE.ExChangePoint } row || Find<znDataInfoRewardGroup>(row.rewardKey) is null)
            return Refuse($"ExChangeItem이 없음 :{data.buyItemKey}");
        if (!db_account.goodsInfo.HasRoom(znGameUtil.GetAllRewards(row.rewardKey))) return Refuse($"There is no room for {row._key}");
        if (db_exchange.exChangeGroupInfo.infoList.Find(known => known.key == row._key) is not { buyCount: > 0 } item) return Refuse($"Nothing is left of {row._key}");
        if (!ConsumeGoods(znE_GOODS_TYPE.ExChangePoint, row.buyValue, znLogReason.D_ExChangeStone)) return Refuse($"교환소 재화 부족 :{row.buyValue}");
        item.buyCount--;
        item.lastExChangeTime = znGameUtil.GetServerTime().Ticks.ToString(CultureInfo.InvariantCulture);
        db_exchange.SaveExChange(item);
        var rewards = ProcessRewards(znGameUtil.GetAllRewards(row.rewardKey), znLogReason.I_ExChangeItem);
        return Answer(new znExChangeBuyPacket.ResponseData { buyItemParam = item, pointList = rewards });
    }

    /// <summary>Takes the stones of a warden at the highest rank, and returns what they are worth. A fraction of a stone stays.</summary>
    float TakeStones(znCharacterInfoParam leader)
    {
        var stones = (int)db_account.goodsInfo.GetLeaderStoneCount(leader.key);
        if (stones < 1 || leader.reinforce < otherData.leaderMaxReinforce
            || znExChangeValue.GetPoints<znDataInfoExChangeWardenValue>(Find<znDataInfoCharacter>(leader.key)?.grade) is not { } value) return 0;
        return ConsumeLeaderStone(leader.key, stones, true, znLogReason.D_ExChangeStone) ? stones * value : 0;
    }

    /// <summary>Takes all copies but one of a special weapon at the highest level, and returns what they are worth.</summary>
    float TakeCopies(znSpecialWeaponInfoParam weapon)
    {
        if (weapon.count <= 1 || weapon.level < otherData.specialWeaponMaxLevel
            || znExChangeValue.GetPoints<znDataInfoExChangeSpecialWeaponValue>(Find<znDataInfoSpecialWeapon>(weapon.key)?.grade) is not { } value) return 0;
        var points = (weapon.count - 1) * value;
        weapon.count = 1;
        db_specialweapon.Save(weapon);
        return points;
    }
}
