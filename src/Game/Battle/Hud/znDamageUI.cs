namespace Wardens.Game;

/// <summary>A number, or the name of a state, that rises over somebody.</summary>
public sealed class znDamageUI : Component
{
    /// <param name="cbEnd">Takes it back.</param>
    public void SetDamage(Node owner, znDamageInfo info, Action<znDamageUI> cbEnd) => cbEnd(this);
}
