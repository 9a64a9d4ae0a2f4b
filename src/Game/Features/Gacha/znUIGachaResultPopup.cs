namespace Wardens.Game;

/// <summary>The best that a draw has brought, as its intro tells it.</summary>
public enum znGachaResultType { Normal, Special, Captain, SSR, Leader }

/// <summary>
/// What a draw has brought: first an intro, from which the player can tell whether something good is coming, then one thing after the other. From here
/// he can draw again.
/// </summary>
public abstract class znUIGachaResultPopup : znUIPopup<(int PackageKey, List<znRewardInfoParam> Rewards)>
{
    /// <summary>From the start of the intro to its second sound.</summary>
    const float DelayTime = 2;

    [Child] Animator SkeletonGraphic_Summon;
    [Child] Node IntroGroup, ResultGroup, TextIntroTouch, TextTouchClose, EffectPos;
    [Child] Button BtnIntroStart, BtnIntroSkip, BtnDelaySkip, BtnClose;
    [Child] znUIGachaResultRewardListView ListView;
    [Child] znUIGachaLevelInfo GachaLevelInfo;
    [Child] GachaView View;
    [Child] znUIGachaButtonGroup Rings;

    readonly znUIGoodsCost _goodsSetter = new();
    znEffectObject? _eo;
    znUIShake _shake = null!;
    Job _sound;
    string _result = "";
    bool _introPlaying, _isStart;

    /// <summary>What the motions call this kind of draw.</summary>
    protected abstract string SpineType { get; }

    /// <summary>The result to announce for the highest grade.</summary>
    protected abstract znGachaResultType Best { get; }

    /// <summary>What the intro announces: by default, the last reward that is SR or better decides.</summary>
    protected virtual znGachaResultType Judge(IEnumerable<znRewardInfoParam> rewards) => GetResult(rewards.Select(GradeOf).LastOrDefault(grade => grade >= 5));

    string SpineStart => $"Summon_{SpineType}_Start";

    public override bool isFilledOnce => true;

    /// <summary>Skips the intro first, then the rest of the reveal, and only then lets the popup close.</summary>
    public override bool OnBack()
    {
        if (_introPlaying || _isStart && IntroGroup.Active) IntroDone();
        else if (!BtnClose.Interactable) DelaySkip();
        else return false;
        return true;
    }

    public override void Close()
    {
        if (BtnClose.Interactable) base.Close();
    }

    public override void Show(bool isShow)
    {
        base.Show(isShow);
        if (isShow)
        {
            znSoundManager.Instance.MuteBGM(true, false);
            return;
        }
        _introPlaying = false;
        _sound.Stop();
        RemoveEffect();
        znSoundManager.Instance.PlayBGMCheckMute();
    }

    public override void SetData()
    {
        if (Find<znDataInfoShopPackage>(Subject.PackageKey) is not { } package)
        {
            Log.Error($"The draw {Subject.PackageKey} is not in the tables");
            return;
        }
        var result = Judge(Subject.Rewards);
        _result = $"Summon_{SpineType}_Result_{result}";
        IntroReady(result != znGachaResultType.Normal);
        (BtnDelaySkip.Node.Active, BtnClose.Interactable) = (false, false);
        GachaLevelInfo.Node.Active = package.gachaLevelKey > 0;
        SetLevel();
        _goodsSetter.SetData(znUIShopGachaPanel.BarOf(package.type));
    }

    /// <summary>Shows the level of this kind of draw, and the buttons to draw again.</summary>
    public void SetLevel()
    {
        if (Find<znDataInfoShopPackage>(Subject.PackageKey) is not { } package) return;
        if (package.gachaLevelKey > 0) GachaLevelInfo.SetData(package);
        Rings.SetData(package);
    }

    /// <summary>Shakes the street when a reward appears, harder for a better one.</summary>
    public void Shake(znRewardInfoParam reward) => _shake.Run(GradeOf(reward) switch { >= znUIGachaResultRewardListView.BestGrade => 4, 5 => 2.4f, _ => 1 });

    protected override void Created()
    {
        _goodsSetter.Init(Node, 2);
        _shake = View.Node.GetOrAdd<znUIShake>();
        SkeletonGraphic_Summon.Completed += state =>
        {
            if (state == SpineStart && _introPlaying) IntroStart();
        };
    }

    protected static int? GradeOf(znRewardInfoParam reward) => znGameUtil.FindRewardGrade(reward.pType, reward.pValue);

    protected znGachaResultType GetResult(int? grade) => grade switch { >= 6 => Best, 5 => znGachaResultType.Special, _ => znGachaResultType.Normal };

    void IntroReady(bool isSpecial)
    {
        IntroGroup.Active = true;
        ResultGroup.Active = TextIntroTouch.Active = false;
        View.LookUp();
        BtnIntroSkip.Node.Active = true;
        BtnIntroStart.Interactable = false;
        (_introPlaying, _isStart) = (true, false);
        RemoveEffect();
        _eo = znEffectManager.Instance.CreateGrowthEffect(isSpecial ? "UI_Summon_Special" : "UI_Summon", EffectPos);
        SkeletonGraphic_Summon.Play(SpineStart);
        SkeletonGraphic_Summon.Queue(_result);
        znSoundManager.Instance.Play("GachaCard");
        _sound.Stop();
        _sound = Run(Second());

        IEnumerator<Wait> Second()
        {
            yield return Wait.Seconds(DelayTime);
            if (_introPlaying) znSoundManager.Instance.Play("GachaCard2");
        }
    }

    /// <summary>The intro is over: a click now shows the results.</summary>
    void IntroStart()
    {
        if (_isStart) return;
        RemoveEffect();
        _isStart = true;
        TextIntroTouch.Active = true;
        BtnIntroSkip.Node.Active = false;
        BtnIntroStart.Interactable = true;
    }

    [Button("BtnIntroStart"), Button("BtnIntroSkip")]
    void IntroDone()
    {
        if (!IntroGroup.Active) return;
        znSoundManager.Instance.StopSound();
        _introPlaying = false;
        IntroGroup.Active = Rings.Node.Active = TextTouchClose.Active = false;
        ResultGroup.Active = BtnDelaySkip.Node.Active = true;
        RemoveEffect();
        SkeletonGraphic_Summon.Play(_result + "2");
        View.LookDown();
        ListView.SetData(Subject.Rewards, Done, znUIGachaResultRewardListView.Pause);
    }

    [Button("BtnDelaySkip")]
    void DelaySkip()
    {
        BtnDelaySkip.Node.Active = false;
        ListView.DelayZero();
    }

    void Done()
    {
        BtnDelaySkip.Node.Active = false;
        BtnClose.Interactable = Rings.Node.Active = TextTouchClose.Active = true;
    }

    void RemoveEffect() => znEffectManager.Instance.Destroy(ref _eo);
}

/// <summary>Shows the wardens of a draw.</summary>
public sealed class znUIGachaCharacterResultPopup : znUIGachaResultPopup
{
    protected override string SpineType => "Soldier";

    protected override znGachaResultType Best => znGachaResultType.Captain;
}

/// <summary>Shows the gear of a draw.</summary>
public sealed class znUIGachaEquipmentResultPopup : znUIGachaResultPopup
{
    protected override string SpineType => "Item";

    protected override znGachaResultType Best => znGachaResultType.SSR;
}

/// <summary>Shows the skills of a draw.</summary>
public sealed class znUIGachaSkillResultPopup : znUIGachaResultPopup
{
    protected override string SpineType => "Skill";

    protected override znGachaResultType Best => znGachaResultType.SSR;

    /// <summary>Here the best page decides, wherever it lies.</summary>
    protected override znGachaResultType Judge(IEnumerable<znRewardInfoParam> rewards) => GetResult(rewards.Max(GradeOf));
}

/// <summary>Shows the special weapons of a draw.</summary>
public sealed class znUIGachaSpecialWeaponResultPopup : znUIGachaResultPopup
{
    protected override string SpineType => "SpecialWeapon";

    protected override znGachaResultType Best => znGachaResultType.SSR;

    /// <summary>A weapon made for one warden counts as well, and has a result of its own.</summary>
    protected override znGachaResultType Judge(IEnumerable<znRewardInfoParam> rewards) =>
        rewards.LastOrDefault(reward => HasOwner(reward) || GradeOf(reward) >= 5) switch
        {
            null => znGachaResultType.Normal,
            var last when HasOwner(last) => znGachaResultType.Leader,
            var last => GetResult(GradeOf(last)),
        };

    static bool HasOwner(znRewardInfoParam reward) => Find<znDataInfoSpecialWeapon>(reward.pValue) is { ownerKey: > 0 };
}

/// <summary>The scene of a draw: the night sky with the bell, crates or pages, and the street below, to which the view sinks.</summary>
public sealed class GachaView : Component
{
    const float Time = 0.4f;

    /// <summary>How far the sky and the street move.</summary>
    const float Up = 390, Down = 720;

    [Child] Node Night, Thing, Street, Ringer;

    bool _hasRinger;
    Job _move;

    /// <summary>Looks up at once.</summary>
    public void LookUp()
    {
        _move.Stop();
        Ringer.Active = _hasRinger;
        Look(0);
    }

    public void LookDown()
    {
        _move.Stop();
        Ringer.Active = false;
        _move = Run(Tween.Run(Time, Ease.InOutCubic, Look, real: true));
    }

    protected override void Created() => _hasRinger = Ringer.Active;

    /// <param name="way">0 up at the sky, 1 down at the street.</param>
    void Look(float way)
    {
        Night.Rect!.Place = new Vector2(0, Up * way);
        Thing.Rect!.Place = new Vector2(0, Thing.Rect!.Size.Y * way);
        Street.Rect!.Place = new Vector2(0, Down * (way - 1));
        Street.Active = way > 0;
    }
}

/// <summary>Shakes its node for a moment.</summary>
public sealed class znUIShake : Component
{
    const float Time = 0.3f;

    Vector3? _home;
    Job _job;

    /// <param name="power">How far it goes at most.</param>
    public void Run(float power)
    {
        if (Entrance.IsMotionReduced) return;
        _job.Stop();
        _job = Run(Shake(power));
    }

    protected override void Deactivated() => Rest();

    IEnumerator<Wait> Shake(float power)
    {
        _home ??= Node.Position;
        for (var elapsed = 0f; elapsed < Time; elapsed += App.Current.Clock.RealDelta)
        {
            Node.Position = _home.Value + new Vector3(Swing(), Swing(), 0) * power;
            yield return Wait.NextFrame;
        }
        Rest();

        static float Swing() => DataHost.Now.CosmeticRandom.NextSingle() * 2 - 1;
    }

    void Rest()
    {
        if (_home is { } home) Node.Position = home;
        _home = null;
    }
}
