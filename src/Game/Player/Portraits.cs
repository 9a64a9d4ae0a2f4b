namespace Wardens.Game;

/// <summary>A portrait or frame as screens show it.</summary>
public sealed class znPortraitInfo
{
    public znDataInfoPortraitFrame? data { get; private set; }
    public znPortraitInfoParam param { get; private set; } = new();

    /// <summary>The quest that unlocks it, where one does.</summary>
    public znQuestItemData? questInfo { get; private set; }

    public int key => param.key;

    public void SetData(znPortraitInfoParam record)
    {
        param = record;
        data = Need<znDataInfoPortraitFrame>(record.key,
            record.type == znE_PORTRAIT_TYPE.Portrait ? znDataInfoType.Portrait : znDataInfoType.PortraitFrame);
        questInfo = record.conditionType == znE_PORTRAIT_CONDITION_TYPE.Quest ? znQuestItemData.Create(record.questInfo) : null;
    }

    public void UpdateData(znPortraitInfoParam record)
    {
        param.Copy(record);
        questInfo?.UpdateData(record.questInfo);
    }
}

/// <summary>The portraits, or the frames.</summary>
public sealed class znPortraitGroupInfo
{
    public znE_PORTRAIT_TYPE type { get; private set; }
    public List<znPortraitInfo> infoList { get; } = [];

    /// <summary>The portrait or frame that the player shows. Until he chooses, that is the first portrait and no frame.</summary>
    public znPortraitInfo? worn => type == znE_PORTRAIT_TYPE.Frame ? GetInfo(Player.portraitFrameId) : GetInfo(Player.portraitId) ?? infoList.FirstOrDefault();

    /// <summary>Takes the type of a group and appends what is in it.</summary>
    public void SetData(znPortraitInfoGroup group)
    {
        type = group.type;
        foreach (var record in group.list)
        {
            var info = new znPortraitInfo();
            info.SetData(record);
            infoList.Add(info);
        }
    }

    public znPortraitInfo? GetInfo(int key) => infoList.Find(info => info.key == key);
}
