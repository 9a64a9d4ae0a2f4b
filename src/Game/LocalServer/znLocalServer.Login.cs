/*
 * Answers a login from the documents in memory, so Load must have filled them before.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Lets the player into the game.</summary>
    public znResultCode LoginReq()
    {
        // Runs first, so that the answer shows the documents as this call leaves them.
        CountLogin();
        // The tutorial needs both the battle's flag and guide quest 1: at quest 2 it is off even
        // while the flag is set.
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
}
