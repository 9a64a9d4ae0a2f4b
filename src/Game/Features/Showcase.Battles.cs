namespace Wardens.Game;

public static partial class Showcase
{
    /// <summary>One who stands in front, one who strikes, one who shoots, one who helps.</summary>
    static readonly int[] Team = [10210001, 10210002, 10210003, 10210004];

    /// <summary>The team has no gear and no trained skills, which matters more with every lamp. From this recommended power on it needs twice as much.</summary>
    const float Bare = 45_000;

    /// <summary>The most that it needs anywhere. The Straw General, who never falls, would ask for any power.</summary>
    const float Most = 3_000_000;

    /// <summary>The lamp of the road at which a battle is shown.</summary>
    public static int Lamp { get; set; } = 2;

    /// <summary>Leads the player into a battle, with four wardens who are as strong as it takes; false when he may not fight it.</summary>
    /// <param name="param">The row of the dungeon or contest, where it is one.</param>
    public static bool Fight(int stage, int sector, int param = 0) => PrepareBattle(stage, sector, param) && StartBattle();

    /// <summary>Begins the first night, as a new player finds it.</summary>
    static bool FirstNight()
    {
        Player.stageClearInfo.clearIndex = 0;
        SetNextLamp(1);
        Player.battleInfo.SetData(otherData.battleStageKey, 0, 1, 0);
        return StartBattle();
    }

    /// <summary>Opens the training ground.</summary>
    static bool Train()
    {
        znGlobalObject.LoadScene("TestScene");
        App.Current.Run(static () => znGlobalObject.curScene is znTestScene { pc: not null });
        return true;
    }

    /// <summary>Waits for the lobby. A new player skips the first battle on the way.</summary>
    public static void ToLobby() => App.Current.Run(static () =>
    {
        if (znBattleScene.battle is { isBattleActive: true } && znTutorialManager.Instance.current is znTutorial_Battle night) night.EndTuto();
        return znGlobalObject.curScene is znLobbyScene;
    }, 60);

    /// <summary>Starts the battle that is ready, without its lesson, and waits until all fighters are in place. False when it is refused.</summary>
    public static bool StartBattle()
    {
        if (!Request()) return false;
        // The previous battle may still be there with its result.
        var before = znBattleScene.battle;
        znSceneLoader.LoadBattleScene();
        App.Current.Run(() =>
        {
            (znTutorialManager.Instance.current as BattleTutorial)?.Cancel();
            return znBattleScene.battle is { state: znBattleState.Play or znBattleState.Dialog } battle && battle != before;
        }, 20);
        return true;
    }

    /// <summary>Shows what belongs to a battle in the middle of one; false for all else.</summary>
    static bool ShowInBattle(string name, znUIBase screen)
    {
        if (screen is not (znUIBattle or znUIBattleLoadPanel or znUIBattlePausePopup or znUIBattleReward or znUIBattleDefeat or znUIBattleDamageInfoPopup)) return false;
        // The loading screen opens by itself when a battle starts.
        if (screen is znUIBattleLoadPanel) return PrepareBattle(otherData.battleStageKey, Lamp, 0) && Request();
        Fight(otherData.battleStageKey, Lamp);
        if (screen is znUIBattle) return true;
        Wait(8);
        if (screen is znUIBattleReward or znUIBattleDefeat)
        {
            Player.battleInfo.reason = screen is znUIBattleReward ? znBattleEndReason.Clear : znBattleEndReason.AllDead;
            znBattleScene.battle!.SetState(znBattleState.End);
            znCharacterManager.Instance.AllStop(true);
        }
        (Ui.CreatePopup(name) as znUIBattleReward)?.SetData([.. ((List<znRewardInfoParam>)Samples[typeof(IReadOnlyList<znRewardInfoParam>)]()).Take(7)], 0);
        Wait(1);
        return true;

        static void Wait(double seconds)
        {
            var end = App.Current.Clock.RealNow + seconds;
            App.Current.Run(() => App.Current.Clock.RealNow > end);
        }
    }

    /// <summary>Makes a lamp the next one on the road.</summary>
    public static void SetNextLamp(int lamp) => znLocalServer.Instance.db_worldmap.stageClearInfo.clearIndex = lamp - 1;

    /// <summary>Prepares the player for a battle; false when there is none.</summary>
    public static bool PrepareBattle(int stage, int sector, int param)
    {
        if (Find<znDataInfoStage>(stage)?.GetSector(sector) is not { } row)
        {
            Log.Error($"The stage {stage} has no step {sector}");
            return false;
        }
        // The first battle has a deck of its own.
        if (Player.stageClearInfo.clearIndex == 0 && sector > 1) Player.stageClearInfo.clearIndex = 1;
        if (stage == otherData.battleStageKey) SetNextLamp(sector);
        Muster(Player, row);
        // Skip the dialogue before the battle.
        Player.stageClearInfo.isShowDialog = true;
        Player.ConfigData(znConfigType.AutoBattle, true, true);
        Player.battleInfo.SetData(stage, 0, sector, param);
        return true;
    }

    static bool Request()
    {
        Player.stageMobInfo.Clear();
        znBattleStartPacket.Request();
        return Player.stageMobInfo.mobList.Count > 0;
    }

    /// <summary>Shows the dialogue before a battle.</summary>
    static bool Talk(Node template)
    {
        Fight(otherData.battleStageKey, Lamp);
        znBattleScene.battle!.SetState(znBattleState.Dialog);
        template.Clone(Ui.GetNode(znUINode.Tutorial)).Get<znUIBattleDialog>()!.SetData([101, 102], () => { }, znDataInfoType.Dialog);
        var end = App.Current.Clock.RealNow + 1;
        App.Current.Run(() => App.Current.Clock.RealNow > end);
        return true;
    }

    /// <summary>Plays a cut-in up to its middle.</summary>
    static bool CutIn(Node template)
    {
        template.Clone(Ui.GetNode(znUINode.Chatting)).Get<znTimeline>()!.Play(Player.leaderInfolist[0]);
        var middle = App.Current.Clock.RealNow + 0.4;
        App.Current.Run(() => App.Current.Clock.RealNow >= middle);
        return true;
    }

    /// <summary>Raises the captain and his team until they are as strong as the sector asks for, if need be above the highest level that players reach.</summary>
    static void Muster(znGameInfo player, znDataInfoSector sector)
    {
        var asked = znGameUtil.GetRecommandCombat(sector);
        var needed = Math.Min(asked * (1 + Math.Min(asked / Bare, 1)), Most);
        var deck = player.GetBattleDeckInfo(player.battleInfo.battleDeckIndex)!.deckList;
        deck.RemoveAll(place => place.key != player.pcInfo.key);
        deck.AddRange(Team.Select((key, i) => new znDeckPosParam { index = i + 1, key = key, uid = (ulong)(i + 1) }));
        for (var level = 1; ; level += 1 + level / 10)
        {
            player.pcInfo.SetLevel(level);
            player.leaderInfolist.RemoveAll(leader => Team.Contains(leader.key));
            player.leaderInfolist.AddRange(Team.Select(key => znGameUtil.CreateCharacterInfo(key, level, 0)));
            if (player.pcInfo.combat + player.leaderInfolist.Where(leader => Team.Contains(leader.key)).Sum(leader => leader.combat) >= needed) return;
        }
    }
}
