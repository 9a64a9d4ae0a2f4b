/*
 * Runs WardenCheck over tables that hold one warden and little else, and compares the faults that
 * it returns. WithWarden loads the least that a warden needs, a character with its stats, and each
 * test adds the rows that it wants to be found. The check reads the loaded tables, so Load must
 * come before Run.
 */
namespace Wardens.Game.Tests;

public sealed class WardenCheckTests : GameDataTest
{
    [Fact]
    public void The_warden_check_reports_tables_that_lack_a_warden()
    {
        WithWarden()
            .With(znDataInfoType.BookInfo, new { Key = 1, CharacterKey = 7 })
            .With(znDataInfoType.IllustGroup, new
            {
                Key = 2, CharacterKey = 7, SkillillustType = "Default", ProfileillustType = "Default", BookillustType = "Default",
                GachaillustType = "Default", BattleIllustType = "Default", PanelIllustType = "Default",
            })
            .With(znDataInfoType.SingleIllust, new { Key = 3, GroupKey = 2, Index = 1 })
            .With(znDataInfoType.SkillIllust, new { Key = 4, IllustKey = 3 }).Load();
        // The text before the colon is the table at fault. BookInfo, IllustGroup, SingleIllust and
        // SkillIllust have their rows and are absent here; the order is part of what is compared.
        Assert.Equal(["Reward", "CharacterCostumeGroup", "CommonIllust", "ProfileIllust", "BookIllust", "GachaIllust", "BattleIllust", "PanelIllust"],
            WardenCheck.Run().Select(fault => fault.Split(':')[0]));
    }

    [Fact]
    public void The_warden_check_reports_coats_that_no_reward_gives()
    {
        // Coat 1 is the default, reward 8 gives coat 2, and nothing gives coat 3.
        WithWarden().With(znDataInfoType.CharacterCostumeGroup, new { Key = 5, OwnerKey = 7 })
            .With(znDataInfoType.CharacterCostume, new { Key = 1, Group = 5, Default = true })
            .With(znDataInfoType.CharacterCostume, new { Key = 2, Group = 5 }).With(znDataInfoType.CharacterCostume, new { Key = 3, Group = 5 })
            .With(znDataInfoType.RewardPackage, new { Key = 9, GetType = "All" })
            .With(znDataInfoType.Reward, new { Key = 8, PackageKey = 9, Type = "Costume", Value = 2, Count = 1, Rate = 100 }).Load();
        // Other tables are still incomplete, so just the last fault is compared. Nothing is
        // asserted about the default coat.
        Assert.Equal("CharacterCostume 3: no reward gives this coat", WardenCheck.Run().Last());
        Assert.DoesNotContain(WardenCheck.Run(), fault => fault.StartsWith("CharacterCostume 2", StringComparison.Ordinal));
    }

    static GameData WithWarden() => new GameData().With(znDataInfoType.Character, new
    {
        Key = 7, TeamType = "Ally", CharacterType = "WardenLeader",
        ClassType = "Archer", Attribute = "Fire", TribeType = "Human", CharacterStat = 1, Open = true, Rotation = true,
    })
        .With(znDataInfoType.CharacterStat, new { Key = 1, BaseStat = 1, LevelStat = 1 }).With(znDataInfoType.Stat, new { Key = 1 });
}
