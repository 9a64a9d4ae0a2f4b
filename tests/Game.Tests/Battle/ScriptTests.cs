/*
 * Feeds faulty scripts and table rows to the game and checks how they are reported. Faults found
 * while records are loaded come back from Add as log lines, while names that lead nowhere are
 * found by ScriptCheck.Run, which returns a list of messages. The tests therefore either add
 * records and read the log, or change an asset, a table or a registry and run the check. The last
 * test settles which chart wins when several define the same action.
 */
namespace Wardens.Game.Tests;

public sealed class ScriptTests : FieldTest
{
    [Fact]
    public void Scripts_motions_and_tables_have_no_broken_references()
    {
        // Loading faults appear only in the log, so an empty result from the check would not be
        // enough.
        Assert.Equal([], Game.Lines);
        Assert.Equal([], ScriptCheck.Run());
    }

    /// <summary>
    /// Several cases lean on the game's own charts. Including "Still" brings no second message
    /// because that chart exists, and "still" clashes with it, so chart names are compared without
    /// regard to case. In the case where A and B include each other, the loop is reported once, for
    /// A.
    /// </summary>
    [Theory]
    [InlineData("ActionChartList", """<ActionChart Name="A"><Include ActionChart="A"/></ActionChart>""", "A includes itself")]
    [InlineData("ActionChartList", """<ActionChart Name="A"><Include ActionChart="Nobody"/><Include ActionChart="Still"/></ActionChart>""", "Include ActionChart [Nobody]가 없음")]
    [InlineData("ActionChartList", """<ActionChart Name="still"/>""", "ActionChart에 같은 이름! [still]")]
    [InlineData("ActionChartList", """<ActionChart Name="A"><Action Name="Go"><Move/></Action></ActionChart>""", "Action Attributes에 \"Move\"가 없는데 Move Node 존재")]
    [InlineData("ActionChartList", """<ActionChart Name="A"><Action Name="Hop"><AnimationEvent Type="Freeze"><AnimationEvent Type="Hop"/></AnimationEvent></Action></ActionChart>""", "Animation Event 비정상 Hop")]
    [InlineData("ActionChartList", """<ActionChart Name="A"><Action Name="Hit" Attribute="Attack  Skil Move"/></ActionChart>""", "Attribute Skil  비정상!")]
    [InlineData("ActionChartList", """<ActionChart Name="A"><Action Name="Hit"><AnimationEvent Type="Attack" FindTarget="Nobody" Colour="red"/></Action></ActionChart>""", "FindData [Nobody]을 찾을 수 없음", "잘못된 Attrbutes [Colour]")]
    [InlineData("AIChartList", """<AIChart Name="A"><Include AIChart="B"/></AIChart><AIChart Name="B"><Include AIChart="A"/></AIChart>""", "A includes itself")]
    [InlineData("AIChartList", """<AIChart Name="A"><State Name="Nothing"/><State Name="AIS_Idle" IsDefault="true"/></AIChart>""", "Not Exist AIState - Nothing")]
    [InlineData("AIStateList", """<AIState Name="A"><Update><BranchData><ExecuteData ExecuteAI="Pop"/></BranchData></Update></AIState>""", "BranchData가 있으면 UpdateTime은 time > 0여야 한다")]
    [InlineData("AIStateList", """<AIState Name="A"><End><ExecuteData ExecuteSkill="first"/></End></AIState>""", "ExecuteSkill 비정상", "AIExeuteData 없음")]
    [InlineData("AIStateList", """<AIState Name="A"><Start><BranchData><ConditionData Type="None"/><ExecuteData ExecuteAI="Pop"/></BranchData></Start></AIState>""", "AICondition 생성실패 - None")]
    [InlineData("AIOrderList", """<AIOrder Name="A"><ExecuteData ExecuteOrder="A"/></AIOrder>""", "Order의 ExcuteData가 Order일 수 없음!")]
    public void A_fault_in_a_script_is_logged_once_with_file_and_line(string list, string records, params string[] faults)
    {
        var lines = Add(list, records);
        // Zip stops at the shorter list, so without this count a surplus or missing message would
        // go unnoticed. The first case, for example, must give just one line, starting with
        // "MyActionChartList(2): A includes itself".
        Assert.Equal(faults.Length, lines.Count);
        Assert.All(lines.Zip(faults), pair => Assert.StartsWith($"My{list}(2): {pair.Second}", pair.First));
        // The game's own scripts are still there.
        Assert.NotNull(znActionChartRegistry.Instance.GetActionChartData("WARRIOR_fire")!.GetActionData("Skill_Cast"));
        Assert.Equal("AIS_Idle", Spawn(Marauder, 0).comAI.getCurrentState());
    }

    [Theory]
    [InlineData("AIStates", "ExecuteAI=\"AIS_Move\"", "ExecuteAI=\"AIS_Mve\"", "Fighter has no AIS_Mve, to which AIS_Idle leads")]
    [InlineData("AIStates", "ExecuteOrder=\"Alarm\"", "ExecuteOrder=\"Alrm\"", "Foe has no Alrm, to which AIS_Idle_Foe leads")]
    [InlineData("AIOrders", "AIS_Alarmed", "AIS_Alrmed", "Order Alarm: there is no AIS_Alrmed")]
    [InlineData("ActionCharts", "Animation Name=\"walk\"", "Animation Name=\"wlak\"", " has no motion wlak, which Move of ")]
    public void The_script_check_reports_unknown_names(string file, string good, string bad, string fault)
    {
        var script = Game.App.Assets.LoadNow<string>(file)!;
        // If the script no longer held this text, Replace would change nothing and the test would
        // look for a fault that was never made.
        Assert.Contains(good, script);
        Game.App.Assets.Put(file, script.Replace(good, bad));
        Assert.Contains(ScriptCheck.Run(), found => found.Contains(fault));
    }

    [Theory]
    [InlineData("DamageCharacterCount", "Ally", "Archr")]
    [InlineData("DamageBuffCount", "Dto", "30")]
    [InlineData("ApplyBuff", "Slef", "")]
    [InlineData("Cancel", "", "Stuned")]
    public void The_script_check_reports_buff_conditions_with_unknown_parameters(string type, string param1, string param2)
    {
        Game.With((znDataInfoType.BuffCondition, new { Key = 1, ConditionType = type, FromTarget = "All", CheckType = "OnDamage", Param1 = param1, Param2 = param2 }));
        // The whole list is compared, so the row must cause no second message. Both parameters are
        // quoted even when empty: the last case reads BuffCondition 1: Cancel has no "" "Stuned".
        Assert.Equal([$"BuffCondition 1: {type} has no \"{param1}\" \"{param2}\""], ScriptCheck.Run());
    }

    [Fact]
    public void The_script_check_reports_a_buff_type_without_an_effect()
    {
        // Kinds belongs to the type and outlives this test, so the effect must be put back even
        // when the assertion fails. Otherwise later tests would run without Dispel.
        Assert.True(znBuffEffect.Kinds.Remove(znE_BUFF_TYPE.Dispel, out var make));
        try { Assert.Contains(ScriptCheck.Run(), fault => fault.EndsWith(": nothing does what Dispel says", StringComparison.Ordinal)); }
        finally { znBuffEffect.Kinds[znE_BUFF_TYPE.Dispel] = make!; }
    }

    [Fact]
    public void A_chart_prefers_its_own_actions_and_then_those_of_its_first_include()
    {
        static string Chart(string name, string includes, string action, string motion) =>
            $"""<ActionChart Name="{name}">{includes}<Action Name="{action}"><Animation Name="{motion}"/></Action></ActionChart>""";
        // Own stands before the charts it includes, so an include may name a chart that comes
        // later in the list.
        Add("ActionChartList", Chart("Own", """<Include ActionChart="First"/><Include ActionChart="Second"/>""", "Idle", "sit") + Chart("Inner", "", "Walk", "inner")
            + Chart("First", """<Include ActionChart="Inner"/>""", "Idle", "idle") + Chart("Second", "", "Walk", "second"));
        var chart = znActionChartRegistry.Instance.GetActionChartData("Own")!;
        // Idle is "sit" because Own's action beats that of First. Walk is "inner" because First is
        // searched down to its own include before Second gets a turn. Unlike chart names, action
        // names are case-sensitive, so "walk" finds nothing.
        Assert.Equal(("sit", "inner", null), (chart.GetActionData("Idle")!.GetAnimation(), chart.GetActionData("Walk")!.GetAnimation(), chart.GetActionData("walk")));
    }
}
