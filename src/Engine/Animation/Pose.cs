namespace Wardens.Engine;

/// <summary>How far each part is from its set-up at one moment. Angles and moves are added to the set-up; sizes, colours and opacity multiply it.</summary>
public sealed class Pose
{
    const int Channels = 9;

    static readonly float[] Rest = [0, 0, 0, 1, 1, 1, 1, 1, 1];

    readonly float[] _rest;
    readonly string?[] _faces;
    float[] _now, _from;
    int _fade;

    public Pose(int parts)
    {
        _rest = new float[parts * Channels];
        for (var i = 0; i < parts; i++) Rest.CopyTo(_rest, i * Channels);
        (_now, _from, _faces) = ([.. _rest], [.. _rest], new string?[parts]);
    }

    public float this[int part, Channel channel] => _now[part * Channels + (int)channel];

    /// <summary>Colour and opacity of a part.</summary>
    public Color Tint(int part) =>
        new(this[part, Channel.Red], this[part, Channel.Green], this[part, Channel.Blue], this[part, Channel.Opacity]);

    /// <summary>The face that a part shows, such as "shut"; null for its own.</summary>
    public string? Face(int part) => _faces[part];

    /// <summary>Takes the pose that a player shows now. During a fade it lies between the pose at the fade's start and that of the new clip.</summary>
    /// <param name="parts">The part that each target of the clip moves, -1 for none.</param>
    public void Take(ClipPlayer player, ReadOnlySpan<int> parts)
    {
        if (_fade != player.Fades)
        {
            _fade = player.Fades;
            (_now, _from) = (_from, _now);
        }
        Take(player.Clip, player.Time, parts);
        if (player.FadeWeight < 1) Blend(player.FadeWeight);
    }

    void Blend(float weight)
    {
        for (var i = 0; i < _now.Length; i++)
        {
            var way = _now[i] - _from[i];
            // Turns the short way: a blow over the head ends a full turn from where it began, and the arm must not wind back.
            if (i % Channels == (int)Channel.Angle) way = MathF.IEEERemainder(way, 360);
            _now[i] = _from[i] + way * weight;
        }
    }

    /// <summary>Takes a moment of a clip.</summary>
    public void Take(Clip clip, float time, ReadOnlySpan<int> parts)
    {
        // Parts that the clip does not move keep their set-up pose.
        _rest.CopyTo(_now, 0);
        Array.Clear(_faces);
        foreach (ref readonly var track in clip.Tracks.AsSpan())
            if (parts[track.Target] is >= 0 and var part) _now[part * Channels + (int)track.Channel] = track.Curve.At(time);
        foreach (ref readonly var track in clip.FaceTracks.AsSpan())
            if (parts[track.Target] is >= 0 and var part)
                for (var i = 0; i < track.Times.Length && track.Times[i] <= time; i++) _faces[part] = track.Faces[i];
    }
}
