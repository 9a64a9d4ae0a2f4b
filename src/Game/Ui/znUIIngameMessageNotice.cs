namespace Wardens.Game;

/// <summary>A note of the operators to all players, in several languages.</summary>
public sealed class znIngameMessageInfo
{
    public string message = "", messageENG = "", messageJPN = "", messageCHN = "", messageTWN = "";
    public bool show = true;

    /// <summary>When it was written.</summary>
    public long ticks;

    public int repeat;

    public string GetText() => znRegionConfig.LANGUAGE_TYPE switch
    {
        znE_LANGUAGE_TYPE.ENG => messageENG,
        znE_LANGUAGE_TYPE.JPN => messageJPN,
        znE_LANGUAGE_TYPE.CHN => messageCHN,
        znE_LANGUAGE_TYPE.TWN => messageTWN,
        _ => message,
    };
}

/// <summary>Lets a note run through a band at the top of the screen, from right to left.</summary>
public sealed class znUIIngameMessageNotice : Component
{
    /// <summary>Units a second.</summary>
    const float Pace = 90;

    [Child] Text MessageText;

    int _repeatCount;

    /// <summary>How often the note has run through. It is static, so that a change of scene neither restarts a note nor brings back a finished one.</summary>
    static int _runs;

    public void Show(string message, int repeatCount, bool isFromStart)
    {
        if (isFromStart) _runs = 0;
        _repeatCount = repeatCount;
        MessageText.Value = message;
        StopJobs();
        Node.Active = _runs <= _repeatCount;
        if (Node.Active) Run(Pass());
    }

    public void Hide() => Node.Active = false;

    IEnumerator<Wait> Pass()
    {
        var rect = MessageText.Node.Rect!;
        while (_runs <= _repeatCount)
        {
            var (start, end) = (Node.Rect!.Size.X, -MessageText.PreferredSize.X);
            yield return Wait.For(Tween.Run((start - end) / Pace, Ease.Linear, part => rect.Place = rect.Place with { X = float.Lerp(start, end, part) }, real: true));
            _runs++;
        }
        Hide();
    }
}
