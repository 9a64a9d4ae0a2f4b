/*
 * Checks the real content of the game as a whole, across tables, texts, layouts and source code.
 * The constructor loads the English texts and all tables, and most tests then follow keys from row
 * to row through Row and All. Others search the source files, given by Code, for names that must
 * exist in the content or in a certain layer. Two tests write small or spoiled content into a
 * temporary folder and check the faults that are reported for it.
 */
using System.Text.RegularExpressions;

namespace Wardens.Game.Tests;

/// <summary>What the tables of the game must contain and no single row can check.</summary>
public sealed class GameContentTests : GameDataTest
{
    /// <summary>
    /// xUnit creates the class anew for each test, so each one starts from freshly loaded tables
    /// and the same date, whatever the real day is.
    /// </summary>
    public GameContentTests()
    {
        Now = "2027-01-01";
        znGameText.LoadTextJson(File.ReadAllText(Path.Combine(TestGame.Content, "texts", "GameText_ENG.json")), znTextKind.Data);
        Assert.True(GameData.Manager.LoadData(GameDataBuilder.Build(Path.Combine(TestGame.Content, "tables"))));
    }

    [Fact]
    public void Faults_in_every_language_are_reported_once_and_others_with_their_file()
    {
        var folder = Directory.CreateTempSubdirectory("wardens-").FullName;
        // Only these three parts are copied, as the spoiled copy is checked with GameContent.Check
        // and not started as a game.
        foreach (var from in new[] { "layouts", "tables", "texts" }.SelectMany(part => Directory.EnumerateFiles(Path.Combine(TestGame.Content, part), "*", SearchOption.AllDirectories)))
        {
            var to = Path.Combine(folder, Path.GetRelativePath(TestGame.Content, from));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(from, to);
        }
        // Descriptions of buffs are only checked when the tables have no faults.
        foreach (var language in (string[])["ENG", "TWN"]) Edit($"texts/GameText_{language}.json", "GT_Buff_Aggro_Time", "GT_Buff_Agro_Time");
        // The text is missing in both languages, so there is one fault and it names no language
        // file.
        Assert.Equal(["Buff.tsv BuffType: found \"GT_Buff_Aggro_Time\", expected the key of a game text"], Faults());
        // The buff text stays misspelt, yet its fault must vanish from the next result because the
        // tables now have a fault of their own. The skill text is spoiled in one language only, so
        // its fault names that file.
        Edit("tables/Character.tsv", "GT_Name_Dunstan", "GT_Name_Dunstann");
        Edit("texts/GameText_TWN.json", "GT_Skill_Brimful_Desc", "GT_Skill_Brimfull_Desc");
        var faults = Faults();
        // Deleted before the comparison, so that the folder does not stay behind when the
        // comparison fails.
        Directory.Delete(folder, recursive: true);
        Assert.Equal(
        [
            "Character.tsv Name: found \"GT_Name_Dunstann\", expected the key of a game text",
            "Skill.tsv Desc: found \"GT_Skill_Brimful_Desc\", expected the key of a game text (GameText_TWN.json)",
        ], faults);

        // Sets the line to 0, which leaves it out of the printed fault, so that adding rows to the
        // real tables does not break the expected texts.
        List<string> Faults() => GameContent.Check(folder).ConvertAll(fault => $"{fault with { Line = 0 }}");
        // Replaces each occurrence in the file. If the good text is no longer there, nothing
        // changes and the expected fault is missing.
        void Edit(string file, string good, string bad) => File.WriteAllText(Path.Combine(folder, file), File.ReadAllText(Path.Combine(folder, file)).Replace(good, bad));
    }

    /// <summary>There is always one season, with one trial, one feast and its stall, one chain of bargains and one bell, this year and in ten years.</summary>
    [Fact]
    public void Every_day_has_one_season_trial_feast_stall_and_bell()
    {
        // Runs up to the end of 2036 and looks at 0:59 and 23:59 of each day, so a gap or an
        // overlap that lasts a whole day cannot slip through.
        for (var day = At("2026-12-31"); day.Year < 2037; day = day.AddDays(1))
            foreach (var hour in (int[])[0, 23])
            {
                Now = $"{day:yyyy-MM-dd} {hour}:59";
                int[] count =
                [
                    All<znDataInfoPassRewardSeason>().Count(row => row.IsActive()), All<znDataInfoTrial>().Count(row => row.IsValid()),
                    All<znDataInfoRelayShopGroup>().Count(row => row.isValid), All<znDataInfoEvent>().Count(row => row.eventTimeRewardKey > 0 && row.IsValid()),
                    All<znDataInfoEvent>().Count(row => row.type == znE_EVENT_UI_TYPE.UIType6 && row.IsValid()),
                    All<znDataInfoShopPackage>().Count(row => row.type == znShopPackageType.PickUpCharacterGacha && row.IsValid()),
                    All<znDataInfoShopPackage>().Count(row => row.type == znShopPackageType.PickUpSpecialWeaponGacha && row.IsValid()),
                ];
                // Each of the seven counts must be 1, which joined gives "1111111"; a 0 or 2 shows
                // by its position which kind is wrong. The day is compared with itself only to
                // appear in the message.
                Assert.Equal((day, "1111111"), (day, string.Concat(count)));
            }
    }

    [Fact]
    public void A_missing_text_is_reported_where_it_is_used()
    {
        var folder = Directory.CreateTempSubdirectory("wardens-").FullName;
        var (texts, layout) = (Path.Combine(folder, "texts.json"), Path.Combine(folder, "Sign.xml"));
        // The file has a nested group and a comment at its end, both of which the check must be
        // able to read.
        File.WriteAllText(texts, """{ "GT_Door": "Door", "Signs": { "GT_Lit_Yes": "lit" } } // end""");
        File.WriteAllText(layout, "<row>\n  <text text=\"GT_Door\"/>\n  <TalkBox lines=\"GT_Door GT_Lit\"/>\n</row>");
        // These strings are test data through the code itself: the check is given this test
        // assembly and reads the keys in it. "GT_Lit_" is the beginning of the known key
        // GT_Lit_Yes and so passes, while no key begins with "GT_Unwritten_".
        string[] used = ["GT_Door", $"GT_Lit_{folder}", $"GT_Unwritten_{folder}"];
        var faults = TextCheck.Run(folder, [texts], GetType().Assembly).ToList();
        Directory.Delete(folder, recursive: true);
        // Faults with a line come from the layout. There GT_Lit must be a whole key, so GT_Lit_Yes
        // does not help it.
        Assert.Equal(["Sign.xml:3 lines: found \"GT_Lit\", expected the key of a game text"], faults.Where(fault => fault.Line > 0).Select(fault => $"{fault}"));
        // Faults without a line come from the assembly. Other tests in it use made-up keys too, so
        // only those that begin one of the strings above are kept.
        Assert.Equal(["GT_Unwritten_"], faults.Where(fault => fault.Line == 0).Select(fault => fault.Found).Where(key => used.Any(text => text.StartsWith(key))));
    }

    /// <summary>
    /// The check reads this test assembly, so the misspelt name in the assertion is itself the
    /// unknown name that must be found.
    /// </summary>
    [Fact]
    public void An_unknown_screen_name_in_the_code_is_reported() =>
        Assert.Contains("UIL_WardenPanle", LayoutCheck.Run(Path.Combine(TestGame.Content, "layouts"), GetType().Assembly).Select(fault => fault.Found));

    /// <summary>The content check cannot tell these names from other words, so they are read from the calls that use them. A call with a variable is understood if a line before it sets that variable with "var".</summary>
    [Fact]
    public void Sounds_effects_colours_and_scenes_named_in_the_code_exist()
    {
        var files = Directory.GetFiles(TestGame.Content, "*", SearchOption.AllDirectories).ToLookup(Path.GetExtension);
        // A known name is any name attribute in an XML file or any file name without its
        // extension. The word boundary keeps out attributes that merely end in "name".
        var known = files[".xml"].SelectMany(path => Regex.Matches(File.ReadAllText(path), """\b[Nn]ame="([^"]+)""").Select(name => name.Groups[1].Value))
            .Concat(files.SelectMany(kind => kind).Select(Path.GetFileNameWithoutExtension)).ToHashSet();
        // With a quoted first argument that name is checked directly. With a single variable, the
        // first "var" line for it in the file is read and each quoted word there is checked, so
        // both sides of a choice count. A variable without such a line gives no names and is
        // passed over.
        Assert.Equal([],
            from code in Code
            from Match call in Regex.Matches(code.Value, """\b(?:Play|PlayBGM|ColorOf|LoadPrefab|LoadScene|AddEffect|CreateEffect|CreateEffectByData|CreateGrowthEffect)\((?:("[\w-]+)"|(\w+)\))""")
            let argument = call.Groups[1].Success ? call.Value : Regex.Match(code.Value, $@"\bvar {call.Groups[2].Value} = ([^;]+);").Value
            from Match name in Regex.Matches(argument, @"""([\w-]+)""")
            where !known.Contains(name.Groups[1].Value)
            select $"{code.Key}: {name.Value}");
    }

    [Fact]
    public void Actions_that_the_code_reports_to_quests_have_names_that_quests_know()
    {
        // The names are pairs of quest type and action, so an action that is known for one type is
        // still wrong for another.
        var names = QuestRule.Names.ToHashSet();
        // Takes the quoted words from the second argument of each call, which may be a choice
        // between several. An argument without quoted words is not checked.
        Assert.Equal([],
            from code in Code
            from Match call in Regex.Matches(code.Value, @"\bUpdateQuest\(znE_QUEST_TYPE\.(\w+), ([^,]+),")
            from Match name in Regex.Matches(call.Groups[2].Value, @"""(\w+)""")
            where !names.Contains((Enum.Parse<znE_QUEST_TYPE>(call.Groups[1].Value), name.Groups[1].Value))
            select $"{code.Key}: {call.Value}");
    }

    [Fact]
    public void Core_Data_Rules_and_Player_do_not_use_screens_or_battles()
    {
        // Code reads all files anew at each use, so the result is kept.
        var files = Code;
        // Splits the declared types by their folder: true holds those of Ui, Battle and Features,
        // false all others.
        var types = files.SelectMany(file => Regex.Matches(file.Value, @"\b(?:class|record|struct|enum|interface) (zn\w+)"), (file, type) => (File: file.Key, Name: type.Groups[1].Value))
            .ToLookup(type => Regex.IsMatch(type.File, "^(Ui|Battle|Features)/"), type => type.Name);
        // A type declared in both groups, such as a partial class, may be used below and is taken
        // out. The word "Ui" is added to catch uses of that name itself.
        var above = types[true].Except(types[false]).Append("Ui").ToHashSet();
        // Core/Start is exempt. Whole words are compared in the raw text, so a forbidden name in a
        // comment or a string counts as well.
        var wrong = from file in files
                    where Regex.IsMatch(file.Key, "^(Core/(?!Start/)|Data/|Rules/|Player/)")
                    from Match name in Regex.Matches(file.Value, @"\w+")
                    where above.Contains(name.Value)
                    select $"{file.Key} knows {name.Value}";
        Assert.True(!wrong.Any(), $"{string.Join(", ", wrong.Distinct())}. Ask through RulesHost.Now or DataHost.Now, or move it to a layer above (docs/house.md, Rooms).");
    }

    /// <summary>
    /// The source is expected beside the content folder, so these tests need the source tree and
    /// not just the built game.
    /// </summary>
    static readonly string Game = Path.Combine(TestGame.Content, "..", "src", "Game");

    /// <summary>Each file of the game by its path there.</summary>
    static Dictionary<string, string> Code => Directory.GetFiles(Game, "*.cs", SearchOption.AllDirectories)
        .ToDictionary(path => Path.GetRelativePath(Game, path).Replace('\\', '/'), File.ReadAllText);

    [Fact]
    public void The_guide_leads_to_its_last_quest_and_opens_every_feature_on_the_way()
    {
        var quest = Row<znDataInfoQuest>(otherData.guideQuestKey);
        var indexes = new List<int> { quest.index };
        while (quest.next > 0) indexes.Add((quest = Row<znDataInfoQuest>(quest.next)).index);
        // A next of 0 ends the chain. Its indexes must be 1, 2, 3 and so on up to the number of
        // guide quests, so no quest is left out, doubled or out of order.
        Assert.Equal(Enumerable.Range(1, GameData.Manager.GetDataCount(znDataInfoType.GuideQuest)), indexes);
        Assert.All(otherDataList.contentsOpen.Where(open => open.checkType == znE_CONTENTS_OPEN_CHECK_TYPE.GuideKey),
            open => Assert.Contains(open.checkValue, indexes));
        // Each kind of feature needs exactly one row; the last value of the enum is left out.
        Assert.Equal(Enum.GetValues<znE_CONTENTS_OPEN_TYPE>().SkipLast(1), otherDataList.contentsOpen.Select(open => open.openType).Order());
    }

    /// <summary>Until pages can be read, only the guide gives the captain skills.</summary>
    [Fact]
    public void The_guide_gives_the_skills_that_it_asks_for()
    {
        var quest = Row<znDataInfoQuest>(otherData.guideQuestKey);
        var given = new List<znDataInfoReward>();
        // Stops at the first quest that asks for equipped skills, without adding its own reward,
        // since that comes too late to fulfil it.
        for (; quest.subType != "TotalEquipSkillCount"; quest = Row<znDataInfoQuest>(quest.next)) Row<znDataInfoRewardGroup>(quest.rewardGroupKey).GetAllRewards(given);
        // The same skill given twice counts once, so there must be at least param1 different ones.
        Assert.InRange(given.Where(reward => reward.type == znRewardType.Skill).DistinctBy(reward => reward.value).Count(), quest.param1, int.MaxValue);
    }

    [Fact]
    public void Every_level_and_every_lamp_has_its_table_rows()
    {
        var constants = otherData;
        var road = Row<znDataInfoStage>(constants.battleStageKey);
        Assert.Equal(Enumerable.Range(1, constants.playerMaxLevel), Keys(GameData.Manager.GetDataList(znDataInfoType.PlayerDeckGroup)));
        // Offline rewards also need a row for sector 0, hence one more than the number of sectors.
        Assert.Equal(Enumerable.Range(0, road.sectorCount + 1), Keys(GameData.Manager.GetDataList(znDataInfoType.OfflineReward)));
        // Checks the sectors from 2 to the last: with 10 sectors the range has 9 numbers, 2 to 10.
        // A name that begins with a space fails.
        Assert.All(Enumerable.Range(2, road.sectorCount - 1), index => Assert.DoesNotMatch("^ ", road.GetName(index)));
        Assert.All(Enumerable.Range(1, constants.maxAttendanceDay), day => Assert.NotNull(otherDataList.GetAttendanceReward(day)));
        Assert.All(Enumerable.Range(1, constants.leaderMaxReinforce), step =>
            Assert.All([znE_GRADE.A, znE_GRADE.S, znE_GRADE.SR, znE_GRADE.SSR], grade =>
                Assert.True(otherDataList.leaderReinforceCostDic.ContainsKey(((int)grade, step)))));
    }

    [Fact]
    public void Every_reward_group_and_draw_contains_rewards()
    {
        Assert.All(GameData.Manager.GetDataList(znDataInfoType.RewardGroup).Cast<znDataInfoRewardGroup>(), group =>
        {
            var rewards = new List<znDataInfoReward>();
            group.GetAllRewards(rewards);
            Assert.True(rewards.Count > 0, $"RewardGroup {group._key}");
        });
        // The rates of a level are used together with the rewards of the first package, so each
        // level needs exactly as many rates as that group has rewards.
        foreach (var draw in GameData.Manager.GetDataList(znDataInfoType.ShopPackage).Cast<znDataInfoShopPackage>().Where(package => package.gachaLevelKey > 0))
            foreach (var level in Row<znDataInfoGachaLevelGroup>(draw.gachaLevelKey).rateInfos)
                Assert.Equal(Row<znDataInfoRewardGroup>(draw.dataList[0].rewardKey).GetRewardCount(), level.rateList.Count);
        // The position in the rate list, counted from 1, is the key of the request group, and each
        // such group needs data, names and rewards to choose from.
        foreach (var level in GameData.Manager.GetDataList(znDataInfoType.RequestLevel).Cast<znDataInfoRequestLevel>())
            for (var rank = 1; rank <= level.rankRateList.Count; rank++)
                Assert.True(Row<znDataInfoRequestGroup>(rank) is { requestDataList: not [], requestNameDataList: not [], requestRewardDataList: not [] });
    }

    [Fact]
    public void Draws_match_the_odds_that_the_player_sees()
    {
        const int draws = 100_000;
        // The fixed seed makes the draws the same in each run, so the test cannot fail by chance
        // now and then.
        DataHost.Now = DataHost.Now with { Random = new Random(1) };
        foreach (var draw in GameData.Manager.GetDataList(znDataInfoType.ShopPackage).Cast<znDataInfoShopPackage>().Where(package => package.isDraw))
        {
            // Draws without levels have the chances of their packages.
            var levels = draw.gachaLevelKey > 0 ? Row<znDataInfoGachaLevelGroup>(draw.gachaLevelKey).rateInfos : [null!];
            // Tests the first and the last level only. Distinct keeps a draw with one level, or
            // with the null that stands for none, from being tested twice.
            foreach (var level in new[] { levels[0], levels[^1] }.Distinct())
            {
                var (drawn, group) = (new List<znRewardInfoParam>(), Row<znDataInfoRewardGroup>(draw.dataList[0].rewardKey));
                if (level is null) znGameUtil.GetRewardInfoParamFromGroup(group, draws, drawn, false);
                else znGameUtil.GetRewardInfoParamFromGroupWithCustomRate(group, draws, drawn, false, level.rateList);
                var counts = drawn.CountBy(reward => (reward.type, reward.value)).ToDictionary();
                var odds = DrawOdds.Of(draw, level);
                // The rows must add up to the whole, and the entries of each row to the rate of
                // that row, before the drawn counts are compared.
                Assert.Equal(1, odds.Sum(row => row.Rate), 1e-4);
                Assert.All(odds, row => Assert.Equal(row.Rate, row.Entries.Sum(entry => entry.Rate), 1e-6));
                Assert.All(odds.SelectMany(row => row.Entries), entry =>
                {
                    var expected = draws * entry.Rate;
                    // Allows five standard deviations, taken as the square root of the expected
                    // count, and one more for very rare rewards. A rate of 0.01 gives 1000
                    // expected and a range of about 841 to 1159.
                    Assert.InRange(counts.GetValueOrDefault((entry.Reward!.type, entry.Reward.value)), expected - 5 * Math.Sqrt(expected) - 1,
                        expected + 5 * Math.Sqrt(expected) + 1);
                });
            }
        }
    }

    [Fact]
    public void Every_battle_has_the_foe_that_decides_it()
    {
        // Maps a kind of stage to the type of character that must appear in each of its sectors.
        // Kinds that are not listed need only some character.
        var needed = new Dictionary<znE_STAGE_TYPE, znCharacterType>
        {
            [znE_STAGE_TYPE.Contents_Exp] = znCharacterType.Contents_Scarecrow,
            [znE_STAGE_TYPE.Contents_Item] = znCharacterType.Contents_Arsenal,
            [znE_STAGE_TYPE.Contents_Skill] = znCharacterType.Contents_Tree,
            [znE_STAGE_TYPE.Contents_Rune] = znCharacterType.Contents_RuneBoss,
            [znE_STAGE_TYPE.Contents_LavaGolem] = znCharacterType.Contents_RuneBoss,
            [znE_STAGE_TYPE.Ranking_Damage] = znCharacterType.Boss,
            [znE_STAGE_TYPE.Trial_Kill_Boss] = znCharacterType.Boss,
        };
        foreach (var sector in GameData.Manager.GetDataList(znDataInfoType.Sector).Cast<znDataInfoSector>())
        {
            var types = sector.groupList.SelectMany(group => group.dataList).Select(spawn => Row<znDataInfoCharacter>(spawn.characterKey).characterType).ToList();
            Assert.NotEmpty(types);
            if (needed.TryGetValue(sector.GetStage()!.type, out var type)) Assert.Contains(type, types);
        }
    }

    [Fact]
    public void Enum_values_that_are_shown_have_texts()
    {
        // Collects the missing keys of all groups, so that one failure names them all. The running
        // state of a ranking season and features that wait for an update are exempt.
        Assert.Equal([], new[]
        {
            Keys<znClassType>("GT_Class_{0}"), Keys<znAttributeType>("GT_Attr_{0}"), Keys<znTribeType>("GT_Tribe_{0}"),
            Keys<znE_GOODS_TYPE>("GT_GoodsName_{0}"), Keys<znE_STAT>("GT_{0}"),
            Keys<znE_CC_TYPE>("GT_CC_{0}"), Keys<znRankingState>("GT_RankingSeasonState_{0}").Except(["GT_RankingSeasonState_ING"]),
            otherDataList.contentsOpen.Where(open => open.checkType != znE_CONTENTS_OPEN_CHECK_TYPE.NextUpdate).Select(open => $"GT_Contents_Open_{open.openType}"),
        }.SelectMany(keys => keys).Where(key => !znGameText.IsHasText(key)));

        // Turns each name of the enum into a text key, so Attack with "GT_{0}" becomes GT_Attack.
        // Count and the names that begin with Filter_ are left out and need no text.
        static IEnumerable<string> Keys<T>(string pattern) where T : struct, Enum =>
            Enum.GetNames<T>().Where(name => name != "Count" && !name.StartsWith("Filter_")).Select(name => pattern.Replace("{0}", name));
    }
}
