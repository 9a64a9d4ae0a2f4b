/*
 * Keeps the main character's sheet and stat levels, which are saved apart, each under its field
 * name. Changes go into memory first and are then saved, because the save call gets just a name
 * and no value. A first login fills the fields, while the later hooks fit a loaded character to
 * the tables.
 */
namespace Wardens.Game;

/// <summary>The main character.</summary>
public sealed class znDB_Player : znDB_GameBase
{
    public znCharacterInfoParam info = new();
    public znStatLevelInfo stats = new();
    public int grade;

    public override void FirstLogin()
    {
        (info.key, info.level, info.uid) = (otherData.playerCharacter, 1, znDB_Account.GetUID());
        for (var stat = znE_STAT.Attack; stat < znE_STAT.Count; stat++) stats.SetValue(stat, 1);
        grade = Need<znDataInfoCharacter>(info.key)?.grade ?? 0;
    }

    public override void Init() => znDB_WardenLeader.InitSkin(info);

    public override void FollowTables()
    {
        // A character that the table still knows stays as it is. Otherwise the costume goes back
        // to 0 together with the key.
        if (Find<znDataInfoCharacter>(info.key) is not null) return;
        (info.key, info.costumeKey) = (otherData.playerCharacter, 0);
        SaveInfo();
    }

    public override void LoadPostProcess()
    {
        var forgotten = info.skillEquipInfoList.RemoveAll(equipped => Server.db_skill.GetSkillInfoParam(equipped.key) is not { level: > 0 });
        // TakeOffMissing stands first because || would skip it whenever a skill had already been
        // removed.
        if (znDB_WardenLeader.TakeOffMissing(info, Server) || forgotten > 0) SaveInfo();
    }

    public override void FirstLoginLoadPostProcess() => Server.UpdateQuest(znE_QUEST_TYPE.Character, "Level", "", 1);

    public void AddLevel(int levels)
    {
        info.level += levels;
        SaveInfo();
    }

    public void SaveInfo() => SaveData1s(nameof(info));

    public void AddStatLevel(znE_STAT stat, int levels)
    {
        stats.AddValue(stat, levels);
        SaveStat();
    }

    public void SaveStat() => SaveData1s(nameof(stats));

    public int GetStatLevel(znE_STAT stat) => stats.GetLevel(stat);

    public void ChangeCostume(int costumeKey)
    {
        info.costumeKey = costumeKey;
        SaveInfo();
    }
}
