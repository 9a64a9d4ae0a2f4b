using System.Diagnostics;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>Looks game texts and rows up, as every screen does all the time.</summary>
public static class TextBench
{
    /// <summary>The nanoseconds that a lookup takes, and the bytes that it allocates, which must be none.</summary>
    public static (double Nanoseconds, double Bytes) Run(int texts = 5000, int rounds = 200)
    {
        var keys = Enumerable.Range(0, texts).Select(i => $"GT_Character_Name_{i}").ToArray();
        znDataInfoManager.Instance.LoadData(GameDataBench.Document());
        var rows = znDataInfoManager.Instance.GetDatas(znDataInfoType.Item).Keys.ToArray();
        znGameText.Clear();
        znGameText.LoadTextJson($$"""{ {{string.Join(',', keys.Select(key => $"\"{key}\": \"text\""))}} }""", znTextKind.Start);
        Look(1);
        var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        Look(rounds);
        var lookups = (double)(texts + rows.Length) * rounds;
        return (Stopwatch.GetElapsedTime(start).TotalNanoseconds / lookups, (GC.GetAllocatedBytesForCurrentThread() - bytes) / lookups);

        void Look(int times)
        {
            for (var i = 0; i < times; i++)
            {
                foreach (var key in keys) znGameText.GetText(key);
                foreach (var key in rows) znDataInfoManager.Find<znDataInfoItem>(key);
            }
        }
    }
}
