namespace Wardens.Game;

/// <summary>Plays the effects that layouts describe.</summary>
public sealed class znEffectManager : znSingleton<znEffectManager>
{
    /// <summary>Lets an effect play on a part of a screen, with its sound.</summary>
    public znEffectObject? CreateGrowthEffect(string effectKey, Node attach, string sound = "")
    {
        if (sound.Length > 0) znSoundManager.Instance.Play(sound);
        return znAddressables.LoadPrefab(effectKey, attach) is { } effect ? effect.GetOrAdd<znEffectObject>() : null;
    }

    /// <summary>Ends an effect early.</summary>
    public void Destroy(ref znEffectObject? effect)
    {
        if (effect) effect.Node.Destroy();
        effect = null;
    }
}

/// <summary>An effect that goes when its last spark has gone out, or when nobody sees it any more.</summary>
public sealed class znEffectObject : Component
{
    Particles[] _particles = [];

    /// <summary>Begins anew; what is in the air lives out.</summary>
    public void Play()
    {
        foreach (var particles in _particles) particles.Play();
    }

    protected override void Created() => _particles = [.. Node.GetAll<Particles>()];

    protected override void Deactivated() => Node.Destroy();

    protected override void Update()
    {
        if (!Array.Exists(_particles, particles => particles.Playing)) Node.Destroy();
    }
}
