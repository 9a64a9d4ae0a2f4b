/*
 * Tests the simulated captains who share the ranking lists with the player. The first test asks
 * Captains directly for chosen moments and needs no running game. The others sign in, let the game
 * run until answers arrive, and compare the ranking manager's data with the texts on screen. The
 * last one fills ranking cells by hand to see how they show a name that contains markup.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class CaptainTests : GameTest
{
    /// <summary>
    /// A fixed evening from which the days are counted, so the results do not depend on the real
    /// clock.
    /// </summary>
    static readonly DateTime First = new(2030, 1, 5, 20, 0, 0);

    static znRankingManager Rankings => znRankingManager.Instance;

    static Captains Company => Captains.Now;

    /// <summary>
    /// Gives an empty list while there is no ranking, whereas Own gives null, which lets a test
    /// wait for the player's entry.
    /// </summary>
    static IReadOnlyList<znRankingScoreData> List(znRankingType type) => Rankings.GetCompleteRanking(type, znRankingManager.RANKING_SEASON) ?? [];

    static znRankingScoreData? Own(znRankingType type) => Rankings.GetCompleteMyRanking(type, znRankingManager.RANKING_SEASON);

    [Fact]
    public void Simulated_captains_progress_by_the_clock_alone_and_never_backwards()
    {
        // The days must rise, because before keeps each captain's power from the previous day as
        // the lower limit for the next.
        var (before, days) = (new float[Company.Count], new[] { 0, 1, 6, 13, 40, 400 });
        foreach (var day in days)
        {
            var now = First.AddDays(day);
            for (var i = 0; i < Company.Count; i++)
            {
                var progress = Company.ProgressOf(i, now);
                // Asking twice for the same moment must give the same answer, so progress may not
                // depend on earlier calls.
                Assert.Equal(progress, Company.ProgressOf(i, now));
                Assert.True(progress.TeamPower >= before[i], $"{Captains.IdOf(i)} on day {day}");
                before[i] = progress.TeamPower;
            }
        }
        // On the first evening some are ahead of a new player, and some have not set out.
        var rows = Enumerable.Range(0, Company.Count).Count(i => Company.Rows(i, First).Any());
        // Both limits are included. Fifteen days later, every captain must have rows.
        Assert.InRange(rows, 15, 45);
        Assert.Equal(Company.Count, Enumerable.Range(0, Company.Count).Count(i => Company.Rows(i, First.AddDays(15)).Any()));
    }

    [Fact]
    public void The_player_is_ranked_among_the_captains_by_his_best_result()
    {
        Game.SignedIn().Named();
        Give(znE_GOODS_TYPE.Gold, 1_000_000);
        znCharacterLevelUpPacket.Request(5, false);
        // The player's ranking entry arrives some time after the level-ups, so the game runs until
        // it is there.
        Game.App.Run(() => Own(znRankingType.Main_Power) is not null);
        var best = Own(znRankingType.Main_Power)!.SCORE;

        // A new start knows nothing of the record yet, and a weaker result comes first.
        znSceneLoader.LoadLoginScene();
        Game.App.Run(() => znGlobalObject.isLoadComplete);
        Game.SignedIn();
        // Sends a power of 1 after the restart; the answer must still carry the earlier best.
        znDeckPowerReporter.SendMainPowerRanking(1);
        Game.Wait(1);
        Assert.Equal(best, Own(znRankingType.Main_Power)!.SCORE);

        Game.Press("BtnMenu");
        Game.Press("BtnUserRanking");
        Game.Await("UIUserRankingListItem0");
        // The list opens on a ranking without the player. His place is shown only after Main_Power
        // is chosen.
        Assert.Equal(znGameText.GetText("GT_NoRanking"), Game.TextOf("MyRank/TxtMyRank"));
        Game.Press("Main_Power");
        Game.Await("UIUserRankingListItem0");
        var list = List(znRankingType.Main_Power);
        // Places must run from 1 to the number of rows, without gaps or shared places.
        Assert.Equal(Enumerable.Range(1, list.Count), list.Select(row => row.RANKING));
        Assert.Equal(Text.Escape(list[0].Nick), Game.TextOf("UIUserRankingListItem0/TextNick"));
        // Single also fails if the player is missing from the list or stands in it twice.
        Assert.Equal(znGameText.GetText("GT_UserRanking_Place", list.Single(row => row.Nick == "Rowan").RANKING), Game.TextOf("MyRank/TxtMyPlace"));
    }

    [Fact]
    public void Names_of_captains_are_taken_and_their_profiles_can_be_opened()
    {
        Game.SignedIn();
        var captain = otherDataList.captains[0];
        PKResDuplicateNickName? name = null;
        znVirtualServerManager.instance.SendNickNameDuplicateCheck(captain.name, reply => name = reply);
        PKResGetUserInfo? profile = null;
        znVirtualServerManager.instance.SendGetUserInfo(Captains.IdOf(0), reply => profile = reply);
        // The two answers come through separate callbacks, so the game runs until both have
        // arrived, in whichever order.
        Game.App.Run(() => name is not null && profile is not null);
        Assert.Equal((ContentsErrorCode.DUPLICATE_NICK_NAME, captain.words), (name!.errorCode, profile!.userInfo!.selfIntroduce));
    }

    [Fact]
    public void Markup_in_the_names_of_captains_is_shown_as_written()
    {
        // Unescaped, the size tag would act as markup; each cell must hold the escaped form
        // instead.
        const string Name = "<size=900>Tarn";
        Game.SignedIn();
        var record = new znRankingScoreDetailA { Nick = Name, AccountID = "tarn", GameID = "tarn", RANKING = 1 };
        var keep = new znBastionmasterInnerRankerData(1, 0, Name);
        Shown<znUIUserRankingListItem>("UIUserRankingListItem", "TextNick", cell => cell.SetData(record, 0));
        Shown<znUIRankingItem>("UIRankingContents_RankingItem", "Name", cell => cell.SetData(record, null));
        Shown<znRankingContentsHighRankerItem>("UIRankingContents_HighRankerItem", "Name", cell => cell.SetData(Name, 1, 0, 1, "7", null));
        Shown<znUIBastionMasterSubRankingListViewItem>("UIBastionRankingItem", "RankingUserNickText", cell => cell.SetData(record));
        Shown<znUIBastionMasterSubRankerItem>("BastionRankerItem", "RankNickText", cell => cell.SetData(1, keep, isTop: true));

        // Builds a fresh cell from the layout, attaches its component if the layout has none, lets
        // fill write the data, and reads the named text node back.
        void Shown<T>(string layout, string text, Action<T> fill) where T : Component, new()
        {
            var cell = znAddressables.LoadPrefab(layout, Ui.GetNode(znUINode.MessageInstance))!;
            fill(cell.GetOrAdd<T>());
            Assert.Equal(Text.Escape(Name), cell.Find(text)!.Get<Text>()!.Value);
        }
    }
}
