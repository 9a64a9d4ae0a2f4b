namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Puts a skill into the captain's first free place, or takes it off.</summary>
    public znResultCode SkillEquip(znSkillEquipPacket.RequestData data)
    {
        if (!data.isEquip) db_player.info.skillEquipInfoList.RemoveAll(equipped => equipped.key == data.skillKey);
        else if (db_skill.GetSkillInfoParam(data.skillKey) is not { level: > 0 } skill
            || db_player.info.skillEquipInfoList.Exists(equipped => equipped.key == skill.key) || !Equip(skill))
            return Refuse("server equip skill Type 에러!");
        SaveEquippedSkills();
        return Answer(new znSkillEquipPacket.ResponseData
        {
            characterKey = db_player.info.key, skillKey = data.skillKey, isEquip = data.isEquip, isClosePopup = data.isClosePopup, equipList = db_player.info.skillEquipInfoList,
        });
    }

    /// <summary>Takes all skills off.</summary>
    public znResultCode SkillEquipClear()
    {
        db_player.info.skillEquipInfoList.Clear();
        SaveEquippedSkills();
        return Answer(new znSkillEquipClearPacket.ResponseData());
    }

    /// <summary>Lets the captain cast the best skills that he has learnt.</summary>
    public znResultCode SkillAutoEquip()
    {
        db_player.info.skillEquipInfoList.Clear();
        foreach (var skill in db_skill.GetHighstSkillInfoList(znDB_Skill.MaxEquipped)) Equip(skill);
        SaveEquippedSkills();
        return Answer(new znSkillAutoEquipPacket.ResponseData { equipList = db_player.info.skillEquipInfoList });
    }

    /// <summary>Lets a character cast a skill by itself, or only when the player says so.</summary>
    public znResultCode SkillAuto(znSkillAutoPacket.RequestData data)
    {
        if (GetLeaderInfo(data.characterKey) is not { } character || character.skillEquipInfoList.Find(equipped => equipped.key == data.skillKey) is not { } skill)
            return Refuse("Not Found CharacterInfoParam");
        skill.isAuto = data.isAuto;
        SaveLeaderInfo(character);
        return Answer(new znSkillAutoPacket.ResponseData { characterKey = character.key, skillKey = skill.key, isAuto = skill.isAuto });
    }

    /// <summary>Raises a skill by a level for skill points.</summary>
    public znResultCode SkillLevelUp(znSkillLevelUpPacket.RequestData data)
    {
        if (db_skill.GetSkillInfoParam(data.key) is not { level: > 0 } skill || skill.level >= otherData.playerSkillMaxLevel) return Refuse("db SkillLevelUp 에러!");
        if (!ConsumeGoods(znE_GOODS_TYPE.SkillPoint, znGrowthFormula.GetSkillLevelUpGoods(skill.key, skill.level, 1), znLogReason.D_SkillLevelup))
            return Refuse("db SkillLevelUp goods 에러!");
        RaiseSkill(skill, 1);
        znAnalyticsManager.Instance.EventDataHeroSkillLevelUp(skill.level - 1, skill.level, skill.key);
        return Answer(new znSkillLevelUpPacket.ResponseData { key = skill.key, level = skill.level });
    }

    /// <summary>Makes a skill stronger with copies of it.</summary>
    public znResultCode SkillReinforce(znSkillReinforcePacket.RequestData data)
    {
        if (db_skill.GetSkillInfoParam(data.key) is not { } skill || ReinforcePrice(skill, 1) is not { Steps: 1 } price) return Refuse("db SkillLevelUp goods 에러!");
        Reinforce(skill, price);
        CountReinforced(1);
        znAnalyticsManager.Instance.EventDatasHeroSkillUp(skill.reinforce - 1, skill.reinforce, skill.key);
        return Answer(new znSkillReinforcePacket.ResponseData { key = skill.key, reinforce = skill.reinforce, count = skill.count });
    }

    /// <summary>Makes skills as strong as their copies reach. When one of them has not enough for a step, none is changed.</summary>
    public znResultCode SkillAutoReinforce(znSkillAutoReinforcePacket.RequestData data)
    {
        var raises = data.keyList.Distinct().Select(key => db_skill.GetSkillInfoParam(key))
            .Select(skill => (Skill: skill, Price: skill is null ? default : ReinforcePrice(skill, int.MaxValue))).ToList();
        if (raises.Exists(raise => raise.Price.Steps == 0)) return Refuse("db Skill AutoReinforce Key 에러!");
        var answer = new znSkillAutoReinforcePacket.ResponseData();
        foreach (var (skill, price) in raises)
        {
            answer.skillList.Add(new() { skill = skill!, prevReinforce = skill!.reinforce });
            Reinforce(skill, price);
        }
        if (raises.Count > 0) CountReinforced(raises.Sum(raise => raise.Price.Steps));
        return Answer(answer);
    }

    /// <summary>Changes the copies that a skill needs no more into points for the exchange.</summary>
    public znResultCode ExChangeSkill(znExChangeSkillPacket.RequestData data)
    {
        if (db_skill.GetSkillInfoParam(data.skillKey) is not { } skill) return Refuse($"There is no skill {data.skillKey} to exchange");
        return Answer(new znExChangeSkillPacket.ResponseData { skillParam = skill, pointList = GiveExChangePoints(TakeCopies(skill)) });
    }

    /// <summary>The same for all skills.</summary>
    public znResultCode ExChangeSkillAll()
    {
        var finished = db_skill.skillInfoList.Where(skill => skill.reinforce >= otherData.playerSkillMaxReinforce && skill.count > 0).ToList();
        return Answer(new znExChangeSkillAllPacket.ResponseData { skillParamList = finished, pointList = GiveExChangePoints(finished.Sum(TakeCopies)) });
    }

    /// <summary>Gives a skill the first free place; false when there is none, or the skill needs none.</summary>
    bool Equip(znSkillInfoParam skill)
    {
        var equipped = db_player.info.skillEquipInfoList;
        var free = Enumerable.Range(0, znDB_Skill.MaxEquipped).Except(equipped.Select(other => other.slotIndex)).ToList();
        if (free.Count == 0 || Find<znDataInfoSkill>(skill.key)?.IsActive() != true) return false;
        equipped.Add(new() { key = skill.key, slotIndex = free[0] });
        return true;
    }

    void SaveEquippedSkills()
    {
        db_player.SaveInfo();
        UpdateQuest(znE_QUEST_TYPE.Character, "TotalEquipSkillCount", "", 0);
    }

    void RaiseSkill(znSkillInfoParam skill, int levels)
    {
        skill.level += levels;
        db_skill.Save(skill);
        UpdateQuest(znE_QUEST_TYPE.Character, "SkillLevel", "", levels);
        UpdateQuest(znE_QUEST_TYPE.Character, "TotalSkillLevel", "", 0);
    }

    /// <summary>How many steps the copies of a skill pay, and how many copies these take.</summary>
    static (int Steps, float Copies) ReinforcePrice(znSkillInfoParam skill, int mostSteps)
    {
        if (skill.level < 1 || Find<znDataInfoSkill>(skill.key) is not { } row) return default;
        var (steps, copies) = (0, 0f);
        for (var most = Math.Min(mostSteps, otherData.playerSkillMaxReinforce - skill.reinforce); steps < most; steps++)
        {
            var cost = otherDataList.GetSkillReinforceCost(skill.reinforce + steps, row.grade);
            if (cost > skill.count - copies) break;
            copies += cost;
        }
        return (steps, copies);
    }

    void Reinforce(znSkillInfoParam skill, (int Steps, float Copies) price)
    {
        skill.count -= price.Copies;
        skill.reinforce += price.Steps;
        db_skill.Save(skill);
    }

    void CountReinforced(int steps)
    {
        UpdateQuest(znE_QUEST_TYPE.Character, "SkillReinforce", "", steps);
        UpdateQuest(znE_QUEST_TYPE.Character, "TotalSkillReinforce", "", 0);
    }

    /// <summary>Takes all copies of a finished skill, and answers with what they are worth.</summary>
    float TakeCopies(znSkillInfoParam skill)
    {
        if (skill.reinforce < otherData.playerSkillMaxReinforce
            || znExChangeValue.GetPoints<znDataInfoExChangeHeroSkillValue>(Find<znDataInfoSkill>(skill.key)?.grade) is not { } value) return 0;
        var points = skill.count * value;
        skill.count = 0;
        db_skill.Save(skill);
        return points;
    }
}
