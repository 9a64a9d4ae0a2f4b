namespace Wardens.Game;

/// <summary>Gives a button one of two looks, and leaves it as clickable as it is: one that looks off can still say why.</summary>
public sealed class znUIButtonSpriteSwitch : Component
{
    [Child("BuyValue")] Text? _price;

    Text? _words;
    Color _priceColor;

    /// <summary>Its picture on and off; without one it keeps that of its layout.</summary>
    public Sprite? Enable { get; set; }

    public Sprite? Disable { get; set; }

    /// <summary>The colour of its words on and off.</summary>
    public Color? EnableColor { get; set; }

    public Color? DisableColor { get; set; }

    public void Switch(bool enable)
    {
        if ((enable ? Enable : Disable) is { } sprite && Node.Get<Image>() is { } image) image.Sprite = sprite;
        if ((enable ? EnableColor : DisableColor) is { } color) _words?.Color = color;
    }

    /// <summary>Shows what it costs, in red when the player has less.</summary>
    public void SetPrice(double price, bool canPay, bool enable)
    {
        if (_price) (_price.Value, _price.Color) = ($"{price}", canPay ? _priceColor : Theme.ColorOf("short"));
        Switch(enable);
    }

    protected override void Created()
    {
        if (_price) _priceColor = _price.Color;
        _words = (Node.Find("Text") ?? Node.Find("txtGacha") ?? Node.Find("Name"))?.Get<Text>();
        var own = Node.Get<Image>()?.Sprite;
        (Enable, Disable) = (Enable ?? own, Disable ?? own);
    }
}
