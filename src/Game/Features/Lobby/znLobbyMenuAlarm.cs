/*
 * Decides for each lobby button whether its red dot is lit. Checks maps a button type to a
 * function that looks at the player's data or asks another alarm checker, and Check runs it. Both
 * the update of a single dot and the pass over the whole list go through Check, so they follow the
 * same rules.
 */
using static Wardens.Game.znE_CONTENTS_OPEN_TYPE;

namespace Wardens.Game;

/// <summary>The buttons of the lobby behind which something can wait.</summary>
public enum znLobbyMenuType
{
    /// <summary>
    /// These are the keys of Checks; a new member stays dark until it has an entry there.
    /// </summary>
    Quest, Post, Menu, TimeReward, Shop, Main, Warden, Dungeon, Portrait, Inventory, Rank, EventInfo, EventShortCut, Mission, Trial,
    AttendPass, CommonPass, ThreeDayPass, RelayShop
}

/// <summary>The red dots of the lobby. Each asks for itself what waits behind its button.</summary>
public sealed class znLobbyMenuAlarm : znUIAlarmList<znLobbyMenuType>
{
    /// <summary>Seconds of toll from which the red dot lights up.</summary>
    const double EnoughToll = 600;

    /// <summary>
    /// The table holds functions, not results, so one static copy serves while the player's state
    /// changes. TimeReward needs its content open and one of three reasons: with no alarm and no
    /// offline reward, a toll of 600 stays dark and 601 lights up.
    /// </summary>
    static readonly Dictionary<znLobbyMenuType, Func<bool>> Checks = new()
    {
        [znLobbyMenuType.Shop] = znShopAlarmChecker.Check,
        [znLobbyMenuType.Quest] = () => znQuestAlarmCheck.Check().attr != 0,
        [znLobbyMenuType.Post] = () => Player.postList.Exists(post => !post.isGet),
        [znLobbyMenuType.Menu] = () => znMenuAlarmCheck.Check().attr != 0,
        [znLobbyMenuType.TimeReward] = () => otherDataList.IsContentsOpen(TimeReward)
            && (znTimeRewardAlarmCheck.Check().attr != 0 || Player.timeRewardTime > EnoughToll || Player.offlineRewardList.Count > 0),
        [znLobbyMenuType.Main] = () => znMainCharacterAlarmCheck.Check().attr != 0,
        [znLobbyMenuType.Warden] = () => znLeaderAlarmCheck.CheckAll().attr != 0,
        [znLobbyMenuType.Dungeon] = () => znDungeonAlarmCheck.Check().attr != 0,
        [znLobbyMenuType.Trial] = znTrialShopAlarmChecker.LobbyCheck,
        [znLobbyMenuType.Portrait] = () => znPortraitAlarmCheck.Check().attr != 0,
        [znLobbyMenuType.Inventory] = () => Player.inventory.Count > 0,
        [znLobbyMenuType.Rank] = znRankingOpenChecker.Check,
        [znLobbyMenuType.EventInfo] = () => znEventAlarmCheck.Check().attr != 0,
        [znLobbyMenuType.EventShortCut] = () => znUILobby.ShortCutEvent is { data.isOpen: true } info && znEventAlarmCheck.Check_RewardItems(info),
        [znLobbyMenuType.AttendPass] = () => otherDataList.IsContentsOpen(Attendance) && Player.attendPassInfo.AvailableReward(),
        [znLobbyMenuType.CommonPass] = () => otherDataList.IsContentsOpen(Shop) && znCommonPassRewardChecker.Check(Player.commonPassInfo),
        [znLobbyMenuType.ThreeDayPass] = znShopNoticeCheck.Check,
        [znLobbyMenuType.RelayShop] = znCheckHelper.Check,
    };

    /// <summary>
    /// A type without an entry, such as Mission, gives false instead of throwing.
    /// </summary>
    public static bool Check(znLobbyMenuType type) => Checks.TryGetValue(type, out var check) && check();

    /// <summary>Updates the red dot of one button at once.</summary>
    public void UpdateAlarm(znLobbyMenuType type)
    {
        // Takes the first entry of this type; a second dot for the same button would wait for the
        // full pass. If Dot is null, the assignment is skipped and the check does not run.
        var entry = alarmUIList.Find(entry => entry.Value == type);
        entry.Dot?.Active = Check(type);
    }

    protected override void UpdateAlarm_()
    {
        // Writes false as well as true, so a dot goes out once its reason is gone.
        foreach (var (type, dot) in alarmUIList) dot.Active = Check(type);
    }
}
