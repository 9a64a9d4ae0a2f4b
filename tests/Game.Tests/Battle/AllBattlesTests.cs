using static Wardens.Game.znDataInfoManager;

namespace Wardens.Game.Tests;

/// <summary>Each battle that the tables hold, fought by a team as strong as it asks for.</summary>
public sealed class AllBattlesTests : SignedInTest
{
    /// <summary>The longest one lasts three minutes of its own clock.</summary>
    const double Limit = 240;

    [Theory]
    [InlineData(101)]
    [InlineData(201)]
    [InlineData(202)]
    [InlineData(203)]
    [InlineData(204)]
    [InlineData(205)]
    [InlineData(206)]
    [InlineData(207)]
    [InlineData(301)]
    [InlineData(311)]
    [InlineData(312)]
    [InlineData(313)]
    [InlineData(314)]
    [InlineData(315)]
    [InlineData(316)]
    [InlineData(317)]
    [InlineData(318)]
    [InlineData(401)]
    [InlineData(501)]
    [InlineData(502)]
    [InlineData(503)]
    public void Every_battle_of_a_stage_comes_up_and_ends(int stage)
    {
        znBattleSceneBase.isUnseen = true;
        var row = Need<znDataInfoStage>(stage)!;
        foreach (var sector in row.sectorList.Where(sector => sector.index > 1 || stage != otherData.battleStageKey))
        {
            Assert.True(Showcase.Fight(stage, sector.index, OpenWay(row, sector.index)), $"{stage}/{sector.index} does not begin: {string.Join("\n", Game.Lines)}");
            try
            {
                Game.App.Run(() => znBattleScene.battle!.isBattleComplete, Limit);
            }
            catch (TimeoutException)
            {
                Assert.Fail($"{stage}/{sector.index} does not end: {string.Join(", ", znCharacterManager.Instance.characterList.Select(actor => $"{actor.Node.Name} {actor.info.hpRate:0.00} {actor.comAI.getCurrentState()} at {actor.position.X:0.0}"))}");
            }
        }
        znBattleSceneBase.isUnseen = false;
        Assert.Equal([], Game.Lines.Distinct());
    }

    /// <summary>Lets the player come as far as a step, with what it costs; answers with the row that the battle is about.</summary>
    static int OpenWay(znDataInfoStage stage, int step)
    {
        if (All<znDataInfoContents>().FirstOrDefault(row => row.stage == stage._key) is { } contents)
        {
            Give(contents.group.costType, contents.group.costValue);
            var group = Server.db_contents.GetContentsInfo(contents.type)!;
            for (var before = 1; before < step; before++)
                if (group.GetClearInfo(contents._key, before) is { } clear) clear.grade = 6;
                else group.AddClearInfo(contents._key, new() { index = before, grade = 6 });
            return contents._key;
        }
        if (All<znDataInfoSubQuest>().FirstOrDefault(row => row.stage == stage._key) is { } quest)
        {
            if (quest.playType == znSubQuestPlayType.Cost) Give(quest.group.costType, quest.group.costValue);
            var group = Server.db_subquest.GetContentsInfo(quest.type)!;
            if (step > 1 && group.GetClearInfo(quest._key, step - 1) is null) group.AddClearInfo(quest._key, new() { index = step - 1, grade = 6 });
            return quest._key;
        }
        if (All<znDataInfoStoryStage>().FirstOrDefault(row => row.stageKey == stage._key && row.index == step) is { } story)
        {
            Give(znE_GOODS_TYPE.Stamina_Story, 1);
            return story._key;
        }
        if (All<znDataInfoTrial>().FirstOrDefault(row => row.stageKey == stage._key) is { } trial)
        {
            Give(znE_GOODS_TYPE.Stamina_Trial, otherData.trialStaminaCost);
            var season = Server.db_contents.trialInfo;
            (season.key, season.step, season.startTick, season.endTick) = (trial._key, step - 1, 0, long.MaxValue);
            return trial._key;
        }
        return All<znDataInfoRanking>().FirstOrDefault(row => row.stage == stage._key)?._key ?? 0;
    }
}
