using System.Globalization;

namespace Wardens.Game;

/// <summary>A row of the game data. It reads its columns while it is made and joins the rows around it in two passes, once all rows are
/// there.</summary>
public abstract class znDataInfoBase
{
    protected znDataInfoBase(RowReader r)
    {
        _key = r.RowKey;
        _name_key = r.TextKey("Name", nameof(_name));
        Load_Trans();
    }

    public int _key { get; }

    /// <summary>The display name in the current language.</summary>
    public string _name { get; protected set; } = "";

    public string _name_key { get; }

    public virtual string GetName() => _name;

    /// <summary>Looks the row's name up again, for another language.</summary>
    public virtual void Load_Trans()
    {
        if (_name_key.Length == 0) return;
        _name = znGameText.GetText(_name_key, false);
        if (_name.Length == 0) PrintError($"Can not find key string : {_name_key} (field : Name)");
    }

    /// <summary>Runs when the rows of all kinds have been read. False ends the load.</summary>
    public virtual bool DoAfterLoad() => true;

    /// <summary>Runs when all rows have been through the first pass and the constants are there. False ends the load.</summary>
    public virtual bool DoSubAfterLoad() => true;

    /// <summary>A new row with the same values; lists are shared.</summary>
    public znDataInfoBase Copy() => (znDataInfoBase)MemberwiseClone();

    protected void PrintError(string text) => Log.Error(LoadError(text).Replace("{0}", $"{_key}"));

    /// <summary>The message of <see cref="PrintError"/>, for <see cref="Join"/> and the reader.</summary>
    protected static string LoadError(string text) => $"Data Load Error \nKey : {{0}}\nMessage : {text}";

    /// <summary>Reports something wrong with a row; with a code, the player sees it too. See <see cref="Fill"/> for the message.</summary>
    internal static void Report(string message, int code, int key, object value, string owner)
    {
        var text = Fill(message, key, value, owner);
        if (code == 0) Log.Error(text);
        else znErrorLog.Print(true, code, text);
    }

    /// <summary>Fills in a message: {0} is the key, {1} the value and {2} the class of a row. Names from the tables in it may have braces of their own.</summary>
    internal static string Fill(string message, int key, object value, string owner) =>
        message.Replace("{0}", key.ToString(CultureInfo.InvariantCulture)).Replace("{2}", owner).Replace("{1}", Convert.ToString(value, CultureInfo.InvariantCulture));

    /// <summary>Reports what is wrong with this row and returns false. See <see cref="Fill"/> for the message.</summary>
    protected bool Fail(string message, object? value = null, int code = 0)
    {
        Report(message, code, _key, value ?? "", GetType().Name);
        return false;
    }

    /// <summary>True while the server time lies between two dates; the end itself counts only when asked for.</summary>
    protected static bool IsNow(DateTime start, DateTime end, bool withEnd = false)
    {
        var now = DataHost.Now.ServerTime();
        return start <= now && (now < end || withEnd && now == end);
    }

    /// <summary>Hands this row to the one that it belongs to. If that is missing, reports the message, in which {1} is the missing key, and returns false.</summary>
    protected bool Join<T>(int key, Action<T> join, string message, int code = 0) where T : znDataInfoBase
    {
        if (Need<T>(key) is not { } owner) return Fail(message, key, code);
        join(owner);
        return true;
    }
}
