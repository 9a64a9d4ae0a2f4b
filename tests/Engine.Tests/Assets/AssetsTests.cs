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
        var content = Path.GetDirectoryName(App.Assets.PathOf("note"))!;
        base.Dispose();
        Directory.Delete(content, recursive: true);
    }

    [Fact]
    public void A_frame_is_there_for_every_figure_unless_somebody_drew_its_picture()
    {
        Assert.Equal(["Faces[MotherGoose_Small]", "Faces[Odda_Small]"], App.Assets.All.Select(file => file.Address).Where(address => address.StartsWith("Faces")).Order());
        Assert.EndsWith("Odda_Small.svg", App.Assets.PathOf("Faces[Odda_Small]"));
    }

    [Fact]
    public void What_is_in_memory_is_answered_within_the_call_and_what_is_unknown_is_named_once()
    {
        var sprites = new List<Sprite?>();
        App.Assets.Load<Sprite>("Faces[Odda_Small]", sprites.Add);
        Assert.Empty(sprites);
        Steps(1);
        App.Assets.Load<Sprite>("Faces[Odda_Small]", sprites.Add);
        Assert.Equal(2, sprites.Count);
        Assert.NotNull(sprites[0]);
        Assert.Same(sprites[0], sprites[1]);
        for (var i = 0; i < 2; i++) App.Assets.Load<Sprite>("nobody", sprites.Add);
        Assert.Equal([null, null], sprites.Skip(2));
        Assert.Single(Errors);
    }

    [Fact]
    public void What_is_held_outlives_a_scene()
    {
        var hold = App.Assets.Hold(["note"], () => { });
        var note = App.Assets.LoadNow<string>("note");
        ChangeScene();
        Assert.Same(note, App.Assets.LoadNow<string>("note"));
        hold.Dispose();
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
