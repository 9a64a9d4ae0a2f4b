using static Wardens.Game.znDataInfoManager;

namespace Wardens.Game.Tests;

/// <summary>All tutorials, played by somebody who presses what he is shown.</summary>
public sealed class LessonTests : SignedInTest
{
    static znUIManager Ui => znUIManager.Instance;

    static znTutorialManager Tutorials => znTutorialManager.Instance;

    [Theory]
    [InlineData(2, "Tutorial_GachaCharacter", "BtnShop BtnGachaBatch BtnGachaStart BtnExit")]
    public void It_leads_from_the_lobby_to_the_deed(int quest, string name, string pressed)
    {
        Begin(quest);
        Game.App.Run(() => Tutorials.isRun);
        Assert.Equal(name, Tutorials.current!.Node.Name);
        Assert.Equal(pressed, string.Join(' ', Follow()));
        Assert.True(Player.guideQuestInfo.IsComplete());
        Game.Back();
        Assert.Equal(znGameText.GetText("GT_GameQuit"), Game.Box);
    }

    /// <summary>Leads the player to a quest of the guide, of which he knows nothing yet. All quests before have paid.</summary>
    void Begin(int quest)
    {
        Game.Named();
        TestGame.EndOffers();
        var rewards = new List<znRewardInfoParam>();
        for (var paid = 1; paid < quest; paid++) znGameUtil.GetRewardInfoParamFromGroup(Find<znDataInfoQuest>(paid, znDataInfoType.GuideQuest)!.rewardGroupKey, rewards, isAll: true);
        Server.ProcessRewards(rewards);
        var guide = Server.db_account.guideQuest;
        guide.NewData(znE_QUEST_GROUP_TYPE.Guide, Find<znDataInfoQuest>(quest, znDataInfoType.GuideQuest)!, Server);
        guide.value = 0;
        guide.TutoDone(false);
        znGuideQuestInfoPacket2.Request();
    }

    /// <summary>Presses what the arrow points at, and listens to whoever speaks, up to the end.</summary>
    List<string> Follow()
    {
        var pressed = new List<string>();
        var name = Tutorials.current!.Node.Name;
        for (var i = 0; Tutorials.current?.Node.Name == name; i++)
        {
            Assert.True(i < 300, $"{name} does not end after {string.Join(' ', pressed)}");
            if (Tutorials.current.Node.Find("GuideArrow") is var _ && Pointed() is { } shown)
            {
                pressed.Add(shown.Name);
                Game.Press(shown.Name, Center(shown));
            }
            else if (Tutorials.current.Node.GetAll<znUITalkBox>().FirstOrDefault(box => box.ActiveInTree) is { } talk) Game.Press("BG", Center(talk.Node.Find("BG")!));
            else if (Ui.CurPopup<znUIPopup>() is { } popup && !Tutorials.current.Node.Get<Image>()!.Enabled) Close(popup);
            else Game.Wait(0.1);
        }
        return pressed;
    }

    /// <summary>What the arrow of the tutorial stands on.</summary>
    static Node? Pointed() => Tutorials.current!.Node.GetAll<Mirror>().Select(mirror => mirror.Node).FirstOrDefault(node => node.ActiveInTree && node.Find("GuideArrow") is not null);

    void Close(znUIPopup popup)
    {
        if (popup is znUIGachaDirecting) Game.Press(Game.App.Scene.Find("BtnIntroStart") is null ? "Confirm" : "BtnIntroStart");
        else Game.Press("BtnClose", new Vector2(640, 90));
    }

    static Vector2 Center(Node node) => Vector2.Transform(node.Rect!.Local.Center, node.Flat);
}
