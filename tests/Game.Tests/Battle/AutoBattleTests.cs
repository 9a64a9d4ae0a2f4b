using Wardens.Engine;

namespace Wardens.Game.Tests;

public sealed class AutoBattleTests : FolderTest
{
    /// <summary>Three of the captain's skills, of which one has a cut-in.</summary>
    static readonly int[] Skills = [2100001, 2100002, 2100004];

    [Fact]
    public void Ready_skills_are_cast_one_a_second_whether_anybody_watches_or_not()
    {
        var casts = Fight(isUnseen: false);
        Assert.Equal(casts, Fight(isUnseen: true));
        Assert.All(Skills, key => Assert.Contains(casts, cast => cast.Skill == key));
        Assert.All(casts.Zip(casts.Skip(1)), pair => Assert.True(pair.Second.Time - pair.First.Time > 0.4, string.Join('\n', casts)));
    }

    /// <summary>Fights a battle on the road, and gives when which skill of captain and wardens was cast.</summary>
    List<(double Time, int Skill)> Fight(bool isUnseen)
    {
        znBattleSceneBase.isUnseen = isUnseen;
        try
        {
            using var game = new TestGame(Directory.CreateDirectory(Path.Combine(Folder, $"{isUnseen}")).FullName).Started().SignedIn();
            znLocalServer.Instance.ProcessRewards([.. Skills.Select(key => new znRewardInfoParam { pType = znRewardType.Skill, pValue = key, pCount = 1 })]);
            znGameInfo.Instance.pcInfo.param.skillEquipInfoList.ReplaceWith([.. Skills.Select((key, i) => new znEquipSkillInfoParam { key = key, slotIndex = i, isAuto = true })]);
            Assert.True(Showcase.Fight(101, 12));
            var casts = Casts(game.App, 25).ToList();
            Assert.Equal([], game.Lines);
            return casts;
        }
        finally
        {
            znBattleSceneBase.isUnseen = false;
        }
    }

    static IEnumerable<(double, int)> Casts(App app, double seconds)
    {
        var skills = znCharacterManager.Instance.characterList.Where(actor => actor.info.data.characterType is znCharacterType.Player or znCharacterType.WardenLeader)
            .SelectMany(actor => actor.comSkill.skillList).Where(skill => skill.info.isActive).ToList();
        var waited = skills.ConvertAll(skill => skill.coolRate);
        for (var start = app.Clock.Now; app.Clock.Now < start + seconds && !znBattleScene.battle!.isBattleComplete;)
        {
            app.Step();
            for (var i = 0; i < skills.Count; i++)
            {
                if (skills[i].coolRate < waited[i]) yield return (Math.Round(app.Clock.Now - start, 2), skills[i].info.data._key);
                waited[i] = skills[i].coolRate;
            }
        }
    }
}
