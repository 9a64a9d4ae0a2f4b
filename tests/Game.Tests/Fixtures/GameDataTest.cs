using System.Text.Json;

namespace Wardens.Game.Tests;

/// <summary>A test with a clock, dice, texts and a player of its own.</summary>
[Collection(nameof(GameData))]
public abstract class GameDataTest : IDisposable
{
    readonly HostsBefore _before = new();

    protected GameDataTest()
    {
        znGameText.Clear();
        Log.Forget();
    }

    /// <summary>Sets the server time.</summary>
    protected static string Now { set => DataHost.Now = DataHost.Now with { ServerTime = () => At(value) }; }

    /// <summary>Every random draw gives this fraction of its range.</summary>
    protected static double Dice { set => DataHost.Now = DataHost.Now with { Random = new Loaded(value) }; }

    /// <summary>Sets the game texts, by their keys.</summary>
    protected static void Texts(params (string Key, string Text)[] texts)
    {
        znGameText.Clear();
        znGameText.LoadTextJson(JsonSerializer.Serialize(texts.ToDictionary(text => text.Key, text => text.Text)), znTextKind.Start);
    }

    protected static DateTime At(string time) => Cells.TryDate(time, out var date) ? date : throw new ArgumentException(time);

    protected static T Row<T>(int key) where T : znDataInfoBase => GameData.Manager.GetDataInfo<T>(key, RowClass<T>.Kind)!;

    protected static IEnumerable<int> Keys(IEnumerable<znDataInfoBase> rows) => rows.Select(row => row._key);

    public virtual void Dispose()
    {
        _before.Dispose();
        GC.SuppressFinalize(this);
    }
}

/// <summary>Random numbers that always lie at the same fraction of their range.</summary>
sealed class Loaded(double part) : Random
{
    public override int Next(int maxValue) => (int)Math.Round(part * (maxValue - 1));
}
