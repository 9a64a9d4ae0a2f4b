namespace Wardens.Game;

/// <summary>The windows in which events show themselves.</summary>
public enum znE_EVENT_UI_TYPE { UIType1 = 1, UIType2, UIType3, UIType4, UIType5, UIType6, UIType7, UIType8, UIType9, UIType10 }

/// <summary>How an event runs: once between two dates, always with a reset, or between two dates with a daily reset.</summary>
public enum znE_EVENT_PROCESS_TYPE { Normal, Repeat, Daily }

/// <summary>An event with its time, quests and rewards.</summary>
public sealed class znDataInfoEvent : znDataInfoBase
{
    public znDataInfoEvent(RowReader r) : base(r)
    {
        type = r.Enum<znE_EVENT_UI_TYPE>("Type", $"Event Type {Bad} {{1}}", 0, nameof(type));
        process = r.Enum<znE_EVENT_PROCESS_TYPE>("Process", $"Event Process {Bad} {{1}}", 0, nameof(process));
        title = r.TextKey("Title", nameof(title));

        // UIType5 has several days of quests, all others have one quest.
        questKey = r.Key("QuestKey", type == znE_EVENT_UI_TYPE.UIType5 ? znDataInfoType.EventQuestParam : znDataInfoType.EventQuest, 0, nameof(questKey));
        if (type == znE_EVENT_UI_TYPE.UIType5 && questKey == 0) r.WarnContentCheck("nobody sees an event of several days without its QuestKey");
        after = r.Key("After", znDataInfoType.Event, 0, nameof(after));
        image = r.Picture("Image", nameof(image));
        desc = r.TextKey("Desc", nameof(desc));
        isOpen = r.Bool("Open", nameof(isOpen));
        itemName = r.TextKey("ItemName", nameof(itemName));
        eventTimeRewardKey = r.Key("EventTimeRewardKey", znDataInfoType.EventTimeReward, 0, nameof(eventTimeRewardKey));
        finalRewardItemName = r.TextKey("FinalRewardItemName", nameof(finalRewardItemName));
        shopPackageType = r.EnumOr("ShopType", znShopPackageType.Count, null, 0, nameof(shopPackageType));
        resetGoodsType = r.EnumOr("ResetGoodsType", znE_GOODS_TYPE.Count, null, 0, nameof(resetGoodsType));

        if (process == znE_EVENT_PROCESS_TYPE.Repeat)
        {
            resetType = r.Enum<znE_TIMER_TYPE>("StartTime", $"{{2}} key {{0}} Event Start {Bad} 0", 0, nameof(resetType));
            return;
        }
        if (process == znE_EVENT_PROCESS_TYPE.Daily) resetType = znE_TIMER_TYPE.Daily;
        _term = new(r, r.Start("StartTime", nameof(startTime)), r.End("EndTime", nameof(endTime)));
    }

    const string Bad = "비정상";

    /// <summary>Null for events that never end.</summary>
    readonly Term? _term;

    public znE_EVENT_UI_TYPE type { get; }
    public znE_EVENT_PROCESS_TYPE process { get; }
    public string title { get; }

    /// <summary>The quest whose progress the event follows; it may give a last reward.</summary>
    public int questKey { get; }

    /// <summary>Another event of several days, which a player must have had before this one begins for him; 0 for none.</summary>
    public int after { get; }
    public string image { get; }
    public string desc { get; }
    public bool isOpen { get; }
    public string itemName { get; }
    public int eventTimeRewardKey { get; }
    public string finalRewardItemName { get; }
    public znShopPackageType shopPackageType { get; }

    /// <summary>The goods that the player loses when the event ends; Count for none.</summary>
    public znE_GOODS_TYPE resetGoodsType { get; }
    public znE_TIMER_TYPE resetType { get; } = znE_TIMER_TYPE.None;
    public DateTime startTime => _term?.Start ?? DateTime.MinValue;
    public DateTime endTime => _term?.End ?? DateTime.MaxValue;
    public int returns => _term?.Returns ?? 0;

    public List<znDataInfoEventReward> rewardList { get; } = [];

    public void AddEventReward(znDataInfoEventReward reward) => rewardList.Add(reward);

    public bool IsValid() => IsNow(startTime, endTime);

    public bool isOn => isOpen && IsValid();

    /// <summary>The last reward of the event, drawn anew by each call.</summary>
    public znDataInfoReward? GetReward() =>
        Need<znDataInfoEventQuest>(questKey) is { rewardGroupKey: >= 0 } quest ? Need<znDataInfoRewardGroup>(quest.rewardGroupKey)?.GetReward() : null;
}

/// <summary>A reward of an event, reached at a value.</summary>
public sealed class znDataInfoEventReward(RowReader r) : znDataInfoBase(r)
{
    public int eventKey { get; } = r.Key("EventKey", znDataInfoType.Event);
    public int value { get; } = r.Int("Value");
    public int reward { get; } = r.Key("Reward", znDataInfoType.RewardGroup);
    public string image { get; } = r.Picture("Image");
    public string desc { get; } = r.TextKey("Desc");

    /// <summary>The character who comes to the feast and brings the reward; 0 for none.</summary>
    public int guest { get; } = r.Key("Guest", znDataInfoType.Character);

    public List<znDataInfoEventParam> paramList { get; } = [];

    public void AddEventParam(znDataInfoEventParam param) => paramList.Add(param);

    /// <summary>One roll of the reward's group.</summary>
    public List<znDataInfoReward> GetReward() => znDataInfoRewardGroup.Roll(reward);

    public znDataInfoReward? GetRewardFirst() => Need<znDataInfoRewardGroup>(reward)?.GetReward();

    public string GetDesc() => znGameText.GetText(desc);

    public override bool DoAfterLoad() => Join<znDataInfoEvent>(eventKey, found => found.AddEventReward(this),
        "{2} key {0} EventKey key 비정상!", znErrorLog.ERROR_LOAD_DATA);
}

/// <summary>Something to collect for a reward of an event.</summary>
public sealed class znDataInfoEventParam(RowReader r) : znDataInfoBase(r)
{
    public int eventRewardKey { get; } = r.Key("EventRewardKey", znDataInfoType.EventReward);
    public string param1 { get; } = r.Text("Param1");
    public string image { get; } = r.Picture("Image");

    public override bool DoAfterLoad() => Join<znDataInfoEventReward>(eventRewardKey, reward => reward.AddEventParam(this),
        "{2} key {0} znDataInfoEventReward key 비정상!", znErrorLog.ERROR_LOAD_DATA);
}

/// <summary>A banner of the lobby that leads to an event.</summary>
public sealed class znDataInfoEventBanner(RowReader r) : znDataInfoBase(r)
{
    public string bannerImage { get; } = r.Picture("BannerImage");
    public bool isOpen { get; } = r.Bool("Open");

    readonly Term _term = new(r, r.Start("StartTime"), r.End("EndTime"));

    public DateTime startTime => _term.Start;
    public DateTime endTime => _term.End;
    public string titleFontColor { get; } = r.Text("TitleFontColor");
    public string titleFontRoundColor { get; } = r.Text("TitleFontRoundColor");

    /// <summary>Where the banner leads.</summary>
    public string shortCut { get; } = r.Text("ShortCut");
    public string param1 { get; } = r.Text("Param1");
    public string param2 { get; } = r.Text("Param2");

    /// <summary>The name stays the key: the banner looks its text up itself.</summary>
    public override void Load_Trans() => _name = _name_key;
}

/// <summary>The days of an event: the groups of quests that open one after another.</summary>
public sealed class znDataInfoEventQuestParam(RowReader r) : znDataInfoBase(r)
{
    public string param1 { get; } = r.KeyText("Param1", znDataInfoType.EventQuestGroup);
    public List<znDataInfoEventQuestGroup> dataList { get; } = [];

    public override bool DoAfterLoad()
    {
        if (param1.Length == 0) return true;
        var keys = new List<int>();
        if (!Cells.IntList(param1, keys))
            return Fail("znDataInfoEventQuestParam - znDataInfoEventQuestGroup Parsing Fail", null, znErrorLog.ERROR_LOAD_DATA);
        return keys.TrueForAll(key => Join<znDataInfoEventQuestGroup>(key, dataList.Add,
            "znDataInfoEventQuestParam - znDataInfoEventQuestGroup Not Found  key : {0} - {1}", znErrorLog.ERROR_LOAD_DATA));
    }
}

/// <summary>What an event adds to the time reward.</summary>
public sealed class znDataInfoEventTimeReward(RowReader r) : znDataInfoBase(r)
{
    public int reward { get; } = r.Key("Reward", znDataInfoType.RewardGroup);
}

/// <summary>A card of a lottery event, or a step of a timing event.</summary>
public sealed class znDataInfoEventRewardGroup(RowReader r) : znDataInfoBase(r)
{
    public int eventKey { get; } = r.Key("EventKey", znDataInfoType.Event);
    public int reward { get; } = r.Key("Reward", znDataInfoType.RewardGroup);
    public string desc { get; } = r.TextKey("Desc");

    /// <summary>Appends the rows of an event.</summary>
    public static void GetRewardList(int _eventKey, List<znDataInfoEventRewardGroup> results) =>
        results.AddRange(All<znDataInfoEventRewardGroup>().Where(row => row.eventKey == _eventKey));

    /// <summary>One roll of the reward's group.</summary>
    public List<znDataInfoReward> GetReward() => znDataInfoRewardGroup.Roll(reward);

    /// <summary>All that the group can give.</summary>
    public List<znDataInfoReward> GetAllReward()
    {
        var rewards = new List<znDataInfoReward>();
        Need<znDataInfoRewardGroup>(reward)?.GetAllRewards(rewards);
        return rewards;
    }

    public znDataInfoReward? GetRewardFirst() => Need<znDataInfoRewardGroup>(reward)?.GetReward();

    public string GetDesc() => znGameText.GetText(desc);
}
