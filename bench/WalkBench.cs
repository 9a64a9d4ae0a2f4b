/*
 * Times only app.Step, in a scene whose rocks, targets and walkers take their places from one
 * seeded random source. Each frame first moves the targets and hands their positions to the
 * walkers, outside the measured time, then times one step.
 */
using Wardens.Engine;

namespace Wardens.Bench;

/// <summary>A hundred walkers among obstacles, each after a target that never stands still.</summary>
public static class WalkBench
{
    /// <summary>The milliseconds that a frame takes in which nothing happens but walking: the mean, and the slowest of a hundred.</summary>
    public static (double Mean, double Slow) Run(int walkers = 100, int frames = 1200) => BenchGame.Alone(app =>
    {
        // The fixed seed repeats the same draws in each run; a draw added or moved changes those
        // after it.
        var random = new Random(7);
        new Node("ground").Add<Ground>().Size = new(60, 30);
        for (var i = 0; i < 25; i++)
            new Node("rock") { Position = Place(), Angle = random.Next(90) }.Add<Obstacle>().Size = new(1 + 4 * random.NextSingle(), 1);
        app.Navigation.Build();
        app.Step();

        var targets = Enumerable.Range(0, 12).Select(_ => new Node("target") { Position = Place() }).ToArray();
        var agents = Enumerable.Range(0, walkers).Select(_ => Walker(Place())).ToArray();
        var times = new List<double>();
        for (var frame = 0; frame < frames; frame++)
        {
            for (var i = 0; i < targets.Length; i++)
            {
                // The heading turns 1/300 radian a frame, so steps of 0.05 bend the path into a
                // circle of radius 15.
                var angle = frame / 300f + i;
                targets[i].Position += new Vector3(MathF.Cos(angle), MathF.Sin(angle), 0) * 0.05f;
                if (frame % 400 == 399) targets[i].Position = Place();
            }
            for (var i = 0; i < agents.Length; i++) agents[i].Destination = targets[i % targets.Length].Position;
            times.Add(Times.Of(() => app.Step()));
        }
        // Must precede the sort, while the list is still in frame order: it drops the first
        // quarter, 300 of 1200.
        times.RemoveRange(0, frames / 4);
        times.Sort();
        // Of 900 sorted times this takes index 891, which leaves eight after it.
        return (times.Average(), times[times.Count * 99 / 100]);

        Agent Walker(Vector3 place)
        {
            var node = new Node("walker") { Position = place };
            node.Add<Figure>().Data = app.Assets.LoadNow<FigureData>("hero-rowan");
            node.Add<Animator>().Play("walk");
            return node.Add<Agent>();
        }

        Vector3 Place() => new(random.NextSingle() * 56 - 28, random.NextSingle() * 26 - 13, 0);
    });
}
