namespace Wardens.Game;

/// <summary>Somebody says something, one line a click.</summary>
public sealed class znUITalkBox : znUIPopup
{
    [Child("TalkText")] Text talkText;
    [Child("LeftSpeakerNameText")] Text nameLeftText;
    [Child("RightSpeakerNameText")] Text nameRightText;

    Action? cb;

    /// <summary>The keys of the lines that are still to be said.</summary>
    public Queue<string> gameText { get; } = [];

    /// <summary>The key of the speaker's name, and the side on which he stands; without a name nobody is named.</summary>
    public (string Name, bool IsRight) nameInfo { get; set; } = ("", false);

    /// <summary>Says the first line.</summary>
    /// <param name="callback">Called after the last one.</param>
    public void SetData(Action callback)
    {
        SetText();
        cb = callback;
    }

    /// <summary>Says the next line; false when there is none.</summary>
    public bool SetText()
    {
        if (!gameText.TryDequeue(out var line)) return false;
        talkText.Key = line;
        Name(nameLeftText, !nameInfo.IsRight);
        Name(nameRightText, nameInfo.IsRight);
        return true;
    }

    /// <summary>Any click, on the box or on what it speaks of, goes on.</summary>
    public override void Event_Click(string name)
    {
        if (SetText()) return;
        var ended = cb;
        cb = null;
        ended?.Invoke();
    }

    protected override void Created() => znUIEventButton.EventBind(this, Node);

    void Name(Text text, bool isHere)
    {
        text.Node.Active = isHere && nameInfo.Name.Length > 0;
        text.Key = nameInfo.Name;
    }
}
