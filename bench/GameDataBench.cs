/*
 * Compares the time znDataInfoManager takes to load a large generated document with the time the
 * JSON parser alone needs for the same text, and measures the memory that the loaded tables hold.
 * Run builds the text once, alternates both timings, and reports their medians. It then loads a
 * document with empty sheets, and the drop in memory is the size of the tables. The shared manager
 * is left with those empty sheets, so whatever runs next has to load its own data.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>Loads game data of 50,000 rows, against the bare parsing of the same text.</summary>
public static class GameDataBench
{
    /// <summary>The median times, and how much the loaded tables keep.</summary>
    public readonly record struct Result(double ParseMilliseconds, double LoadMilliseconds, long DocumentBytes, long KeptBytes)
    {
        /// <summary>
        /// Ratios depend less on the speed of the machine than bare times do: 300 ms of loading
        /// against 100 ms of parsing is 3.
        /// </summary>
        public double TimesParse => LoadMilliseconds / ParseMilliseconds;
        public double TimesDocument => (double)KeptBytes / DocumentBytes;
    }

    public static Result Run(int runs = 15)
    {
        var text = Document();
        var manager = znDataInfoManager.Instance;
        var (parse, load) = (new List<double>(), new List<double>());

        // Turn by turn, so that other work of the machine slows both. The first runs only warm up.
        for (var run = -10; run < runs; run++)
        {
            // Both timings get the same string, and the parsed document is disposed at once, so
            // its pooled buffers can be used again by the next run.
            var (bare, ours) = (Time(() => JsonDocument.Parse(text).Dispose()), Time(() =>
            {
                if (!manager.LoadData(text)) throw new InvalidOperationException("The document of the benchmark does not load.");
            }));
            if (run < 0) continue;
            parse.Add(bare);
            load.Add(ours);
        }

        // Passing true collects garbage first, so the figure is close to what is still referenced,
        // not what the runs left behind.
        var full = GC.GetTotalMemory(true);
        manager.LoadData(Empty().ToJsonString());
        // The text is pure ASCII, so its length in characters is also its size in bytes as UTF-8.
        // Arguments are evaluated in order, and the second memory reading comes after the empty
        // load.
        return new(Times.Median(parse), Times.Median(load), text.Length, full - GC.GetTotalMemory(true));
    }

    static double Time(Action action)
    {
        // Collects beforehand, so that garbage of the previous timing is not charged to this one.
        GC.Collect();
        return Times.Of(action);
    }

    static JsonObject Empty()
    {
        var sheets = new JsonObject();
        for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++) sheets[kind.ToString()] = new JsonArray();
        return new JsonObject { ["DataNo"] = "1", ["GameData"] = sheets, ["OtherDataOne"] = new JsonObject(), ["OtherDataList"] = new JsonObject() };
    }

    internal static string Document()
    {
        var document = Empty();
        // Keys run from 1 to count. The row is typed as object, so the serializer writes the
        // properties of its runtime type, and their names become the column names.
        void Add(znDataInfoType kind, int count, Func<int, object> row)
        {
            var sheet = (JsonArray)document["GameData"]![kind.ToString()]!;
            for (var key = 1; key <= count; key++) sheet.Add(JsonSerializer.SerializeToNode(row(key)));
        }
        Add(znDataInfoType.ItemStat, 10000, key => new { Key = key, Attack = key, AtkIncRate = 0.05, Critical = 0.1, HP = key * 12, DamageReduction = 0.02, MoveSpeed = 0 });
        Add(znDataInfoType.Item, 10000, key => new
        {
            Key = key, Name = $"GT_Item_{key}", ItemType = "Armor", BaseStat = key,
            LevelStat = key, NextKey = 0, Icon = $"armor_{key % 300}", Grade = key % 6, StarGrade = key % 3, CollectBuff = 0,
        });
        // The second package is at most 2000 + 1000 = 3000, the last key of the package sheet.
        Add(znDataInfoType.RewardGroup, 2000, key => new { Key = key, GetType = "One", Packages = $"{key}, {key + 1000}" });
        Add(znDataInfoType.RewardPackage, 3000, key => new { Key = key, GetType = "All", Rate = 50 });
        // The remainder plus one stays within the package keys 1 to 3000: reward 2999 goes to
        // package 3000, and reward 3000 to package 1.
        Add(znDataInfoType.Reward, 10000, key => new { Key = key, Type = "Goods", Value = "Gold", Count = key, Rate = 100, PackageKey = key % 3000 + 1, Desc = "" });
        Add(znDataInfoType.SpawnGroup, 1000, key => new { Key = key });
        // The 6000 rows spread evenly over the 1000 groups, six to each.
        Add(znDataInfoType.SpawnData, 6000, key => new
        {
            Key = key, SpawnGroup = key % 1000 + 1, CharacterKey = key % 40,
            Level = key % 90, Count = 3, IsBoss = false, SkillCount = 1, SkillLevel = key % 9, Attribute = "Fire",
        });
        Add(znDataInfoType.GuideQuest, 3000, key => new
        {
            Key = key, Name = $"GT_Guide_{key}", Type = "StageClear", Index = key,
            SubType1 = "MainStage", SubType2 = "", Param1 = key, RewardKey = 1, MoveTooltip = "GT_Tip_Map", Next = key + 1, Tutorial = "",
        });
        Add(znDataInfoType.Dialog, 5000, key => new
        {
            Key = key, TitleKey = $"GT_Speaker_{key % 30}", DescKey = $"GT_Line_{key}", IllustKey = 1001,
            FocusingKey = 0, SectorKey = 0, FocusingMove = false, FocusingEffect = true, Direction = "Left", Type = "Start", StoryIllust = "", AddTextType = "None",
        });
        return document.ToJsonString();
    }
}
