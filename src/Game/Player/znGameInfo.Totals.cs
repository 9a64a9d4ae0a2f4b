namespace Wardens.Game;

public sealed partial class znGameInfo
{
    /// <summary>The combat power of all characters, owned or not.</summary>
    public float GetTotalCombat() => GetTotalCombatMain() + leaderInfolist.Concat(memberInfolist).Sum(info => info.GetCombat(0));

    public float GetTotalCombatMain() => pcInfo.GetCombat(0);

    /// <summary>The sum of what relations, portraits and costumes give beside stats.</summary>
    public float GetCollectionBuffValue(znE_COLLECT_BUFF_TYPE type)
    {
        var relations = from info in relation
                        let buffs = Find<znDataInfoRelation>(info.key)?.collectBuff
                        where buffs is not null
                        from level in info.param.activeLevelList
                        where level >= 0 && level < buffs.Count
                        select buffs[level].Buff;
        var portraits = portraitGroups.SelectMany(group => group.infoList).Where(info => info.param.isOn).Select(info => info.data?.buffkey ?? 0);
        var costumes = costumeList.Where(info => info.isGet).Select(info => Find<znDataInfoCharacterCostume>(info.key)?.buff ?? 0);
        return relations.Concat(portraits).Concat(costumes).Where(key => key != 0)
            .Sum(key => Find<znDataInfoAddBuff>(key) is { } buff && buff.buffType == type ? buff.buffValue : 0);
    }

    /// <summary>Appends everything of a kind that the player owns and has not taken the collection reward for.</summary>
    public void GetCollectRewardAll(znCollectType type, List<int> result) =>
        result.AddRange(Owned(type).Where(key => !collectedList.IsCollectReward(type, key)));

    /// <summary>Whether the player has the warden, gear or skill that a reward gives.</summary>
    public bool IsOwned(znRewardInfoParam reward) => Cells.TryEnum<znCollectType>($"{reward.pType}", out var type) && Owned(type).Contains(reward.pValue);

    IEnumerable<int> Owned(znCollectType type) => type switch
    {
        znCollectType.Leader => leaderInfolist.Where(info => info.isActive).Select(info => info.key),
        znCollectType.Item => itemInfoList.Where(info => info.level > 0).Select(info => info.key),
        znCollectType.SpecialWeapon => specialWeaponInfoList.Where(info => info.isActive).Select(info => info.key),
        znCollectType.Skill => skillInfoList.Where(info => info.level > 0).Select(info => info.key),
        _ => [],
    };

    /// <summary>Counts anew what has been gathered towards the next level of the artifacts.</summary>
    public void CalcArtiactExp() => znGameUtil.GetArtifactExp(artifactInfo, out artifactTotalExp, out artifactCurrentExp);

    public znRelationInfo? GetRelationInfo(int key) => relation.Find(info => info.key == key);

    public znPortraitGroupInfo? GetPortraitGroupInfo(znE_PORTRAIT_TYPE type) => portraitGroups.Find(group => group.type == type);

    /// <summary>The region of the map where the next stage lies.</summary>
    public znDataInfoWorldMapRegion? GetCurrentWorldMapRegionData(out int difficult) => GetRegion(GetStageClearStep() + 1, out difficult);

    /// <summary>The region of the map where the last stage was won.</summary>
    public znDataInfoWorldMapRegion? GetClearIndexWorldMapRegionData(out int difficult) => GetRegion(GetStageClearStep(), out difficult);

    static znDataInfoWorldMapRegion? GetRegion(int step, out int difficult)
    {
        foreach (var region in All<znDataInfoWorldMapRegion>())
            foreach (var stage in region.stageDic.Values)
                if (stage.startIndex <= step && step <= stage.endIndex)
                {
                    difficult = stage.difficult;
                    return region;
                }
        difficult = 1;
        return null;
    }
}
