/*
 * Answers the player's rune requests: wearing, locking, combining, grinding to dust, rolling
 * options, enlarging the box and drawing for tickets. A handler checks its request and returns
 * Refuse when something does not fit; otherwise it changes the records, saves them, updates quests
 * and returns Answer. Who wears a rune is kept twice, as ownerKey on the rune and runeEquipInfo on
 * the character, and both sides have to change together through Wear, UnEquipRune, or Free with a
 * caller that sets the character's side. Combining and grinding change db_rune.runeInfoList in
 * memory first, and one SaveAll at the end stores the result.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Makes a rune with options of its own. The caller puts it into the list.</summary>
    public znRuneInfoParam CreateRune(znDataInfoItem row)
    {
        // The test handed to GetUID tells whether a rune in the box already has that id.
        var rune = new znRuneInfoParam { key = row._key, uid = znDB_Account.GetUID(id => db_rune.GetRuneInfo(id) is not null), itemType = (int)row.type };
        CreateItemOption(row.type, otherDataList.GetRandomRuneOptionCount(row.grade), rune.options);
        // The count is read back from the list because CreateItemOption adds nothing when no stat
        // and grade fit the type.
        rune.optionCount = rune.options.Count;
        db_rune.SaveCollectRune(row);
        UpdateQuest(znE_QUEST_TYPE.Collect, "Rune", "", rune.key);
        if (row.grade >= RewardKind.LoggedGrade) LogOptions(rune, rune.options, znLogReason.I_RuneGetOptions);
        return rune;
    }

    /// <summary>Adds random options, of the stats and grades that a kind of item can have.</summary>
    public static void CreateItemOption(znE_ITEM_TYPE type, int count, List<znItemOptionInfoParam> options)
    {
        // Pairs each stat with each grade and keeps the pairs whose lowest and highest values are
        // both above 0, so a grade without a value for a stat cannot be drawn for it.
        var able = (from stat in otherDataList.GetRuneSubOptionList(type) ?? []
                    from grade in otherDataList.itemOptionGrade
                    let lowest = Stats(grade.minKey, stat)
                    let highest = Stats(grade.maxKey, stat)
                    where lowest > 0 && highest > 0
                    select (grade.grade, stat, lowest, highest, grade.rate)).ToList();
        for (var i = 0; i < count && able.Count > 0; i++)
        {
            // Drawn pairs stay in the list, so one item can get the same stat more than once. A
            // negative index falls back to the first pair.
            var (grade, stat, lowest, highest, _) = able[Math.Max(Draw.PickIndex(able, option => option.rate), 0)];
            // Each option gets an id of its own, by which RuneOptionLock finds it later.
            options.Add(new() { uid = znDB_Account.GetUID(), grade = grade, statType = (int)stat, value = lowest + Draw.NumberUpTo(highest - lowest), isPercent = true });
        }

        static float Stats(int key, znE_STAT stat) =>
            Find<znDataInfoStat>(key, znDataInfoType.ItemStat)?.stat[(int)stat] ?? 0;
    }

    /// <summary>Takes a rune off the character that wears it.</summary>
    void UnEquipRune(znRuneInfoParam rune)
    {
        // The character's record is cleared only if it still names this rune; if it names another
        // one, that one stays on and just this rune is freed.
        if (GetLeaderInfo(rune.ownerKey) is { } owner && owner.runeEquipInfo?.uid == rune.uid)
        {
            owner.runeEquipInfo = null;
            SaveLeaderInfo(owner);
        }
        Free(rune);
    }

    /// <summary>
    /// Clears the rune's side only. The caller must clear or overwrite runeEquipInfo, or the
    /// character would go on naming a rune that is free.
    /// </summary>
    void Free(znRuneInfoParam rune)
    {
        rune.ownerKey = 0;
        db_rune.SaveOwner(rune);
        UpdateQuest(znE_QUEST_TYPE.Rune, "TotalEquip", "", 0);
    }

    /// <summary>Puts a rune on a character in place of the one that it wears, or takes it off.</summary>
    public znResultCode RuneEquip(znRuneEquipPacket.RequestData data)
    {
        if (db_rune.GetRuneInfo(data.uid) is not { } rune || GetLeaderInfo(data.ownerKey) is not { level: > 0 } character) return Refuse("RuneEquip db 에러!");
        var answer = new znRuneEquipPacket.ResponseData { uid = rune.uid, ownerKey = character.key, isEquip = data.isEquip };
        // Must be read before TakeOff, which sets ownerKey to 0.
        var previous = rune.ownerKey;
        // The rune leaves its wearer in either case, so a request to take it off is done after
        // this step. If rune 7 moves from A to B, who wears 9, unequipList gets 7 and then 9, and
        // otherKey becomes A.
        TakeOff(rune);
        if (data.isEquip)
        {
            if (character.runeEquipInfo is { uid: > 0 } worn && db_rune.GetRuneInfo(worn.uid) is { } old) TakeOff(old);
            Wear(character, rune);
        }
        answer.requesterRuneEquipInfo = character.runeEquipInfo;
        // A rune that came from another character changes two records, so the answer carries the
        // former wearer's as well.
        if (previous > 0 && previous != character.key) (answer.otherKey, answer.otherRuneEquipInfo) = (previous, GetLeaderInfo(previous)?.runeEquipInfo);
        return Answer(answer);

        void TakeOff(znRuneInfoParam worn)
        {
            // A rune without a wearer is passed over, which also keeps one that was just taken off
            // from being listed twice.
            if (worn.ownerKey <= 0) return;
            answer.unequipList.Add(worn.uid);
            UnEquipRune(worn);
        }
    }

    /// <summary>Puts the best rune that is free on a character.</summary>
    public znResultCode RuneAutoEquip(znRuneAutoEquipPacket.RequestData data)
    {
        if (GetLeaderInfo(data.ownerKey) is not { level: > 0 } character) return Refuse("Server Owner 에러!");
        // The best rune is looked up before anything is taken off, so a refusal leaves the
        // character as it was.
        if (db_rune.GetHighestRune(character.key) is not { } best) return Refuse("Server Rune Empty!");
        // RuneAllClear frees only the old rune's side; Wear then overwrites the character's side
        // with the new one.
        var worn = RuneAllClear(character.runeEquipInfo);
        Wear(character, best);
        return Answer(new znRuneAutoEquipPacket.ResponseData { ownerKey = character.key, unequipList = worn, requesterRuneEquipInfo = character.runeEquipInfo! });
    }

    /// <summary>Takes off the rune that a character wears.</summary>
    public znResultCode RuneClear(znRuneClearPacket.RequestData data)
    {
        if (GetLeaderInfo(data.ownerKey) is not { level: > 0 } character) return Refuse("Server Owner 에러!");
        // With nothing worn this gives 0, and the request is still answered as a success.
        var worn = RuneAllClear(character.runeEquipInfo);
        character.runeEquipInfo = null;
        SaveLeaderInfo(character);
        return Answer(new znRuneClearPacket.ResponseData { ownerKey = character.key, unequipList = worn });
    }

    /// <summary>Frees a rune that is worn, and returns its id; 0 for none. The wearer's own record stays as it is.</summary>
    public ulong RuneAllClear(znEquipRuneInfoParam? worn)
    {
        if (worn is not { uid: > 0 } || db_rune.GetRuneInfo(worn.uid) is not { } rune) return 0;
        Free(rune);
        return rune.uid;
    }

    public znResultCode RuneLock(znRuneLockPacket.RequestData data)
    {
        // A locked rune is turned down by CheckRune, so it can be neither combined nor ground to
        // dust.
        if (db_rune.GetRuneInfo(data.uid) is not { } rune) return Refuse($"Server Rune {data.uid} 에러!");
        rune.isLock = data.isLock;
        db_rune.SaveLock(rune);
        return Answer(new znRuneLockPacket.ResponseData { uid = rune.uid, isLock = rune.isLock });
    }

    /// <summary>Makes a rune of the next grade from each full set. Runes that fill no set stay.</summary>
    public znResultCode RuneCombine(znRuneCombinePacket.RequestData data)
    {
        if (data.combineList.Count < otherData.runeCombineCount) return Refuse($"server Rune Combine: only {data.combineList.Count} runes");
        if (CheckRune(data.combineList, isOneKind: true, out var runes) is { } reason) return Refuse(reason);
        // The row must exist here, since CheckRune has looked up each rune's data.
        var grade = Find<znDataInfoItem>(runes[0].key)!.grade;
        var made = Combine(runes, grade);
        // Combine returns before it removes anything when there is no next grade, so this refusal
        // costs no runes.
        if (made.Count == 0) return Refuse($"server Rune Combine: nothing is above grade {grade}");
        FinishCombine(made.Count);
        return Answer(new znRuneCombinePacket.ResponseData { preGrade = grade, results = ToRewards(made) });
    }

    /// <summary>Combines all free runes grade by grade, so that the results can be combined further.</summary>
    public znResultCode RuneCombineAllType(znRuneCombineAllTypePacket.RequestData data)
    {
        var (results, total) = (new List<znRuneInfoParam>(), 0);
        // Goes upwards so that runes made from one grade are already in the box when the next
        // grade is gathered. The last grade used up is the one below SSR. An empty combineDic
        // skips the loop and ends in the refusal below.
        for (var grade = 1; data.combineDic.Count > 0 && grade < (int)znE_GRADE.SSR; grade++)
        {
            if (!znGameUtil.IsValue(data.gradeFilter, (ulong)(znE_FILTER_GRADE.None | znGameUtil.ConvertGrade(grade)))) continue;
            // The chosen ones go first, then the others from the end of the box.
            List<ulong> chosen = data.combineDic.GetValueOrDefault(grade, []);
            // Except keeps a chosen rune from being added again, which CheckRune would reject as
            // named twice. The order matters because Combine takes full sets from the front: with
            // sets of 3 and 8 runes, the last 2 stay.
            List<ulong> used = [.. chosen, .. db_rune.GetEnableCombineList(znE_ITEM_TYPE.Rune, grade).Select(rune => rune.uid).Except(chosen).Reverse()];
            if (used.Count < otherData.runeCombineCount) continue;
            // A fault in one grade is logged and the loop goes on, because lower grades may
            // already have been combined and still have to be saved and answered.
            if (CheckRune(used, isOneKind: true, out var runes) is { } reason) Log.Error(reason);
            else if (Find<znDataInfoItem>(runes[0].key)!.grade != grade) Log.Error($"Rune grade Error! {grade}");
            else
            {
                var made = Combine(runes, grade);
                total += made.Count;
                // Earlier results that this step used up are dropped, while total still counts
                // them. With sets of 3 and only 9 runes of grade 1, 3 of grade 2 and then 1 of
                // grade 3 are made: total is 4, and the answer holds 1 rune.
                results = [.. results.Where(db_rune.runeInfoList.Contains), .. made];
            }
        }
        if (total == 0) return Refuse("server Rune Combine: there is no full set");
        FinishCombine(total);
        return Answer(new znRuneCombineAllTypePacket.ResponseData { results = ToRewards(results) });
    }

    /// <summary>Grinds runes to dust.</summary>
    public znResultCode RuneDismentle(znRuneDismentlePacket.RequestData data)
    {
        // CheckRune accepts an empty list, so that case is refused here.
        if (data.runeList.Count == 0) return Refuse("server Rune Dismentle: no runes");
        if (CheckRune(data.runeList, isOneKind: false, out var runes) is { } reason) return Refuse(reason);
        var dust = 0d;
        foreach (var rune in runes)
        {
            var grade = Find<znDataInfoItem>(rune.key)!.grade;
            if (grade >= RewardKind.LoggedGrade) ItemLog.Add($"{rune.uid}", -1, 0, 0, znLogReason.D_RuneDestroy);
            znAnalyticsManager.Instance.EventDataRuneDismantle($"{rune.key}", $"{grade}");
            dust += otherDataList.GetRuneDismentleValue(grade);
        }
        RemoveRunes(runes);
        db_rune.SaveAll();
        // A negative price pays the dust out: runes worth 10 and 30 consume -40, and the answer
        // reports 40.
        ConsumeGoods(znE_GOODS_TYPE.RuneDismentle, -dust, znLogReason.I_RuneDismentle);
        UpdateQuest(znE_QUEST_TYPE.Rune, "DismentleCount", "", runes.Count);
        RuneInfos();
        return Answer(new znRuneDismentlePacket.ResponseData { result = new(znE_GOODS_TYPE.RuneDismentle, (float)dust) });
    }

    /// <summary>Rolls all options of a rune that are not locked. Each one that is kept makes it dearer.</summary>
    public znResultCode RuneOption(znRuneOptionPacket.RequestData data)
    {
        if (db_rune.GetRuneInfo(data.uid) is not { } rune) return Refuse($"There is no rune {data.uid}");
        if (Find<znDataInfoItem>(rune.key) is not { } row) return Refuse($"Rune data of {data.uid}");
        // The copy keeps the old options for the lock test and the logs, since the rune's own list
        // is overwritten below.
        var before = rune.options.ToList();
        var kept = rune.GetLockOption().Count;
        // Also refuses a rune without options, where both counts are 0.
        if (kept == before.Count) return Refuse($"No option of {data.uid} can change");
        var drawn = new List<znItemOptionInfoParam>();
        // Draws before the price is paid, so a type without options costs nothing. One is drawn
        // for each place, locked or not, so that the indexes match.
        CreateItemOption(row.type, before.Count, drawn);
        if (drawn.Count < before.Count) return Refuse($"There are no options for {row.type}");
        var price = 0;
        otherDataList.GetRuneOptionCost(row.grade, kept, ref price);
        if (!ConsumeGoods(znE_GOODS_TYPE.RuneDismentle, price)) return Refuse("Server Check Goods Error!");

        var changed = Enumerable.Range(0, before.Count).Where(i => !before[i].isLock).ToList();
        // With options 0, 1 and 2 and the middle one locked, places 0 and 2 take drawn[0] and
        // drawn[2], and drawn[1] is thrown away.
        foreach (var i in changed) rune.options[i] = drawn[i];
        db_rune.SaveOption(rune);
        if (row.grade >= RewardKind.LoggedGrade)
        {
            LogOptions(rune, before, znLogReason.D_RuneBeforeOptionChange);
            LogOptions(rune, rune.options, znLogReason.I_RuneAfterOptionChange);
        }
        znAnalyticsManager.Instance.EventDataRunOptionChange(rune, row.grade, before);
        // IsFilterOption needs one changed option that matches both the grade filter and the stat
        // filter; a locked option that matches does not count.
        return Answer(new znRuneOptionPacket.ResponseData
        {
            uid = rune.uid, options = rune.options, changeIndex = changed,
            IsFilterOption = changed.Exists(i => data.filterGrade.Contains(rune.options[i].grade) && data.filterOption.Contains((znE_STAT)rune.options[i].statType)),
        });
    }

    public znResultCode RuneOptionLock(znRuneOptionLockPacket.RequestData data)
    {
        if (db_rune.GetRuneInfo(data.uid) is not { } rune || rune.options.Find(option => option.uid == data.stat_uid) is not { } option)
            return Refuse($"There is no rune {data.uid} with an option {data.stat_uid}");
        // RuneOption leaves a locked option in place, and refuses once all of them are locked.
        option.isLock = data.isLock;
        db_rune.SaveOption(rune, option);
        return Answer(new znRuneOptionLockPacket.ResponseData { uid = rune.uid, stat_uid = option.uid, isLock = option.isLock });
    }

    /// <summary>Makes room for more runes; each level costs more than the one before.</summary>
    public znResultCode RuneInventoryLevelup(znRuneInvenLevelupPacket.RequestData data)
    {
        // Compares with the levels that are left instead of adding to the current level, so a huge
        // value cannot overflow. With a maximum of 10 and level 8, a value of 3 is more than 2 and
        // is refused.
        if (data.value < 1 || data.value > otherData.runeInventoryLevelMax - db_rune.runeInvenLevel) return Refuse("Rune Inven Is Max");
        // The cost is worked out from the current level, so it must be paid before the level is
        // raised.
        if (!ConsumeGoods(znE_GOODS_TYPE.Crystal, znGameUtil.GetRuneInventoryCost(db_rune.runeInvenLevel, data.value), znLogReason.D_RuneInventoryLevelup))
            return Refuse("Not Enough Crystal");
        db_rune.runeInvenLevel += data.value;
        db_rune.SaveInvenLevel();
        return Answer(new znRuneInvenLevelupPacket.ResponseData { level = db_rune.runeInvenLevel });
    }

    /// <summary>Draws runes for tickets.</summary>
    public znResultCode RuneSummon(znRuneSummonPacket.RequestData data)
    {
        // The tickets are consumed in the last test, so they are spent only when the count, the
        // room in the box and the reward group have passed. With room for 100 and 95 runes held,
        // at most 5 can be drawn.
        if (data.count < 1 || data.count > Math.Min(MostDrawsAtOnce, db_rune.GetRuneInventoryMax() - db_rune.runeInfoList.Count)
            || Find<znDataInfoRewardGroup>(otherData.runeSummonRewardKey) is null
            || !ConsumeGoods(znE_GOODS_TYPE.RuneTicket, (double)otherData.runeSummonCost * data.count, znLogReason.D_Rune_Summon))
            return Refuse("Rune Summon error");
        var given = ProcessRewards(znGameUtil.DrawRewards(otherData.runeSummonRewardKey, data.count));
        UpdateQuest(znE_QUEST_TYPE.Rune, "Summon", "", data.count);
        return Answer(new znRuneSummonPacket.ResponseData { results = given });
    }

    /// <summary>
    /// Writes and saves both sides of the link. It does not look for an older rune or wearer, so
    /// callers must free those first.
    /// </summary>
    void Wear(znCharacterInfoParam character, znRuneInfoParam rune)
    {
        (character.runeEquipInfo, rune.ownerKey) = (new() { uid = rune.uid, itemType = rune.itemType }, character.key);
        SaveLeaderInfo(character);
        db_rune.SaveOwner(rune);
        UpdateQuest(znE_QUEST_TYPE.Rune, "Equip", "", 1);
        UpdateQuest(znE_QUEST_TYPE.Rune, "TotalEquip", "", 0);
    }

    /// <summary>Returns why these runes cannot be used up, or null. To be combined they must also be of one grade and type.</summary>
    string? CheckRune(List<ulong> uids, bool isOneKind, out List<znRuneInfoParam> runes)
    {
        runes = [];
        // A rune named twice would otherwise count twice towards a set or give its dust twice.
        if (uids.Distinct().Count() < uids.Count) return "A rune is named twice";
        // Looks at the wearers' records; the loop below also tests the rune's own ownerKey, so a
        // link on either side is enough to refuse.
        if (db_leader.wardensList.Find(leader => leader.runeEquipInfo is { uid: > 0 } worn && uids.Contains(worn.uid)) is { } wearer) return $"Worn by leader - {wearer.key}";
        znDataInfoItem? first = null;
        foreach (var uid in uids)
        {
            if (db_rune.GetRuneInfo(uid) is not { } rune) return $"There is no rune {uid}";
            if (Find<znDataInfoItem>(rune.key) is not { } row) return $"Rune data of {uid}";
            // The first rune sets the grade and type that the others must match. The runes are
            // returned in the order of the ids, and the list is only partly filled when a reason
            // is returned.
            first ??= row;
            if (isOneKind && row.grade != first.grade) return $"Rune grade Error! {row.grade}";
            if (isOneKind && row.type != first.type) return $"Rune Type Error! {row.type}";
            if (rune.isLock) return $"Rune Lock {uid}";
            if (rune.ownerKey > 0) return $"{rune.ownerKey} wears the rune {uid}";
            runes.Add(rune);
        }
        return null;
    }

    /// <summary>Uses up the full sets among runes of one grade, and puts what comes of them into the box. Nothing happens to those of the highest grade.</summary>
    List<znRuneInfoParam> Combine(List<znRuneInfoParam> runes, int grade)
    {
        // Needs at least one rune, because the first one gives the type for all.
        var next = All<znDataInfoItem>().Where(row => (int)row.type == runes[0].itemType && row.grade == grade + 1).ToList();
        if (next.Count == 0) return [];
        // Whole division leaves the rest out: 8 runes in sets of 3 make 2 new ones from the first
        // 6.
        var count = runes.Count / otherData.runeCombineCount;
        var used = runes.Take(count * otherData.runeCombineCount).ToList();
        var isLogged = grade >= RewardKind.LoggedGrade;
        if (isLogged) used.ForEach(rune => ItemLog.Add($"{rune.uid}", -1, 0, 0, znLogReason.D_RuneBeforeCombine));
        RemoveRunes(used);
        var made = new List<znRuneInfoParam>();
        for (var i = 0; i < count; i++)
        {
            var rune = CreateRune(PickRandom(next));
            made.Add(rune);
            znAnalyticsManager.Instance.EventDataRuneMerge($"{rune.key}", $"{grade}");
            if (isLogged) ItemLog.Add($"{rune.key}", 1, 0, 1, znLogReason.I_RuneAfterCombine);
        }
        // CreateRune does not add to the box, so the new runes go in here; saving is left to
        // FinishCombine.
        db_rune.runeInfoList.AddRange(made);
        return made;
    }

    /// <summary>
    /// Runs once after all grades are done, so a single save covers every set and the quest gets
    /// the full number.
    /// </summary>
    void FinishCombine(int count)
    {
        db_rune.SaveAll();
        UpdateQuest(znE_QUEST_TYPE.Rune, "CombineCount", "", count);
        RuneInfos();
    }

    void RemoveRunes(List<znRuneInfoParam> runes)
    {
        var gone = runes.ToHashSet();
        db_rune.runeInfoList.RemoveAll(gone.Contains);
    }

    /// <summary>
    /// Only the item key is passed on, so two runes of the same kind become two equal rewards.
    /// </summary>
    static List<znRewardInfoParam> ToRewards(List<znRuneInfoParam> runes) => runes.ConvertAll(rune => new znRewardInfoParam(znRewardType.Item, rune.key));

    /// <summary>
    /// Values are logged times 100, so an option of 0.05 is written as 5.
    /// </summary>
    static void LogOptions(znRuneInfoParam rune, List<znItemOptionInfoParam> options, znLogReason reason) =>
        options.ForEach(option => ItemLog.Add($"{rune.key}", option.statType, option.grade, option.value * 100, reason));
}
