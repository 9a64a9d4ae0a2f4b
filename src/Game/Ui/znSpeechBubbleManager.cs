namespace Wardens.Game;

/// <summary>What a bubble holds: words, the name of a skill, or the sign that a skill has failed.</summary>
public enum znSpeechBubbleType { Normal, Skill, SkillFail }

/// <summary>Can have a bubble over its head.</summary>
public interface ISpeaker
{
    /// <summary>In the world.</summary>
    Vector3 HeadPosition { get; }

    bool isDead { get; }

    /// <summary>Height of the highest head, his own included, that a bubble would hide if it reached this far to both sides of him.</summary>
    float GetHeadHeightWithin(float reach) => HeadPosition.Y;

    /// <summary>Width at the left of the screen where no bubble may stand.</summary>
    float LeftInset => 12;

    /// <summary>Height at the top of the screen where no bubble may stand.</summary>
    float TopInset => 0;
}

/// <summary>Shows what characters say, over their heads: at most one bubble of each type for each of them.</summary>
public sealed class znSpeechBubbleManager : znSingleton<znSpeechBubbleManager>
{
    /// <summary>Space between two bubbles that stand side by side.</summary>
    const float Gap = 4;

    static readonly string[] Templates = ["SpeechBubble", "SpeechBubbleSkill", "SpeechBubbleSkillFail"];

    readonly znObjectPool<znSpeechBubble>[] _pools = [new(), new(), new()];

    public void Init()
    {
        for (var type = 0; type < _pools.Length; type++) _pools[type].Init(Ui.GetNode(znUINode.GameInstance2), Templates[type]);
    }

    /// <summary>Creates this many bubbles of each type in advance.</summary>
    public void Ready(int count)
    {
        Init();
        foreach (var pool in _pools) pool.Ready(count);
    }

    public void SetData<T>(T target, string message, znSpeechBubbleType type, bool isGameText = true, float time = 3) where T : Component, ISpeaker
    {
        // The speaker cannot be seen behind a panel.
        if (App.Current.Renderer.Resting) return;
        var pool = _pools[(int)type];
        if (!pool.isInit) Init();
        if (pool.usingList.Find(bubble => bubble.target == target) is { } before) pool.Remove(before);
        if (pool.New() is not { } next) return;
        next.Add(target, target, isGameText ? znGameText.GetText(message) : message, type, time);
        // Words that the new bubble would cover disappear.
        if (type == znSpeechBubbleType.Normal)
            foreach (var other in pool.usingList.FindAll(other => other != next && other.Cover.Crosses(next.Cover))) pool.Remove(other);
    }

    public void Remove(znSpeechBubble inst)
    {
        if (_pools[(int)inst.type].usingList.Contains(inst)) _pools[(int)inst.type].Remove(inst);
    }

    /// <summary>The lowest Y at which a box on the screen can begin without crossing a bubble: its own or a higher one.</summary>
    /// <param name="own">The bubble that the box belongs to. Only bubbles before it are looked at.</param>
    public float Above(Box box, znSpeechBubble? own = null)
    {
        while (Crossed(box, own) is { } cover) box = Box.Of(box.Min with { Y = cover.Max.Y }, box.Size);
        return box.Min.Y;
    }

    /// <summary>The X of the nearest centre at which the box crosses no bubble at its height.</summary>
    public float Beside(Box box, znSpeechBubble? own = null)
    {
        var (left, right) = (box, box);
        while (Crossed(left, own) is { } cover) left = Box.Of(left.Min with { X = cover.Min.X - box.Size.X - Gap }, box.Size);
        while (Crossed(right, own) is { } cover) right = Box.Of(right.Min with { X = cover.Max.X + Gap }, box.Size);
        return left.Min.X > 0 && box.Min.X - left.Min.X < right.Min.X - box.Min.X ? left.Center.X : right.Center.X;
    }

    /// <summary>Ends all talk, for instance because a screen opens.</summary>
    public void Clear()
    {
        foreach (var pool in _pools) pool.RemoveAll();
    }

    Box? Crossed(Box box, znSpeechBubble? own)
    {
        foreach (var pool in _pools)
            foreach (var bubble in pool.usingList)
            {
                if (bubble == own) return null;
                if (bubble.Cover is var cover && cover.Crosses(box)) return cover;
            }
        return null;
    }
}

/// <summary>A bubble that follows the speaker's head.</summary>
public sealed class znSpeechBubble : Component
{
    /// <summary>The greatest width of the text, and the width of the lobby's menu at the right.</summary>
    const float MostWidth = 280, Menu = 190;

    [Child] Text Text;
    [Child] Image Bubble;
    [Child] Rect? Tail;

    ISpeaker? _speaker;
    float _foot, _lift;
    Vector2 _aside;

    /// <summary>Margin around the text. With one, the bubble grows upwards with its text; without one, it keeps the size of its layout.</summary>
    public Vector2 Margin { get; set; }

    public Component? target { get; private set; }

    public znSpeechBubbleType type { get; private set; }

    /// <summary>What it covers of the screen.</summary>
    internal Box Cover => Bubble.Node.Rect is { } rect ? Box.Of(Node.WorldPosition.AsVector2() + rect.Place - rect.Size / 2, rect.Size) : default;

    internal void Add(Component target, ISpeaker speaker, string text, znSpeechBubbleType type, float time)
    {
        (this.target, _speaker, this.type, _aside) = (target, speaker, type, default);
        Text.Value = text;
        if (Margin != Vector2.Zero) Grow(Bubble.Node.Rect!, Text.Measure(MostWidth) + Margin);
        _lift = znGameCamera.camera ? LiftOver(speaker, znGameCamera.camera) : 0;
        Run(End(time));
        Place();
    }

    protected override void Created() => _foot = Bubble.Node.Rect!.Place.Y;

    protected override void LateUpdate() => Place();

    /// <summary>How far above the speaker's head the bubble must stand to hide no other head.</summary>
    float LiftOver(ISpeaker speaker, Camera camera)
    {
        var head = speaker.HeadPosition;
        var unit = camera.ToScreen(head + Vector3.UnitX).X - camera.ToScreen(head).X;
        return speaker.GetHeadHeightWithin(Bubble.Node.Rect!.Size.X / 2 / unit) - head.Y;
    }

    void Grow(Rect bubble, Vector2 size) => (bubble.Size, bubble.Place) = (size, new(0, _foot + size.Y / 2));

    IEnumerator<Wait> End(float time)
    {
        yield return Wait.Seconds(time);
        znSpeechBubbleManager.Instance.Remove(this);
    }

    void Place()
    {
        if (!target || _speaker is not { isDead: false } || !znGameCamera.camera)
        {
            znSpeechBubbleManager.Instance.Remove(this);
            return;
        }
        var head = znGameCamera.camera.ToScreen(_speaker.HeadPosition + new Vector3(0, _lift, 0));
        var bubble = Bubble.Node.Rect!;
        var half = bubble.Size.X / 2;
        var (right, top) = (App.Current.Screen.Size.X, App.Current.Screen.Size.Y - _speaker.TopInset - bubble.Place.Y - bubble.Size.Y / 2);
        // The bubble of a speaker outside the picture is not dragged into it.
        var place = head.X < 0 || head.X > right ? head.X : Math.Clamp(head.X, half + _speaker.LeftInset, Math.Max(half + _speaker.LeftInset, right - Menu - half));
        var at = new Vector2(place, Math.Min(head.Y, top));
        if (type == znSpeechBubbleType.Skill) at += _aside = Free(at + _aside, top) - at;
        Node.WorldPosition = new(at, 0);
        // The tail points at the speaker, even when the bubble had to move aside.
        if (Tail) Tail.Place = Tail.Place with { X = Math.Clamp(head.X - place, 24 - half, half - 24) };
    }

    /// <summary>Finds a place for the name of a skill while others are shown: above them, or beside them when there is no more room above.</summary>
    Vector2 Free(Vector2 at, float top)
    {
        var bubble = Bubble.Node.Rect!;
        var corner = bubble.Place - bubble.Size / 2;
        var higher = znSpeechBubbleManager.Instance.Above(Box.Of(at + corner, bubble.Size), this) - corner.Y;
        if (higher <= top) return at with { Y = higher };
        at.Y = Math.Min(at.Y, top);
        return at with { X = znSpeechBubbleManager.Instance.Beside(Box.Of(at + corner, bubble.Size), this) };
    }
}
