/*
 * Ties each kind of row to its table by name and by number. znDataInfoManager looks for a sheet
 * named like the kind, ends the load when there is none, and uses the number as the index into its
 * array of tables. Both join passes follow this order, so moving a member changes which rows join
 * first. Rows of all kinds are read before the first pass, so a row can also join one of a later
 * kind.
 */
namespace Wardens.Game;

/// <summary>The kinds of game data. A kind's name is the name of its table, its number the order in which the rows join one
/// another.</summary>
public enum znDataInfoType
{
    /// <summary>
    /// Character must stay first: the loops over the tables start at it, so a kind placed before it
    /// would get no rows.
    /// </summary>
    Character, CharacterStat, Stat, Skill, Buff, BuffStat, BuffCondition, SpawnData, SpawnGroup, Sector, Stage, Region, Item, ItemStat,
    Inventory, RewardGroup, RewardPackage, Reward, OfflineReward, ContentsGroup, Contents, ContentsStage, BastionMasterLevelGap,
    GuideQuest, DailyQuest, WeekQuest, Achieve, ShopCategory, ShopPackage, Shop, ShopGroup, ShopPersonal, ShopCondition, ShopContents,
    ShopDiscount, ShopVip, AddBuff, AddBuffStat, Relation, PassDailyQuest, PassWeeklyQuest, PassAchieveQuest, PassReward,
    PassRewardSeason, Portrait, PortraitFrame, PortraitQuest, Dialog, DialogContents, DialogSubQuest, DialogRanking, DialogTrial,
    DialogStory, SubQuest, SubQuestGroup, SubQuestStage, ContentsHelpGroup, RequestGroup, Request, RequestLevel, RequestReward,
    RequestName, RepeatQuest, RankingGroup, Ranking, RankingSeason, Event, EventReward, EventQuest, EventQuestGroup, EventParam,
    EventBanner, EventQuestParam, EventTimeReward, EventRewardGruop, ShopSpecialRewardGroup, ShopSpecialReward, CharacterCostume,
    CharacterCostumeGroup, SpecialWeapon, Trial, TrialQuest, ClearReward, ClearRewardGroup, PlayerDeckGroup, PlayerDeckFormation,
    PlayerDeckMemberInfo, PlayerSkill, GachaLevelGroup, GachaRateInfo, GachaLevelRewardGroup, GachaLevelRewardInfo, Artifact,
    ArtifactLevelInfo, AttendPassReward, WorldMapRegion, WorldMapStage, CommonPassGroup, CommonPassRewardInfo, CommonPassQuest,
    RelayShopGroup, RelayShop, RelayShopBuyReward, GachaPickUpRewardGroup, GachaPickUpRewardInfo, StoryGroup, StoryStage, ExChangeGroup,
    ExChangePackage, ExChangeItem, ExChangeWardenValue, ExChangeHeroEquipValue, ExChangeHeroSkillValue, ExChangeSpecialWeaponValue,
    IllustGroup, SingleIllust, CommonIllust, SkillIllust, ProfileIllust, BookIllust, GachaIllust, BattleIllust, PanelIllust, BookInfo,
    SettingCommunity, IllustBook, IllustBookCategory, IllustBookContent, VipStepGroup, VipStep, PurchaseEventGroup, PurchaseEventItem,
    /// <summary>
    /// Sizes the array of tables and ends the loops over them, so a new kind goes before it.
    /// </summary>
    Count
}
