namespace Wardens.Game;

/// <summary>The last seconds of a battle, large over the field, while its edges darken.</summary>
public sealed class znUIBattleCountdown : Widget
{
    const int Seconds = 10, Loud = 3;

    /// <summary>How much of a number is seen once it has been read: the fight goes on behind it.</summary>
    const float ReadOpacity = 0.4f;

    [Child] Text Count;
    [Child] Veil Edges;
    [Child("Count")] Veil _veil;

    Job _pop;

    public void Show(bool isShown) => Node.Active = isShown;

    /// <summary>Shows a second; below 1 there is none left.</summary>
    public void SetCount(int count)
    {
        Show(count > 0);
        if (count < 1 || !ActiveInTree) return;
        Count.Value = $"{count}";
        Edges.Opacity = 0.1f * (Seconds + 1 - count);
        znSoundManager.Instance.Play(count > Loud ? "Countdown" : "CountdownLast");
        _pop.Stop();
        _pop = Run(Tween.Run(0.2f, Ease.OutQuad, Pop, real: true));
    }

    protected override void Created() => Show(false);

    void Pop(float time)
    {
        var scale = 1.3f - 0.3f * time;
        Count.Node.Scale = new(scale, scale, 1);
        _veil.Opacity = time < 1 ? 1 : ReadOpacity;
    }
}
