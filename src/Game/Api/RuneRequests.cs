namespace Wardens.Game;

/// <summary>Puts a rune on a character in place of the one that it wears, or takes it off.</summary>
public sealed class znRuneEquipPacket() : znWebPacket<znRuneEquipPacket.RequestData, znRuneEquipPacket.ResponseData>("/RuneEquip", server => server.RuneEquip)
{
    public class RequestData : znwRequest
    {
        public ulong uid;
        public int ownerKey;
        public bool isEquip;
    }

    public class ResponseData : znwResponse
    {
        /// <summary>The runes that are no longer worn.</summary>
        public List<ulong> unequipList = [];

        public ulong uid;
        public int ownerKey;

        /// <summary>Key of another character who wore the rune before; 0 for none.</summary>
        public int otherKey;

        public bool isEquip;
        public znEquipRuneInfoParam? otherRuneEquipInfo, requesterRuneEquipInfo;
    }

    public static void Request(ulong uid, int ownerKey, bool isEquip) => new znRuneEquipPacket().Send(new() { uid = uid, ownerKey = ownerKey, isEquip = isEquip });

    public static void Response(ResponseData data)
    {
        data.unequipList.ForEach(Free);
        if (Player.GetRuneInfo(data.uid) is not { } rune)
        {
            Log.Error($"RuneEquip: the player has no rune {data.uid}");
            return;
        }
        rune.param.ownerKey = data.isEquip ? data.ownerKey : 0;
        znCombatPowerNotice.SetPrev();
        ResetRuneEquipInfo(data.ownerKey, data.requesterRuneEquipInfo);
        if (data.otherKey > 0) ResetRuneEquipInfo(data.otherKey, data.otherRuneEquipInfo);
        znCombatPowerNotice.Show();
        WithPanel<znUIWardenPanel>(panel => panel.SetData());
        WithPanel<znUIWardenRuneLab>(lab => lab.SetData());
    }

    /// <summary>Updates the rune that a character wears, and with it the stats.</summary>
    public static void ResetRuneEquipInfo(int ownerKey, znEquipRuneInfoParam? equipInfo)
    {
        if (Player.GetCharacterInfo(ownerKey) is { } owner) owner.SetEquipRunes(equipInfo);
        else Log.Error($"RuneEquip: there is nobody {ownerKey}");
    }

    /// <summary>Takes a rune off its wearer.</summary>
    public static void Free(ulong uid)
    {
        if (Player.GetRuneInfo(uid) is { } rune) rune.param.ownerKey = 0;
    }
}

/// <summary>Puts the best rune on a character.</summary>
public sealed class znRuneAutoEquipPacket()
    : znWebPacket<znRuneAutoEquipPacket.RequestData, znRuneAutoEquipPacket.ResponseData>("/RuneAutoEquip", server => server.RuneAutoEquip)
{
    public class RequestData : znwRequest
    {
        public int ownerKey;
    }

    public class ResponseData : znwResponse
    {
        public int ownerKey;

        /// <summary>The rune that was worn before; 0 for none.</summary>
        public ulong unequipList;

        public znEquipRuneInfoParam requesterRuneEquipInfo = new();
    }

    public static void Request(int ownerKey) => new znRuneAutoEquipPacket().Send(new() { ownerKey = ownerKey });

    public static void Response(ResponseData data)
    {
        znRuneEquipPacket.Free(data.unequipList);
        znRuneEquipPacket.ResetRuneEquipInfo(data.ownerKey, data.requesterRuneEquipInfo);
        if (Player.GetRuneInfo(data.requesterRuneEquipInfo.uid) is not { } rune)
        {
            Log.Error($"RuneAutoEquip: the player has no rune {data.requesterRuneEquipInfo.uid}");
            return;
        }
        rune.param.ownerKey = data.ownerKey;
        WithPanel<znUIWardenPanel>(panel => panel.SetData());
    }
}

/// <summary>Takes off the rune that a character wears.</summary>
public sealed class znRuneClearPacket() : znWebPacket<znRuneClearPacket.RequestData, znRuneClearPacket.ResponseData>("/RuneClear", server => server.RuneClear)
{
    public class RequestData : znwRequest
    {
        public int ownerKey;
    }

    public class ResponseData : znwResponse
    {
        public int ownerKey;

        /// <inheritdoc cref="znRuneAutoEquipPacket.ResponseData.unequipList"/>
        public ulong unequipList;
    }

    public static void Request(int ownerKey) => new znRuneClearPacket().Send(new() { ownerKey = ownerKey });

    public static void Response(ResponseData data)
    {
        znRuneEquipPacket.Free(data.unequipList);
        znRuneEquipPacket.ResetRuneEquipInfo(data.ownerKey, null);
        WithPanel<znUIWardenPanel>(panel => panel.SetData());
    }
}

/// <summary>Locks a rune so that it cannot be used up, or unlocks it.</summary>
public sealed class znRuneLockPacket() : znWebPacket<znRuneLockPacket.RequestData, znRuneLockPacket.ResponseData>("/RuneLock", server => server.RuneLock)
{
    public class RequestData : znwRequest
    {
        public ulong uid;
        public bool isLock;
    }

    public class ResponseData : znwResponse
    {
        public ulong uid;
        public bool isLock;
    }

    public static void Request(ulong uid, bool isLock) => new znRuneLockPacket().Send(new() { uid = uid, isLock = isLock });

    public static void Response(ResponseData data)
    {
        if (Player.GetRuneInfo(data.uid) is not { } rune)
        {
            Log.Error($"RuneLock: the player has no rune {data.uid}");
            return;
        }
        rune.param.isLock = data.isLock;
        Show(rune);
    }

    /// <summary>Brings what has changed about a rune to the screens that may show it.</summary>
    public static void Show(znRuneInfo rune)
    {
        WithPanel<znUIWardenRuneLab>(lab => lab.Refresh(rune));
        WithPanel<znUIWardenPanel>(panel => panel.SetData());
        if (Ui.FindPopup<znUIRuneInfoPopup>() is { Node.Active: true } popup) popup.SetData();
        WithPopup<znUIRuneOptionPopup>(popup => popup.SetData());
    }
}

/// <summary>Rolls the options of a rune again, except for those that are locked.</summary>
public sealed class znRuneOptionPacket() : znWebPacket<znRuneOptionPacket.RequestData, znRuneOptionPacket.ResponseData>("/RuneOption", server => server.RuneOption)
{
    public class RequestData : znwRequest
    {
        public ulong uid;

        /// <summary>What ends the automatic rolls; empty when the player rolls by hand.</summary>
        public List<int> filterGrade = [];

        /// <inheritdoc cref="filterGrade"/>
        public List<znE_STAT> filterOption = [];
    }

    public class ResponseData : znwResponse
    {
        public ulong uid;
        public List<znItemOptionInfoParam> options = [];

        /// <summary>The places of the options that were rolled.</summary>
        public List<int> changeIndex = [];

        /// <summary>True when one of the new options ends the automatic rolls.</summary>
        public bool IsFilterOption;
    }

    public static void Request(ulong uid) => RequestFilter(uid, [], []);

    /// <summary>Rolls once. The answer tells whether one of the stats has come in one of the grades.</summary>
    public static void RequestFilter(ulong uid, List<int> grades, List<znE_STAT> stats) =>
        new znRuneOptionPacket().Send(new() { uid = uid, filterGrade = grades, filterOption = stats });

    public static void Response(ResponseData data)
    {
        if (Player.GetRuneInfo(data.uid) is not { } rune)
        {
            Log.Error($"RuneOption: the player has no rune {data.uid}");
            return;
        }
        rune.options.ReplaceWith(data.options);
        rune.optionChangeIndex.ReplaceWith(data.changeIndex);
        if (rune.param.ownerKey > 0) Player.GetCharacterInfo(rune.param.ownerKey)?.ComputeStat();
        znRuneLockPacket.Show(rune);
        WithPopup<znUIRuneOptionPopup>(popup => popup.SetResponse(data.IsFilterOption));
    }
}

/// <summary>Locks an option so that rolls keep it, or unlocks it.</summary>
public sealed class znRuneOptionLockPacket()
    : znWebPacket<znRuneOptionLockPacket.RequestData, znRuneOptionLockPacket.ResponseData>("/RuneOptionLock", server => server.RuneOptionLock)
{
    public class RequestData : znwRequest
    {
        public ulong uid, stat_uid;
        public bool isLock;
    }

    public class ResponseData : znwResponse
    {
        public ulong uid, stat_uid;
        public bool isLock;
    }

    public static void Request(ulong uid, ulong stat_uid, bool isLock) => new znRuneOptionLockPacket().Send(new() { uid = uid, stat_uid = stat_uid, isLock = isLock });

    public static void Response(ResponseData data)
    {
        if (Player.GetRuneInfo(data.uid) is not { } rune)
        {
            Log.Error($"RuneOptionLock: the player has no rune {data.uid}");
            return;
        }
        if (rune.options.Find(option => option.uid == data.stat_uid) is { } option) option.isLock = data.isLock;
        znRuneLockPacket.Show(rune);
    }
}

/// <summary>Makes runes of one grade into runes of the next.</summary>
public sealed class znRuneCombinePacket() : znWebPacket<znRuneCombinePacket.RequestData, znRuneCombinePacket.ResponseData>("/RuneCombine", server => server.RuneCombine)
{
    public class RequestData : znwRequest
    {
        public List<ulong> combineList = [];
    }

    public class ResponseData : znwResponse
    {
        /// <summary>The grade of the runes that were used up; 0 for several.</summary>
        public int preGrade;

        public List<znRewardInfoParam> results = [];
    }

    public static void Request(IEnumerable<ulong> combineList) => new znRuneCombinePacket().Send(new() { combineList = [.. combineList] });

    public static void Response(ResponseData data)
    {
        WithPanel<znUIWardenRuneLab>(lab => lab.RemoveRuneData(null));
        Ui.ShowRewardUI(data.results);
    }
}

/// <summary>Combines runes of several grades, from the lowest up, so that new runes can be combined again.</summary>
public sealed class znRuneCombineAllTypePacket()
    : znWebPacket<znRuneCombineAllTypePacket.RequestData, znRuneCombineAllTypePacket.ResponseData>("/RuneCombineAllType", server => server.RuneCombineAllType)
{
    public class RequestData : znwRequest
    {
        /// <summary>The grades that are combined, as <see cref="znE_FILTER_GRADE"/>.</summary>
        public ulong gradeFilter;

        /// <summary>The runes that the player chose, by their grade.</summary>
        public Dictionary<int, List<ulong>> combineDic = [];
    }

    public class ResponseData : znwResponse
    {
        /// <inheritdoc cref="znRuneCombinePacket.ResponseData.preGrade"/>
        public int preGrade;

        public List<znRewardInfoParam> results = [];
    }

    public static void Request(Dictionary<int, List<ulong>> combineDic, ulong gradeFilter) =>
        new znRuneCombineAllTypePacket().Send(new() { combineDic = combineDic, gradeFilter = gradeFilter });

    public static void Response(ResponseData data) => znRuneCombinePacket.Response(new() { preGrade = data.preGrade, results = data.results });
}

/// <summary>Grinds runes to dust.</summary>
public sealed class znRuneDismentlePacket() : znWebPacket<znRuneDismentlePacket.RequestData, znRuneDismentlePacket.ResponseData>("/RuneDismentle", server => server.RuneDismentle)
{
    public class RequestData : znwRequest
    {
        public List<ulong> runeList = [];
    }

    public class ResponseData : znwResponse
    {
        public znRewardInfoParam result = new();
    }

    public static void Request(IEnumerable<ulong> runeList) => new znRuneDismentlePacket().Send(new() { runeList = [.. runeList] });

    public static void Response(ResponseData data) => WithPanel<znUIWardenRuneLab>(lab =>
    {
        lab.RemoveRuneData(null);
        Ui.ShowRewardUI([data.result]);
    });
}

/// <summary>Draws runes for tickets.</summary>
public sealed class znRuneSummonPacket() : znWebPacket<znRuneSummonPacket.RequestData, znRuneSummonPacket.ResponseData>("/RuneSummon", server => server.RuneSummon)
{
    public class RequestData : znwRequest
    {
        public int count;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> results = [];
    }

    public static void Request(int count) => new znRuneSummonPacket().Send(new() { count = count });

    public static void Response(ResponseData data)
    {
        WithPanel<znUIWardenRuneLab>(lab => lab.SetListInventoryData());
        Ui.ShowRewardUI(data.results);
    }
}

/// <summary>Makes room for more runes.</summary>
public sealed class znRuneInvenLevelupPacket()
    : znWebPacket<znRuneInvenLevelupPacket.RequestData, znRuneInvenLevelupPacket.ResponseData>("/RuneInvenLevelup", server => server.RuneInventoryLevelup)
{
    public class RequestData : znwRequest
    {
        /// <summary>How many levels are bought.</summary>
        public int value;
    }

    public class ResponseData : znwResponse
    {
        public int level;
    }

    public static void Request(int level) => new znRuneInvenLevelupPacket().Send(new() { value = level });

    public static void Response(ResponseData data)
    {
        Player.runeInventoryLevel = data.level;
        WithPanel<znUIWardenRuneLab>(lab => lab.SetListInventoryData());
        WithPanel<znUIWardenPanel>(panel => panel.SetData());
    }
}
