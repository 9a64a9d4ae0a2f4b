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

    /// <summary>Lines that matter less than this are not printed; whoever listens hears them all the same.</summary>
    public static LogLevel Printed { get; set; }

    /// <summary>While it is set, warnings and errors go to it alone: a check tells them in its own words.</summary>
    public static Action<string>? Only { get; set; }

    /// <summary>Hears every line, on the thread that wrote it.</summary>
    public static event Action<LogLine>? Written;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warning(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>Writes an error unless the same text was written this way before: for what would else fill the log each frame.</summary>
    public static void ErrorOnce(string text)
    {
        lock (Gate)
            if (!Seen.Add(text)) return;
        Error(text);
    }

    public static void Write(LogLevel level, string text)
    {
        if (level > LogLevel.Info && Only is { } only)
        {
            only(text);
            return;
        }
        if (level >= Printed) Print(level, text);
        Written?.Invoke(new LogLine(level, text));
    }

    /// <summary>Forgets which errors were already written once.</summary>
    public static void Forget()
    {
        lock (Gate) Seen.Clear();
    }

    /// <summary>Prints a line for whoever started the program, if he can still read it.</summary>
    public static void Print(LogLevel level, string text)
    {
        try
        {
            if (level == LogLevel.Info) Console.Out.WriteLine(text);
            else Console.Error.WriteLine($"{(level == LogLevel.Error ? "error" : "warning")}: {text}");
        }
        catch (IOException)
        {
            // The terminal was closed, or the file in which a desktop keeps such lines lies on a full disk: the game goes on.
        }
    }
}
