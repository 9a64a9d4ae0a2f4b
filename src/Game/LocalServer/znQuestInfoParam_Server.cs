namespace Wardens.Game;

/// <summary>The progress of a quest on the side of the local server, which counts it.</summary>
public sealed class znQuestInfoParam_Server : znQuestInfoParam
{
    znDataInfoQuest? _data;

    /// <summary>What the quest counts; 0 until it is first reported.</summary>
    public int typeCode => _data?.typeCode ?? 0;

    /// <summary>Begins a quest.</summary>
    public void NewData(znE_QUEST_GROUP_TYPE type, znDataInfoQuest row, znLocalServer server)
    {
        Clear();
        (groupType, key, next, _destValue) = (type, row._key, row.next, row.param1);
        if (row is znDataInfoRepeatQuest repeat) _destValue = znGameUtil.IntRandom(repeat.param1, repeat.paramMax);
        CreateProcessor(server);
    }

    /// <summary>Starts to count, and brings the progress up to date where the documents show it. Without a row nothing is counted.</summary>
    public void CreateProcessor(znLocalServer server)
    {
        _data = znGameUtil.GetQuestData(this);
        if (_data is null) return;
        // Runes are collected as a set of bits, which no number completes.
        if (_data.type == znE_QUEST_TYPE.Collect) _destValue = 1UL << 63;
        else if (_data is not znDataInfoRepeatQuest) _destValue = _data.param1;
        value = QuestRule.For(_data).Start(new(server, _data, this)) ?? value;
    }

    /// <summary>Takes a report of what the quest counts.</summary>
    public void SetValue(znLocalServer server, double amount)
    {
        if (_data is not null) value = QuestRule.For(_data).Count(new(server, _data, this), amount) ?? value;
    }

    /// <summary>Begins to count anew.</summary>
    public void ResetValue(znLocalServer server)
    {
        (value, level, isGetReward) = (0, 1, false);
        CreateProcessor(server);
    }

    /// <summary>Forgets the progress and the rest of the chain; key and target stay.</summary>
    public void Clear() => (value, level, next, isGetReward) = (0, 1, 0, false);

    public void SetEnd() => isGetReward = true;

    public void TutoDone(bool isDone) => tutorialDone = isDone;
}
