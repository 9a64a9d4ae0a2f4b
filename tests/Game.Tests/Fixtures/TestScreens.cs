/*
 * Stands in for the screens of the game by turning each call into one line of text in Told, in the
 * order of the calls. Nothing is opened, and the callbacks of a message box are not invoked.
 */
namespace Wardens.Game.Tests;

/// <summary>Records which screens are opened, and the messages that the player gets.</summary>
sealed class TestScreens : IScreens
{
    public readonly List<string> Told = [];

    /// <summary>
    /// A table row is written by its key, anything else by its own text.
    /// </summary>
    public void OpenPanel(string name, object? about, params ReadOnlySpan<(znUIMetaType Type, int Value)> metas) =>
        Told.Add($"{name}{(about is null ? "" : $" {(about as znDataInfoBase)?._key ?? about}")}{Write(metas)}");

    public void OpenPopup(string name, params ReadOnlySpan<(znUIMetaType Type, int Value)> metas) => Told.Add($"{name}{Write(metas)}");

    public void Refresh(string panel) => Told.Add($"refresh {panel}");

    public void MessageBox(string message, Action? cb_ok, Action? cb_cancel) => Told.Add(message);

    static string Write(ReadOnlySpan<(znUIMetaType Type, int Value)> metas) =>
        string.Concat(metas.ToArray().Select(meta => $" {meta.Type}={meta.Value}"));
}
