namespace Wardens.Engine;

/// <summary>What a player can operate; not interactable, it still catches the pointer but does nothing.</summary>
public abstract class Control : Component
{
    /// <summary>Its own switch; a veil above can make it deaf as well.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Interactable, and nothing above says otherwise.</summary>
    public bool Hears
    {
        get
        {
            if (!Interactable) return false;
            for (var node = Node; node is not null; node = node.Parent)
                if (node.Get<Veil>() is { Interactable: false }) return false;
            return true;
        }
    }
}
