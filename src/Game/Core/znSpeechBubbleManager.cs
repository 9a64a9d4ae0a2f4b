namespace Wardens.Game;

/// <summary>What a bubble holds: words, the name of a skill, or the sign that a skill has failed.</summary>
public enum znSpeechBubbleType { Normal, Skill, SkillFail }

/// <summary>Can have a bubble over its head.</summary>
public interface ISpeaker
{
    /// <summary>In the world.</summary>
    Vector3 HeadPosition { get; }

    bool isDead { get; }
}

/// <summary>Shows what characters say, over their heads: at most one bubble of each type for each of them.</summary>
public sealed class znSpeechBubbleManager : znSingleton<znSpeechBubbleManager>
{
    static readonly string[] Templates = ["SpeechBubble", "SpeechBubbleSkill", "SpeechBubbleSkillFail"];

    readonly znObjectPool<znSpeechBubble>[] _pools = [new(), new(), new()];

    public void Init()
    {
        for (var type = 0; type < _pools.Length; type++) _pools[type].Init(znUIManager.Instance.GetNode(znUINode.GameInstance2), Templates[type]);
    }

    /// <summary>Makes some of each ahead.</summary>
    public void Ready(int count)
    {
        Init();
        foreach (var pool in _pools) pool.Ready(count);
    }

    public void SetData<T>(T target, string message, znSpeechBubbleType type, bool isGameText = true, float time = 3) where T : Component, ISpeaker
    {
        // Behind a panel nobody sees who speaks.
        if (App.Current.Renderer.Resting) return;
        var pool = _pools[(int)type];
        if (!pool.isInit) Init();
        if (pool.usingList.Find(bubble => bubble.target == target) is { } before) pool.Remove(before);
        pool.New()?.Add(target, target, isGameText ? znGameText.GetText(message) : message, type, time);
    }

    public void Remove(znSpeechBubble inst)
    {
        if (_pools[(int)inst.type].usingList.Contains(inst)) _pools[(int)inst.type].Remove(inst);
    }

    /// <summary>Ends all talk, for instance because a screen opens.</summary>
    public void Clear()
    {
        foreach (var pool in _pools) pool.RemoveAll();
    }
}

/// <summary>A bubble that follows the head of who speaks.</summary>
public sealed class znSpeechBubble : Component
{
    /// <summary>The lobby's menu stands at the right.</summary>
    const float MostWidth = 280, Edge = 12, Menu = 190;

    [Child] Text Text = null!;
    [Child] Image Bubble = null!;
    [Child] Rect? Tail = null;

    ISpeaker? _speaker;

    /// <summary>Around the text. Without it the bubble keeps its size.</summary>
    public Vector2 Margin { get; set; }

    public Component? target { get; private set; }

    public znSpeechBubbleType type { get; private set; }

    internal void Add(Component target, ISpeaker speaker, string text, znSpeechBubbleType type, float time)
    {
        (this.target, _speaker, this.type) = (target, speaker, type);
        Text.Value = text;
        if (Margin != Vector2.Zero) Bubble.Node.Rect!.Size = Text.Measure(MostWidth) + Margin;
        Run(End(time));
        Place();
    }

    protected override void LateUpdate() => Place();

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
        var head = znGameCamera.camera.ToScreen(_speaker.HeadPosition);
        var half = Bubble.Node.Rect!.Size.X / 2;
        var right = App.Current.Screen.Size.X;
        // Who speaks from outside the picture is not dragged into it.
        var place = head.X < 0 || head.X > right ? head.X : Math.Clamp(head.X, half + Edge, Math.Max(half + Edge, right - Menu - half));
        Node.WorldPosition = new(place, head.Y, 0);
        // It points at who speaks, also from where there is room for it.
        if (Tail) Tail.Place = Tail.Place with { X = Math.Clamp(head.X - place, 24 - half, half - 24) };
    }
}
