/*
 * Plays particle effects step by step and checks how long they last, how many particles live, and
 * what stopping, pausing, seeding and loading do to them. Play puts one emitter on a new node, and
 * setting the effect starts it; the tests then advance the app and read Playing and Places. The
 * last two tests load effects from files through an App of their own, first broken ones written
 * for the purpose and then those of the game's content folder.
 */
using Color = Microsoft.Xna.Framework.Color;

namespace Wardens.Engine.Tests;

/// <summary>Pools take effects back by the time they tell, and battles wait for some of them.</summary>
public sealed class ParticleTests : EngineTest
{
    /// <summary>
    /// Its length is the delay, the duration and the longest life: 0.2 + 0.5 + 0.3 = 1 second. With
    /// 50 particles a second that live at most 0.3 seconds, about 15 are alive at once.
    /// </summary>
    static readonly Emitter Stream = new()
    {
        Sprite = Sprite.Missing, Rate = 50, Delay = 0.2f, Duration = 0.5f, Life = new(0.25f, 0.3f),
        Speed = new(10, 20), Shape = new(new(5), true, false),
    };

    static Particles Play(Emitter emitter, Node? parent = null)
    {
        var particles = new Node("effect", parent).Add<Particles>();
        particles.Effect = new ParticleEffect([emitter]);
        return particles;
    }

    [Theory]
    [InlineData(1 / 60d)]
    [InlineData(0.07)]
    public void An_effect_ends_at_its_stated_length(double step)
    {
        // The second emitter has a burst and no rate, so its duration of 9 adds nothing: 0.25 +
        // 0.5 = 0.75 seconds.
        foreach (var (emitter, seconds) in new[]
        {
            (Stream, 1f),
            (new Emitter { Sprite = Sprite.Missing, Burst = 3, Delay = 0.25f, Duration = 9, Life = new(0.5f, 0.5f) }, 0.75f),
        })
        {
            var particles = Play(emitter);
            Assert.Equal(seconds, particles.Effect!.Length, 4);
            // This step is not counted in played, which is why the lower bound below allows one
            // step less.
            App.Step(step);
            var played = 0d;
            var most = 0;
            for (; particles.Playing; played += step)
            {
                App.Step(step);
                most = Math.Max(most, particles.Places.Count());
            }
            // The last particle may be born up to 0.02 seconds before the emission ends and may
            // live 0.25 seconds instead of 0.3, so the end can come about 0.07 seconds early.
            Assert.InRange(played, seconds - 0.08 - step, seconds + step);
            Assert.InRange(most, 3, 15);
        }
    }

    [Fact]
    public void A_stopped_effect_fades_out_and_a_cleared_one_is_gone_at_once()
    {
        var particles = Play(new Emitter { Sprite = Sprite.Missing, Rate = 20, Loop = true, Life = new(0.5f, 0.5f) });
        // Long enough that the emitter rewinds its clock.
        Steps(10_100, 0.1);
        Steps(60);
        // 20 particles a second that live half a second make 10 at once, give or take one at the
        // edges.
        Assert.InRange(particles.Places.Count(), 9, 11);
        particles.Stop();
        // Stop ends the emission but lets living particles finish: some are left after 25 steps,
        // and the half second of life is over after 35.
        Steps(25);
        Assert.True(particles.Playing);
        Steps(10);
        Assert.False(particles.Playing);
        particles.Play();
        Steps(20);
        particles.Clear();
        Assert.False(particles.Playing);
        // Switching the node off and on starts the effect again, even after Clear.
        particles.Node.Active = false;
        particles.Node.Active = true;
        Steps(20);
        Assert.True(particles.Playing);
    }

    [Fact]
    public void In_a_paused_battle_only_interface_effects_move()
    {
        var root = new Node("ui");
        root.Add<UiRoot>();
        var (world, ui) = (Play(Stream), Play(Stream, root));
        App.Clock.Scale = 0;
        Steps(40);
        // At a scale of 0 the effect in the world does not even get through its delay, while the
        // one below a UiRoot runs on.
        Assert.Empty(world.Places);
        Assert.NotEmpty(ui.Places);
    }

    [Fact]
    public void An_effect_with_a_seed_repeats_exactly_and_its_particles_stay_in_the_world()
    {
        var particles = Play(Stream);
        particles.Seed = 7;
        var first = Played();
        Assert.Equal(first, Played());
        particles.Seed = 8;
        Assert.NotEqual(first, Played());
        particles.Node.Position = new(1000, 0, 0);
        // No step runs after the move, so these are particles that were emitted before it. They
        // must not jump along with the node by 1000.
        Assert.All(particles.Places, place => Assert.InRange(place.X, -20, 20));

        Vector2[] Played()
        {
            // Clear and Play bring the effect back to its start, and from there the seed alone
            // decides the places.
            particles.Clear();
            particles.Play();
            Steps(30);
            return [.. particles.Places];
        }
    }

    [Fact]
    public void A_running_effect_allocates_nothing()
    {
        var particles = Play(new Emitter { Sprite = Sprite.Missing, Rate = 100, Burst = 5, Loop = true, Spin = new(1, 2) });
        // The first measurement is made with the effect at rest. It gives what the steps allocate
        // anyway, so the comparison shows the share of the effect alone.
        particles.Clear();
        var still = Garbage();
        particles.Play();
        Assert.Equal(still, Garbage());

        long Garbage()
        {
            // Lets one-time allocations, such as growing buffers, happen before the count starts.
            Steps(200);
            var before = GC.GetAllocatedBytesForCurrentThread();
            Steps(100);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }

    [Fact]
    public void A_broken_effect_file_reports_all_its_faults_at_once()
    {
        // The sprite must exist, or the emitters that name it would report one more fault than the
        // test expects.
        File.WriteAllText(Path.Combine(Folder, "dot.svg"), """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8"/>""");
        File.WriteAllText(Path.Combine(Folder, "good.xml"), """<effect><emitter sprite="dot" life="1..2" size="0 4..6 0" color="#FF0000" shape="box 4 2"/></effect>""");
        File.WriteAllText(Path.Combine(Folder, "bad.xml"), """
            <effect>
              <emitter sprite="dot" sped="3" life="long"/>
              <emitter rate="-1"/>
              <spray/>
              <emitter sprite="dot" rate="1000000" shape="star 5"/>
            </effect>
            """);
        using var app = new App(new AppSetup { Data = Folder, Content = Folder });
        var good = app.Assets.LoadNow<ParticleEffect>("good")!.Emitters[0];
        // A size of three entries gives three values over time, each a number or a range, so the
        // entry at 1 is 4 to 6.
        Assert.Equal((new FloatRange(1, 2), new FloatRange(4, 6), Color.Red), (good.Life, good.Size[1], good.Color[0]));
        Assert.Empty(Errors);

        Assert.Null(app.Assets.LoadNow<ParticleEffect>("bad"));
        Assert.Equal(
        [
            "bad.xml(2): an emitter has no sped",
            "bad.xml(2): life=\"long\": expected a number, or two as 2..5",
            "bad.xml(3): expected a sprite",
            "bad.xml(3): expected a duration and a life of more than 0, and no rate, burst, delay or drag below 0",
            "bad.xml(4): <spray>: expected <emitter>",
            "bad.xml(5): shape=\"star 5\": expected point, circle 12, ring 12 or box 40 10",
            "bad.xml(5): expected at most 1000 particles at once, not 1000001",
        ], Errors);
    }

    [Fact]
    public void Every_effect_of_the_game_plays_to_its_end()
    {
        // The tests run from a build folder, so the way to the content goes up until the folder
        // with the solution file is reached.
        var root = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(root, "wardens.slnx"))) root = Path.GetDirectoryName(root)!;
        var content = Path.Combine(root, "content");
        using var app = new App(new AppSetup { Data = Folder, Content = content });
        var all = Directory.GetFiles(Path.Combine(content, "effects"), "*.xml").Select(Path.GetFileNameWithoutExtension).ToArray();
        Assert.NotEmpty(all);
        foreach (var name in all)
        {
            var particles = new Node(name!).Add<Particles>();
            particles.Effect = app.Assets.LoadNow<ParticleEffect>(name!);
            Assert.True(particles.Playing, $"{name} shows nothing");
            // A looping effect does not end by itself. Once stopped, it must fade out within its
            // length like the others.
            if (particles.Effect!.Loops) particles.Stop();
            app.Run(() => !particles.Playing, particles.Effect.Length + 0.1);
        }
        Assert.Empty(Errors);
    }
}
