namespace Wardens.Game;

/// <summary>Shows any layout as the game would, without playing up to it.</summary>
public static class Showcase
{
    /// <summary>A screen opens as a screen, a part of one stands in the interface, and a scene by itself. False when there is no such layout.</summary>
    public static bool Show(string name)
    {
        if (App.Current.Assets.Now<Node>(name) is not { } template) return false;
        var ui = znUIManager.Instance;
        if (template.Get<znUIMessageBox>() is not null) ui.MessageBoxGameText("GT_GameQuit", () => { }, () => { });
        else if (template.Get<znUIPanel>() is not null) ui.CreatePanel(name);
        else if (template.Get<znUIPopup>() is not null) ui.CreatePopup(name);
        else template.Clone(template.GetAll<UiRoot>().Count == 0 && template.Get<znSceneBase>() is null ? ui.GetNode(znUINode.Message) : null);
        return true;
    }
}
