using System.Collections;

namespace Wardens.Engine;

/// <summary>How a movement gathers and loses speed: "In" begins slowly, "Out" ends slowly.</summary>
public enum Ease
{
    Linear,
    InSine, OutSine,
    InQuad, OutQuad,
    InCubic, OutCubic, InOutCubic,
    InExpo, OutExpo,

    /// <summary>Goes past its end, or draws back before its start.</summary>
    InBack, OutBack,

    /// <summary>Begins at its end, swings out to twice that and comes back.</summary>
    Punch,
}

/// <summary>Moves a value from 0 to 1 over some time.</summary>
public static class Tween
{
    /// <summary>Bodies that have ended, for reuse: something moves all the time, and must not leave garbage behind.</summary>
    static readonly Stack<Body> Spare = [];

    /// <summary>A body for a job: it sets a value in each frame, beginning now; the last one is exactly 1.</summary>
    /// <param name="real">Goes on while the scaled time stands still.</param>
    public static IEnumerator<Wait> Run(float seconds, Ease ease, Action<float> set, bool real = false)
    {
        var body = Spare.TryPop(out var used) ? used : new Body();
        body.Begin(seconds, ease, set, real);
        return body;
    }

    /// <summary>Where a movement is after a share of its time.</summary>
    public static float At(Ease ease, float time) => ease switch
    {
        Ease.Linear => time,
        Ease.Punch => 1 + MathF.Sin(time * 2 * MathF.Tau) * MathF.Pow(1 - time, 2),
        Ease.InSine or Ease.InQuad or Ease.InCubic or Ease.InExpo or Ease.InBack => In(ease, time),
        Ease.OutSine or Ease.OutQuad or Ease.OutCubic or Ease.OutExpo or Ease.OutBack => 1 - In(ease - 1, 1 - time),
        _ => time < 0.5f ? In(ease - 2, time * 2) / 2 : 1 - In(ease - 2, 2 - time * 2) / 2,
    };

    static float In(Ease ease, float time) => ease switch
    {
        Ease.InSine => 1 - MathF.Cos(time * MathF.PI / 2),
        Ease.InQuad => time * time,
        Ease.InCubic => time * time * time,
        Ease.InExpo => time <= 0 ? 0 : MathF.Pow(2, 10 * (time - 1)),
        // Overshoots by a tenth.
        _ => time * time * (2.70158f * time - 1.70158f),
    };

    sealed class Body : IEnumerator<Wait>
    {
        float _seconds, _passed;
        Ease _ease;
        Action<float>? _set;
        bool _real, _hasBegun;

        public Wait Current => Wait.NextFrame;

        object IEnumerator.Current => Current;

        public void Begin(float seconds, Ease ease, Action<float> set, bool real) =>
            (_seconds, _passed, _ease, _set, _real, _hasBegun) = (seconds, 0, ease, set, real, false);

        public bool MoveNext()
        {
            if (_hasBegun) _passed += _real ? App.Current.Clock.SmoothDelta : App.Current.Clock.Delta;
            _hasBegun = true;
            var goesOn = _passed < _seconds - 1e-4f;
            _set!(goesOn ? At(_ease, _passed / _seconds) : 1);
            return goesOn;
        }

        public void Reset() => throw new NotSupportedException();

        /// <summary>Called by the job when it is done with this body.</summary>
        public void Dispose()
        {
            if (_set is null) return;
            _set = null;
            Spare.Push(this);
        }
    }
}
