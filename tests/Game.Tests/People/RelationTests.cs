/*
 * Activates the first step of relation 1 through the panel, then tries a step of relation 2 whose
 * condition is not met. The result is checked on the panel, in the player's buffs and in the
 * server's saved list.
 */
namespace Wardens.Game.Tests;

/// <summary>The relations between wardens, played from their panel.</summary>
public sealed class RelationTests : GameTest
{
    [Fact]
    public void A_relation_step_is_activated_once_and_strengthens_all_wardens()
    {
        Game.SignedIn().Named();
        var (first, second) = (Find<znDataInfoRelation>(1)!, Find<znDataInfoRelation>(2)!);
        Server.ProcessRewards([.. first.leaderKeyList.Concat(second.leaderKeyList).Select(key => Reward(znRewardType.Leader, key))]);
        znLeaderInfosPacket.Request();
        Ui.AllBackUI();
        Ui.CreatePanel("UIRelationPanel");
        Game.Wait(0.5);
        Assert.Equal(first.GetName(), Game.TextOf("InfoView/TextName"));
        Game.Press("UIRelationBuffItem0/BtnActive");
        Game.Wait(0.5);
        // Once the step is taken, the panel moves on to the second relation by itself, so the next
        // press concerns that one.
        Assert.Equal(second.GetName(), Game.TextOf("InfoView/TextName"));
        Assert.Equal([first.collectBuff[0].Buff], Player.addBuffInfo.GetBuffList(znAddBuffType.Relation).Select(buff => buff.key));
        // Steps are stored by index, so the first step appears as 0.
        Assert.Equal([0], Server.db_library.relationWrapper.infoList.Find(relation => relation.key == 1)!.activeLevelList);
        Game.Press("UIRelationBuffItem1/BtnActive_N");
        Assert.Equal(znGameText.GetText("GT_Relation_Condition", second.collectBuff[1].Level), Game.Box);
        Assert.Equal([], Game.Lines);
    }
}
