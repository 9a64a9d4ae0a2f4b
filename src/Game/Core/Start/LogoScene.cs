namespace Wardens.Game;

/// <summary>The first scene. It loads the login scene at once; the logo stays in front until that is ready.</summary>
public sealed class LogoScene : znSceneBase
{
    protected override void Started() => znSceneLoader.LoadLoginScene();
}

/// <summary>Covers the window until the login scene is ready, or the player clicks.</summary>
public sealed class LogoPanel : Component, IClick
{
    const float Fade = 0.4f;

    [Child] Image Image = null!;

    bool _clicked;

    public void Click(Pointer pointer) => _clicked = true;

    protected override void Created()
    {
        Node.Persist();
        // Drawn at once rather than in the background, since it is the first thing that the player sees.
        App.Current.Renderer.Painter.Prepare(Image.Sprite!, Image.Node.Rect!.Size, now: true);
    }

    protected override void Started() => Run(Leave());

    IEnumerator<Wait> Leave()
    {
        yield return Wait.Until(() => _clicked || znGlobalObject.curScene is znLoginScene { isReady: true });
        var veil = Node.GetOrAdd<Veil>();
        veil.Catches = false;
        yield return Wait.For(Tween.Run(Fade, Ease.InQuad, part => veil.Opacity = 1 - part, real: true));
        Node.Destroy();
    }
}
