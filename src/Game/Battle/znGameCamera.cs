namespace Wardens.Game;

/// <summary>What a camera can follow.</summary>
public interface ICameraTarget
{
    Node Node { get; }

    /// <summary>The middle of it, in the world.</summary>
    Vector3 CenterPosition { get; }

    float Height { get; }

    bool isDead { get; }
}

/// <summary>The camera over a field: it follows one figure, keeps the others in sight, and never looks past the edge.</summary>
public sealed partial class znGameCamera : Component
{
    const string CameraShake = "CameraShake";

    readonly znCameraBound _camPos = new();
    readonly List<ICameraTarget> _subTargetList = [];
    ICameraTarget? _goTarget;
    znSpringMove? _spring;
    Job _shake, _coSize, _coDialogMove;
    bool _isChangeTarget, _isDialog;
    float _wanted;

    /// <summary>The camera of the field that is shown, if there is any.</summary>
    public static znGameCamera? gameCamera { get; private set; }

    /// <summary>None where there is no world to look at.</summary>
    public static Camera? camera { get; private set; }

    /// <summary>Half the height that the scene's own camera sees; it never sees less.</summary>
    public static float orgSize { get; private set; }

    /// <summary>The player has switched off camera shake.</summary>
    public static bool shakeOff => znSecurePrefs.Get(CameraShake, false);

    /// <summary>Half the height that the scene's layout wants to be seen.</summary>
    public float View
    {
        get;
        set
        {
            field = value;
            if (gameCamera == this) Begin();
        }
    } = 6;

    /// <summary>Whether it zooms out to fit the others, and whether it moves towards them.</summary>
    public bool isUpdateSize { get; set; }

    public bool isUpdatePostion { get; set; }

    /// <summary>Offset from the followed figure to the point it looks at.</summary>
    public Vector3 offset { get; set; } = new(0, 1.5f, 0);

    /// <summary>How far ahead the kind of battle wants to look.</summary>
    public float processorOffset { get; set; }

    /// <summary>Runs in each frame in which it glides from one speaker to the next.</summary>
    public Action? DialogMoved { get; set; }

    /// <summary>Half the width that is seen.</summary>
    public float width { get; private set; }

    /// <summary>Where it looks, or is on its way to look.</summary>
    public Vector3 targetPos { get; private set; }

    /// <summary>Left and right edge of what it sees of the field once it has reached targetPos.</summary>
    public (float Left, float Right) Sight
    {
        get
        {
            var half = camera!.Size * znResolution.deviceRatio;
            return (targetPos.X - half, targetPos.X + half);
        }
    }

    /// <summary>How far across its field it stands, from 0 to 1.</summary>
    public float posRatioX => _camPos.posRatioX;

    public bool isMainTarget => _subTargetList.Count == 0;

    protected override int UpdateOrder => -100;

    /// <summary>Looks through another camera from now on.</summary>
    public static void SetCamera(Camera used) => (camera, orgSize) = (used, used.Size);

    public static void SetCameraShake(bool off) => znSecurePrefs.Set(CameraShake, off);

    /// <summary>The window has another shape.</summary>
    public static void Refit()
    {
        if (gameCamera) gameCamera.SetCameraSize(0);
        else if (camera) Apply(orgSize);
    }

    /// <summary>Sets half the height that is seen; 0 stands for the scene's own size. Large changes happen gradually.</summary>
    public void SetCameraSize(float size)
    {
        size = Math.Max(size, orgSize);
        width = size * znResolution.ratio;
        _wanted = size;
        if (Math.Abs(_camPos.size - size) > 1 && ActiveInTree)
        {
            if (!_coSize.Running) _coSize = Run(Glide());
            return;
        }
        _coSize.Stop();
        SetSize(size);
    }

    public void SetSize(float size) => Apply(Math.Max(_camPos.SetSize(size), orgSize));

    /// <summary>The box that it never looks out of.</summary>
    public void SetBound(Area box)
    {
        _camPos.SetData(box);
        _coSize.Stop();
        SetSize(_wanted);
    }

    public void SetTarget(ICameraTarget character)
    {
        _isDialog = false;
        if (character == _goTarget) return;
        Follow(character);
        _isChangeTarget = true;
    }

    public void SetSubTargetList(ICameraTarget character)
    {
        if (!_subTargetList.Contains(character)) _subTargetList.Add(character);
    }

    /// <summary>Turns to a speaker.</summary>
    public void SetDialogTarget(ICameraTarget character)
    {
        if (character == _goTarget) return;
        Follow(character);
        (_isChangeTarget, _isDialog) = (false, true);
        Look(character.CenterPosition + (isUpdatePostion ? offset : Vector3.Zero));
    }

    /// <summary>Glides from one speaker to the next.</summary>
    public void SetDialogTarget(ICameraTarget? start, ICameraTarget? end)
    {
        _isDialog = Exists(start) && Exists(end);
        if (!_isDialog) return;
        Follow(end!);
        _isChangeTarget = false;
        _coDialogMove.Stop();
        _coDialogMove = Run(DialogMove(start!.CenterPosition, end!.CenterPosition));
    }

    /// <summary>Shakes the picture, more strongly when more of the field is seen, unless the player has switched that off.</summary>
    public void SetCameraShake(float power, float time)
    {
        if (shakeOff || !camera) return;
        _shake.Stop();
        _shake = Run(Shake(power * camera.Size / 10, time));
    }

    protected override void Created()
    {
        gameCamera = this;
        Begin();
    }

    protected override void Deactivated() => isUpdateSize = isUpdatePostion = false;

    protected override void Destroyed() => (gameCamera, camera) = (null, null);

    protected override void LateUpdate()
    {
        if (!Exists(_goTarget) || _isDialog) return;
        var target = _goTarget!.CenterPosition;
        if (isUpdatePostion) target += Middle(target);
        if (isUpdateSize) MakeRoom(target);
        Look(target);
        _isChangeTarget = false;
    }

    /// <summary>The width stays the same in every window; tall ones see more of sky and ground.</summary>
    static void Apply(float size) => camera!.Size = znResolution.ratio / znResolution.deviceRatio * size;

    void Begin()
    {
        var own = Node.Get<Camera>()!;
        own.Size = View;
        SetCamera(own);
        SetCameraSize(0);
    }

    static bool Exists(ICameraTarget? target) => target is not null && target.Node;

    void Follow(ICameraTarget character)
    {
        _goTarget = character;
        if (!_spring) _spring = Node.GetOrAdd<znSpringMove>();
    }

    void Look(Vector3 at)
    {
        targetPos = _camPos.GetPos(at with { Z = Node.WorldPosition.Z });
        if (_spring) _spring.SetTargetPos(targetPos);
    }

    /// <summary>Offset from the followed figure towards the middle of the others, limited so that he stays in sight.</summary>
    Vector3 Middle(Vector3 target)
    {
        var (sum, count) = (Vector3.Zero, 0);
        foreach (var other in _subTargetList)
        {
            if (!Exists(other) || other.isDead || other == _goTarget) continue;
            sum += other.Node.WorldPosition - target;
            count++;
        }
        if (count == 0) return offset;
        var across = Math.Clamp(sum.X / count, -width / 2, width / 2) + processorOffset;
        return offset + new Vector3(across, Math.Clamp((sum.Y + target.Y) / (count + 1), -_camPos.size, _camPos.size), 0);
    }

    void MakeRoom(Vector3 target)
    {
        var (min, max) = (target, target);
        foreach (var other in _subTargetList)
        {
            if (!Exists(other) || other.isDead) continue;
            var place = other.Node.WorldPosition;
            (min, max) = (Vector3.Min(min, place), Vector3.Max(max, place.Y > target.Y ? place + new Vector3(0, other.Height, 0) : place));
        }
        var size = Math.Max(max.X - min.X, max.Y - min.Y) + 2;
        if (size - orgSize > 0.1f || _isChangeTarget) SetCameraSize(size);
    }

    /// <summary>Comes ever nearer to the wanted size, which may change on the way.</summary>
    IEnumerator<Wait> Glide()
    {
        for (var size = _camPos.size; Math.Abs(_wanted - size) > 0.01f; size += (_wanted - size) * App.Current.Clock.SmoothDelta * 1.5f)
        {
            SetSize(size);
            yield return Wait.NextFrame;
        }
        SetSize(_wanted);
    }

    IEnumerator<Wait> DialogMove(Vector3 from, Vector3 to)
    {
        const float Seconds = 1.5f;
        for (var passed = 0f; passed < Seconds && _isDialog; passed += App.Current.Clock.RealDelta)
        {
            if (passed > 0) DialogMoved?.Invoke();
            Look(Vector3.Lerp(from, to, passed / Seconds));
            yield return Wait.NextFrame;
        }
        if (!_isDialog) yield break;
        Look(to);
        yield return Wait.NextFrame;
        DialogMoved?.Invoke();
    }

    IEnumerator<Wait> Shake(float power, float time)
    {
        var from = Node.WorldPosition;
        for (var passed = 0f; passed < time; passed += App.Current.Clock.Delta)
        {
            if (App.Current.Clock.Scale > 0) Node.WorldPosition = from + new Vector3(Swing(), Swing(), 0) * power;
            yield return Wait.NextFrame;
        }
        Node.WorldPosition = from;

        static float Swing() => DataHost.Now.CosmeticRandom.NextSingle() * 2 - 1;
    }
}
