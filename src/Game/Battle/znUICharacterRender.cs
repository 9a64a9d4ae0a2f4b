namespace Wardens.Game;

/// <summary>Shows a character in an image of a screen. The figure stands far from the world, alone before a camera that paints the image.</summary>
public sealed class znUICharacterRender : Component
{
    /// <summary>Half the height that the camera sees at least, so that small characters look small.</summary>
    const float MinSize = 180;

    /// <summary>Factor that leaves room around a standing figure for its motions.</summary>
    const float Air = 1.16f;

    [Child] Node SpawnPos;
    [Child] Camera Camera;

    Image? _viewer;
    RenderTexture? viewTex;
    Animator _animator = null!;
    string _ai = "";
    int _spawn;
    bool _isFitted;

    /// <summary>Who is shown, also while the figure still loads.</summary>
    public znCharacterInfo? info { get; private set; }

    /// <summary>The figure; none until it has loaded.</summary>
    public Figure? character { get; private set; }

    /// <summary>Its place in the row of all views.</summary>
    public int posIdx { get; private set; }

    /// <summary>Shows a character in an image, in place of the one before.</summary>
    /// <param name="setInfo">Moves the camera so that the whole figure is seen, in each coat that it puts on.</param>
    /// <param name="cb">Hears when the figure stands there.</param>
    public void SpawnCharacter(int idx, Image viewer, znCharacterInfo info, bool setInfo, Action<Figure>? cb = null)
    {
        Clear();
        (posIdx, _viewer, this.info, _isFitted) = (idx, viewer, info, setInfo);
        // An image without a picture would be a white field.
        viewer.Enabled = false;
        var spawn = _spawn;
        App.Current.Assets.Load<FigureData>(info.data.model, data =>
        {
            if (spawn != _spawn || data is null) return;
            character = Stand(data, info);
            cb?.Invoke(character);
        });
    }

    /// <summary>Plays a motion once, then lets the character stand again. A motion that already plays is not restarted.</summary>
    public void ChangeAI(string ai)
    {
        if (!character)
        {
            Log.Error("CharacterRender ChangeAI Failed!");
            return;
        }
        if (!character.Data!.Clips.Has(ai))
        {
            Log.Error($"Character Render ChangeAI [{ai}] 실패");
            return;
        }
        if (_ai == ai) return;
        _ai = ai;
        _animator.Play(ai, 0.1f);
        _animator.Queue("idle");
    }

    /// <summary>Takes the character away; one that still loads does not come any more.</summary>
    public void Clear()
    {
        _spawn++;
        if (character) character.Node.Destroy();
        if (_viewer) (_viewer.Sprite, _viewer.Enabled) = (null, false);
        (character, info, _viewer, _ai) = (null, null, null, "");
        Paint(0, 0);
    }

    protected override void Created() => Paint(0, 0);

    protected override void Destroyed() => viewTex?.Dispose();

    protected override void LateUpdate()
    {
        if (_isFitted && character) Fit(character);
        // As sharp as the window shows the image, and at rest while it is not seen.
        var pixels = _viewer && _viewer.ActiveInTree && character ? _viewer.Node.Rect!.Size * App.Current.Screen.Scale : default;
        Paint((int)MathF.Round(pixels.X), (int)MathF.Round(pixels.Y));
    }

    Figure Stand(FigureData data, znCharacterInfo info)
    {
        var node = new Node(info.data.model, SpawnPos);
        var figure = node.Add<Figure>();
        (figure.Data, figure.Shadow) = (data, Theme.ColorOf("ink 60%"));
        znGameUtil.SetCharacterSkin(info, figure);
        _animator = node.Add<Animator>();
        // Screens stay alive while a battle stands still.
        _animator.RealTime = true;
        _animator.Completed += _ => _ai = "";
        _animator.Play("idle");
        return figure;
    }

    /// <summary>Shows the whole figure. In each coat its feet stay in their place.</summary>
    void Fit(Figure figure)
    {
        Camera.Size = Math.Max(figure.Bounds.Size.Y / 2 * Air, MinSize);
        var plain = figure.Data!.Bounds.Size;
        var isTall = plain.Y > 1.5f * plain.X;
        Camera.Node.Position = new Vector3(0, Camera.Size * (isTall ? 1 : 0.8f), 0);
    }

    void Paint(int width, int height)
    {
        var isSeen = width > 0 && height > 0;
        Camera.Node.Active = isSeen;
        if (!isSeen || width == viewTex?.Width && height == viewTex.Height && ReferenceEquals(_viewer!.Sprite, viewTex.Sprite)) return;
        if (width != viewTex?.Width || height != viewTex.Height)
        {
            viewTex?.Dispose();
            Camera.Target = viewTex = new RenderTexture(null, width, height);
        }
        (_viewer!.Sprite, _viewer.Enabled) = (viewTex.Sprite, true);
    }
}
