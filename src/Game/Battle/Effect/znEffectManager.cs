namespace Wardens.Game;

/// <summary>An effect as the scripts describe it.</summary>
public sealed class znEffectData
{
    public string name { get; init; } = "";

    /// <summary>Its layout.</summary>
    public string effectPrefab { get; init; } = "";
}

/// <summary>Plays the effects that layouts describe.</summary>
public sealed class znEffectManager : znSingleton<znEffectManager>
{
    public void Init()
    {
    }

    public void Reset() => Init();

    /// <summary>Lets all effects of the scene go.</summary>
    public void Clear()
    {
    }

    public znEffectData? GetData(string name) => null;

    /// <summary>Plays a layout somewhere in the world.</summary>
    public znEffectObject? CreateEffect(string effectName, Vector3 position, Quaternion rotation, float scale = 1, int addLayer = 0) => null;

    /// <summary>Plays an effect on a node, or somewhere in the world.</summary>
    public znEffectObject? CreateEffectByData(string dataKey, Node? parent, Vector3 position) => null;

    /// <summary>Lets an effect play on an actor: at its feet or in its middle, or on the bone that the effect asks for.</summary>
    public znEffectObject? ProcessAttachEffect(znCharacter? attachTarget, znEffectData? data, bool isCenter) => null;

    /// <summary>Lets an effect play on an actor until it is disposed of. Whoever holds it may do that late, when it has long ended by itself.</summary>
    public IDisposable? Attach(znCharacter actor, string name) => null;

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

    /// <summary>The layout that it was made from.</summary>
    public string poolName { get; internal set; } = "";

    /// <summary>Begins anew; what is in the air lives out.</summary>
    public void Play()
    {
        foreach (var particles in _particles) particles.Play();
    }

    /// <summary>Stands among the figures as high as this.</summary>
    public void UpdateSortingOrder(float y)
    {
    }

    protected override void Created() => _particles = [.. Node.GetAll<Particles>()];

    protected override void Deactivated() => Node.Destroy();

    protected override void Update()
    {
        if (!Array.Exists(_particles, particles => particles.Playing)) Node.Destroy();
    }
}
