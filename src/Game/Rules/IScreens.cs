namespace Wardens.Game;

/// <summary>The kinds of parameters that a screen can be opened with; each screen gives them their meaning.</summary>
public enum znUIMetaType { None, Tap, ClassType, ItemType, SkillType, RuneTap, key, UID, NoSetData, KeepTap, AutoSetMember, SubTap }

/// <summary>How rules and answers reach the screens, which they know by name only.</summary>
public interface IScreens
{
    /// <summary>Shows a panel with its parameters; a panel that is about one thing also gets that.</summary>
    void OpenPanel(string name, object? about = null, params ReadOnlySpan<(znUIMetaType Type, int Value)> metas) => Missing(name);

    void OpenPopup(string name, params ReadOnlySpan<(znUIMetaType Type, int Value)> metas) => Missing(name);

    /// <summary>Goes to the lobby and opens a panel there.</summary>
    void OpenInLobby(string panel) => Missing(panel);

    /// <summary>Fills a panel anew if it is the current one.</summary>
    void Refresh(string panel)
    {
    }

    /// <summary>Tells the player something, or asks when there is a second answer.</summary>
    void MessageBox(string message, Action? cb_ok = null, Action? cb_cancel = null);

    static void Missing(string name) => Log.Error($"There is no screen {name}");
}
