namespace Wardens.Game;

/// <summary>How a battle ended; None while it runs.</summary>
public enum znBattleEndReason { None, Clear, TimeOver, AllDead, Failed }

/// <summary>Where the player goes on after a battle; None leads back to the screen that it began on.</summary>
public enum znBattleGuideType { None, Main, Leader, Next, NextBattleStart, NextBastionBattle, Count }

/// <summary>The battle to fight: its stage and sector, and how it ended.</summary>
public sealed class znBattleInfoParam
{
    public znBattleEndReason reason;

    /// <summary>The key of the stage.</summary>
    public int bastionKey;

    /// <summary>The stage within a bastion; ordinary stages have none.</summary>
    public int innerKey;

    /// <summary>The number of the sector; the first is 1.</summary>
    public int sector;

    /// <summary>The key of the contents or ranking that is played, or the difficulty.</summary>
    public int param;

    /// <summary>The preset of the deck.</summary>
    public int battleDeckIndex;

    public bool IsMissionStage => GetStage() is { IsMissionStage: true };
    public bool IsContentsStage => GetStage() is { IsContentsStage: true };
    public bool IsSubQuestStage => GetStage() is { IsSubQuestStage: true };
    public bool IsRankingStage => GetStage() is { IsRankingStage: true };
    public bool IsTrialStage => GetStage() is { IsTrialStage: true };
    public bool IsBastionMasterStage => GetStage() is { IsBastionMasterStage: true };
    public bool IsStoryStage => GetStage() is { IsStoryStage: true };

    /// <summary>Copies the values of another battle; without one, clears all but the deck.</summary>
    public void SetData(znBattleInfoParam? other)
    {
        (reason, battleDeckIndex) = (other?.reason ?? znBattleEndReason.None, other?.battleDeckIndex ?? battleDeckIndex);
        SetData(other?.bastionKey ?? 0, other?.innerKey ?? 0, other?.sector ?? 0, other?.param ?? 0);
    }

    public void SetData(int bastionKey, int innerKey, int sector, int difficult) =>
        (this.bastionKey, this.innerKey, this.sector, param) = (bastionKey, innerKey, sector, difficult);

    public void Clear() => SetData(null);

    public bool IsEmpty() => bastionKey == 0;

    public int GetStageKey() => innerKey < 1 ? bastionKey : znGameUtil.GetInerKey(innerKey, param);

    public znDataInfoStage? GetStage()
    {
        var key = GetStageKey();
        if (key == 0) return null;
        var stage = Find<znDataInfoStage>(key);
        if (stage is null) znErrorLog.Print(true, znErrorLog.ERROR_STAGE, key);
        return stage;
    }

    public znDataInfoContents? GetContents() =>
        param == 0 ? null : Need<znDataInfoContents>(param);

    /// <summary>True until the first stage has been won.</summary>
    public bool IsBattleTutorial() => Player.GetStageClearStep() == 0;
}

/// <summary>Who follows the captain into battle.</summary>
public sealed class znBattleLeaderDeckParam
{
    public ulong uid;
    public List<znBattleDeckMemberParam> members = [];

    public int count => members.Count;

    public int GetMemberCount() => count;

    public int GetMemberKey(int index) => Member(index)?.key ?? 0;

    public ulong GetMemberUid(int index) => Member(index)?.uid ?? 0;

    public bool IsMember(int key) => members.Exists(member => member.key == key);

    public znBattleDeckMemberParam? GetMemberInfo(ulong uid) => members.Find(member => member.uid == uid);

    public void Clear()
    {
        members.Clear();
        uid = 0;
    }

    znBattleDeckMemberParam? Member(int index)
    {
        if (index >= 0 && index < members.Count) return members[index];
        znErrorLog.Print(true, znErrorLog.ERROR_MEMBER, index);
        return null;
    }
}

/// <summary>A member of a deck and its place in the formation.</summary>
public sealed class znBattleDeckMemberParam
{
    public int key;
    public ulong uid;
    public Vector3 pos;

    public void Clear() => (key, uid, pos) = (0, 0, Vector3.Zero);
}

/// <summary>Who stands at a position of a deck; the captain's is 0.</summary>
public sealed class znDeckPosParam
{
    public int index;
    public int key;
    public ulong uid;
}

/// <summary>What flies out of a fallen foe: an icon, and how many of them.</summary>
public sealed class znDropItemInfo
{
    public string icon = "";
    public int count;
}

/// <summary>What has been achieved so far in a battle.</summary>
public sealed class znBattleClearInfo
{
    public znE_STAGE_TYPE type;
    public int count;
    public int clearCount;
    public int bossCount;

    public void Init(znE_STAGE_TYPE stageType)
    {
        Clear();
        type = stageType;
    }

    public void Clear() => (type, count, clearCount, bossCount) = (znE_STAGE_TYPE.None, 0, 0, 0);
}

/// <summary>A monster of a battle, with the id that the local server has given it.</summary>
public sealed class znSpawnMobInfoParam
{
    public int key;
    public ulong uid;
    public znDataInfoCharacter? data;

    /// <summary>The attribute to force on it.</summary>
    public znAttributeType setAttribute;
}

/// <summary>The monsters of the running battle, and how many are left to beat.</summary>
public sealed class znStageMobInfoParam
{
    public int clearCount;

    /// <summary>The progress reported by the last answer.</summary>
    public int current;

    /// <summary>All that are alive or still to come.</summary>
    public List<znSpawnMobInfoParam> mobList = [];

    /// <summary>Those that have not been placed yet.</summary>
    public List<znSpawnMobInfoParam> mobListInst = [];

    public void Clear()
    {
        mobList.Clear();
        mobListInst.Clear();
        clearCount = current = 0;
    }

    public void SetData(znStageMobInfoParam other)
    {
        Clear();
        mobList.AddRange(other.mobList);
        clearCount = other.clearCount;
    }

    /// <summary>Takes the next monster with this key from those still to place. When none is left to place, starts over with all monsters.</summary>
    public znSpawnMobInfoParam? GetMobInfoFromLoad(int key)
    {
        if (mobListInst.Count == 0) mobListInst.AddRange(mobList);
        var index = mobListInst.FindIndex(mob => mob.key == key);
        if (index < 0)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_MONSTER, key);
            return null;
        }
        var found = mobListInst[index];
        mobListInst.RemoveAt(index);
        return found;
    }

    /// <summary>True when every monster has been placed.</summary>
    public bool IsLoadComplete()
    {
        foreach (var mob in mobListInst) Log.Error($"Spawn Failed mob {mob.key}");
        return mobListInst.Count == 0;
    }

    public znSpawnMobInfoParam? GetMobInfo(ulong uid) => mobList.Find(mob => mob.uid == uid);

    public void RemoveMobInfo(ulong uid)
    {
        if (GetMobInfo(uid) is { } mob) mobList.Remove(mob);
    }

    /// <summary>The count that the battle screen shows: what is left or what is done, depending on the stage.</summary>
    public void GetClearCount(out int current, out int count)
    {
        count = clearCount;
        var type = Player.battleInfo.GetStage()?.type ?? znE_STAGE_TYPE.None;
        switch (type)
        {
            case znE_STAGE_TYPE.Contents_Gold or znE_STAGE_TYPE.SubQuest_Kill_Count: current = clearCount - this.current; break;
            case znE_STAGE_TYPE.Contents_Exp: current = Left(znCharacterType.Contents_Scarecrow); break;
            case znE_STAGE_TYPE.Contents_Item: current = Left(znCharacterType.Contents_Arsenal); break;
            case znE_STAGE_TYPE.Contents_Warden: current = Left(znCharacterType.Contents_Camp); break;
            case znE_STAGE_TYPE.SubQuest_Kill_All: current = mobList.Count; break;
            case znE_STAGE_TYPE.SubQuest_Kill_Object: current = Left(znCharacterType.Object); break;
            case znE_STAGE_TYPE.Contents_InfiniteKill: current = this.current; break;
            default:
                current = 0;
                znErrorLog.Print(true, znErrorLog.ERROR_CONTENTS_CLEAR_TYPE, type);
                break;
        }
    }

    int Left(znCharacterType type) => mobList.Count(mob => mob.data?.characterType == type);
}
