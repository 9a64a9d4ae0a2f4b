namespace Wardens.Game;

/// <summary>The portraits and frames for the player's profile, unlocked or not.</summary>
public sealed class znDB_Portrait : znDB_GameBase
{
    public znPortraitInfoWrapper portraitInfo = new();

    public override void FirstLogin() => LoadPostProcess();

    public override void LoadPostProcess()
    {
        var isChanged = Reconcile(znE_PORTRAIT_TYPE.Portrait, znDataInfoType.Portrait) | Reconcile(znE_PORTRAIT_TYPE.Frame, znDataInfoType.PortraitFrame);
        if (isChanged) SaveData1s(nameof(portraitInfo));
    }

    public znPortraitInfoParam? GetPortraitInfo(znE_PORTRAIT_TYPE type, int key) => portraitInfo.GetParam(type, key);

    /// <summary>Unlocks what belongs to the masters of the bastions, or locks it. True when anything changed.</summary>
    public bool OnBastionMasterAppoint(bool isMaster)
    {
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
        var group = portraitInfo.infoList.Find(group => group.type == portrait.type)!;
        SaveData1s(nameof(portraitInfo), nameof(portraitInfo.infoList), group, nameof(group.list), portrait);
    }

    bool Reconcile(znE_PORTRAIT_TYPE type, znDataInfoType kind)
    {
        var group = portraitInfo.infoList.Find(group => group.type == type);
        if (group is null) portraitInfo.infoList.Add(group = new() { type = type });
        var isChanged = Reconcile(group.list, portrait => portrait.key, All<znDataInfoPortraitFrame>(kind), row => row._key, row => Create(type, row), dropOrphans: true);
        foreach (var portrait in group.list)
            if (portrait.conditionType == znE_PORTRAIT_CONDITION_TYPE.Quest) portrait.questInfo.CreateProcessor(Server);
        return isChanged;
    }

    znPortraitInfoParam Create(znE_PORTRAIT_TYPE type, znDataInfoPortraitFrame row)
    {
        var portrait = new znPortraitInfoParam
        {
            key = row._key, type = type, conditionType = row.conditionType, isOn = row.conditionType == znE_PORTRAIT_CONDITION_TYPE.None,
        };
        if (row.conditionType == znE_PORTRAIT_CONDITION_TYPE.Quest && Need<znDataInfoPortraitQuest>(row.param1) is { } quest)
            portrait.questInfo.NewData(znE_QUEST_GROUP_TYPE.Portrait, quest, Server);
        return portrait;
    }
}
