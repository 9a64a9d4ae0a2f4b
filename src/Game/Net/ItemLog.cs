/*
 * Names the reasons for which goods change and passes each change on to be logged. A caller gives
 * ItemLog.Add the amounts and a znLogReason, and Add hands them to znVirtualServerManager without
 * keeping anything. The record holds the same figures together with the user's id, and its reason
 * as text.
 */
namespace Wardens.Game;

/// <summary>Why the player's goods changed: I for an increase, D for a decrease.</summary>
public enum znLogReason
{
    /// <summary>
    /// Unknown is 0 and thus the default; the others count on from it, so D_RequestChange is 1, and
    /// a name inserted midway shifts all that follow.
    /// </summary>
    Unknown, D_RequestChange, D_RequestImmediatelyDone, D_ResetLeader, I_ResetLastLoginTick, I_ResetTicket, I_ResetAllStart, I_ResetDailyStart,
    I_ResetDailyEnd, I_ResetWeeklyStart, I_ResetWeeklyEnd, I_ResetWeekly2Start, I_ResetWeekly2End, I_ResetAllEnd, I_ResetException,
    /// <summary>
    /// EventDataResource writes these names out as text, so correcting a spelling such as
    /// I_RuneDismentle would change what the log says.
    /// </summary>
    D_ImmediatelyOfflineRewardGet, I_RuneDismentle, D_RuneInventoryLevelup, I_RuneGet, I_RuneGetOptions, D_RuneBeforeCombine, I_RuneAfterCombine,
    D_RuneBeforeOptionChange, I_RuneAfterOptionChange, D_RuneDestroy, D_ShopPurchase, D_SkillLevelup, D_SkillLearn, D_NickNameChange,
    I_AdventureEpisodeReward, I_AdventureEpisodeRewardAll, I_EndBattle, I_KillMobReward, I_BattleClearReward, D_Stamina_Use, I_BattlePassReward,
    I_BattlePassRewardAll, I_RequestRewardItem, I_EventReward, I_EventRewardAll, I_EventReward_Lottery_ver1, I_EventReward_Timing, I_InventoryUse,
    D_InventoryUse, I_CollectReward, I_SubQuestFinalReward, I_QuestReward, I_QuestRewardAll, I_RankingReward, I_PostGet, I_ShopSubscription,
    I_ImmediatelyOfflineReward, I_Attendance, I_ShopReward, I_ShopGachaReward, I_ShopGachaMileageExchange, I_ShopGachaLevelReward, I_StarCountReward,
    /// <summary>
    /// I_LeaderGradeUp and D_LeaderGradeUp differ by the prefix alone, so it is part of the reason
    /// and cannot be dropped.
    /// </summary>
    I_ShopPurchaseReward, D_ShopPurchase_Cash, D_ShopPurchase_Personal, D_ShopGacha, I_ShopPruchaseReward_Contents, I_LeaderGradeUp, D_LeaderGradeUp,
    D_LeaderGradeUp_Material, I_BattleReward_Ranking, I_BattleReward_ContentsSweep, I_Shop_Special_Reward, I_Shop_Special_RewardAll,
    /// <summary>
    /// Exeption_Log, like Unknown, has no prefix and tells no direction.
    /// </summary>
    I_ShopPurchase_BattlePass, I_GuideQuest, I_RepeatQuest, I_AccountBuffLevel, Exeption_Log, I_SpecialWeapon, D_SpecialWeapon, D_SpecialWeaponLevelUp,
    I_SpecialWeaponMake, D_SpecialWeaponMake, I_Costume, I_EventQuestReward, I_EventQuestRewardAll, I_TutorialGachaCharacter, D_TutorialGachaCharacter,
    I_InappPurchasingStart, I_InappPurchasingSuccess, I_InappPurchasingFail, I_InappPurchasingReceiptFail, I_InappPurchasingCheck, D_Artifact_Gacha,
    D_Rune_Summon, I_CommonPass_Reawrd, I_EventRouletteReward, D_LotteryEventRefresh, D_LotteryEventGacha, D_TimingEventPlay,
    I_BastionMasterCastleSelect, I_BastionMasterRewardGet, I_GetPickUpStepReward, I_GetStoryMileageReward, D_StoryTicket, I_ExChangePoint,
    D_ExChangeStone, I_ExChangeItem
}

/// <summary>A change of what the player has, or a step of a purchase.</summary>
public sealed record znItemLogRecord(string USER_ID, string TKEY, double ADD, double PREV, double NEXT, string LOG_REASON);

/// <summary>Notes how the player's goods change, for those who study the game.</summary>
public static class ItemLog
{
    /// <summary>
    /// Nothing is checked or worked out here: the caller must see that before plus change gives
    /// after, and a change of 0 is passed on too, unlike in EventDataResource.
    /// </summary>
    public static void Add(string what, double change, double before, double after, znLogReason reason) =>
        znVirtualServerManager.instance.AddLog(what, change, before, after, reason);
}
