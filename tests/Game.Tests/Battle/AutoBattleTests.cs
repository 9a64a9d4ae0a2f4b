/*
 * Checks when and in what order the automatic battle casts skills. The generic Fight starts a
 * fresh game in a folder of its own, equips the captain, begins a battle and hands the app to the
 * given play function. Casts steps the game and reports a cast whenever the cooldown of a skill
 * falls back. The flag isUnseen is shared by all battles, so it is set before each game and put
 * back in a finally block, even when a test fails.
 */
namespace Wardens.Game.Tests;

public sealed class AutoBattleTests : FolderTest
{
    /// <summary>Three of the captain's skills, of which one has a cut-in.</summary>
    static readonly int[] Skills = [2100001, 2100002, 2100004];

    [Fact]
    public void Auto_battle_casts_skills_one_at_a_time_whether_seen_or_unseen()
    {
        var casts = Fight(isUnseen: false);
        // Both lists hold skills and times, so drawing the battle may change neither the order nor
        // the moment of a cast.
        Assert.Equal(casts, Fight(isUnseen: true));
        Assert.All(Skills, key => Assert.Contains(casts, cast => cast.Skill == key));
        // Each cast is paired with the next one, and two skills that start together would show as
        // a gap of 0.4 seconds or less.
        Assert.All(casts.Zip(casts.Skip(1)), pair => Assert.True(pair.Second.Time - pair.First.Time > 0.4, string.Join('\n', casts)));
    }

    /// <summary>One skill is cast automatically while the others wait for their turn. Then the player casts one of those himself.</summary>
    [Fact]
    public void Auto_battle_does_not_repeat_a_skill_that_the_player_has_just_cast() => Fight(isUnseen: true, app =>
    {
        Player.isSkipTimeline = true;
        app.Run(() => znBattleScene.battle is { isBattleActive: true });
        var skills = Active();
        app.Run(() => skills.TrueForAll(skill => skill.owner.comTarget.target));
        // Automatic casting is switched off until no skill is running and each one has been
        // advanced by its remaining cooldown. When it is switched on again all are ready at once,
        // so one is cast while the others have to wait.
        Player.isAutoBattle = false;
        app.Run(() => skills.TrueForAll(skill => !skill.owner.comSkill.isRunnigSkill));
        foreach (var skill in skills) skill.Update(skill.remainCoolTime);
        Player.isAutoBattle = true;
        // A rate below 1 means that a skill is cooling down, so the automatic battle has just made
        // its first choice.
        app.Run(() => skills.Exists(skill => skill.coolRate < 1));
        // Tansy is the third in the line.
        var shot = skills.Find(skill => skill.info.data._key == 2200031)!;
        Assert.True(znGameUtil.SkillRun(shot));
        app.Run(() => shot.coolRate < 1);
        // Its cooldown begins when the shot leaves, and again when it lands.
        var (start, waited) = (app.Clock.Now, 0f);
        // In the first 0.7 seconds waited stays 0, which allows the cooldown to start twice. After
        // that the rate may only rise, and a repeated cast would make it drop and fail the check.
        for (; app.Clock.Now < start + 4; app.Step())
        {
            Assert.True(shot.coolRate >= waited);
            if (app.Clock.Now > start + 0.7) waited = shot.coolRate;
        }
        return true;
    });

    /// <summary>Both wardens have a skill that is ready when the battle begins.</summary>
    [Fact]
    public void The_warden_moved_to_the_front_of_the_line_casts_first()
    {
        const int bannock = 10210008, tamba = 10210019, warDrum = 2200191;
        using var game = new TestGame(Folder, gold: 500).Started().SignedIn();
        foreach (var key in (int[])[bannock, tamba]) Give(znRewardType.Leader, key);
        znDeckSetLeaderPacket.Request(0, [new() { index = 1, key = bannock }, new() { index = 2, key = tamba }]);
        // The second place is moved to the first, so tamba now stands before bannock and must cast
        // before him.
        znDeckChangeIndexPacket.Request(0, 2, 1);
        Player.ConfigData(znConfigType.AutoBattle, true, true);
        Player.battleInfo.SetData(otherData.battleStageKey, 0, 2, 0);
        znBattleSceneBase.isUnseen = true;
        try
        {
            Assert.True(Showcase.StartBattle());
            // Casts runs only as far as it is asked to, so First stops the battle at the first
            // cast and does not play all 25 seconds.
            Assert.Equal(warDrum, Casts(game.App, 25).First().Item2);
        }
        finally
        {
            znBattleSceneBase.isUnseen = false;
        }
    }

    /// <summary>Fights a battle on the road, and returns the skills that captain and wardens cast, each with its time.</summary>
    List<(double Time, int Skill)> Fight(bool isUnseen) => Fight(isUnseen, app => Casts(app, 25).ToList());

    T Fight<T>(bool isUnseen, Func<App, T> play)
    {
        znBattleSceneBase.isUnseen = isUnseen;
        try
        {
            // Each mode gets its own folder, so the second game cannot load what the first one
            // saved.
            using var game = new TestGame(Directory.CreateDirectory(Path.Combine(Folder, $"{isUnseen}")).FullName).Started().SignedIn();
            // The skills are given to the player before they are put into slots 0 to 2 and marked
            // for automatic use.
            Server.ProcessRewards([.. Skills.Select(key => Reward(znRewardType.Skill, key))]);
            Player.pcInfo.param.skillEquipInfoList.ReplaceWith([.. Skills.Select((key, i) => new znEquipSkillInfoParam { key = key, slotIndex = i, isAuto = true })]);
            Assert.True(Showcase.Fight(101, 12));
            var result = play(game.App);
            Assert.Equal([], game.Lines);
            return result;
        }
        finally
        {
            znBattleSceneBase.isUnseen = false;
        }
    }

    /// <summary>The active skills of captain and wardens.</summary>
    static List<znSkill> Active() =>
    [
        .. znCharacterManager.Instance.characterList.Where(actor => actor.info.data.characterType is znCharacterType.Player or znCharacterType.WardenLeader)
            .SelectMany(actor => actor.comSkill.skillList).Where(skill => skill.info.isActive),
    ];

    static IEnumerable<(double, int)> Casts(App app, double seconds)
    {
        var skills = Active();
        // The rates before the first step are the starting point, so a skill that is cooling down
        // already is not taken for a cast.
        var waited = skills.ConvertAll(skill => skill.coolRate);
        for (var start = app.Clock.Now; app.Clock.Now < start + seconds && !znBattleScene.battle!.isBattleComplete;)
        {
            app.Step();
            for (var i = 0; i < skills.Count; i++)
            {
                // The rate climbs to 1 while a skill recovers, so only a new cast lowers it: from
                // 1 to 0.02 is a cast, from 0.30 to 0.35 is not. Times count from the start of the
                // watch and are rounded to hundredths, so that two runs can be compared.
                if (skills[i].coolRate < waited[i]) yield return (Math.Round(app.Clock.Now - start, 2), skills[i].info.data._key);
                waited[i] = skills[i].coolRate;
            }
        }
    }
}
