/*
 * Checks the values of a curve between its keys and the fade between two clips. The fade test
 * reads its angle through player and pose, with clips that each hold one angle, so a value between
 * two angles can only come from the fade.
 */
namespace Wardens.Engine.Tests;

public class PoseTests
{
    static readonly int[] OnePart = [0];

    /// <summary>
    /// A loop above 0 is the time at which the curve is back at its first key: with a loop of 4,
    /// time 2.5 lies halfway between the key at 1 and the return at 4, hence 5.
    /// </summary>
    [Theory]
    [InlineData(null, 0, .5f, 5)]
    [InlineData(null, 0, .1f, .28f)]
    [InlineData("linear", 0, .1f, 1)]
    [InlineData("in", 0, .5f, 2.5f)]
    [InlineData("out", 0, .5f, 7.5f)]
    [InlineData("snap", 0, .99f, 0)]
    [InlineData("snap", 0, 1, 10)]
    [InlineData(null, 0, 9, 10)]
    [InlineData(null, 2, 1.5f, 5)]
    [InlineData("linear", 4, 2.5f, 5)]
    public void A_curve_runs_from_key_to_key(string? way, float loop, float time, float expected) =>
        Assert.Equal(expected, new Curve([0, 1], [0, 10], [null, way], loop).At(time), 3);

    [Fact]
    public void A_smooth_curve_runs_through_its_keys_without_overshooting()
    {
        var curve = new Curve([0, 1, 2, 3], [0, 1, 10, 10], [null, null, null, null], 0);
        var values = Enumerable.Range(0, 301).Select(i => curve.At(i / 100f)).ToList();
        Assert.All(values.Zip(values.Skip(1)), pair => Assert.True(pair.Second >= pair.First - 1e-4f));
        Assert.Equal(10, values.Max(), 3);
        // A curve that eased to a stop at the key would gain only about .003 here: .0003 before it
        // and .0027 after it.
        Assert.True(curve.At(1.01f) - curve.At(.99f) > .02f, "it stands still at a key that it should run through");
    }

    [Fact]
    public void A_fade_starts_from_the_current_pose_and_turns_the_short_way()
    {
        var player = new ClipPlayer(new ClipSet([Turned("a", 0), Turned("b", 100), Turned("c", 350)]));
        var pose = new Pose(1);
        float Seen()
        {
            pose.Take(player, OnePart);
            return pose[0, Channel.Angle];
        }

        player.Play("a");
        Assert.Equal(0, Seen());
        player.Play("b", .4f);
        Assert.Equal(0, Seen());
        player.Advance(.2f);
        Assert.Equal(50, Seen(), 2);
        player.Play("c", .4f);
        Assert.Equal(50, Seen(), 2);
        player.Advance(.2f);
        // The short way from 50 to 350 is 60 down through 0, so half the fade gives 20; the long
        // way would give 200.
        Assert.Equal(20, Seen(), 2);
        player.Advance(.2f);
        Assert.Equal(350, Seen(), 2);
    }

    static Clip Turned(string name, float angle) => new()
    {
        Name = name, Length = 1, Targets = ["it"], Tracks = [new(0, Channel.Angle, new Curve([0], [angle], [null], 0))],
    };
}
