namespace Wardens.Engine;

/// <summary>Plays an effect where its node stands: on scaled time in the world, on real time in the interface.</summary>
public sealed class Particles : Drawable
{
    Stream[] _streams = [];
    ParticleEffect? _effect;
    uint _random = 1;
    bool _realTime;

    public ParticleEffect? Effect
    {
        get => _effect;
        set
        {
            if (ReferenceEquals(_effect, value)) return;
            _effect = value;
            _streams = value is null ? [] : [.. value.Emitters.Select(emitter => new Stream(emitter))];
            if (Auto && ActiveInTree) Play();
        }
    }

    /// <summary>Plays by itself whenever its node is switched on.</summary>
    public bool Auto { get; set; } = true;

    /// <summary>Any number but 0 makes every play the same to the last spark.</summary>
    public int Seed { get; set; }

    /// <summary>Share of its particles that appear, from 0 to 1. A burst never shrinks below two.</summary>
    public float Density { get; set; } = 1;

    /// <summary>Something is still to come or still to be seen.</summary>
    public bool Playing => Array.Exists(_streams, stream => stream.Playing);

    /// <summary>Where its particles are, in their own space.</summary>
    internal IEnumerable<Vector2> Places => _streams.SelectMany(stream => stream.Places);

    /// <summary>Starts it from the beginning; what is in the air lives out.</summary>
    public void Play()
    {
        if (Seed != 0) _random = (uint)Seed * 2654435761 | 1;
        foreach (var stream in _streams) stream.Play();
    }

    /// <summary>Nothing new comes; what is in the air lives out.</summary>
    public void Stop()
    {
        foreach (var stream in _streams) stream.Stop();
    }

    /// <summary>Stops it and takes away what is in the air.</summary>
    public void Clear()
    {
        foreach (var stream in _streams) stream.Clear();
    }

    protected override void Created() => _random = (uint)Serial * 2654435761 | 1;

    protected override void Activated()
    {
        _realTime = UiRoot.Contains(Node);
        if (Auto) Play();
    }

    protected override void Deactivated() => Clear();

    internal override void Animate()
    {
        var clock = App.Current.Clock;
        foreach (var stream in _streams) stream.Advance(_realTime ? clock.SmoothDelta : clock.Delta, Density, Node.Flat, ref _random);
    }

    internal override bool Covers(Vector2 point) => false;

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        foreach (var stream in _streams) stream.Draw(painter, at, look);
    }

    static float Random(ref uint state)
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (state >> 8) / (float)(1 << 24);
    }

    /// <summary>What a particle was born with; where it is follows from its age alone, so that nothing has to be moved.</summary>
    struct Particle
    {
        public float Born, Life, Scale, Size, Opacity, Turn, Spin;
        public Vector2 Place, Speed;
    }

    /// <summary>The particles of one emitter, the oldest first.</summary>
    sealed class Stream(Emitter emitter)
    {
        /// <summary>Seconds after which times count anew: only small numbers are exact enough for a light that burns all evening.</summary>
        const float LongestTime = 1000;

        readonly Particle[] _particles = new Particle[emitter.MaxParticles];
        int _count;
        float _time, _nextBurst, _nextOne;
        bool _emits;
        Vector2 _last;

        public bool Playing => _emits || _count > 0;

        public IEnumerable<Vector2> Places => _particles.Take(_count).Select(particle => Fly(particle, _time - particle.Born).Place);

        public void Play()
        {
            Rewind(_time);
            _nextBurst = _nextOne = emitter.Delay;
            _emits = true;
        }

        public void Stop() => _emits = false;

        public void Clear()
        {
            _emits = false;
            _count = 0;
        }

        public void Advance(float seconds, float density, in Matrix3x2 at, ref uint random)
        {
            if (!Playing || seconds == 0) return;
            if (emitter.Loop && _time > LongestTime) Rewind(LongestTime);
            var (before, now) = (_time, _time + seconds);
            _time = now;
            if (before == 0) _last = at.Translation;
            var kept = 0;
            for (var i = 0; i < _count; i++)
                if (_particles[i].Born + _particles[i].Life > now) _particles[kept++] = _particles[i];
            _count = kept;
            if (_emits)
            {
                var end = emitter.Loop ? float.PositiveInfinity : emitter.Delay + emitter.Duration;
                var (burst, rate) = (emitter.Burst > 2 ? Math.Max(2, (int)(emitter.Burst * density)) : emitter.Burst, emitter.Rate * density);
                for (; _nextBurst <= now && _nextBurst < end; _nextBurst += emitter.Duration)
                    for (var i = 0; i < burst; i++) Emit(_nextBurst, at, (i + Random(ref random) / 2) / burst, ref random);
                for (; rate > 0 && _nextOne <= now && _nextOne < end - 1e-4f; _nextOne += 1 / rate)
                    // A moving node leaves an even trail, not a heap for each frame.
                    Emit(_nextOne, at with { Translation = Vector2.Lerp(_last, at.Translation, (_nextOne - before) / seconds) }, Random(ref random), ref random);
                _emits = now < end && (emitter.Rate > 0 || _nextBurst < end);
            }
            _last = at.Translation;
        }

        /// <summary>Counts all times from a later moment.</summary>
        void Rewind(float by)
        {
            for (var i = 0; i < _count; i++) _particles[i].Born -= by;
            _time -= by;
            _nextBurst -= by;
            _nextOne -= by;
        }

        /// <param name="turn">Where it starts around the shape, or across it, from 0 to 1: a burst is spread evenly.</param>
        void Emit(float time, in Matrix3x2 at, float turn, ref uint random)
        {
            var life = emitter.Life.At(Random(ref random));
            var (place, away) = Begin(turn, ref random);
            // Particles that start on the right lean to the right.
            var lean = 0.5f - (emitter.Outward ? Random(ref random) : turn);
            var angle = float.DegreesToRadians(emitter.Angle + emitter.Spread * lean);
            if (emitter.Outward) angle += MathF.Atan2(away.Y, away.X) - MathF.PI / 2;
            var speed = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * emitter.Speed.At(Random(ref random));
            var particle = new Particle
            {
                Born = time,
                Life = life,
                Scale = 1,
                Size = Random(ref random),
                Opacity = Random(ref random),
                Turn = emitter.Turn.At(Random(ref random)),
                Spin = emitter.Spin.At(Random(ref random)),
                Place = place,
                Speed = speed,
            };
            if (!emitter.Follow)
            {
                particle.Place = Vector2.Transform(place, at);
                particle.Speed = Vector2.TransformNormal(speed, at);
                particle.Scale = new Vector2(at.M21, at.M22).Length();
            }
            if (_time >= time + life) return;
            // If the effect is played again before it has ended, the oldest particle makes room.
            if (_count == _particles.Length) Array.Copy(_particles, 1, _particles, 0, --_count);
            _particles[_count++] = particle;
        }

        /// <summary>A place within the shape, and the way there from its middle.</summary>
        (Vector2 Place, Vector2 Away) Begin(float turn, ref uint random)
        {
            var shape = emitter.Shape;
            var depth = Random(ref random);
            var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
            var away = shape.Round || shape.Size == default ? new Vector2(cos, sin) : new Vector2(turn - 0.5f, depth - 0.5f);
            return (emitter.Offset + away * shape.Size * (shape.Round && !shape.Edge ? MathF.Sqrt(depth) : 1), away);
        }

        public void Draw(Painter painter, in Matrix3x2 node, in Look look)
        {
            var sprite = emitter.Sprite!;
            for (var i = 0; i < _count; i++)
            {
                ref readonly var particle = ref _particles[i];
                var age = _time - particle.Born;
                var share = Math.Clamp(age / particle.Life, 0, 1);
                var opacity = Over(emitter.Opacity, share, particle.Opacity);
                var size = Over(emitter.Size, share, particle.Size) * particle.Scale / sprite.Size.X;
                if (opacity <= 0 || size <= 0) continue;
                var (place, speed) = Fly(particle, age);
                var angle = float.DegreesToRadians(particle.Turn + particle.Spin * age) + (emitter.Along ? MathF.Atan2(speed.Y, speed.X) : 0);
                var at = Matrix3x2.CreateTranslation(sprite.Size / -2) * Matrix3x2.CreateScale(size) * Matrix3x2.CreateRotation(angle) * Matrix3x2.CreateTranslation(place);
                var tinted = look.Tinted(Over(emitter.Color, share)).Faded(opacity);
                painter.Draw(sprite, emitter.Follow ? at * node : at, sprite.Size, emitter.Glow > 0 ? tinted with { Additive = emitter.Glow } : tinted);
            }
        }

        /// <summary>Place and speed after some time under gravity and drag.</summary>
        (Vector2 Place, Vector2 Speed) Fly(in Particle particle, float age)
        {
            var pull = new Vector2(0, -emitter.Gravity * particle.Scale);
            if (emitter.Drag < 1e-3f) return (particle.Place + (particle.Speed + pull * (age / 2)) * age, particle.Speed + pull * age);
            var left = MathF.Exp(-emitter.Drag * age);
            var limit = pull / emitter.Drag;
            return (particle.Place + limit * age + (particle.Speed - limit) * ((1 - left) / emitter.Drag), limit + (particle.Speed - limit) * left);
        }

        static float Over(FloatRange[] steps, float share, float random)
        {
            var at = share * (steps.Length - 1);
            var from = (int)at;
            var value = steps[from].At(random);
            return from + 1 < steps.Length ? float.Lerp(value, steps[from + 1].At(random), at - from) : value;
        }

        static Color Over(Color[] steps, float share)
        {
            var at = share * (steps.Length - 1);
            var from = (int)at;
            return from + 1 < steps.Length ? Color.Lerp(steps[from], steps[from + 1], at - from) : steps[from];
        }
    }
}
