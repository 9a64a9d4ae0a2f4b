namespace Wardens.Game;

/// <summary>The bar over somebody's head: health, shield and what has been put on him.</summary>
public sealed class znHPBar : Component
{
    public znCharacter? owner { get; private set; }

    public void SetData(znCharacter owner) => this.owner = owner;

    public void AddBuff(znBuffEffect buff)
    {
    }

    public void RemoveBuff(znBuffEffect buff)
    {
    }

    public void OnDead() => owner = null;
}
