using System.Runtime.CompilerServices;

namespace Wardens.Game;

/// <summary>A set of flags. The members of the enumeration are masks, and one of them may stand for several flags.</summary>
public sealed class znAttrFlags<T> where T : unmanaged, Enum
{
    public znAttrFlags()
    {
    }

    public znAttrFlags(T value) => SetAttr(value);

    public ulong attr { get; private set; }

    public void SetAttr(T value, bool isSet = true) => attr = isSet ? attr | Mask(value) : attr & ~Mask(value);

    public void RemoveAttr(T value) => attr &= ~Mask(value);

    /// <summary>True when any flag of the value is set.</summary>
    public bool IsAttr(T value) => (attr & Mask(value)) != 0;

    /// <summary>True when every flag of the value is set.</summary>
    public bool IsAttrAll(T value) => (Mask(value) & ~attr) == 0;

    public void Clear() => attr = 0;

    public void SetValue(ulong value) => attr = value;

    static ulong Mask(T value) => Unsafe.SizeOf<T>() == sizeof(long) ? Unsafe.BitCast<T, ulong>(value) : Unsafe.BitCast<T, uint>(value);
}
