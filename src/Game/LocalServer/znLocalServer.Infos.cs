/*
 * Builds the answers that report the player's current state, from items and wardens to shops and
 * passes. Nearly all methods follow one path: read a db_ document held by the server, put its
 * objects into a response packet and return what Answer gives. Nothing here changes or saves a
 * document, so a handler must make its change first and call the matching method afterwards. Two
 * methods leave that path: GuideQuestInfo can refuse, and GoodsInfo goes through Promise and
 * shares the flag _isPurseDue between calls.
 */
namespace Wardens.Game;

/// <summary>The answers that only tell what stands in the documents. Screens and other handlers ask for them after a change as well.</summary>
public sealed partial class znLocalServer
{
    /// <summary>
    /// Asks for the list without the combat power message. ItemCombineAll calls it before its own
    /// answer, which carries the rewards but not the lowered counts of the items used up.
    /// </summary>
    public znResultCode ItemInfos() => ItemInfos(false);

    /// <param name="showMessage">Shows how the combat power changes by it.</param>
    public znResultCode ItemInfos(bool showMessage) =>
        Answer(new znItemInfosPacket.ResponseData { itemInfoList = db_item.itemInfoList, showMessage = showMessage });

    /// <summary>
    /// InventoryUse removes an entry once its count reaches 0, so a used-up item is absent from
    /// this list instead of standing there with 0.
    /// </summary>
    public znResultCode InventoryInfos() => Answer(new znInventoryInfosPacket.ResponseData { itemInfoList = db_account.inventoryItems.infoList });

    public znResultCode RuneInfos() => Answer(new znRuneInfosPacket.ResponseData { runeInfoList = db_rune.runeInfoList, level = db_rune.runeInvenLevel });

    public znResultCode SkillInfos() => SkillInfos(false);

    /// <inheritdoc cref="ItemInfos(bool)"/>
    public znResultCode SkillInfos(bool showMessage) =>
        Answer(new znSkillInfosPacket.ResponseData { skillList = db_skill.skillInfoList, showMessage = showMessage });

    public znResultCode SpecialWeaponInfos() => SpecialWeaponInfos(false);

    /// <inheritdoc cref="ItemInfos(bool)"/>
    public znResultCode SpecialWeaponInfos(bool showMessage) =>
        Answer(new znSpecialWeaponInfosPacket.ResponseData { itemInfoList = db_specialweapon.specialWeaponInfo.infoList, showMessage = showMessage });

    public znResultCode ArtifactInfos() => ArtifactInfos(false);

    /// <inheritdoc cref="ItemInfos(bool)"/>
    public znResultCode ArtifactInfos(bool showMessage) =>
        Answer(new znArtifactInfosPacket.ResponseData { info = db_artifact.artifactInfo, showMessage = showMessage });

    public znResultCode CostumeInfos() => CostumeInfos(false);

    /// <inheritdoc cref="ItemInfos(bool)"/>
    public znResultCode CostumeInfos(bool showMessage) =>
        Answer(new znCostumeInfosPacket.ResponseData { infoParam = db_costume.custumeInfo, showMessage = showMessage });

    /// <summary>
    /// The list is part of custumeInfo, the same object that CostumeInfos sends whole; there is no
    /// separate document for it.
    /// </summary>
    public znResultCode IllustInfos() => Answer(new znIllustInfosPacket.ResponseData { infoParam = db_costume.custumeInfo.singleIllustList });

    public znResultCode IllustBookInfos() => Answer(new znIllustBookInfosPacket.ResponseData { infoParam = db_costume.custumeInfo.illustBookInfoList });

    public znResultCode RelationInfos() => Answer(new znRelationInfosPacket.ResponseData { infoList = db_library.relationWrapper.infoList });

    public znResultCode PortraitInfos() => Answer(new znPortraitInfosPacket.ResponseData { wrapper = db_portrait.portraitInfo });

    /// <summary>
    /// The list goes out unfiltered, including wardens at level 0, which GetOwnLeader treats as not
    /// owned. The level sync goes with it because the level of a warden comes from there.
    /// AddLeaderLevelSync relies on this call to show the warden's new level, as its own answer
    /// holds just the place.
    /// </summary>
    public znResultCode LeaderInfos() => Answer(new znLeaderInfosPacket.ResponseData { leaderList = db_leader.wardensList, levelSyncInfo = db_leader.levelSyncInfo });

    public znResultCode BattleDeckInfos() => Answer(new znDeckInfosPacket.ResponseData { presetInfo = db_deck.presetInfo });

    public znResultCode GetWorldMapClearInfos() => Answer(new znWorldMapClearInfosPacket.ResponseData { stageClearInfo = db_worldmap.stageClearInfo });

    public znResultCode ContentsInfos() => Answer(new znContentsInfoPacket.ResponseData { contentsInfoList = db_contents.contentsInfoList });

    public znResultCode SubQuestInfos() => Answer(new znSubQuestInfosPacket.ResponseData { infoList = db_subquest.subQuestInfoList });

    public znResultCode StoryInfos() => Answer(new znStoryInfosPacket.ResponseData { storyInfoList = db_contents.storyInfoList });

    /// <summary>
    /// The packet takes single values, not the object, so a field added to trialInfo reaches the
    /// receiver only when it is also added here.
    /// </summary>
    public znResultCode TrialInfo()
    {
        var trial = db_contents.trialInfo;
        return Answer(new znTrialInfoPacket.ResponseData { key = trial.key, step = trial.step, startTick = trial.startTick, endTick = trial.endTick });
    }

    public znResultCode RankingInfos() => Answer(new znRankingInfosPacket.ResponseData { infoList = db_contents.rankingContentsInfoList });

    public znResultCode RequestBoardInfos()
    {
        var board = db_requstboard.requestInfo;
        return Answer(new znRequestBoardInfosPacket.ResponseData
        {
            level = board.level, exp = board.exp, freeChangeCount = board.freeChangeCount, addChangeCount = board.addChangeCount, infoList = board.infoList,
        });
    }

    public znResultCode QuestInfos() => Answer(new znQuestInfosPacket.ResponseData { list = db_quest.questTypeInfos });

    /// <summary>
    /// Refuses when the guide quest is null or its key is 0 or less; a key of 1 is already
    /// answered. The pattern sets guide just when it matches, which is why the refusal comes first.
    /// </summary>
    public znResultCode GuideQuestInfo() => db_account.guideQuest is not { key: > 0 } guide ? Refuse("There is no guide quest")
        : Answer(new znGuideQuestInfoPacket2.ResponseData { param = guide, tutorialDone = guide.tutorialDone });

    public znResultCode TutorialDoneInfos() => Answer(new znTutoDoneInfosPacket.ResponseData { infoList = db_account.tutoDoneInfo.infoList });

    public znResultCode PostInfos() => Answer(new znPostInfosPacket.ResponseData { list = db_account.postInfoList.infoList });

    /// <summary>
    /// Gathers the whole shop document in one answer. isAdsRemove is no stored flag of its own but
    /// follows from adsItemInfo.complete.
    /// </summary>
    public znResultCode ShopInfos() => Answer(new znShopInfosPacket.ResponseData
    {
        shopInfo = db_shop.shopInfo, gachaLevelInfo = db_shop.shopGachaLevelInfo, subscriptionInfo = db_shop.shopSubscriptionInfo,
        shopContentsInfo = db_shop.shopContentsInfo, specialRewardInfo = db_shop.shopSpecialRewardInfo, shopVipInfo = db_shop.shopVIPsInfo,
        isFirstPurchase = db_shop.isFirstPurchase, purchaseCount = db_shop.purchaseCount, isAdsRemove = db_shop.adsItemInfo.complete,
    });

    public znResultCode RelayShopInfos() => Answer(new znRelayShopInfosPacket.ResponseData { info = db_relayShop.info });

    public znResultCode ExChangeInfo() => Answer(new znExChangeInfosPacket.ResponseData { exChangeInfo = db_exchange.exChangeGroupInfo });

    public znResultCode VIPInfos() => Answer(new znVIPInfosPacket.ResponseData { vipParam = db_vip.vipParam });

    /// <summary>
    /// Despite the packet's name, this carries the purchase event and nothing from db_vip; VIPInfos
    /// uses the packet without the 2.
    /// </summary>
    public znResultCode PurchaseEventInfos() => Answer(new znVIPInfosPacket2.ResponseData { purchaseEventParam = db_purchaseEvent.purchaseEventParam });

    public znResultCode AccountPlusPackageInfos() =>
        Answer(new znAccountPlusPackageInfosPacket.ResponseData { isDungeonPlus = db_account.isDungeonPlus, isRunePlus = db_account.isRunePlus });

    public znResultCode BattlePassInfos() => Answer(new znBattlePassInfoPacket.ResponseData { param = db_battlepass.battlePassInfo });

    public znResultCode AttendPassInfos() => Answer(new znAttendPassInfosPacket.ResponseData { param = db_attendPass.passInfo });

    public znResultCode CommonPassInfos() => Answer(new znCommonPassInfosPacket.ResponseData { info = db_commonPass.passData, questList = db_commonPass.questList });

    public znResultCode ThreeDayPassInfo() => Answer(new znThreeDayPassInfoPacket.ResponseData { info = db_account.threeDayPassInfo });

    /// <summary>Answers with the purse, once for all changes that a rule makes to it.</summary>
    public znResultCode GoodsInfo()
    {
        // An answer is already pending and will read the purse when it is built, so this change is
        // covered by it. Three calls to ConsumeGoods before that point give one answer with the
        // final amounts.
        if (_isPurseDue) return znResultCode.Success;
        _isPurseDue = true;
        // The purse is read inside the lambda, not here, so that changes made between this call
        // and its run are included.
        return Promise(() =>
        {
            // Cleared before the copy is made, so that a change after this one asks for a new
            // answer; left set, later changes would return Success without being sent.
            _isPurseDue = false;
            // A deep copy fixes the amounts at this moment, so later changes to the live purse
            // don't alter this packet.
            return new znWPGetGoodsInfoPacket.ResponseData { goodsInfo = znDeepCopy.Copy(db_account.goodsInfo) };
        });
    }

    public znResultCode GetAccountBuffInfos() => Answer(new znAccountBuffInfosPacket2.ResponseData { buffInfos = db_account.accountBuff.infoList });
}
