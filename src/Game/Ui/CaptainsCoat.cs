namespace Wardens.Game;

/// <summary>Dresses the captain of a picture as the player has dressed him.</summary>
public sealed class CaptainsCoat : Component
{
    protected override void Activated() => znGameUtil.SetCharacterSkin(Player.pcInfo, Node.Get<Figure>());
}
