namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Raises a special weapon by a level for copies of it.</summary>
    public znResultCode LevelUpSpecialWeapon(znSpecialWeaponLevelUpPacket.RequestData data) => data.add == 1 && RaiseWeapons([data.key], 1) is [var weapon]
        ? Answer(new znSpecialWeaponLevelUpPacket.ResponseData { key = weapon.key, level = weapon.level, remainCount = weapon.count })
        : Refuse("Server SpecialWeapon Count 에러!");

    /// <summary>Raises special weapons as far as their copies reach.</summary>
    public znResultCode LevelUpSpecialWeaponAll(znSpecialWeaponLevelUpAllPacket.RequestData data) => RaiseWeapons(data.keyList, int.MaxValue) is { Count: > 0 } weapons
        ? Answer(new znSpecialWeaponLevelUpAllPacket.ResponseData { resultList = weapons })
        : Refuse("Server SpecialWeapon Count 에러!");

    /// <summary>Gives a warden a copy of a special weapon in place of the one that he bears, or takes that from him.</summary>
    public znResultCode SpecialWeaponEquip(znSpecialWeaponEquipPacket.RequestData data)
    {
        if (GetOwnLeader(data.ownerKey) is not { } leader) return Refuse($"There is no warden {data.ownerKey} to bear a weapon");
        var worn = db_specialweapon.GetSpecialWeaponInfo(leader.specialWeaponInfo.key);
        var weapon = data.isEquip ? db_specialweapon.GetSpecialWeaponInfo(data.key) : worn;
        if (weapon is null || data.isEquip && (weapon == worn || weapon is not { level: > 0, count: > 0 }))
            return Refuse($"Warden {leader.key} cannot change to weapon {data.key}");
        EquipSpecialWeapon(leader, data.isEquip ? weapon : null);
        return Answer(new znSpecialWeaponEquipPacket.ResponseData
        {
            ownerKey = leader.key, isEquip = data.isEquip, key = weapon.key,
            changed = worn is null || worn == weapon ? [weapon] : [worn, weapon],
        });
    }

    /// <summary>Gives a warden the best special weapon that lies ready. Without a better one the answer is empty.</summary>
    public znResultCode SpecialWeaponAutoEquip(znSpecialWeaponAutoEquipPacket.RequestData data)
    {
        if (GetOwnLeader(data.ownerKey) is not { } leader || Player.GetCharacterInfo(leader.key) is not { } bearer) return Refuse("SpecialWeaponAuto LeaderInfo Null!");
        var worn = db_specialweapon.GetSpecialWeaponInfo(leader.specialWeaponInfo.key);
        if (znGameUtil.GetBetterSpecialWeapon(bearer, db_specialweapon.specialWeaponInfo.infoList) is not { } best)
            return Answer<znSpecialWeaponAutoEquipPacket.ResponseData>(null);
        EquipSpecialWeapon(leader, best);
        return Answer(new znSpecialWeaponAutoEquipPacket.ResponseData { ownerKey = leader.key, key = best.key, changed = worn is null ? [best] : [worn, best] });
    }

    /// <summary>Raises weapons by as many levels as their copies pay; the last copy stays. When one of them has not enough for a level, none is raised.</summary>
    List<znSpecialWeaponInfoParam> RaiseWeapons(List<int> keys, int mostLevels)
    {
        var raises = keys.Distinct().Select(db_specialweapon.GetSpecialWeaponInfo).Select(weapon => (Weapon: weapon, Price: weapon is null ? default : Price(weapon))).ToList();
        if (raises.Exists(raise => raise.Price.Levels == 0)) return [];
        foreach (var (weapon, (levels, copies)) in raises)
        {
            weapon!.count -= copies;
            weapon.level += levels;
            db_specialweapon.Save(weapon);
            znAnalyticsManager.Instance.EventDataLeaderEquipmentLevelUp(weapon.level - levels, weapon.level, weapon.key);
        }
        UpdateQuest(znE_QUEST_TYPE.SpecialWeapon, "TotalLevel", "", 1);
        return [.. raises.Select(raise => raise.Weapon!)];

        (int Levels, int Copies) Price(znSpecialWeaponInfoParam weapon)
        {
            if (weapon.level < 1 || Find<znDataInfoSpecialWeapon>(weapon.key) is not { } row) return default;
            var (levels, copies) = (0, 0);
            for (var most = Math.Min(mostLevels, otherData.specialWeaponMaxLevel - weapon.level); levels < most; levels++)
            {
                var cost = otherDataList.GetSpecialWeaponLevelupCost(row.grade, weapon.level + levels);
                if (weapon.count - copies <= cost) break;
                copies += cost;
            }
            return (levels, copies);
        }
    }

    /// <summary>Puts back what a warden bears, and gives him a copy of another one.</summary>
    void EquipSpecialWeapon(znCharacterInfoParam leader, znSpecialWeaponInfoParam? weapon)
    {
        if (db_specialweapon.GetSpecialWeaponInfo(leader.specialWeaponInfo.key) is { } worn) Move(worn, -1);
        leader.specialWeaponInfo = new() { key = weapon?.key ?? 0, itemType = (int)znE_ITEM_TYPE.SpecialWeapon };
        db_leader.Save(leader);
        if (weapon is not null)
        {
            Move(weapon, 1);
            UpdateQuest(znE_QUEST_TYPE.SpecialWeapon, "Equip", "", 1);
        }
        UpdateQuest(znE_QUEST_TYPE.SpecialWeapon, "TotalEquipCount", "", 0);

        void Move(znSpecialWeaponInfoParam one, int worn)
        {
            one.count -= worn;
            one.equipCount += worn;
            db_specialweapon.Save(one);
        }
    }
}
