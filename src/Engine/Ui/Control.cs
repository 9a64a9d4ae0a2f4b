namespace Wardens.Engine;

/// <summary>Something that the player can operate. While it is not interactable, it still catches the pointer but does nothing.</summary>
public abstract class Control : Component
{
    bool _interactable = true;

    /// <summary>Its own switch; a <see cref="Veil"/> above can switch it off as well.</summary>
    public bool Interactable
    {
        get => _interactable;
        set
        {
            if (_interactable == value) return;
            _interactable = value;
            if (IsCreated) Show();
        }
    }

    /// <summary>Interactable, and nothing above says otherwise.</summary>
    public bool InteractableInTree
    {
        get
        {
            if (!Interactable) return false;
            for (var node = Node; node is not null; node = node.Parent)
                if (node.Get<Veil>() is { Interactable: false }) return false;
            return true;
        }
    }

    /// <summary>Brings its pictures in line with its state.</summary>
    protected virtual void Show() { }
}
