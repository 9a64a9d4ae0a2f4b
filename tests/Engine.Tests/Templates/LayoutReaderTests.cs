/*
 * Checks how LayoutReader turns XML into a template of nodes, and what cloning that template
 * yields. The constructor writes a small theme and registers this assembly's components, both of
 * which the first test's layout relies on. Clones are placed under a UiRoot and get their
 * positions in the next step, so the tests call Steps before they measure. Faults in a layout go
 * to Errors with path and line.
 */
namespace Wardens.Engine.Tests;

public sealed class LayoutReaderTests : EngineTest
{
    readonly LayoutReader _reader;

    public LayoutReaderTests()
    {
        File.WriteAllText(Path.Combine(Folder, "theme.xml"), """
            <theme>
              <color name="ink" value="#14162B"/>
              <text font="18"/>
              <text.title font="28" bold="true"/>
            </theme>
            """);
        _reader = new LayoutReader(App.Assets, Theme.Read(new AssetFile("theme", Path.Combine(Folder, "theme.xml"), "theme.xml")));
        // This makes NamePopup known to the reader, so that class="NamePopup" can find it.
        LayoutReader.RegisterComponents(typeof(NamePopup).Assembly);
    }

    [Fact]
    public void A_layout_is_bound_to_its_class()
    {
        var template = _reader.Read("UIName", "UIName.xml", """
            <image at="center" size="640 360" color="ink 50%" class="NamePopup" target="BtnOk">
              <text name="TextTitle" style="title" at="wide top 24 16" size="0 40" text="GT_Name"/>
              <row at="bottom 0 24" size="400 64" gap="16" align="0.5 0.5">
                <button name="BtnCancel" size="180 64" text="GT_Cancel"/>
                <button name="BtnOk" size="180 64" text="GT_Ok" Text.bold="true"/>
              </row>
            </image>
            """)!;
        Assert.Empty(Errors);
        var root = new Node("root");
        root.Add<UiRoot>();
        var popup = template.Clone(root).Get<NamePopup>()!;
        Steps(1);

        // The title was already there when Created ran, so fields and texts are filled in before
        // that call.
        Assert.Equal("GT_Name", popup.TitleWhenCreated);
        Assert.Equal(28, popup.TextTitle.Font);
        // 50% of 255 is 127.5, which is rounded up.
        Assert.Equal(128, popup.Node.Get<Image>()!.Color.A);
        Assert.Same(popup.Node.Find("BtnOk"), popup.Target);
        // The target has to point into the clone. A reference left on the template would lead to a
        // button that is not shown.
        Assert.NotSame(template.Find("BtnOk"), popup.Target);
        Assert.True(popup.Target.Find("Text")!.Get<Text>()!.Bold);

        // 640 × 360 in the middle of 1280 × 720, the title 24 from the sides and 16 from the top.
        Assert.Equal(new Vector2(592, 40), popup.TextTitle.Node.Rect!.Size);
        // Y runs upward. The image spans 180 to 540, so the title's centre lies 16 and half its
        // height of 40 below the upper edge, at 504.
        Assert.Equal(new Vector3(640, 180 + 360 - 16 - 20, 0), popup.TextTitle.Node.WorldPosition);
        // Two buttons of 180 with a gap of 16 in a row of 400.
        Assert.Equal(new Vector3(640 + 98, 180 + 24 + 32, 0), popup.Target.WorldPosition);
    }

    /// <summary>
    /// Expected edges are left, bottom, right and top within a parent of 400 by 300. The padded row
    /// shows the sum: 30 + 5 + 20 + 2 × 1 is 57 wide and 40 + 2 × 1 is 42 high, so 10 from the
    /// right and 20 from the bottom it spans 333 to 390 and 20 to 62. The four numbers of "fill"
    /// are left, top, right and bottom.
    /// </summary>
    [Theory]
    [InlineData("""<node at="top left 24 16" size="100 50"/>""", 24, 234, 124, 284)]
    [InlineData("""<node at="right 24" size="100 50"/>""", 276, 125, 376, 175)]
    [InlineData("""<node at="wide bottom 24 16" height="50"/>""", 24, 16, 376, 66)]
    [InlineData("""<node at="fill 10 20 30 40"/>""", 10, 40, 370, 280)]
    [InlineData("""<node/>""", 0, 0, 400, 300)]
    [InlineData("""<node size="50% 10%"/>""", 100, 135, 300, 165)]
    [InlineData("""<row at="bottom right 10 20" gap="5" pad="1"><node size="30 10"/><node size="20 40"/></row>""", 333, 20, 390, 62)]
    [InlineData("""<column at="top" width="100" stretch="true"><node height="10"/><node height="20"/></column>""", 150, 270, 250, 300)]
    public void Positions_follow_from_sides_sizes_and_children(string element, float left, float bottom, float right, float top)
    {
        var root = new Node("root");
        root.Add<UiRoot>();
        var node = _reader.Read("Place", "Place.xml", $"""<node size="400 300">{element}</node>""")!.Clone(root).Children[0];
        Steps(1);
        // The parent sits in the middle of 1280 by 720, so its lower left corner is at (1280 -
        // 400) / 2 and (720 - 300) / 2.
        var origin = new Vector2(440, 210);
        Assert.Equal(new Box(new(left, bottom), new(right, top)), new Box(node.Rect!.FromLocal(node.Rect.Local.Min) - origin, node.Rect.FromLocal(node.Rect.Local.Max) - origin));
    }

    [Fact]
    public void A_faulty_layout_reports_all_its_lines_and_loads_the_rest()
    {
        var template = _reader.Read("Broken", "ui/Broken.xml", """
            <node size="wide">
              <painting/>
              <text font="big" colour="ink"/>
              <button style="loud" at="up 3"/>
              <UIMissing/>
              <image sprite="nobody"/>
              <text name="Fine" text="ok"/>
            </node>
            """)!;
        Assert.NotNull(template.Find("Fine"));
        Assert.Equal([1, 2, 3, 3, 4, 4, 5, 6], Errors.Select(line => int.Parse(line.Split('(', ')')[1])).Order());
        Assert.Contains("ui/Broken.xml(3): font=\"big\": expected a number", Errors);
        Assert.Contains("ui/Broken.xml(6): there is no picture 'nobody'", Errors);
    }

    /// <summary>Layouts are read ahead on other threads, while texts come and go.</summary>
    [Fact]
    public void Texts_are_translated_when_a_layout_is_shown_not_when_it_is_read()
    {
        var before = Text.Translate;
        try
        {
            // A translation attempted during reading throws here. The second function is set
            // before cloning, so only texts translated then can carry its words.
            Text.Translate = key => throw new InvalidOperationException($"nobody sees {key} yet");
            var template = _reader.Read("Words", "Words.xml", "<node><list><text text=\"GT_Cell\"/></list><button text=\"GT_Ok\"/></node>")!;
            Text.Translate = key => $"the words of {key}";
            Assert.Equal("the words of GT_Ok", template.Clone().Find("Text")!.Get<Text>()!.Value);
            Assert.Empty(Errors);
        }
        finally
        {
            // Translate is static, so a function left behind would reach other tests.
            Text.Translate = before;
        }
    }

    [Fact]
    public void Missing_children_are_reported_in_one_message()
    {
        new Node("bare").Add<NamePopup>();
        // An unnamed [Child] field is looked up by its own name, TextTitle, and the other by the
        // name given to the attribute.
        Assert.Equal("NamePopup on bare lacks Text 'TextTitle', Button 'BtnOk'", Errors[0]);
    }
}

/// <summary>
/// Component for the layouts above. The reader fills the [Child] fields from children of that name,
/// and Target from the target attribute.
/// </summary>
public sealed class NamePopup : Component
{
    [Child] public Text TextTitle = null!;
    [Child("BtnOk")] Button _ok = null!;

    public Node Target { get; set; } = null!;

    public string? TitleWhenCreated { get; private set; }

    /// <summary>
    /// The title is kept only if the button is bound as well, so a value here proves that both
    /// fields were filled before creation.
    /// </summary>
    protected override void Created() => TitleWhenCreated = _ok is null ? null : TextTitle.Value;
}
