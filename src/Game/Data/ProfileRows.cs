namespace Wardens.Game;

public enum znE_PORTRAIT_TYPE { Portrait, Frame, Count }

/// <summary>What unlocks a portrait.</summary>
public enum znE_PORTRAIT_CONDITION_TYPE { None, Quest, BastionMaster, Count }

/// <summary>A portrait for the player's profile, or a frame around it.</summary>
public sealed class znDataInfoPortraitFrame(RowReader r) : znDataInfoBase(r)
{
    public znE_PORTRAIT_TYPE type { get; } = r.Enum<znE_PORTRAIT_TYPE>("Type", "Portrait Type 확인 필요! key : {0}");
    public znE_PORTRAIT_CONDITION_TYPE conditionType { get; } =
        r.Enum<znE_PORTRAIT_CONDITION_TYPE>("ConditionType", "Portrait Condition Type 확인 필요! key : {0}");
    public string atlas { get; } = r.Text("Atlas");
    public string icon { get; } = r.Picture("Icon");

    /// <summary>The quest that unlocks it.</summary>
    public int param1 { get; } = r.Key("Param1", znDataInfoType.PortraitQuest);
    public int buffkey { get; } = r.Key("Buff", znDataInfoType.AddBuff);
}

/// <summary>Wardens who know one another. Together they strengthen the watch.</summary>
public sealed class znDataInfoRelation(RowReader r) : znDataInfoBase(r)
{
    public string icon { get; } = r.Picture("Icon");
    public List<int> leaderKeyList { get; } = r.Keys("LeaderKey{0}", znDataInfoType.Character, 6);

    /// <summary>The buffs with the levels at which they begin.</summary>
    public List<(int Buff, int Level)> collectBuff { get; } = LoadCollectBuff(r);

    static List<(int, int)> LoadCollectBuff(RowReader r)
    {
        var buffs = new List<(int, int)>();
        for (var n = 1; r.Has("CollectBuff{0}", n) || r.Has("ConditionLevel{0}", n); n++)
        {
            if (!r.Has("CollectBuff{0}", n) || !r.Has("ConditionLevel{0}", n)) r.Warn("Relation테이블 버프, 컨디션레벨 확인 필요! key {0}");
            buffs.Add((r.Key("CollectBuff{0}", znDataInfoType.AddBuff, n, nameof(collectBuff)), r.Int("ConditionLevel{0}", n, nameof(collectBuff))));
        }
        return buffs;
    }
}

/// <summary>A community page on the web, for one language.</summary>
public sealed class znDataInfoSettingCommunity(RowReader r) : znDataInfoBase(r)
{
    public znE_LANGUAGE_TYPE languageType { get; } = r.Enum<znE_LANGUAGE_TYPE>("LanguageType", "SettingCommunity LanguageType 비정상! 키 {0}");
    public string communityName { get; } = r.Text("CommunityName");
    public string url { get; } = r.Text("URL");
}
