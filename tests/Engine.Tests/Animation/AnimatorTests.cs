/*
 * Plays clips on small trees of nodes and checks what a frame does to them: which marks are heard,
 * how far a clip gets while the clock stands still, and what is left of values that code has set.
 * Make builds a popup with an icon whose names fit the targets of the clips, Steps then runs the
 * frames, and the results are read from the nodes. The last test takes a drawn figure instead,
 * whose motions come from its own data.
 */
using Color = Microsoft.Xna.Framework.Color;

namespace Wardens.Engine.Tests;

public sealed class AnimatorTests : EngineTest
{
    static readonly ClipSet Clips = new(
    [
        new Clip
        {
            // Tracks refer to Targets by index: 0 is the animated node itself, 1 its child named
            // Icon.
            Name = "open", Length = 1, Targets = [".", "Icon"],
            Tracks =
            [
                new(0, Channel.ScaleX, Line(0, 1)), new(0, Channel.Opacity, Line(0, 1)),
                new(1, Channel.X, Line(0, 100)), new(1, Channel.Angle, Line(0, 90)), new(1, Channel.Red, Line(1, 0)),
            ],
        },
        new Clip { Name = "blow", Length = .08f, Marks = [new(.01f, "a", "1"), new(.02f, "b", "2"), new(.07f, "c", "3")] },
    ]);

    /// <summary>
    /// Two keys, at 0 and 1, so in a clip of length 1 the value reaches its end just as the clip
    /// does.
    /// </summary>
    static Curve Line(float from, float to) => new([0, 1], [from, to], [null, "linear"], 0);

    sealed class Ears : Component, IMarkListener
    {
        public readonly List<string> Heard = [];
        public string SwitchOffAt = "";

        public void OnMark(string name, string value)
        {
            Heard.Add(name + value);
            // This happens in the middle of a frame, with later marks of the same frame still to
            // come.
            if (name == SwitchOffAt) Node.Active = false;
        }
    }

    static Animator Make(Node? parent = null)
    {
        var node = new Node("Popup", parent);
        // A start other than zero shows whether a track adds to the position or replaces it.
        new Node("Icon", node).Position = new Vector3(10, 0, 0);
        var animator = node.Add<Animator>();
        animator.Clips = Clips;
        return animator;
    }

    /// <summary>
    /// All three marks and the end at .08 lie within one frame of .1. Switched off at b, the
    /// animator must drop c and the end.
    /// </summary>
    [Theory]
    [InlineData("", "a1 b2 c3 blow")]
    [InlineData("b", "a1 b2")]
    public void A_long_frame_reports_all_marks_and_the_end_until_the_node_is_switched_off(string switchedOffAt, string expected)
    {
        var animator = Make();
        var ears = animator.Node.Add<Ears>();
        ears.SwitchOffAt = switchedOffAt;
        // Ends go into the same list as marks, so their order is checked as well.
        animator.Completed += ears.Heard.Add;
        animator.Play("blow");
        Steps(1, .1);
        Assert.Equal(expected, string.Join(' ', ears.Heard));
    }

    /// <summary>
    /// With no RealTime set, a UiRoot above the node decides; a value that is set wins over it.
    /// </summary>
    [Theory]
    [InlineData(false, null, 0)]
    [InlineData(false, true, .1f)]
    [InlineData(true, null, .1f)]
    [InlineData(true, false, 0)]
    public void In_a_paused_battle_only_the_interface_is_animated(bool inInterface, bool? realTime, float expected)
    {
        var root = new Node("root");
        if (inInterface) root.Add<UiRoot>();
        var animator = Make(root);
        if (realTime is { } real) animator.RealTime = real;
        animator.Play("open");
        App.Clock.Scale = 0;
        // Even a hitch of three seconds moves it on by no more than a tenth of one.
        Steps(1, 3);
        Assert.Equal(expected, animator.Progress, 4);
    }

    [Fact]
    public void A_clip_moves_only_the_nodes_it_names_and_keeps_moves_made_by_code()
    {
        var animator = Make();
        var (popup, icon) = (animator.Node, animator.Node.Find("Icon")!);
        popup.Scale = new Vector3(2);
        animator.Play("open");
        // Play shows the start of the clip at once, before a frame has run.
        Assert.Equal((0f, 0f), (popup.Scale.X, popup.Get<Veil>()!.Opacity));

        for (var i = 0; i < 5; i++) Steps(1, .1);
        icon.Position += new Vector3(0, 7, 0);
        popup.Position = new Vector3(3, 3, 3);
        for (var i = 0; i < 5; i++) Steps(1, .1);
        // ScaleX is a factor on the node's own scale: 2 becomes 0 and then 2 again, while Y has no
        // track and stays.
        Assert.Equal((2f, 2f, 1f), (popup.Scale.X, popup.Scale.Y, popup.Get<Veil>()!.Opacity));
        Assert.Equal(new Vector3(3), popup.Position);
        // X is added to the node's own place, 10 + 100, and the 7 set halfway survives because no
        // track moves Y.
        Assert.Equal((110f, 7f), (MathF.Round(icon.Position.X, 2), icon.Position.Y));
        // A clip's angle counts the other way round from a node's: 90 in the track gives -90 here.
        Assert.Equal(-90, icon.Angle, 2);
        Assert.Equal(new Color(0, 255, 255), icon.Get<Veil>()!.Color);

        animator.Play("blow");
        // The new clip has no track for the icon, so the 100 is taken back and only the move made
        // by code remains.
        Assert.Equal((10f, 7f), (MathF.Round(icon.Position.X, 2), icon.Position.Y));
    }

    [Fact]
    public void A_figure_plays_its_own_motions_and_moves_its_bones()
    {
        var node = new Node("Rowan");
        var (figure, animator) = (node.Add<Figure>(), node.Add<Animator>());
        animator.First = "idle";
        figure.Data = FigureTests.Library.Figure("hero-rowan");
        var hand = figure.Bone("weapon")!;
        Assert.Same(hand, figure.Bone("weapon"));
        Assert.Null(figure.Bone("wheel"));
        var before = hand.Position;

        animator.Play("attack");
        Assert.Equal((.5f, false), (animator.Length, animator.Loops));
        Steps(2, .1);
        Assert.True(hand.Position.Y > before.Y + 50, $"the hand rose from {before} to {hand.Position} only");

        node.Active = false;
        node.Active = true;
        // Switching the node on again starts First, not the attack that was cut off.
        Assert.Equal("idle", animator.State);
    }
}
