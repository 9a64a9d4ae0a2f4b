/*
 * Maps each kind of screen to the title above it and the goods displayed there. Screens are
 * identified by znE_NEED_GOODS_CONTENTS, and ScreenBar.ByScreen holds one row for each kind that
 * has a bar. A main screen and the action inside it can have separate rows: SkillInfo has a title
 * and three goods, while SkillLevelup has no title and only the SkillPoint that is paid. Both
 * enums are imported statically so that the table can use bare names; a bare name that exists in
 * both would be ambiguous and would not compile.
 */
using static Wardens.Game.znE_GOODS_TYPE;
using static Wardens.Game.znE_NEED_GOODS_CONTENTS;

namespace Wardens.Game;

/// <summary>The kinds of screens and of what is paid in them.</summary>
public enum znE_NEED_GOODS_CONTENTS
{
    /// <summary>
    /// Values are numbered by position from None = 0, so Count, which must stay last, equals the
    /// number of kinds before it, 60. A new kind put in the middle shifts the number of all later
    /// ones, which matters wherever a kind is kept or passed as a number.
    /// </summary>
    None, Lobby, CharacterInfo, Levelup, SkillInfo, SkillLevelup, ItemInfo, ItemLevelup, Inventory, TrainingCenter, MemberLevelup,
    LeaderInfo, LeaderLevelup, LeaderSkillLevelup, CollectInfo, Contents, ContentsGold, ContentsItem, ContentsSkill, ContentsRune,
    ContentsLavaGolem, RuneInfo, RuneOption, RuneOptionChange, ResetLeader, WorldMap, WorldMapSector, BattleDeck, MissionInfo, Shop,
    Library, Relation, Adventure, GachaCharacter, GachaEquipment, GachaSkill, Garrison, CastleManagement, SubQuest,
    CastleManagementReward, RequestBoard, IllustratedGuide, Ranking, Ranking_Damage, Ranking_Survival, ContentsExp,
    GachaPickUpCharacter, GachaSpecialWeapon, Trial, LeaderPotential, LeaderPotentialTap, Artifact, ArtifactGacha, RuneSummon,
    CommonPass, InfiniteKill, StoryContents, GachaPickUpSpecialWeapon, ExChange, IllustBook, Count
}

/// <summary>The title over a kind of screen, where it has one, and the goods that are shown beside it or paid there.</summary>
sealed record ScreenBar(string? Title, params znE_GOODS_TYPE[] Goods)
{
    /// <summary>
    /// None, CastleManagementReward and Count have no row, so reading them with the indexer throws
    /// KeyNotFoundException; use TryGetValue where the kind may lack a bar. A null title differs
    /// from an empty one: WorldMapSector and MissionInfo have "", which passes a test for null.
    /// Goods keep the order written here, so Garrison yields Gold, Crystal, KExp, ItemPoint. A key
    /// written twice raises no error, as the later row replaces the earlier. The dictionary and its
    /// arrays are shared and can be changed, so callers should only read them.
    /// </summary>
    public static readonly Dictionary<znE_NEED_GOODS_CONTENTS, ScreenBar> ByScreen = new()
    {
        [Lobby] = new(null, Gold, Crystal),
        [CharacterInfo] = new("GT_CharacterInfo", Gold, Crystal),
        [Levelup] = new(null, Gold),
        [SkillInfo] = new("GT_Skill", Gold, Crystal, SkillPoint),
        [SkillLevelup] = new(null, SkillPoint),
        [ItemInfo] = new("GT_Item", Gold, Crystal, ItemPoint),
        [ItemLevelup] = new(null, ItemPoint),
        [Inventory] = new("GT_Inventory", Gold, Crystal),
        [TrainingCenter] = new("GT_TrainingCenter", Gold, KExp),
        [MemberLevelup] = new(null, Gold),
        [LeaderInfo] = new("GT_LeaderInfo", Gold, Crystal, KExp, ItemPoint),
        [LeaderLevelup] = new(null, KExp),
        [LeaderSkillLevelup] = new(null, KExp),
        [CollectInfo] = new("GT_CollectInfo", Gold, Crystal),
        [Contents] = new("GT_Contents", Gold, Crystal),
        [ContentsGold] = new("GT_Contents", Gold, Stamina_Gold),
        [ContentsItem] = new("GT_Contents", Crystal, ItemPoint, Stamina_Item),
        [ContentsSkill] = new("GT_Contents", Gold, Crystal, SkillPoint, Stamina_Skill),
        [ContentsRune] = new("GT_Contents", Gold, Crystal, Stamina_Rune),
        [ContentsLavaGolem] = new("GT_Contents", Gold, Crystal, Stamina_LavaGolem),
        [RuneInfo] = new("GT_RuneLab", Gold, Crystal, RuneTicket, RuneDismentle),
        [RuneOption] = new("GT_RuneOptionChange", Gold, Crystal, RuneTicket, RuneDismentle),
        [RuneOptionChange] = new(null, RuneDismentle),
        [ResetLeader] = new(null, Crystal),
        [WorldMap] = new("GT_WorldMap", Gold, Crystal),
        [WorldMapSector] = new("", Gold, Crystal),
        [BattleDeck] = new("GT_BattleReady", Gold, Crystal),
        [MissionInfo] = new("", Gold, Crystal),
        [Shop] = new("GT_Shop", Gold, Crystal, ShopMileage),
        [Library] = new("GT_Library", Gold, Crystal),
        [Relation] = new("GT_Relation", Gold, Crystal),
        [Adventure] = new("GT_Adventure", Gold, Crystal),
        [GachaCharacter] = new("GT_Shop", Crystal, MemberTicket),
        [GachaEquipment] = new("GT_Shop", Crystal, ItemTicket),
        [GachaSkill] = new("GT_Shop", Crystal, SkillTicket),
        [Garrison] = new("GT_Garrison", Gold, Crystal, KExp, ItemPoint),
        [CastleManagement] = new("GT_Castle_Management", Gold, Crystal, KExp, ItemPoint),
        [SubQuest] = new("GT_SubQuest", Gold, Crystal),
        [RequestBoard] = new("GT_Request_Board", Gold, Crystal),
        [IllustratedGuide] = new("GT_Leader_Illustrated_Guide", Gold, Crystal),
        [Ranking] = new("GT_Ranking", Gold, Crystal),
        [Ranking_Damage] = new("GT_Ranking", Stamina_RankingDamage, ContentsPoint_Ranking),
        [Ranking_Survival] = new("GT_Ranking", Gold, Crystal),
        [ContentsExp] = new("GT_Contents", Gold, KExp, Stamina_Exp),
        [GachaPickUpCharacter] = new("GT_Shop", CharacterPickUpTicket),
        [GachaSpecialWeapon] = new("GT_Shop", Crystal, SpecialWeaponTicket),
        [Trial] = new("GT_Trial", Gold, Crystal, Stamina_Trial, TrialPoint),
        [LeaderPotential] = new("GT_LeaderInfo", PotentialDice),
        [LeaderPotentialTap] = new("GT_LeaderInfo", Gold, Crystal, PotentialDice),
        [Artifact] = new("GT_Artifact", Gold, Crystal, ArtifactTicket),
        [ArtifactGacha] = new(null, ArtifactTicket),
        [RuneSummon] = new(null, RuneTicket),
        [CommonPass] = new("GT_CommonPass", Gold, Crystal),
        [InfiniteKill] = new("GT_Contents", Gold, Crystal, InfiniteGoodsPoint1),
        [StoryContents] = new("GT_StoryTitle", Stamina_Story),
        [GachaPickUpSpecialWeapon] = new("GT_Shop", Crystal, SpecialWeaponTicket),
        [ExChange] = new("GT_ExChageTitle", ExChangePoint),
        [IllustBook] = new("GT_IllustPanel", Gold, Crystal),
    };
}
