/*
 * Checks how a TextLayout breaks text into lines, shrinks it into a box, reads colour markup and
 * reuses its work. The wrapping tests turn a layout back into plain strings through Lines and
 * TextOf and compare them with an expected text in which a bar separates the lines. Several tests
 * call Set again on one layout, because a layout is kept and changed: new settings must take
 * effect, and equal ones must cost no memory.
 */
using Color = Microsoft.Xna.Framework.Color;

namespace Wardens.Engine.Tests;

public class TextLayoutTests
{
    /// <summary>
    /// Each line is a range of letters with its end excluded, and a letter's At is an index into
    /// the text without tags. Trim drops the space at which a line was broken.
    /// </summary>
    static string[] Lines(TextLayout text) =>
        text.Lines.Select(line => string.Concat(text.Letters[line.Start..line.End].Select(letter => TextOf(text)[letter.At])).Trim()).ToArray();

    static string TextOf(TextLayout text) => System.Text.RegularExpressions.Regex.Replace(text.Text, "<color=#......>|</color>", "");

    /// <summary>
    /// A width of 0 sets no limit, so only the written break counts. A word wider than the box is
    /// split, Korean words stay whole, and a closing mark or comma stays with the character before
    /// it.
    /// </summary>
    [Theory]
    [InlineData("ENG", "Halves the damage of the front row", 130, "Halves the|damage of the|front row")]
    [InlineData("ENG", "one\ntwo", 0, "one|two")]
    [InlineData("ENG", "a <color=#FF0000>red word</color> here", 60, "a red|word|here")]
    [InlineData("ENG", "Unbreakable", 60, "Unbre|akable")]
    [InlineData("KOR", "크리스탈 50개로 티켓", 100, "크리스탈|50개로 티켓")]
    [InlineData("CHN", "守夜人，守护城门。", 54, "守夜|人，守|护城|门。")]
    [InlineData("TWN", "名字旁的問號", 54, "名字|旁的|問號")]
    [InlineData("TWN", "一面翻五次，之後換新。", 130, "一面翻五次，|之後換新。")]
    [InlineData("JPN", "「門番」です", 54, "「門|番」|です")]
    public void Text_wraps_by_the_rules_of_its_language(string language, string text, float width, string lines) =>
        Assert.Equal(lines.Split('|'), Lines(new TextLayout(text, new TextStyle { Language = language }, new Vector2(width, 0))));

    /// <summary>
    /// A word alone in the last line looks forgotten, centred lines like to be of one length, and a sentence likes a line of its own. None of it costs a line.
    /// </summary>
    [Theory]
    [InlineData(0, "Three eggs this year: I stand very still.", 300, "Three eggs this year: I|stand very still.")]
    [InlineData(0, "Three eggs this year. I stand very still.", 300, "Three eggs this year.|I stand very still.")]
    [InlineData(0.5f, "The cook eats, then the captain: it is in the rules.", 280, "The cook eats, then the|captain: it is in the rules.")]
    [InlineData(0.5f, "Good evening, all.\nWho has the matches?", 170, "Good evening, all.|Who has the|matches?")]
    [InlineData(0, "All is still. Unconquerable", 200, "All is still.|Unconquerable")]
    public void Line_breaks_leave_no_single_word_on_the_last_line(float align, string text, float width, string lines)
    {
        // The preference is no ban: "matches?" and "Unconquerable" still end up alone in their
        // rows.
        var style = new TextStyle { Language = "ENG", Align = new(align, 1) };
        var set = new TextLayout(text, style, new Vector2(width, 0));
        Assert.Equal(lines.Split('|'), Lines(set));
        // In a box exactly as wide as it turned out to be, the text has as many lines.
        Assert.Equal(set.Lines.Count, new TextLayout(text, style, set.Size with { Y = 0 }).Lines.Count);
        // A text whose alignment changes is broken into lines anew.
        var moved = new TextLayout(text, style with { Align = new(0.5f - align, 1) }, new Vector2(width, 0));
        // The alignment 0.5 - align turns 0 into 0.5 and 0.5 into 0. Text and box stay the same,
        // so a Set that compared only those would keep the old breaks.
        moved.Set(text, style, new Vector2(width, 0));
        Assert.Equal(lines.Split('|'), Lines(moved));
    }

    [Fact]
    public void Text_fits_a_box_of_its_own_size_and_shrinks_only_in_a_smaller_one()
    {
        var style = new TextStyle { Size = 24, MinSize = 14, MaxLines = 1 };
        var text = new TextLayout("Stufe erhöhen", style);
        var size = text.Size;
        text.Set(text.Text, style, size);
        Assert.Equal((24, size), (text.FontSize, text.Size));
        // The air between lines is no reason to shrink.
        text.Set(text.Text, style, size with { Y = size.Y * 0.9f });
        Assert.Equal(24, text.FontSize);
        text.Set(text.Text, style, size * 0.8f);
        // The box is 0.8 times as large, and 24 * 0.8 is 19.2, so a size near that is expected.
        Assert.InRange(text.FontSize, 17, 20);
        Assert.True(text.Size.X <= size.X * 0.8f);
        // Measure tells the size the text would like, untouched by the shrinking for the box.
        Assert.Equal(size, text.Measure());
        text.Set(text.Text, style, size * 0.3f);
        // 24 * 0.3 would be 7.2, below MinSize, so the size stops at 14 and the single line is cut
        // to fit.
        Assert.Equal(14, text.FontSize);
        Assert.True(text.Lines is [{ Cut: true }] && text.Size.X <= size.X * 0.3f + 0.1f);
    }

    [Fact]
    public void Escaped_markup_is_shown_as_written()
    {
        const string Named = "<color=#FF0000>Bo</color>";
        var plain = new TextLayout(TextLayout.Escape(Named), new TextStyle());
        // Each of the 25 characters is a letter, tags included; without the escape only the two of
        // the name remain, in red.
        Assert.Equal(Named.Length, plain.Letters.Count);
        Assert.All(plain.Letters, letter => Assert.Equal(Color.White, letter.Color));
        var marked = new TextLayout(Named, new TextStyle());
        Assert.Equal([new Color(255, 0, 0), new Color(255, 0, 0)], marked.Letters.Select(letter => letter.Color));
    }

    [Fact]
    public void Setting_the_same_text_again_allocates_nothing()
    {
        var text = new TextLayout();
        // The first round may fill caches and grow lists; only the second is measured.
        Again();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Again();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        void Again()
        {
            // Measure gets 100 different widths between equal calls of Set, so neither may make
            // the other allocate.
            for (var width = 50; width < 150; width++)
            {
                text.Set("Combat power 12,480", new TextStyle { MinSize = 14, Language = "ENG" }, new Vector2(100, 40));
                text.Measure(width);
            }
        }
    }
}
