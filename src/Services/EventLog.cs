using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wardens.Services;

/// <summary>Takes notes of what players do, for those who study it: a name and its values. Nothing in the game waits for it.</summary>
public interface IEventLog
{
    /// <summary>Ask this before putting values together: while off, an event should cost nothing.</summary>
    bool IsOn { get; }

    void Write(string name, IReadOnlyDictionary<string, object?> values);
}

/// <summary>Appends the events to a file, one JSON object a line. Without a file it is off.</summary>
public sealed class EventFile(string? path, ServiceContext context) : IEventLog
{
    static readonly JsonSerializerOptions Options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    public bool IsOn { get; private set; } = !string.IsNullOrEmpty(path);

    public void Write(string name, IReadOnlyDictionary<string, object?> values)
    {
        if (!IsOn) return;
        try
        {
            File.AppendAllText(path!, JsonSerializer.Serialize(new { time = context.Time.GetUtcNow(), name, values }, Options) + "\n");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            IsOn = false;
            context.Report($"No more events are written to {path}: {e.Message}");
        }
    }
}
