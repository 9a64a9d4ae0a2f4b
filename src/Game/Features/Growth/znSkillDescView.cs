namespace Wardens.Game;

/// <summary>What a skill does, in words and in figures.</summary>
public sealed class znSkillDescView : Component
{
    [Child] Text Desc;
    [Child] Text? SkillType, CoolTime;
    [Child] znUIListView<SkillEffectItem> StatListView;

    /// <param name="level">The level at which it works; one that is not learnt is shown as it begins.</param>
    /// <param name="showNext">There is a next step, which is shown beside.</param>
    public void SetData(znDataInfoSkill skill, int level, bool showNext)
    {
        Desc.Value = skill.GetDesc();
        if (SkillType) SkillType.Key = skill.IsActive() ? "GT_Active" : "GT_Passive";
        if (CoolTime) CoolTime.Value = skill.IsActive() ? znGameText.GetCoolTimeString(skill.coolTime) : "";
        level = Math.Max(level, 1);
        var now = skill.GetValueStrings(level, isOnlyValue: false, []);
        var (value, then) = (skill.GetValueStrings(level, isOnlyValue: true, []), skill.GetValueStrings(level + 1, isOnlyValue: true, []));
        StatListView.Fill(now.Select((text, i) => (text, Next(i))).ToList(), (item, line) => item.SetData(line.text, line.Item2));

        // Effects that the next level does not change are shown without an arrow.
        string Next(int i) => showNext && then.ElementAtOrDefault(i) is { Length: > 0 } next && next != value.ElementAtOrDefault(i) ? $"→ {next}" : "";
    }

    public void Clear()
    {
        Desc.Value = "";
        StatListView.Fill<string>([], (_, _) => { });
    }
}

/// <summary>One effect of a skill.</summary>
public sealed class SkillEffectItem : Component
{
    [Child] Text Value, Next;

    public void SetData(string text, string next) => (Value.Value, Next.Value) = (text, next);
}
