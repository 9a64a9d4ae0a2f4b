namespace Wardens.Game;

/// <summary>Something that happens at a moment of an action. Each kind has a class of its own, and any event can contain others.</summary>
public abstract class znAIEventLoader
{
    static readonly Dictionary<znAnimationEventType, Func<znXmlNode, znAIEventLoader>> Kinds = new()
    {
        [znAnimationEventType.Attack] = node => new znAttackEventProcess(node),
        [znAnimationEventType.Effect] = node => new znEffectEventProcess(node),
        [znAnimationEventType.Freeze] = node => new znAIEventFreeze(node),
        [znAnimationEventType.Push] = node => new znAIEventPush(node),
        [znAnimationEventType.CameraShake] = node => new znAIEventCameraShake(node),
        [znAnimationEventType.Reaction] = node => new znAIEventReaction(node),
        [znAnimationEventType.Timeline] = node => new znAIEventTimeline(node),
        [znAnimationEventType.Throw] = node => new znThrowEventProcess(node),
        [znAnimationEventType.Sound] = node => new znAIEventPlay(node),
        [znAnimationEventType.Indicator] = node => new znIndicatorEventProcess(node),
    };

    readonly List<znAIEventLoader> subEvents = [];
    readonly List<znAIEventLoader>?[] groupEvents = new List<znAIEventLoader>?[(int)znAnimationEventGroup.Count];

    public znAnimationEventType type { get; private set; }

    /// <summary>Tells it from others of its kind in the same action.</summary>
    public int index { get; private set; }

    /// <summary>This event and all that it contains.</summary>
    public IEnumerable<znAIEventLoader> All => subEvents.Concat(groupEvents.SelectMany(group => group ?? [])).SelectMany(part => part.All).Prepend(this);

    /// <summary>None, with a line in the log, when the type of the event, or of one that it contains, is unknown.</summary>
    public static znAIEventLoader? Load(znXmlNode node)
    {
        if (!Enum.TryParse<znAnimationEventType>(node.Get("Type"), out var kind) || !Kinds.TryGetValue(kind, out var make))
        {
            node.ErrorPrint($"Animation Event 비정상 {node.Get("Type")}");
            return null;
        }
        var made = make(node);
        (made.type, made.index) = (kind, node.Get("Index", 0));
        node.CheckAttrs();
        if (!LoadAnimationEvent(node, made.subEvents)) return null;
        for (var group = znAnimationEventGroup.OnHit; group < znAnimationEventGroup.Count; group++)
        {
            if (node.GetChild(group.ToString()) is not { } child) continue;
            if (kind != znAnimationEventType.Attack) child.ErrorPrint("Attack Event이외에 그룹 이벤트를 가질 수 없음!");
            if (!LoadAnimationEvent(child, made.groupEvents[(int)group] = [])) return null;
        }
        return made;
    }

    /// <summary>Runs the event, then those that it contains, which concern the acting character.</summary>
    public void Process(znCharacter owner, znAnimationEventParam param)
    {
        Process__(owner, param);
        foreach (var sub in subEvents)
        {
            param.isTargetEvent = false;
            sub.Process(owner, param);
        }
    }

    public void ProcessGroupEvent(znCharacter owner, znAnimationEventGroup group, znAnimationEventParam param)
    {
        if (groupEvents[(int)group] is not { } events) return;
        foreach (var part in events)
        {
            param.isTargetEvent = group != znAnimationEventGroup.OnHit;
            part.Process(owner, param);
        }
    }

    protected abstract void Process__(znCharacter owner, znAnimationEventParam param);

    /// <summary>The actor that the event is about: the target of a blow, or the one who acts.</summary>
    protected static znCharacter? Subject(znCharacter owner, znAnimationEventParam param) => param.isTargetEvent ? param.target : owner;

    static bool LoadAnimationEvent(znXmlNode node, List<znAIEventLoader> events)
    {
        foreach (var child in node.GetChilds("AnimationEvent"))
        {
            if (Load(child) is not { } part) return false;
            events.Add(part);
        }
        return true;
    }
}
