using Microsoft.Xna.Framework.Graphics;

namespace Wardens.Engine;

/// <summary>Draws a frame: each camera its world in order, then the interface root by root.</summary>
public sealed class Renderer
{
    /// <summary>Frames for which a resting world stays sharp, while the screen in front of it opens. Then it grows soft, a step a frame.</summary>
    const int SharpFrames = 5;

    /// <summary>Seconds for which the window may keep its old picture while a new screen waits for its own. A fifth of that is mostly enough, except when other programs
    /// keep the processors busy. Time for which the machine hung does not count: that happens before the first screen.</summary>
    const double LongestHold = 1;

    long[] _keys = new long[256];
    Shown[] _world = new Shown[256];
    int _count;
    RenderTexture? _still, _soft;
    Vector2 _stillSize;
    int _rested;
    long _heldFrom, _heldTo, _drawn;
    double _heldUntil;

    internal Renderer() => Painter = new Painter(null);

    readonly record struct Shown(Drawable What, Color Inherited);

    public Painter Painter { get; private set; }

    /// <summary>False without a window: then nothing is drawn, and all else runs as ever.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>The last frame lacked no picture; those that are seen for the first time come a little later.</summary>
    public bool IsWhole { get; private set; } = true;

    /// <summary>The same, for a picture that was drawn after this frame, which may have brought something new.</summary>
    public bool IsWholeAfter(long frame) => !IsVisible || IsWhole && _drawn > frame;

    /// <summary>The window keeps the picture that it shows. Meanwhile the interface is not drawn, but asks for the pictures that it needs.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Something covers the whole screen, so that nothing behind it has to be shown on its way out.</summary>
    public bool IsCovered { get; set; }

    /// <summary>The present screen has been in the window for at least one picture, so the player has seen what he presses.</summary>
    internal bool IsSeen => !IsVisible || !IsHeld && _drawn > _heldTo;

    /// <summary>Frames are drawn into this picture instead of the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>The colour where nothing is drawn.</summary>
    public Color Background { get; set; } = new(0x12, 0x16, 0x30);

    /// <summary>The world rests behind the interface: one soft picture of it stands in its place, and nothing of it is drawn.</summary>
    public bool Resting { get; set; }

    internal List<Camera> Cameras { get; } = [];

    internal List<UiRoot> Roots { get; } = [];

    /// <summary>Nodes that have been switched off and are still shown on their way out.</summary>
    internal List<Entrance> Leaving { get; } = [];

    /// <summary>What darkens the screen, the newest last, including what has been switched off and still fades out.</summary>
    internal List<Shade> Shades { get; } = [];

    /// <summary>From now on frames are drawn with this device; textures are kept in a folder for the next start.</summary>
    public void Use(GraphicsDevice device, string cache)
    {
        Painter.Dispose();
        Painter = new Painter(device, cache, App.Current.Deliveries);
        _stillSize = default;
        IsVisible = true;
    }

    /// <summary>A screen opens: it shows once its pictures are there, and until then the window stays as it is.</summary>
    public void Hold()
    {
        if (!IsVisible) return;
        var clock = App.Current.Clock;
        if (!IsHeld) _heldUntil = clock.SmoothNow + LongestHold;
        (IsHeld, _heldFrom) = (true, clock.Frame);
    }

    /// <summary>Ends a hold once no picture is missing, or after its longest time. A screen is filled in the frame after the one that opened it, and only when that frame has been
    /// drawn is it known what the screen lacks.</summary>
    internal void TryEndHold(Clock clock)
    {
        if (IsHeld && (clock.SmoothNow > _heldUntil || IsWholeAfter(_heldFrom))) (IsHeld, _heldTo) = (false, clock.Frame);
    }

    internal void Draw(App app)
    {
        var missed = Painter.MissedPictures;
        Collect(app.Scene);
        Painter.Scale = app.Screen.PixelSize.Y / app.Screen.Size.Y;
        Cameras.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        foreach (var camera in Cameras)
            if (camera.Target is { } picture)
                DrawWorld(camera.ToView * Painter.ViewOf(new(picture.Width, picture.Height), new(picture.Width, picture.Height)), picture, Color.Transparent);
        var view = Painter.ViewOf(app.Screen.Size, app.Screen.PixelSize);
        // Memory for this picture takes long to get. Neither the first frame nor a screen that opens later should wait for it.
        if (Resting || app.Clock.Frame > 1) MakeStill(app.Screen);
        if (Resting) DrawStill(app.Screen, view);
        else
        {
            Wake();
            DrawWorlds(view, Target);
        }
        Painter.Begin(view, Target);
        (Painter.Snap, Painter.IsUnseen) = (true, IsHeld);
        Shade.Settle(Shades);
        Roots.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        for (var i = 0; i < Roots.Count; i++) DrawUi(Roots[i].Node, Color.White);
        foreach (var shade in Shades)
            if (!shade.ActiveInTree) DrawUi(shade.Node, Color.White);
        for (var i = Leaving.Count - 1; i >= 0; i--)
            if (!Leaving[i].Fade()) Leaving.RemoveAt(i);
        for (var i = 0; i < Leaving.Count; i++) DrawUi(Leaving[i].Node, Color.White);
        Painter.End();
        (Painter.Snap, Painter.IsUnseen) = (false, false);
        IsWhole = Painter.MissedPictures == missed;
        _drawn = app.Clock.Frame;
    }

    void DrawWorlds(in Matrix3x2 view, RenderTexture? target)
    {
        var drawn = false;
        foreach (var camera in Cameras)
        {
            if (camera.Target is not null) continue;
            DrawWorld(camera.ToView * view, target, drawn ? null : Background);
            drawn = true;
        }
        if (!drawn) DrawWorld(view, target, Background);
    }

    /// <summary>Makes the picture for a world that rests.</summary>
    void MakeStill(Screen screen)
    {
        if (_stillSize == screen.PixelSize) return;
        Wake();
        _still?.Dispose();
        _stillSize = screen.PixelSize;
        _still = Painter.NewPicture((int)_stillSize.X, (int)_stillSize.Y);
        Painter.Begin(Matrix3x2.Identity, _still, Background);
        Painter.End();
        // The first blur takes longest, so it is done here.
        Painter.Blur(_still, 0).Dispose();
    }

    void DrawStill(Screen screen, in Matrix3x2 view)
    {
        if (_rested == 0)
        {
            var missed = Painter.MissedPictures;
            DrawWorlds(view, _still);
            // If a picture was missing, the next frame draws the world again.
            if (Painter.MissedPictures == missed) _rested = 1;
        }
        else if (_rested < SharpFrames + Painter.BlurSteps && ++_rested > SharpFrames)
        {
            using var sharper = _soft;
            _soft = Painter.Blur(sharper ?? _still!, _rested - SharpFrames - 1);
        }
        Painter.Begin(view, Target, Background);
        Painter.Draw((_soft ?? _still!).Sprite, Matrix3x2.Identity, screen.Size);
        Painter.End();
    }

    void Wake()
    {
        _soft?.Dispose();
        _soft = null;
        _rested = 0;
    }

    void DrawWorld(Matrix3x2 view, RenderTexture? target, Color? clear)
    {
        Painter.Begin(view, target, clear);
        for (var i = 0; i < _count; i++) _world[i].What.DrawNow(Painter, _world[i].Inherited);
        Painter.End();
    }

    /// <summary>Draws a part of the interface with all below it.</summary>
    internal void DrawUi(Node node, Color inherited)
    {
        inherited = Veil.Over(node, inherited);
        if (inherited.A == 0) return;
        var clipped = false;
        foreach (var component in node.Components)
        {
            if (!component.Enabled) continue;
            if (component is Drawable drawable) drawable.DrawNow(Painter, inherited);
            if (component is not Mask mask || node.Rect is not { } rect) continue;
            var (box, edge) = (rect.Local, mask.Edge);
            var flat = node.Flat;
            Painter.PushClip(Vector2.Transform(box.Min - new Vector2(edge, 0), flat), Vector2.Transform(box.Max + new Vector2(edge), flat),
                mask.Foot, mask.Head > 0 ? mask.Head + edge : 0);
            clipped = true;
        }
        foreach (var child in node.ChildList)
            if (child.Active) DrawUi(child, inherited);
        if (clipped) Painter.PopClip();
    }

    void Collect(Scene scene)
    {
        Array.Clear(_world, 0, _count);
        _count = 0;
        var sorted = true;
        foreach (var root in scene.RootList)
            if (root.ActiveInTree) Collect(root, 0, Color.White, ref sorted);
        // The keys carry the order in the tree, so that equals never change places.
        if (!sorted) Array.Sort(_keys, _world, 0, _count);
    }

    void Collect(Node node, int order, Color inherited, ref bool sorted)
    {
        order = node.DrawOrder ?? order;
        inherited = Veil.Over(node, inherited);
        foreach (var component in node.Components)
        {
            if (component is UiRoot) return;
            if (component is not Drawable { Enabled: true } drawable) continue;
            if (_count == _world.Length)
            {
                Array.Resize(ref _keys, _count * 2);
                Array.Resize(ref _world, _count * 2);
            }
            _keys[_count] = (long)order << 32 | (uint)_count;
            if (_count > 0 && _keys[_count] < _keys[_count - 1]) sorted = false;
            _world[_count++] = new Shown(drawable, inherited);
        }
        foreach (var child in node.ChildList)
            if (child.ActiveInTree) Collect(child, order, inherited, ref sorted);
    }
}
