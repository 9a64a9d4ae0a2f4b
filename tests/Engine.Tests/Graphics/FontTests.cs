/*
 * Checks that text is still laid out and drawn when the font folder holds only a damaged file.
 */
namespace Wardens.Engine.Tests;

public sealed class FontTests : EngineTest
{
    public override void Dispose()
    {
        // The choice of fonts is shared by the whole program, so it is reset before the base
        // deletes the folder that the test pointed it to.
        Fonts.Use();
        base.Dispose();
    }

    [Fact]
    public void English_text_is_drawn_without_any_font_and_damaged_font_files_are_ignored()
    {
        Assert.True(Fonts.CanWrite("TWN"));
        File.WriteAllText(Path.Combine(Folder, "NotoSansCJK-Regular.ttc"), "rubbish");
        Fonts.Use(Folder);
        Assert.False(Fonts.CanWrite("TWN") || Fonts.CanWrite("ENG"));
        var text = new TextLayout("Install it. (7, “x”?)", new TextStyle { Size = 20 });
        Assert.InRange(text.Size.X, 120, 240);
        Assert.All(text.Letters.Where(letter => letter.Kind != LetterKind.Space), letter =>
        {
            using var path = letter.Face.Path(letter.Glyph, 20);
            // Each visible letter needs a real outline of plausible width.
            Assert.InRange(path!.Bounds.Width, 1, 16);
        });
        Assert.Single(Errors);
    }
}
