namespace Wardens.Game;

/// <summary>Shows any layout as the game would, without playing up to it.</summary>
public static class Showcase
{
    /// <summary>A screen opens over the started game, for a player who has a little of everything; a part of one stands alone, and a scene leads itself. False when there is no such layout.</summary>
    public static bool Show(string name)
    {
        if (App.Current.Assets.Now<Node>(name) is not { } template) return false;
        var ui = znUIManager.Instance;
        if (template.Get<znUIBase>() is null && name != "LobbyScene")
        {
            template.Clone(template.GetAll<UiRoot>().Count == 0 && template.Get<znSceneBase>() is null ? ui.GetNode(znUINode.Message) : null);
            return true;
        }
        App.Current.LoadScene("LoginScene");
        App.Current.Run(() => znGlobalObject.isLoadComplete, 60);
        Fill(znGameInfo.Instance);
        App.Current.LoadScene("LobbyScene");
        App.Current.Run(() => App.Current.Scene.Find("Camp")?.Get<LobbyCamp>()?.Figures.Count > 0);
        if (template.Get<znUIMessageBox>() is not null) ui.MessageBoxGameText("GT_GameQuit", () => { }, () => { });
        else if (template.Get<znUIPanel>() is not null) ui.CreatePanel(name);
        else if (template.Get<znUIPopup>() is not null) ui.CreatePopup(name, znE_GOODS_TYPE.Gold);
        return true;
    }

    /// <summary>Gives the player a captain, some wardens, and a little of all goods.</summary>
    public static void Fill(znGameInfo player)
    {
        player.pcInfo = znGameUtil.CreateCharacterInfo(10110001, 24, 0);
        player.leaderInfolist.AddRange(znDataInfoManager.Instance.GetDataList(znDataInfoType.Character).OfType<znDataInfoCharacter>()
            .Where(row => row.characterType == znCharacterType.WardenLeader).Take(5).Select(row => znGameUtil.CreateCharacterInfo(row._key, 12, 0)));
        player.profileLeaders.HeadKey = player.pcInfo.key;
        player.profileLeaders.infoList.AddRange(player.leaderInfolist.Select(leader => leader.key));
        foreach (var goods in Enum.GetValues<znE_GOODS_TYPE>().SkipLast(1)) player.goodsInfo.SetValue(goods, 128400 / ((int)goods * 3 + 1), false);
    }
}
