/*
 * Checks DatabaseFile and IDatabase from the caller's side: how JSON is stored and changed by
 * path, how answers and listeners are delivered, and what is left after a kill, a full disk or
 * damage. The damage tests write through Set, close or bypass _file, alter the file with Sql or
 * raw bytes, then call Reopen and compare Get with SetAsidePath and Recovered. Callbacks passed to
 * _game run only when _world.Main delivers, so a test either delivers itself or goes through Get
 * and Set, which wait for the answer. Tests that need a second process start Child on the same
 * path.
 */
namespace Wardens.Services.Tests;

/// <summary>
/// xUnit creates a new instance for each test case, so the constructor and Dispose frame every case
/// and no case shares _world or _file with another.
/// </summary>
public sealed class DatabaseTests : IDisposable
{
    readonly World _world = new();
    DatabaseFile _file;
    IDatabase _game;

    public DatabaseTests() => Reopen();

    /// <summary>
    /// The attribute tells the compiler that both fields are set on return, which lets the
    /// constructor leave their assignment to this method.
    /// </summary>
    [System.Diagnostics.CodeAnalysis.MemberNotNull(nameof(_file), nameof(_game))]
    void Reopen()
    {
        // The old file is closed before the new one is opened, so a value read afterwards has come
        // through the disk. In the constructor _file is still null, hence the conditional call.
        _file?.Dispose();
        _file = Open();
        _game = _file.At("game");
    }

    /// <summary>
    /// Each call gives a further DatabaseFile on the same path, so calling it while _file is open
    /// plays a second game. The login seed is passed every time, although only a new file may take
    /// it.
    /// </summary>
    DatabaseFile Open() => DatabaseFile.Open(_world.File("save.db"), new Dictionary<string, string> { ["login"] = """{"Version":"0.1.0"}""" }, _world.Context).Value!;

    public void Dispose()
    {
        // Several tests have already closed _file when this runs, so DatabaseFile.Dispose has to
        // bear a second call. The file is closed before the world it was opened with.
        _file.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// "a b" becomes the two keys a and b, and an empty path becomes no keys, which addresses the
    /// whole database. A key that contains a space must be given to _game directly.
    /// </summary>
    static string[] At(string path) => path.Length == 0 ? [] : path.Split(' ');

    /// <summary>
    /// Only Value is returned, so a test that cares about the error has to ask for the whole
    /// Answer.
    /// </summary>
    string? Get(string path) => _world.Ask<string>(done => _game.Get(At(path), done)).Value;

    /// <summary>
    /// A null json removes what stands at the path.
    /// </summary>
    Answer<bool> Set(string path, string? json) => _world.Ask<bool>(done => _game.Set(At(path), json, done));

    [Theory]
    [InlineData("18446744073709551615")]
    [InlineData("-9223372036854775808")]
    [InlineData("0.10000000000000000000000001")]
    [InlineData("[]")]
    [InlineData("{}")]
    [InlineData("\"경비대 \\u0041\"")]
    [InlineData("{ \"b\": [1, null, {\"a\":[]}], \"a\": null }")]
    public void Values_are_read_as_they_were_written(string json)
    {
        // The path splits into the keys a, b/c and d.e#$[], so separators known from other path
        // styles must count as plain characters. The values compare as text: spacing, escapes and
        // digits beyond the precision of a double have to come back unchanged, first from the open
        // file and then from the disk.
        Assert.True(Set("a b/c d.e#$[]", json).Value);
        Assert.Equal(json, Get("a b/c d.e#$[]"));
        Reopen();
        Assert.Equal(json, Get("a b/c d.e#$[]"));
    }

    /// <summary>Start value; writes as path=json, empty json removes; result.</summary>
    [Theory]
    [InlineData("""{"n":1,"list":[{"k":1},{"k":2}]}""", "list 1 k=5", """{"n":1,"list":[{"k":1},{"k":5}]}""")]
    [InlineData("""{"list":[1]}""", "list 1=2", """{"list":[1,2]}""")]
    [InlineData("""{"list":[]}""", "list 1=2|list 0=1", """{"list":[1,2]}""")]
    [InlineData("""{"list":[1,2,3]}""", "list 1=|list 2=", """{"list":[1]}""")]
    [InlineData("""{"list":[1,2]}""", "list 1=|list 0=", """{"list":[]}""")]
    [InlineData("""{"list":[1]}""", "list name=2", """{"list":{"0":1,"name":2}}""")]
    [InlineData("""{"list":[1]}""", "list 636123456789=2", """{"list":{"0":1,"636123456789":2}}""")]
    [InlineData("""{"a":1}""", "new list 0 b=2", """{"a":1,"new":{"list":[{"b":2}]}}""")]
    [InlineData("""{"a":1}""", "new 9007199254740993=2|new 01=3", """{"a":1,"new":{"9007199254740993":2,"01":3}}""")]
    [InlineData("""{"a":1,"b":2}""", "a=|b=|c=|c d=", "{}")]
    [InlineData("""{"a":1}""", "a b=2", """{"a":{"b":2}}""")]
    [InlineData("""{"a":{"b":1},"a":{"b":2}}""", "a c=3", """{"a":{"b":2,"c":3}}""")]
    [InlineData("""{"a\/\"b":{"c":1}}""", "a/\"b d=2", """{"a/\"b":{"c":1,"d":2}}""")]
    public void Parts_of_a_document_are_written_by_path(string start, string writes, string result)
    {
        // The expected results show the rules for lists: writing next to the end extends a list,
        // while a name or a far index turns it into an object with its old indexes as keys.
        // Removing a missing path succeeds and changes nothing.
        Set("doc", start);
        foreach (var write in writes.Split('|'))
        {
            // The split is at the first equals sign, and nothing after it means removal. With
            // [1,2] as the list, "list 1=" leaves [1] and "list 0=" then leaves [], not a missing
            // list.
            var (path, json) = (write[..write.IndexOf('=')], write[(write.IndexOf('=') + 1)..]);
            Assert.True(Set($"doc {path}", json.Length == 0 ? null : json).Value);
        }
        Assert.Equal(result, Get("doc"));
        Reopen();
        Assert.Equal(result, Get("doc"));
    }

    /// <summary>
    /// The first read is answered with 1 although 2 was written before anything was delivered: a
    /// read sees the writes made before it and none made after it.
    /// </summary>
    [Fact]
    public void Answers_come_in_order_after_the_call_and_reads_see_earlier_writes()
    {
        var heard = new List<string>();
        _game.Set(["a"], "1", _ => heard.Add("set 1"));
        _game.Get(["a"], answer => heard.Add($"get {answer.Value}"));
        _game.Set(["a"], "2");
        _game.Get(["a"], answer => heard.Add($"get {answer.Value}"));
        _game.Get(["b"], answer => heard.Add($"get {answer.Value ?? "nothing"}, {answer.Error ?? "no error"}"));
        // No callback may run inside the call that registers it, even if the answer is already
        // known.
        Assert.Empty(heard);
        _world.Main.Deliver();
        Assert.Equal(["set 1", "get 1", "get 2", "get nothing, no error"], heard);
    }

    /// <summary>
    /// SetAll is all or nothing: the valid write of 2 to a must fall together with the invalid one
    /// to b.
    /// </summary>
    [Theory]
    [InlineData("{\"a\":1")]
    [InlineData("")]
    [InlineData("1 2")]
    [InlineData("{'a':1}")]
    [InlineData("{\"\\ud800\":1}")]
    public void Invalid_json_is_refused_and_changes_nothing(string json)
    {
        Set("a", "1");
        var answer = _world.Ask<bool>(done => _game.SetAll([(["a"], "2"), (["b"], json)], done));
        Assert.True(answer is { Failed: true, Value: false });
        Assert.Equal("""{"a":1}""", Get(""));
        // Without a callback there is nobody to tell, so the failure goes to Reports. The single
        // entry also shows that the failure answered above was not reported a second time.
        _game.Set(["b"], json);
        _world.Main.Deliver();
        Assert.Single(_world.Reports);
    }

    /// <summary>
    /// A new Added listener first hears the children that exist and a Value listener the present
    /// value, even if it is nothing; a Removed listener starts silent.
    /// </summary>
    [Fact]
    public void Listeners_get_the_current_state_and_then_every_change()
    {
        var heard = new List<string>();
        IDisposable Listen(string path, Change kind) => _game.Listen(At(path), kind, entry => heard.Add($"{kind} {entry.Key} {entry.Json ?? "-"}"));
        // Clears the list after comparing, so each call checks only what has arrived since the one
        // before.
        void Expect(params string[] expected)
        {
            _world.Main.Deliver();
            Assert.Equal(expected, heard);
            heard.Clear();
        }

        // The keys are stored as 10, 9 but announced as 9, 10, so whole numbers are ordered by
        // value and not as text.
        Set("chat", """{"10":"b","9":"a"}""");
        Listen("chat", Change.Added);
        Listen("chat", Change.Removed);
        Listen("device me", Change.Value);
        Expect("Added 9 \"a\"", "Added 10 \"b\"", "Value me -");

        // Child 11 is announced as {}, its value when it was added; the later write to its text is
        // no second addition. Writing 1 to me twice gives one event, and the sibling you gives
        // none.
        _game.Set(["chat", "11"], "{}");
        _game.Set(["chat", "11", "text"], "1");
        _game.Set(["chat", "9"], null);
        _game.Set(["device", "me"], "1");
        _game.Set(["device", "me"], "1");
        _game.Set(["device", "you"], "1");
        _game.Set(["device", "me", "id"], "2");
        Expect("Added 11 {}", "Removed 9 \"a\"", "Value me 1", "Value me {\"id\":2}");

        // Replacing chat is compared child by child: 12 is added, 10 is removed, and 11 only
        // changes its value, which neither listener counts. Clearing the root then removes 11 and
        // 12 and leaves me without a value.
        _game.Set(["chat"], """{"11":0,"12":0}""");
        _game.Set([], null);
        Expect("Added 12 0", "Removed 10 \"b\"", "Removed 11 0", "Removed 12 0", "Value me -");
    }

    /// <summary>
    /// Each listener hears the starting state once, which makes 2. The change to a must then reach
    /// neither: the first was disposed itself, the second through its database.
    /// </summary>
    [Fact]
    public void A_disposed_listener_gets_no_pending_changes()
    {
        var heard = 0;
        var one = _game.Listen(["a"], Change.Value, _ => heard++);
        _game.Listen(["a"], Change.Value, _ => heard++);
        _world.Main.Deliver();
        _game.Set(["a"], "1");
        // Flushing before the listeners are disposed gives the change time to be processed, so
        // that its events are pending and not merely unwritten.
        _file.Flush();
        one.Dispose();
        _game.Dispose();
        _world.Main.Deliver();
        Assert.Equal(2, heard);
    }

    [Theory]
    [InlineData(null, 0, "-3 2 10 x")]
    [InlineData(null, 2, "10 x")]
    [InlineData("SCORE", 0, "x -3 10 2")]
    [InlineData("SCORE", 3, "-3 10 2")]
    [InlineData("SCORE", 9, "x -3 10 2")]
    public void Query_results_are_ordered_by_key_or_by_a_child_value(string? byChild, int last, string expected)
    {
        // The scores of 10 and -3 differ by one beyond the range in which a double holds every
        // integer, so comparing them as doubles would find them equal. By score the order is x,
        // which has none, then -3, 10 and 2. The null child never becomes an entry.
        Set("rank", """{"10":{"SCORE":9007199254740993},"x":{},"2":{"SCORE":1.5E+300},"-3":{"SCORE":9007199254740992},"gone":null}""");
        // The limit keeps the end of the order: 2 of "-3 2 10 x" leaves "10 x". Zero means no
        // limit, and 9 of four entries gives all four.
        var answer = _world.Ask<IReadOnlyList<Entry>>(done => _game.Query(["rank"], byChild, last, done));
        Assert.Equal(expected, string.Join(' ', answer.Value!.Select(entry => entry.Key)));
        // A path that does not exist gives an empty list, not null.
        Assert.Empty(_world.Ask<IReadOnlyList<Entry>>(done => _game.Query(["none"], byChild, last, done)).Value!);
    }

    /// <summary>
    /// Reopen offers the seed 0.1.0 again, and the stored 0.2.0 must win. The login value must also
    /// stay invisible from game.
    /// </summary>
    [Fact]
    public void Databases_of_one_file_are_separate_and_only_a_new_file_is_seeded()
    {
        var login = _file.At("login");
        Assert.Equal("\"0.1.0\"", _world.Ask<string>(done => login.Get(["Version"], done)).Value);
        login.Set(["Version"], "\"0.2.0\"");
        Assert.Null(Get("Version"));
        Reopen();
        Assert.Equal("""{"Version":"0.2.0"}""", _world.Ask<string>(done => _file.At("login").Get([], done)).Value);
    }

    [Fact]
    public void Changing_part_of_a_large_document_writes_only_that_part()
    {
        var rune = """{"key":1234567,"level":12,"options":[101,102,103,104],"locked":false}""";
        // One rune takes about 70 bytes, so 3000 of them make a document of roughly 210 KB.
        Set("rune", $"{{\"list\":[{string.Join(',', Enumerable.Repeat(rune, 3000))}]}}");
        Reopen();
        // The write-ahead log counts too, because new pages go there before they reach the main
        // file.
        long Size() => new FileInfo(_world.File("save.db")).Length + new FileInfo(_world.File("save.db-wal")).Length;
        var before = Size();
        for (var i = 0; i < 10; i++) Set($"rune list {i * 100} level", "13");
        // The limit is four pages of 4096 bytes for each of ten writes, 163,840 bytes in all.
        // Writing the whole document even once would exceed it, and the lower bound of 1 shows
        // that something did reach the disk.
        Assert.InRange(Size() - before, 1, 10 * 4 * 4096);
        Assert.Equal("13", Get("rune list 900 level"));
    }

    /// <summary>
    /// A thousand writes of 10,000 characters come to about 10 MB, so a file below 4 MB shows that
    /// replaced values do not pile up. The write to b checks that what follows them is kept too.
    /// </summary>
    [Fact]
    public void The_file_stays_small_when_a_value_is_written_many_times()
    {
        var text = $"\"{new string('x', 10_000)}\"";
        for (var i = 0; i < 1000; i++)
        {
            _game.Set(["a"], text);
            if (i % 50 == 0) _file.Flush();
        }
        _game.Set(["b"], "1");
        Reopen();
        Assert.True(new FileInfo(_world.File("save.db")).Length < 4_000_000);
        Assert.Equal((text, "1"), (Get("a"), Get("b")));
    }

    [Fact]
    public void Two_games_on_one_file_see_each_others_changes_and_lose_nothing()
    {
        using var other = Open();
        var heard = new List<string?>();
        // The other file gets no request for device after this, so it has to notice the change by
        // itself while time passes. The null it hears first is the starting state.
        other.At("game").Listen(["device"], Change.Value, entry => heard.Add(entry.Json));
        _world.Pass(0.1);
        _game.Set(["device"], "1");
        _world.Pass(1);
        Assert.Equal([null, "1"], heard);

        // Large enough that the journal is folded again and again while the other reads it.
        var text = $"\"{new string('x', 20_000)}\"";
        for (var i = 0; i < 200; i++)
        {
            _game.Set(["mine", $"k{i}"], text);
            other.At("game").Set(["yours", $"k{i}"], text);
            if (i % 20 == 0) _world.Main.Deliver();
        }
        _world.Main.Deliver();
        // Both games must count 200 entries under both names, so neither has overwritten the
        // other's writes or missed them.
        foreach (var database in (IDatabase[])[_game, other.At("game")])
            foreach (var name in (string[])["mine", "yours"])
                Assert.Equal(200, _world.Ask<IReadOnlyList<Entry>>(done => database.Query([name], null, 0, done)).Value!.Count);
        Assert.Empty(_world.Reports);
    }

    /// <summary>
    /// The child and this process write to the same file at once, so the kill can fall into the
    /// middle of shared work.
    /// </summary>
    [Fact]
    public void Confirmed_writes_survive_a_killed_process()
    {
        using var child = Child.Start(_world.File("save.db"));
        var confirmed = 0;
        for (var mine = 0; confirmed < 500; mine++)
        {
            // These writes have no callback; the reading of the child's lines sets the pace of the
            // loop, and all 300 are made before it ends at 500.
            if (mine < 300) _game.Set(["mine", $"k{mine}"], "1");
            confirmed = int.Parse(child.StandardOutput.ReadLine()!);
        }
        // Lines already in the pipe outlive the process and still count as confirmed. The last may
        // be cut off, such as 51 of 512; the maximum then keeps the higher number read before it.
        child.Kill();
        while (child.StandardOutput.ReadLine() is { Length: > 0 } line && int.TryParse(line, out var last)) confirmed = Math.Max(confirmed, last);
        child.WaitForExit();

        var left = int.Parse(Get("last")!);
        // A write can be on disk before its number is printed, because the child delivers answers
        // only after every tenth write. So left may exceed confirmed but never fall below it.
        Assert.InRange(left, confirmed, confirmed + 100);
        // The child writes each numbered text and last in one SetAll, so the number of texts must
        // equal last; a difference would mean half a write.
        Assert.Equal(left, _world.Ask<IReadOnlyList<Entry>>(done => _game.Query(["child"], null, 0, done)).Value!.Count);
        Assert.Equal(300, _world.Ask<IReadOnlyList<Entry>>(done => _game.Query(["mine"], null, 0, done)).Value!.Count);
    }

    [Fact]
    public void A_full_disk_is_reported_and_keeps_the_last_good_state()
    {
        using var child = Child.Start(_world.File("full.db"), room: 300);
        // The output is read to its end before waiting for the exit, since a child blocked on a
        // full pipe would never exit.
        var lines = child.StandardOutput.ReadToEnd().Trim().Split('\n');
        child.WaitForExit();
        // The child ends with a summary line, so the line before it holds the last confirmed
        // number.
        var confirmed = int.Parse(lines[^2]);
        Assert.True(confirmed > 10);
        Assert.StartsWith($"{confirmed} is left: ", lines[^1]);
        // Neither a copy that takes the last room from the save, nor half of one.
        Assert.Empty(Directory.GetFiles(_world.Folder, "full.db.copy*"));

        using var full = DatabaseFile.Open(_world.File("full.db"), new Dictionary<string, string>(), _world.Context).Value!;
        // This process has no size limit and reads the file afresh, which checks the child's own
        // claim. A full disk must not count as damage, so nothing is set aside.
        Assert.Equal(lines[^2], _world.Ask<string>(done => full.At("game").Get(["last"], done)).Value);
        Assert.Null(full.SetAsidePath);
    }

    [Fact]
    public void A_damaged_file_is_recovered_on_a_nearly_full_disk()
    {
        // The value takes up a good part of the 300 KB that the child may use, so little room is
        // left for the recovery.
        Set("a", $"\"{new string('x', 50_000)}\"");
        _file.Dispose();
        // An entry that is no valid JSON follows the good one, and with the copy deleted the child
        // has to recover from the file itself. Its first confirmed write shows that it could go
        // on.
        Sql("INSERT INTO journal VALUES (2, '[[[')");
        File.Delete(_world.File("save.db.copy"));
        using var child = Child.Start(_world.File("save.db"), room: 300);
        Assert.Equal("1", child.StandardOutput.ReadLine());
        child.Kill();
        child.WaitForExit();
    }

    [Fact]
    public void A_file_of_a_newer_version_is_refused_and_left_unchanged()
    {
        Set("a", "1");
        _file.Dispose();
        Sql("PRAGMA user_version = 2; PRAGMA application_id = 2");
        // The bytes are read after the version was raised and compared after the refusal, so even
        // a harmless write to the header would be noticed.
        var before = File.ReadAllBytes(_world.File("save.db"));
        var answer = DatabaseFile.Open(_world.File("save.db"), new Dictionary<string, string>(), _world.Context);
        Assert.Equal(new(null, DatabaseFile.NewerVersion), answer);
        Assert.Equal(before, File.ReadAllBytes(_world.File("save.db")));
        Sql("PRAGMA user_version = 1");
    }

    /// <summary>
    /// Changes the file behind the back of DatabaseFile, also while one is open. SQLite creates a
    /// missing file, which one test relies on.
    /// </summary>
    void Sql(string text)
    {
        // Without pooling the file is really closed on return; a pooled connection would keep it
        // open while tests replace or delete it.
        using var connection = new Microsoft.Data.Sqlite.SqliteConnection($"Data Source={_world.File("save.db")};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        command.CommandText = text;
        command.ExecuteNonQuery();
    }

    [Theory]
    [InlineData("no database", true, """{"a":2}""")]
    [InlineData("UPDATE journal SET writes = '[[[' WHERE entry = 2", true, """{"a":2}""")]
    [InlineData("DROP TABLE journal; CREATE TABLE journal (entry INTEGER, writes TEXT); INSERT INTO journal VALUES (2, NULL)", true, """{"a":2}""")]
    [InlineData("DELETE FROM journal WHERE entry = 1", true, """{"a":2}""")]
    [InlineData("no database", false, null)]
    [InlineData("UPDATE tree SET json = substr(json, 1, 20)", false, null)]
    [InlineData("UPDATE journal SET writes = '[[[' WHERE entry = 2", false, """{"a":1}""")]
    public void A_damaged_file_is_set_aside_and_replaced_by_its_copy_or_its_readable_part(string damage, bool hasCopy, string? left)
    {
        // Two separate writes make two journal entries, so with entry 2 broken and no copy the
        // readable part still gives a as 1.
        Set("a", "1");
        Set("a", "2");
        _file.Dispose();
        // A copy starts with a line holding a number, followed by JSON. This one has the right
        // number but is cut off, so the number alone must not make it usable.
        if (!hasCopy) File.WriteAllText(_world.File("save.db.copy"), "2\n{");
        // Damage that names a table is run as SQL; other text becomes the whole content of the
        // file.
        if (damage.Contains("journal") || damage.Contains("tree")) Sql(damage);
        else File.WriteAllText(_world.File("save.db"), damage);
        var damaged = File.ReadAllBytes(_world.File("save.db"));

        Reopen();
        Assert.Equal(_world.File("save.damaged-20260301-120000.db"), _file.SetAsidePath);
        Assert.Equal(damaged, File.ReadAllBytes(_file.SetAsidePath!));
        // An unusable copy is set aside next to the damaged file under the same name and not
        // thrown away.
        if (!hasCopy) Assert.Equal("2\n{", File.ReadAllText(_file.SetAsidePath + ".copy"));
        Assert.Single(_world.Reports);
        // Recovered tells whether anything was saved, so it is false when both the file and its
        // copy yield nothing.
        Assert.Equal((left, left is not null), (Get(""), _file.Recovered));
        Assert.Equal("\"0.1.0\"", _world.Ask<string>(done => _file.At("login").Get(["Version"], done)).Value);
        // The replacement must be a normal file: it takes a write and opens again with nothing set
        // aside.
        Set("a", "3");
        Reopen();
        Assert.Null(_file.SetAsidePath);
        Assert.Equal("3", Get("a"));
    }

    [Fact]
    public void An_incomplete_new_file_is_replaced_by_the_copy()
    {
        Set("a", "1");
        _file.Dispose();
        File.Delete(_world.File("save.db"));
        // Creates the file anew without any tables, as if the start had been cut off. It holds
        // nothing to keep, so the copy is used and no file is set aside.
        Sql("PRAGMA journal_mode = WAL");
        // SQLite keeps such a journal while it creates a file.
        File.WriteAllText(_world.File("save.db-journal"), "a write that was cut off");
        Reopen();
        Assert.Equal(("1", null, true), (Get("a"), _file.SetAsidePath, _file.Recovered));
    }

    /// <summary>The bit can lie in the data, in SQLite's own pages or in unused space.</summary>
    [Fact]
    public void A_single_wrong_bit_is_reported_or_harmless_and_never_blocks_the_game()
    {
        void Write(string where)
        {
            for (var i = 0; i < 15; i++) Set($"{where} {i}", $$"""{"name":"경비대 {{i}}","tickets":{{i * 99}}}""");
        }
        // Wipe makes the database write its file anew, so the first fifteen values lie in the tree
        // and the fifteen written after it in the journal. A wrong bit can then hit either.
        Write("tree");
        _file.Wipe();
        Write("journal");
        Reopen();
        var truth = Get("");
        _file.Dispose();
        var (path, good, copy) = (_world.File("save.db"), File.ReadAllBytes(_world.File("save.db")), File.ReadAllBytes(_world.File("save.db.copy")));

        // The fixed seed picks the same bits on every run, so a failure can be repeated.
        var random = new Random(47);
        for (var i = 0; i < 120; i++)
        {
            // The first hundred bytes say what kind of file it is.
            var bit = random.Next(8 * (i % 4 == 0 ? 100 : good.Length));
            var bytes = good.ToArray();
            // Flips one bit: number 803 lies in byte 100 at position 3, so the mask is 8.
            bytes[bit / 8] ^= (byte)(1 << bit % 8);
            File.WriteAllBytes(path, bytes);
            // Every second round has the copy, and those that aim at the first hundred bytes are
            // among them.
            var hasCopy = i % 2 == 0;
            if (hasCopy) File.WriteAllBytes(path + ".copy", copy);
            else File.Delete(path + ".copy");

            Reopen();
            // With a copy everything must come back. Without one, data may be lost only if the
            // file was set aside, so that the player learns of it.
            Assert.True(Get("") == truth || !hasCopy && _file.SetAsidePath is not null, $"bit {bit % 8} of byte {bit / 8} passes for the truth");
            Assert.True(Set("a", "1").Value, $"with bit {bit % 8} of byte {bit / 8} nothing can be saved");
            _file.Dispose();
            // Files set aside are named after the second.
            _world.Clock.Advance(TimeSpan.FromSeconds(1));
        }
    }

    [Fact]
    public void A_file_without_checksums_is_read_and_protected_from_the_next_save_on()
    {
        Set("a", "41");
        _file.Dispose();
        // Trims the tabs and spaces around the stored JSON and adds an entry that has none. Such
        // data must load without being taken for damage.
        Sql("""UPDATE tree SET json = trim(json, char(9, 32)); INSERT INTO journal VALUES (2, '[[["game","b"],42]]')""");
        Reopen();
        Assert.Equal(("41", "42", null), (Get("a"), Get("b"), _file.SetAsidePath));
        Set("c", "1");
        _file.Dispose();
        // The text stays valid JSON with 43 in place of 42, so only a checksum can reveal the
        // change. The right value then comes back and the altered file is set aside.
        Sql("UPDATE tree SET json = replace(json, '42', '43')");
        Reopen();
        Assert.Equal(("42", false), (Get("b"), _file.SetAsidePath is null));
    }

    [Fact]
    public void A_request_that_throws_gets_an_error_and_changes_nothing()
    {
        Set("a", "1");
        // A lone surrogate has no valid UTF-8 form, so the key cannot be stored.
        Assert.True(Set("\ud800", "2").Failed);
        // In the raw string the surrogates are escapes inside JSON text; the query by name has to
        // compare them and fails. The write after it shows that one failed request does not stop
        // the next.
        Set("list", """[{"name":"\ud800"},{"name":"\ud801"}]""");
        Assert.True(_world.Ask<IReadOnlyList<Entry>>(done => _game.Query(["list"], "name", 0, done)).Failed);
        Assert.True(Set("b", "2").Value);
        Reopen();
        Assert.Equal(("1", "2"), (Get("a"), Get("b")));
    }

    /// <summary>After a kill the last evening stands in the log beside the file.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData(0.0)]
    [InlineData(0.7)]
    [InlineData(1.0)]
    public void A_damaged_write_ahead_log_is_reported_and_set_aside(double? isGoodTo)
    {
        for (var i = 1; i <= 40; i++) Set("a", $"{i}");
        _file.Flush();
        // The files are copied while _file is still open, so the log has not yet been folded into
        // the main file, as after a kill.
        foreach (var side in (string[])["", "-wal", ".last"]) File.Copy(_world.File("save.db") + side, _world.File("killed.db") + side);
        var log = File.ReadAllBytes(_world.File("killed.db-wal"));
        // Overwrites 64 bytes at the start of the log or at 70 percent of it. Comparing null with
        // 1 gives false, so a log that is to be missing skips this line and is deleted below.
        if (isGoodTo < 1) Array.Fill(log, (byte)7, (int)(log.Length * isGoodTo.Value), 64);
        if (isGoodTo is null) File.Delete(_world.File("killed.db-wal"));
        else File.WriteAllBytes(_world.File("killed.db-wal"), log);

        using var next = DatabaseFile.Open(_world.File("killed.db"), new Dictionary<string, string>(), _world.Context).Value!;
        var left = _world.Ask<string>(done => next.At("game").Get(["a"], done)).Value;
        // Only the whole log gives 40 with nothing set aside. Damage at 70 percent leaves an
        // earlier part to recover; damage at the start, or no log, leaves nothing.
        Assert.Equal((isGoodTo == 1, isGoodTo == 1, isGoodTo == 0.7), (left == "40", next.SetAsidePath is null, next.Recovered));
        if (isGoodTo < 1) Assert.Equal(log, File.ReadAllBytes(next.SetAsidePath + "-wal"));
        // A player whose game is cut off each time never closes the file, and still has a copy.
        else if (isGoodTo == 1) Assert.StartsWith("40\n", File.ReadAllText(_world.File("killed.db.copy")));
    }

    /// <summary>
    /// The copy beside the file is newer than the file put back, but a whole file counts as the
    /// player's choice and must not be replaced or set aside.
    /// </summary>
    [Fact]
    public void An_older_save_put_back_by_the_player_is_used()
    {
        Set("a", "1");
        _file.Dispose();
        File.Copy(_world.File("save.db"), _world.File("kept.db"));
        Reopen();
        Set("a", "2");
        _file.Dispose();
        File.Copy(_world.File("kept.db"), _world.File("save.db"), overwrite: true);
        Reopen();
        Assert.Equal(("1", null), (Get("a"), _file.SetAsidePath));
    }

    /// <summary>With another version at byte 18 SQLite may only read the file, as on Windows while another program reads it. The part that a disk
    /// fails to read at first can be the head of the file, or its last text.</summary>
    [Theory]
    [InlineData(18)]
    [InlineData(0)]
    [InlineData(-1)]
    public void A_good_file_that_is_briefly_unreadable_is_opened_afterwards(int place)
    {
        Set("a", "1");
        _file.Dispose();
        var (path, reader) = (_world.File("save.db"), Environment.CurrentManagedThreadId);
        var good = File.ReadAllBytes(path);
        var bytes = good.ToArray();
        // A negative place counts from the end, so -1 is the last byte.
        bytes[place < 0 ? good.Length + place : place] = 3;
        File.WriteAllBytes(path, bytes);
        // Holding the .last file without sharing makes opening it fail as well, so the start meets
        // two obstacles.
        using var note = new FileStream(path + ".last", FileMode.Open, FileAccess.Read, FileShare.None);
        AppDomain.CurrentDomain.FirstChanceException += LetGo;
        Reopen();
        AppDomain.CurrentDomain.FirstChanceException -= LetGo;
        Assert.Equal(("1", null), (Get("a"), _file.SetAsidePath));

        // Runs when an exception is thrown, before it is caught, and removes the obstacle that
        // caused it: the lock after an IOException, the wrong byte after another. Opening
        // therefore succeeds only if it tries again.
        void LetGo(object? sender, System.Runtime.ExceptionServices.FirstChanceExceptionEventArgs fault)
        {
            // The event covers the whole process, so exceptions of other threads, such as those of
            // other tests, are passed over.
            if (Environment.CurrentManagedThreadId != reader) return;
            if (fault.Exception is IOException) note.Dispose();
            else File.WriteAllBytes(path, good);
        }
    }

    [Fact]
    public void A_copy_older_than_the_readable_part_of_a_damaged_file_is_not_used()
    {
        Set("a", "1");
        Reopen();
        Set("a", "2");
        Set("a", "3");
        // The copy was made by the Reopen above, when a was 1. Closing the file makes a newer one,
        // so the old text is kept here and put back afterwards.
        var copy = File.ReadAllText(_world.File("save.db.copy"));
        _file.Dispose();
        File.WriteAllText(_world.File("save.db.copy"), copy);
        // With entry 3 broken the file is readable up to 2, which is newer than the 1 in the copy.
        Sql("UPDATE journal SET writes = '[[[' WHERE entry = 3");
        Reopen();
        Assert.Equal("2", Get("a"));
        // Until the new file is whole, a start that is cut off has only the copy to go on from.
        Assert.StartsWith("2\n", File.ReadAllText(_world.File("save.db.copy")));
    }

    [Fact]
    public void A_failing_disk_leaves_the_best_of_several_reads()
    {
        Set("a", "1");
        Set("a", "2");
        Set("a", "3");
        _file.Dispose();
        var (path, reader) = (_world.File("save.db"), Environment.CurrentManagedThreadId);
        File.Delete(path + ".copy");
        // The better state is readable up to 2, the worse one only up to 1. Without a copy the
        // result can come only from the file.
        Sql("UPDATE journal SET writes = '[[[' WHERE entry = 3");
        var better = File.ReadAllBytes(path);
        Sql("UPDATE journal SET writes = '[[[' WHERE entry = 2");
        var worse = File.ReadAllBytes(path);
        File.WriteAllBytes(path, better);
        AppDomain.CurrentDomain.FirstChanceException += Fail;
        Reopen();
        AppDomain.CurrentDomain.FirstChanceException -= Fail;
        Assert.Equal("2", Get("a"));

        // The first failed read swaps in the worse bytes, so later attempts find less. Opening has
        // to keep the best result and not the last.
        void Fail(object? sender, System.Runtime.ExceptionServices.FirstChanceExceptionEventArgs fault)
        {
            if (Environment.CurrentManagedThreadId == reader) File.WriteAllBytes(path, worse);
        }
    }

    [Theory]
    [InlineData("UPDATE journal SET writes = '[[[' WHERE entry = 2")]
    [InlineData("UPDATE tree SET entry = 9, json = substr(json, 2)")]
    public void Damage_to_the_file_during_play_loses_nothing(string damage)
    {
        // The damage is done while _file is open, so the values must come from what it still
        // holds. Recovered is read from the file opened after that.
        for (var i = 1; i <= 3; i++) Set("a", $"{i}");
        Sql(damage);
        _game.Set(["a"], "4");
        Assert.Equal("4", Get("a"));
        Reopen();
        Assert.Equal(("4", true), (Get("a"), _file.Recovered));
    }

    [Fact]
    public void Deleting_the_folder_during_play_loses_nothing()
    {
        Set("a", "1");
        // The value of a was confirmed before the folder went and is not sent again, so the
        // running database has to restore it together with b.
        Directory.Delete(_world.Folder, recursive: true);
        Set("b", "2");
        Reopen();
        Assert.Equal(("1", "2", true), (Get("a"), Get("b"), _file.Recovered));
    }

    [Fact]
    public void A_refused_write_is_dropped_even_while_the_file_is_unreadable()
    {
        Set("a", "1");
        // Cuts off the first character of the tree and moves its entry; the later statement
        // reverses both. The refused 2 must not turn up once the file is readable again.
        Sql("UPDATE tree SET entry = 9, json = substr(json, 2)");
        Assert.True(Set("a", "2").Failed);
        Sql("UPDATE tree SET entry = 0, json = '{' || json");
        Assert.Equal("1", Get("a"));
    }

    [Fact]
    public void Writes_without_a_callback_are_retried_on_a_full_disk_unless_newer_ones_replace_them()
    {
        // The trigger aborts each insert into the journal, which stands in for a full disk and
        // ends when it is dropped.
        Sql("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'full'); END");
        foreach (var value in (string[])["1", "2"]) _game.Set(["a"], value);
        _game.Set(["b"], "3");
        // A write with a callback is told of the failure and dropped, so c stays empty. Those
        // without one wait: a ends with the later 2, and the new 5 for b replaces the waiting 3.
        Assert.True(Set("c", "4").Failed);
        Sql("DROP TRIGGER full");
        Set("b", "5");
        Assert.Equal(("2", "5", null), (Get("a"), Get("b"), Get("c")));
    }

    [Fact]
    public void Patient_writes_are_visible_at_once_and_confirmed_when_they_are_on_disk()
    {
        // A second handle on the same data as _game, so what the patient one writes can be read
        // through the other.
        var (patient, saved, heard) = (_file.At("game", isPatient: true), new List<Answer<bool>>(), new List<string?>());
        patient.Listen(["b", "c"], Change.Value, entry => heard.Add(entry.Json));
        Sql("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'full'); END");
        patient.SetAll([(["a"], "1"), (["b"], """{"c":1}"""), (["b", "c"], "2")], saved.Add);
        patient.Set(["a"], "3");
        // A value that can never be written does not hold up the others.
        patient.Set(["\ud800"], "4");
        // A refused value is never visible.
        var (isRefused, seen) = (false, "");
        _game.Set(["a"], "5", answer => isRefused = answer.Failed);
        _game.Get(["a"], answer => seen = answer.Value);
        _world.Main.Deliver();
        // Nothing is on disk yet, so the patient values are visible while their callback has not
        // run. The impatient 5 was refused and the read right after it still gives 3.
        Assert.Equal((true, "3", "2", 0, true), (isRefused, seen, Get("b c"), saved.Count, _file.IsUnsaved));
        Sql("DROP TRIGGER full");
        Reopen();
        Assert.Equal(("3", "2"), (Get("a"), Get("b c")));
        // One answer for the whole SetAll, given only after the trigger is gone. The listener
        // still heard both values that b c took within it.
        Assert.Equal([new(true)], saved);
        Assert.Equal([null, "1", "2"], heard);
    }

    [Fact]
    public void Waiting_writes_reach_the_disk_even_while_the_game_is_minimised()
    {
        Sql("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'full'); END");
        _game.Set(["a"], "1");
        _file.Flush();
        Assert.True(_file.IsUnsaved);
        Sql("DROP TRIGGER full");
        // Nothing is delivered and the test clock does not move here, so the retry has to run by
        // itself in real time. Thirty seconds is only the limit for giving up.
        Assert.True(SpinWait.SpinUntil(() => !_file.IsUnsaved, TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public void Waiting_writes_and_those_of_another_game_are_both_kept()
    {
        using var other = Open();
        const string both = """{"mine":1,"yours":2}""";
        // Refuses only writes that contain mine, so this game's write waits while the other's
        // reaches the disk.
        Sql("CREATE TRIGGER full BEFORE INSERT ON journal WHEN NEW.writes LIKE '%mine%' BEGIN SELECT RAISE(ABORT, 'full'); END");
        _game.Set(["all"], """{"mine":1,"yours":1}""");
        _file.Flush();
        other.At("game").Set(["all", "yours"], "2");
        other.Flush();
        // The waiting write has yours as 1, and the other game's later 2 must lie over it. The
        // order has to hold when the other rewrites the file and when the waiting write is finally
        // saved.
        Assert.Equal(both, Get("all"));
        // Now it writes the whole file anew.
        other.Wipe();
        other.Flush();
        Assert.Equal(both, Get("all"));
        Sql("DROP TRIGGER full");
        Reopen();
        Assert.Equal(both, Get("all"));
    }

    /// <summary>
    /// The file stays open throughout, so the copy cannot come from closing it. The first write
    /// after a day has passed must leave a copy that already includes it.
    /// </summary>
    [Fact]
    public void A_game_that_is_never_closed_is_copied_once_a_day()
    {
        for (var day = 1; day <= 3; day++)
        {
            _world.Clock.Advance(TimeSpan.FromDays(1));
            Set("a", $"{day}");
            Assert.StartsWith($"{day}\n", File.ReadAllText(_world.File("save.db.copy")));
        }
    }

    [Fact]
    public void The_database_can_refuse_stay_silent_or_answer_late_on_demand()
    {
        var heard = new List<Answer<string>>();
        _file.Conduct.Refusal = "no";
        Assert.Equal(new(false, "no"), Set("a", "1"));
        _file.Conduct.Refusal = null;
        // A silent request is lost, not postponed: the list at the end holds one answer, that of
        // the later read.
        _file.Conduct.Silent = true;
        _game.Get(["a"], heard.Add);
        _world.Pass(60);
        Assert.Empty(heard);
        _file.Conduct.Silent = false;
        _file.Conduct.Delay = TimeSpan.FromSeconds(3);
        _game.Get(["a"], heard.Add);
        _world.Pass(2.9);
        Assert.Empty(heard);
        _world.Pass(0.3);
        // The default answer has neither value nor error, since the only write to a was refused.
        Assert.Equal([default], heard);
    }
}
