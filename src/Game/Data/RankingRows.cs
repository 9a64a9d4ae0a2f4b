namespace Wardens.Game;

public enum znRankingType
{
    None, High_Stage, Main_Power, Leader_Power, Contents_Gold, Contents_Exp, Contents_Item, Contents_Rune, Contents_LavaGolem,
    Contents_Skill, UIListCount, Server_Ranking, Ranking_Damage, Ranking_BastionMaster, Ranking_BastionMaster_1, Ranking_BastionMaster_2,
    Ranking_BastionMaster_3, Ranking_BastionMaster_4, Ranking_BastionMaster_5, Ranking_BastionMaster_6, Ranking_BastionMaster_7,
    Ranking_BastionMaster_8, Ranking_BastionMaster_9, Ranking_BastionMaster_10, xxxxCount
}

/// <summary>The kind of a ranking with its entry limits.</summary>
public sealed class znDataInfoRankingGroup(RowReader r) : znContentsLimitData(r)
{
    public znRankingType type { get; } = r.Enum<znRankingType>("Type", "{2} {0} 의  Type({1}) 비정상!");
    public znDataInfoRanking? data { get; private set; }

    /// <summary>The key of the ranking for the masters of the bastions, or 0.</summary>
    public static int GetBastionMasterRankingDataKey()
    {
        if (All<znDataInfoRankingGroup>().FirstOrDefault(row => row.type == znRankingType.Ranking_BastionMaster)?.data is { } ranking)
            return ranking._key;
        Log.Error("성주 결정전 타입을 잘못넣음");
        return 0;
    }

    public void AddRanking(znDataInfoRanking ranking)
    {
        if (data is null) data = ranking;
        else Fail("{2} {0} RankingData 이미 있음!");
    }
}

/// <summary>A ranking with its seasons.</summary>
public sealed class znDataInfoRanking(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.RankingGroup);
    public int index { get; } = r.Int("Index");
    public int stage { get; } = r.Key("Stage", znDataInfoType.Stage);
    public string subTitle { get; } = r.TextKey("SubTitle");
    public string desc { get; } = r.TextKey("Desc");
    public string bg { get; } = r.Picture("UIBG");

    public znDataInfoRankingGroup group { get; private set; } = null!;
    public List<znDataInfoRankingSeason> seasonList { get; } = [];

    public znRankingType type => group.type;

    /// <summary>Adds a season, unless there is one with the same index.</summary>
    public bool AddSeason(znDataInfoRankingSeason season)
    {
        if (GetSeason(season.index) is not null) return false;
        seasonList.Add(season);
        return true;
    }

    public znDataInfoRankingSeason? GetSeason(int index) => seasonList.Find(season => season.index == index);

    /// <summary>What a contest's season of this number, counted from 1, is like: the rows come round again and again.</summary>
    public znDataInfoRankingSeason? SeasonOf(int number) => seasonList.Count == 0 ? null : seasonList[(Math.Max(number, 1) - 1) % seasonList.Count];

    public override bool DoAfterLoad() =>
        Join<znDataInfoRankingGroup>(groupKey, found => (group = found).AddRanking(this), "{2} {0} GroupKey 비정상!");
}

/// <summary>A season of a ranking with its weather: the first skill of a character.</summary>
public sealed class znDataInfoRankingSeason(RowReader r) : znDataInfoBase(r)
{
    public int rankingKey { get; } = r.Key("RankingKey", znDataInfoType.Ranking);
    public int index { get; } = r.Int("Index");
    public int weatherKey { get; } = r.Key("WeatherKey", znDataInfoType.Character);

    /// <summary>How much more a line deals to the general in this weather than on a clear night.</summary>
    public float damageGain { get; } = r.Float("DamageGain");

    public string GetWeatherDesc() => Weather()?.GetDesc() ?? "";

    public string GetWeatherFirstSkillIcon() => Weather()?.icon ?? "";

    public override bool DoAfterLoad()
    {
        if (Need<znDataInfoRanking>(rankingKey) is not { } ranking) return Fail("{2} {0} RankingKey 비정상!");
        return ranking.AddSeason(this) || Fail("{2} {0} season index 비정상!");
    }

    znDataInfoSkill? Weather()
    {
        if (Need<znDataInfoCharacter>(weatherKey) is not { } character) Fail("캐릭터에 특성관련 캐릭터 키가 없음 : {1}", weatherKey);
        else if (character.skillKeyList is [var skill, ..]) return Need<znDataInfoSkill>(skill);
        else Fail("캐릭터에 스킬이 없음 : {1}", weatherKey);
        return null;
    }
}

/// <summary>How many levels the monsters of a bastion gain with each step of its master.</summary>
public sealed class znDataInfoBastionMasterLevelGap(RowReader r) : znDataInfoBase(r)
{
    public int minStep { get; } = r.Int("MinStep");

    /// <summary>The last step of the range; in the table -1 leaves it open.</summary>
    public int maxStep { get; } = r.Int("MaxStep") switch { -1 => int.MaxValue, var step => step };
    public int addLevel { get; } = r.Int("AddLevel");

    /// <summary>The levels that the steps from 0 up to this one add together.</summary>
    public static int GetSectorAddLevel(int step)
    {
        var level = 0;
        for (var i = 0; i <= step && level < int.MaxValue; i++)
        {
            if (All<znDataInfoBastionMasterLevelGap>().FirstOrDefault(row => row.minStep <= i && i <= row.maxStep) is not { } range)
            {
                Log.Error($"데이터에 해당 범위가 없음 : {i}");
                continue;
            }
            var sum = unchecked(level + range.addLevel);
            level = sum >= -1 ? sum : int.MaxValue;
        }
        Log.Info($"적용된 AddLevel : {level}");
        return level;
    }
}
