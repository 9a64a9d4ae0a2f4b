/*
 * Tests a text field 200 wide that holds 12 letters, fed with keys, typed text and the unfinished
 * text of input methods. The constructor shows the field and writes its Changed and Submitted
 * events into _told, in order, so a test can check both the value and what listeners heard. Keys
 * and text are separate inputs: Strike and PressKey send keys, Type and Compose send text. Input
 * reaches the field with the next step, and only while it has the focus.
 */
using Microsoft.Xna.Framework.Input;

namespace Wardens.Engine.Tests;

public sealed class TextFieldTests : UiTest
{
    readonly TextField _field;
    readonly List<string> _told = [];

    public TextFieldTests()
    {
        _field = Show("""<TextField name="F" width="200" limit="12"/>""").Find("F")!.Get<TextField>()!;
        _field.Changed += _told.Add;
        _field.Submitted += text => _told.Add($"sent {text}");
    }

    void Type(string text)
    {
        // Sends text without any key press, which is how the field also gets letters from an input
        // method.
        foreach (var letter in text) App.Input.Type(letter.ToString());
        Steps(1);
    }

    [Fact]
    public void Only_the_focused_field_receives_keys()
    {
        Type("lost");
        Click(_field.Node);
        App.Input.PressKey(Keys.A);
        Type("a");
        // A focused field keeps its keys from the rest of the program, so the press of A is not
        // seen here.
        Assert.False(App.Input.WasKeyPressed(Keys.A));
        Strike(Keys.Enter);
        App.Input.PressKey(Keys.Escape);
        Steps(1);
        // The field still takes this Escape after Enter; by the end of the test it has lost the
        // focus and ignores the "b".
        Assert.False(App.Input.WasKeyPressed(Keys.Escape));
        App.Input.ReleaseKey(Keys.Escape);
        Type("b");
        Assert.Equal(["a", "sent a"], _told);
        Assert.False(_field.Focused);
    }

    [Fact]
    public void Keys_move_select_cut_and_paste_text()
    {
        _field.Value = "red fox";
        _field.Focus();
        Strike(Keys.End);
        Strike(Keys.LeftShift, Keys.Home);
        Strike(Keys.LeftControl, Keys.X);
        Assert.Equal(("", "red fox"), (_field.Value, App.Input.Clipboard));
        Strike(Keys.LeftControl, Keys.V);
        // All of it within a frame.
        App.Input.PressKey(Keys.LeftControl);
        // Both keys are up again before the step, so the field must follow the order of key
        // events, not the state at the end of the frame. Only 5 of the 7 letters pasted fit under
        // the limit of 12.
        App.Input.PressKey(Keys.V);
        App.Input.ReleaseKey(Keys.V);
        App.Input.ReleaseKey(Keys.LeftControl);
        Steps(1);
        Assert.Equal("red foxred f", _field.Value);
        Strike(Keys.Home);
        Strike(Keys.Delete);
        Strike(Keys.Right);
        Strike(Keys.Back);
        // Delete and Back left "d foxred f" with the caret in front. That is 10 letters, so just
        // "<c" fits, and it stays plain text, not markup.
        Type("<color=#FF0000>");
        Assert.Equal("<cd foxred f", _field.Value);
    }

    [Fact]
    public void Unfinished_input_method_text_is_shown_in_place_and_takes_all_keys()
    {
        _field.Value = "ab";
        _field.Focus();
        Strike(Keys.End);
        Strike(Keys.Left);
        var caret = _field.Node.Find("Caret")!;
        var before = Center(caret).X;
        // The 0 puts the caret before the unfinished text, so it must not move on the screen.
        App.Input.Compose("ㅎㅏ", 0);
        Strike(Keys.Back);
        Assert.Equal(("ab", "a<color=#FFB454>ㅎㅏ</color>b"), (_field.Value, _field.Node.Find("Text")!.Get<Text>()!.Value));
        Assert.Equal(before, Center(caret).X);
        // On macOS the key that ends the text comes here as well, before the text.
        App.Input.PressKey(Keys.Enter);
        App.Input.Compose("");
        Type("하");
        Strike(Keys.Back);
        // No "sent" appears, so the Enter went to the input method. Setting Value from code and
        // composing are not reported either.
        Assert.Equal(["a하b", "ab"], _told);
    }

    [Fact]
    public void A_click_elsewhere_accepts_unfinished_input_method_text()
    {
        Click(_field.Node);
        App.Input.Compose("守");
        // This press lands in the field, 10 from its left edge. It accepts the text and puts the
        // caret before it.
        Press(Center(_field.Node) - new Vector2(90, 0));
        Assert.Equal("守", _field.Value);
        App.Input.Release();
        App.Input.Compose("夜人夜人夜人夜人夜人夜人");
        Press(new Vector2(5, 5));
        // Twelve letters are accepted but one place is taken, so 11 go in before the letter
        // already there.
        Assert.Equal(["守", "夜人夜人夜人夜人夜人夜守"], _told);
    }

    /// <summary>Frame by frame: "[]" holds the unfinished text of an input method, "/" is a press in the field, "^" one elsewhere, "~" leaves the window, "=" returns to it.
    /// Chinese letters come from the input method, others from keys.</summary>
    [Theory]
    // When it is reset, IBus itself writes the unfinished text into the field.
    [InlineData("[我ㄕ] / [] 我ㄕ []", "我ㄕ")]
    [InlineData("[我ㄕ] ~ [] 我ㄕ [] = [] [是] [] 是", "我ㄕ是")]
    [InlineData("[我] ^ a / [] 我 []", "我")]
    [InlineData("[我] / [] 我 [] ， [我] [] 我", "我，我")]
    [InlineData("[夜人夜人夜人夜人夜人夜] / [] 夜人夜人夜人夜人夜人 夜 []", "夜人夜人夜人夜人夜人夜")]
    // Fcitx does so only on the way to another window, and still holds a part of it when the player comes back.
    [InlineData("[我ㄕ] / [我] []", "我ㄕ")]
    [InlineData("[我ㄕ] ~ 我ㄕ [我] = [] [是] 是", "我ㄕ是")]
    [InlineData("[我] / [ㄨ] [我] 我 []", "我我")]
    [InlineData("[wo] / wo", "wowo")]
    // Without a window manager the return to the window is not reported.
    [InlineData("a ~ b", "ab")]
    public void Input_method_text_is_never_entered_twice(string events, string written)
    {
        Click(_field.Node);
        // In "[我ㄕ] / [] 我ㄕ []" the press accepts the unfinished text, and the same text arriving
        // later must be dropped. In "[wo] / wo" the second "wo" comes from keys and counts.
        foreach (var e in events.Split(' '))
        {
            switch (e[0])
            {
                case '[': App.Input.Compose(e[1..^1]); break;
                // The press lands near the right edge, behind the text, so what follows is added
                // at the end.
                case '/': Press(Center(_field.Node) + new Vector2(90, 0)); break;
                case '^': Press(new Vector2(5, 5)); break;
                case '~': App.Input.LeaveWindow(); break;
                case '=': App.Input.ReturnToWindow(); break;
                default:
                    // A key press before the text marks it as typed by hand; text from an input
                    // method comes without one.
                    if (char.IsAsciiLetter(e[0])) App.Input.PressKey(Keys.None);
                    App.Input.Type(e);
                    break;
            }
            Steps(1);
        }
        Assert.Equal(written, _field.Value);
    }

    [Fact]
    public void Cancelled_input_method_text_changes_nothing()
    {
        _field.Value = "守夜";
        _field.Focus();
        App.Input.Compose("人");
        App.Input.Compose("");
        Steps(1);
        Assert.Equal("守夜", _field.Value);
    }

    [Fact]
    public void Destroying_a_focused_field_releases_the_keys()
    {
        Click(_field.Node);
        _field.Node.Destroy();
        App.Input.PressKey(Keys.Escape);
        Steps(1);
        // The field must hand back keys and caret when it is destroyed, or Escape would stay
        // hidden from other code.
        Assert.True(App.Input.WasKeyPressed(Keys.Escape));
        Assert.Null(App.Input.Caret);
    }

    [Fact]
    public void Letters_of_several_code_points_count_and_are_deleted_as_one()
    {
        _field.Limit = 3;
        _field.Value = "a👩‍🚀🇩🇪xyz";
        // The astronaut takes five UTF-16 units and the flag four, yet each counts as one letter,
        // so "xyz" is cut off.
        Assert.Equal("a👩‍🚀🇩🇪", _field.Value);
        _field.Focus();
        Strike(Keys.End);
        Strike(Keys.Back);
        Strike(Keys.Back);
        Assert.Equal("a", _field.Value);
    }

    [Fact]
    public void A_long_text_scrolls_to_keep_the_caret_in_sight()
    {
        // A limit of 0 lets the field hold text of any length.
        _field.Limit = 0;
        _field.Value = "The lanterns of the northern road are lit again";
        var caret = _field.Node.Find("Caret")!;
        Click(_field.Node);
        foreach (var key in (Keys[])[Keys.End, Keys.Home, Keys.End])
        {
            Strike(key);
            // The field spans 540 to 740; the caret has to stay 14 inside either edge.
            Assert.InRange(Center(caret).X, 554, 726);
        }
        Assert.InRange(Center(caret).X, 715, 726);
        Press(Center(_field.Node));
        DragTo(Center(_field.Node) + new Vector2(60, 0));
        Strike(Keys.LeftControl, Keys.C);
        Assert.Contains(App.Input.Clipboard, _field.Value);
        Assert.InRange(App.Input.Clipboard.Length, 4, 12);
    }
}
