namespace Wardens.Game;

/// <summary>Shows the great moments of a battle: lights that fly home to the lamp, bosses who enter and fall, and the lamp that burns in the end.
/// It exists only in a battle that is watched, and never changes the outcome.</summary>
public sealed class BattleShow : Component
{
    /// <summary>How dark the picture gets, from 0 to 1.</summary>
    const float BossEntersDark = 0.36f, BossFallsDark = 0.7f, WardenFallsDark = 0.1f, DefeatDark = 0.3f;

    /// <summary>How large the lamp's glow is when the lights of all foes have come home. Once it burns, that is 1.</summary>
    const float HomeGlow = 0.35f;

    const int BeforeThePost = 50;

    /// <summary>Seconds from the death of a foe until his light leaves him, and until he hits the ground in a cloud of dust.</summary>
    const float LightAfter = 0.3f, DustAfter = 0.5f;

    /// <summary>How far his light first rises, in units.</summary>
    const float Rise = 0.7f;

    /// <summary>Seconds that it takes to rise, and then to fly to the lamp.</summary>
    const float RiseTime = 0.3f, FlightTime = 0.9f;

    /// <summary>Real seconds after the last blow at which the lights of a boss leave him, one with each note.</summary>
    static readonly float[] BossLights = [0.7f, 0.93f, 1.17f];

    /// <summary>Foes further away than this from the foremost of ours are dark shapes. When he comes nearer, they get their colours.</summary>
    const float SeenFrom = 400 / 60f;

    /// <summary>Seconds between two looks at who is near, and until his colours are there.</summary>
    const float LookTime = 0.2f, ColourTime = 0.3f;

    /// <summary>The tone of the land from the first blow on, and once its lamp burns.</summary>
    static readonly Color Dusk = new(214, 208, 230), Warmth = new(255, 236, 204);

    /// <summary>Seconds that a change of tone takes.</summary>
    const float ToneTime = 0.5f;

    /// <summary>The sound with which a group of foes comes into sight, by the one who is seen first.</summary>
    static readonly Dictionary<string, string> Calls = new()
    {
        ["Snuffler"] = "Gulp", ["Duskwing"] = "Wings", ["Lampmoth"] = "Wings", ["Cairnling"] = "StoneFall", ["Rustguard"] = "StoneFall", ["Bogbell"] = "BellToll",
    };

    /// <summary>How far the captain's lantern shines over the ground.</summary>
    static readonly Vector2 LanternLight = new(7, 2.7f);

    /// <summary>Where the weather hangs, from the middle of the picture.</summary>
    static readonly Vector2 WeatherOffset = new(-5.2f, 1.7f);

    /// <summary>Behind all of a place but its sky.</summary>
    const int SkyLayer = -10_000;

    readonly List<znCharacter> _shapes = [];
    readonly List<Picture> _lamps = [];
    readonly List<Vector2> _sizes = [];
    Night _night = null!;
    Embers? _embers;
    int _all, _home;
    znCharacter? _weather;

    /// <summary>The actor who struck last. He stays in the light when a boss falls.</summary>
    public znCharacter? Striker { get; private set; }

    /// <summary>Called when all fighters are in their places: the lamp is dark.</summary>
    public void Begin()
    {
        _lamps.Clear();
        _sizes.Clear();
        if (znStageManager.Instance.comStage is not { } ground) return;
        foreach (var spot in ground.Lamps)
            if (spot.Get<Picture>() is { } lamp)
            {
                _lamps.Add(lamp);
                // The glass hangs on a post that stands nearer.
                spot.DrawOrder += BeforeThePost;
                _sizes.Add(lamp.Size ?? default);
            }
        Rehearsal.Run();
        (_all, _home) = (Player.stageMobInfo.mobList.Count, 0);
        _embers = _lamps.Count > 0 ? _lamps[0].Node.Add<Embers>() : null;
        Glimmer(0);
        foreach (var (leader, _) in znBattleScene.battle!.deckInfo) leader.Ring?.Widen();
        foreach (var actor in znCharacterManager.Instance.characterList)
            if (actor.info.data is { teamType: znTeamType.Enemy, characterType: not znCharacterType.Boss })
            {
                actor.nearness = 0;
                _shapes.Add(actor);
            }
        Run(C_Uncover());
    }

    /// <summary>A blow has done damage. With the first one the land gets darker, so that the fighters stand out from it.</summary>
    public void BlowLands(znCharacter striker)
    {
        if (Striker is null) Turn(Color.White, Dusk);
        Striker = striker;
    }

    /// <summary>Sends a light home from a fallen foe. When the captain or a warden falls, the picture gets darker for a moment.</summary>
    public void Fallen(znCharacter actor)
    {
        var data = actor.info.data;
        if (data.teamType == znTeamType.Enemy)
        {
            znSoundManager.Instance.Play("MonsterDown");
            if (!data.IsSummon()) Run(C_Light(actor.seenCenter, LightAfter));
            Run(C_Dust(actor.seenPosition));
        }
        else if (BattleCrowd.IsOurs(actor))
        {
            znSoundManager.Instance.Play("WardenDown");
            _night.Fall(WardenFallsDark, 0.15f, 0.15f);
        }
    }

    public void BossEnters(znCharacter boss, float seconds)
    {
        _night.Fall(BossEntersDark, 0.3f, seconds - 0.5f, boss);
        znSoundManager.Instance.DimBGM(0.3f, 0.2f);
    }

    public void Roar(znCharacter boss)
    {
        Roar("Roar", boss);
        znSoundManager.Instance.PlayBGM("BossBGM");
        foreach (var (leader, _) in znBattleScene.battle!.deckInfo)
            if (leader && !leader.isDead) leader.Recoil();
    }

    /// <summary>Shows that a boss has lost another part of his health. He plays no motion for it, because his motions time his blows.</summary>
    public void BossChanges(znCharacter boss) => Roar("Change", boss);

    /// <summary>The last blow on a boss: time all but stands still, and his lights leave him.</summary>
    public void BossFalls(znCharacter boss)
    {
        znSoundManager.Instance.DimBGM(0.25f, 0.08f);
        znSoundManager.Instance.Play("BossDown");
        _night.Fall(BossFallsDark, 0.12f, 1.6f, boss, Striker, isRealTime: true);
        foreach (var after in BossLights) Run(C_BossLight(boss.seenCenter + new Vector3((after - 0.93f) * 2, boss.centerDistace / 2, 0), after));
    }

    /// <summary>Shows the weather of a contest in the sky. It is a character whose skills work on all fighters.</summary>
    public void SetWeather(znCharacter weather) => _weather = weather;

    /// <summary>The last light has flown in: the lamp burns.</summary>
    public void LampLit()
    {
        if (_lamps.Count == 0) return;
        znSoundManager.Instance.Play("LampLit");
        Run(C_Lit());
    }

    public void BattleLost()
    {
        var from = Share * HomeGlow;
        Run(Tween.Run(0.4f, Ease.InQuad, part => Glimmer((1 - part) * from), real: true));
        if (_embers) _embers.GoOut();
        if (znBattleScene.battle?.pc?.character is { isDead: true } captain) Run(C_Lantern(captain.seenPosition));
        znSoundManager.Instance.DimBGM(0, 0.4f);
        _night.Fall(DefeatDark, 0.5f, float.MaxValue);
    }

    /// <summary>How many of all lights have come home, from 0 to 1.</summary>
    float Share => Math.Min(1, _home / (float)Math.Max(1, _all));

    protected override void Created()
    {
        _night = new Node("Night", Node).Add<Night>();
        Node.Add<SeenPlaces>();
    }

    protected override void LateUpdate()
    {
        if (!_weather || !znGameCamera.camera) return;
        _weather.Node.DrawOffset = (znGameCamera.camera.Node.WorldPosition - _weather.position).AsVector2() + WeatherOffset;
        var lift = SkyLayer - znGameUtil.GetSortingOrderByY(_weather.depth);
        if (_weather.lift != lift) _weather.lift = lift;
    }

    /// <summary>Sends dust out from a boss, drawn above the darkness as he is. It goes further when camera shake is off.</summary>
    static void Roar(string name, znCharacter boss)
    {
        var effects = znEffectManager.Instance;
        if (effects.GetData(name) is { } data)
            effects.CreateEffect(data.effectPrefab, boss.seenPosition, Quaternion.Identity, znGameCamera.shakeOff ? 1.3f : 1, data.addSortingOrder + boss.lift);
        znSoundManager.Instance.Play("BossRoar");
    }

    /// <summary>Lets colour come into a group as soon as one of it is near.</summary>
    IEnumerator<Wait> C_Uncover()
    {
        while (_shapes.Count > 0)
        {
            yield return Wait.Seconds(LookTime);
            _shapes.RemoveAll(static shape => !shape || shape.isDead);
            if (Nearest() is { } seen) Uncover(seen);
        }
    }

    /// <summary>A dark shape that the line has come near enough to see, if there is one.</summary>
    znCharacter? Nearest()
    {
        var front = Front();
        foreach (var shape in _shapes)
            if (shape.position.X - front < SeenFrom) return shape;
        return null;
    }

    void Uncover(znCharacter seen)
    {
        foreach (var shape in _shapes.FindAll(shape => shape.comAI.orderGroup == seen.comAI.orderGroup))
        {
            _shapes.Remove(shape);
            Run(Tween.Run(ColourTime, Ease.OutQuad, part =>
            {
                if (shape) shape.nearness = part;
            }));
        }
        if (Calls.TryGetValue(seen.info.data.icon, out var call)) znSoundManager.Instance.Play(call);
    }

    /// <summary>How far the foremost of the line has come.</summary>
    static float Front()
    {
        var front = float.MinValue;
        foreach (var (leader, _) in znBattleScene.battle!.deckInfo)
            if (leader && !leader.isDead) front = Math.Max(front, leader.position.X);
        return front;
    }

    /// <summary>Sets how large the glow of the lamps is, from 0 to 1.</summary>
    void Glimmer(float share)
    {
        for (var i = 0; i < _lamps.Count; i++)
            if (_lamps[i]) _lamps[i].Size = _sizes[i] * share;
    }

    /// <summary>The land changes its tone.</summary>
    void Turn(Color from, Color to)
    {
        if (znStageManager.Instance.comStage is { } ground) Run(Tween.Run(ToneTime, Ease.Linear, part => ground.Tone = Color.Lerp(from, to, part), real: true));
    }

    /// <summary>Raises dust when a fallen foe hits the ground.</summary>
    static IEnumerator<Wait> C_Dust(Vector3 place)
    {
        yield return Wait.Seconds(DustAfter);
        znEffectManager.Instance.CreateEffectByData("Dust", null, place);
    }

    IEnumerator<Wait> C_Lit()
    {
        var from = Share * HomeGlow;
        yield return Wait.RealSeconds(0.25f);
        if (_embers) _embers.Show(0);
        Turn(Dusk, Warmth);
        if (_lamps[0]) znEffectManager.Instance.CreateEffectByData("LampLit", null, _lamps[0].Node.WorldPosition with { Z = 0 });
        yield return Wait.For(Tween.Run(0.2f, Ease.OutBack, part => Glimmer(float.Lerp(from, 1, part)), real: true));
    }

    IEnumerator<Wait> C_BossLight(Vector3 from, float after)
    {
        yield return Wait.RealSeconds(after);
        yield return Wait.For(C_Light(from, 0));
    }

    /// <summary>Where the captain has fallen the light of his lantern shrinks to nothing.</summary>
    IEnumerator<Wait> C_Lantern(Vector3 place)
    {
        var light = new Node("Lantern", Node) { WorldPosition = place, DrawOrder = Night.Layer + 1 }.Add<Picture>();
        (light.Sprite, light.Size) = (App.Current.Assets.LoadNow<Sprite>("Glow"), LanternLight);
        yield return Wait.For(Tween.Run(0.4f, Ease.InQuad, part => light.Node.Scale = new Vector3(1 - part), real: true));
        light.Node.Destroy();
    }

    /// <summary>Where there is no lamp, it rises and goes out.</summary>
    IEnumerator<Wait> C_Light(Vector3 from, float after)
    {
        yield return Wait.Seconds(after);
        var light = new Node("Light", Node) { WorldPosition = from, DrawOrder = Night.Layer + 1 }.Add<Picture>();
        (light.Sprite, light.Size, light.Glow) = (App.Current.Assets.LoadNow<Sprite>("Glow"), new Vector2(0.9f), 1);
        yield return Wait.For(Tween.Run(RiseTime, Ease.OutCubic, part => light.Node.WorldPosition = from + new Vector3(0, Rise * part, 0), real: true));
        from = light.Node.WorldPosition;
        if (_lamps.Count > 0 && _lamps[0])
        {
            yield return Wait.For(Tween.Run(FlightTime, Ease.InCubic, part =>
            {
                if (_lamps[0]) light.Node.WorldPosition = Vector3.Lerp(from, _lamps[0].Node.WorldPosition, part) + new Vector3(0, MathF.Sin(part * MathF.PI), 0);
            }, real: true));
            _home++;
            Glimmer(Share * HomeGlow);
            if (_embers) _embers.Show(Share);
        }
        else yield return Wait.For(Tween.Run(FlightTime, Ease.InQuad,
            part => (light.Node.WorldPosition, light.Color) = (from + new Vector3(0, Rise * part, 0), Color.White * (1 - part)), real: true));
        light.Node.Destroy();
    }
}

/// <summary>Darkness that falls over the world, except for the actors who are to stand out.</summary>
public sealed class Night : Drawable
{
    /// <summary>Above all that a place has.</summary>
    public const int Layer = 25_000;

    /// <summary>As much as any camera sees, in units of the field.</summary>
    static readonly Vector2 Size = new(80, 40);

    readonly List<znCharacter> _lifted = [];
    Job _fall;
    float _dark;

    /// <summary>Gets darker, stays so, and gets light again; another night takes its place.</summary>
    public void Fall(float dark, float fade, float stays, znCharacter? lit = null, znCharacter? alsoLit = null, bool isRealTime = false)
    {
        Lower();
        foreach (var actor in (ReadOnlySpan<znCharacter?>)[lit, alsoLit])
            if (actor)
            {
                actor.lift = Layer;
                _lifted.Add(actor);
            }
        _fall.Stop();
        _fall = Run(C_Fall(dark, fade, stays, isRealTime));
    }

    protected override void Created() => Node.DrawOrder = Layer;

    protected override void Deactivated() => Lower();

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        if (_dark > 0 && znGameCamera.camera is { } camera)
            painter.DrawRectangle(Matrix3x2.CreateTranslation(camera.Node.WorldPosition.AsVector2() - Size / 2), Size, look.Tinted(Theme.ColorOf("dim") * _dark));
    }

    IEnumerator<Wait> C_Fall(float dark, float fade, float stays, bool isRealTime)
    {
        var from = _dark;
        yield return Wait.For(Tween.Run(fade, Ease.OutQuad, part => _dark = float.Lerp(from, dark, part), isRealTime));
        if (stays == float.MaxValue) yield break;
        yield return isRealTime ? Wait.RealSeconds(stays) : Wait.Seconds(stays);
        yield return Wait.For(Tween.Run(0.2f, Ease.InQuad, part => _dark = dark * (1 - part), isRealTime));
        Lower();
    }

    void Lower()
    {
        foreach (var actor in _lifted)
            if (actor) actor.lift = 0;
        _lifted.Clear();
    }
}
