/*
 * Presents one warden with his picture, skill and effects, then tells the caller that it is over.
 * ReceiveSubject stores the callback, SetData fills the view and plays "Start", and the marks in
 * that motion reach OnMark, which starts the flash, the scaling, the effect and the stone text.
 * Hiding the popup stops the jobs, puts back what they changed and runs the callback through End.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>A warden who is presented on the whole screen.</summary>
/// <param name="IsLeaderStone">The player already had the warden, and only gets stones.</param>
/// <param name="Done">Runs when the player has seen enough.</param>
public sealed record Presentation(int Key, bool IsLeaderStone, Action Done);

/// <summary>Presents a warden in the light of his attribute. The marks in the motion "Start" time the effects; a click ends it at any time.</summary>
public sealed class znUIGachaDirecting : znUIPopup<Presentation>, IMarkListener
{
    [Child] Animator SkeletonGraphic_DirectingBG;
    [Child] znUIIllustViewer IllustViewer;
    [Child] Image AttrIcon, ClassIcon, SkillIcon;
    [Child] Text NameText, TribeText, SkillName, LeaderStoneText;
    [Child] Node EffectPos, BtnSkill;

    Job _fill, _scale;
    znEffectObject? _eo;
    Action? _cb;
    znSkillSlot? _skill;

    float Fill
    {
        get => IllustViewer.viewer.Look.FlashAmount;
        // Replaces only the flash in Look and keeps its other settings.
        set => IllustViewer.viewer.Look = IllustViewer.viewer.Look with { Flash = Color.White, FlashAmount = value };
    }

    protected override void ReceiveSubject(Presentation subject)
    {
        // A presentation that is still waiting gets its callback before the new subject takes its
        // place.
        End();
        base.ReceiveSubject(subject);
        _cb = subject.Done;
    }

    public override bool isFilledOnce => true;

    public override void Show(bool isShow)
    {
        base.Show(isShow);
        if (isShow) return;
        StopJobs();
        znEffectManager.Instance.Destroy(ref _eo);
        // A stopped job can leave the picture half scaled, and the next scaling takes the scale it
        // finds as its target.
        IllustViewer.Node.Scale = Vector3.One;
        LeaderStoneText.Node.Active = false;
        znSoundManager.Instance.StopSound();
        // Comes last, so that a callback which opens the next presentation finds this one already
        // cleared away.
        End();
    }

    public override void SetData()
    {
        LeaderStoneText.Node.Active = false;
        if (Find<znDataInfoCharacter>(Subject.Key) is not { } data)
        {
            Log.Error($"소환 연출 캐릭터 데이터 null key : {Subject.Key}");
            return;
        }
        znSoundManager.Instance.Play("GachaDirecting");
        var backdrop = SkeletonGraphic_DirectingBG.Node;
        // Widens the backdrop on longer screens: a device ratio of 2.4 against 2 gives 1.2, and a
        // smaller ratio stays at 1.
        backdrop.Scale = Vector3.One * Math.Max(1, znResolution.deviceRatio / znResolution.ratio);
        SkeletonGraphic_DirectingBG.Play($"{data.attribute}_Start");
        (NameText.Value, TribeText.Value) = (data.GetName(), $"[{znGameUtil.GetTribeString(data.tribeType)}]");
        _skill = znGameUtil.GetCharacterSkillEquipInfo(data._key, 0);
        BtnSkill.Active = _skill is not null;
        if (_skill is not null)
        {
            SkillName.Value = _skill.info.data.GetName();
            znAddressables.LoadImage("SkillIcon", _skill.info.data.icon, SkillIcon);
        }
        IllustViewer.SetGachaData(data._key);
        // Starts half white; the fill marks take it from here to 1 or to 0.
        Fill = 0.5f;
        znGameUtil.SetClassType(data.classType, ClassIcon);
        znGameUtil.SetAttribute(data.attribute, AttrIcon);
        Node.Get<Animator>()!.Play("Start");
    }

    void IMarkListener.OnMark(string name, string value)
    {
        // A mark without a readable number gets 0 seconds, so Approach skips its loop and sets the
        // target directly.
        var time = float.TryParse(value, CultureInfo.InvariantCulture, out var seconds) ? seconds : 0;
        switch (name)
        {
            case "SetIllustFillUp": Begin(ref _fill, Approach(1, time, () => Fill, fill => Fill = fill)); break;
            case "SetIllustFillDown": Begin(ref _fill, Approach(0, time, () => Fill, fill => Fill = fill)); break;
            case "DirectingIllustScaleDown":
                var illust = IllustViewer.Node;
                // Starts one above the present scale and shrinks back to it, for example from 2 to
                // 1. The running value lives in the local, not in the node.
                var (full, scale) = (illust.Scale.X, illust.Scale.X + 1);
                Begin(ref _scale, Approach(full, time, () => scale, next => illust.Scale = new Vector3(scale = next, next, 1)));
                break;
            case "StartEffect": _eo = znEffectManager.Instance.CreateGrowthEffect("UI_Gacha_Warden", EffectPos); break;
            case "DirectingLeaderStoneText": LeaderStoneText.Node.Active = Subject.IsLeaderStone; break;
        }
    }

    [Button("Confirm")]
    void Confirm() => Close();

    [Button("BtnSkill")]
    void ShowSkill()
    {
        if (_skill is not null) Ui.CreatePopup("UISkillDescUI", new WardenSkill(_skill.info, 0));
    }

    /// <summary>Calls back once, however the presentation ends.</summary>
    void End()
    {
        // Cleared before the call, so that a callback which leads back here can't run twice.
        var cb = _cb;
        _cb = null;
        cb?.Invoke();
    }

    void Begin(ref Job job, IEnumerator<Wait> body)
    {
        // Both fill marks share one job; without the stop, two of them would pull the same value
        // in different directions.
        job.Stop();
        job = Run(body);
    }

    /// <summary>Moves a value to a target within a number of seconds.</summary>
    static IEnumerator<Wait> Approach(float target, float time, Func<float> get, Action<float> set)
    {
        // Each step starts from the current value, so the movement isn't linear. From 0 to 1 in
        // one second, with frames of 0.25, it gives 0, 0.25, 0.625, 0.906 and then exactly 1.
        for (var elapsed = 0f; elapsed < time; elapsed += App.Current.Clock.RealDelta)
        {
            set(float.Lerp(get(), target, elapsed / time));
            yield return Wait.NextFrame;
        }
        set(target);
    }
}
