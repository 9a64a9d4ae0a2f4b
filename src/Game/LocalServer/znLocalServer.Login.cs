namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Lets the player into the game.</summary>
    public znResultCode LoginReq()
    {
        if (db_battle.isTutorialBattle) WinFirstBattle();
        CountLogin();
        return Answer(new znLoginPacket.ResponseData
        {
            goodsInfo = db_account.goodsInfo, pcInfo = db_player.info, statLevel = db_player.stats,
            collectRewardInfo = db_account.collectedRewardList, profileLeaders = db_account.profileLeaders, threeDayPass = db_account.threeDayPassInfo,
            isAttedance = db_account.isAttendance, attendance = db_account.attendance,
            isTutorial = db_battle.isTutorialBattle && db_account.guideQuest.key == 1,
            portraitId = db_account.portraitId, portraitFrameId = db_account.portraitFrameId, profileIntroduce = db_account.profileIntroduce,
            isFirstLogin = db_account.firstLogin, isDungeonPlus = db_account.isDungeonPlus, isRunePlus = db_account.isRunePlus,
        });
    }

    /// <summary>There are no battles yet: the first one counts as won, and pays what an evening on the road would.</summary>
    void WinFirstBattle()
    {
        db_battle.ClearTutorial();
        if (GameHost.Settings.FirstEveningGold is not (> 0 and var gold)) return;
        db_worldmap.stageClearInfo.clearIndex = 1;
        db_worldmap.SaveStageClearInfo();
        GetWorldMapClearInfos();
        ProcessRewards([new znRewardInfoParam { pType = znRewardType.Goods, pValue = (int)znE_GOODS_TYPE.Gold, pCount = gold }], znLogReason.I_BattleClearReward);
        UpdateQuest(znE_QUEST_TYPE.StageClear, "", "", 0);
    }
}
