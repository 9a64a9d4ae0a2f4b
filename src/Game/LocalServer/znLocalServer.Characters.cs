namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>The main character or a warden, also one that the player does not have.</summary>
    public znCharacterInfoParam? GetLeaderInfo(int key) => db_player.info.key == key ? db_player.info : db_leader.GetCharacterInfo(key);

    /// <summary>True for the captain, and for a warden who has come to the watch.</summary>
    public bool IsOwn(int key) => GetLeaderInfo(key) is { level: > 0 };

    /// <summary>Saves a character where it belongs.</summary>
    public void SaveLeaderInfo(znCharacterInfoParam character)
    {
        if (character == db_player.info) db_player.SaveInfo();
        else db_leader.Save(character);
    }

    /// <summary>Raises the main character for gold, one level or several.</summary>
    public znResultCode CharacterLevelUp(znCharacterLevelUpPacket.RequestData data)
    {
        var level = db_player.info.level;
        if (data.addLevel < 1 || data.addLevel > otherData.playerMaxLevel - level) return Refuse("Server Max Level");
        if (!ConsumeGoods(znE_GOODS_TYPE.Gold, znGrowthFormula.GetNextExp(level, data.addLevel))) return Refuse("DB CharacterLevelUp 에러");
        return RaiseCaptain(data.addLevel, data.isRepeat);
    }

    znResultCode RaiseCaptain(int levels, bool isRepeat)
    {
        var level = db_player.info.level;
        db_player.AddLevel(levels);
        znAnalyticsManager.Instance.EventDataHeroLevelUp(level, db_player.info.level);
        UpdateQuest(znE_QUEST_TYPE.Character, "Level", "", levels);
        UpdateQuest(znE_QUEST_TYPE.Character, "TotalLevel", "", 0);
        return Answer(new znCharacterLevelUpPacket.ResponseData { level = db_player.info.level, exp = db_account.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold), isRepeat = isRepeat });
    }

    /// <summary>Dresses the main character.</summary>
    public znResultCode CharacterCostumeChange(znCharacterCostumeChangePacket.RequestData data)
    {
        if (!CanWear(db_player.info, data.costumeKey)) return Refuse($"Nobody gave the player the costume {data.costumeKey}");
        db_player.ChangeCostume(data.costumeKey);
        return Answer(new znCharacterCostumeChangePacket.ResponseData { costumeKey = data.costumeKey });
    }

    /// <summary>Dresses a warden.</summary>
    public znResultCode LeaderCostumeChange(znLeaderCostumeChangePacket.RequestData data)
    {
        if (db_leader.GetCharacterInfo(data.leaderKey) is not { } leader || !CanWear(leader, data.costumeKey))
            return Refuse($"Nobody gave the player the costume {data.costumeKey}");
        db_leader.ChangeLeaderCostume(data.leaderKey, data.costumeKey);
        return Answer(new znLeaderCostumeChangePacket.ResponseData { leaderKey = data.leaderKey, costumeKey = data.costumeKey });
    }

    /// <summary>True for a costume of the character that it has from the start or that the player owns.</summary>
    public bool CanWear(znCharacterInfoParam character, int costumeKey) =>
        Find<znDataInfoCharacter>(character.key)?.costumeGroup?.GetCostumeData(costumeKey) is { } costume
        && (costume.isDefault || db_costume.GetCustumeInfo(costumeKey) is { isGet: true });
}
