/*
 * Drives a SoundPlayer by app steps of 1/60 second and checks when it plays, stops, fades and
 * mutes. The constructor writes the recipes into the test's folder and opens a library on them;
 * its cache lies in the same folder, so the base class deletes both. Only tests that need samples
 * or voices call OpenDevice, and the others show that timing works without it.
 */
namespace Wardens.Engine.Tests;

/// <summary>Sounds keep their time without a device: screens and pools wait for their ends.</summary>
public sealed class SoundPlayerTests : EngineTest
{
    readonly SoundPlayer _player;
    readonly SoundLibrary _sounds;

    public SoundPlayerTests()
    {
        File.WriteAllText(Path.Combine(Folder, "test.sound"), """
            instrument beep
                sine
                level 1 0@.25
            effect Beep .1
                beep | A4 |
            effect Long .1
                beep | A4 | . | . | . | A4 |
            """);
        // At tempo 600 a beat lasts .1 s, so each piece is a single bar of .4 s and quick to
        // render.
        for (var piece = 0; piece < 6; piece++) File.WriteAllText(Path.Combine(Folder, $"{piece}.sound"), $"""
            music Piece{piece}
                tempo 600
                order all
            section all
                beep | A{piece} |
            """);
        _player = new Node("sounds").Add<SoundPlayer>();
        _sounds = new SoundLibrary(Folder, Path.Combine(Folder, "cache"));
    }

    Sound Get(string name) => _sounds.Find(name)!;

    [Fact]
    public void A_sound_ends_on_time_even_when_the_game_is_paused()
    {
        // With the clock's scale at 0 game time stands still, so the sound can end only if the
        // player counts unscaled time.
        App.Clock.Scale = 0;
        Steps(1);
        _player.PlayOnce(Get("Beep"));
        // Beep lasts .25 s, which is 15 steps: it must still play after 14 and be over after one
        // more.
        Steps(14);
        Assert.True(_player.Playing);
        Steps(1);
        Assert.False(_player.Playing);
        Assert.Equal(0.25f, Get("Beep").Length);
    }

    [Fact]
    public void A_looped_clip_plays_until_all_sounds_are_stopped()
    {
        _player.Clip = Get("Beep");
        _player.Loop = true;
        _player.Play();
        _player.PlayOnce(Get("Long"));
        // Ten seconds outlast the single sound by far, so only the loop can still be playing. Stop
        // must then end it.
        Steps(600);
        Assert.True(_player.Playing);
        _player.Stop();
        Assert.False(_player.Playing);
    }

    [Fact]
    public void Music_that_was_dimmed_to_silence_is_heard_again_when_it_is_played()
    {
        _player.Loop = true;
        _player.Change(Get("Beep"), 0.1f);
        Steps(10);
        _player.Dim(0, 0.1f);
        Steps(10);
        Assert.False(_player.Playing);
        // The clip is the same as before the dimming, so the player must not take it for one that
        // is already heard.
        _player.Change(Get("Beep"), 0.1f);
        Steps(1);
        Assert.True(_player.Playing);
    }

    [Fact]
    public void A_new_clip_replaces_the_one_that_plays()
    {
        _player.Clip = Get("Long");
        _player.Play();
        _player.Clip = Get("Beep");
        _player.Play();
        // Sixteen steps are .267 s, just past the end of Beep. Long has another tone four bars
        // after its first and would still be playing.
        Steps(16);
        Assert.False(_player.Playing);
    }

    [Fact]
    public void Switching_off_the_node_silences_its_player()
    {
        _player.PlayOnce(Get("Long"));
        _player.Node.Active = false;
        // A sound started while the node is off must not play either.
        _player.PlayOnce(Get("Long"));
        Assert.False(_player.Playing);
    }

    [Fact]
    public void Only_recent_music_is_kept_in_memory()
    {
        _sounds.OpenDevice();
        _player.Loop = true;
        // Piece 0 comes twice but counts once, so the six changes leave five pieces in memory.
        // After Stop, one more change brings the count down to three.
        foreach (var piece in (int[])[0, 1, 2, 3, 4, 0]) Change(piece);
        Assert.Equal(5, Ready());
        _player.Stop();
        Change(5);
        Assert.Equal(3, Ready());
        Assert.Empty(Errors);

        void Change(int piece)
        {
            _player.Change(Get($"Piece{piece}"), 0.1f);
            // Twenty steps are a third of a second, well beyond the fade of .1 s, so each change
            // is finished before the next.
            Steps(20);
        }

        int Ready() => _sounds.All.Count(sound => sound is { IsMusic: true, Samples: not null });
    }

    [Fact]
    public void A_muted_player_also_mutes_sounds_that_start_later()
    {
        _sounds.OpenDevice();
        Begin("Long");
        Assert.Equal(1, _player.Loudness);
        _player.Mute = true;
        // Effects are ready, music is still to be made.
        foreach (var sound in (string[])["Long", "Piece0"])
        {
            Begin(sound);
            Assert.Equal(0, _player.Loudness);
        }

        void Begin(string sound)
        {
            _player.PlayOnce(Get(sound));
            Steps(3);
        }
    }

    [Fact]
    public void Music_without_a_free_voice_can_still_be_dimmed()
    {
        _sounds.OpenDevice();
        Steps(1);
        // So many copies are meant to use up the voices, so that the music starts without one;
        // dimming it must then report no error.
        for (var copy = 0; copy < 300; copy++) _player.PlayOnce(Get("Long"));
        _player.Change(Get("Piece0"), 0.1f);
        Steps(3);
        _player.Dim(0.5f, 0.1f);
        Assert.Empty(Errors);
    }
}
