/*
 * Checks when preferences reach the disk, and what happens if their file is locked, damaged or
 * cannot be written. The tests change values through App.Preferences and read them back with Kept.
 * That helper loads the file through new objects, so a value that exists only in memory does not
 * count as saved.
 */
namespace Wardens.Engine.Tests;

public sealed class PreferencesTests : EngineTest
{
    string? Kept(string name) => new Preferences(new Files(Folder)).Get(name);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Preferences_are_saved_on_pause_and_quit_even_if_another_listener_throws(bool ends)
    {
        var told = 0;
        // The throwing listeners subscribe first, so told reaches 1 only if their exception does
        // not keep later listeners from running.
        App.Paused += _ => throw new InvalidOperationException("broken");
        App.Quitting += () => throw new InvalidOperationException("broken");
        App.Paused += _ => told++;
        App.Quitting += () => told++;
        App.Preferences.Set("music", "0.5");
        if (ends) App.Quit();
        else App.Pause(true);
        Steps(1);
        Assert.Equal((1, "0.5"), (told, Kept("music")));
        Assert.Single(Errors);
    }

    [Fact]
    public void Preferences_are_saved_on_every_scene_change()
    {
        App.Preferences.Set("music", "0.5");
        App.LoadScene("other");
        Steps(1);
        Assert.Equal("0.5", Kept("music"));
    }

    [Fact]
    public void A_failed_save_keeps_the_last_file_and_the_next_one_tries_again()
    {
        App.Preferences.Set("music", "0.5");
        Assert.True(App.Preferences.Save());
        // A folder stands where the new file has to be written.
        var barrier = Directory.CreateDirectory(Path.Combine(Folder, "preferences.json.new"));
        App.Preferences.Set("music", "1");
        Assert.False(App.Preferences.Save());
        Assert.Single(Errors);
        Assert.Equal("0.5", Kept("music"));
        barrier.Delete();
        // Nothing was set since the failure, so this writes "1" only if the failed save left the
        // change marked as unsaved.
        Assert.True(App.Preferences.Save());
        Assert.Equal("1", Kept("music"));
    }

    [Fact]
    public void A_briefly_locked_file_is_read_after_the_lock_is_gone()
    {
        var file = Path.Combine(Folder, "preferences.json");
        File.WriteAllText(file, """{"music":"0.5"}""");
        HoldForAMoment(file);
        Assert.Equal("0.5", Kept("music"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_damaged_file_is_set_aside()
    {
        // The JSON breaks off inside a string, so it cannot be parsed. Its exact text must survive
        // under the new name.
        File.WriteAllText(Path.Combine(Folder, "preferences.json"), """{"music":"0.""");
        Assert.Null(Kept("music"));
        Assert.Equal("""{"music":"0.""", File.ReadAllText(Path.Combine(Folder, "preferences.json.damaged")));
        Assert.Single(Errors);
    }
}
