namespace Wardens.Game;

/// <summary>Gives a button one of two looks, and leaves it as clickable as it is: one that looks off can still say why. Without looks of its own it is grey when off.</summary>
public sealed class znUIButtonSpriteSwitch : Component
{
    [Child("BuyValue")] Text? _price;

    Text? _words;

    /// <summary>Its picture on and off.</summary>
    public Sprite? Enable { get; set; }

    public Sprite? Disable { get; set; }

    /// <summary>The colour of its words on and off.</summary>
    public Color? EnableColor { get; set; }

    public Color? DisableColor { get; set; }

    public void Switch(bool enable)
    {
        if (Disable is null) Node.Get<Button>()!.LooksDisabled = !enable;
        else if ((enable ? Enable : Disable) is { } sprite) Node.Get<Image>()!.Sprite = sprite;
        if ((enable ? EnableColor : DisableColor) is { } color) _words?.Color = color;
    }

    /// <summary>Shows what it costs.</summary>
    public void SetPrice(double price, bool enable)
    {
        if (_price) _price.Value = $"{price}";
        Switch(enable);
    }

    protected override void Created()
    {
        _words = Node.Find("Text")?.Get<Text>();
    }
}
