using System.Runtime.CompilerServices;

namespace Wardens.Game;

/// <summary>A set of up to 64 flags, given as masks.</summary>
public class znAttrFlags64
{
    public ulong attr { get; private protected set; }

    public void SetAttr(ulong mask) => attr |= mask;

    public void RemoveAttr(ulong mask) => attr &= ~mask;

    /// <summary>True when any flag of the mask is set.</summary>
    public bool IsAttr(ulong mask) => (attr & mask) != 0;

    public void Clear() => attr = 0;
}

/// <summary>A set of flags. The members of the enumeration are masks, and one of them may stand for several flags.</summary>
public sealed class znAttrFlags<T> : znAttrFlags64 where T : unmanaged, Enum
{
    public znAttrFlags()
    {
    }

    public znAttrFlags(T value) => SetAttr(value);

    public void SetAttr(T value, bool isSet = true)
    {
        if (isSet) SetAttr(Mask(value));
        else RemoveAttr(Mask(value));
    }

    public void RemoveAttr(T value) => RemoveAttr(Mask(value));

    /// <summary>True when any flag of the value is set.</summary>
    public bool IsAttr(T value) => IsAttr(Mask(value));

    /// <summary>True when every flag of the value is set.</summary>
    public bool IsAttrAll(T value) => (Mask(value) & ~attr) == 0;

    public void SetValue(ulong value) => attr = value;

    static ulong Mask(T value) => Unsafe.SizeOf<T>() == sizeof(long) ? Unsafe.BitCast<T, ulong>(value) : Unsafe.BitCast<T, uint>(value);
}
