namespace Wardens.Game;

/// <summary>Base of the saved records that hold nothing but a list.</summary>
public abstract class InfoList<T>
{
    public List<T> infoList = [];
}
