namespace Wardens.Game;

/// <summary>The special weapons, also those that the player does not have.</summary>
public sealed class znDB_SpecialWeapon : znDB_GameBase
{
    public znSpecialWeaponInfoParamWrapper specialWeaponInfo = new();

    public override void LoadPostProcess()
    {
        if (Reconcile(specialWeaponInfo.infoList, weapon => weapon.key, All<znDataInfoSpecialWeapon>(), row => row._key,
                row => new() { key = row._key, itemType = (int)row.type }))
            SaveAll();
    }

    public znSpecialWeaponInfoParam? GetSpecialWeaponInfo(int key) => specialWeaponInfo.infoList.Find(weapon => weapon.key == key);

    public znSpecialWeaponInfoParam? GetHighestSpecialWeapon(int ownerKey) => znGameUtil.GetHighestSpecialWeapon(ownerKey, specialWeaponInfo.infoList);

    public void SaveAll() => SaveData1s(nameof(specialWeaponInfo));

    public void Save(znSpecialWeaponInfoParam weapon) => SaveData1s(nameof(specialWeaponInfo), nameof(specialWeaponInfo.infoList), weapon);
}
