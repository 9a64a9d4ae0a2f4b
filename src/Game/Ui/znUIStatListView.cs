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
        CurValue.Value = current;
        if (NextValue) NextValue.Value = next is { Length: > 0 } ? $"→ {next}" : "";
        if (bg) bg.Active = showBG;
    }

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
    public void SetData(znCharacterInfo info) => SetData(info, null);

    /// <summary>Shows the stats that a character has, now and after one more level.</summary>
    public void SetDataNextValue(znCharacterInfo info)
    {
        info.GetTotalStatResult(out var then, 0, 1);
        SetData(info, then);
    }

    void SetData(znCharacterInfo info, znCharacterInfo? then)
    {
        info.GetTotalStatResult(out var now, 0, 0);
        var stats = new List<Row>();
        for (var type = znE_STAT.Attack; type < znE_STAT.Count; type++)
            if (now.GetStatString(type, isShowName: false, isCheckValue: true, isCheckLevelup: false) is { } current)
                stats.Add(new(type, current, then?.GetStatString(type, isShowName: false, isCheckValue: true, isCheckLevelup: true), stats.Count % 2 == 0));
        Fill(stats, (item, row) => item.SetData(row.Type, row.Current, row.Next, row.IsShaded));
    }
}
