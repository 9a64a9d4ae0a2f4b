/*
 * Brings the game into the state that a named layout needs, then opens the layout with sample
 * data. Show loads it as a template, and its components, or for some layouts the name, decide the
 * way. A bare part is cloned at once; the rest first get a lobby, through Start or BackToLobby.
 * Battles, lessons, cut-ins and talks then branch off, and other screens open as a panel, popup or
 * page. What these are about comes from Subjects and Samples, whose entries are functions, so that
 * Player and the tables are read at the moment of opening and not when the class is loaded.
 */
namespace Wardens.Game;

/// <summary>Shows any layout as the game would, without playing up to it.</summary>
public static partial class Showcase
{
    /// <summary>Opens a screen in the lobby, for a player who has a little of everything. A part of a screen is shown alone, and a scene runs as in the game.
    /// False when there is no such layout.</summary>
    public static bool Show(string name)
    {
        if (App.Current.Assets.LoadNow<Node>(name) is not { } template) return false;
        var (isCutIn, isTalk, isLesson) = (template.Get<znTimeline>() is not null, template.Get<znUIBattleDialog>() is not null, template.Get<znTutorial>() is not null);
        // What passes this test is a mere part, so it needs neither a login nor a lobby and leaves
        // the current screen as it is. It hangs under the Message node, unless it has a UiRoot
        // within it or is a scene; then it gets no parent.
        if (template.Get<znUIBase>() is null && !isCutIn && !isTalk && !isLesson && name is not ("LobbyScene" or "BattleScene" or "TestScene"))
        {
            template.Clone(template.GetAll<UiRoot>().Count == 0 && template.Get<znSceneBase>() is null ? Ui.GetNode(znUINode.Message) : null);
            return true;
        }
        // From a battle the way leads back to the lobby, and from any other place the game is
        // started and logged in. When the lobby is already open neither happens, so showing one
        // screen after another does not log in again.
        if (Ui.CurPanel<znUIBattle>()) BackToLobby();
        else if (!Ui.CurPanel<znUILobby>())
        {
            Start();
            GreetNobody();
        }
        if (name == "LobbyScene") return true;
        // Tested by name before the lessons below, so that this one goes through FirstNight
        // whatever components its layout has.
        if (name == "Tutorial_Battle") return FirstNight();
        if (name == "TestScene") return Train();
        // A lesson with a BattleTutorial needs a battle around it, so Fight comes first. If that
        // returns false, the tutorial is not run and Show returns false too; other lessons start
        // straight from the lobby.
        if (isLesson) return (template.Get<BattleTutorial>() is null || Fight(otherData.battleStageKey, Lamp)) && znTutorialManager.Instance.RunTutorial(name);
        if (isCutIn) return CutIn(template);
        if (isTalk) return Talk(template);
        if (name == "BattleScene") return Fight(otherData.battleStageKey, Lamp);
        // From here on the template has a znUIBase, hence the "!": one without it was cloned
        // above, or has returned as a scene, lesson, cut-in or talk.
        if (ShowInBattle(name, template.Get<znUIBase>()!)) return true;
        // The line-up screen needs a battle that is ready.
        Player.battleInfo.SetData(otherData.battleStageKey, 0, Player.GetStageClearStep() + 1, 0);
        // The first match wins, so boxes that need texts or callbacks are tested before the
        // general znUIPanel and znUIPopup. A tab page opens through the first panel in Paged that
        // holds it, with its index passed on as metadata; a page without an owner goes on to the
        // later tests. The lobby falls through to the end, as it is already open.
        if (template.Get<znUIOfferMessageBox>() is not null)
            Ui.OfferMessageBox(znGameText.GetText("GT_GoodsName_Gold"), znGameText.GetText("Gold"), () => { }, () => { }, znE_GOODS_TYPE.Crystal, 300, znGameText.GetText("GT_OK"));
        else if (template.Get<znUIAdCard>() is not null) Ui.ShowAdCard(_ => { });
        else if (template.Get<znUIMessageBox>() is not null) Ui.MessageBoxGameText("GT_GameQuit", () => { }, () => { });
        else if (template.Get<znUITalkBox>() is not null) Speak((znUITalkBox)Ui.CreatePopup(name)!);
        else if (template.Get<znUITapPanel>() is not null && Array.Find(Paged, panel => TabOf(panel, name) >= 0) is { } owner)
            Open(owner, App.Current.Assets.LoadNow<Node>(owner)!.Get<PagedPanel>()!)?.AddMeta(znUIMetaType.Tap, TabOf(owner, name));
        else if (template.Get<znUIPanel>() is { } panel and not znUILobby) Open(name, panel);
        else if (template.Get<znUIPopup>() is { } popup) Ui.CreatePopup(name, Subject(popup))?.AddMeta(znUIMetaType.key, 1);
        else if (template.Get<znUILobby>() is null) ShowPage(znUIManager.Make<znUIBase>(name, Ui.GetNode(znUINode.Popup))!);
        return true;
    }

    /// <summary>Panels with pages. A page is opened in its panel, which fills it.</summary>
    static readonly string[] Paged = ["UIL_CharacterPanel", "UIL_WardenPanel", "UIL_WardenListPanel", "UIL_WardenRuneLab", "UIL_RankingInfoPanel", "UITrialPanel"];

    /// <summary>
    /// Gives the index of a page within its panel: 0 is a hit, and a negative number means that the
    /// panel does not hold it. Each name in Paged must be a layout with a PagedPanel, or the search
    /// in Show throws here.
    /// </summary>
    static int TabOf(string panel, string page) => App.Current.Assets.LoadNow<Node>(panel)!.Get<PagedPanel>()!.TabOfPage(page);

    /// <summary>
    /// The lookup takes the exact type of the panel, so a class derived from a listed one is not
    /// found. A panel that is not in Subjects is opened with null.
    /// </summary>
    static znUIBase? Open(string name, znUIPanel panel) => Ui.CreatePanel(name, Subjects.GetValueOrDefault(panel.GetType())?.Invoke());

    /// <summary>Plays up to the lobby.</summary>
    public static void Start()
    {
        // The order matters: the login waits until loading is complete, and its callback does
        // nothing if the login scene is no longer current. Fill runs after the lobby has been
        // reached, so the lobby is loaded once more to be built on the filled account.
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

    /// <summary>Keeps the popups of the day from opening over the screen.</summary>
    static void GreetNobody()
    {
        // Acts on the current scene, so the lobby must be loaded before this is called, as Start
        // and EnterLobby do. A scene loaded afterwards would still have its jobs.
        znGlobalObject.curScene!.StopJobs();
        (Server.db_account.isAttendance, Server.db_attendPass.passInfo.rewardDay) = (false, 2);
        // Asked only after the server's fields are set, so that the answers are made from the new
        // values.
        znAttendanceInfoPacket.Request();
        znAttendPassInfosPacket.Request();
    }

    static void BackToLobby()
    {
        znSceneLoader.LoadLobbyScene();
        // The lobby may already be open when it is loaded again, and then the condition below
        // could hold at once for the old panel. One step is made before it is first tested.
        App.Current.Step();
        App.Current.Run(() => Ui.CurPanel<znUILobby>());
    }

    /// <summary>Fills a page of draws with a sample package.</summary>
    static void ShowPage(znUIBase page)
    {
        page.ShowUI(true);
        // A page of neither kind is only shown. First throws when the tables have no package with
        // the wanted reward type.
        if (page is znUIGachaBase draws) draws.SetData([Bell]);
        else if (page is znUIGacha pickUp) pickUp.InitData(All<znDataInfoShopPackage>()
            .First(package => package.rewardType == (page is znUIPickUpGachaCharacter ? znRewardType.Leader : znRewardType.SpecialWeapon)));
    }

    static void Speak(znUITalkBox talk)
    {
        (talk.Speaker, talk.illustCharacterKey, talk.Lines) = ("GT_Name_Odda", 10210001, "GT_Say_Odda_1 GT_Say_Odda_2");
        // Comes after the speaker, picture and lines are set. Lines holds two text keys parted by
        // a space, and the callback closes the popup.
        talk.SetData(Ui.ClosePopup);
    }

    /// <summary>
    /// Searched anew at each read. The BatchOffer sample also takes dataList[1], so this package
    /// needs at least two entries there.
    /// </summary>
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
        [typeof(WardenChoiceItem)] = () => new WardenChoiceItem(Bag(350006, 1)),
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
        [typeof(znDataInfoBase)] = () => Find<znDataInfoShop>(11)!,
        [typeof(BatchOffer)] = () => new BatchOffer(Bell, Bell.dataList[1], 10, 10, IsGacha: true),
        [typeof((int, List<znRewardInfoParam>))] = () => (Bell._key, All<znDataInfoCharacter>()
            .Where(row => row.characterType == znCharacterType.WardenLeader).OrderByDescending(row => row.grade is 4 or 5).Take(9).Append(Find<znDataInfoCharacter>(10210024)!)
            .Select(row => new znRewardInfoParam(znRewardType.Leader, row._key)).ToList()),
        [typeof(Presentation)] = () => new Presentation(10210001, IsLeaderStone: true, () => { }),
        [typeof(IReadOnlyList<znRewardInfoParam>)] = () => All<znDataInfoReward>()
            .Where(reward => reward.type is not (znRewardType.None or znRewardType.CashProduct or znRewardType.TimeReward or znRewardType.Leader))
            .GroupBy(reward => reward.type).SelectMany(kind => kind.DistinctBy(reward => reward.value).Take(4)).Select(reward => reward.GetInfoParam()).ToList(),
    };

    /// <summary>
    /// Builds an item from the key and count alone, so a popup about an item does not depend on
    /// what lies in the player's own lists.
    /// </summary>
    static znInventoryItemInfo Bag(int key, int count)
    {
        var item = new znInventoryItemInfo();
        item.SetData(new() { key = key, count = count });
        return item;
    }

    static object? Subject(znUIPopup popup)
    {
        // Climbs the base types to znUIPopup<T> and asks Samples for exactly that T. For
        // znUIOfflineRewardPopup the first step is not generic, and the second is
        // znUIPopup<double>, so the sample is 31320 seconds, or 8 hours 42 minutes. A T without a
        // sample throws, so a new kind of subject needs an entry in Samples.
        for (var type = popup.GetType(); type is not null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(znUIPopup<>))
                return Samples.TryGetValue(type.GenericTypeArguments[0], out var sample) ? sample()
                    : throw new InvalidDataException($"{popup.GetType().Name} is about a {type.GenericTypeArguments[0].Name}, and Showcase.Samples has none to show");
        // No generic base was met, as with znUIImmediatelyTimeRewardPopup, so the popup is opened
        // without a subject.
        return null;
    }

    /// <summary>A list of wardens that lets all of them through.</summary>
    sealed class Everybody : znLeaderFilterTarget
    {
        public znAttrFlags<znAttributeType> attributes { get; } = new(znAttributeType.Filter_All);

        public znAttrFlags<znClassFilter> classes { get; } = new(znClassFilter.All);

        /// <summary>
        /// Ignores the choice, so both filters stay at all for as long as the popup is open.
        /// </summary>
        public void SetFilter(ulong attribute, ulong classType)
        {
        }
    }
}
