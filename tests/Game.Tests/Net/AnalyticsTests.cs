/*
 * Checks which analytics events the game writes, and when it writes none. A TestGame that is given
 * the Events path appends one JSON object per line to that file, with a name and a set of values.
 * Written reads the file and deletes it, so each call sees only what happened since the one
 * before; the order of triggers and reads therefore matters.
 */
using System.Text.Json.Nodes;

namespace Wardens.Game.Tests;

public sealed class AnalyticsTests : FolderTest
{
    string Events => Path.Combine(Folder, "events");

    /// <summary>The names and values of the events written since the last call.</summary>
    List<(string Name, JsonNode Values)> Written()
    {
        // Fails if the file does not exist, so call it only after something that writes an event.
        var lines = File.ReadAllLines(Events).Select(line => JsonNode.Parse(line)!).Select(line => ((string)line["name"]!, line["values"]!)).ToList();
        File.Delete(Events);
        return lines;
    }

    [Fact]
    public void Analytics_record_an_evening_from_sign_in_to_sign_out()
    {
        using (var game = new TestGame(Folder, events: Events).Started().SignedIn())
        {
            var analytics = znAnalyticsManager.Instance;
            // Takes the events of the sign-in out of the way, so that the next read holds the
            // level-up alone.
            var login = Written();
            Assert.Contains(login, line => line.Name == "te_login" && (string?)line.Values["UserID"] == znAccountManager.Instance.accountID);
            analytics.EventDataHeroLevelUp(3, 4);
            // One level-up is written twice, once with the server and once without, and both carry
            // the level before the step.
            Assert.Equal([("te_levelup", "3", "GLOBAL"), ("te_levelup", "3", null)],
                Written().Select(line => (line.Name, $"{line.Values["prev_level"]}", (string?)line.Values["sever"])));

            analytics.EventDataSummon("7", "CharacterGacha", 2, [new() { value = 5, count = 1 }, new() { value = 6, count = 2 }]);
            var summon = Written()[0].Values["summon_info"]!;
            // The keys carry the position of the entry: item_id0 is the value 5 of the first item,
            // item_num1 the count 2 of the second. The id is text, the count a number.
            Assert.Equal((5, 2f), (int.Parse((string)summon[0]!["item_id0"]!), (float)summon[1]!["item_num1"]!));

            var battle = new znBattleInfoParam { sector = 3 };
            analytics.EventDataWorldStart(battle, Player.pcInfo);
            analytics.EventDataWorldWin(battle, Player.pcInfo, 21.5f);
            // Other events may be written in between, so only those with a world_id are kept: the
            // start first, then the win.
            var battles = Written().Where(line => line.Values["world_id"] is not null).ToList();
            Assert.NotNull(battles[0].Values["heroInfo"]!["costume_id"]);
            Assert.Equal(21.5f, (float)battles[1].Values["duration"]!);
            // The start nests the hero's values in an object, while the win has them flat under
            // joined names.
            Assert.NotNull(battles[1].Values["hero_info__hero_costume_id"]);
            game.App.Quit();
            // Quit takes effect with the next step, and te_logout must be the first event after
            // it.
            game.App.Step();
        }
        Assert.Equal("te_logout", Written()[0].Name);
    }

    [Fact]
    public void Analytics_are_off_by_default()
    {
        using var game = new TestGame(Folder).Started().SignedIn();
        znAnalyticsManager.Instance.EventDataSetLogin();
        znAttributionTracker.Instance.Trace(2, new Dictionary<string, string>());
        Assert.False(game.Services.Analytics.IsOn);
        // The events could land anywhere in the folder, so each file in it is searched.
        Assert.DoesNotContain(Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories), file => File.ReadAllText(file).Contains("te_login"));
    }

    [Fact]
    public void Milestones_without_a_name_are_not_reported()
    {
        // Nobody signs in here, since the events of a sign-in would create the file that must not
        // exist yet.
        using var game = new TestGame(Folder, events: Events).Started();
        foreach (var key in (int[])[-1, 0, 12, 47]) znAttributionTracker.Instance.Trace(key, new Dictionary<string, string>());
        Assert.False(File.Exists(Events));
        // Two keys may share a name; 44 and 45 both report te_equipment_levelup.
        znAttributionTracker.Instance.Trace(44, new Dictionary<string, string>());
        znAttributionTracker.Instance.Trace(45, new Dictionary<string, string>());
        Assert.Equal(["te_equipment_levelup", "te_equipment_levelup"], Written().Select(line => line.Name));
    }
}
