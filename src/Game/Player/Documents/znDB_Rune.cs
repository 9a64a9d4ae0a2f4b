namespace Wardens.Game;

/// <summary>The runes, and which kinds of them the player has ever had.</summary>
public sealed class znDB_Rune : znDB_GameBase
{
    public znCollectInfoParamWrapper collectInfo = new();
    public List<znRuneInfoParam> runeInfoList = [];
    public int runeInvenLevel;

    public override void FollowTables() => Follow(nameof(runeInfoList), runeInfoList, rune => rune.key, All<znDataInfoItem>(), row => row._key, _ => null);

    /// <summary>Repairs runes and wearers that do not match: a rune has at most one wearer, and a character wears at most one rune.</summary>
    public override void LoadPostProcess()
    {
        znCharacterInfoParam[] characters = [Server.db_player.info, .. Server.db_leader.wardensList];
        foreach (var character in characters)
        {
            if (character.runeEquipInfo is not { } worn) continue;
            var rune = GetRuneInfo(worn.uid);
            if (rune is not null && (rune.ownerKey == character.key || !IsWorn(rune)))
            {
                if (rune.ownerKey == character.key) continue;
                rune.ownerKey = character.key;
                SaveOwner(rune);
            }
            else
            {
                character.runeEquipInfo = null;
                Server.SaveLeaderInfo(character);
            }
        }
        foreach (var rune in runeInfoList.Where(rune => rune.ownerKey > 0 && !IsWorn(rune)))
        {
            rune.ownerKey = 0;
            SaveOwner(rune);
        }

        bool IsWorn(znRuneInfoParam rune) => Array.Exists(characters, character => character.key == rune.ownerKey && character.runeEquipInfo?.uid == rune.uid);
    }

    public znRuneInfoParam? GetRuneInfo(ulong uid) => runeInfoList.Find(rune => rune.uid == uid);

    /// <summary>Runes that can be combined: those that are neither worn nor locked.</summary>
    public List<znRuneInfoParam> GetEnableCombineList(znE_ITEM_TYPE type, int grade) => runeInfoList.FindAll(rune =>
        rune.itemType == (int)type && rune is { ownerKey: <= 0, isLock: false } && Find<znDataInfoItem>(rune.key)?.grade == grade);

    /// <summary>The best rune for a character, among its own and those that are not worn.</summary>
    public znRuneInfoParam? GetHighestRune(int ownerKey) => znGameUtil.GetHighestRune(runeInfoList.Where(rune => rune.ownerKey < 1 || rune.ownerKey == ownerKey));

    public int GetRuneInventoryMax() => (int)(otherData.runeMaxCount + runeInvenLevel * otherData.runeInventoryAddPerLevel);

    public bool IsCollectByKey(int key) => collectInfo.collectList.Exists(rune => rune.key == key);

    public bool IsCollectByTypeGrade(znE_ITEM_TYPE type, int grade) => collectInfo.collectList.Exists(rune => rune.type == (int)type && rune.grade == grade);

    public void Save(znRuneInfoParam rune) => SaveData1s(nameof(runeInfoList), rune);
    public void SaveLock(znRuneInfoParam rune) => SaveData1s(nameof(runeInfoList), rune, nameof(rune.isLock));
    public void SaveOwner(znRuneInfoParam rune) => SaveData1s(nameof(runeInfoList), rune, nameof(rune.ownerKey));
    public void SaveOption(znRuneInfoParam rune) => Save(rune);
    public void SaveOption(znRuneInfoParam rune, znItemOptionInfoParam option) => SaveData1s(nameof(runeInfoList), rune, nameof(rune.options), option);
    public void SaveInvenLevel() => SaveData1s(nameof(runeInvenLevel));

    /// <summary>Writes the whole list, as is needed when runes have gone.</summary>
    public void SaveAll() => SaveData1s(nameof(runeInfoList));

    public void SaveCollectRune(znDataInfoItem row)
    {
        if (IsCollectByKey(row._key)) return;
        collectInfo.collectList.Add(new() { key = row._key, type = (int)row.type, grade = row.grade });
        SaveData1s(nameof(collectInfo));
    }
}
