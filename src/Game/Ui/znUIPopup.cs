namespace Wardens.Game;

/// <summary>A screen over the current panel. A click on "BtnExit", "BtnClose" or "TouchClose", the room beside it, closes it.</summary>
public class znUIPopup : znUIBase
{
    /// <summary>The layout that it was made of.</summary>
    public string templateName { get; internal set; } = "";

    /// <summary>Closes the popup on top, which is this one as a rule.</summary>
    [Button("BtnExit", Optional = true), Button("BtnClose", Optional = true), Button("TouchClose", Optional = true)]
    public virtual void Close() => znUIManager.Instance.ClosePopup();
}
