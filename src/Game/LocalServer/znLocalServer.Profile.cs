namespace Wardens.Game;

public sealed partial class znLocalServer
{
    const int MinNameLength = 2, MaxNameLength = 8, MaxIntroduceLength = 30;

    /// <summary>Asks the contents server for a name, and takes the price once the player has it.</summary>
    public znResultCode SetNickName(znSetNicknamePacket.RequestData data)
    {
        var isFirst = znAccountManager.Instance.nickName.Length == 0 || db_account.guideQuest.key == otherData.guideQuestKey;
        var cost = data.isCost ? otherData.nickNameChangeCost : 0;
        if (data.nickName.Length is < MinNameLength or > MaxNameLength) return Refuse("Server Nickname size 비정상!");
        if (!data.isCost && !isFirst || !db_account.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, cost)) return Refuse("A new name is not paid for");
        znVirtualServerManager.instance.SendNickNameDuplicateCheck(data.nickName, reply => Handle(() =>
        {
            var answer = new znSetNicknamePacket.ResponseData { nickName = data.nickName, result = reply.errorCode };
            // The reply can be about an earlier name, and the crystals may be spent by now: then the player keeps his old name.
            if (reply.errorCode == ContentsErrorCode.SUCCESS
                && (reply.nickName != data.nickName || cost > 0 && !ConsumeGoods(znE_GOODS_TYPE.Crystal, cost, znLogReason.D_NickNameChange)))
            {
                answer.result = ContentsErrorCode.NONE;
                znSyncUserDataPacket.RequestProfile();
            }
            return Answer(answer);
        }));
        return znResultCode.Success;
    }

    public znResultCode SetIntroduce(znSetIntroducePacket.RequestData data)
    {
        if (znGameText.CountLetters(data.introduce) > MaxIntroduceLength) return Refuse("Server Introduce size 비정상!");
        db_account.profileIntroduce = data.introduce;
        db_account.SaveIntroduce();
        return Answer(new znSetIntroducePacket.ResponseData { introduce = data.introduce });
    }

    /// <summary>Puts a character onto the profile: the first one as its head, the others into the list.</summary>
    public znResultCode SetProfileLeaderList(znSetProfileLeaderListPacket.RequestData data)
    {
        var shown = db_account.profileLeaders;
        if (shown.HeadKey == data.key || shown.infoList.Contains(data.key)) return Refuse("이미 추가된 주둔지 단장");
        if (GetLeaderInfo(data.key) is not { level: > 0 } || shown.HeadKey != 0 && IsProfileFull) return Refuse($"{data.key} finds no place on the profile");
        if (shown.HeadKey == 0) shown.HeadKey = data.key;
        else shown.infoList.Add(data.key);
        db_account.SaveProfileLeaders();
        return Answer(new znSetProfileLeaderListPacket.ResponseData { key = data.key, headKey = shown.HeadKey, list = shown.infoList });
    }

    /// <summary>Takes a character off the profile. If it was the head, that place stays empty.</summary>
    public znResultCode RemoveProfileLeaderList(znRemoveProfileLeaderListPacket.RequestData data)
    {
        var shown = db_account.profileLeaders;
        if (shown.HeadKey == data.key && data.key != 0) shown.HeadKey = 0;
        else if (!shown.infoList.Remove(data.key)) return Refuse($"{data.key} is not on the profile");
        db_account.SaveProfileLeaders();
        return Answer(new znRemoveProfileLeaderListPacket.ResponseData { key = data.key, headKey = shown.HeadKey, list = shown.infoList });
    }

    /// <summary>Makes a character the head of the profile. The old head goes to the list, if there is a place.</summary>
    public znResultCode SetProfileLeaderHead(znSetProfileLeaderHeadPacket.RequestData data)
    {
        var (shown, prevHead) = (db_account.profileLeaders, 0);
        if (shown.HeadKey == data.key || GetLeaderInfo(data.key) is not { level: > 0 }) return Refuse($"{data.key} cannot be the head of the profile");
        shown.infoList.Remove(data.key);
        if (IsProfileFull) prevHead = shown.HeadKey;
        else if (shown.HeadKey != 0) shown.infoList.Add(shown.HeadKey);
        shown.HeadKey = data.key;
        db_account.SaveProfileLeaders();
        return Answer(new znSetProfileLeaderHeadPacket.ResponseData { key = data.key, list = shown.infoList, prevHead = prevHead });
    }

    /// <summary>Unlocks a portrait whose quest is done. Those for masters of a keep cannot be unlocked this way.</summary>
    public znResultCode PortraitActive(znPortraitActivePacket.RequestData data)
    {
        if (db_portrait.GetPortraitInfo(data.type, data.key) is not { } portrait) return Refuse($"portrait param 이 없음 Key : {data.key}");
        if (portrait is not { isOn: false, conditionType: znE_PORTRAIT_CONDITION_TYPE.Quest } || !portrait.questInfo.IsComplete())
            return Refuse($"The portrait {data.key} cannot be unlocked");
        portrait.isOn = true;
        db_portrait.Save(portrait);
        PortraitInfoItem([portrait]);
        UpdateQuest(znE_QUEST_TYPE.ETC, "Active_Portrait", "", 1);
        return Answer(new znPortraitActivePacket.ResponseData { key = data.key, type = data.type });
    }

    public znResultCode PortraitSelect(znPortraitSelectPacket.RequestData data)
    {
        if (db_portrait.GetPortraitInfo(data.type, data.key) is not { } portrait) return Refuse($"portrait param 이 없음 Key : {data.key}");
        if (!portrait.isOn) return Refuse($"portrait Open되지 않은 Key : {data.key}");
        if (data.type == znE_PORTRAIT_TYPE.Frame)
        {
            db_account.portraitFrameId = data.key;
            db_account.SavePortraitFrame();
        }
        else
        {
            db_account.portraitId = data.key;
            db_account.SavePortrait();
        }
        return Answer(new znPortraitSelectPacket.ResponseData { key = data.key, type = data.type });
    }

    /// <summary>Activates a level of a relation, once all its wardens are in the watch and have the rank that it asks for.</summary>
    public znResultCode RelationActivate(znRelationActivatePacket.RequestData data)
    {
        if (db_library.relationWrapper.infoList.Find(known => known.key == data.key) is not { } relation || Find<znDataInfoRelation>(data.key) is not { } row)
            return Refuse("Server Relation Item 비정상!");
        if (data.activeLevel < 0 || data.activeLevel >= row.collectBuff.Count || relation.activeLevelList.Contains(data.activeLevel)) return Refuse("Server Relation index 비정상!");
        var grade = row.collectBuff[data.activeLevel].Level;
        if (!row.leaderKeyList.TrueForAll(key => db_leader.GetCharacterInfo(key) is { level: > 0 } leader && leader.reinforce >= grade))
            return Refuse($"Not all wardens of the relation {data.key} have the grade {grade}");
        relation.activeLevelList.Add(data.activeLevel);
        db_library.SaveRelation(data.key);
        UpdateQuest(znE_QUEST_TYPE.Library, "Get_Relation", "", 1);
        znAnalyticsManager.Instance.EventDataBondActive($"{data.key}", $"{row.collectBuff[data.activeLevel].Buff}");
        return Answer(new znRelationActivatePacket.ResponseData { param = relation, activeLevel = data.activeLevel });
    }

    /// <summary>Selects one of a character's pictures. The first one is free and has no record: it shows when no other is selected.</summary>
    public znResultCode EquipIllust(znIllustEquipPacket.RequestData data)
    {
        if (Find<znDataInfoSingleIllust>(data.illustKey) is not { } row) return Refuse($"일러스트 키가 없음 : {data.illustKey}");
        var pictures = db_costume.custumeInfo.singleIllustList.FindAll(picture => picture.characterKey == data.characterKey);
        var isOwned = row.index == 1 ? Find<znDataInfoIllustGroup>(row.groupKey)?.characterKey == data.characterKey
            : pictures.Exists(picture => picture.illustkey == data.illustKey && picture.isGet);
        if (!isOwned) return Refuse($"{data.characterKey} has no picture {data.illustKey}");
        foreach (var picture in pictures) picture.isSelect = picture.illustkey == data.illustKey;
        db_costume.SaveCustume();
        return Answer(new znIllustEquipPacket.ResponseData { infoParam = pictures });
    }

    bool IsProfileFull => db_account.profileLeaders.infoList.Count >= otherData.maxProfileLeaderCount;

    void PortraitInfoItem(List<znPortraitInfoParam> portraits) => Answer(new znPortraitInfoItemPacket.ResponseData { list = portraits });
}
