/*
 * Reads the game's real sound folder once into a shared book, then checks it against the sound
 * table, renders and measures each effect, and checks the length of the music.
 */
using System.Xml.Linq;

namespace Wardens.Engine.Tests;

/// <summary>A broken recipe cannot be heard in a review, so all recipes of the game are read and measured here.</summary>
public sealed class ContentSoundTests
{
    static readonly string Folder = Path.Combine(Root(AppContext.BaseDirectory), "content", "sound");
    /// <summary>
    /// Static fields are set in the order of the text, so Folder must stay above Book.
    /// </summary>
    static readonly SoundBook Book = SoundBook.Read(Folder);

    [Fact]
    public void Every_row_of_the_sound_table_has_a_valid_recipe()
    {
        Assert.Empty(Book.Faults);
        var rows = XDocument.Load(Path.Combine(Folder, "Sounds.xml")).Root!.Elements().ToList();
        // Both sides are sorted but not made distinct, so a missing, surplus or doubled row fails.
        Assert.Equal(Book.Recipes.Keys.Order(), rows.Select(r => r.Attribute("Sound")!.Value).Order());
    }

    [Fact]
    public void No_sound_effect_clips_clicks_or_is_shrill()
    {
        var complaints = Book.Recipes.Values.Where(r => !r.IsMusic).AsParallel()
            .SelectMany(r => new SoundMeasure(r, Synth.Render(r)).Complaints().Select(c => $"{r.Name} {c}"));
        Assert.Empty(complaints);
    }

    [Fact]
    public void Music_lasts_at_least_a_minute() =>
        Assert.All(Book.Recipes.Values.Where(r => r.IsMusic), r => Assert.True(r.Length >= 60, r.Name));

    /// <summary>
    /// Climbs from the folder of the test program to the nearest one that contains "content". If
    /// none does, the parent becomes null at the top and Path.Combine throws.
    /// </summary>
    static string Root(string folder) => Directory.Exists(Path.Combine(folder, "content")) ? folder : Root(Path.GetDirectoryName(folder)!);
}
