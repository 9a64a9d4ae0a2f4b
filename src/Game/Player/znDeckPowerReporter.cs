namespace Wardens.Game;

/// <summary>Gives the captain the followers of his level.</summary>
public static class znDeckPowerReporter
{
    /// <summary>Changes those who are not the same any more, and tells their places.</summary>
    public static List<int> SetDeckInfo(int level)
    {
        var changed = new List<int>();
        var members = znGameInfo.Instance.pcMemberDeck.members;
        var wanted = Need<znDataInfoPlayerDeckGroup>(level)?.GetMemberList() ?? [];
        for (var i = 0; i < wanted.Count; i++)
        {
            if (i < members.Count && members[i].key == wanted[i].Member) continue;
            if (i >= members.Count) members.Add(new());
            (members[i].key, members[i].uid, members[i].pos) = (wanted[i].Member, znGameInfo.Instance.GetUID(id => members.Exists(member => member.uid == id)), wanted[i].Position);
            changed.Add(i);
        }
        znGameInfo.Instance.SyncMemberInfos();
        return changed;
    }
}
