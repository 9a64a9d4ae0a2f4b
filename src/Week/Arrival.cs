namespace Wardens.Week;

/// <summary>A player's first arrival at a lamp: the day, the step of the guide, the power of his line, the time, and the folder with a copy of his save.</summary>
public sealed record Arrival(int Day, int Lamp, int Guide, float Power, DateTimeOffset Time, string Folder);
