namespace Wardens.Game;

/// <summary>A skill with the player's record of it.</summary>
public sealed class znSkillInfo
{
    public znDataInfoSkill data { get; private set; } = null!;
    public znSkillInfoParam param { get; private set; } = new();

    public int key => data._key;
    public int level => param.level;
    public int reinforce => param.reinforce;
    public float count => param.count;
    public bool isActive => data.IsActive();
    public bool isMaxReinforce => param.reinforce >= otherData.playerSkillMaxReinforce;

    /// <summary>Makes a skill without a saved record; none when there is no such skill.</summary>
    public static znSkillInfo? Create(int key, int level)
    {
        var info = new znSkillInfo();
        return info.SetData(new znSkillInfoParam { key = key, level = level }) ? info : null;
    }

    /// <summary>Takes a record with its row; false when there is no such row.</summary>
    public bool SetData(znSkillInfoParam param)
    {
        if (Need<znDataInfoSkill>(param.key) is not { } row) return false;
        (data, this.param) = (row, param);
        return true;
    }
}

/// <summary>One of the skills that a character fights with.</summary>
public sealed class znSkillSlot
{
    public znSkillInfo info { get; private set; } = null!;

    /// <summary>The number by which the skill is started.</summary>
    public int index { get; private set; }

    /// <summary>The character has not learnt it yet.</summary>
    public bool isLock { get; private set; }

    /// <summary>The button that shows it in battle; -1 for none.</summary>
    public int uiSlotIndex { get; set; } = -1;

    /// <summary>Automatic battle may use it.</summary>
    public bool isAuto { get; private set; } = true;

    public znDataInfoSkill data => info.data;
    public int level => info.param.totalLevel;
    public bool isActive => data.IsActive();

    public static znSkillSlot Create(znSkillInfo info, int index, bool isLock) => new() { info = info, index = index, isLock = isLock };

    public void SetAuto(bool isAuto) => this.isAuto = isAuto;
}
