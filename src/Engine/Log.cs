namespace Wardens.Engine;

/// <summary>How much a line of the log matters.</summary>
public enum LogLevel { Info, Warning, Error }

/// <summary>One line of the log.</summary>
public readonly record struct LogLine(LogLevel Level, string Text);

/// <summary>The one place for all lines that engine and game write; tests read them here.</summary>
public static class Log
{
    static readonly Lock Gate = new();
    static readonly HashSet<string> Seen = [];

    /// <summary>Lines below this level are not printed, but listeners still get them.</summary>
    public static LogLevel MinPrintedLevel { get; set; }

    /// <summary>While this is set, it gets all warnings and errors in place of the log, for a check that reports them in its own words.</summary>
    public static Action<string>? FaultHandler { get; set; }

    /// <summary>Raised for every line, on the thread that wrote it.</summary>
    public static event Action<LogLine>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>Writes an error unless this method has written the same text before; for faults that would fill the log every frame.</summary>
    public static void ErrorOnce(string text)
    {
        lock (Gate)
            if (!Seen.Add(text)) return;
        Error(text);
    }

    public static void Write(LogLevel level, string text)
    {
        if (level > LogLevel.Info && FaultHandler is { } handler)
        {
            handler(text);
            return;
        }
        if (level >= MinPrintedLevel) Print(level, text);
        Written?.Invoke(new LogLine(level, text));
    }

    /// <summary>Forgets which errors were already written once.</summary>
    public static void Forget()
    {
        lock (Gate) Seen.Clear();
    }

    /// <summary>Prints a line to the terminal, if there still is one.</summary>
    public static void Print(LogLevel level, string text)
    {
        try
        {
            if (level == LogLevel.Info) Console.Out.WriteLine(text);
            else Console.Error.WriteLine($"{(level == LogLevel.Error ? "error" : "warning")}: {text}");
        }
        catch (IOException)
        {
            // The terminal was closed, or the file to which the desktop writes these lines is on a full disk: the game goes on.
        }
    }
}
