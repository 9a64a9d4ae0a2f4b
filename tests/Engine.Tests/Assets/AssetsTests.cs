namespace Wardens.Engine.Tests;

public sealed class AssetsTests
{
    [Fact]
    public void A_frame_is_there_for_every_figure_unless_somebody_drew_its_picture()
    {
        var content = Directory.CreateTempSubdirectory("content-");
        foreach (var place in (string[])["art/figures/kit-people.xml", "art/figures/boss-mother-goose.xml", "art/figures/warden-odda.xml", "art/atlases/Faces/@_Small.svg", "art/atlases/Faces/Odda_Small.svg"])
        {
            var path = Path.Combine(content.FullName, place);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, "");
        }
        using (var app = new App(new AppSetup { Content = content.FullName, Data = content.FullName }))
        {
            Assert.Equal(["Faces[MotherGoose_Small]", "Faces[Odda_Small]"], app.Assets.All.Select(file => file.Address).Where(address => address.StartsWith("Faces")).Order());
            Assert.EndsWith("Odda_Small.svg", app.Assets.PathOf("Faces[Odda_Small]"));
        }
        content.Delete(recursive: true);
    }
}
