/*
 * Sends the requests that equip, automate, level up, reinforce and exchange skills, and writes the
 * answers into the player's data. Each packet class pairs a static Request, which sends the input,
 * with a static Response, which works from the answer and the shared Player state. Several of
 * these Responses hand over to znSkillGrowthResultHandler, which changes the stored skill or a
 * character's equipped list and can refresh the skill page and an open skill popup. Where a change
 * of combat power is announced, SetPrev runs before the first change and Show after the last, and
 * steps added later have to stay between the two.
 */
namespace Wardens.Game;

/// <summary>Lets the captain cast a skill, or takes it off.</summary>
public sealed class znSkillEquipPacket() : znWebPacket<znSkillEquipPacket.RequestData, znSkillEquipPacket.ResponseData>("/SkillEquip", server => server.SkillEquip)
{
    public class RequestData : znwRequest
    {
        public int characterKey, skillKey;
        public bool isEquip, isClosePopup;
    }

    public class ResponseData : znwResponse
    {
        public int characterKey, skillKey;
        /// <summary>
        /// isClosePopup starts as true, so the skill popup is closed unless the answer sets it to
        /// false.
        /// </summary>
        public bool isEquip, isClosePopup = true;
        public List<znEquipSkillInfoParam> equipList = [];
    }

    public static void Request(int characterKey, int skillKey, bool equip) =>
        new znSkillEquipPacket().Send(new() { characterKey = characterKey, skillKey = skillKey, isEquip = equip, isClosePopup = true });

    public static void Response(ResponseData data)
    {
        // An unknown character ends the handling before anything is changed, so an open popup
        // stays open as well.
        if (Player.GetCharacterInfo(data.characterKey) is not { } character)
        {
            Log.Error("SkillEquip 처리 비정상");
            return;
        }
        // The answer carries the whole list of equipped skills and not just the one that changed,
        // so the old list is replaced rather than edited.
        znSkillGrowthResultHandler.SetEquipped(character, data.equipList);
        // Only equipping sets the growth type; taking a skill off leaves it as it was.
        if (data.isEquip) Player.pcInfo.growthType = znGrowthType.SkillLevelUp;
        // A skill that the player's data does not hold skips this refresh, but the popup can still
        // be closed below.
        if (Player.GetSkillByKey(data.skillKey) is { } skill) znSkillGrowthResultHandler.UpdateUI(skill);
        if (data.isClosePopup && Ui.CurPopup<znUIMainSkillDescUI>() is { } popup) popup.Close();
    }
}

/// <summary>Lets the captain cast the best skills that he has learnt.</summary>
public sealed class znSkillAutoEquipPacket() : znWebPacket<znSkillAutoEquipPacket.ResponseData>("/SkillAutoEquip", server => server.SkillAutoEquip)
{
    public class ResponseData : znwResponse
    {
        public List<znEquipSkillInfoParam> equipList = [];
    }

    public static void Request() => new znSkillAutoEquipPacket().Send();

    public static void Response(ResponseData data)
    {
        // Neither the request nor the answer names a character, because this works on
        // Player.pcInfo alone.
        znSkillGrowthResultHandler.SetEquipped(Player.pcInfo, data.equipList);
        Player.pcInfo.growthType = znGrowthType.SkillLevelUp;
        znSkillGrowthResultHandler.ShowPage();
    }
}

/// <summary>Takes all skills off.</summary>
public sealed class znSkillEquipClearPacket() : znWebPacket<znSkillEquipClearPacket.ResponseData>("/SkillEquipClear", server => server.SkillEquipClear)
{
    public class ResponseData : znwResponse;

    public static void Request() => new znSkillEquipClearPacket().Send();

    public static void Response(ResponseData data)
    {
        // The answer brings no list, so an empty one is passed: it empties the captain's equipped
        // list, and his skill list is rebuilt from there.
        znSkillGrowthResultHandler.SetEquipped(Player.pcInfo, []);
        WithPanel<znUICharacterPanel>(panel => panel.SetData());
    }
}

/// <summary>Lets a character cast a skill by itself, or only when the player says so.</summary>
public sealed class znSkillAutoPacket() : znWebPacket<znSkillAutoPacket.RequestData, znSkillAutoPacket.ResponseData>("/SkillAuto", server => server.SkillAuto)
{
    public class RequestData : znwRequest
    {
        public int characterKey, skillKey;
        public bool isAuto;
    }

    public class ResponseData : znwResponse
    {
        public int characterKey, skillKey;
        public bool isAuto;
    }

    public static void Request(int characterKey, int skillKey, bool isAuto) =>
        new znSkillAutoPacket().Send(new() { characterKey = characterKey, skillKey = skillKey, isAuto = isAuto });

    public static void Response(ResponseData data)
    {
        // The setting is kept in two places, the player's stored character and the actor that the
        // character manager holds. Both are written, and either may be missing without stopping
        // the other.
        Player.GetCharacterInfo(data.characterKey)?.SetSkillAuto(data.skillKey, data.isAuto);
        // The pattern only rules out null. The second test asks the actor's own conversion to
        // bool, so a reference that is not null can still be turned down.
        if (znCharacterManager.Instance.GetCharacter(data.characterKey) is { } actor && actor) actor.info.SetSkillAuto(data.skillKey, data.isAuto);
    }
}

/// <summary>Raises a skill's level.</summary>
public sealed class znSkillLevelUpPacket() : znWebPacket<znSkillLevelUpPacket.RequestData, znSkillLevelUpPacket.ResponseData>("/SkillLevelUp", server => server.SkillLevelUp)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>
        /// The level is the one reached, not the number of levels gained; SetLevelup stores it as
        /// it is.
        /// </summary>
        public int key, level;
    }

    public static void Request(int skillKey) => new znSkillLevelUpPacket().Send(new() { key = skillKey });

    public static void Response(ResponseData data) => znSkillGrowthResultHandler.SetLevelup(data.key, data.level);
}

/// <summary>Raises a skill's level for free, for developers.</summary>
public sealed class znAdmin_CharacterSkillLevelUpPacket()
    : znWebPacket<znAdmin_CharacterSkillLevelUpPacket.RequestData, znAdmin_CharacterSkillLevelUpPacket.ResponseData>("/Admin_CharacterSkillLevelUp",
        server => server.AdminSkillLevelUp)
{
    public class RequestData : znwRequest
    {
        public int key, addLevel;
    }

    public class ResponseData : znwResponse
    {
        public int key, level;
    }

    public static void Request(int skillKey, int addLevel) => new znAdmin_CharacterSkillLevelUpPacket().Send(new() { key = skillKey, addLevel = addLevel });

    /// <summary>
    /// The addLevel of the request plays no part here. If 5 levels were asked for and the answer
    /// says level 12, then 12 is stored, by the same path as a normal level-up.
    /// </summary>
    public static void Response(ResponseData data) => znSkillGrowthResultHandler.SetLevelup(data.key, data.level);
}

/// <summary>Makes a skill stronger with copies of it.</summary>
public sealed class znSkillReinforcePacket() : znWebPacket<znSkillReinforcePacket.RequestData, znSkillReinforcePacket.ResponseData>("/SkillReinforce",
    server => server.SkillReinforce)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public int key, reinforce;
        /// <summary>
        /// The copies that are left, not those that were spent: SetReinforce writes this over the
        /// stored count.
        /// </summary>
        public float count;
    }

    public static void Request(int skillKey) => new znSkillReinforcePacket().Send(new() { key = skillKey });

    public static void Response(ResponseData data) => znSkillGrowthResultHandler.SetReinforce(data.key, data.reinforce, data.count);
}

/// <summary>Makes skills as strong as their copies allow.</summary>
public sealed class znSkillAutoReinforcePacket()
    : znWebPacket<znSkillAutoReinforcePacket.RequestData, znSkillAutoReinforcePacket.ResponseData>("/SkillAutoReinforce", server => server.SkillAutoReinforce)
{
    public class RequestData : znwRequest
    {
        public List<int> keyList = [];
    }

    /// <summary>A skill as it is now, and how strong it was.</summary>
    public class Reinforced
    {
        public znSkillInfoParam skill = new();
        public int prevReinforce;
    }

    public class ResponseData : znwResponse
    {
        public List<Reinforced> skillList = [];
    }

    public static void Request(List<int> keyList) => new znSkillAutoReinforcePacket().Send(new() { keyList = keyList });

    public static void Response(ResponseData data)
    {
        // Nothing was reinforced, so the player only gets a message. This comes before SetPrev, so
        // no combat power comparison is begun.
        if (data.skillList.Count == 0)
        {
            znGameMessageManager.Instance.SetGameText("GT_Gkill_Reinforce_Skill_Count_Zero");
            return;
        }
        znCombatPowerNotice.SetPrev();
        var results = new List<ReinforcedSkill>();
        foreach (var record in data.skillList)
        {
            if (Player.GetSkillByKey(record.skill.key) is not { } skill)
            {
                Log.Error($"해당 znSkillInfoParam(key {record.skill.key})를 찾을 수 없음");
                return;
            }
            (skill.param.reinforce, skill.param.count) = (record.skill.reinforce, record.skill.count);
            // The buff's level is one above the skill's reinforcement, so 2 gives level 3. The new
            // value has to be stored in the line above before it is read here.
            AddBuff(znAddBuffType.Skill, skill.data.collectBuff, skill.reinforce + 1);
            // The skill is the live object and already carries its new strength, so the old one
            // must come from the answer's prevReinforce.
            results.Add(new(skill, record.prevReinforce));
        }
        Player.pcInfo.growthType = znGrowthType.SkillLevelUp;
        znSoundManager.Instance.Play("GrowthUp");
        // Many skills may have changed, so only the page is refreshed; an open skill popup is not
        // switched to one of them as UpdateUI would do.
        znSkillGrowthResultHandler.ShowPage();
        Ui.CreatePopup("UISkillReinforceReward", results);
        znCombatPowerNotice.Show();
    }
}

/// <summary>Changes the copies that a skill no longer needs into points for the exchange.</summary>
public sealed class znExChangeSkillPacket() : znWebPacket<znExChangeSkillPacket.RequestData, znExChangeSkillPacket.ResponseData>("/ExChangeSkill", server => server.ExChangeSkill)
{
    public class RequestData : znwRequest
    {
        public int skillKey;
    }

    public class ResponseData : znwResponse
    {
        public znSkillInfoParam skillParam = new();
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request(int skillKey) => new znExChangeSkillPacket().Send(new() { skillKey = skillKey });

    /// <summary>
    /// The single record is wrapped in a list so that one exchange and the exchange of all skills
    /// share a handler.
    /// </summary>
    public static void Response(ResponseData data) => znSkillGrowthResultHandler.SetExChanged([data.skillParam], data.pointList);
}

/// <summary>The same for all skills.</summary>
public sealed class znExChangeSkillAllPacket() : znWebPacket<znExChangeSkillAllPacket.ResponseData>("/ExChangeSkillAll", server => server.ExChangeSkillAll)
{
    public class ResponseData : znwResponse
    {
        public List<znSkillInfoParam> skillParamList = [];
        public List<znRewardInfoParam> pointList = [];
    }

    public static void Request() => new znExChangeSkillAllPacket().Send();

    public static void Response(ResponseData data) => znSkillGrowthResultHandler.SetExChanged(data.skillParamList, data.pointList);
}

/// <summary>A skill that has just grown stronger, and how strong it was.</summary>
public sealed record ReinforcedSkill(znSkillInfo Skill, int RankBefore);

/// <summary>What the answers about the captain's skills have in common.</summary>
public static class znSkillGrowthResultHandler
{
    /// <summary>
    /// Serves both the normal and the developers' level-up. An unknown key is logged by GetSkill
    /// and leaves data, screen and combat power notice untouched.
    /// </summary>
    public static void SetLevelup(int key, int level)
    {
        if (GetSkill(key) is not { } skill) return;
        znCombatPowerNotice.SetPrev();
        skill.param.level = level;
        Celebrate(skill);
        UpdateUI(skill);
        znCombatPowerNotice.Show();
    }

    public static void SetReinforce(int key, int reinforce, float count)
    {
        if (GetSkill(key) is not { } skill) return;
        znCombatPowerNotice.SetPrev();
        (skill.param.reinforce, skill.param.count) = (reinforce, count);
        // A collectBuff of 0 or less means that there is no buff to give. Otherwise the buff's
        // level is reinforce + 1, so a skill with reinforce 0 already counts as level 1 and one
        // with reinforce 4 as level 5.
        if (skill.data.collectBuff > 0) Player.addBuffInfo.AddBuff(znAddBuffType.Skill, skill.data.collectBuff, reinforce + 1);
        // Celebrate may set the captain's growth type, so it runs before UpdateUI refreshes the
        // character panel.
        Celebrate(skill);
        UpdateUI(skill);
        znCombatPowerNotice.Show();
    }

    /// <summary>Takes over which skills a character casts.</summary>
    public static void SetEquipped(znCharacterInfo character, List<znEquipSkillInfoParam> equipped)
    {
        // The list is replaced before MakeSkillList runs, because the new list is not handed to
        // that call; the other way round, the skills would be rebuilt while the old equipment was
        // still stored.
        character.param.skillEquipInfoList.ReplaceWith(equipped);
        character.MakeSkillList(null);
    }

    /// <summary>Updates how many copies of skills are left, and shows the points that the exchanged ones gave.</summary>
    public static void SetExChanged(List<znSkillInfoParam> records, List<znRewardInfoParam> points)
    {
        // Only count is taken over; the level and reinforcement in the records are ignored.
        // Records of skills that the player's data does not hold are passed over without a log
        // entry.
        foreach (var record in records)
            if (Player.GetSkillByKey(record.key) is { } skill) skill.param.count = record.count;
        // The list pattern matches exactly one record. One known skill refreshes the page and the
        // open popup; no records, several records or a single unknown skill refresh the page only.
        if (records is [{ key: var key }] && Player.GetSkillByKey(key) is { } only) UpdateUI(only);
        else ShowPage();
        Ui.ShowRewardUI(points);
    }

    /// <summary>Shows a skill anew, wherever it is seen.</summary>
    public static void UpdateUI(znSkillInfo skill)
    {
        ShowPage();
        // The page has been refreshed by now; without an open skill popup there is nothing more to
        // do.
        if (Ui.CurPopup<znUIMainSkillDescUI>() is not { } popup) return;
        // The popup is switched to this skill whichever one it showed before, and SetSubject comes
        // first so that SetData fills in the new subject.
        popup.SetSubject(skill);
        popup.SetData();
        popup.ShowSkillLevelUpEffect();
    }

    /// <summary>
    /// Does nothing unless the character panel is the current one; if it is, the panel is told to
    /// fill in its skill tab.
    /// </summary>
    public static void ShowPage() => Ui.CurPanel<znUICharacterPanel>()?.SetData((int)znCharacterTab.Skill, null);

    /// <summary>Plays an effect on the captain when he has the skill equipped, otherwise only a sound.</summary>
    static void Celebrate(znSkillInfo skill)
    {
        // The two are exclusive: an equipped skill sets the growth type and plays no sound here,
        // while one that is not equipped plays the sound and leaves the growth type alone.
        if (Player.isEquipSkill(skill.key)) Player.pcInfo.growthType = znGrowthType.SkillLevelUp;
        else znSoundManager.Instance.Play("GrowthUp");
    }

    /// <summary>
    /// Logs a missing skill itself, so callers only have to stop on null. SetExChanged looks skills
    /// up directly instead and so stays silent.
    /// </summary>
    static znSkillInfo? GetSkill(int key)
    {
        var skill = Player.GetSkillByKey(key);
        if (skill is null) Log.Error($"해당 znSkillInfoParam(key {key})를 찾을 수 없음");
        return skill;
    }
}
