namespace Wardens.Game;

/// <summary>A number, or the name of a state, that rises over an actor.</summary>
public sealed class znDamageUI : Component
{
    /// <summary>More plain numbers than these are noise: the oldest makes room.</summary>
    const int MaxNumbers = 12;

    const float HurryTime = 0.08f;

    /// <summary>Actors who get the same state within this many seconds share one name of it.</summary>
    const float SameTime = 0.3f;

    /// <summary>How high the name of a state begins above the highest head, over bar and signs, and how high it is itself: pixels.</summary>
    const float OverHead = 52, WordHeight = 26, Gap = 6;

    /// <summary>Where it begins above the feet, in units of the field. Chance moves it only along the axes that are not 0.</summary>
    static readonly Vector3 offSet = new(0.01f, 2.25f, 0);

    static readonly Motion
        Normal = new(0.84f, 36, 0.7f, 0.11f, 0, 0.3f), Evade = new(0.84f, 18, 0.7f, 0.22f, 0, 0.15f),
        Critical = new(1.2f, 48, 1.6f, 0.17f, 0.36f, 0.3f), BuffText = new(1, 24, 0.7f, 0.11f, 0, 0.3f);

    /// <summary>Colours of text and outline by what has happened. The first entry that fits is used.</summary>
    static readonly (znDamageAttr Attr, Color Text, Color Line)[] Colors =
    [
        (znDamageAttr.Shield, Rgb("#00A7FF"), Rgb("#005DFF")),
        (znDamageAttr.AllyEvade, Rgb("#CACACA"), Rgb("#2F2F2F")),
        (znDamageAttr.EnemyEvade, Rgb("#687989"), Rgb("#31343C")),
        (znDamageAttr.Reflect, Rgb("#6ED1FF"), Rgb("#2063C9")),
        (znDamageAttr.Vampire | znDamageAttr.Heal, Rgb("#95FF2E"), Rgb("#0B5324")),
        (znDamageAttr.AllyHitCritical, Rgb("#AE2EFF"), Rgb("#3A0F6A")),
        (znDamageAttr.EnemyHitCrritical, Rgb("#FF52FD"), Rgb("#490D4B")),
        (znDamageAttr.AllyHitDamage, Rgb("#FF2E2E"), Rgb("#6A0F0F")),
        (znDamageAttr.EnemyHitDamage, Rgb("#FFA200"), Rgb("#8B1010")),
    ];

    /// <summary>All that are in the air, the oldest first.</summary>
    static readonly List<znDamageUI> Flying = [];

    [Child] Text Damage;
    [Child] Image Bastion;
    [Child("Ani")] Veil _veil;

    /// <summary>All actors that the name of a state is about; a number belongs to one.</summary>
    readonly List<znCharacter> _group = [];

    znCharacter? owner;
    Action<znDamageUI>? cbEnd;
    Motion _motion;
    Vector3 _offset;
    float _passed, _size, _lift, _aside;

    /// <summary>How it comes and goes: seconds and pixels. It pops from a size, stays a while, rises, and fades at the end.</summary>
    readonly record struct Motion(float Length, float Rise, float From, float Pop, float Hold, float Fade);

    /// <summary>Whether the name of this state has just risen over others of his side: then it stands for him too.</summary>
    public static bool TryJoin(znCharacter actor, znDamageInfo info)
    {
        if (!info.attr.IsAttr(znDamageAttr.BuffText)) return false;
        foreach (var word in Flying)
        {
            if (word._motion != BuffText || word._passed > SameTime || word.Damage.Value != info.buffName
                || word.owner!.info.data.teamType != actor.info.data.teamType) continue;
            if (!word._group.Contains(actor)) word._group.Add(actor);
            return true;
        }
        return false;
    }

    /// <param name="cbEnd">Takes it back.</param>
    public void SetDamage(znCharacter owner, znDamageInfo info, Action<znDamageUI> cbEnd)
    {
        (this.owner, this.cbEnd, _passed, _size, _lift, _aside) = (owner, cbEnd, 0, 1, 0, 0);
        _group.Clear();
        _group.Add(owner);
        var (isText, isCritical, isEvade) = (info.attr.IsAttr(znDamageAttr.BuffText), info.attr.IsAttr(znDamageAttr.Critical), info.attr.IsAttr(znDamageAttr.Evade));
        SetColor(info);
        Bastion.Node.Active = info.attr.IsAttr(znDamageAttr.Bastion) && !info.attr.IsAttr(znDamageAttr.Heal);
        (Damage.Font, Damage.Outline) = isCritical ? (40, 9) : (20, 5);
        Damage.Value = isText ? info.buffName ?? "" : isEvade ? "MISS" : znGameText.GetDamageString(info.GetFloat(znDamageValueType.DamageText));
        _motion = isText ? BuffText : isCritical ? Critical : isEvade ? Evade : Normal;
        _offset = offSet;
        znGameUtil.GetRandomPos(ref _offset, 1, isShow: true);
        MakeRoom();
        Flying.Add(this);
        Place();
    }

    public void Remove()
    {
        owner = null;
        Flying.Remove(this);
        cbEnd?.Invoke(this);
    }

    protected override void LateUpdate()
    {
        if (owner is null) return;
        // In slow motion numbers run in real time, so that the last blow can be read.
        var clock = App.Current.Clock;
        _passed += clock.Scale is > 0 and < 1 ? clock.RealDelta : clock.Delta;
        if (_passed >= _motion.Length || !owner || !znGameCamera.camera) Remove();
        else Place();
    }

    protected override void Deactivated()
    {
        owner = null;
        Flying.Remove(this);
    }

    /// <summary>Shrinks the older numbers over the same actor, and hurries the oldest of all when there are too many.</summary>
    void MakeRoom()
    {
        var plain = 0;
        for (var i = Flying.Count - 1; i >= 0; i--)
        {
            var older = Flying[i];
            if (older._motion == Critical || older._motion == BuffText) continue;
            if (older.owner == owner) older._size = 0.75f;
            if (++plain >= MaxNumbers) older._passed = Math.Max(older._passed, older._motion.Length - HurryTime);
        }
    }

    void Place()
    {
        if (!owner || !znGameCamera.camera) return;
        var left = _motion.Length - _passed;
        var opacity = Math.Min(1, left / _motion.Fade) * (_size < 1 ? 0.6f : 1);
        var (scale, rise) = (_size, 0f);
        if (Entrance.IsMotionReduced) opacity = Math.Min(opacity, _passed / 0.12f);
        else
        {
            var pop = Math.Min(1, _passed / _motion.Pop);
            scale *= float.Lerp(_motion.From, 1, Tween.At(Ease.OutQuad, pop));
            rise = _motion.Rise * Tween.At(Ease.OutQuad, Math.Clamp((_passed - _motion.Hold) / (_motion.Length - _motion.Hold), 0, 1));
        }
        _veil.Opacity = opacity;
        _veil.Node.Scale = new(scale, scale, 1);
        var place = _motion == BuffText ? PlaceAboveAll(znGameCamera.camera) : znGameCamera.camera.ToScreen(owner.seenPosition + _offset);
        place.Y += rise;
        Node.WorldPosition = new(_motion == BuffText ? InSight(place) : place, 0);
    }

    /// <summary>Where there is no more room above another name, of a skill or a state, it stands beside that one, and stays there.</summary>
    Vector2 InSight(Vector2 place)
    {
        var top = App.Current.Screen.Size.Y - znCharacter.TopMargin - WordHeight / 2;
        if (place.Y > top)
        {
            place.Y = top;
            var box = CoverAt(place + new Vector2(_aside, 0));
            while (FindOverlap(box) is { } cover) box = Box.Of(box.Min with { X = cover.Max.X + Gap }, box.Size);
            _aside = znSpeechBubbleManager.Instance.Beside(box) - place.X;
        }
        return place + new Vector2(_aside, 0);
    }

    /// <summary>What the name of a state covers of the screen.</summary>
    Box CoverAt(Vector2 place)
    {
        var size = new Vector2(Damage.Measure(0).X, WordHeight);
        return Box.Of(place - size / 2, size);
    }

    /// <summary>The name of a state that rose before this one and crosses a box.</summary>
    Box? FindOverlap(Box box)
    {
        foreach (var older in Flying)
        {
            if (older == this) break;
            if (older._motion == BuffText && older.CoverAt(older.Node.WorldPosition.AsVector2()) is var cover && cover.Crosses(box)) return cover;
        }
        return null;
    }

    /// <summary>The place in the middle of these actors, above the highest head, the speech bubbles and the names that rose before.</summary>
    Vector2 PlaceAboveAll(Camera camera)
    {
        var (left, right, top) = (float.MaxValue, float.MinValue, float.MinValue);
        foreach (var actor in _group)
        {
            if (!actor) continue;
            var head = camera.ToScreen(actor.HeadPosition);
            (left, right, top) = (Math.Min(left, head.X), Math.Max(right, head.X), Math.Max(top, head.Y));
        }
        var place = new Vector2((left + right) / 2, top + OverHead);
        var box = CoverAt(place);
        while (FindOverlap(box) is { } cover) box = Box.Of(box.Min with { Y = cover.Max.Y }, box.Size);
        var lift = znSpeechBubbleManager.Instance.Above(box) + WordHeight / 2 - place.Y;
        // It makes way softly for what comes later.
        _lift = _passed == 0 ? lift : float.Lerp(_lift, lift, 0.2f);
        return place + new Vector2(0, _lift);
    }

    void SetColor(znDamageInfo info)
    {
        var (text, line) = (Color.White, Color.Gray);
        foreach (var (attr, shown, around) in Colors)
            if (info.attr.IsAttr(attr) || (attr & znDamageAttr.Heal) != 0 && info.damage < 0)
            {
                (text, line) = (shown, around);
                break;
            }
        (Damage.Color, Damage.OutlineColor, Bastion.Color) = (text, line, text);
    }

    static Color Rgb(string color) => Theme.ColorOf(color);
}
