namespace Wardens.Game;

/// <summary>A quest as screens show it, with a progress record of its own.</summary>
public sealed class znQuestItemData(znDataInfoQuest data)
{
    public znDataInfoQuest data { get; } = data;
    public znQuestInfoParam param { get; } = new();

    public int key => data._key;
    public double value => param.pValue;
    public double destValue => param.destValue;

    /// <summary>The progress as a part of the target; it can pass 1.</summary>
    public float rate => destValue > 0 ? (float)(value / destValue) : 0;

    /// <summary>None when the quest stands in no table.</summary>
    public static znQuestItemData? Create(znQuestInfoParam record)
    {
        if (znGameUtil.GetQuestData(record) is not { } row) return null;
        var made = new znQuestItemData(row);
        made.UpdateData(record);
        return made;
    }

    public void UpdateData(znQuestInfoParam record)
    {
        param.Copy(record);
        // A tier that cannot be reached is not shown: the one before it stays, done for good.
        if (param is { groupType: znE_QUEST_GROUP_TYPE.Achieve, level: > 1 } && !IsComplete() && destValue > znGameUtil.GetQuestEnd(data))
        {
            (param.level, param.isGetReward) = (param.level - 1, true);
            param.value = destValue;
        }
    }

    public bool IsComplete() => param.IsComplete();

    public bool IsComplete(double point) => param.IsComplete(point);

    /// <summary>True when a quest that collects runes has counted one of the grade that an event asks for. Its progress has a bit for each grade.</summary>
    public bool IsComplete(znDataInfoEventParam asked) => data.subType == "Rune" && int.TryParse(asked.param1, out var key)
        && Need<znDataInfoItem>(key) is { } rune && ((long)value & znGameUtil.GetRuneBitValue(rune.grade)) != 0;

    public bool IsGetReward() => param.isGetReward;
}

/// <summary>The quests of one list as screens show them.</summary>
public sealed class znQuestGroupData
{
    public znE_QUEST_GROUP_TYPE type { get; private set; }
    public List<znQuestItemData> infoList { get; } = [];

    /// <summary>Takes the type of a list and appends its quests.</summary>
    public void SetData(znQuestGroupInfoParam group)
    {
        type = group.type;
        infoList.AddRange(group.infoList.Select(znQuestItemData.Create).OfType<znQuestItemData>());
    }

    public znQuestItemData? GetData(int key)
    {
        var found = infoList.Find(info => info.key == key);
        if (found is null) Log.Warning($"There is no quest {type} {key}");
        return found;
    }
}

/// <summary>The quest that leads the player through the game; after the last one, one that repeats.</summary>
public sealed class znGuideQuestData
{
    public znQuestItemData? info { get; private set; }

    /// <summary>The tutorial of the current quest has been played.</summary>
    public bool tutorialDone { get; private set; }

    public znDataInfoQuest? data => info?.data;
    public int key => info?.key ?? 0;

    public void SetData(znQuestInfoParam record)
    {
        if (info?.key == record.key) info.UpdateData(record);
        else info = znQuestItemData.Create(record);
    }

    public void SetTutorialDone(bool isDone) => tutorialDone = isDone;

    public string GetTitle() => info switch
    {
        null => "",
        { param.groupType: znE_QUEST_GROUP_TYPE.Guide } => $"[{info.data.index}] {info.data.GetName()}",
        _ => info.data.GetName(),
    };

    /// <summary>What to do, and how much of it is done.</summary>
    public string GetDesc() => info is null ? "" :
        $"{znGameText.GetText(info.data.moveTooltip)} {znGameText.GetNumberLong(info.value)}/{znGameText.GetNumberLong(info.destValue)}";

    public bool IsComplete() => info?.IsComplete() == true;

    /// <summary>The quest is done and its reward waits.</summary>
    public bool AvailableReward() => IsComplete() && !info!.IsGetReward();

    /// <summary>The quest is done and the next one begins with a tutorial.</summary>
    public bool IsNextTutorial() => IsComplete() && Next() is { tutorial.Length: > 0 };

    /// <summary>The last quest of the chain has paid its reward.</summary>
    public bool IsCompleteTutorial() => info?.IsGetReward() == true && Next() is null;

    znDataInfoQuest? Next() =>
        data is { next: > 0 } ? Find<znDataInfoQuest>(data.next, znDataInfoType.GuideQuest) : null;
}
