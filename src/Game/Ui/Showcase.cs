namespace Wardens.Game;

/// <summary>Shows any layout as the game would, without playing up to it.</summary>
public static class Showcase
{
    /// <summary>A screen opens over the started game, for a player who has a little of everything; a part of one stands alone, and a scene leads itself. False when there is no such layout.</summary>
    public static bool Show(string name)
    {
        if (App.Current.Assets.Now<Node>(name) is not { } template) return false;
        var ui = znUIManager.Instance;
        if (template.Get<znUIBase>() is null)
        {
            template.Clone(template.GetAll<UiRoot>().Count == 0 && template.Get<znSceneBase>() is null ? ui.GetNode(znUINode.Message) : null);
            return true;
        }
        App.Current.LoadScene("LoginScene");
        App.Current.Run(() => znGlobalObject.isLoadComplete, 60);
        foreach (var goods in Enum.GetValues<znE_GOODS_TYPE>().SkipLast(1)) znGameInfo.Instance.goodsInfo.SetValue(goods, 128400 / ((int)goods * 3 + 1), false);
        if (template.Get<znUIMessageBox>() is not null) ui.MessageBoxGameText("GT_GameQuit", () => { }, () => { });
        else if (template.Get<znUIPanel>() is not null) ui.CreatePanel(name);
        else if (template.Get<znUIPopup>() is not null) ui.CreatePopup(name, znE_GOODS_TYPE.Gold);
        return true;
    }
}
