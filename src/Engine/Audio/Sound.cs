using Microsoft.Xna.Framework.Audio;

namespace Wardens.Engine;

/// <summary>A sound that players can play. Its length is known at once; its samples are made ready when it is first played.</summary>
public sealed class Sound
{
    readonly SoundRecipe _recipe;
    readonly SoundLibrary _library;
    bool _loading;

    internal Sound(SoundRecipe recipe, SoundLibrary library) => (_recipe, _library) = (recipe, library);

    public string Name => _recipe.Name;

    /// <summary>Seconds.</summary>
    public float Length => _recipe.Length;

    internal bool IsMusic => _recipe.IsMusic;

    /// <summary>Number of voices that play it, or pause to go on later.</summary>
    internal int Users { get; set; }

    /// <summary>What the device plays; none until it is ready, and always without a device.</summary>
    internal SoundEffect? Samples { get; private set; }

    /// <summary>Makes the samples ready on another thread, unless they are ready or could not be heard.</summary>
    public void Load()
    {
        if (Samples != null || _loading || !_library.HasDevice) return;
        _loading = true;
        App.Current.Deliveries.RunInBackground(Make, samples =>
        {
            _loading = false;
            Samples = samples;
            if (samples != null) _library.Loaded(this);
        });
    }

    SoundEffect Make()
    {
        using var file = _library.Cache.Open(_recipe);
        return SoundEffect.FromStream(file);
    }

    internal void Unload()
    {
        Samples?.Dispose();
        Samples = null;
    }
}
