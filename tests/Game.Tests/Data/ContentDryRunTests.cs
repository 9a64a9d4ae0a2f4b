/*
 * Copies the game's content into the folder of the test, spoils one file by replacing text, and
 * starts a local game on the copy. Try runs the dry run, and GameData.Lines gathers what is logged
 * meanwhile. A fault may be logged or thrown, and both must end up as a line that contains the
 * expected words.
 */
namespace Wardens.Game.Tests;

/// <summary>The dry run of the content finds faults that would stop the game at its start.</summary>
public sealed class ContentDryRunTests : FolderTest
{
    [Theory]
    [InlineData("settings.json", "{", "{{", "settings.json: ")]
    [InlineData("server/ServerConnect.json", "Local_GLOBAL", "Local_GLOBE", "ServerConnect.json names no login database")]
    [InlineData("texts/StringFilterText.json", "{", "{{", "StringFilterText: ")]
    [InlineData("sound/instruments.sound", "instrument lute", "instrument lute\n  loud 5", "instruments.sound(")]
    [InlineData("sound/Sounds.xml", "Sound=\"Gulp\"", "Sound=\"Gulpp\"", "Sounds(12): ")]
    [InlineData("scripts/GameTipList.json", "GameTips", "GameTipps", "GameTipps")]
    [InlineData("layouts/UIMessageBox.xml", "BTN_OK", "BTN_OKK", "UIMessageBox lacks Button 'BTN_OK'")]
    public void The_dry_run_reports_a_fault_with_its_file(string file, string good, string bad, string fault)
    {
        var content = Path.Combine(Folder, "content");
        foreach (var from in Directory.EnumerateFiles(TestGame.Content, "*", SearchOption.AllDirectories))
        {
            var to = Path.Combine(content, Path.GetRelativePath(TestGame.Content, from));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(from, to);
        }
        var path = Path.Combine(content, file);
        var text = File.ReadAllText(path);
        // Without this check a changed content file would leave the replacement without effect,
        // and the test would fail later with a misleading reason.
        Assert.Contains(good, text);
        File.WriteAllText(path, text.Replace(good, bad));

        using var before = new HostsBefore();
        Assert.Contains(GameData.Lines(() => Try(content)), line => line.Contains(fault));
    }

    void Try(string content)
    {
        using var app = new App(new AppSetup { Content = content, Data = Path.Combine(Folder, "player") });
        try
        {
            GameHost.BeginLocal(app, GameSettings.Read(content));
            ContentDryRun.Run(app);
        }
        catch (InvalidDataException refused)
        {
            // Content can also be refused by an exception, which ends the start early. Logging its
            // message puts it among the lines that the test searches; other exceptions are not
            // caught here.
            Log.Error(refused.Message);
        }
    }
}
