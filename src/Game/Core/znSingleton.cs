namespace Wardens.Game;

/// <summary>Holds the one instance of a manager class, made on first use in each game.</summary>
public class znSingleton<T> where T : new()
{
    static T? _instance;
    static int _game = -1;

    public static T Instance
    {
        get
        {
            if (_game != GameHost.GameNumber) (_instance, _game) = (new T(), GameHost.GameNumber);
            return _instance!;
        }
    }
}
