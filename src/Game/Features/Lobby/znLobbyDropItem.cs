/*
 * Drops a random lobby icon and gives the base class the collector's position as the place to fly
 * to.
 */
namespace Wardens.Game;

/// <summary>Loot in the camp, which flies into the fire.</summary>
public sealed class znLobbyDropItem : DropItem
{
    Node? _fire;

    protected override float RestTime => 1.5f;

    /// <summary>
    /// Read anew each time, so it follows the collector; null before SetData or once that node is
    /// gone.
    /// </summary>
    protected override Vector3? Home => _fire is { } fire && fire ? fire.WorldPosition : null;

    protected override float CatchDistanceSquared => 0.1f;

    public void SetData(Vector3 position, float radius, Node collector)
    {
        // Set before Drop, so that Home is already known when the fall begins.
        _fire = collector;
        Drop(position, radius, znGameUtil.GetRandomLobbyDropIcon());
    }

    protected override void Return()
    {
        if (znGlobalObject.curScene is znLobbyScene lobby) lobby.RemoveDropItem(this);
        else Node.Destroy();
    }
}
