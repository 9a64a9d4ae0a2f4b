/*
 * Checks the descriptions that skills, buffs and buff conditions put together from text keys and
 * row values. The first test runs over the game's real tables and texts in two languages; the
 * others load a few rows and compare exact lines. GetDesc and GetValueText append to lists that
 * the caller passes in, and the tests rely on this to gather several rows in order. Where no texts
 * are set, the chosen key itself appears, which shows which form of a text was picked.
 */
namespace Wardens.Game.Tests;

public sealed class SkillTextTests : GameDataTest
{
    [Theory]
    [InlineData("ENG")]
    [InlineData("TWN")]
    public void Every_skill_and_blessing_has_a_complete_description(string language)
    {
        // A set, so a fault that many skills share is listed once.
        var faults = new HashSet<string>();
        void Hear(LogLine line)
        {
            if (line.Level != LogLevel.Info) faults.Add(line.Text);
        }
        znGameText.LoadTextJson(File.ReadAllText(Path.Combine(TestGame.Content, "texts", $"GameText_{language}.json")), znTextKind.Data);
        Assert.True(GameData.Manager.LoadData(GameDataBuilder.Build(Path.Combine(TestGame.Content, "tables"))));
        var lines = new List<string>();
        // Listening starts after loading, so only lines written while descriptions are made count
        // as faults.
        Log.Written += Hear;
        foreach (var skill in GameData.Manager.GetDatas(znDataInfoType.Skill).Values.Cast<znDataInfoSkill>())
        {
            skill.GetValueStrings(2, false, lines);
            skill.GetValueStrings(2, true, lines);
        }
        foreach (var buff in GameData.Manager.GetDatas(znDataInfoType.AddBuff).Values.Cast<znDataInfoAddBuff>()) buff.buffText?.GetText(2, lines);
        // Log.Written is reached through the type and outlives this test, so the handler is
        // removed before the asserts can throw.
        Log.Written -= Hear;
        Assert.Equal([], faults);
        // A brace that is left over means that a placeholder was not filled in.
        Assert.DoesNotContain(lines, line => line.Contains('{'));
    }

    // Without texts the keys are shown. How values are filled in is tested below.
    [Theory]
    [InlineData("Damage", "Data", "100", "", 0, "GT_Buff_Damage_Damage", "100")]
    [InlineData("Damage", "TargetStat", "-0.5", "", 0, "GT_Buff_Damage_Heal_Target", "50%")]
    [InlineData("Dot", "AttackerStat", "0.5", "2", 5, "GT_Buff_Dot_Damage_Time_Self", "50%")]
    [InlineData("Shield", "Data", "1234", "", 5, "GT_Buff_Shield_Time", "1,234")]
    [InlineData("Dispel", "Data", "1", "", 0, "GT_Buff_Dispel_Debuff", "")]
    [InlineData("Dispel", "Data", "0.5", "", 0, "GT_Buff_Dispel_Debuff_Rate", "")]
    [InlineData("Registance", "Data", "Stun", "0.5", 5, "GT_Buff_Registance_Time_Rate", "")]
    [InlineData("Push", "Data", "-4", "", 0, "GT_Buff_Push_Pull", "")]
    [InlineData("DamageRange", "Data", "0.2", "Summon,7", 0, "GT_Buff_DamageRange_Summon", "20%")]
    [InlineData("AttackCount", "AttackerStat", "1.5", "3", 5, "GT_Buff_AttackCount_Self", "150%")]
    public void Each_type_of_buff_is_described_by_its_own_text(string type, string data, string param1, string param3, double time, string key, string value)
    {
        // The key grows with the row: a negative Damage becomes Heal and a negative Push becomes
        // Pull, TargetStat adds Target and AttackerStat adds Self. Time 5 adds Time for Dot,
        // Shield and Registance, but not for AttackCount. A Dispel of 0.5 adds Rate, while one of
        // 1 does not.
        new GameData().With(znDataInfoType.Buff, new
        {
            Key = 1, Name = "Buff", BuffType = type, ApplyType = "Buff", DataType = data, ValueType = data == "Data" ? "Const" : "Percent", ApplyStat = "Attack",
            Param1 = param1, Param3 = param3, Time = time,
        }).Load();
        var (lines, values) = (new List<string>(), new List<string>());
        Row<znDataInfoBuff>(1).GetDesc(1, lines);
        Row<znDataInfoBuff>(1).GetValueText(1, values);
        Assert.Equal([key], lines);
        // The sign is dropped, so -0.5 is shown as 50%. DamageRange is shown in percent although
        // its ValueType is Const. A buff without a value still adds an empty entry, without colour
        // tags.
        Assert.Equal([value.Length == 0 ? "" : $"<color=#00FF00>{value}</color>"], values);
    }

    [Theory]
    [InlineData("DamageBuffCount", "Debuff", "10", "50", "GT_Buff_Condition_DamageBuffCount_Inc_BuffName_Rate")]
    [InlineData("DamageBuffCount", "Dot", "-10", "100", "GT_Buff_Condition_DamageBuffCount_Dec_BuffName")]
    [InlineData("DamageCharacterCount", "Ally", "Archer", "20", "GT_Buff_Condition_DamageCharacterCount_Inc_Ally_Type")]
    [InlineData("DamageRatio", "", "5", "20", "GT_Buff_Condition_DamageRatio_Inc")]
    [InlineData("ApplyBuff", "Self", "2", "100", "GT_Buff_Condition_ApplyBuff_BuffName_Rate,GT_Buff_Aggro")]
    [InlineData("ApplyBuff", "Self", "", "50", "GT_Buff_Condition_ApplyBuff,GT_Buff_Aggro")]
    public void A_buff_condition_is_described_by_its_trigger_and_its_effect(string type, string param1, string param2, string param3, string keys)
    {
        // Param2 decides between Inc (10) and Dec (-10), and for DamageBuffCount the ending Rate
        // appears with 50 but not with 100. ApplyBuff is different: there Param2 adds BuffName and
        // Rate together, even at 100, and an empty Param2 leaves out both.
        new GameData().With(znDataInfoType.BuffCondition, new
        {
            Key = 1, ConditionType = type, FromTarget = "All", CheckType = "OnDamage", Param1 = param1,
            Param2 = param2, Param3 = param3, Param4 = type == "ApplyBuff" ? "2" : "",
        })
            .With(znDataInfoType.Buff, new { Key = 2, Name = "Taunt", BuffType = "Aggro", ApplyType = "Debuff", DataType = "Data", ValueType = "Const" }).Load();
        var lines = new List<string>();
        Row<znDataInfoBuffCondition>(1).GetDesc(1, lines);
        Assert.Equal(keys.Split(','), lines);
    }

    [Fact]
    public void Descriptions_of_delayed_effects_say_when_they_happen()
    {
        // The two DeadBuff texts number their places differently: {0} is the inner effect in the
        // plain form, but the seconds in the timed form, where the effect moves to {1}.
        Texts(("GT_Buff_Damage_Damage", "Deals {0}"), ("GT_Buff_DeadBuff_Debuff", "{0} when it falls"), ("GT_Buff_DeadBuff_Debuff_Time", "{1} if it falls within {0} s"),
            ("GT_Buff_Attribute", "Marked"), ("GT_Buff_Condition_DamageCount", "With each of {0} hits:"));
        // Buffs 2 and 3 point to buff 1 through Param2. Time 8 selects the timed text and -1 the
        // plain one.
        new GameData().With(znDataInfoType.Buff, Buff(1, "Damage", "100")).With(znDataInfoType.Buff, Buff(2, "DeadBuff", "", "1", time: 8))
            .With(znDataInfoType.Buff, Buff(3, "DeadBuff", "", "1", time: -1)).With(znDataInfoType.Buff, Buff(4, "Attribute", "Water", condition: 5))
            .With(znDataInfoType.BuffCondition, new { Key = 5, ConditionType = "DamageCount", FromTarget = "All", CheckType = "OnDamage", Param1 = "Self", Param2 = "1", Param3 = "3" }).Load();
        var (lines, values) = (new List<string>(), new List<string>());
        // Both lists go on growing over the three buffs. Buff 4 adds three entries: its own text,
        // the line of condition 5, and buff 1, which that condition names in its Param2.
        foreach (var key in (int[])[2, 3, 4])
        {
            Row<znDataInfoBuff>(key).GetDesc(1, lines);
            Row<znDataInfoBuff>(key).GetValueText(1, values);
        }
        Assert.Equal(["Deals 100 if it falls within 8 s", "Deals 100 when it falls", "Marked", "With each of 3 hits:", "Deals 100"], lines.Select(Plain));
        // Lines without a value have an empty entry here, so both lists keep the same length and
        // order.
        Assert.Equal(["100", "100", "", "", "100"], values.Select(Plain));

        static object Buff(int key, string type, string param1, string param2 = "", int condition = 0, int time = 0) => new
        {
            Key = key, Name = "Buff", BuffType = type, ApplyType = "Debuff", DataType = "Data", ValueType = "Const", Param1 = param1, Param2 = param2, ConditionKey = condition, Time = time,
        };
    }

    [Fact]
    public void Buff_texts_have_numbered_placeholders_and_summon_texts_named_ones()
    {
        // The numbered places are time, Param3, the name of the stat and the value. In the summon
        // text the slash starts a new line.
        Texts(("GT_Buff_Dot_Damage_Time_Self", "{0}|{1}|{2}|{3}"), ("GT_Attack", "Attack"), ("GT_Call", "{count} for {time}/{statRate} {attack} {nonsense}{"));
        // Whatever is logged here is collected and not compared, so the test makes no claim about
        // it.
        GameData.Lines(() => Assert.True(GameData.Manager.LoadData(new GameData()
            .With(znDataInfoType.Buff, new
            {
                Key = 1, Name = "Burn", BuffType = "Dot", ApplyType = "Debuff", DataType = "AttackerStat",
                ValueType = "Percent", ApplyStat = "Attack", Param1 = "0.5", Param2 = "0.0612", Param3 = "2", Time = 5,
            })
            .With(znDataInfoType.Buff, new
            {
                Key = 2, Name = "Call", BuffType = "Summon", ApplyType = "Buff", DataType = "Data", ValueType = "Percent",
                Param1 = "9", Param2 = "0.7", Param3 = "2/0.5", Param4 = "GT_Call", Time = 8,
            })
            .With(znDataInfoType.Character, new
            {
                Key = 9, TeamType = "Ally", ClassType = "None", Attribute = "None", CharacterType = "Summon",
                TribeType = "None", CharacterStat = 1, Rotation = true,
            })
            .With(znDataInfoType.CharacterStat, new { Key = 1, BaseStat = 1, LevelStat = 1 }).With(znDataInfoType.Stat, new { Key = 1, Attack = 10 }).Text)));
        var lines = new List<string>();
        GameData.Lines(() =>
        {
            Row<znDataInfoBuff>(1).GetDesc(2, lines);
            Row<znDataInfoBuff>(2).GetDesc(4, lines);
        });
        // Level 2 adds Param2 once: 0.5 + 0.0612 gives 56.12%. At level 4 the summon's attack is
        // 10 and three times 10 more, so 40; the 70% is shown beside it and not applied to it. The
        // unknown name becomes empty, while the single brace stays.
        Assert.Equal(["5|2|Attack|56.12%", "4 for 8", "70% 40 {"], lines.Select(Plain));
    }

    /// <summary>A line without its colours.</summary>
    static string Plain(string line) => System.Text.RegularExpressions.Regex.Replace(line, "<.*?>", "");
}
