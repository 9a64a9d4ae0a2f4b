namespace Wardens.Game;

public sealed partial class znGameInfo
{
    /// <summary>The captain, a warden or a follower. In the first battle also any other character, made on demand.</summary>
    public znCharacterInfo? GetCharacterInfo(int key)
    {
        if (pcInfo.key == 0 || key == 0) return null;
        if (pcInfo.key == key) return pcInfo;
        // The first night lends wardens who have not come to the player yet.
        var isLent = battleInfo.IsBattleTutorial() && battleInfo.GetStageKey() > 0;
        return leaderInfolist.Find(leader => leader.key == key && (leader.isActive || !isLent)) ?? memberInfolist.Find(member => member.key == key)
            ?? (isLent ? Follower(new(), key, GetUID()) : null);
    }

    /// <summary>A copy with an id and a strength of its own.</summary>
    public znCharacterInfo? GetcharacterInfoInstance(int key, ulong uid, float statRatio) =>
        GetCharacterInfo(key) is { } info ? znCharacterInfo.Copy(info, uid, statRatio) : null;

    /// <summary>Makes a character for each of the captain's followers, at his level. Former followers stay in the list.</summary>
    public void SyncMemberInfos()
    {
        foreach (var member in pcMemberDeck.members)
        {
            var known = memberInfolist.Find(info => info.key == member.key);
            var info = Follower(known ?? new(), member.key, member.uid);
            if (known is null) memberInfolist.Add(info);
        }
    }

    public void UpdateCharacterSkill()
    {
        pcInfo.MakeSkillList(null);
        foreach (var leader in leaderInfolist) leader.MakeSkillList(null);
    }

    /// <summary>The first warden that keeps a level of its own; 0 for none.</summary>
    public int GetLevelSyncLeader() => levelSyncInfo.itemList.Find(slot => slot.leaderKey != 0)?.leaderKey ?? 0;

    public bool IsEnableCharacterProduce(int key) => true;

    /// <summary>True when a warden can be graded up; the player is told what is missing if wanted.</summary>
    public bool IsAvailableReinforceLeader(znCharacterInfo info, bool isShowMessage)
    {
        var cost = otherDataList.GetLeaderGradeUpGoods(info.grade, info.reinforce + 1);
        var missing =
            !info.isActive ? "GT_Relation_Condition_Need_Get"
            : goodsInfo.GetLeaderStoneCount(info.key) < cost ? "GT_NeedMainStoneCount"
            : info.reinforce >= otherData.leaderMaxReinforce ? "GT_LeaderMaxReinforce"
            : null;
        if (missing is not null && isShowMessage) RulesHost.Now.Screens.MessageBox(znGameText.GetText(missing));
        return missing is null;
    }

    znCharacterInfo Follower(znCharacterInfo info, int key, ulong uid)
    {
        info.SetData(new znCharacterInfoParam { key = key, level = pcInfo.level, uid = uid }, uid, znAttributeType.Count, null);
        return info;
    }
}
