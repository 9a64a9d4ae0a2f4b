namespace Wardens.Game;

/// <summary>A screen that is about one thing, which whoever opens it hands over. What that can be for a picture stands in <see cref="Showcase"/>.</summary>
public interface IAbout<in T> : IAbout
{
    /// <summary>Hears it before the screen is filled.</summary>
    void Take(T subject);

    bool IAbout.TryTake(object subject)
    {
        if (subject is not T about) return false;
        Take(about);
        return true;
    }
}

/// <inheritdoc cref="IAbout{T}"/>
public interface IAbout
{
    /// <summary>False when the screen is about something else.</summary>
    bool TryTake(object subject);
}
