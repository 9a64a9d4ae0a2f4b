namespace Wardens.Game;

/// <summary>An effect that goes when its last spark has gone out, or when nobody sees it any more.</summary>
public sealed class znEffectObject : Component
{
    /// <summary>In the world lengths are written in pixels of which a unit has 60.</summary>
    const float Pixel = 1 / 60f;

    /// <summary>In a crowd nobody counts the sparks.</summary>
    const float InACrowd = 0.5f;

    Particles[] _particles = [];
    int addLayer;

    /// <summary>The effect or layout that it was made from; empty for those of screens.</summary>
    public string poolName { get; private set; } = "";

    /// <summary>Counts how often it has been lent.</summary>
    internal int use { get; private set; }

    /// <summary>Begins anew; what is in the air lives out.</summary>
    public void Play()
    {
        foreach (var particles in _particles) particles.Play();
    }

    /// <summary>Begins in the world.</summary>
    internal void Create(string poolName, int addLayer)
    {
        (this.poolName, this.addLayer) = (poolName, addLayer);
        use++;
        Node.Scale *= Pixel;
        UpdateSortingOrder(Node.WorldPosition.Y);
        foreach (var particles in _particles) particles.Density = Crowd.IsCrowded ? InACrowd : 1;
    }

    /// <summary>Ends: nothing new comes, and what is in the air lives out.</summary>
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

    /// <summary>Stands among the figures as high as this.</summary>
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
        // A picture stays until it is taken away.
        else if (_particles.Length > 0) znEffectManager.Instance.Remove(this);
    }
}
