namespace Wardens.Game;

/// <summary>A stat with its value, and what it will be after the next step.</summary>
public sealed class znUIStatItem : Component
{
    [Child] Image? Icon;
    [Child] Text? StatName;
    [Child] Text CurValue;
    [Child] Text? NextValue;
    [Child] Node? bg;

    public void SetData(znE_STAT stat, string current, string? next, bool showBG)
    {
        if (Icon) znAddressables.LoadTexture($"icons[{IconOf(stat)}]", Icon);
        if (StatName) StatName.Value = znGameUtil.GetStatString(stat);
        SetData(current, next);
        if (next is { Length: > 0 } && NextValue) MakeRoom(CurValue.Node.Rect!, NextValue);
        if (bg) bg.Active = showBG;
    }

    /// <summary>Shows a text that already names its stat.</summary>
    public void SetData(string current, string? next = null)
    {
        CurValue.Value = current;
        if (NextValue) NextValue.Value = next is { Length: > 0 } ? $"→ {next}" : "";
    }

    /// <summary>Moves the current value to the left when the next one is too long. Otherwise the values of all rows stay aligned.</summary>
    static void MakeRoom(Rect value, Text next) =>
        value.Place = value.Place with { X = Math.Min(value.Place.X, next.Node.Rect!.Place.X - next.Measure(0).X - 12) };

    static string IconOf(znE_STAT stat) => stat switch
    {
        znE_STAT.Attack or znE_STAT.AtkIncRate => "attack",
        znE_STAT.AtkSpeed => "haste",
        znE_STAT.Critical => "critical",
        znE_STAT.CriticalDamage => "critical-damage",
        znE_STAT.BossDamage => "boss",
        znE_STAT.Bastion => "bastion",
        znE_STAT.SkillCooltime or znE_STAT.SkillPreDelay => "cooldown",
        znE_STAT.HP => "health",
        znE_STAT.HPRecovery => "recovery",
        znE_STAT.DamageReduction => "defence",
        znE_STAT.MoveSpeed => "speed",
        _ => "power",
    };
}

/// <summary>The stats of a character, one below the other.</summary>
public sealed class znUIStatListView : znUIListView<znUIStatItem>
{
    sealed record Row(znE_STAT Type, string Current, string? Next, bool IsShaded);

    /// <summary>Shows the stats that a character has.</summary>
    public void SetData(znCharacterInfo info)
    {
        info.GetTotalStatResult(out var now, 0, 0);
        SetData(now, _ => null);
    }

    /// <summary>Shows the stats that a character has, now and after one more level where there is one.</summary>
    public void SetDataNextValue(znCharacterInfo info)
    {
        var highest = info.data.characterType == znCharacterType.Player ? otherData.playerMaxLevel : otherData.leaderMaxLevel;
        if (info.level >= highest)
        {
            SetData(info);
            return;
        }
        info.GetTotalStatResult(out var now, 0, 0);
        info.GetTotalStatResult(out var then, 0, 1);
        SetData(now, type => ValueOf(then, type));
    }

    /// <summary>Shows the stats that a character has, and after one more grade-up where there is one.</summary>
    /// <param name="addReinforce">0 to show what the next grade-up brings, -1 for what the last one has brought.</param>
    public void SetDataNextGrade(znCharacterInfo info, int addReinforce)
    {
        info.GetTotalStatResult(out var now, addReinforce, 0);
        info.GetTotalStatResult(out var then, addReinforce + 1, 0);
        var isHighest = info.reinforce + addReinforce >= otherData.leaderMaxReinforce;
        SetData(now, type => isHighest ? null : ValueOf(then, type));
    }

    /// <summary>Shows what a piece of equipment gives, and what the next level adds.</summary>
    public void SetData(znEquipInfo equipment, bool isMax)
    {
        var stats = new List<Row>();
        for (var type = znE_STAT.Attack; type < znE_STAT.Count; type++)
            if (equipment.GetStatString(type, 0, isShowName: false) is { } current)
                stats.Add(new(type, current, isMax ? null : equipment.GetStatString(type, 1, isShowName: false), stats.Count % 2 == 0));
        Fill(stats);
    }

    static string? ValueOf(znCharacterInfo info, znE_STAT type) => info.GetStatString(type, isShowName: false, isCheckValue: true, isCheckLevelup: false);

    void SetData(znCharacterInfo now, Func<znE_STAT, string?> next)
    {
        var stats = new List<Row>();
        for (var type = znE_STAT.Attack; type < znE_STAT.Count; type++)
        {
            var (current, then) = (ValueOf(now, type), next(type));
            if ((current ?? then) is not null) stats.Add(new(type, current ?? "", then, stats.Count % 2 == 0));
        }
        Fill(stats);
    }

    /// <summary>Leaves out the next value where it equals the current one.</summary>
    void Fill(List<Row> stats) => Fill(stats, (item, row) => item.SetData(row.Type, row.Current, row.Next == row.Current ? null : row.Next, row.IsShaded));
}
