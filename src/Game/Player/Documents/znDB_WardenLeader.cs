/*
 * Holds the wardens' records and the level sync slots, and repairs them on load. LoadPostProcess
 * first empties the slots of wardens who are not owned, then puts each record in order with
 * SetSkill and TakeOffMissing, which ends in InitSkin, and saves at the end. These static helpers
 * change only the record they are given and leave saving to the caller.
 */
namespace Wardens.Game;

/// <summary>The wardens, also those that the player does not have, and the slots of the level sync.</summary>
public sealed class znDB_WardenLeader : znDB_GameBase
{
    public List<znCharacterInfoParam> wardensList = [];
    public znLeaderLevelSyncInfoParam levelSyncInfo = new();

    /// <summary>All wardens who can join the watch.</summary>
    public static IEnumerable<znDataInfoCharacter> Rows => All<znDataInfoCharacter>().Where(row => row is { characterType: znCharacterType.WardenLeader, isOpen: true });

    public override void FollowTables()
    {
        Follow(nameof(levelSyncInfo), levelSyncInfo.itemList, slot => slot.index, Enumerable.Range(1, otherData.battleDeckLeaderMax), index => index,
            index => new() { index = index, level = 1 });
        Follow(nameof(wardensList), wardensList, leader => leader.key, Rows, row => row._key, row => new() { key = row._key });
    }

    public override void LoadPostProcess()
    {
        // Slots are emptied before the loop below asks levelSyncInfo for levels, so a warden who
        // is not owned no longer holds a slot by then.
        foreach (var slot in levelSyncInfo.itemList)
            if (!Server.IsOwn(slot.leaderKey)) slot.leaderKey = 0;
        foreach (var leader in wardensList)
        {
            // Without slots there is no common level.
            if (leader.level > 0 && levelSyncInfo.itemList.Count > 0) leader.level = levelSyncInfo.GetLevel(leader.key);
            SetSkill(leader);
            var presets = leader.potentialInfo.presetInfo;
            while (presets.Count < otherData.leaderPotentialPresetCount) presets.Add(new());
            // The preset is an index from 0: with a count of 3, preset 3 is out of range and falls
            // back to 0.
            if (leader.potentialInfo.preset >= otherData.leaderPotentialPresetCount) leader.potentialInfo.preset = 0;
            TakeOffMissing(leader, Server);
        }
        // Both are written once after the repairs, changed or not, so the result of TakeOffMissing
        // is not needed above.
        SaveData1s(nameof(levelSyncInfo));
        SaveData1s(nameof(wardensList));
    }

    public znCharacterInfoParam? GetCharacterInfo(int key) => wardensList.Find(leader => leader.key == key);

    public void ChangeLeaderCostume(int key, int costumeKey)
    {
        if (GetCharacterInfo(key) is not { } leader) return;
        leader.costumeKey = costumeKey;
        Save(leader);
    }

    public void Save(znCharacterInfoParam leader) => SaveData1s(nameof(wardensList), leader);

    public void Save(znLeaderLevelSyncInfoItemParam slot) => SaveData1s(nameof(levelSyncInfo), nameof(levelSyncInfo.itemList), slot);

    /// <summary>
    /// The preset must be an index within presetInfo, otherwise the indexer throws.
    /// </summary>
    public void SavePotential(znCharacterInfoParam leader, int preset) =>
        SaveData1s(nameof(wardensList), leader, nameof(leader.potentialInfo), nameof(leader.potentialInfo.presetInfo), leader.potentialInfo.presetInfo[preset]);

    public void SavePotentialPreset(znCharacterInfoParam leader) =>
        SaveData1s(nameof(wardensList), leader, nameof(leader.potentialInfo), nameof(leader.potentialInfo.preset));

    /// <summary>Gives a character the skill that its row begins with, unless it has it.</summary>
    public static void SetSkill(znCharacterInfoParam leader)
    {
        // Only the first equipped skill is compared. If it differs, the whole list is replaced, so
        // other equipped skills go too; without a row, or skills in it, nothing changes.
        if (Need<znDataInfoCharacter>(leader.key)?.skillKeyList is not [var first, ..] || leader.skillEquipInfoList is [var equipped, ..] && equipped.key == first) return;
        leader.skillEquipInfoList = [new() { key = first, slotIndex = 0 }];
    }

    /// <summary>Removes from a character everything that the player does not have. True when there was anything.</summary>
    public static bool TakeOffMissing(znCharacterInfoParam character, znLocalServer server)
    {
        // A worn item needs a record above level 0, whereas a skill need only exist in the table.
        var taken = character.itemEquipInfo.RemoveAll(worn => !server.db_item.itemInfoList.Exists(item => item.key == worn.key && item.level > 0))
            + character.skillEquipInfoList.RemoveAll(equipped => Find<znDataInfoSkill>(equipped.key) is null);
        // The pattern also catches null, so a weapon without a record is taken off like one at
        // level 0.
        if (character.specialWeaponInfo.key != 0 && server.db_specialweapon.GetSpecialWeaponInfo(character.specialWeaponInfo.key) is not { level: > 0 })
            (character.specialWeaponInfo, taken) = (new(), taken + 1);
        if (character.costumeKey != 0 && !server.CanWear(character, character.costumeKey)) (character.costumeKey, taken) = (0, taken + 1);
        // Comes after the costume check, which may have set the key to 0; dressing again does not
        // count in the result.
        InitSkin(character);
        return taken > 0;
    }

    /// <summary>Dresses a character that wears nothing.</summary>
    public static void InitSkin(znCharacterInfoParam character)
    {
        if (character.costumeKey != 0 || Need<znDataInfoCharacter>(character.key) is not { } row) return;
        if (row.costumeGroup is null) Log.Error($"Character {row._key} has no costumes");
        else if (row.costumeGroup.costumeList is [var first, ..]) character.costumeKey = first._key;
    }
}
