/*
 * Loads the player's runes, skills and special weapons: a static Request sends a message without
 * request data, and the matching static Response copies the records of the answer into Player.
 * Runes and skills are rebuilt as new objects in an emptied list, while special weapons are
 * matched by key and updated in place. For skills and special weapons, showMessage asks for a
 * notice of the change in combat power, so SetPrev has to run before Player is touched and Show
 * after the last change.
 */
namespace Wardens.Game;

/// <summary>Asks for the runes.</summary>
public sealed class znRuneInfosPacket() : znWebPacket<znRuneInfosPacket.ResponseData>("/RuneInfos", server => server.RuneInfos)
{
    public class ResponseData : znwResponse
    {
        public int level;
        public List<znRuneInfoParam> runeInfoList = [];
    }

    public static void Request() => new znRuneInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        Player.runeInventoryLevel = data.level;
        Player.runeInfoList.Clear();
        foreach (var (index, record) in data.runeInfoList.Index())
        {
            var rune = new znRuneInfo();
            // A rune enters the list only when SetData accepts its record. The log counts from
            // one, so a bad first record, index 0, is reported as index 1.
            if (rune.SetData(record)) Player.runeInfoList.Add(rune);
            else Log.Error($"data Key {record.key} index {index + 1}");
        }
        // Puts the highest grade first: 1, 3, 2 becomes 3, 2, 1. List.Sort is not stable, so runes
        // of equal grade have no guaranteed order. Reading data here relies on the loop having
        // dropped runes whose SetData failed.
        Player.runeInfoList.Sort((one, other) => other.data!.grade.CompareTo(one.data!.grade));
    }
}

/// <summary>Asks for the main character's skills.</summary>
public sealed class znSkillInfosPacket() : znWebPacket<znSkillInfosPacket.ResponseData>("/SkillInfos", server => server.SkillInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znSkillInfoParam> skillList = [];
        public bool showMessage;
    }

    public static void Request() => new znSkillInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        if (data.showMessage) znCombatPowerNotice.SetPrev();
        Player.skillInfoList.Clear();
        foreach (var record in data.skillList)
        {
            var skill = new znSkillInfo();
            if (!skill.SetData(record)) continue;
            Player.skillInfoList.Add(skill);
            // A skill of level 0 is listed but gives no buff. The value passed is one above the
            // reinforcement, so reinforce 0 passes 1 and reinforce 4 passes 5.
            if (record.level > 0) AddBuff(znAddBuffType.Skill, skill.data.collectBuff, record.reinforce + 1);
        }
        // The captain still casts the same skills, but their records are new.
        if (Player.pcInfo.key != 0) Player.pcInfo.MakeSkillList(null);
        if (data.showMessage) znCombatPowerNotice.Show();
        znAnalyticsManager.Instance.SetUserDataHeroInfoSkill(Player.pcInfo.skillInfoList);
    }
}

/// <summary>Asks for the special weapons.</summary>
public sealed class znSpecialWeaponInfosPacket()
    : znWebPacket<znSpecialWeaponInfosPacket.ResponseData>("/SpecialWeaponInfos", server => server.SpecialWeaponInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znSpecialWeaponInfoParam> itemInfoList = [];
        public bool showMessage;
    }

    public static void Request() => new znSpecialWeaponInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        if (data.showMessage) znCombatPowerNotice.SetPrev();
        // The loop adds these buffs again from the answer. A weapon that the answer leaves out
        // stays in Player's list, but its buff is gone.
        Player.addBuffInfo.RemoveType(znAddBuffType.Collect_SpecialWeapon);
        foreach (var record in data.itemInfoList)
        {
            var weapon = Player.GetSpecialWeaponInfo(record.key);
            // A known weapon keeps its object, so references to it see the new values; a new one
            // is listed only if SetData succeeds.
            if (weapon is not null) weapon.SetParam(record);
            else if ((weapon = new()).SetData(record)) Player.specialWeaponInfoList.Add(weapon);
            AddBuff(znAddBuffType.Collect_SpecialWeapon, weapon.data?.collectBuff, record.level);
        }
        if (data.showMessage) znCombatPowerNotice.Show();
    }
}
