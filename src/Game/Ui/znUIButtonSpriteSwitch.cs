namespace Wardens.Game;

/// <summary>Lets a button look as if it could not be pressed; pressed all the same, it can say why.</summary>
public sealed class znUIButtonSpriteSwitch : Component
{
    Sprite? _enable;

    public void Switch(bool enable) => Node.Get<Image>()!.Sprite = enable ? _enable : Node.Get<Button>()!.Disabled ?? _enable;

    protected override void Created() => _enable = Node.Get<Image>()!.Sprite;
}
