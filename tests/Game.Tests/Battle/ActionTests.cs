namespace Wardens.Game.Tests;

public sealed class ActionTests : FieldTest
{
    [Fact]
    public void Enemies_walk_up_to_each_other_and_fight_until_one_falls_and_is_gone()
    {
        var (captain, foe) = (Spawn(Captain, -3, level: 9), Spawn(Marauder, 3));
        var road = new List<string>();
        Game.App.Run(() =>
        {
            if (road.LastOrDefault() != foe.comAI.getCurrentState()) road.Add(foe.comAI.getCurrentState());
            return foe.isDead;
        }, 60);
        Assert.Equal(["AIS_Idle", "AIS_Move", "AIS_Attack"], road.Take(3));
        Assert.Equal(("AIS_Dead", "death"), (foe.comAI.getCurrentState(), foe.comAction.actionName.ToLowerInvariant()));
        Game.App.Run(() => !foe, 5);
        Assert.Equal([captain], znCharacterManager.Instance.characterList);
        Assert.Equal("AIS_Idle", captain.comAI.getCurrentState());
        Assert.Equal([], Game.Lines);
    }
}
