using Microsoft.Xna.Framework.Audio;

namespace Wardens.Engine;

/// <summary>All sounds of a content folder, and the device that plays them if there is one.</summary>
public sealed class SoundLibrary
{
    /// <summary>The most pieces of music in memory, unless more are in use; each takes some 15 MB.</summary>
    const int MostMusic = 3;

    readonly Dictionary<string, Sound> _sounds;
    readonly List<Sound> _music = [];

    /// <param name="folder">Holds the recipes.</param>
    /// <param name="cache">Where rendered sounds are kept.</param>
    public SoundLibrary(string folder, string cache)
    {
        var book = SoundBook.Read(folder);
        foreach (var fault in book.Faults) Log.Error(fault);
        Cache = new SoundCache(cache);
        _sounds = book.Recipes.Values.ToDictionary(r => r.Name, r => new Sound(r, this));
    }

    public IReadOnlyCollection<Sound> All => _sounds.Values;

    internal SoundCache Cache { get; }

    internal bool HasDevice { get; private set; }

    public Sound? Find(string name) => _sounds.GetValueOrDefault(name);

    /// <summary>Opens the sound device. Without one, or before this call, everything plays in silence and ends in time.</summary>
    public void OpenDevice()
    {
        try
        {
            SoundEffect.Initialize();
            HasDevice = true;
            foreach (var sound in All)
                if (!sound.IsMusic) sound.Load();
        }
        catch (Exception fault) when (fault is NoAudioHardwareException or DllNotFoundException or TypeInitializationException)
        {
            Log.Info("No sound device: the game plays on in silence.");
        }
    }

    /// <summary>Keeps only a few pieces of music in memory, besides those that a player may go on with, which still need their samples.</summary>
    internal void Loaded(Sound sound)
    {
        if (!sound.IsMusic) return;
        while (_music.Count >= MostMusic && _music.Find(piece => piece.Users == 0) is { } old)
        {
            old.Unload();
            _music.Remove(old);
        }
        _music.Add(sound);
    }
}
