namespace Wardens.Game;

/// <summary>How a character grew last.</summary>
public enum znGrowthType { None, LevelUp, Reinforce, StatUp, ItemLevelUp, SkillLevelUp }

/// <summary>A character as the game works with it: one that the player owns, one that fights, or a copy that shows how it would grow.</summary>
public sealed partial class znCharacterInfo
{
    /// <summary>How many frames a computed combat power stays valid.</summary>
    const int CombatFrames = 3;

    float _combat;
    long _combatUntil;

    public znGrowthType growthType;

    /// <summary>Nothing uses this yet.</summary>
    public bool ignoreDamage;

    public znDataInfoCharacter data { get; private set; } = null!;

    /// <summary>The character's own copy of its record.</summary>
    public znCharacterInfoParam param { get; private set; } = new();
    public znCharacterStat stat { get; } = new();
    public znAttributeType attribute { get; private set; }

    /// <summary>Tells characters of one kind apart; 0 when none was given.</summary>
    public ulong uid { get; private set; }
    public List<znSkillSlot> skillInfoList { get; } = [];

    /// <summary>The actor that plays the character in battle.</summary>
    public IBattleActor? owner
    {
        // Actors are objects of the scene, and a destroyed one counts as none.
        get => field is Entity actor && !actor ? null : field;
        private set;
    }

    /// <summary>The key of the row; 0 before there is one.</summary>
    public int key => data is null ? 0 : data._key;
    public int level => param.level;
    public int reinforce => param.reinforce;
    public int grade => data.grade;
    public int starGrade => data.starGrade;

    /// <summary>How many are held beside those in battle.</summary>
    public int count { get => param.count - param.battleCount; set => param.count = value; }

    /// <summary>The player owns it.</summary>
    public bool isActive => param.level > 0;
    public List<znEquipItemInfoParam> itemEquipInfo => param.itemEquipInfo;
    public znEquipRuneInfoParam? runeEquipInfo => param.runeEquipInfo;
    public znPotentialInfoParam potentialInfo => param.potentialInfo;

    /// <summary>The combat power must be computed anew.</summary>
    public bool updateCombat { get => App.Current.Clock.Frame >= _combatUntil; set => _combatUntil = value ? 0 : App.Current.Clock.Frame + CombatFrames; }

    public float combat => GetCombat();

    /// <summary>The character as it would be with more grade-ups and levels.</summary>
    public static znCharacterInfo Copy(znCharacterInfo source, int addReinforce, int addLevel)
    {
        var record = znDeepCopy.Copy(source.param);
        record.reinforce += addReinforce;
        record.level += addLevel;
        return Create(record, record.uid, 0);
    }

    /// <summary>The same character with an id and a strength of its own.</summary>
    public static znCharacterInfo Copy(znCharacterInfo source, ulong uid, float statRatio) => Create(source.param, uid, statRatio);

    public void SetData(znCharacterInfoParam record, ulong uid, znAttributeType attribute, znDataInfoSpawnData? spawn) =>
        SetData(record, 0, uid, attribute, spawn);

    /// <summary>Takes a copy of a record. The attribute Count stands for that of the row; id 0 leaves the id as it is.</summary>
    public void SetData(znCharacterInfoParam record, float statRatio, ulong uid, znAttributeType attribute, znDataInfoSpawnData? spawn)
    {
        data = Need<znDataInfoCharacter>(record.key)!;
        param = znDeepCopy.Copy(record);
        if (uid != 0) this.uid = uid;
        stat.SetData(param, Player.statLevel, statRatio);
        stat.CB_GetItemInfoParam = Player.GetItemParamByKey;
        stat.CB_GetRuneInfoParam = Player.GetRuneParam;
        ComputeStat();
        MakeSkillList(spawn);
        this.attribute = attribute == znAttributeType.Count ? data.attribute : attribute;
    }

    public void SetLevel(int level)
    {
        param.level = level;
        ComputeStat();
    }

    public void SetReinforce(int reinforce)
    {
        param.reinforce = reinforce;
        ComputeStat();
    }

    /// <summary>Computes the stats from the record and heals the character.</summary>
    public void ComputeStat()
    {
        stat.ComputeStat();
        updateCombat = true;
        UpdateHP();
    }

    public void SetEquipItems(IEnumerable<znEquipItemInfoParam>? items)
    {
        param.itemEquipInfo = [.. items ?? []];
        ComputeStat();
    }

    public void SetEquipRunes(znEquipRuneInfoParam? rune)
    {
        param.runeEquipInfo = rune;
        ComputeStat();
    }

    public void SetEquipSpecialWeapon(znEquipItemInfoParam? weapon, bool isEquip)
    {
        if (isEquip && weapon is null)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_UI_PARAM, "전달 인자 비정상!");
            return;
        }
        param.specialWeaponInfo = isEquip ? new() { key = weapon!.key, itemType = weapon.itemType } : new() { itemType = (int)znE_ITEM_TYPE.SpecialWeapon };
        ComputeStat();
    }

    public znPotentialPresetInfoParam? GetPotentialPresetInfo(int index) => param.potentialInfo.presetInfo.ElementAtOrDefault(index);

    public void SetPotentialPreset(int index)
    {
        param.potentialInfo.preset = index;
        ComputeStat();
    }

    public void SetPotential(int index, znPotentialPresetInfoParam preset)
    {
        if (GetPotentialPresetInfo(index) is null) return;
        param.potentialInfo.presetInfo[index] = znDeepCopy.Copy(preset);
        ComputeStat();
    }

    public void ChangeAttribute(znAttributeType attribute) => this.attribute = attribute;

    public void SetOwner(IBattleActor? actor)
    {
        owner = actor;
        buffList.Clear();
        cancelBuffList.Clear();
    }

    /// <summary>Builds the skills: those of the row, then the captain's passive and equipped ones, or that of a warden's special weapon.</summary>
    public void MakeSkillList(znDataInfoSpawnData? spawn)
    {
        skillInfoList.Clear();
        var isLeader = data.characterType == znCharacterType.WardenLeader;
        var level = isLeader ? param.reinforce + 1 : spawn is { skillLevel: > 0 } ? spawn.skillLevel : param.level;
        var count = spawn is { skillCount: > 0 } ? spawn.skillCount : data.skillKeyList.Count;
        foreach (var skill in data.skillKeyList.Take(count))
        {
            var isLock = isLeader && !IsLeaderSkillOpen(skillInfoList.Count + 1);
            AddSkill(znSkillInfo.Create(skill, isLock ? 1 : level), isLock, param.skillEquipInfoList.Find(equipped => equipped.key == skill)?.isAuto);
        }
        if (data.characterType == znCharacterType.Player)
        {
            // Passive skills take no slot. They come first, so that their numbers do not depend on what is equipped.
            foreach (var skill in Player.skillInfoList)
                if (skill is { level: > 0, isActive: false }) AddSkill(skill, false, null);
            foreach (var equipped in param.skillEquipInfoList)
                AddSkill(Player.GetSkillByKey(equipped.key), false, equipped.isAuto, equipped.slotIndex);
        }
        if (isLeader && param.specialWeaponInfo.key is not 0 and var weapon
            && Need<znDataInfoSpecialWeapon>(weapon) is { skillKey: > 0 } row
            && row.ownerKey == key)
            AddSkill(znSkillInfo.Create(row.skillKey, Player.GetSpecialWeaponInfo(weapon)?.level ?? 0), false, null);
    }

    public void SetSkillInfoLevel(int skillKey, int level)
    {
        if (GetSlot(skillKey) is { } slot) slot.info.param.level = level;
        else Log.Error($"equip Skill 비정상 {skillKey}");
    }

    /// <summary>Lets automatic battle use an equipped skill, or not.</summary>
    public void SetSkillAuto(int skillKey, bool isAuto)
    {
        if (param.skillEquipInfoList.Find(equipped => equipped.key == skillKey) is not { } record) return;
        record.isAuto = isAuto;
        GetSlot(skillKey)?.SetAuto(isAuto);
    }

    public bool IsActiveSkill() => skillInfoList.Exists(slot => slot.isActive);

    /// <summary>Adds the number of active and of passive skills.</summary>
    public void GetSkillCount(ref int activeCount, ref int passiveCount)
    {
        foreach (var slot in skillInfoList)
            if (slot.isActive) activeCount++;
            else passiveCount++;
    }

    public float GetCombat() => GetCombat(out _, 0, false);

    /// <summary>The combat power with more grade-ups, computed anew.</summary>
    public float GetCombat(int addReinforce) => GetCombat(out _, addReinforce, true);

    /// <summary>The combat power with what the account and passive skills add. Where it had to be computed, also the character that it was
    /// computed from.</summary>
    public float GetCombat(out znCharacterInfo? preview, int addReinforce, bool isForce)
    {
        preview = null;
        if (addReinforce == 0 && !isForce && !updateCombat) return _combat;
        GetTotalStatResult(out preview, addReinforce, 0);
        var power = znGrowthFormula.GetCombat(preview.stat);
        if (addReinforce != 0) return power;
        updateCombat = false;
        return _combat = power;
    }

    /// <summary>The combat power that the character would have if it wore something else.</summary>
    public float GetCombatWith(Action<znCharacterInfo> wear) => Copy(this, 0, 0).WearAndGetCombat(wear);

    /// <summary>Puts something on this character, which keeps it on, and returns its combat power. Use it on a copy; one is enough to try many things.</summary>
    public float WearAndGetCombat(Action<znCharacterInfo> wear)
    {
        wear(this);
        znGameUtil.ComputeCharacterStat(this);
        return znGrowthFormula.GetCombat(stat);
    }

    /// <summary>A copy with more grade-ups and levels, and with what the account and passive skills add.</summary>
    public void GetTotalStatResult(out znCharacterInfo preview, int addReinforce, int addLevel)
    {
        preview = Copy(this, addReinforce, addLevel);
        znGameUtil.ComputeCharacterStat(preview);
    }

    /// <summary>The combat power together with those who follow.</summary>
    public float GetDeckCombat() => znGameUtil.GetLeaderCombat(key, 0);

    static znCharacterInfo Create(znCharacterInfoParam record, ulong uid, float statRatio)
    {
        var made = new znCharacterInfo();
        made.SetData(record, statRatio, uid, znAttributeType.Count, null);
        return made;
    }

    bool IsLeaderSkillOpen(int index)
    {
        otherDataList.GetLeaderSKillOpenLevelAndReinforce(index, out var openLevel, out var openReinforce);
        return openLevel >= 0 && openReinforce >= 0 && param.level >= openLevel && param.reinforce >= openReinforce;
    }

    /// <summary>Gives the skill the next number, so that each number starts one skill.</summary>
    void AddSkill(znSkillInfo? info, bool isLock, bool? isAuto, int uiSlot = -1)
    {
        if (info is null) return;
        var slot = znSkillSlot.Create(info, skillInfoList.Count + 1, isLock);
        slot.uiSlotIndex = uiSlot;
        if (isAuto is { } auto) slot.SetAuto(auto);
        skillInfoList.Add(slot);
    }

    znSkillSlot? GetSlot(int skillKey) => skillInfoList.Find(slot => slot.data._key == skillKey);
}
