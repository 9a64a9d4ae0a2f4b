namespace Wardens.Game;

/// <summary>A screen about one thing, which is passed to it when it opens. <see cref="Showcase"/> has examples for pictures of the screen.</summary>
public interface IHasSubject<in T> : IHasSubject
{
    /// <summary>Called before the screen is filled.</summary>
    void ReceiveSubject(T subject);

    bool IHasSubject.TryReceiveSubject(object subject)
    {
        if (subject is not T about) return false;
        ReceiveSubject(about);
        return true;
    }
}

/// <inheritdoc cref="IHasSubject{T}"/>
public interface IHasSubject
{
    /// <summary>False when the screen is about something else.</summary>
    bool TryReceiveSubject(object subject);
}
