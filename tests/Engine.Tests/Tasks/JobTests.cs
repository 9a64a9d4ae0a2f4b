/*
 * Drives the engine's clock by hand and checks on which frame jobs, timers and background
 * deliveries run. Most tests start a job on _owner, advance with Steps and compare _seen, where
 * Say has noted each event with its frame number, so one list proves both order and timing. Steps
 * moves in whole frames, while App.Advance takes elapsed real time and decides itself how many
 * frames fit into it.
 */
namespace Wardens.Engine.Tests;

/// <summary>What the engine promises of tasks and time.</summary>
public sealed class JobTests : EngineTest
{
    readonly List<string> _seen = [];
    readonly Probe _owner;

    public JobTests() => _owner = new Node("owner").Add<Probe>();

    void Say(string what) => _seen.Add($"{what} {App.Clock.Frame}");

    [Fact]
    public void Conditions_that_already_hold_do_not_delay_a_job()
    {
        IEnumerator<Wait> Inner()
        {
            Say("inner");
            yield break;
        }

        IEnumerator<Wait> Body()
        {
            // These three waits are already over when they are reached, so the job runs on within
            // frame 0. Wait.Seconds(0) still costs one frame, which puts "next" on frame 1 and
            // "after" on frame 2.
            yield return Wait.Until(() => true);
            yield return Wait.For(default(Job));
            yield return Wait.For(Inner());
            Say("same");
            yield return Wait.Seconds(0);
            Say("next");
            yield return Wait.NextFrame;
            Say("after");
        }

        var job = _owner.Run(Body());
        Assert.Equal(["inner 0", "same 0"], _seen);
        Steps(3);
        Assert.Equal(["next 1", "after 2"], _seen.Skip(2));
        Assert.False(job.Running);
    }

    /// <summary>
    /// Half a second is 30 frames at sixty a second. Scale 2 halves that to 15 for game time, real
    /// time ignores the scale, and -1 stands for a wait that does not end because game time is
    /// halted.
    /// </summary>
    [Theory]
    [InlineData(false, 1f, 30)]
    [InlineData(true, 1f, 30)]
    [InlineData(true, 0f, 30)]
    [InlineData(false, 2f, 15)]
    [InlineData(false, 0f, -1)]
    public void A_wait_of_half_a_second_ends_on_the_right_frame(bool real, float scale, int frame)
    {
        IEnumerator<Wait> Body()
        {
            yield return real ? Wait.RealSeconds(0.5f) : Wait.Seconds(0.5f);
            Say("end");
        }

        // The job starts on frame 7 rather than 0, so a wait measured from the start of the game
        // would end on the wrong frame.
        Steps(7);
        App.Clock.Scale = scale;
        _owner.Run(Body());
        Steps(100);
        Assert.Equal(frame < 0 ? [] : [$"end {7 + frame}"], _seen);
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("destroy")]
    public void A_job_that_stops_itself_runs_to_its_next_wait_and_its_finally_block(string how)
    {
        Job job = default;
        IEnumerator<Wait> Body()
        {
            try
            {
                // Run carries the body to its first wait before it returns. Without this wait the
                // body would stop the default job, since the variable is not assigned yet.
                yield return Wait.NextFrame;
                if (how == "stop") job.Stop();
                else _owner.Node.Destroy();
                Say("on");
                yield return Wait.NextFrame;
                Say("never");
            }
            finally
            {
                Say("clean");
            }
        }

        job = _owner.Run(Body());
        Steps(3);
        // Stopping a finished job, stopping it twice or stopping a default one must do nothing,
        // and "clean" must not appear again.
        job.Stop();
        job.Stop();
        default(Job).Stop();
        Assert.Equal(["on 1", "clean 1"], _seen);
    }

    [Fact]
    public void Switching_off_a_node_ends_its_jobs_for_good()
    {
        IEnumerator<Wait> Body()
        {
            while (true)
            {
                yield return Wait.NextFrame;
                Say("alive");
            }
        }

        for (var job = 0; job < 3; job++) _owner.Run(Body());
        Steps(1);
        _owner.Node.Active = false;
        // A job started on an inactive node is refused with an error. It must not begin later,
        // when the node is switched on again.
        _owner.Run(Body());
        Assert.Contains("not active", Assert.Single(Errors));
        _owner.Node.Active = true;
        Steps(2);
        Assert.Equal(["alive 1", "alive 1", "alive 1"], _seen);
    }

    [Fact]
    public void A_job_that_throws_is_logged_once_and_stops_no_other()
    {
        IEnumerator<Wait> Body(bool fails)
        {
            yield return Wait.NextFrame;
            if (fails) throw new InvalidOperationException("broken");
            yield return Wait.NextFrame;
            Say("done");
        }

        // The failing job sits between two healthy ones, so both those before and those after it
        // in the list are tested.
        foreach (var fails in new[] { false, true, false }) _owner.Run(Body(fails));
        Steps(3);
        Assert.Equal(["done 2", "done 2"], _seen);
        Assert.Single(Errors);
    }

    [Theory]
    [InlineData("event")]
    [InlineData("update")]
    [InlineData("job")]
    public void A_job_takes_its_second_step_in_the_next_frame_wherever_it_was_started(string where)
    {
        IEnumerator<Wait> Body()
        {
            Say("first");
            yield return Wait.NextFrame;
            Say("second");
        }

        Steps(1);
        // Each way starts Body in frame 2, but at a different point of that frame. Its second step
        // must wait for frame 3, even if the running jobs are still being worked through when it
        // is added.
        if (where == "event") App.Deliveries.Post(_ => _owner.Run(Body()), null);
        else if (where == "job") _owner.Run(Begin());
        else _owner.OnUpdate = () =>
        {
            // The handler removes itself first, or it would start another job in each frame.
            _owner.OnUpdate = null;
            _owner.Run(Body());
        };
        Steps(3);
        Assert.Equal(["first 2", "second 3"], _seen);

        IEnumerator<Wait> Begin()
        {
            yield return Wait.NextFrame;
            _owner.Run(Body());
        }
    }

    [Fact]
    public void A_hitch_advances_real_time_fully_and_game_time_by_a_tenth_of_a_second()
    {
        App.Step(3);
        Assert.Equal(3, App.Clock.RealDelta, 3);
        Assert.Equal(0.1, App.Clock.Delta, 3);
    }

    /// <summary>At 60 pictures a second each shows exactly one new frame, however timer and screen vary. Otherwise motion would stutter.</summary>
    [Theory]
    [InlineData(60, 5, 1, 1)]
    [InlineData(59.94, 0, 1, 2)]
    [InlineData(100, 2, 0, 1)]
    [InlineData(30, 5, 2, 2)]
    [InlineData(20, 5, 3, 3)]
    [InlineData(10, 0, 6, 6)]
    public void The_game_runs_sixty_frames_a_second_at_any_refresh_rate(double rate, double milliseconds, int least, int most)
    {
        App.Advance(0);
        var (start, early) = (App.Clock.Frame, 0d);
        for (var picture = 0; picture < rate * 20; picture++)
        {
            // Lateness cycles through none, half and all of the given milliseconds: with 5 these
            // are 0, 0.0025 and 0.005 seconds.
            var (before, late) = (App.Clock.Frame, picture % 3 * milliseconds / 2000);
            // Only the change in lateness is added, so the error does not build up and the
            // pictures stay 1 / rate apart on average.
            App.Advance(1 / rate + late - early);
            early = late;
            Assert.InRange(App.Clock.Frame - before, least, most);
        }
        // Twenty seconds of pictures make 1200 frames, give or take one at the edges.
        Assert.InRange(App.Clock.Frame - start, 1199, 1201);
    }

    [Fact]
    public void After_a_hang_real_time_catches_up_in_one_frame_and_motion_does_not()
    {
        App.Advance(0);
        var seen = new List<(double Real, double Smooth)>();
        _owner.OnUpdate = () => seen.Add((Math.Round(App.Clock.RealDelta, 3), Math.Round(App.Clock.SmoothDelta, 3)));
        App.Advance(5);
        // Five seconds are worked off in six frames. The last five take 1/60 each, and the first
        // takes the remaining 5 - 5/60 = 4.917 of real time, while its smooth delta stays at
        // 0.017.
        Assert.Equal([(4.917, 0.017), .. Enumerable.Repeat((0.017, 0.017), 5)], seen);
    }

    [Fact]
    public void Dates_and_timers_follow_the_game_clock()
    {
        var start = App.Time.GetUtcNow();
        using var timer = App.Time.CreateTimer(_ => Say("tick"), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
        // At 0.1 seconds a frame the timer is due after 10 and 20 frames, and 25 frames make 2.5
        // seconds.
        Steps(25, seconds: 0.1);
        Assert.Equal(2.5, (App.Time.GetUtcNow() - start).TotalSeconds, 3);
        Assert.Equal(["tick 10", "tick 20"], _seen);
    }

    [Fact]
    public void A_timer_restarted_without_delay_fires_once_a_frame()
    {
        ITimer? timer = null;
        timer = App.Time.CreateTimer(_ =>
        {
            Say("tick");
            // The count is a brake: if a timer without delay fired again within the same frame,
            // the test would fail with nine ticks instead of looping forever.
            if (_seen.Count < 9) timer!.Change(TimeSpan.Zero, Timeout.InfiniteTimeSpan);
        }, null, TimeSpan.Zero, Timeout.InfiniteTimeSpan);
        Steps(3);
        Assert.Equal(["tick 1", "tick 2", "tick 3"], _seen);
    }

    [Fact]
    public void Waiting_for_a_condition_after_the_game_has_ended_throws()
    {
        App.Quit();
        Assert.Throws<TimeoutException>(() => App.Run(() => false));
    }

    [Fact]
    public void Background_work_is_delivered_before_the_next_stepped_frame()
    {
        App.Deliveries.RunInBackground(() =>
        {
            // The pause keeps the work unfinished when Steps is called, so the step has to wait
            // for it. "got 7 1" then means result 7 in frame 1.
            Thread.Sleep(30);
            return 7;
        }, result => Say("got " + result));
        Assert.Empty(_seen);
        Steps(1);
        Assert.Equal(["got 7 1"], _seen);
    }

    [Fact]
    public void Failed_background_work_is_logged_and_delivers_nothing()
    {
        // The callback still runs after a failure, but with null as its result, which is written
        // here as "nothing".
        App.Deliveries.RunInBackground<string>(() => throw new InvalidOperationException("the press is jammed"), result => Say("got " + (result ?? "nothing")));
        Steps(1);
        Assert.Equal(["got nothing 1"], _seen);
        Assert.Contains("the press is jammed", Assert.Single(Errors));
    }
}
