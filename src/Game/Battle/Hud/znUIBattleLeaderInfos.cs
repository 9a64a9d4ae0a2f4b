namespace Wardens.Game;

/// <summary>What can be done with a warden's skill.</summary>
public enum znLeaderInfoState { None, Alive, Ready, Cooltime, Dead }

/// <summary>A place for each warden of the deck.</summary>
public sealed class znUIBattleLeaderInfos : Widget
{
    readonly List<znUIBattleLeaderInfoItem> _infolist = [];

    public IReadOnlyList<znUIBattleLeaderInfoItem> itemList => _infolist;

    /// <summary>Shows a warden at a place; below 0 at the first that is free.</summary>
    public void AddInfo(znCharacter? actor, int index)
    {
        if (!actor) return;
        if (index < 0) index = _infolist.FindIndex(item => !item.character);
        if (index >= 0 && index < _infolist.Count) _infolist[index].SetData(actor);
        else znErrorLog.Print(true, znErrorLog.ERROR_CHARACTER, index);
    }

    public void HideEmpty()
    {
        foreach (var item in _infolist) item.Node.Active = item.character;
    }

    protected override void Created()
    {
        var template = Node.Children[0];
        for (var i = 0; i < znGameUtil.GetDeckCount(); i++)
        {
            var copy = template.Clone(Node);
            copy.Name = $"{template.Name}_{i}";
            _infolist.Add(copy.Get<znUIBattleLeaderInfoItem>()!);
        }
        template.Active = false;
    }
}

/// <summary>A warden: his face, his health and his skill, which a click casts.</summary>
public sealed class znUIBattleLeaderInfoItem : Widget
{
    /// <summary>How his face jerks when he falls: real seconds, and pixels of which a swing reaches three quarters.</summary>
    const float JerkTime = 0.16f, JerkWidth = 5.3f;

    [Child] Image charIcon, Frame, Attr;
    [Child] Bar HPBar;
    [Child] SkillGlow EffReady;

    znSkillCooltimeView _setter = null!;
    znLeaderInfoState _state;
    Vector2 _place;
    znSkill? _skill;

    public znCharacter? character { get; private set; }

    /// <summary>Shows a warden as soon as he knows his skill.</summary>
    public void SetData(znCharacter actor)
    {
        character = actor;
        znCoroutineRunner.SetCoroutine(() => !actor || actor.comSkill.GetActiveSkill() is not null, () =>
        {
            if (!Node || !actor || character != actor) return;
            _skill = actor.comSkill.GetActiveSkill()!;
            znAddressables.LoadImage("CharacterIconAtlas", znGameUtil.GetIconInCoat(actor.info, $"{actor.info.data.icon}_Window"), charIcon);
            znGameUtil.SetAttribute(actor.info.attribute, Attr);
            InitProcess(znLeaderInfoState.Alive);
            _setter.SetData(_skill);
        });
    }

    /// <summary>Shows another state.</summary>
    public void InitProcess(znLeaderInfoState state)
    {
        charIcon.Enabled = HPBar.Node.Active = state != znLeaderInfoState.None;
        charIcon.Grey = Frame.Grey = Attr.Grey = state == znLeaderInfoState.Dead ? 1 : 0;
        EffReady.Set(state == znLeaderInfoState.Ready, state == znLeaderInfoState.Cooltime && _state == znLeaderInfoState.Ready);
        if (state == znLeaderInfoState.Dead) Run(Tween.Run(JerkTime, Ease.Punch, Jerk, real: true));
        _state = state;
    }

    public void TutorialEvent() => Cast();

    protected override void Created()
    {
        (_setter, _place) = (Node.GetAll<znSkillCooltimeView>()[0], Frame.Node.Rect!.Place);
        InitProcess(znLeaderInfoState.None);
    }

    protected override void Update()
    {
        if (!character || _skill is null) return;
        HPBar.Value = character.info.hpRate;
        if (!_setter.UpdateCoolTime()) return;
        var state = character.isDead ? znLeaderInfoState.Dead : _setter.cover == 0 ? znLeaderInfoState.Ready : znLeaderInfoState.Cooltime;
        if (state != _state) InitProcess(state);
    }

    [Button] void Cast() => _skill?.owner.comSkill.Press(_skill);

    void Jerk(float swing) => Frame.Node.Rect!.Place = _place + new Vector2((swing - 1) * JerkWidth, 0);
}
