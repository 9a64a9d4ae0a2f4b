/*
 * Checks how the app lists, loads, holds and drops assets, against a small content folder written
 * for each test. MakeContent runs before the base constructor, which hands the folder to the app;
 * Dispose removes it again after the app has gone.
 */
namespace Wardens.Engine.Tests;

public sealed class AssetsTests() : EngineTest(MakeContent())
{
    static string MakeContent()
    {
        var content = Directory.CreateTempSubdirectory("content-").FullName;
        foreach (var place in (string[])["art/figures/kit-people.xml", "art/figures/boss-mother-goose.xml", "art/figures/warden-odda.xml",
            "art/atlases/Faces/@_Small.svg", "art/atlases/Faces/Odda_Small.svg", "note.txt"])
        {
            var path = Path.Combine(content, place);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"/>""");
        }
        return content;
    }

    public override void Dispose()
    {
        // The folder is known only through the app, so its path must be read before the base
        // disposes the app. The base deletes its own data folder, not this one.
        var content = Path.GetDirectoryName(App.Assets.PathOf("note"))!;
        base.Dispose();
        Directory.Delete(content, recursive: true);
    }

    [Fact]
    public void Every_figure_gets_a_generated_portrait_unless_one_was_drawn()
    {
        // The kit gets no portrait and the file named @ is not listed. Mother Goose has no drawn
        // file, so hers is the generated one.
        Assert.Equal(["Faces[MotherGoose_Small]", "Faces[Odda_Small]"], App.Assets.All.Select(file => file.Address).Where(address => address.StartsWith("Faces")).Order());
        Assert.EndsWith("Odda_Small.svg", App.Assets.PathOf("Faces[Odda_Small]"));
    }

    [Fact]
    public void Loaded_assets_are_delivered_within_the_call_and_unknown_ones_reported_once()
    {
        var sprites = new List<Sprite?>();
        App.Assets.Load<Sprite>("Faces[Odda_Small]", sprites.Add);
        Assert.Empty(sprites);
        Steps(1);
        // The first load waits for a step. This one finds the sprite loaded and calls back at
        // once, which is why two are counted without another step.
        App.Assets.Load<Sprite>("Faces[Odda_Small]", sprites.Add);
        Assert.Equal(2, sprites.Count);
        Assert.NotNull(sprites[0]);
        Assert.Same(sprites[0], sprites[1]);
        for (var i = 0; i < 2; i++) App.Assets.Load<Sprite>("nobody", sprites.Add);
        Assert.Equal([null, null], sprites.Skip(2));
        Assert.Single(Errors);
    }

    [Fact]
    public void Held_assets_stay_loaded_when_the_scene_changes()
    {
        var hold = App.Assets.Hold(["note"], () => { });
        var note = App.Assets.LoadNow<string>("note");
        ChangeScene();
        // Reading the file again would give a new string, so the same instance proves that the
        // note was never dropped.
        Assert.Same(note, App.Assets.LoadNow<string>("note"));
        hold.Dispose();
        // A second Dispose of the same hold must do no harm.
        hold.Dispose();
        ChangeScene();
        Assert.NotSame(note, App.Assets.LoadNow<string>("note"));

        void ChangeScene()
        {
            App.LoadScene("Next");
            Steps(1);
        }
    }
}
