using System.Text.Json;

namespace Wardens.Services;

/// <summary>What a local service remembers between two starts, under a name of its own in the player's file.</summary>
sealed class SavedValue<T>(DatabaseFile file, string name, T start)
{
    readonly IDatabase _database = file.At("services");

    public T Value { get; private set; } = file.ReadNow("services", name) is { } json ? JsonSerializer.Deserialize<T>(json)! : start;

    /// <summary>Answers once the value is safe on disk.</summary>
    public void Set(T value, Action<Answer<bool>>? done = null)
    {
        var before = Value;
        Value = value;
        var json = JsonSerializer.Serialize(value);
        if (done is null) _database.Set([name], json);
        else _database.Set([name], json, saved =>
        {
            if (saved.Failed && Equals(Value, value)) Value = before;
            done(saved);
        });
    }
}
