namespace Wardens.Game;

/// <summary>An effect that is removed when its last spark has gone out or when it is no longer shown.</summary>
public sealed class znEffectObject : Component
{
    /// <summary>Effects in the world are measured in pixels, 60 to a unit.</summary>
    const float Pixel = 1 / 60f;

    /// <summary>Share of the sparks that is shown in a crowd.</summary>
    const float CrowdDensity = 0.5f;

    Particles[] _particles = [];
    int addLayer;

    /// <summary>The effect or layout that it was made from; empty for those of screens.</summary>
    public string poolName { get; private set; } = "";

    /// <summary>Changes each time it is lent or ended, which tells whether a reference to it is still valid.</summary>
    internal int use { get; private set; }

    /// <summary>Begins anew. Sparks that are already in the air are not cut off.</summary>
    public void Play()
    {
        foreach (var particles in _particles) particles.Play();
    }

    /// <summary>Prepares an effect that plays in the world, not on a screen.</summary>
    internal void Create(string poolName, int addLayer)
    {
        (this.poolName, this.addLayer) = (poolName, addLayer);
        use++;
        Node.Scale *= Pixel;
        UpdateSortingOrder(Node.WorldPosition.Y);
        foreach (var particles in _particles) particles.Density = BattleCrowd.IsCrowded ? CrowdDensity : 1;
    }

    /// <summary>Ends the effect. No new sparks come, but those in the air are not cut off.</summary>
    public void Destroy()
    {
        use++;
        if (poolName.Length == 0)
        {
            Node.Destroy();
            return;
        }
        if (_particles.Length == 0)
        {
            znEffectManager.Instance.Remove(this);
            return;
        }
        znEffectManager.Instance.TakeOff(this);
        foreach (var particles in _particles) particles.Stop();
    }

    /// <summary>Sorts it among the figures as if it stood at this height.</summary>
    public void UpdateSortingOrder(float y) => Node.DrawOrder = znGameUtil.GetSortingOrderByY(y) + addLayer;

    protected override void Created() => _particles = [.. Node.GetAll<Particles>()];

    protected override void Deactivated()
    {
        if (poolName.Length == 0) Node.Destroy();
    }

    protected override void Update()
    {
        if (Array.Exists(_particles, static particles => particles.Playing)) return;
        if (poolName.Length == 0) Node.Destroy();
        // An effect without particles stays until it is ended.
        else if (_particles.Length > 0) znEffectManager.Instance.Remove(this);
    }
}
