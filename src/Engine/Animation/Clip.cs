namespace Wardens.Engine;

/// <summary>The values of a part that a clip can change, in their order in a pose.</summary>
public enum Channel { Angle, X, Y, ScaleX, ScaleY, Opacity, Red, Green, Blue }

/// <summary>A moment of a clip that listeners are told about, such as that of a hit.</summary>
public readonly record struct Mark(float Time, string Name, string Value);

/// <summary>A motion as data: curves for named targets, and marks. Figures, screens and timelines play the same kind.</summary>
public sealed class Clip
{
    internal readonly record struct Track(int Target, Channel Channel, Curve Curve);

    internal readonly record struct FaceTrack(int Target, float[] Times, string?[] Faces);

    public required string Name { get; init; }

    /// <summary>Seconds at normal speed.</summary>
    public required float Length { get; init; }

    public bool Loops { get; init; }

    /// <summary>Name of the animator's parameter that multiplies the speed of this clip, or null.</summary>
    public string? SpeedParameter { get; init; }

    /// <summary>Names of the parts or nodes that it moves.</summary>
    public IReadOnlyList<string> Targets { get; init; } = [];

    public IReadOnlyList<Mark> Marks { get; init; } = [];

    /// <summary>The channels of a target that this clip changes.</summary>
    internal IEnumerable<Channel> Channels(string target) => Tracks.Where(track => Targets[track.Target] == target).Select(track => track.Channel);

    internal Track[] Tracks { get; init; } = [];

    internal FaceTrack[] FaceTracks { get; init; } = [];
}
