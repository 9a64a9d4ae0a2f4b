namespace Wardens.Game;

/// <summary>Shows how the power of the watch, or of one character, has changed.</summary>
public sealed class znCombatMessageManager : znSingleton<znCombatMessageManager>
{
    const float Delay = 0.1f;

    znUITotalCombatMessage? _message;

    /// <summary>A change of the whole watch.</summary>
    public void SetData(double combat) => Show(combat, "GT_Character_Total_Combat");

    public void SetCharacterData(double combat) => Show(combat, "CT_Character_Combat");

    /// <summary>All changes stand in one place, where the newest can be read.</summary>
    void Show(double combat, string title)
    {
        if (combat == 0) return;
        znCoroutineRunner.SetCoroutine(Delay, () =>
        {
            if (!_message) _message = znAddressables.LoadPrefab("UITotalCombatMessage", Ui.GetNode(znUINode.MessageInstance))?.Get<znUITotalCombatMessage>();
            if (_message) _message.SetData(title, combat);
        });
    }
}

/// <summary>The line with the change of power: green for a gain, red for a loss.</summary>
public sealed class znUITotalCombatMessage : RisingMessage
{
    /// <summary>Below any box, and beside the buttons at the foot of a large one and of the camp.</summary>
    static readonly Vector2 BelowBoxes = new(-414, -324);

    protected override float Stay => 1;

    protected override float Rise => Ui.IsPopupShow() ? 0 : base.Rise;

    protected override Vector2 PlaceFrom(Vector2 layout) => Ui.IsPopupShow() ? BelowBoxes : layout;

    public void SetData(string title, double change)
    {
        var amount = (change > 0 ? "+" : "") + znGameText.GetCommaString(change);
        Show($"{znGameText.GetText(title)} : {znGameText.GetColorString(Theme.ColorOf(change > 0 ? "gain" : "short"), amount)}");
    }
}
