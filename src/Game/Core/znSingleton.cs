namespace Wardens.Game;

/// <summary>Holds the one instance of a manager class, made on first use.</summary>
public class znSingleton<T> where T : new()
{
    public static T Instance { get; } = new();
}
