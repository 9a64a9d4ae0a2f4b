namespace Wardens.Game.Tests;

/// <summary>What nearly every test needs. All test files know these names.</summary>
static class Shorthand
{
    public static znLocalServer Server => znLocalServer.Instance;

    /// <summary>How much the player has of some goods.</summary>
    public static double Held(znE_GOODS_TYPE goods) => Player.goodsInfo.GetGoods(goods);

    public static void Give(znE_GOODS_TYPE goods, double count) => Give(znRewardType.Goods, (int)goods, (int)count);

    public static void Give(znRewardType type, int key, int count = 1) => Server.ProcessRewards([Reward(type, key, count)]);

    public static znRewardInfoParam Reward(znRewardType type, int key, int count = 1) => new(type, key, count);

    /// <summary>Kills the foes of the battle one by one until it is decided.</summary>
    public static void FellAll()
    {
        foreach (var foe in Player.stageMobInfo.mobList.Where(mob => mob.data!.characterType != znCharacterType.Contents_Tree).ToList())
            if (Player.battleInfo.reason == znBattleEndReason.None) znBattleKillMobPacket.Request(foe.uid);
    }

    /// <summary>Puts the player at a quest of the guide, with its tutorial done or still to come. From quest 60 on, everything is open.</summary>
    public static void Guide(int key, bool isTaught = true)
    {
        var guide = Server.db_account.guideQuest;
        guide.NewData(znE_QUEST_GROUP_TYPE.Guide, Find<znDataInfoQuest>(key, znDataInfoType.GuideQuest)!, Server);
        guide.value = 0;
        guide.TutoDone(isTaught);
        Server.db_account.SaveQuest();
        if (znTutorialManager.Instance.current is { } lesson) znTutorialManager.Instance.EndTutorial(lesson);
        znGuideQuestInfoPacket2.Request();
    }
}
