namespace Wardens.Week;

/// <summary>Somebody who stands before a lamp for the first time: on which day, how far the guide has led him, how strong his line is, and where his things were copied.</summary>
public sealed record Arrival(int Day, int Lamp, int Guide, float Power, DateTimeOffset Time, string Folder);
