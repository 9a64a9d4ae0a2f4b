using static Wardens.Game.StartStep;

namespace Wardens.Game;

public sealed partial class znGlobalObject
{
    /// <summary>What is asked once the player has signed in, one after the other; the last answer opens the lobby.</summary>
    static readonly StartStep[] LoginRequests =
    [
        Call("znGameDB", () => znFBManager.Instance.game.SaveDeviceInfo()),
        Until("documents", () => znLocalServer.Instance.Load(), () => znLocalServer.Instance.complete, isConnecting: true),
        Call("znLocalServer", () => znLocalServer.Instance.LoadPostProcess()),
        NotBuilt("/AccountBuffInfos"), NotBuilt("/ItemInfos"), NotBuilt("/RuneInfos"), NotBuilt("/SkillInfos"), NotBuilt("/SpecialWeaponInfos"),
        NotBuilt("/CostumeInfos"), NotBuilt("/LeaderInfos"), NotBuilt("/WorldMapClearInfos"), NotBuilt("/PostInfos"), NotBuilt("/ContentsInfo"),
        NotBuilt("/SubQuestInfos"), NotBuilt("/TrialInfo"), NotBuilt("/RequestBoardInfos"), NotBuilt("/QuestInfos"), NotBuilt("/InventoryInfos"),
        NotBuilt("/ShopInfos"), NotBuilt("/ShopPersonalInfos"), NotBuilt("/DeckInfos"), NotBuilt("/GuideQuestInfo"), NotBuilt("/RelationInfos"),
        NotBuilt("/ArtifactInfos"), NotBuilt("/CommonPassInfos"), NotBuilt("/RelayShopInfos"), NotBuilt("/BattlePassInfo"), NotBuilt("/PortraitInfos"),
        NotBuilt("/TutoDoneInfos"), NotBuilt("/EventInfoCheckData"), NotBuilt("/AttendPassInfos"), NotBuilt("/GachaPickUpInfos"), NotBuilt("/storyInfo"),
        NotBuilt("/ExChangeInfos"), NotBuilt("/IllustInfos"), NotBuilt("/IllustBookInfos"), NotBuilt("/VIPInfos"), NotBuilt("purchase-event infos"),
        NotBuilt("/RankingInfos"), NotBuilt("znRankingManager"), NotBuilt("/znWP_GetTimerInfos"), NotBuilt("/login"),
    ];

    /// <summary>Fetches the player's state; the player's own data loads again through it.</summary>
    public IEnumerator<Wait> C_LoginReq() => RunSteps(LoginRequests);
}
