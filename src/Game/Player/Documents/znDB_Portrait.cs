/*
 * Keeps one group of entries for portraits and one for frames, and fits both to the tables at the
 * first login and after each load. The private Follow creates a missing group, matches its entries
 * to the rows and then starts the quests that unlock some of them. Only after that is the
 * account's chosen portrait and frame checked, since the check reads the refreshed isOn flags.
 */
namespace Wardens.Game;

/// <summary>The portraits and frames for the player's profile, unlocked or not.</summary>
public sealed class znDB_Portrait : znDB_GameBase
{
    public znPortraitInfoWrapper portraitInfo = new();

    public override void FirstLogin() => LoadPostProcess();

    public override void LoadPostProcess()
    {
        Follow(znE_PORTRAIT_TYPE.Portrait, znDataInfoType.Portrait);
        Follow(znE_PORTRAIT_TYPE.Frame, znDataInfoType.PortraitFrame);
        if (!IsOn(znE_PORTRAIT_TYPE.Portrait, Server.db_account.portraitId))
        {
            Server.db_account.portraitId = 0;
            Server.db_account.SavePortrait();
        }
        // The frame is checked last, so a usable one can end the method here. Key 0 means that
        // nothing is chosen and passes without an entry.
        if (IsOn(znE_PORTRAIT_TYPE.Frame, Server.db_account.portraitFrameId)) return;
        Server.db_account.portraitFrameId = 0;
        Server.db_account.SavePortraitFrame();

        bool IsOn(znE_PORTRAIT_TYPE type, int key) => key == 0 || GetPortraitInfo(type, key) is { isOn: true };
    }

    public znPortraitInfoParam? GetPortraitInfo(znE_PORTRAIT_TYPE type, int key) => portraitInfo.GetParam(type, key);

    /// <summary>Unlocks the portraits and frames that are reserved for masters of a keep, or locks them. True when anything changed.</summary>
    public bool OnBastionMasterAppoint(bool isMaster)
    {
        // ToList fixes the selection before the loop flips isOn. A lazy query would run again at
        // the count and find nothing, as the filter reads that same flag.
        var changed = portraitInfo.infoList.SelectMany(group => group.list)
            .Where(portrait => portrait.conditionType == znE_PORTRAIT_CONDITION_TYPE.BastionMaster && portrait.isOn != isMaster).ToList();
        foreach (var portrait in changed)
        {
            portrait.isOn = isMaster;
            Save(portrait);
        }
        return changed.Count > 0;
    }

    public void Save(znPortraitInfoParam portrait)
    {
        // The group must exist already, which LoadPostProcess ensures for both types.
        var group = portraitInfo.infoList.Find(group => group.type == portrait.type)!;
        SaveData1s(nameof(portraitInfo), nameof(portraitInfo.infoList), group, nameof(group.list), portrait);
    }

    void Follow(znE_PORTRAIT_TYPE type, znDataInfoType kind)
    {
        var group = portraitInfo.infoList.Find(group => group.type == type);
        if (group is null) portraitInfo.infoList.Add(group = new() { type = type });
        Follow(nameof(portraitInfo), group.list, portrait => portrait.key, All<znDataInfoPortraitFrame>(kind), row => row._key, row => Create(type, row), type);
        // Entries that were already there need this pass too, because Create sets up just the new
        // ones. The lookup relies on each entry having a row after the call above.
        foreach (var portrait in group.list)
        {
            // The condition for unlocking it may have changed in the table.
            var row = Find<znDataInfoPortraitFrame>(portrait.key, kind)!;
            portrait.conditionType = row.conditionType;
            // A condition of None unlocks the entry, but no other condition locks it again, so
            // what was unlocked stays so when the table changes.
            if (row.conditionType == znE_PORTRAIT_CONDITION_TYPE.None) portrait.isOn = true;
            if (row.conditionType != znE_PORTRAIT_CONDITION_TYPE.Quest) continue;
            // Another quest key in the row starts that quest from new data. With the same key the
            // progress stays and only the processor is created again.
            if (row.param1 != portrait.questInfo.key) Begin(portrait, row.param1);
            else portrait.questInfo.CreateProcessor(Server);
        }
    }

    znPortraitInfoParam Create(znE_PORTRAIT_TYPE type, znDataInfoPortraitFrame row)
    {
        var portrait = new znPortraitInfoParam
        {
            key = row._key, type = type, conditionType = row.conditionType, isOn = row.conditionType == znE_PORTRAIT_CONDITION_TYPE.None,
        };
        if (row.conditionType == znE_PORTRAIT_CONDITION_TYPE.Quest) Begin(portrait, row.param1);
        return portrait;
    }

    void Begin(znPortraitInfoParam portrait, int quest)
    {
        if (Need<znDataInfoPortraitQuest>(quest) is { } row) portrait.questInfo.NewData(znE_QUEST_GROUP_TYPE.Portrait, row, Server);
    }
}
