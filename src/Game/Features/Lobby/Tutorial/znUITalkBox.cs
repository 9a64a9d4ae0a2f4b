using Microsoft.Xna.Framework.Input;

namespace Wardens.Game;

/// <summary>What a speaker says, one line a click. The layout of the tutorial names him and his lines.</summary>
public sealed class znUITalkBox : znUIPopup
{
    const float Margin = 48;

    /// <summary>How far the picture rises above the box.</summary>
    const float Head = 68;

    [Child] Text TalkText;
    [Child] Text LeftSpeakerNameText;
    [Child] Text RightSpeakerNameText;
    [Child] znUIIllustViewer IllustViewer;
    [Child] Node BG, LeftPos, RightPos, Words;

    readonly Queue<string> gameText = [];
    Action? cb;

    /// <summary>The keys of the lines that are still to be said.</summary>
    public string Lines
    {
        get => string.Join(' ', gameText);
        set
        {
            gameText.Clear();
            foreach (var key in value.Split(' ', StringSplitOptions.RemoveEmptyEntries)) gameText.Enqueue(key);
        }
    }

    /// <summary>The key of the speaker's name; without it no name is shown.</summary>
    public string Speaker { get; set; } = "";

    /// <summary>The speaker stands at the right.</summary>
    public bool IsRight { get; set; }

    /// <summary>The character whose picture stands beside the words; 0 for none.</summary>
    public int illustCharacterKey { get; set; }

    /// <summary>Says the first line.</summary>
    /// <param name="callback">Called after the last one.</param>
    public void SetData(Action callback)
    {
        Introduce();
        SetText();
        cb = callback;
    }

    /// <summary>Steps aside to the top of the screen, if it would cover what it speaks of.</summary>
    public void MakeRoom(Node shown)
    {
        if (Box(shown).Min.Y < Box(BG).Max.Y && Box(shown).Max.Y < Node.Rect!.Size.Y / 2) BG.Position += new Vector3(0, Box(Node).Max.Y - Head - Box(BG).Max.Y, 0);

        static Box Box(Node node) => new(node.Rect!.FromLocal(node.Rect.Local.Min), node.Rect.FromLocal(node.Rect.Local.Max));
    }

    /// <summary>Says these words.</summary>
    /// <param name="speaker">The key of his name.</param>
    /// <param name="callback">Called with the next click.</param>
    public void Say(string speaker, string words, int characterKey, bool isRight, Action callback)
    {
        gameText.Clear();
        (Speaker, illustCharacterKey, IsRight, cb) = (speaker, characterKey, isRight, callback);
        Introduce();
        TalkText.Value = words;
    }

    /// <summary>Says the next line; false when there is none.</summary>
    public bool SetText()
    {
        if (!gameText.TryDequeue(out var line)) return false;
        TalkText.Key = line;
        // The second press of a double click is not meant for words that were not read yet.
        App.Current.Pointers.IgnoreSecondClick(Node);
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

    /// <summary>Enter and the space bar go on as a click does.</summary>
    protected override void Update()
    {
        var input = App.Current.Input;
        if ((input.WasKeyPressed(Keys.Enter) || input.WasKeyPressed(Keys.Space)) && !Ui.IsMessageBox()) Event_Click(Node.Name);
    }

    void Introduce()
    {
        (LeftSpeakerNameText.Key, RightSpeakerNameText.Key) = IsRight ? ("", Speaker) : (Speaker, "");
        TalkText.Align = new Vector2(IsRight ? 1 : 0, 0.5f);
        // The words make room for the picture.
        var side = IsRight ? RightPos : LeftPos;
        var room = illustCharacterKey != 0 ? side.Rect!.Size.X : 0;
        var words = Words.Rect!;
        words.OffsetMin = words.OffsetMin with { X = IsRight ? Margin : Margin + room };
        words.OffsetMax = words.OffsetMax with { X = IsRight ? -Margin - room : -Margin };
        IllustViewer.Node.Active = illustCharacterKey != 0;
        IllustViewer.Node.MoveTo(side, keepPlace: false);
        if (illustCharacterKey != 0) IllustViewer.SetCommonData(illustCharacterKey);
    }
}
