using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Wardens.Engine;

/// <summary>What lives in the scene until it is destroyed; a destroyed one equals null and is false as a condition.</summary>
/// <remarks><c>is null</c>, <c>?.</c>, <c>??</c> and generics without this type as constraint cannot see that.</remarks>
public abstract class Entity
{
    /// <summary>True once all hooks of the destruction have run.</summary>
    internal bool IsDestroyed { get; set; }

    /// <summary>Destroys it now, within the call, or after some scaled seconds.</summary>
    public void Destroy(float delay = 0)
    {
        if (IsDestroyed) return;
        if (delay > 0) App.Current.Jobs.DestroyLater(this, delay);
        else DestroyNow();
    }

    internal abstract void DestroyNow();

    public static implicit operator bool([NotNullWhen(true)] Entity? entity) => entity is { IsDestroyed: false };

    public static bool operator ==(Entity? a, Entity? b) => ReferenceEquals(a is { IsDestroyed: false } ? a : null, b is { IsDestroyed: false } ? b : null);

    public static bool operator !=(Entity? a, Entity? b) => !(a == b);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}
