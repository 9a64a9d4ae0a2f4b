/*
 * Feeds short recipe texts to SoundBook and compares the notes or faults that come out. Read adds
 * a second file with an organ, so a test text can use that instrument without defining it, and
 * line numbers in a.sound still start at 1.
 */
namespace Wardens.Engine.Tests;

/// <summary>Recipes are written by hand: they must sound as meant, and each fault must be reported with its line.</summary>
public sealed class SoundBookTests
{
    const string Band = """
        instrument organ
            sine
            release .1

        """;

    static SoundBook Read(string text) => new([("a.sound", text), ("band.sound", Band)]);

    /// <summary>
    /// Each note becomes start:pitch x length. At tempo 60 a beat lasts one second, so the figures
    /// can be read as beats, and a bar has 4 of them.
    /// </summary>
    static string Notes(string lines) => string.Join(' ', Read($"music M\ntempo 60\norder a\nsection a\n{lines}").Recipes["M"].Notes
        .Select(n => FormattableString.Invariant($"{MathF.Round(n.Start, 1)}:{n.Pitch}x{MathF.Round(n.Held, 1)}")));

    /// <summary>
    /// A dash prolongs the note before it, even over a bar line: Bb4 starts at 3 and holds 1 + 4 =
    /// 5. In a line of chords, 0 is the bass and 1 the root: A7/C# gives 49 for 0 but 57 for 1.
    /// </summary>
    [Theory]
    [InlineData("organ | A4 - . B4 |", "0:69x2 3:71x1")]
    [InlineData("organ | A4 [B4 C#5] - Bb4 | - |", "0:69x1 1:71x0.5 1.5:73x1.5 3:70x5")]
    [InlineData("organ | C4 E4 | % |", "0:60x2 2:64x2 4:60x2 6:64x2")]
    [InlineData("organ | C4+E4 |", "0:60x4 0:64x4")]
    [InlineData("chords | D | A7/C# |\norgan | 1 0 3 8 |", "0:50x1 1:50x1 2:54x1 3:62x1 4:57x1 5:49x1 6:61x1 7:69x1")]
    [InlineData("chords | Am G |\norgan | * * |", "0:48x2 0:52x2 0:57x2 2:50x2 2:55x2 2:59x2")]
    public void Lines_of_notes_are_read_as_a_musician_would(string lines, string expected) => Assert.Equal(expected, Notes(lines));

    [Fact]
    public void A_section_based_on_another_changes_only_the_voices_it_names()
    {
        var book = Read("""
            music M
                tempo 60
                order a b
                voice low organ
            section a
                low   | C3 |
                organ | C4 |
            section b like a
                organ | D4 |
            """);
        // Section b names only the organ, so it takes the low C3 (48) from a and replaces 60 with
        // 62.
        Assert.Equal([48, 60, 48, 62], book.Recipes["M"].Notes.Select(n => n.Pitch));
        Assert.Equal(8, book.Recipes["M"].Length);
    }

    [Fact]
    public void All_faults_are_reported_at_once_with_file_and_line()
    {
        var book = Read("""
            instrument endless
                saw
            instrument drum
                noise fade much
                colour red
            effect Hit .1
                trumpet | C4 |
                organ C4 |
            effect Whole .1
                organ | C4 |
            music M
                order a missing
            section a
                organ | C4 D4 E4 F4 G4 |
                organ | H4 |
                organ | 1 |
            """);
        Assert.Equal(
            [
                "a.sound(1): \"endless\" would never fall silent: it needs a release, a level that ends at 0, or a fade on each tone",
                "a.sound(4): expected seconds, found \"much\"",
                "a.sound(5): expected a tone, a filter or a property of an instrument, found \"colour\"",
                "a.sound(3): \"drum\" needs a tone: sine, triangle, square, saw, harmonics, string or noise",
                "a.sound(7): expected a voice or an instrument, found \"trumpet\"",
                "a.sound(8): expected | or how loud it is played (ppp pp p mp mf f ff, or mp>f), found \"C4\"",
                "a.sound(14): bar 1 has 5 steps, which 4 beats cannot share evenly",
                "a.sound(15): expected a note such as F#4, a step of the chord (1 5 8), x, o, * or a rest (.), found \"H4\"",
                "a.sound(16): \"1\" needs a line of chords",
                "a.sound(11): the order names a section \"missing\" that is not there",
            ],
            book.Faults);
        // An effect without faults must survive among the faulty ones.
        Assert.Contains("Whole", book.Recipes.Keys);
    }
}
