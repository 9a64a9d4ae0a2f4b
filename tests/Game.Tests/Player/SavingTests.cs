/*
 * Checks how znDBSaveQueue gathers changes to a save document and hands them to the database. Each
 * test adds changes with a delay in seconds, moves time on with Update, and compares the batches
 * that Disk has noted. What a test alters between Add and Update matters, because paths and values
 * are worked out when a batch is written and not when a change is added.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class SavingTests
{
    readonly Disk _disk = new();
    readonly znDBSaveQueue _queue;
    readonly znDB_Rune _runes = new() { type = znDBType.Rune, gameID = "7" };

    public SavingTests()
    {
        // The queue is given a function, so a test can take the database away by clearing IsThere;
        // null means that there is none at the moment.
        _queue = new(() => _disk.IsThere ? _disk : null);
        _runes.runeInfoList.AddRange([new() { key = 10 }, new() { key = 11 }, new() { key = 12 }]);
    }

    [Fact]
    public void Changes_within_a_second_are_written_together_with_their_last_value()
    {
        var rune = _runes.runeInfoList[1];
        _queue.Add(new(_runes, nameof(_runes.runeInfoList), rune, nameof(rune.isLock)), 1);
        _queue.Add(new(_runes, nameof(_runes.runeInfoList), rune, nameof(rune.isLock)), 1);
        _queue.Update(0.9);
        Assert.Empty(_disk.Writes);

        // The rune changes and moves from index 1 to 2 after its change was added, so the path and
        // the value below must both be the later ones.
        rune.isLock = true;
        _runes.runeInfoList.Insert(0, new() { key = 9 });
        _queue.Add(new(_runes, nameof(_runes.runeInfoList)), 1);
        _queue.Add(new(_runes, nameof(_runes.runeInfoList), _runes.runeInfoList[^1], nameof(rune.ownerKey)), 1);
        // This makes 1.1 seconds since the first change. The two changes added at 0.9 go out with
        // it, before their own second is over.
        _queue.Update(0.2);
        _queue.Update(2);

        var writes = Assert.Single(_disk.Writes);
        Assert.Equal(["DB_Rune/7/runeInfoList/2/isLock", "DB_Rune/7/runeInfoList", "DB_Rune/7/runeInfoList/3/ownerKey"], writes.Keys);
        Assert.Equal("true", writes["DB_Rune/7/runeInfoList/2/isLock"]);
        Assert.Equal([9, 10, 11, 12], SavedJson.Read<List<znRuneInfoParam>>(writes["DB_Rune/7/runeInfoList"]).Select(saved => saved.key));
    }

    [Fact]
    public void An_urgent_write_includes_waiting_ones_but_no_removed_elements()
    {
        var rune = _runes.runeInfoList[0];
        _queue.Add(new(_runes, nameof(_runes.runeInfoList), rune), 1);
        _queue.Add(new(_runes, nameof(_runes.runeInvenLevel)), 0);
        // Once removed, the rune has no index that could form a path, so its waiting change is
        // dropped without a message.
        _runes.runeInfoList.Remove(rune);
        Assert.Empty(GameData.Lines(() => _queue.Update(0.01)));
        Assert.Equal(["DB_Rune/7/runeInvenLevel"], Assert.Single(_disk.Writes).Keys);
    }

    [Fact]
    public void An_unwritable_value_is_reported_and_delays_no_other()
    {
        // JSON has no number for NaN, so writing this list fails.
        _runes.runeInfoList[0].options.Add(new() { value = float.NaN });
        _queue.Add(new(_runes, nameof(_runes.runeInfoList)), 0);
        _queue.Add(new(_runes, nameof(_runes.runeInvenLevel)), 0);
        Assert.StartsWith("DB Save Error Check : Rune runeInfoList", Assert.Single(GameData.Lines(() => _queue.Update(0.01))));
        Assert.Equal(["DB_Rune/7/runeInvenLevel"], Assert.Single(_disk.Writes).Keys);
    }

    [Fact]
    public void Writes_wait_while_the_database_is_unavailable()
    {
        _disk.IsThere = false;
        _queue.Add(new(_runes, nameof(_runes.runeInvenLevel)), 0);
        _queue.Update(1);
        _queue.SaveAll();

        _disk.IsThere = true;
        _runes.runeInvenLevel = 3;
        // The change kept from before must go out once, with the value of now; a repeat in the
        // second round would fail Assert.Single.
        for (var time = 0; time < 2; time++) _queue.Update(1.1);
        Assert.Equal("3", Assert.Single(_disk.Writes)["DB_Rune/7/runeInvenLevel"]);
    }

    /// <summary>Notes what is written.</summary>
    sealed class Disk : IDatabase
    {
        public bool IsThere { get; set; } = true;
        public List<Dictionary<string, string>> Writes { get; } = [];

        /// <summary>
        /// ToDictionary throws if one batch holds the same path twice.
        /// </summary>
        public void SetAll(IReadOnlyList<(IReadOnlyList<string> Path, string? Json)> writes, Action<Answer<bool>>? done) =>
            Writes.Add(writes.ToDictionary(write => string.Join('/', write.Path), write => write.Json!));

        public void Get(IReadOnlyList<string> path, Action<Answer<string>> done) => throw new NotSupportedException();
        public void Query(IReadOnlyList<string> path, string? byChild, int last, Action<Answer<IReadOnlyList<Entry>>> done) => throw new NotSupportedException();
        public void Set(IReadOnlyList<string> path, string? json, Action<Answer<bool>>? done) => throw new NotSupportedException();
        public IDisposable Listen(IReadOnlyList<string> path, Change kind, Action<Entry> changed) => throw new NotSupportedException();
        public void Flush() => throw new NotSupportedException();
        public void Dispose() => throw new NotSupportedException();
    }
}
