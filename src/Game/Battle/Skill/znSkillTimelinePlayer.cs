namespace Wardens.Game;

/// <summary>Shows the cut-ins of great skills, one at a time. The skill begins in the middle of it; one that is cut off before that is lost.</summary>
public sealed class znSkillTimelinePlayer : znSingleton<znSkillTimelinePlayer>
{
    /// <summary>Real seconds until the skill begins, and until the end.</summary>
    const float RunSkillTime = 0.24f, EndTime = 0.84f;

    readonly Dictionary<(ulong Uid, string Timeline), znObjectPool<znTimeline>> timelinePool = [];
    Job _play;

    /// <summary>The cut-in on the screen, none in an unseen battle, and the pool that it came from.</summary>
    znTimeline? currentTimeLine;
    znObjectPool<znTimeline>? _lender;

    public bool isPlaying => _play.Running;

    /// <summary>The skill of the cut-in that plays, until it begins.</summary>
    public znSkill? waiting { get; private set; }

    public void Init() => Clear();

    /// <summary>Creates the cut-in in advance.</summary>
    public void Ready(znCharacter character, znSkill skill) => Pool(character, skill).Ready(1);

    /// <summary>Plays a cut-in, and cuts off the one before.</summary>
    public void Play(znCharacter character, znSkill skill)
    {
        End();
        if (znBattleScene.battle is not { } battle) return;
        if (!znBattleSceneBase.isUnseen && Pool(character, skill) is var pool && pool.New() is { } timeline)
        {
            (currentTimeLine, _lender) = (timeline, pool);
            timeline.Play(character.info);
        }
        waiting = skill;
        _play = battle.Run(C_Play(skill));
    }

    public void Clear()
    {
        End();
        foreach (var pool in timelinePool.Values) pool.Clear();
        timelinePool.Clear();
    }

    /// <summary>Takes the same time in an unseen battle, so that a fight ends the same way.</summary>
    IEnumerator<Wait> C_Play(znSkill skill)
    {
        yield return Wait.SmoothSeconds(RunSkillTime);
        waiting = null;
        if (skill.owner && !skill.owner.isDead) skill.owner.comSkill.RunSkill(skill.info.index);
        yield return Wait.SmoothSeconds(EndTime - RunSkillTime);
        End();
    }

    void End()
    {
        _play.Stop();
        if (waiting is { owner: var owner } && owner) owner.comSkill.isRunnigSkill = false;
        waiting = null;
        if (currentTimeLine) _lender!.Remove(currentTimeLine);
        currentTimeLine = null;
    }

    znObjectPool<znTimeline> Pool(znCharacter character, znSkill skill)
    {
        var key = (character.info.uid, skill.info.data.timeline);
        if (timelinePool.TryGetValue(key, out var pool) && pool.isInit) return pool;
        timelinePool[key] = pool = new();
        pool.Init(Ui.GetNode(znUINode.Chatting), key.timeline);
        return pool;
    }
}

/// <summary>A cut-in: the caster leaps into a band in the light of his attribute.</summary>
public sealed class znTimeline : Component
{
    /// <summary>Real seconds in which the band opens, the figure leaps into it, and the band closes.</summary>
    const float OpenTime = 0.16f, LeapTime = 0.22f, CloseTime = 0.14f;

    /// <summary>Real seconds from the beginning until the figure leaps, and until the band closes.</summary>
    const float LeapAfter = 0.06f, CloseAfter = 0.7f;

    /// <summary>From how far the figure comes.</summary>
    const float Leap = 72;

    Image _band = null!;
    Figure _figure = null!;
    Vector3 _place;
    Veil _veil = null!;

    public void Play(znCharacterInfo info)
    {
        _figure.Data = App.Current.Assets.LoadNow<FigureData>(info.data.model);
        znGameUtil.SetCharacterSkin(info, _figure);
        _figure.Node.Get<Animator>()!.Play("cast");
        if (info.data.characterType == znCharacterType.WardenLeader) znAddressables.LoadImage("BattleAtlas", $"Ui_Skin_Skill_Bg_{info.attribute}", _band);
        Run(C_Band());
        Run(C_Leap());
    }

    protected override void Created()
    {
        (_band, _figure) = (Node.Find("Mask")!.Get<Image>()!, Node.Find("IllustViewer")!.Get<Figure>()!);
        (_place, _veil) = (_figure.Node.Position, Node.GetOrAdd<Veil>());
    }

    /// <summary>Hides it while a boss enters; the skill goes on.</summary>
    protected override void LateUpdate() => _veil.Opacity = znBattleScene.battle?.uiBattle is { isShown: false } ? 0 : 1;

    IEnumerator<Wait> C_Band()
    {
        Action<float> open = part => Node.Scale = new(1, part, 1), close = part => Node.Scale = new(1, 1 - part, 1);
        yield return Wait.For(Tween.Run(OpenTime, Ease.OutCubic, open, real: true));
        yield return Wait.SmoothSeconds(CloseAfter - OpenTime);
        yield return Wait.For(Tween.Run(CloseTime, Ease.InQuad, close, real: true));
    }

    IEnumerator<Wait> C_Leap()
    {
        Action<float> place = Place;
        place(0);
        yield return Wait.SmoothSeconds(LeapAfter);
        yield return Wait.For(Tween.Run(LeapTime, Ease.OutBack, place, real: true));
    }

    void Place(float part) => _figure.Node.Position = _place + new Vector3(Leap * (1 - part), 0, 0);
}
