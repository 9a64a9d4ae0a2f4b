namespace Wardens.Game;

/// <summary>Loot of a foe: it hops out, lies for a while and flies to the captain.</summary>
public sealed class znBattleDropItem : Component
{
    public void SetData(Vector3 position, float radius, string icon) => znBattleScene.battle!.RemoveDropItem(this);
}

/// <summary>Loot in the camp: it hops out and flies into the fire.</summary>
public sealed class znLobbyDropItem : Component
{
    public void SetData(Vector3 position, float radius, Node collector) => (znGlobalObject.curScene as znLobbyScene)?.RemoveDropItem(this);
}
