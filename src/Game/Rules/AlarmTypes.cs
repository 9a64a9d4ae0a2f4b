/*
 * Names the bits that the alarm checks gather in a znAttrFlags, where an attr of 0 means that
 * nothing waits. Single members are distinct powers of two, so a new one needs a bit that its enum
 * does not use yet. The same number means different things in different enums, so flags pass from
 * one to another by name.
 */
namespace Wardens.Game;

// What red dots stand for. The members are masks, and some of them stand for several.

public enum znLeaderAlarmType { Stat = 2, Skill = 4, Rune = 8, Grade = 16, SpecialWeapon = 32, Potential = 64, Costume = 128 }

public enum znLeaderLevelAlarmType { Levelup = 2 }

public enum znGradeUpAlarmType { GradeUp = 2 }

public enum znRuneAlarmType { RunAutoEquip = 2, MemberAutoSet = 4 }

public enum znMainCharacterAlarmType { Stat = 2, Item = 4, Skill = 8, Skin = 16 }

public enum znMainLevelAlarmType { Leveup = 2, StatLevelup = 4 }

public enum znItemAlarmType
{
    /// <summary>
    /// CheckItem is 2 + 4 + 8 = 14. A combinable weapon sets Weapon and Combine_Weapon together, 2
    /// + 16 = 18, so it shows under both CheckItem and CombineAll.
    /// </summary>
    Weapon = 2, Armor = 4, Accessory = 8, CheckItem = Weapon | Armor | Accessory,
    Combine_Weapon = 16, Combine_Armor = 32, Combine_Accessory = 64, CombineAll = Combine_Weapon | Combine_Armor | Combine_Accessory,
    Equip_Weapon = 128, Equip_Armor = 256, Equip_Accessory = 512, AutoEquipAll = Equip_Weapon | Equip_Armor | Equip_Accessory
}

public enum znSkillAlarmType { Auto_Equip = 2, Auto_Reinforce = 4, Levelup = 8, Reinforce = 16 }

public enum znCollectAlarmType { Leader = 2, Item = 4, SpecialWeapon = 8, Skill = 16 }

/// <summary>
/// Serves the quests of a battle pass too, whose Pass_ groups are mapped to the same three bits.
/// </summary>
public enum znQuestAlarmType { Daily = 2, Week = 4, Achieve = 8 }

/// <summary>The tabs of a season's pass.</summary>
public enum znBattlePassAlarmType { Reward = 2, Daily = 4, Week = 8, Achieve = 16 }

public enum znEventAlarmType { EventInfo = 2, TotalReward = 4, RewardItem = 8, Event = 16, RouletteUse = 32 }

public enum znDungeonAlarmType { Enter = 2, Sweep = 4 }

/// <summary>The pages of the trial.</summary>
public enum znTrialAlarmType { Challenge = 2, ExchangeSpecial = 4, ExchangeNormal = 8, Quest = 16 }

public enum znRankingAlarmType { Info = 2, Reward = 4, Shop = 8 }

public enum znPortraitAlarmType { Portrait = 2, Frame = 4 }

public enum znRequestAlarmType { Request = 4 }

public enum znTimeRewardAlarmType { Immediately = 2 }

/// <summary>The entries of the lobby's menu.</summary>
public enum znMenuAlarmType { Collect = 2, Adventure = 4, Relation = 8, Attendance = 16, SubQuest = 32, Request = 64, Artifact = 128 }
