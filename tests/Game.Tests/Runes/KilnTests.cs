/*
 * Plays the kiln through its buttons, from the first draw until the first grade is complete and
 * the next one opens. The test draws with ArtifactTicket goods and levels up by turns, then hands
 * in spare copies of a finished artifact. Take and EndResult close the popups that follow a draw
 * or a level-up, and they must run before the next button is pressed. State is read from Player,
 * and what the player sees from the scene.
 */
namespace Wardens.Game.Tests;

/// <summary>The kiln, as the player uses it.</summary>
public sealed class KilnTests : SignedInTest
{
    public KilnTests()
    {
        Game.Named();
        Guide(60);
        Game.Wait(1);
        Ui.AllClosePopup();
    }

    static int Highest => otherData.artifactMaxLevel;

    static List<znArtifactInfoParam> OfGrade(int grade) => Player.artifactInfo.infoList.FindAll(artifact => Find<znDataInfoArtifact>(artifact.key)!.grade == grade);

    [Fact]
    public void The_kiln_gives_the_next_grade_once_all_its_artifacts_are_complete()
    {
        // The fixed seed lets the random results repeat from run to run.
        DataHost.Now = DataHost.Now with { Random = new Random(7) };
        Give(znE_GOODS_TYPE.ArtifactTicket, 2000);
        Ui.CreatePanel("UI_ArtifactPanel");
        Game.Wait(0.5);
        Assert.False(Shows("BtnLevelupAll"));
        var (power, isFirst) = (Player.GetTotalCombat(), true);
        // Draws and level-ups take turns until the kiln reaches level 2. The inner loop checks the
        // level as well, since a level-up may be what raises it.
        while (Player.artifactInfo.level == 1)
        {
            Game.Press("BtnSummon_Max");
            Take();
            if (isFirst)
            {
                // A single try: the first ones always succeed.
                var artifact = OfGrade(1).Find(artifact => artifact.level > 0)!;
                // Kept as a number because the artifact object itself changes with the level-up,
                // which uses one copy.
                var copies = artifact.count;
                Game.Press("UIArtifactListItem0/BtnLevelup");
                Assert.Equal((2, copies - 1), (artifact.level, artifact.count));
                EndResult();
            }
            isFirst = false;
            while (Player.artifactInfo.level == 1 && Shows("BtnLevelupAll"))
            {
                Game.Press("BtnLevelupAll");
                EndResult();
            }
        }
        Assert.All(OfGrade(1), artifact => Assert.Equal((Highest, 0f), (artifact.level, artifact.count)));
        Assert.True(Player.GetTotalCombat() > power);
        Assert.Equal(2, Player.artifactInfo.level);

        // The list has gone on to the new grade; a touch leads back.
        Assert.Equal($"{OfGrade(2).Sum(artifact => artifact.level)}/{OfGrade(2).Count * Highest}", Game.TextOf("txtExp"));
        Game.Press("Grade1");
        Assert.Equal($"Lv.{Highest}", Game.TextOf("UIArtifactListItem0/txtLevel"));

        // Copies of an artifact at the highest level are worth tags.
        Give(znRewardType.Artifact, OfGrade(1)[0].key, 3);
        Game.Wait(0.5);
        Ui.AllClosePopup();
        // Read only after the gift has arrived and its popups are closed, so that the difference
        // comes from the exchange alone: three copies, three tags.
        var tags = Held(znE_GOODS_TYPE.ArtifactTicket);
        Ui.CurPanel<znUIArtifactPanel>()!.SetData();
        Game.Press("Grade1");
        Game.Press("UIArtifactListItem0/BtnExchange");
        Assert.Equal((tags + 3, 0f), (Held(znE_GOODS_TYPE.ArtifactTicket), OfGrade(1)[0].count));
        Take();
        Assert.Equal([], Game.Lines);
    }

    bool Shows(string name) => Game.App.Scene.Find(name) is not null;

    void Take()
    {
        Game.Await("UIPopupReward/BtnGet");
        Game.Press("UIPopupReward/BtnGet");
        Game.Wait(0.3);
    }

    /// <summary>Waits for the waves of light, and takes the tags that came back.</summary>
    void EndResult()
    {
        Game.Await("UIArtifactLevelupResultPopup/BtnOk");
        Game.Press("UIArtifactLevelupResultPopup/BtnOk");
        Game.Wait(0.2);
        // Not every level-up brings tags back, so the reward popup is taken only if it is there.
        if (Shows("UIPopupReward")) Take();
    }
}
