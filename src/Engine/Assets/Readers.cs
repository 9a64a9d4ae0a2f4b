/*
 * Ties the path patterns of pictures, places, figures, motions, effects and layouts to the
 * functions that read them. The theme and the layout reader wait in a Lazy until one of them is
 * first asked for, and a single FigureLibrary serves kits, figures and motions.
 */
namespace Wardens.Engine;

/// <summary>Registers how the engine reads each kind of file in the content folder.</summary>
static class Readers
{
    public static void Add(Assets assets)
    {
        var theme = new Lazy<Theme>(() => assets.Has("theme") ? assets.LoadNow<Theme>("theme")! : new Theme());
        var layouts = new Lazy<LayoutReader>(() => new LayoutReader(assets, theme.Value));
        var figures = new FigureLibrary(assets.PathOf);
        assets.SetReader(new SpriteReader(assets).Read, "art/ui/*.svg", "art/atlases/*.svg", "art/places/*.svg");
        assets.SetReader(file => PlaceData.Read(file, assets), "art/places/*.xml");
        assets.SetReader(file => figures.Kit(file.Address), "art/figures/kit-*.xml");
        assets.SetReader(file => figures.Figure(file.Address), "art/figures/*.xml");
        assets.SetReader(file => figures.Clips(file.Address), "art/motions/*.xml");
        assets.SetReader(new ParticleReader(assets, theme).Read, "effects/*.xml");
        assets.SetReader(Theme.Read, "layouts/theme.xml");
        assets.SetReader(file => layouts.Value.Read(file), "layouts/*.xml");
    }
}
