namespace Wardens.Game;

/// <summary>The lists in which quests stand.</summary>
public enum znE_QUEST_GROUP_TYPE
{
    Daily, Week, Achieve, Pass_Daily, Pass_Weekly, Pass_Achieve, Guide, Portrait, Repeat, Event, CommonPass, Trial, Count
}

/// <summary>The progress of a quest.</summary>
public class znQuestInfoParam
{
    public znE_QUEST_GROUP_TYPE groupType;

    /// <summary>Of a guide quest: its tutorial has been played.</summary>
    public bool tutorialDone;

    public int key;

    /// <summary>How many times over the target must be reached.</summary>
    public int level;

    public int next;
    public double value;
    public bool isGetReward;
    public double _destValue;

    public double pValue { get => value; set => this.value = value; }
    public double pDestValue { get => _destValue; set => _destValue = value; }

    /// <summary>The target at the present level.</summary>
    public double destValue => _destValue * level;

    /// <summary>Copies all but the tutorial.</summary>
    public void Copy(znQuestInfoParam other)
    {
        (groupType, key, value, level) = (other.groupType, other.key, other.value, other.level);
        (next, isGetReward, _destValue) = (other.next, other.isGetReward, other._destValue);
    }

    public bool IsComplete() => value >= destValue;

    public bool IsComplete(double point) => point <= value;

    /// <summary>True when the chain of guide quests is over.</summary>
    public bool IsGuideEnd() => next == 0 && isGetReward;
}

/// <summary>The quests of one list.</summary>
public sealed class znQuestGroupInfoParam : InfoList<znQuestInfoParam_Server>
{
    public znE_QUEST_GROUP_TYPE type;
}

/// <summary>The portraits and frames, by kind.</summary>
public sealed class znPortraitInfoWrapper : InfoList<znPortraitInfoGroup>
{
    public znPortraitInfoParam? GetParam(znE_PORTRAIT_TYPE type, int key) =>
        infoList.Find(group => group.type == type)?.list.Find(record => record.key == key);
}

/// <summary>The portraits or the frames.</summary>
public sealed class znPortraitInfoGroup
{
    public znE_PORTRAIT_TYPE type;
    public List<znPortraitInfoParam> list = [];
}

/// <summary>A portrait or frame, unlocked or not.</summary>
public sealed class znPortraitInfoParam
{
    public int key;
    public znE_PORTRAIT_TYPE type;
    public znE_PORTRAIT_CONDITION_TYPE conditionType;
    public bool isOn;

    /// <summary>The quest that unlocks it, where one does.</summary>
    public znQuestInfoParam_Server questInfo = new();

    /// <summary>Copies all; the quest is shared.</summary>
    public void Copy(znPortraitInfoParam other) =>
        (key, type, conditionType, isOn, questInfo) = (other.key, other.type, other.conditionType, other.isOn, other.questInfo);
}
