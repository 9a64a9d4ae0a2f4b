/*
 * Fills the lobby camp with guests and watches where they walk, rest, speak and look. The
 * constructor fixes the random numbers, clones the camp from its asset and shows eight guests,
 * without a sign-in. Game time moves only when a test steps or waits, so long stretches pass
 * quickly and in the same way.
 */
namespace Wardens.Game.Tests;

public sealed class CampTests : GameTest
{
    static readonly int[] Watch = [10110001, 10210001, 10210002, 10210003, 10210004, 10310001, 10310002, 10310003];

    readonly LobbyCamp _camp;

    public CampTests()
    {
        // Must come before the camp is made, so that draws from this source repeat from run to
        // run.
        DataHost.Now = DataHost.Now with { Random = new Random(1) };
        _camp = Game.App.Assets.LoadNow<Node>("LobbyCamp")!.Clone().Get<LobbyCamp>()!;
        Show(Watch);
    }

    void Show(params IEnumerable<int> watch) => _camp.Show([.. watch.Select(key => znGameUtil.CreateCharacterInfo(key, 10, 0))]);

    [Fact]
    public void Camp_guests_walk_and_rest_without_taking_each_others_places()
    {
        var did = Watch.ToDictionary(key => key, _ => new HashSet<string>());
        var ground = _camp.Node.Find("ground")!.Get<Ground>()!;
        for (var second = 0; second < 600; second++)
        {
            // Twenty steps of 1/20 s make one second, so the outer loop covers ten minutes of the
            // game and looks at the guests once a second.
            for (var frame = 0; frame < 20; frame++) Game.App.Step(1 / 20d);
            foreach (var guest in _camp.Guests)
            {
                did[guest.character.info.key].Add(guest.character.animator.State);
                var place = guest.character.position;
                Assert.True(place.X > ground.Min.X && place.X < ground.Max.X && place.Y > ground.Min.Y
                    && place.Y < ground.Max.Y, $"{guest.character.info.data.model} has left the yard: {place}");
            }
            // Guests that stop half way would end up in one heap.
            Assert.All(_camp.Guests, guest => Assert.True(!guest.IsSettled || Vector3.Distance(guest.character.position, guest.Spot!.WorldPosition) < 0.67f,
                $"{second} s: {guest.character.info.data.model} stands at {guest.character.position} and wanted to {guest.Spot?.WorldPosition}"));
            var taken = _camp.Guests.Where(guest => guest.IsSettled).Select(guest => guest.Spot).ToList();
            // Guests on their way may share nothing yet, so only settled ones count. Two on one
            // spot would make the distinct list shorter.
            Assert.Equal(taken.Count, taken.Distinct().Count());
        }
        // The first set is the least that must be found: each guest has to stand and walk at some
        // time, while sitting is asked of four and talking of one.
        Assert.All(did, who => Assert.Superset(new HashSet<string> { "idle", "walk" }, who.Value));
        Assert.True(did.Values.Count(done => done.Contains("sit")) >= 4);
        Assert.Contains(did.Values, done => done.Contains("talk"));
    }

    [Fact]
    public void Camp_guests_turn_to_a_speaker_until_he_stops()
    {
        Game.Wait(1);
        var (captain, speaker) = (_camp.Guests[0], _camp.Guests[6]);
        speaker.Speak();
        Game.Wait(1);
        // He had looked into the fire.
        Assert.Equal(("talk", true), (speaker.character.animator.State, captain.character.GetForward().X < 0));
        Game.Wait(3);
        Assert.Equal("idle", speaker.character.animator.State);
    }

    [Fact]
    public void Showing_wardens_in_the_camp_does_not_change_their_stats()
    {
        var wardens = All<znDataInfoCharacter>().Where(row => row.characterType == znCharacterType.WardenLeader)
            .Select(row => znGameUtil.CreateCharacterInfo(row._key, 10, 0)).ToList();
        // The text is built from the same objects that the camp receives, so a stat changed by
        // showing them would appear in the second reading.
        var before = Strength();
        _camp.Show(wardens);
        Game.Wait(1);
        Assert.Equal(before, Strength());

        // The last value of the enumeration is left out.
        string Strength() => string.Join('\n', wardens.Select(info => $"{info.data._name} {string.Join(' ', Enum.GetValues<znE_STAT>().SkipLast(1).Select(info.GetStat))}"));
    }

    [Fact]
    public void Camp_guests_free_their_place_when_they_leave()
    {
        var stays = _camp.Guests[0];
        // Show makes new infos for each call, so a guest who stays is known by his key and keeps
        // his figure, as the check for the same object below demands.
        Show(Watch.Where(key => key != 10210001));
        Assert.Equal(Watch.Length - 1, _camp.Guests.Count);
        Show([.. Watch.Where(key => key != 10210001), 10210006]);
        Assert.Same(stays, _camp.Guests[0]);
        // The newcomer stands at the end of the list and must have found a place, although the
        // camp had been full before.
        Assert.NotNull(_camp.Guests[^1].Spot);
    }
}
