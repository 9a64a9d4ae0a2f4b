/*
 * Fills a list with the names of one kind of content and shows the one that is clicked. Choose
 * runs at the start and at each change of Kinds and sets the names; a click goes to Show, which
 * clears the stage and the motion buttons and calls the function of the chosen kind. The index in
 * Kinds selects from _kinds, both for the folder to list and for the function to call.
 */
namespace Wardens.Engine;

/// <summary>Lets a developer browse all that the content holds: layouts, figures with their motions, effects and sounds.</summary>
public sealed class Gallery : Component
{
    [Child] Node Stage = null!, Motions = null!;
    [Child] List Names = null!;
    [Child] ToggleGroup Kinds = null!;

    (string Folder, Action<string> Show)[] _kinds = [];
    IReadOnlyList<string> _names = [];
    Node _button = null!;
    SoundPlayer _player = null!;

    protected override void Created()
    {
        // The list's cell also serves as the template for the motion buttons in ShowFigure.
        _button = Names.Cell!;
        // The order has to match the toggles in Kinds, because their index picks the entry.
        _kinds = [("layouts/", ShowLayout), ("art/figures/", ShowFigure), ("effects/", ShowEffect), ("sound/", Play)];
        Names.Fill = (index, cell) =>
        {
            cell.Find("Text")!.Get<Text>()!.Value = _names[index];
            cell.Get<Button>()!.Clicked += () => Show(_names[index]);
        };
        Kinds.Changed += Choose;
    }

    protected override void Started()
    {
        _player = Node.Add<SoundPlayer>();
        Choose(Kinds.Index);
    }

    void Choose(int kind)
    {
        var folder = _kinds[kind].Folder;
        // Sounds are listed by the name that Find takes, the other kinds by the address that
        // LoadNow takes.
        _names = folder == "sound/"
            ? [.. App.Current.Sounds!.All.Select(sound => sound.Name).Order()]
            : [.. App.Current.Assets.All.Where(file => file.Place.StartsWith(folder) && file.Place.EndsWith(".xml") && !file.Address.StartsWith("kit-")
                && file.Address is not ("theme" or "Gallery")).Select(file => file.Address).Order()];
        Names.SetCount(_names.Count);
    }

    void Show(string name)
    {
        foreach (var old in Stage.Children) old.Destroy();
        foreach (var old in Motions.Children) old.Destroy();
        _kinds[Kinds.Index].Show(name);
    }

    void ShowLayout(string name)
    {
        if (App.Current.Assets.LoadNow<Node>(name)?.Clone(Stage) is { } shown) shown.Scale = new Vector3(0.74f, 0.74f, 1);
    }

    void ShowFigure(string name)
    {
        var node = Put();
        node.Position = new Vector3(0, -160, 0);
        node.Add<Figure>().Data = App.Current.Assets.LoadNow<FigureData>(name);
        var animator = node.Add<Animator>();
        // Each button keeps its own motion, since foreach makes a new variable for each round;
        // missing data gives no buttons.
        foreach (var motion in node.Get<Figure>()!.Data?.Clips.Names.Order() ?? Enumerable.Empty<string>())
        {
            var button = _button.Clone(Motions);
            button.Rect!.Size = new Vector2(110, 40);
            button.Find("Text")!.Get<Text>()!.Value = motion;
            button.Get<Button>()!.Clicked += () => animator.Play(motion, 0.1f);
        }
        animator.Play("idle");
    }

    void ShowEffect(string name) => Put().Add<Particles>().Effect = App.Current.Assets.LoadNow<ParticleEffect>(name);

    void Play(string name)
    {
        _player.Stop();
        _player.Clip = App.Current.Sounds!.Find(name);
        _player.Play();
    }

    Node Put()
    {
        // As a child of Stage, the node is destroyed by the next Show.
        var node = new Node("shown", Stage);
        node.Add<Rect>();
        return node;
    }
}
