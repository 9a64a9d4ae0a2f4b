namespace Wardens.Game;

/// <summary>A projectile in the air.</summary>
public sealed class znProjectileComponent : Component
{
    /// <summary>So many seconds it flies at most.</summary>
    const float LifeTime = 3;

    /// <summary>Drawn over those among whom it flies.</summary>
    const int AddLayer = 100;

    znProjectile? projectile;
    float accTime;

    /// <summary>What lives on when it has landed: the node "Delay" of its layout.</summary>
    Particles[] _trail = [];

    public znProjectileData data { get; private set; } = null!;

    public void Create(znProjectileData data, znProjectileRequest request)
    {
        (this.data, accTime) = (data, 0);
        Show(true);
        projectile = znProjectile.Create(Node, data, request);
    }

    protected override void Created() => _trail = [.. Node.Find("Delay")?.GetAll<Particles>() ?? []];

    protected override void Update()
    {
        if (projectile is not { } flight) return;
        accTime += App.Current.Clock.Delta;
        Node.DrawOrder = znGameUtil.GetSortingOrderByY(Node.WorldPosition.Y) + AddLayer;
        if (accTime <= LifeTime && flight.Update()) return;
        // Whom it hits may shoot in turn.
        projectile = null;
        flight.OnEnd();
        if (_trail.Length == 0) Remove();
        else Run(C_Remove());
    }

    void Show(bool isFlying)
    {
        if (_trail.Length > 0)
            foreach (var child in Node.Children) child.Active = isFlying || child.Name == "Delay";
    }

    IEnumerator<Wait> C_Remove()
    {
        Show(false);
        foreach (var particles in _trail) particles.Stop();
        yield return Wait.Until(() => !Array.Exists(_trail, particles => particles.Playing));
        Remove();
    }

    void Remove() => znProjectileManager.Instance.Remove(this);
}
