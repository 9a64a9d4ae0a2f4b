/*
 * Works out the dates of a trial season afresh at each read, through a Term that shifts a
 * recurring row by whole years, so the same row can stop being valid and run again later.
 */
namespace Wardens.Game;

/// <summary>A season of the trial.</summary>
public sealed class znDataInfoTrial(RowReader r) : znDataInfoBase(r)
{
    public int stageKey { get; } = r.Key("StageKey", znDataInfoType.Stage);

    readonly Term _term = new(r, r.Date("StartTime"), r.Date("EndTime"));

    public DateTime startTime => _term.Start;
    public DateTime endTime => _term.End;
    public int clearRewardKey { get; } = r.Key("ClearRewardKey", znDataInfoType.ClearRewardGroup);
    public int normalShopKey { get; } = r.Key("NormalShopKey", znDataInfoType.ShopPackage);
    public int specialShopKey { get; } = r.Key("SpecialShopKey", znDataInfoType.ShopPackage);
    public string desc { get; } = r.TextKey("Desc");

    /// <summary>The season that runs, or else the one that ends last.</summary>
    public static znDataInfoTrial? GetTrialData() =>
        All<znDataInfoTrial>().FirstOrDefault(row => row.IsValid()) ?? All<znDataInfoTrial>().MaxBy(row => row.endTime);

    /// <summary>
    /// At exactly endTime the season is over, since IsNow leaves out the end unless asked.
    /// </summary>
    public bool IsValid() => IsNow(startTime, endTime);

    public string GetDesc() => znGameText.GetText(desc);
}
