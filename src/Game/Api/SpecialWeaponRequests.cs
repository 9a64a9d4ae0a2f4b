/*
 * Sends the requests that equip and level up special weapons and applies the answers to the
 * player's data. The equip packets meet in SpecialWeaponResult.SetBorne, which updates weapon
 * records, the bearer, the screen and the power notice in one go. The level packets call
 * SpecialWeaponResult.SetLevel, which changes data only, so they refresh the screen and frame the
 * change with SetPrev and Show themselves. A warden's skill list is rebuilt whenever his weapon or
 * its level changes.
 */
namespace Wardens.Game;

/// <summary>Gives a warden a special weapon, or takes it from him.</summary>
public sealed class znSpecialWeaponEquipPacket()
    : znWebPacket<znSpecialWeaponEquipPacket.RequestData, znSpecialWeaponEquipPacket.ResponseData>("/SpecialWeaponEquip", server => server.SpecialWeaponEquip)
{
    public class RequestData : znwRequest
    {
        public int ownerKey, key;
        public bool isEquip;
    }

    public class ResponseData : znwResponse
    {
        public int ownerKey, key;
        public bool isEquip;

        /// <summary>The weapons of which a copy was put back or taken.</summary>
        public List<znSpecialWeaponInfoParam> changed = [];
    }

    public static void Request(int ownerKey, int key, bool isEquip) => new znSpecialWeaponEquipPacket().Send(new() { ownerKey = ownerKey, key = key, isEquip = isEquip });

    /// <summary>
    /// Taking a weapon off becomes key 0: an answer with key 12 and isEquip false calls SetBorne
    /// with 0, which empties the warden's slot.
    /// </summary>
    public static void Response(ResponseData data) => SpecialWeaponResult.SetBorne(data.ownerKey, data.isEquip ? data.key : 0, data.changed);
}

/// <summary>Gives a warden the best special weapon.</summary>
public sealed class znSpecialWeaponAutoEquipPacket()
    : znWebPacket<znSpecialWeaponAutoEquipPacket.RequestData, znSpecialWeaponAutoEquipPacket.ResponseData>("/SpecialWeaponAutoEquip", server => server.SpecialWeaponAutoEquip)
{
    public class RequestData : znwRequest
    {
        public int ownerKey;
    }

    public class ResponseData : znwResponse
    {
        public int ownerKey, key;

        /// <inheritdoc cref="znSpecialWeaponEquipPacket.ResponseData.changed"/>
        public List<znSpecialWeaponInfoParam> changed = [];
    }

    public static void Request(int ownerKey) => new znSpecialWeaponAutoEquipPacket().Send(new() { ownerKey = ownerKey });

    /// <summary>No record means that there was no better weapon.</summary>
    public static void Response(ResponseData? data)
    {
        if (data is not null) SpecialWeaponResult.SetBorne(data.ownerKey, data.key, data.changed);
    }
}

/// <summary>Raises a special weapon's level.</summary>
public sealed class znSpecialWeaponLevelUpPacket()
    : znWebPacket<znSpecialWeaponLevelUpPacket.RequestData, znSpecialWeaponLevelUpPacket.ResponseData>("/SpecialWeaponLevelUp", server => server.LevelUpSpecialWeapon)
{
    public class RequestData : znwRequest
    {
        public int key, add;
    }

    public class ResponseData : znwResponse
    {
        public int key, level;
        /// <summary>
        /// The copies left after the level-up; SetLevel writes this over the stored count.
        /// </summary>
        public float remainCount;
    }

    public static void Request(int key, int add) => new znSpecialWeaponLevelUpPacket().Send(new() { key = key, add = add });

    public static void Response(ResponseData data)
    {
        znCombatPowerNotice.SetPrev();
        SpecialWeaponResult.SetLevel(data.key, data.level, data.remainCount);
        SpecialWeaponResult.UpdateUI();
        // The effect is started after UpdateUI has filled the popup with the new level.
        WithPopup<znUICommonSpecialWeaponInfoPopup>(popup => popup.ShowItemLevelUpEffect());
        znCombatPowerNotice.Show();
    }
}

/// <summary>Raises special weapons as far as their copies reach.</summary>
public sealed class znSpecialWeaponLevelUpAllPacket()
    : znWebPacket<znSpecialWeaponLevelUpAllPacket.RequestData, znSpecialWeaponLevelUpAllPacket.ResponseData>("/SpecialWeaponLevelUpAll", server => server.LevelUpSpecialWeaponAll)
{
    public class RequestData : znwRequest
    {
        public List<int> keyList = [];
    }

    public class ResponseData : znwResponse
    {
        public List<znSpecialWeaponInfoParam> resultList = [];
    }

    public static void Request(List<int> keyList) => new znSpecialWeaponLevelUpAllPacket().Send(new() { keyList = keyList });

    public static void Response(ResponseData data)
    {
        znCombatPowerNotice.SetPrev();
        var results = new List<RaisedWeapon>();
        foreach (var record in data.resultList)
        {
            // A weapon that the player's data does not hold is left out of both the update and the
            // results, and the rest carry on.
            if (Player.GetSpecialWeaponInfo(record.key) is not { } weapon) continue;
            // The old level has to be read before SetLevel overwrites it. A weapon going from 3 to
            // 5 is recorded with LevelBefore 3, while the Weapon beside it is the live object and
            // not a snapshot.
            results.Add(new(weapon, weapon.level));
            SpecialWeaponResult.SetLevel(record.key, record.level, record.count);
        }
        SpecialWeaponResult.UpdateUI();
        Ui.CreatePopup("UISpecialWeaponLevelupReward", results);
        znCombatPowerNotice.Show();
    }
}

/// <summary>Gives one of each special weapon, to those who make the game.</summary>
public sealed class znSpecialWeaponAllPacket() : znWebPacket<znSpecialWeaponAllPacket.ResponseData>("/SpecialWeaponAll", server => server.Admin_SpecialWeaponAll)
{
    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request() => new znSpecialWeaponAllPacket().Send();

    /// <summary>
    /// No weapon record is changed here; the answer's rewards are only handed on to be shown.
    /// </summary>
    public static void Response(ResponseData data) => Ui.ShowRewardUI(data.rewardList);
}

/// <summary>A special weapon that has just been raised, and its level before.</summary>
public sealed record RaisedWeapon(znSpecialWeaponInfo Weapon, int LevelBefore);

/// <summary>What the answers about special weapons have in common.</summary>
static class SpecialWeaponResult
{
    /// <summary>Updates which special weapon a warden carries; key 0 stands for none.</summary>
    public static void SetBorne(int ownerKey, int key, List<znSpecialWeaponInfoParam> changed)
    {
        // An unknown warden ends the handling before the changed weapon records are applied.
        if (Player.GetCharacterInfo(ownerKey) is not { } leader) return;
        // Swapping weapons can touch two records, the one put back and the one taken, so each
        // record in the answer is applied, not just the one for key.
        foreach (var record in changed) Player.GetSpecialWeaponInfo(record.key)?.SetParam(record);
        // The warden's power has to be noted before his weapon changes, or ShowCharacter would
        // have no earlier state to compare with.
        znCombatPowerNotice.SetPrevCharacter(leader);
        // Key 0 passes null and false and so clears the slot; another key passes a new item record
        // and true.
        leader.SetEquipSpecialWeapon(key == 0 ? null : new() { key = key, itemType = (int)znE_ITEM_TYPE.SpecialWeapon }, key != 0);
        // Its owner learns its skill.
        leader.MakeSkillList(null);
        UpdateUI();
        // Only the lobby scene is told to reset its characters; in other scenes this step is
        // skipped.
        if (znGlobalObject.curScene is znLobbyScene lobby) lobby.ResetSkinCharacter();
        znCombatPowerNotice.ShowCharacter(leader);
    }

    /// <summary>
    /// Changes data without refreshing the screen, so that raising many weapons needs only one
    /// UpdateUI, after the loop.
    /// </summary>
    public static void SetLevel(int key, int level, float count)
    {
        // Stops both when the weapon is unknown and when it has no param to write to.
        if (Player.GetSpecialWeaponInfo(key) is not { param: { } param } weapon) return;
        (param.level, param.count) = (level, count);
        // The buff takes the weapon's level as it is, without the extra 1 that reinforced skills
        // add: level 4 gives buff level 4.
        if (weapon.data!.collectBuff > 0) Player.addBuffInfo.AddBuff(znAddBuffType.Collect_SpecialWeapon, weapon.data.collectBuff, level);
        // The search compares keys and goes on after a match, so each warden who carries this
        // weapon gets new stats and skills.
        foreach (var leader in Player.leaderInfolist.Where(leader => leader.param.specialWeaponInfo.key == key))
        {
            leader.ComputeStat();
            leader.MakeSkillList(null);
        }
    }

    /// <summary>Updates how many copies of weapons are left, and shows the points that the exchanged ones gave.</summary>
    public static void SetExChanged(List<znSpecialWeaponInfoParam> records, List<znRewardInfoParam> points)
    {
        // Only the count is taken over, so the stored level stays. A weapon that is unknown or has
        // no param is passed over.
        foreach (var record in records)
            if (Player.GetSpecialWeaponInfo(record.key) is { param: { } param }) param.count = record.count;
        UpdateUI();
        Ui.ShowRewardUI(points);
    }

    public static void UpdateUI()
    {
        Ui.CurPanel<znUIWardenPanel>()?.SetData();
        if (Ui.CurPopup<znUICommonSpecialWeaponInfoPopup>() is { } popup) popup.SetData();
    }
}
