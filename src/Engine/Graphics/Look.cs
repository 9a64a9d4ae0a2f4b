namespace Wardens.Engine;

/// <summary>How a drawn thing is coloured: a small value instead of a material. The default shows a picture as it is.</summary>
public readonly record struct Look
{
    // Complement, so that the default look is white and opaque.
    readonly uint _untint;
    readonly uint _flash;
    readonly uint _effects;

    public Look(Color tint) => _untint = ~tint.PackedValue;

    public static implicit operator Look(Color tint) => new(tint);

    /// <summary>Multiplies the picture; its alpha is the opacity.</summary>
    public Color Tint
    {
        get => new(~_untint);
        init => _untint = ~value.PackedValue;
    }

    /// <summary>The colour that the picture takes on as far as <see cref="FlashAmount"/> says; alpha is ignored.</summary>
    public Color Flash
    {
        get => new(_flash | 0xff000000);
        init => _flash = _flash & 0xff000000 | value.PackedValue & 0xffffff;
    }

    public float FlashAmount
    {
        get => Get(_flash, 24);
        init => _flash = Set(_flash, 24, value);
    }

    /// <summary>0 shows colours, 1 only their brightness.</summary>
    public float Grey
    {
        get => Get(_effects, 0);
        init => _effects = Set(_effects, 0, value);
    }

    /// <summary>From 0 (whole) to 1 (gone) a noise eats the picture, with a glowing edge.</summary>
    public float Dissolve
    {
        get => Get(_effects, 8);
        init => _effects = Set(_effects, 8, value);
    }

    /// <summary>0 covers what is behind, 1 adds light to it.</summary>
    public float Additive
    {
        get => Get(_effects, 16);
        init => _effects = Set(_effects, 16, value);
    }

    /// <summary>Drawn as part of an outline, and so without a shadow.</summary>
    internal bool IsSilhouette
    {
        get => Get(_effects, 24) > 0;
        init => _effects = Set(_effects, 24, value ? 1 : 0);
    }

    /// <summary>The same look under another tint, as for the children of a faded or coloured parent.</summary>
    public Look Tinted(Color by)
    {
        var tint = Tint;
        return this with { Tint = new Color(tint.R * by.R / 255, tint.G * by.G / 255, tint.B * by.B / 255, tint.A * by.A / 255) };
    }

    public Look Faded(float opacity) => opacity >= 1 ? this : Tinted(new Color(255, 255, 255, (int)(Math.Max(0, opacity) * 255 + 0.5f)));

    internal uint FlashBits => _flash;

    internal uint EffectBits => _effects;

    static float Get(uint bits, int at) => (bits >> at & 255) / 255f;

    static uint Set(uint bits, int at, float value) => bits & ~(255u << at) | (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f) << at;
}
