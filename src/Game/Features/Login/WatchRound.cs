namespace Wardens.Game;

/// <summary>Walks along a road and back, with a pause at each end, and grows on the way to the near end.</summary>
public sealed class WatchRound : Component
{
    const float Pause = 5, Pace = 170;

    /// <summary>From the far end to the near one.</summary>
    public Vector2[] Road { get; set; } = [];

    /// <summary>How large the walker is at the far end and at the near one.</summary>
    public float Far { get; set; } = 1;

    /// <inheritdoc cref="Far"/>
    public float Near { get; set; } = 1;

    protected override void Started() => Run(Walk());

    IEnumerator<Wait> Walk()
    {
        var animator = Node.Get<Animator>()!;
        for (var (at, step) = (0, 1); ; step = -step)
        {
            Put(at, at, 0);
            animator.Play("idle", fade: 0.2f);
            yield return Wait.Seconds(Pause);
            animator.Play("walk", fade: 0.2f);
            for (; at + step >= 0 && at + step < Road.Length; at += step)
            {
                var (from, to) = (at, at + step);
                Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Road[to].X < Road[from].X ? MathF.PI : 0);
                var seconds = Vector2.Distance(Road[from], Road[to]) / (Pace * Size((from + to) / 2f));
                yield return Wait.For(Tween.Run(seconds, Ease.Linear, part => Put(from, to, part)));
            }
        }
    }

    void Put(int from, int to, float part)
    {
        Node.Position = new Vector3(Vector2.Lerp(Road[from], Road[to], part), 0);
        Node.Scale = new Vector3(Size(float.Lerp(from, to, part)));
    }

    float Size(float at) => float.Lerp(Far, Near, at / (Road.Length - 1));
}
