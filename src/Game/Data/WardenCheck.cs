/*
 * Compares the loaded tables with each other and yields a line for each gap it finds around an
 * open character of type WardenLeader. Run passes each such row to OfWarden, which first looks him
 * up in the listed tables and then looks for a reward for each of his coats. The sequence is lazy,
 * so the tables must stay loaded until it has been read through.
 */
namespace Wardens.Game;

/// <summary>Checks that every warden can join the watch, stands in each table that shows him somewhere, and can get each of his coats.</summary>
public static class WardenCheck
{
    /// <summary>All faults. The tables must be loaded.</summary>
    public static IEnumerable<string> Run() => All<znDataInfoCharacter>().Where(row => row is { characterType: znCharacterType.WardenLeader, isOpen: true }).SelectMany(OfWarden);

    static IEnumerable<string> OfWarden(znDataInfoCharacter warden)
    {
        var key = warden._key;
        // Takes the first picture with index 1 in a group of this warden; IsPlaced accepts that
        // one alone. Null rather than 0 stands for none, so an illustKey of 0 is no match.
        var picture = All<znDataInfoSingleIllust>().FirstOrDefault(row => row is { index: 1 } && Find<znDataInfoIllustGroup>(row.groupKey)?.characterKey == key)?._key;
        (string Table, bool HasHim)[] tables =
        [
            ("Reward", All<znDataInfoReward>().Any(row => row.type == znRewardType.Leader && row.value == key)),
            ("CharacterCostumeGroup", warden.costumeGroup is { costumeList.Count: > 0 }),
            ("BookInfo", All<znDataInfoBookInfo>().Any(row => row.characterKey == key)),
            ("SingleIllust", picture is not null),
            ("CommonIllust", All<znDataInfoCommonIllust>().Any(row => row.characterKey == key)),
            ("SkillIllust", IsPlaced<znDataInfoSkillIllust>()),
            ("ProfileIllust", IsPlaced<znDataInfoProfileIllust>()),
            ("BookIllust", IsPlaced<znDataInfoBookIllust>()),
            ("GachaIllust", IsPlaced<znDataInfoGachaIllust>()),
            ("BattleIllust", IsPlaced<znDataInfoBattleIllust>()),
            ("PanelIllust", IsPlaced<znDataInfoPanelIllust>()),
        ];
        // Without a costume group there are no coats to check; the CharacterCostumeGroup entry
        // above reports that gap.
        var coats = (warden.costumeGroup?.costumeList ?? []).Where(coat => !coat.isDefault
            && !All<znDataInfoReward>().Any(row => row.type == znRewardType.Costume && row.value == coat._key));
        return tables.Where(table => !table.HasHim).Select(table => $"{table.Table}: no row for the warden {key}")
            .Concat(coats.Select(coat => $"CharacterCostume {coat._key}: no reward gives this coat"));

        bool IsPlaced<T>() where T : znIllustPlacement => All<T>().Any(row => row.illustKey == picture);
    }
}
