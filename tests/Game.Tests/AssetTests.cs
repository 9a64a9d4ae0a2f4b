/*
 * Opens the real content folder in an app with an empty data folder and looks for faults in files,
 * tables, texts and the gallery. Faults come from two sources: the log, whose lines Listen gathers
 * in _faults, and the lists that the checks return. Both must be empty.
 */
namespace Wardens.Game.Tests;

/// <summary>All that the game shows and plays, from the real content folder: no broken file reaches a player.</summary>
public sealed class AssetTests : GameDataTest
{
    readonly List<string> _faults = [];
    readonly string _data = Directory.CreateTempSubdirectory("wardens-").FullName;
    readonly App _app;

    public AssetTests()
    {
        Now = "2027-01-01";
        LayoutReader.RegisterComponents(typeof(GameHost).Assembly);
        // Listening begins before the app is made, so faults logged during its start count too.
        Log.Written += Listen;
        _app = new App(new AppSetup { Content = TestGame.Content, Data = _data });
    }

    public override void Dispose()
    {
        _app.Dispose();
        // The event is static, so without this the listener would outlive the test and gather the
        // lines of others. The folder goes after the app that uses it.
        Log.Written -= Listen;
        Directory.Delete(_data, recursive: true);
        base.Dispose();
    }

    void Listen(LogLine line)
    {
        if (line.Level != LogLevel.Info) _faults.Add(line.Text);
    }

    [Fact]
    public void Every_content_file_can_be_read()
    {
        _app.Assets.Check();
        Assert.Empty(_faults);
    }

    [Fact]
    public void Tables_and_texts_have_no_faults_in_any_language()
    {
        // Turned into text so that a failure shows the faults themselves.
        Assert.Equal([], GameContent.Check(TestGame.Content, PictureNames.In(_app.Assets)).Select(fault => $"{fault}"));
        Assert.Equal([], PictureNames.FindMissing(_app.Assets));
    }

    [Fact]
    public void The_gallery_shows_figures_and_effects_and_plays_sounds()
    {
        _app.LoadScene("Gallery");
        _app.Run(() => _app.Scene.Find("Names") is not null);
        for (var kind = 1; kind < 4; kind++)
        {
            // Notifying makes the gallery react as to a player's choice, and the step after it
            // lets the list of names follow before the click.
            _app.Scene.Find("Kinds")!.Get<ToggleGroup>()!.Choose(kind, notify: true);
            _app.Step();
            Click(_app.Scene.Find("Names")!.Get<List>()!.FindCell(0)!);
            _app.Step();
            // A sound shows nothing on the stage.
            if (kind < 3) Assert.NotEmpty(_app.Scene.Find("Stage")!.Children);
            else Assert.Contains(_app.Scene.Roots.SelectMany(root => root.GetAll<SoundPlayer>()), player => player.Clip is not null);
        }
        Assert.Empty(_faults);

        void Click(Node button)
        {
            // The pointer must be over the button before the press, and the step then handles the
            // whole click.
            _app.Input.Move(new Vector2(button.WorldPosition.X, button.WorldPosition.Y));
            _app.Input.Press();
            _app.Input.Release();
            _app.Step();
        }
    }
}
