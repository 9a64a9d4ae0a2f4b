using System.Text.RegularExpressions;

namespace Wardens.Game;

/// <summary>Asks for the player's name: the first one for nothing, later ones for crystals.</summary>
public sealed partial class znUINicknameUI : znUIPopup
{
    const int MinLength = 2, MaxLength = 8;

    [Child] TextField InputField;
    [Child] Button BtnOK;
    [Child] Node BtnClose, BtnOK_Tutorial, BtnReset;
    [Child] Text txtCost, Desc2;

    static int Cost => otherData.nickNameChangeCost;

    static bool IsTutorial => Ui.IsTutorial();

    static bool IsFree => IsTutorial || znAccountManager.Instance.nickName.Length == 0;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        InputField.Value = znAccountManager.Instance.nickName;
        Desc2.Value = znGameText.GetText("GT_NicknameDesc2", MinLength, MaxLength);
        txtCost.Value = znGameText.GetCommaString(Cost);
        BtnOK_Tutorial.Active = IsFree;
        BtnReset.Active = znAccountManager.Instance.isAdmin;
        BtnOK.Node.Active = !IsFree;
        BtnClose.Active = !IsTutorial;
        BtnOK.Interactable = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal) >= Cost;
        InputField.Focus();
    }

    /// <summary>The tutorial does not go on without a name.</summary>
    public override void Close()
    {
        if (!IsTutorial) base.Close();
    }

    /// <summary>Gives the keys to the field, with the name selected.</summary>
    public void Write() => InputField.Focus();

    /// <summary>The text that says why a name is refused; null for a good name.</summary>
    internal static string? Refusal(string name, string current, bool isFirst) =>
        name.Length is < MinLength or > MaxLength ? znGameText.GetText("GT_NicknameDesc2", MinLength, MaxLength)
        : OtherLetters().IsMatch(name) || znGameText.GetStringFilter(name, out _) ? znGameText.GetText("GT_NickNameError")
        : name == current && !isFirst ? znGameText.GetText("GT_NickNameEqualError")
        : null;

    [GeneratedRegex("[^a-zA-Z0-9\uAC00-\uD787\u3131-\u314E\u314F-\u3163\u3041-\u3094\u30A1-\u30F4\u30FC\u3005\u3006\u3024\u4E00-\u9FA5]")]
    private static partial Regex OtherLetters();

    protected override void Created()
    {
        InputField.Limit = MaxLength;
        BtnOK.Refused += () => znGameUtil.ShowEmptyGoods(znE_GOODS_TYPE.Crystal);
        InputField.Submitted += _ =>
        {
            if (IsFree || BtnOK.Interactable) Ok();
        };
    }

    /// <summary>The first name is all that a new player can write, so a click beside the field does not take the keys from it.</summary>
    protected override void Update()
    {
        base.Update();
        if (IsTutorial && App.Current.Pointers.Focus is null && !Ui.IsMessageBox()) Write();
    }

    [Button("BtnOK"), Button("BtnOK_Tutorial")]
    void Ok()
    {
        var name = InputField.Value.Trim();
        if (Refusal(name, znAccountManager.Instance.nickName, isFirst: Player.guideQuestInfo.key == 1) is { } refusal) Ui.MessageBox(refusal, Write);
        else if (IsFree) znSetNicknamePacket.Request(name, isCost: false);
        else Ui.MessageBox(znGameText.GetText("GT_NicknameChangeWarning", Cost), () => znSetNicknamePacket.Request(name, isCost: true), () => { });
    }

    /// <summary>For those who make the game.</summary>
    [Button("BtnReset")]
    void Reset() => Ui.AskGameText("GT_Reset_Player_Message", znAddminDBClearPacket2.Request);
}
