namespace Wardens.Game;

/// <summary>Shows any layout as the game would, without playing up to it.</summary>
public static partial class Showcase
{
    /// <summary>A screen opens in the lobby, for a player who has a little of everything; a part of one stands alone, and a scene leads itself. False when
    /// there is no such layout.</summary>
    public static bool Show(string name)
    {
        if (App.Current.Assets.Now<Node>(name) is not { } template) return false;
        var (isCutIn, isTalk, isLesson) = (template.Get<znTimeline>() is not null, template.Get<znUIBattleDialog>() is not null, template.Get<znTutorial>() is not null);
        if (template.Get<znUIBase>() is null && !isCutIn && !isTalk && !isLesson && name is not ("LobbyScene" or "BattleScene" or "TestScene"))
        {
            template.Clone(template.GetAll<UiRoot>().Count == 0 && template.Get<znSceneBase>() is null ? Ui.GetNode(znUINode.Message) : null);
            return true;
        }
        if (Ui.CurPanel<znUIBattle>()) BackToLobby();
        else if (!Ui.CurPanel<znUILobby>())
        {
            Start();
            GreetNobody();
        }
        if (name == "LobbyScene") return true;
        if (name == "Tutorial_Battle") return FirstNight();
        if (name == "TestScene") return Train();
        if (isLesson) return (template.Get<BattleTutorial>() is null || Fight(otherData.battleStageKey, Lamp)) && znTutorialManager.Instance.RunTutorial(name);
        if (isCutIn) return CutIn(template);
        if (isTalk) return Talk(template);
        if (name == "BattleScene") return Fight(znDataInfoManager.otherData.battleStageKey, Lamp);
        if (ShowInBattle(name, template.Get<znUIBase>()!)) return true;
        // A battle waits for whoever sets out.
        Player.battleInfo.SetData(otherData.battleStageKey, 0, Player.GetStageClearStep() + 1, 0);
        if (template.Get<znUIOfferMessageBox>() is not null)
            Ui.OfferMessageBox(znGameText.GetText("GT_GoodsName_Gold"), znGameText.GetText("Gold"), () => { }, () => { }, znE_GOODS_TYPE.Crystal, 300, znGameText.GetText("GT_OK"));
        else if (template.Get<znUIAdCard>() is not null) Ui.ShowAdCard(_ => { });
        else if (template.Get<znUIMessageBox>() is not null) Ui.MessageBoxGameText("GT_GameQuit", () => { }, () => { });
        else if (template.Get<znUITalkBox>() is not null) Speak((znUITalkBox)Ui.CreatePopup(name)!);
        else if (template.Get<znUITapPanel>() is not null && Array.Find(Paged, panel => TabOf(panel, name) >= 0) is { } owner)
            Open(owner, App.Current.Assets.Now<Node>(owner)!.Get<PagedPanel>()!)?.AddMeta(znUIMetaType.Tap, TabOf(owner, name));
        else if (template.Get<znUIPanel>() is { } panel and not znUILobby) Open(name, panel);
        else if (template.Get<znUIPopup>() is { } popup) Ui.CreatePopup(name, Subject(popup))?.AddMeta(znUIMetaType.key, 1);
        else if (template.Get<znUILobby>() is null) Fill(znUIManager.Make<znUIBase>(name, Ui.GetNode(znUINode.Popup))!);
        return true;
    }

    /// <summary>A page stands in its panel, which fills it.</summary>
    static readonly string[] Paged = ["UIL_CharacterPanel", "UIL_WardenPanel", "UIL_WardenListPanel", "UIL_WardenRuneLab", "UIL_RankingInfoPanel", "UITrialPanel"];

    static int TabOf(string panel, string page) => App.Current.Assets.Now<Node>(panel)!.Get<PagedPanel>()!.TabOfPage(page);

    static znUIBase? Open(string name, znUIPanel panel) => Ui.CreatePanel(name, Subjects.GetValueOrDefault(panel.GetType())?.Invoke());

    /// <summary>Plays up to the lobby.</summary>
    public static void Start()
    {
        App.Current.LoadScene("LoginScene");
        App.Current.Run(() => znGlobalObject.isLoadComplete, 60);
        znAccountManager.Instance.Login(znLoginType.Guest, () => (znGlobalObject.curScene as znLoginScene)?.LoginRequest(), Log.Error);
        ToLobby();
        Fill();
        BackToLobby();
    }

    /// <summary>Leads back to the lobby, where nothing opens by itself.</summary>
    public static void EnterLobby()
    {
        BackToLobby();
        GreetNobody();
    }

    /// <summary>The gifts of the day would open over what is to be seen.</summary>
    static void GreetNobody()
    {
        znGlobalObject.curScene!.StopJobs();
        (Server.db_account.isAttendance, Server.db_attendPass.passInfo.rewardDay) = (false, 2);
        znAttendanceInfoPacket.Request();
        znAttendPassInfosPacket.Request();
    }

    static void BackToLobby()
    {
        znSceneLoader.LoadLobbyScene();
        App.Current.Step();
        App.Current.Run(() => Ui.CurPanel<znUILobby>());
    }

    static znLocalServer Server => znLocalServer.Instance;

    /// <summary>Gives the player a captain, some wardens, a little of all goods, and something to do. The server has it all, and its answers fill the screens: so
    /// every button works as in the game.</summary>
    public static void Fill()
    {
        var (account, captain, watch) = (Server.db_account, Server.db_player.info, Server.db_leader.wardensList.Take(5).ToList());
        znAccountManager.Instance.data!.nickName = "Rowan";
        captain.level = 24;
        foreach (var goods in Enum.GetValues<znE_GOODS_TYPE>().SkipLast(1)) account.goodsInfo.SetGoods(goods, 128400 / ((int)goods * 3 + 1), false);
        account.goodsInfo.leaderStone.infoList.Clear();
        foreach (var leader in watch)
        {
            (leader.level, leader.uid) = (12, znDB_Account.GetUID());
            var row = Need<znDataInfoCharacter>(leader.key)!;
            account.goodsInfo.AddLeaderStone(row.attribute, row._key, row.grade);
        }
        foreach (var (place, leader) in Server.db_leader.levelSyncInfo.itemList.Zip(watch.Take(4))) (place.leaderKey, place.level) = (leader.key, leader.level);
        account.profileLeaders.HeadKey = captain.key;
        account.profileLeaders.infoList.ReplaceWith(watch.Take(otherData.maxProfileLeaderCount).Select(leader => leader.key));
        Server.db_worldmap.stageClearInfo.clearIndex = 11;
        Server.db_deck.GetDeckList(0)!.ReplaceWith([new() { key = captain.key, uid = captain.uid },
            .. watch.Take(3).Select((leader, place) => new znDeckPosParam { index = place + 1 + place / 2, key = leader.key, uid = leader.uid })]);
        account.postInfoList.infoList.ReplaceWith(
        [
            new() { id = "1", title = znGameText.GetText("GT_Coupon_Post_Title"), message = znGameText.GetText("GT_Coupon_Post_Message"),
                reward = new(znE_GOODS_TYPE.Gold, 500), remainTime = 9000 },
            new() { id = "2", title = znGameText.GetText("GT_Coupon_Post_Title"), message = znGameText.GetText("GT_Coupon_Post_Message"),
                reward = new(znE_GOODS_TYPE.Crystal, 50), isGet = true, remainTime = 200000 },
        ]);
        foreach (var (i, buff) in account.accountBuff.infoList.Index()) (buff.level, buff.count) = (i * 10, 1 - i / 2);
        foreach (var (i, artifact) in Server.db_artifact.artifactInfo.infoList.Index().Take(4)) (artifact.level, artifact.count) = (i == 3 ? otherData.artifactMaxLevel : i * 3, 2 + i);
        account.guideQuest.NewData(znE_QUEST_GROUP_TYPE.Guide, Need<znDataInfoQuest>(54, znDataInfoType.GuideQuest)!, Server);
        account.guideQuest.value = 5;
        FillGrowth(captain, watch[0]);
        FillRunes(watch[0]);
        FillPasses();
        FillBoard([.. watch.Select(leader => leader.key)]);
        FillShop();
        FillSpoils();
        Tell();
        Player.offlineRewardList.ReplaceWith(Toll(31320));
        Player.immediatelyOfflineRewardList.ReplaceWith(Toll(otherData.immediatelyTimeRewardTime));
        znUIWardenPanel.current = Player.GetCharacterInfo(watch[0].key);
        znRankingManager.Instance.SendRanking(znRankingType.High_Stage, 0, null, null, new znBattleInfoParam { bastionKey = otherData.battleStageKey, sector = 11 });
        znRankingManager.Instance.SendRanking(znRankingType.Ranking_Damage, 148_300, null, null,
            watch.Take(4).Select(leader => new znRankingLeaderInfoParam { key = leader.key, level = leader.level }).ToList());
        znBastionMasterEntrancePacket.Request(2, znDataInfoRankingGroup.GetBastionMasterRankingDataKey(), _ => { });
        FillChat();
    }

    /// <summary>Lets the server tell all that it has, as at the login.</summary>
    static void Tell()
    {
        foreach (var request in (Action[])[.. znGlobalObject.Infos, znThreeDayPassInfoPacket.Request, znAttendanceInfoPacket.Request, znWPGetGoodsInfoPacket.Request]) request();
        // These come with the answer that opens the lobby.
        var (captain, profile) = (znDeepCopy.Copy(Server.db_player.info), Server.db_account.profileLeaders);
        Player.pcInfo.SetData(captain, captain.uid, znAttributeType.Count, null);
        Player.profileLeaders.HeadKey = profile.HeadKey;
        Player.profileLeaders.infoList.ReplaceWith(profile.infoList);
    }

    /// <summary>Puts runes of all grades into the box. A warden wears one of them, another one is locked.</summary>
    /// <param name="sets">How many of each.</param>
    static void FillRunes(znCharacterInfoParam warden, int sets = 1)
    {
        var rows = All<znDataInfoItem>().Where(row => row.type == znE_ITEM_TYPE.Rune).OrderByDescending(row => row.grade).ToList();
        var runes = rows.SelectMany(row => Enumerable.Range(0, sets * (1 + 2 * (rows[0].grade - row.grade))).Select(_ => Server.CreateRune(row))).ToList();
        Server.db_rune.runeInfoList.ReplaceWith(runes);
        if (sets > 1) Server.db_rune.runeInvenLevel = otherData.runeInventoryLevelMax;
        (runes[1].ownerKey, runes[2].isLock) = (warden.key, true);
        warden.runeEquipInfo = new() { uid = runes[1].uid, itemType = runes[1].itemType };
    }

    /// <summary>Gives the captain some gear of each kind and some skills, worn and spare, and a warden some options and a weapon.</summary>
    static void FillGrowth(znCharacterInfoParam captain, znCharacterInfoParam warden)
    {
        captain.itemEquipInfo.Clear();
        captain.skillEquipInfoList.Clear();
        foreach (var kind in Server.db_item.itemInfoList.GroupBy(item => item.itemType))
        {
            foreach (var (i, item) in kind.OrderBy(item => item.key).Take(11).Index()) (item.level, item.count) = (1 + 4 * (i % 3), 1 + i * 5 % 7);
            captain.itemEquipInfo.Add(new() { itemType = kind.Key, key = kind.Min(item => item.key) + 20 });
        }
        foreach (var (i, weapon) in Server.db_specialweapon.specialWeaponInfo.infoList.Where((_, i) => i % 3 != 1).Index()) (weapon.level, weapon.count) = (1 + i % 4, 3 * i % 7);
        warden.reinforce = 3;
        warden.potentialInfo.presetInfo[0].options = [new() { uid = 1, grade = 5, statType = (int)znE_STAT.Attack, value = 0.062f, isPercent = true, isLock = true },
            new() { uid = 2, grade = 2, statType = (int)znE_STAT.HP, value = 0.026f, isPercent = true }];
        warden.specialWeaponInfo = new() { key = Server.db_specialweapon.specialWeaponInfo.infoList[^1].key, itemType = (int)znE_ITEM_TYPE.SpecialWeapon };
        foreach (var (i, skill) in Server.db_skill.skillInfoList.Take(9).Index()) (skill.level, skill.reinforce, skill.count) = (1 + 3 * i % 8, i % 4, 4 * i % 11);
        foreach (var skill in Server.db_skill.skillInfoList.Where(skill => skill.level > 0 && Need<znDataInfoSkill>(skill.key)!.IsActive()).Take(3))
            captain.skillEquipInfoList.Add(new() { key = skill.key, slotIndex = captain.skillEquipInfoList.Count });
    }

    /// <summary>Lets all passes be under way, with some steps taken and some that can be.</summary>
    static void FillPasses()
    {
        var (account, now) = (Server.db_account, znGameUtil.GetServerTime());
        (account.attendance, account.isAttendance) = (5, true);
        foreach (var pass in Server.db_battlepass.battlePassInfo.infoList)
        {
            if (Find<znDataInfoPassRewardSeason>(pass.seasonKey) is not { } season) continue;
            account.goodsInfo.SetGoods(season.pointType, season.levelupCost * 7.68, false);
            pass.normalRewardList.ReplaceWith(season.rewardList.Take(6).Select(step => step._key));
            pass.specialRewardList.ReplaceWith(season.rewardList.Take(4).Select(step => step._key));
            pass.buySpecial = true;
        }
        Server.db_attendPass.passInfo = new() { expireTick = now.Date.AddDays(4).Ticks, day = 4, rewardDay = 4 };
        account.threeDayPassInfo = new() { expireBuyChanceTick = now.AddHours(20).Ticks };
        foreach (var quest in Server.db_commonPass.questList) quest.value = 32;
        foreach (var pass in Server.db_commonPass.passData.infoList) pass.normalRewardIndex = 1;
    }

    /// <summary>Puts a little of everything into the bag, and lets something of each kind be won that can be swept.</summary>
    static void FillSpoils()
    {
        Server.db_account.inventoryItems.infoList.ReplaceWith(All<znDataInfoInventory>().Select((row, i) => new znInventoryItemInfoParam { key = row._key, count = 1 + i * 5 % 12 }));
        var (progress, dungeon, story) = (Server.db_contents, Find<znDataInfoContents>(3)!, All<znDataInfoStoryStage>().First(stage => stage.lastStage));
        for (var step = 1; step <= 2; step++) progress.GetContentsInfo(dungeon.type)!.AddClearInfo(dungeon._key, new() { index = step, grade = (int)znE_GRADE.SR });
        progress.GetStoryInfo(story.FindThisStoryCharacter(), story.index)!.isClear = true;
        progress.trialInfo.step = 1;
    }

    /// <summary>Makes the player a good customer, to whom all offers are open.</summary>
    static void FillShop()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        Server.db_shop.shopPersonalInfo.infoList.ReplaceWith(All<znDataInfoShopPersonal>().Select(row => new znShopPersonalInfoParam { key = row._key, openTick = now }));
        foreach (var bought in Server.db_shop.shopInfo.itemList.Where(item => item.key is 102 or 105 or 110 or 116)) bought.buyCount = 0;
        Server.db_vip.vipParam.vipValue = 1180;
        if (znDataInfoRelayShopGroup.GetValidRelayShopData() is { } chain && Server.db_relayShop.info.GetInfo(chain) is { } state) state.rewardIndex = 3;
        foreach (var thanks in Server.db_purchaseEvent.purchaseEventParam.dataList)
        {
            thanks.sumValue = 7;
            foreach (var goal in thanks.itemList) goal.isComplete = Find<znDataInfoPurchaseEventItem>(goal.itemKey)?.targetValue <= thanks.sumValue;
            thanks.itemList.FirstOrDefault()?.isRewardGet = true;
        }
    }

    /// <summary>A page of the shop shows what it sells.</summary>
    static void Fill(znUIBase page)
    {
        page.ShowUI(true);
        if (page is znUIGachaBase draws) draws.SetData([Bell]);
        else if (page is znUIGacha pickUp) pickUp.InitData(All<znDataInfoShopPackage>()
            .First(package => package.rewardType == (page is znUIPickUpGachaCharacter ? znRewardType.Leader : znRewardType.SpecialWeapon)));
    }

    /// <summary>Lets somebody say something.</summary>
    public static void Chatter() => znFBManager.Instance.community.SendMessage(
        new()
        {
            type = znChatType.Normal, message = "Who joins me at the Old Mill? I bring soup, and somebody who holds the door.",
            nick_name = "Tarn", gameID = "tarn", accountID = "tarn", portrait = 9, frame = 5,
        });

    /// <summary>Gives the player all wardens, a full line, many runes, and everything that can be found.</summary>
    public static void FillWatch()
    {
        var watch = Server.db_leader.wardensList;
        FillRunes(watch[0], sets: 5);
        Server.ProcessRewards(
        [
            .. Player.itemInfoList.Select(item => new znRewardInfoParam(znRewardType.Item, item.key)),
            .. Player.specialWeaponInfoList.Select(weapon => new znRewardInfoParam(znRewardType.SpecialWeapon, weapon.key)),
            .. Player.skillInfoList.Select(skill => new znRewardInfoParam(znRewardType.Skill, skill.key)),
        ]);
        foreach (var leader in watch) (leader.level, leader.uid) = (12, leader.uid > 0 ? leader.uid : znDB_Account.GetUID());
        foreach (var (place, leader) in Server.db_leader.levelSyncInfo.itemList.Zip(watch)) (place.leaderKey, place.level) = (leader.key, 12);
        var captain = Server.db_player.info;
        Server.db_deck.GetDeckList(0)!.ReplaceWith([new() { key = captain.key, uid = captain.uid },
            .. watch.Take(znGameUtil.GetDeckCount()).Select((leader, place) => new znDeckPosParam { index = place + 1, key = leader.key, uid = leader.uid })]);
        foreach (var goods in (znE_GOODS_TYPE[])[znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.RuneTicket]) Server.db_account.goodsInfo.SetGoods(goods, 1e9, false);
        Tell();
    }

    static List<znTimeRewardInfoParam> Toll(double seconds) => znLocalServer.Instance.GetTimeRewardList(seconds);

    /// <summary>Lets everybody say something who can.</summary>
    static void FillChat()
    {
        var (chat, time) = (znFBManager.Instance.community, znGameUtil.GetServerTime());
        Say(chat.systemChatInfoList, new() { type = znChatType.System, message = "The night watch rests on Thursday between 4 and 5." });
        Say(chat.chatInfoList, Other(znChatType.Normal, "Brid", "The Drowned Bell rings back if you hit it. Bring somebody who mends.", 12));
        Say(chat.chatInfoList, Other(znChatType.Proud, "Hale", "Hale has lit the last lamp of Millmoor.", 1));
        Say(chat.chatInfoList, znChatMessageInfo.Create(znChatType.Normal, "I have soup."));
        Say(chat.chatInfoList, Other(znChatType.Normal, "Tarn", "Who joins me at the Old Mill?", -1));
        chat.blockUserDic["shade"] = "Shade";

        static znChatMessageInfo Other(znChatType type, string name, string message, int place) =>
            new() { type = type, nick_name = name, message = message, ranking = place, gameID = name, accountID = name, portrait = name.Length * 2, frame = 5 };

        void Say(List<znChatMessageInfo> room, znChatMessageInfo message)
        {
            message.ticks = (time = time.AddMinutes(7)).Ticks;
            room.Add(message);
        }
    }

    /// <summary>Hangs up requests in each of their states.</summary>
    static void FillBoard(int[] leaders)
    {
        var (board, now) = (Server.db_requstboard.requestInfo, znGameUtil.GetServerTime());
        (board.level, board.exp, board.freeChangeCount) = (4, 205, 2);
        board.infoList =
        [
            Request(10, 31, znRequestState.Proceeding, now.AddMinutes(134), leaders[2]),
            Request(11, 32, znRequestState.Common),
            Request(15, 41, znRequestState.Common),
            Request(5, 21, znRequestState.Complete, now, leaders[0], leaders[1]),
            new(),
        ];

        static znRequestInfoParam Request(int name, int row, znRequestState state, DateTime end = default, params int[] leaders) => new()
        {
            nameKey = name, requestKey = row, rewardKey = row, state = state, endTicks = end.Ticks, leaderKeyList = [.. leaders], requireLeaderCount = 2, requireLeaderLevel = 5,
            requireLeaderAttrList = [new() { type = (int)znAttributeKind.Water, count = 1 }], requireLeaderClassList = [new() { type = (int)znClassKind.Archer, count = 1 }],
        };
    }

    static void Speak(znUITalkBox talk)
    {
        (talk.Speaker, talk.illustCharacterKey, talk.Lines) = ("GT_Name_Odda", 10210001, "GT_Say_Odda_1 GT_Say_Odda_2");
        talk.SetData(Ui.ClosePopup);
    }

    static znDataInfoShopPackage Bell => All<znDataInfoShopPackage>().First(package => package.type == znShopPackageType.CharacterGacha);

    /// <summary>What a panel is about, where it is about one thing.</summary>
    static readonly Dictionary<Type, Func<object>> Subjects = new()
    {
        [typeof(znUIBattleDeckPanel)] = () => true,
        [typeof(znUIContentsInfoPanel)] = () => Find<znDataInfoContents>(5)!,
        [typeof(znUIGrowthDungeonListPanel)] = () => Find<znDataInfoContents>(1)!.group,
        [typeof(znUIRuneDungeonListPanel)] = () => Find<znDataInfoContents>(5)!.group,
        [typeof(znSubQuestUI_DetailPanel)] = () => Find<znDataInfoSubQuestGroup>(2)!,
        [typeof(znSubQuestUI_InfoPanel)] = () => Find<znDataInfoSubQuest>(4)!,
        [typeof(znUIStoryStageInfoPanel)] = () => All<znDataInfoStoryGroup>().First(),
    };

    /// <summary>One thing of each type that a popup can be about.</summary>
    static readonly Dictionary<Type, Func<object>> Samples = new()
    {
        [typeof(object)] = () => znE_GOODS_TYPE.Gold,
        [typeof(double)] = () => 31320d,
        [typeof(UserInfoPacket)] = () => new UserInfoPacket
        {
            nick = "Tarn", accountLevel = 31, selfIntroduce = "Who joins me at the Old Mill?", portraitID = 9, portraitFrameID = 5,
            deckDic = new() { [0] = [.. Player.leaderInfolist.Take(5).Reverse().Select(leader => new DeckCharacterPacket { key = leader.key, level = 40, reinforce = 6 })] },
        },
        [typeof(znBattlePassInfoParam)] = () => Player.battlepass.FirstOrDefault() ?? new() { seasonKey = 1 },
        [typeof(znEventInfoItem)] = () => Player.eventInfo.FirstOrDefault()!,
        [typeof(znE_CONTENTS_OPEN_TYPE)] = () => znE_CONTENTS_OPEN_TYPE.Request,
        [typeof(ContentsSweep)] = () => new ContentsSweep(Find<znDataInfoContents>(3)!, 2),
        [typeof(znDataInfoStoryStage)] = () => All<znDataInfoStoryStage>().First(stage => stage.lastStage),
        [typeof(znDataInfoTrial)] = () => All<znDataInfoTrial>().First(),
        [typeof(TrialMonster)] = () => new TrialMonster(All<znDataInfoCharacter>().First(row => row.characterType == znCharacterType.Boss), 1),
        [typeof(znDataInfoContentsHelpGroup)] = () => All<znDataInfoContentsHelpGroup>().First(),
        [typeof(znSpecialWeaponInfo)] = () => Player.specialWeaponInfoList[0],
        [typeof(IReadOnlyList<RaisedWeapon>)] = () => Player.specialWeaponInfoList.Where(weapon => weapon.level > 1)
            .Select(weapon => new RaisedWeapon(weapon, weapon.level - 1)).ToList(),
        [typeof(znSkillInfo)] = () => Player.skillInfoList[3],
        [typeof(WardenSkill)] = () => new WardenSkill(Player.leaderInfolist[0].skillInfoList[0].info, 2),
        [typeof(IReadOnlyList<ReinforcedSkill>)] = () => Player.skillInfoList.Take(7).Select(skill => new ReinforcedSkill(skill, 0)).ToList(),
        [typeof(znInventoryItemInfo)] = () => Bag(350002, 12),
        [typeof(WardenCall)] = () => new WardenCall(Bag(350006, 1)),
        [typeof(znItemInfo)] = () => Player.itemInfoList[4],
        [typeof(znCharacterInfo)] = () => Player.leaderInfolist[0],
        [typeof(znRuneInfo)] = () => Player.runeInfoList[0],
        [typeof(RuneWish)] = () => new RuneWish((_, _) => { }),
        [typeof(IReadOnlyList<znArtifactLevelupResult>)] = () => Player.artifactInfo.infoList.Take(3)
            .Select((artifact, i) => new znArtifactLevelupResult
            {
                param = new() { key = artifact.key, level = 3 + i },
                prevLeve = 2, tryCount = 2 + i, successCount = 1 + i,
            }).ToList(),
        [typeof(znUIRuneListView)] = () => znUIManager.Make<znUIRuneListView>("RuneListView", Ui.GetNode(znUINode.Panel)!)!,
        [typeof(znLeaderFilterTarget)] = () => new Everybody(),
        [typeof(znDataInfoSector)] = () => Find<znDataInfoStage>(otherData.battleStageKey)!.GetSector(10)!,
        [typeof(znDataInfoRanking)] = () => All<znDataInfoRanking>().First(),
        [typeof(znRequestInfoParam)] = () => Player.requestInfo.infoList[1],
        [typeof(IReadOnlyList<znCharacterInfo>)] = () => Player.leaderInfolist,
        [typeof(znDataInfoShopPackage)] = () => Bell,
        [typeof(znDataInfoShop)] = () => Find<znDataInfoShop>(202)!,
        [typeof(znDataInfoShopSpecialRewardGroup)] = () => All<znDataInfoShopSpecialRewardGroup>().First(),
        [typeof(znDataInfoBase)] = () => Find<znDataInfoRewardGroup>(6005)!,
        [typeof(BatchOffer)] = () => new BatchOffer(Bell, Bell.dataList[1], 10, 10, IsGacha: true),
        [typeof((int, List<znRewardInfoParam>))] = () => (Bell._key, All<znDataInfoCharacter>()
            .Where(row => row.characterType == znCharacterType.WardenLeader).OrderByDescending(row => row.grade is 4 or 5).Take(9).Append(Find<znDataInfoCharacter>(10210024)!)
            .Select(row => new znRewardInfoParam(znRewardType.Leader, row._key)).ToList()),
        [typeof(Presentation)] = () => new Presentation(10210001, IsLeaderStone: true, () => { }),
        [typeof(IReadOnlyList<znRewardInfoParam>)] = () => All<znDataInfoReward>()
            .Where(reward => reward.type is not (znRewardType.None or znRewardType.CashProduct or znRewardType.TimeReward or znRewardType.Leader))
            .GroupBy(reward => reward.type).SelectMany(kind => kind.DistinctBy(reward => reward.value).Take(4)).Select(reward => reward.GetInfoParam()).ToList(),
    };

    static znInventoryItemInfo Bag(int key, int count)
    {
        var item = new znInventoryItemInfo();
        item.SetData(new() { key = key, count = count });
        return item;
    }

    static object? Subject(znUIPopup popup)
    {
        for (var type = popup.GetType(); type is not null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(znUIPopup<>)) return Samples[type.GenericTypeArguments[0]]();
        return null;
    }

    /// <summary>A list of wardens that lets all of them through.</summary>
    sealed class Everybody : znLeaderFilterTarget
    {
        public znAttrFlags<znAttributeType> attributes { get; } = new(znAttributeType.Filter_All);

        public znAttrFlags<znClassFilter> classes { get; } = new(znClassFilter.All);

        public void SetFilter(ulong attribute, ulong classType)
        {
        }
    }
}
