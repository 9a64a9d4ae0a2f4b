namespace Wardens.Engine;

/// <summary>A range from which each particle takes a random number.</summary>
public readonly record struct FloatRange(float From, float To)
{
    public float At(float share) => From + (To - From) * share;
}

/// <summary>Where particles begin: a point, or somewhere in a round or square area or on its edge.</summary>
public readonly record struct EmitterShape(Vector2 Size, bool Round, bool Edge);

/// <summary>One kind of particles in an effect. Lengths are in units of the node, times in seconds, angles in degrees from the right, turning left.</summary>
public sealed class Emitter
{
    public Sprite? Sprite { get; set; }

    /// <summary>Particles a second while it emits.</summary>
    public float Rate { get; set; }

    /// <summary>Particles at once at its beginning, and again with each round of a loop.</summary>
    public int Burst { get; set; }

    /// <summary>How long it emits, or how long a round lasts.</summary>
    public float Duration { get; set; } = 1;

    public float Delay { get; set; }

    public bool Loop { get; set; }

    /// <summary>How long a particle lives.</summary>
    public FloatRange Life { get; set; } = new(1, 1);

    public EmitterShape Shape { get; set; }

    /// <summary>Where the middle of the shape is, from the node.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The direction in which particles set out.</summary>
    public float Angle { get; set; } = 90;

    /// <summary>The angle over which that direction is scattered.</summary>
    public float Spread { get; set; }

    /// <summary>Turns the angle, so that up is away from the middle of the shape.</summary>
    public bool Outward { get; set; }

    public FloatRange Speed { get; set; }

    /// <summary>Speed gained downwards in a second; less than 0 lets them rise.</summary>
    public float Gravity { get; set; }

    /// <summary>How much the air slows particles down: with 1 a third of the speed is left after a second, with 5 nothing.</summary>
    public float Drag { get; set; }

    /// <summary>The width over its life, in even steps.</summary>
    public FloatRange[] Size { get; set; } = [new(16, 16)];

    /// <summary>The colours that its picture takes over its life.</summary>
    public Color[] Color { get; set; } = [Microsoft.Xna.Framework.Color.White];

    /// <summary>0 to 1, over its life.</summary>
    public FloatRange[] Opacity { get; set; } = [new(1, 1)];

    /// <summary>The angle at which its picture begins.</summary>
    public FloatRange Turn { get; set; }

    /// <summary>Degrees a second.</summary>
    public FloatRange Spin { get; set; }

    /// <summary>Its picture points to where it flies.</summary>
    public bool Along { get; set; }

    /// <summary>1 adds light to what is behind instead of covering it.</summary>
    public float Glow { get; set; }

    /// <summary>Particles move with their node; else they stay in the world where they were born.</summary>
    public bool Follow { get; set; }

    /// <summary>Seconds until the last particle is gone; of a loop, those of its first round.</summary>
    public float Length => Delay + (Rate > 0 ? Duration : 0) + Life.To;

    /// <summary>The most particles that live at once.</summary>
    internal int MaxParticles => (int)Math.Min(int.MaxValue / 2, MathF.Ceiling(Rate * Math.Min(Life.To, Loop ? Life.To : Duration)) + 1
        + Burst * (Loop ? MathF.Ceiling(Life.To / Duration) + 1 : 1));
}

/// <summary>Sparks, dust and light, written as a small file of emitters; <see cref="Particles"/> play it.</summary>
public sealed class ParticleEffect(IReadOnlyList<Emitter> emitters)
{
    public IReadOnlyList<Emitter> Emitters => emitters;

    /// <summary>Seconds until the last particle is gone; of a loop, those of its first round.</summary>
    public float Length { get; } = emitters.Select(e => e.Length).DefaultIfEmpty().Max();

    public bool Loops { get; } = emitters.Any(e => e.Loop);
}
