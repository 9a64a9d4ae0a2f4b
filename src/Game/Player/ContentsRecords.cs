namespace Wardens.Game;

/// <summary>The progress in several dungeons or side quests that belong together.</summary>
public abstract class ContentsProgress
{
    public List<znContentsInfoParam> contentsList = [];

    public znContentsInfoParam? GetContentsInfo(int key) => contentsList.Find(info => info.key == key);

    public znContentsClearInfoParam? GetClearInfo(int key, int index) => GetContentsInfo(key)?.clearList.Find(clear => clear.index == index);

    /// <summary>Makes the entry of a missing key, and adds the cleared step when one is given. False when nothing was added.</summary>
    public bool AddClearInfo(int key, znContentsClearInfoParam? clear = null)
    {
        var info = GetContentsInfo(key);
        var isNew = info is null;
        if (info is null) contentsList.Add(info = new znContentsInfoParam { key = key });
        if (clear is not null) info.clearList.Add(clear);
        return isNew || clear is not null;
    }
}

/// <summary>The progress in a group of dungeons.</summary>
public sealed class znContentsGroupInfoParam : ContentsProgress
{
    public znE_CONTENTS_TYPE type;

    /// <summary>Entries left today that are paid by watching an advertisement.</summary>
    public int adCount;

    /// <summary>Additional entries of this kind per day, on top of those in the row.</summary>
    public int adAddCount;
}

/// <summary>The progress in a group of side quests.</summary>
public sealed class znSubQuestGroupInfoParam : ContentsProgress
{
    public znE_SUBQUEST_GROUP_TYPE type;

    /// <summary>How often the group has come back: 0 in its first year.</summary>
    public int returns;
    public int adCount;

    /// <summary>The final rewards that were taken.</summary>
    public List<int> firstRewardList = [];
}

/// <summary>The progress in one dungeon or side quest.</summary>
public sealed class znContentsInfoParam
{
    public int key;

    /// <summary>In the order in which the steps were first cleared.</summary>
    public List<znContentsClearInfoParam> clearList = [];

    public bool isDialogueDone;

    /// <summary>The first cleared step that does not open the next one.</summary>
    public znContentsClearInfoParam? GetLastContentsInfo() => clearList.Find(clear => !clear.IsNextOpen);
}

/// <summary>A cleared step: its best grade, and the value reached the last time.</summary>
public sealed class znContentsClearInfoParam
{
    public int index, grade, count;

    public bool IsNextOpen => grade > 3;
}

/// <summary>The player's season of the trial.</summary>
public sealed class znTrialInfoParam
{
    /// <summary>The season, and how many steps were cleared in it.</summary>
    public int key, step;
    public long startTick, endTick;

    /// <summary>The player's points and tickets of this season, kept while another one runs.</summary>
    public double points, stamina;

    public bool isShopReset { get; private set; }

    public void SetShopReset(bool value) => isShopReset = value;

    public bool IsValid()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        return startTick <= now && now < endTick;
    }

    /// <summary>The step to play next. With isCheck, it stays at the last step of the stage once all are cleared.</summary>
    public int GetCurrStep(bool isCheck)
    {
        if (!isCheck) return step + 1;
        var stage = Find<znDataInfoStage>(Need<znDataInfoTrial>(key)?.stageKey ?? 0);
        return stage?.GetSector(step + 1) is null ? step : step + 1;
    }
}

/// <summary>The story of one character.</summary>
public sealed class znStoryGroupInfoParam
{
    public int characterKey;
    public List<znStoryInfoParam> storyList = [];
}

/// <summary>A stage of a story.</summary>
public sealed class znStoryInfoParam
{
    public int index;
    public bool isClear;

    /// <summary>How often it was played.</summary>
    public float count;

    public bool isExchage(float threshold) => count >= threshold;
}
