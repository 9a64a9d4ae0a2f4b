/*
 * Keeps the special weapon records and, on load, squares them with the wardens who bear the
 * weapons. LoadPostProcess recounts the bearers through Server.db_leader, so the wardens' list
 * must be filled by then. It may change wardens as well as weapons, and saves whichever it
 * changed.
 */
namespace Wardens.Game;

/// <summary>The special weapons, also those that the player does not have.</summary>
public sealed class znDB_SpecialWeapon : znDB_GameBase
{
    public znSpecialWeaponInfoParamWrapper specialWeaponInfo = new();

    public override void FollowTables() => Follow(nameof(specialWeaponInfo), specialWeaponInfo.infoList, weapon => weapon.key, All<znDataInfoSpecialWeapon>(), row => row._key,
        row => new() { key = row._key, itemType = (int)row.type });

    /// <summary>Counts how many wardens bear each weapon, and takes it from those without a copy of their own.</summary>
    public override void LoadPostProcess()
    {
        foreach (var weapon in specialWeaponInfo.infoList)
        {
            // The total of free and worn copies stays fixed while its split is redone. With count
            // 1, equipCount 1 and three bearers, copies is 2: two wardens keep the weapon, the
            // third loses it, and the record ends at 0 and 2.
            var (copies, bearers) = (weapon.count + weapon.equipCount, 0);
            foreach (var leader in Server.db_leader.wardensList.Where(leader => leader.specialWeaponInfo.key == weapon.key))
                if (bearers + 1 <= copies) bearers++;
                else
                {
                    leader.specialWeaponInfo = new();
                    Server.db_leader.Save(leader);
                }
            if (weapon.equipCount == bearers) continue;
            (weapon.count, weapon.equipCount) = (copies - bearers, bearers);
            Save(weapon);
        }
    }

    public znSpecialWeaponInfoParam? GetSpecialWeaponInfo(int key) => specialWeaponInfo.infoList.Find(weapon => weapon.key == key);

    public znSpecialWeaponInfoParam? GetHighestSpecialWeapon(int ownerKey) => znGameUtil.GetHighestSpecialWeapon(ownerKey, specialWeaponInfo.infoList);

    public void SaveAll() => SaveData1s(nameof(specialWeaponInfo));

    public void Save(znSpecialWeaponInfoParam weapon) => SaveData1s(nameof(specialWeaponInfo), nameof(specialWeaponInfo.infoList), weapon);
}
