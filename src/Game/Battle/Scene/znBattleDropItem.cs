namespace Wardens.Game;

/// <summary>Loot of a foe: it hops out, lies for a while and flies to the captain.</summary>
public sealed class znBattleDropItem : Component
{
    public void SetData(Vector3 position, float radius, string icon) => znBattleScene.battle!.RemoveDropItem(this);
}
