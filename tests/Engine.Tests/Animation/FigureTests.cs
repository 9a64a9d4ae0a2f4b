/*
 * Loads the game's real figures and motions, and small recipes written for a single test, and
 * checks what the library makes of them: bounds, colours, poses, skins, portraits and reports of
 * faults. FindContent maps the name of each content file to its path, and Library looks names up
 * there. Read puts a recipe into the test's own folder and loads it next to the real kits. Faults
 * are not thrown but logged, so each test listens to Log.Written from its constructor until
 * Dispose, and FaultyLines reads the line numbers out of what was heard.
 */
namespace Wardens.Engine.Tests;

public sealed class FigureTests : IDisposable
{
    /// <summary>
    /// Must stand before Library: static fields are set in the order of the text, and Library takes
    /// hold of this dictionary when it is created.
    /// </summary>
    static readonly Dictionary<string, string> Content = FindContent();
    /// <summary>
    /// An unknown name gives null instead of an exception. The animator tests use this library too.
    /// </summary>
    internal static readonly FigureLibrary Library = new(Content.GetValueOrDefault);

    readonly string _folder = Directory.CreateTempSubdirectory("figures").FullName;
    readonly List<string> _log = [];

    public FigureTests() => Log.Written += Note;

    /// <summary>
    /// Log.Written is static and would otherwise keep every finished test alive and listening.
    /// </summary>
    public void Dispose()
    {
        Log.Written -= Note;
        Directory.Delete(_folder, true);
    }

    void Note(LogLine line)
    {
        // Lines can come from other threads, and a List does not bear two writers at once.
        lock (_log) _log.Add(line.Text);
    }

    /// <summary>
    /// Motions share the dictionary, so the folder tells figures apart; kits are parts for figures
    /// and not figures themselves.
    /// </summary>
    public static TheoryData<string> Names => [.. Content.Keys.Where(name => Path.GetFileName(Path.GetDirectoryName(Content[name])) == "figures" && !name.StartsWith("kit-"))];

    [Theory]
    [MemberData(nameof(Names))]
    public void Every_figure_loads_and_has_the_common_motions(string name)
    {
        var figure = Library.Figure(name);
        Assert.NotNull(figure);
        // The props of a draw, such as the bell, may be larger than the window, and never fight.
        var isSummon = name.StartsWith("summon-");
        // The motion's name is passed as the message, so a failure tells which one is missing.
        Assert.All(isSummon ? ["idle"] : new[] { "idle", "walk", "attack", "hit", "stun", "death", "victory" }, motion => Assert.True(figure.Clips.Has(motion), motion));
        Assert.InRange(figure.Bounds.Size.Y, 100, isSummon ? 2200 : 520);
    }

    [Fact]
    public void A_skin_with_a_tall_hat_has_taller_bounds()
    {
        var mason = Library.Figure("warden-bertil")!;
        // The bounds of a figure are those of its skin without a name, and other skins have their
        // own.
        Assert.Equal(mason.Bounds, mason.Skin("").Bounds);
        Assert.InRange(mason.Skin("OneMoreBrick").Bounds.Max.Y - mason.Bounds.Max.Y, 50, 120);
    }

    [Fact]
    public void An_oar_held_high_does_not_raise_the_top_of_a_head()
    {
        var ferryman = Library.Figure("warden-puddle")!.Skin("");
        // Bounds take in the raised oar, Top does not; the gap between them is the oar.
        Assert.InRange(ferryman.Bounds.Max.Y - ferryman.Top, 50, 120);
        var mason = Library.Figure("warden-bertil")!;
        // A hat does belong to the head, so here Top rises with it.
        Assert.InRange(mason.Skin("OneMoreBrick").Top - mason.Skin("").Top, 50, 120);
    }

    [Fact]
    public void Light_and_dark_tones_are_derived_from_the_base_colour()
    {
        var colours = new Palette([new("skin", "#F4B68C"), new("glow", "#FFB454"), new("hair", "#A9502F"), new("hair-d", "#102030")]);
        // None of these three is in the palette; each is worked out from skin alone.
        Assert.Equal(["#F9D0A5", "#B97876", "#9A5B69"], new[] { "skin-l", "skin-d", "skin-s" }.Select(colours.Fill));
        // The iris has no colour of its own here and takes that of the glow.
        Assert.Equal(["#FFE2B4", "#FFB454"], new[] { "glow-l", "iris" }.Select(colours.Fill));
        // A tone that the palette gives itself wins over the derived one.
        Assert.Equal("#102030", colours.Fill("hair-d"));
        // The far side is one step darker: light becomes base, base becomes -d, and -d becomes -s.
        // Glow and ink stay as they are.
        Assert.Equal(["skin-d", "skin-s", "skin", "glow", "ink"], new[] { "skin", "skin-d", "skin-l", "glow", "ink" }.Select(Palette.FarSideClass));
    }

    [Fact]
    public void Parts_move_with_their_parents()
    {
        var hero = Library.Figure("hero-rowan")!;
        var pose = new FigurePose(hero);
        // The pose holds a matrix for each part that leads from the part's own drawing to the
        // whole figure, with the turns of its parents included.
        AssertNear(new(-122.84f, 9.41f), Vector2.Transform(new(-29, 169), pose[hero.IndexOf("weapon")]));
        AssertNear(new(72.46f, 77.88f), Vector2.Transform(new(17, 19), pose[hero.IndexOf("offhand")]));

        var lantern = pose[hero.IndexOf("offhand")];
        // The first row of the matrix is (1, 0): at rest the lantern is not turned.
        Assert.Equal((1, 0), (MathF.Round(lantern.M11, 4), MathF.Round(lantern.M12, 4)));
    }

    [Fact]
    public void A_part_shows_the_drawings_its_figure_has()
    {
        var (hero, orc, dwarf) = (Library.Figure("hero-rowan")!, Library.Figure("warden-odda")!, Library.Figure("warden-dunstan")!);
        // A null face asks for the usual mouth.
        FigurePicture? Mouth(FigureData figure, string? face) => figure.Skin("").Picture(figure.IndexOf("mouth"), face);

        Assert.NotSame(Mouth(hero, null), Mouth(hero, "flat"));
        Assert.NotSame(Mouth(orc, null), Mouth(orc, "shout"));
        // The orc has no flat mouth, so the very same picture as the usual one comes back, not a
        // copy.
        Assert.Same(Mouth(orc, null), Mouth(orc, "flat"));
        Assert.NotEqual(Mouth(hero, "shout")!.Svg, Mouth(orc, "shout")!.Svg);
        // A figure that has no drawing for the part gives null, whatever the face.
        Assert.Null(Mouth(dwarf, "shout"));
    }

    [Fact]
    public void A_skin_changes_parts_and_colours()
    {
        // The skin names only what differs from the figure; "none" takes a part away.
        var figure = Read("""
            <figure kit="kit-people" stance="blade">
              <parts head="human" hair_front="swept" weapon="sabre" offhand="lantern"/>
              <colours hair="#112233"/>
              <skin name="winter"><parts weapon="spear" offhand="none"/><colours hair="#445566"/></skin>
            </figure>
            """)!;
        string? Svg(string skin, string part) => figure.Skin(skin).Picture(figure.IndexOf(part))?.Svg;

        Assert.Contains("#112233", Svg("", "hair_front"));
        Assert.Contains("#445566", Svg("winter", "hair_front"));
        Assert.NotEqual(Svg("", "weapon"), Svg("winter", "weapon"));
        Assert.NotNull(Svg("", "offhand"));
        Assert.Null(Svg("winter", "offhand"));
        // An unknown skin falls back to the figure's own parts.
        Assert.Equal(Svg("", "weapon"), Svg("unknown", "weapon"));
    }

    [Fact]
    public void A_portrait_frame_shows_the_face_in_its_place()
    {
        var svg = FigureFrame.Fill("""
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 69 69">
              <rect class="glow" width="9" height="9"/>
              <rect data-figure="face" data-without="weapon" x="0" y="0" width="69" height="69"/>
            </svg>
            """, _ => Library.Figure("warden-odda"));
        // Reading the result as a sprite shows that it is still valid SVG of the frame's size.
        Assert.Equal(new Vector2(69), Sprite.FromSvg("odda", svg).Size);
        // Half as large as it is drawn, and moved by the corner of the kit's face.
        Assert.Contains("""<g transform="matrix(0.5 0 0 0.5 31 133)">""", svg);
        // By the matrix above, a drawn x lands at x / 2 + 31 and a y at y / 2 + 133, so the point
        // (-62, -266) of the figure comes to the frame's upper left corner.
        Assert.Contains("fill=\"#4AB8FF\"", svg);
        // The part named in data-without is left out of the portrait.
        Assert.DoesNotContain("weapon.", svg);
    }

    /// <summary>Portraits are drawn on other threads, while the same figure walks about.</summary>
    [Fact]
    public void A_figure_can_be_read_by_several_threads()
    {
        // A library of its own, so the threads do not start from what other tests have already
        // loaded into the shared one.
        var figure = new FigureLibrary(Content.GetValueOrDefault).Figure("warden-odda")!;
        var eyes = figure.IndexOf("eyes");
        Parallel.For(0, 50_000, i =>
        {
            // Each round brings a new clip and a face not asked for before, so no call can simply
            // repeat an earlier one. An unknown face still gives the usual eyes.
            Assert.Equal([eyes], figure.Bind(new Clip { Name = "look", Length = 1, Targets = ["eyes"] }));
            Assert.NotNull(figure.BaseSkin.Picture(eyes, $"{i}"));
        });
    }

    [Fact]
    public void A_broken_figure_recipe_reports_all_its_faults_at_once()
    {
        Assert.Null(Read("""
            <figure kit="kit-people" stance="lying" size="big">
              <parts head="humen" hat="kettle"/>
              <colours hair="red"
                       fur="#112233"/>
              <stance elbow="3"/>
            </figure>
            """));
        Assert.Equal([1, 1, 2, 2, 3, 4, 5], FaultyLines());
        Assert.Contains(_log, line => line.EndsWith("test.xml(2): expected a drawing for head, found \"humen\"; there are human, orc, fox, cat"));
    }

    [Fact]
    public void A_broken_motion_file_reports_all_its_faults_at_once()
    {
        File.WriteAllText(Path.Combine(_folder, "moves.xml"), """
            <motions>
              <motion name="idle" length="1"><part name="a" angle="0:1 softly 1:x" turn="0:1"/></motion>
              <motion name="idle" length="none"/>
              <motion name="walk" length="1"><part name="a" y="0.5:1 0.2:3"/><mark at="2"/></motion>
            </motions>
            """);
        Assert.Null(new FigureLibrary(name => Path.Combine(_folder, name + ".xml")).Clips("moves"));
        Assert.Equal([2, 2, 2, 3, 3, 4, 4], FaultyLines());
    }

    /// <summary>
    /// Other tests may log at the same time, so only lines that name this test's folder count. The
    /// number stands between the first brackets, as in "test.xml(2): ...", and sorting makes the
    /// order of the reports irrelevant.
    /// </summary>
    IEnumerable<int> FaultyLines() => _log.Where(line => line.Contains(_folder)).Select(line => int.Parse(line.Split('(', ')')[1])).Order();

    FigureData? Read(string recipe)
    {
        var path = Path.Combine(_folder, "test.xml");
        File.WriteAllText(path, recipe);
        // Only "test" leads to the recipe; the kit it names comes from the real content. The
        // result is null if the recipe has faults.
        return new FigureLibrary(name => name == "test" ? path : Content.GetValueOrDefault(name)).Figure("test");
    }

    /// <summary>
    /// The expected points are rounded to two decimals, hence the tolerance.
    /// </summary>
    static void AssertNear(Vector2 expected, Vector2 actual) => Assert.True(Vector2.Distance(expected, actual) < .02f, $"expected {expected}, found {actual}");

    static Dictionary<string, string> FindContent()
    {
        // Climbs from the folder of the built tests to the one that holds the solution; above the
        // root of the disk there is no parent, and the search ends with an exception.
        var root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "wardens.slnx"))) root = Path.GetDirectoryName(root) ?? throw new DirectoryNotFoundException("wardens.slnx");
        // A figure and a motion file must not share a name, or ToDictionary throws and no test
        // here can run.
        return new[] { "figures", "motions" }.SelectMany(folder => Directory.GetFiles(Path.Combine(root, "content", "art", folder)))
            .ToDictionary(path => Path.GetFileNameWithoutExtension(path));
    }
}
