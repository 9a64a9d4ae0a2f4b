namespace Wardens.Game;

/// <summary>A screen about one thing, which is passed to it when it opens. <see cref="Showcase"/> has examples for pictures of the screen.</summary>
public interface IAbout<in T> : IAbout
{
    /// <summary>Called before the screen is filled.</summary>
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
