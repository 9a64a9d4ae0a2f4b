namespace Wardens.Game;

public sealed partial class znCharacter
{
    /// <summary>People are drawn 256 high and stand 160 pixels high, at 60 pixels a unit.</summary>
    const float Zoom = 160f / 256 / 60;

    /// <summary>Seconds between two effects of hits, and between two of heals.</summary>
    const float HitInterval = 0.15f, HealInterval = 1;

    const float FlashAfter = 0.1f, FlashTime = 0.1f, SortTime = 0.1f;

    /// <summary>How white a foe flashes when he is hit: usually, and when the player wants less motion. He must remain recognisable.</summary>
    const float FlashWhite = 0.75f, CalmFlash = 0.4f;

    /// <summary>Least real seconds between two flashes of a foe, however often he is hit.
    /// A large area that flashes more than three times a second can cause a seizure, and one big foe or a crowd is such an area.</summary>
    const double FlashRest = 0.5;

    /// <summary>How far the drawing of an actor recoils from a blow, in units, and for how many seconds.</summary>
    const float HitRecoil = 6 / 60f, EvadeRecoil = 8 / 60f, BossRecoil = 2 / 60f, RecoilTime = 0.14f;

    const float IceAmount = 0.45f, Dusk = 0.6f;

    /// <summary>The captain is sorted as if he stood this much nearer, more so while the player steers him, so that a crowd does not hide him.</summary>
    const float StepForward = 0.7f, SteeredForward = 1.4f;

    static readonly Color Ice = new(200, 236, 255);

    /// <summary>Tint of the last row, and of actors so far off that only their shape is seen.</summary>
    static readonly Color LastRow = new(163, 140, 199), Shape = new(74, 80, 138);

    /// <summary>The attached effects, each with its use count at that time: a reused effect may belong to another actor by now.</summary>
    readonly List<(znEffectObject Effect, int Use)> attatchEffectList = [];
    Job hitCoroutine;
    IEnumerable<Wait>? _flash;
    float _sortIn, _nextHit, _nextBlow, _recoil, _recoilLeft;
    double _nextFlash;

    /// <summary>How much of its colours is left where it is dark.</summary>
    float _light = 1;

    public Figure figure { get; private set; } = null!;

    public Animator animator { get; private set; } = null!;

    /// <summary>How far before the others it is drawn, wherever it stands.</summary>
    public int lift
    {
        get;
        set => (field, _sortIn) = (value, 0);
    }

    /// <summary>The height on the field by which it is sorted: lower actors cover higher ones.</summary>
    internal float depth => seenPosition.Y
        - (info.data.characterType != znCharacterType.Player ? 0 : IsState(znCharacterState.ControlMove) ? SteeredForward : StepForward);

    /// <summary>How much of its colours is seen: 0 far off in the night, 1 near our front.</summary>
    internal float nearness
    {
        get;
        set
        {
            field = value;
            Shade();
        }
    } = 1;

    /// <summary>The ring under its feet, if it has one.</summary>
    internal FootRing? Ring
    {
        get => field ? field : null;
        set;
    }

    /// <summary>It is near enough to be seen.</summary>
    public bool isShow => figure.Enabled;

    public void EnableRenderer(bool enable)
    {
        if (figure.Enabled == enable) return;
        figure.Enabled = enable;
        foreach (var child in Node.Children) child.Active = enable;
    }

    /// <summary>Ice has taken hold of it, or let go.</summary>
    public void ShowIce() => SetFlash(0);

    /// <summary>Dims its colours for a dark place.</summary>
    public void ChangeLightShader()
    {
        _light = Dusk;
        Shade();
    }

    /// <summary>Marks who speaks, for a moment.</summary>
    public void ChangeTargetShader()
    {
        (figure.Outline, figure.OutlineColor) = (0.05f, Color.White);
        znCoroutineRunner.SetCoroutine(0.1f, () => figure.Outline = 0, true);
    }

    /// <summary>Keeps track of an attached effect, but only one of each kind.</summary>
    public void OnAddAttatchEffect(znEffectObject effect)
    {
        attatchEffectList.RemoveAll(static old => !IsAttached(old) || !old.Effect.ActiveInTree);
        foreach (var (old, _) in attatchEffectList)
            if (old.Node.Name == effect.Node.Name) return;
        attatchEffectList.Add((effect, effect.use));
    }

    static bool IsAttached((znEffectObject Effect, int Use) hung) => hung.Effect && hung.Effect.use == hung.Use;

    /// <summary>Whether to show the effect of another blow: only one in a short while, and in a crowd none from the followers of wardens.</summary>
    internal bool ShowsBlow(znCharacter striker)
    {
        if (accTime < _nextBlow || BattleCrowd.IsCrowded && striker.info.data.characterType == znCharacterType.Warden) return false;
        _nextBlow = accTime + HitInterval;
        return true;
    }

    /// <summary>Shows the effect of a critical hit, a shield or a heal, in addition to that of the blow and not too often.</summary>
    void ShowHit(znDamageInfo damage)
    {
        if (znBattleSceneBase.isUnseen || isDead || accTime < _nextHit) return;
        var effect = damage.attr.IsAttr(znDamageAttr.Critical) && damage.damage > 0 ? "Hit_Critical"
            : damage.attr.IsAttr(znDamageAttr.Shield) ? "Block"
            : !info.isShield && comActor is { hpBar: { isShielded: true } bar } && bar ? "Shield_Break"
            : damage.attr.IsAttr(znDamageAttr.Heal) && damage.damage < 0 && !damage.attr.IsAttr(znDamageAttr.Vampire) ? "Heal" : "";
        if (effect.Length == 0) return;
        _nextHit = accTime + (effect == "Heal" ? HealInterval : HitInterval);
        var effects = znEffectManager.Instance;
        effects.ProcessAttachEffect(this, effects.GetData(effect), isCenter: effect != "Heal");
    }

    public void RemoveEffect()
    {
        foreach (var effect in Node.GetAll<znEffectObject>())
        {
            var gone = effect;
            znEffectManager.Instance.Destroy(ref gone);
        }
        attatchEffectList.Clear();
    }

    /// <summary>Raises dust at its heels, unless there is too much to see already.</summary>
    public void RaiseDust()
    {
        if (isShow && !znBattleSceneBase.isUnseen && znBattleScene.battle is not null && !BattleCrowd.IsCrowded)
            znEffectManager.Instance.CreateEffectByData("Dust", null, seenPosition);
    }

    /// <summary>Pushes back its picture for a moment, not the character.</summary>
    public void Recoil(float width = HitRecoil)
    {
        if (isShow && !Entrance.IsMotionReduced) (_recoil, _recoilLeft) = (width, RecoilTime);
    }

    /// <summary>An actor who evades leans back a little further than one who is hit.</summary>
    void Recoil(znDamageInfo damage) =>
        Recoil(damage.attr.IsAttr(znDamageAttr.Evade) ? EvadeRecoil : info.data.characterType == znCharacterType.Boss ? BossRecoil : HitRecoil);

    void GiveWay()
    {
        _recoilLeft = Math.Max(0, _recoilLeft - App.Current.Clock.Delta);
        var part = _recoilLeft / RecoilTime;
        figure.Offset = new(-_recoil * part * part, 0);
    }

    protected override void LateUpdate()
    {
        if (_recoilLeft > 0) GiveWay();
        if ((_sortIn -= App.Current.Clock.RealDelta) > 0) return;
        _sortIn = SortTime;
        var order = znGameUtil.GetSortingOrderByY(depth) + lift;
        if (Node.DrawOrder == order) return;
        Node.DrawOrder = order;
        Shade();
        foreach (var hung in attatchEffectList)
            if (IsAttached(hung)) hung.Effect.UpdateSortingOrder(depth);
    }

    /// <summary>Dresses the node in a figure.</summary>
    internal void Stand(FigureData? data, bool isShadow)
    {
        Node.Layer = znGameUtil.GetLayer(znLayerType.Character);
        (figure, animator, agent) = (Node.GetOrAdd<Figure>(), Node.GetOrAdd<Animator>(), Node.GetOrAdd<Agent>());
        (figure.Data, figure.Zoom) = (data, Zoom);
        if (isShadow) figure.Shadow = Theme.ColorOf("ink 45%");
        var bounds = figure.Bounds;
        (agent.Height, agent.Radius) = (bounds.Max.Y, Math.Max((data?.Shadow ?? 0) * Zoom * 0.2f, 0.15f));
        var body = Node.GetOrAdd<Collider>();
        (body.Offset, body.Size) = (bounds.Center, bounds.Size);
    }

    void Flash()
    {
        var now = App.Current.Clock.RealNow;
        if (now < _nextFlash) return;
        _nextFlash = now + FlashRest;
        hitCoroutine.Stop();
        SetFlash(0);
        hitCoroutine = Run(_flash ??= C_Flash());
    }

    IEnumerable<Wait> C_Flash()
    {
        yield return Wait.Seconds(FlashAfter);
        SetFlash(Entrance.IsMotionReduced ? CalmFlash : FlashWhite);
        // The white flash ends even while the battle stands still.
        yield return Wait.RealSeconds(FlashTime / Math.Max(1, App.Current.Clock.Scale));
        SetFlash(0);
    }

    /// <summary>Turns white for a moment; ice shines through at all other times.</summary>
    void SetFlash(float amount)
    {
        var isIce = amount == 0 && !isDead && IsState(znCharacterState.Freezing);
        figure.Look = figure.Look with { Flash = isIce ? Ice : Color.White, FlashAmount = isIce ? IceAmount : amount };
    }

    /// <summary>Darkens actors further back, so that the front row is seen first. Captain, wardens and bosses stay bright everywhere.</summary>
    void Shade()
    {
        var back = 0f;
        if (znBattleScene.battle is not null && comActor && !BattleCrowd.IsOurs(this) && !znGameUtil.IsShowGaugeCheck(info.data.characterType)
            && znStageManager.Instance.comStage is { bound: { } ground })
            back = Math.Clamp((position.Y - ground.Min.Y) / (ground.Max.Y - ground.Min.Y), 0, 1);
        figure.Color = Color.Lerp(Shape, Color.Lerp(Color.White, LastRow, back), nearness * _light);
    }
}
