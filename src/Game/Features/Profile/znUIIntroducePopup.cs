/*
 * Edits the player's introduction, starting from the saved text. The button and submitting the
 * field both end in Ok, which either sends the words or shows why not and hands the focus back.
 */
namespace Wardens.Game;

/// <summary>Lets the player write about himself.</summary>
public sealed class znUIIntroducePopup : znUIPopup
{
    const int MaxLength = 30;

    [Child] TextField InputField;
    [Child] Text Desc2;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        InputField.Value = Player.profileIntroduce;
        InputField.Focus();
    }

    protected override void Created()
    {
        Desc2.Value = TooLong;
        InputField.Submitted += _ => Ok();
    }

    static string TooLong => znGameText.GetText("GT_Introduce_Desc2", 0, MaxLength);

    [Button("BtnOK")]
    void Ok()
    {
        var words = InputField.Value;
        // The first check that fails gives the refusal; null means that the words are sent.
        // Exactly 30 letters still pass.
        var refusal = znGameText.CountLetters(words) > MaxLength ? TooLong
            : znGameText.GetStringFilter(words, out _) ? znGameText.GetText("GT_Introduce_Error_Filter")
            : words == Player.profileIntroduce ? znGameText.GetText("GT_Introduce_Error_Duplicate")
            : null;
        if (refusal is null) znSetIntroducePacket.Request(words);
        else Ui.MessageBox(refusal, InputField.Focus);
    }
}
