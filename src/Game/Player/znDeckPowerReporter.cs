namespace Wardens.Game;

/// <summary>Gives the captain the followers of his level, and reports his power to the ranking.</summary>
public static class znDeckPowerReporter
{
    /// <summary>Replaces the followers that differ from those of the level, and returns their places.</summary>
    public static List<int> SetDeckInfo(int level)
    {
        var changed = new List<int>();
        var members = Player.pcMemberDeck.members;
        var wanted = Need<znDataInfoPlayerDeckGroup>(level)?.GetMemberList() ?? [];
        for (var i = 0; i < wanted.Count; i++)
        {
            if (i < members.Count && members[i].key == wanted[i].Member) continue;
            if (i >= members.Count) members.Add(new());
            (members[i].key, members[i].uid, members[i].pos) = (wanted[i].Member, Player.GetUID(id => members.Exists(member => member.uid == id)), wanted[i].Position);
            changed.Add(i);
        }
        Player.SyncMemberInfos();
        return changed;
    }

    /// <summary>Brings the captain's power into the ranking.</summary>
    public static void SendMainPowerRanking(float? power = null) =>
        znRankingManager.Instance.SendRanking(znRankingType.Main_Power, 0, null, null, power ?? (float)Player.pcInfo.GetDeckCombat());
}
