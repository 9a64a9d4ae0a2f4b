/*
 * Finds the content folder by climbing from the folder of the running program until a parent holds
 * one.
 */
namespace Wardens.Game.Tests;

static class TestGame
{
    /// <summary>The content folder of this checkout.</summary>
    public static string Content { get; } = Above(new DirectoryInfo(AppContext.BaseDirectory));

    static string Above(DirectoryInfo folder) =>
        Directory.Exists(Path.Combine(folder.FullName, "content")) ? Path.Combine(folder.FullName, "content") : Above(folder.Parent!);
}
