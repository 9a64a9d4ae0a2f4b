/*
 * Names the kinds of goods that rows and checks refer to, such as the point type of a pass season
 * or the ticket that an artifact draw costs.
 */
namespace Wardens.Game;

/// <summary>What a player's purse holds; Count stands for none.</summary>
public enum znE_GOODS_TYPE
{
    /// <summary>
    /// Values follow the position, from Gold = 0 to Count = 36, so a member inserted before others
    /// renumbers them.
    /// </summary>
    Gold, Crystal, KExp, SkillPoint, ItemPoint, RuneDismentle, MemberTicket, ItemTicket, Stamina_Gold, Stamina_Exp, Stamina_Item,
    Stamina_Skill, Stamina_Rune, Stamina_RankingDamage, BattlePassPoint, ContentsPoint_Ranking, ShopMileage, SpecialWeaponTicket,
    Stamina_Trial, TrialPoint, SkillTicket, PotentialDice, ArtifactTicket, RuneTicket, Stamina_LavaGolem, Stamina_Event1,
    InfiniteGoodsPoint1, EventShopCoin_01, EventShopCoin_02, EventShopCoin_03, BattlePassPoint2, EventShopCoin_04, CharacterPickUpTicket,
    Stamina_Story, EventShopCoin_05, ExChangePoint, Count
}
