namespace Wardens.Game;

/// <summary>Loot: it hops out in an arc, lies for a while, and flies to its collector, ever faster.</summary>
public abstract class DropItem : Component
{
    /// <summary>The arc: degrees and units a second, and how far it leads at least.</summary>
    const float Angle = 60, Speed = 10, Nearest = 1;

    /// <summary>Seconds that it may take to fly home, usually and when it already lies there.</summary>
    const float HomeTime = 1, ShortTime = 0.1f;

    /// <summary>Draw order while it is in the air, in front of all fighters.</summary>
    const int FlightLayer = 10_000;

    /// <summary>How large it is, in units of the field.</summary>
    static readonly Vector2 Size = new(0.45f);

    /// <summary>Where the picture of each icon lies.</summary>
    static readonly Dictionary<string, string> Pictures = [];

    Vector3 _from;
    float _radius;
    bool _isThere;
    IEnumerable<Wait>? _fly;

    protected abstract float RestTime { get; }

    /// <summary>Where it flies; none once that has gone.</summary>
    protected abstract Vector3? Home { get; }

    /// <summary>Distance from its home at which it has arrived, squared.</summary>
    protected abstract float CatchDistanceSquared { get; }

    protected void Drop(Vector3 position, float radius, string icon)
    {
        var picture = Node.Get<Picture>()!;
        if (!Pictures.TryGetValue(icon, out var address)) Pictures[icon] = address = $"CommonAtlas[{icon}]";
        (picture.Size, picture.Sprite) = (Size, App.Current.Assets.LoadNow<Sprite>(address));
        (_from, _radius) = (position, radius);
        Run(_fly ??= C_Fly());
    }

    /// <summary>It has come home, or has no home any more.</summary>
    protected abstract void Return();

    IEnumerable<Wait> C_Fly()
    {
        Node.WorldPosition = _from;
        var way = new Vector3(0.0001f, 0.0001f, 0);
        znGameUtil.GetRandomPos(ref way, 1, isShow: true);
        way = Vector3.Normalize(way);
        var distance = Math.Max(Nearest, _radius * (0.5f + DataHost.Now.CosmeticRandom.NextSingle()));
        znCannonProjectile.CannonInit(0, 0, Speed, distance, Angle, out var across, out var up, out var gravity, out var time);
        Node.DrawOrder = FlightLayer;
        for (var passed = 0f; passed < time; passed += App.Current.Clock.Delta)
        {
            Node.WorldPosition = znCannonProjectile.CannonUpdate(passed, _from, way, across, up, gravity);
            yield return Wait.NextFrame;
        }
        Node.DrawOrder = znGameUtil.GetSortingOrderByY(Node.WorldPosition.Y);
        _isThere = false;
        for (var passed = 0f; passed < RestTime && GoesOn(passed += App.Current.Clock.Delta, isMoving: false);) yield return Wait.NextFrame;
        var homeTime = _isThere ? ShortTime : HomeTime;
        for (var passed = 0f; passed < homeTime && GoesOn(passed += App.Current.Clock.Delta, isMoving: true);) yield return Wait.NextFrame;
        Return();
    }

    /// <summary>Lies there or flies on for a frame; false once it is near enough, or has no home any more.</summary>
    bool GoesOn(float passed, bool isMoving)
    {
        if (Home is not { } home) return false;
        if (isMoving) Node.WorldPosition = Vector3.Lerp(Node.WorldPosition, home, Math.Min(passed, 1));
        _isThere = Vector3.DistanceSquared(Node.WorldPosition, home) < CatchDistanceSquared;
        return !_isThere;
    }
}

/// <summary>Loot of a battle, which flies to the captain.</summary>
public sealed class znBattleDropItem : DropItem
{
    /// <summary>Real seconds between two coins that are heard.</summary>
    const double HeardAfter = 0.2;

    /// <summary>They sound by turns.</summary>
    static readonly string[] Coins = ["GoldHome", "GoldHome2", "GoldHome3"];

    static double _heard;
    static int _coin;

    protected override float RestTime => 3;

    protected override Vector3? Home => Captain is { } captain ? captain.seenCenter : null;

    protected override float CatchDistanceSquared => Captain is { } captain ? captain.radius * captain.radius : 0;

    static znCharacter? Captain => znBattleScene.battle?.pc is { } pc && pc ? pc.character : null;

    public void SetData(Vector3 position, float radius, string icon) =>
        Drop(position, radius, icon == "Random" ? znGameUtil.GetRandomBattleDropIcon() : icon);

    protected override void Return()
    {
        if (Captain is { isShow: true } captain)
        {
            znEffectManager.Instance.CreateEffectByData("GoldHome", null, captain.seenCenter);
            var now = App.Current.Clock.RealNow;
            if (now > _heard + HeardAfter || now < _heard)
            {
                _heard = now;
                znSoundManager.Instance.Play(Coins[_coin = (_coin + 1) % Coins.Length]);
            }
        }
        if (znBattleScene.battle is { } battle) battle.RemoveDropItem(this);
        else Node.Destroy();
    }
}
