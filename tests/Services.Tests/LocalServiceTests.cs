/*
 * Checks the services that run on the player's own machine, mostly against a real database file in
 * a temporary folder. World supplies a main thread and a clock that stand still until a test moves
 * them, so answers arrive when World.Ask or MainThread.Deliver hands them over. Tests prove that
 * something is kept by calling Restart, which reopens the file, and then building new services on
 * it; a service built earlier still holds the closed file. xUnit makes a new instance for every
 * test case, so no case sees another's folder, file or clock.
 */
using System.Globalization;
using System.Text.Json;

namespace Wardens.Services.Tests;

public sealed class LocalServiceTests : IDisposable
{
    readonly World _world = new();
    DatabaseFile _file;

    public LocalServiceTests() => _file = Open();

    public void Dispose()
    {
        // The file is closed before World deletes the folder that holds it.
        _file.Dispose();
        _world.Dispose();
    }

    /// <summary>
    /// The path is the same on every call, which is what carries saved data across Restart.
    /// </summary>
    DatabaseFile Open() => DatabaseFile.Open(_world.File("save.db"), new Dictionary<string, string>(), _world.Context).Value!;

    void Restart()
    {
        _file.Dispose();
        _file = Open();
    }

    [Fact]
    public void A_guest_keeps_one_id_until_the_account_is_deleted()
    {
        // Runs one step as if the game had just started: the service is new, so an id can come
        // back only through the file. Error and value are folded into one string, which lets the
        // steps below compare either with the same assertion.
        string Do(Action<LocalSignIn, Action<Answer<string>>> step)
        {
            Restart();
            var answer = _world.Ask<string>(done => step(new LocalSignIn(_file, _world.Context), done));
            return answer.Error ?? answer.Value!;
        }
        void SignIn(LocalSignIn service, Action<Answer<string>> done) => service.SignIn(LocalSignIn.Guest, done);

        Assert.Equal(LocalSignIn.NobodySignedIn, Do((service, done) => service.SignInSilently(done)));
        var id = Do(SignIn);
        Assert.Equal(32, id.Length);
        Assert.Equal(id, Do((service, done) => service.SignInSilently(done)));
        Assert.Equal(LocalSignIn.NotAvailable, Do((service, done) => service.Link("Other", done)));
        Assert.Equal(LocalSignIn.NotAvailable, Do((service, done) => service.SignIn("Other", done)));
        // Signing out and deleting both answer with the id they acted on. After signing out, a
        // guest sign-in finds the same id again; after deleting, it makes another.
        Assert.Equal(id, Do((service, done) => service.SignOut(done)));
        Assert.Equal(LocalSignIn.NobodySignedIn, Do((service, done) => service.SignInSilently(done)));
        Assert.Equal(id, Do(SignIn));
        Assert.Equal(id, Do((service, done) => service.Delete(done)));
        Assert.NotEqual(id, Do(SignIn));
    }

    [Fact]
    public void An_account_that_could_not_be_saved_is_not_signed_in()
    {
        var service = new LocalSignIn(_file, _world.Context);
        _file.Conduct.Refusal = "disk full";
        // The second round shows that the failed first try left no account in memory that a retry
        // could return.
        for (var i = 0; i < 2; i++) Assert.Equal(new(null, "disk full"), _world.Ask<string>(done => service.SignIn(LocalSignIn.Guest, done)));
    }

    [Fact]
    public void The_server_clock_keeps_the_time_zone_of_the_first_start()
    {
        _world.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("home", TimeSpan.FromHours(9), null, null);
        var home = new LocalServerClock(_file, _world.Context);
        // The hand clock starts at 12:00 UTC, so a zone nine hours ahead reads 21:00.
        Assert.Equal(new DateTime(2026, 3, 1, 21, 0, 0).Ticks, _world.Ask<long>(home.Ask).Value);
        Restart();
        _world.Clock.Zone = TimeZoneInfo.Utc;
        // Thirty seconds pass and the device now reports UTC, yet the expected time is 21:00:30
        // and not 12:00:30, because the zone comes from the file.
        _world.Pass(30);
        var away = new LocalServerClock(_file, _world.Context);
        Assert.Equal(new DateTime(2026, 3, 1, 21, 0, 30), away.Now);
        // This refusal is set on the clock service itself, not on the file. The answer then
        // carries -1 beside the error, so a failed time cannot pass for a real one.
        away.Conduct.Refusal = "down";
        Assert.Equal(new(-1, "down"), _world.Ask<long>(away.Ask));
    }

    /// <summary>The evenings on which the game starts, and the first start that is known after the last of them.</summary>
    [Theory]
    [InlineData("2036-05-01 2027-02-01 2027-02-02 2027-06-01", "2027-02-01")]
    [InlineData("2015-01-01 2015-01-20 2027-02-01 2027-06-01", "2027-02-01")]
    [InlineData("2027-02-01 2027-02-03 2036-05-01 2027-02-04", "2027-02-01")]
    [InlineData("2027-02-01 2027-02-03 2015-01-01 2027-02-04", "2027-02-01")]
    [InlineData("2027-02-01 2027-02-02 2027-01-10 2027-02-03", "2027-02-01")]
    public void The_date_of_the_first_start_is_corrected_after_a_wrong_clock(string evenings, string first)
    {
        DateTime start = default;
        foreach (var evening in evenings.Split(' '))
        {
            // The step may be negative, since some evenings lie before the previous one. The clock
            // is moved before Restart so that the reopened file and the new service both see that
            // evening's date.
            _world.Clock.Advance(DateTimeOffset.Parse($"{evening}Z", CultureInfo.InvariantCulture) - _world.Clock.GetUtcNow());
            Restart();
            // Overwritten on every evening, so only the date known after the last one is checked.
            // In the first case 2036-05-01 gives way to 2027-02-01 once later evenings contradict
            // it; in the last case a single evening at 2027-01-10 does not pull the start back.
            start = new LocalServerClock(_file, _world.Context).FirstStart;
        }
        Assert.Equal(first, start.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Encoding, modifier and script are dropped from the locale: zh-Hant-TW gives zh and TW. A
    /// language without a region leaves the region empty, while C and an empty locale fall back to
    /// en and US.
    /// </summary>
    [Theory]
    [InlineData("ko_KR.UTF-8", "ko", "KR")]
    [InlineData("de_CH@euro", "de", "CH")]
    [InlineData("zh-Hant-TW", "zh", "TW")]
    [InlineData("ja", "ja", "")]
    [InlineData("C.UTF-8", "en", "US")]
    [InlineData("", "en", "US")]
    public void A_device_keeps_its_id_and_reads_language_and_region_from_the_locale(string locale, string language, string region)
    {
        var first = new LocalDevice(_file, "0.1.0", locale);
        Assert.Equal((language, region), (first.Language, first.Region));
        Restart();
        var second = new LocalDevice(_file, "0.1.0", locale);
        Assert.Equal(first.Id, second.Id);
        // The device id comes from the file, but the run id is new for every LocalDevice.
        Assert.NotEqual(first.RunId, second.RunId);
    }

    /// <summary>
    /// The second value is the address as the browser receives it, after normalising: quotes and
    /// spaces are escaped, the scheme is in lower case and a bare host gains a slash. Null means
    /// that the browser is not called.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/notice?a=1&b=\"2 3\"", "https://example.org/notice?a=1&b=%222%203%22")]
    [InlineData("HTTP://example.org", "http://example.org/")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("/usr/bin/env", null)]
    [InlineData("javascript:alert(1)", null)]
    [InlineData("", null)]
    public void Only_web_pages_are_opened(string address, string? opened)
    {
        string? seen = null;
        var answer = _world.Ask<bool>(done => new BrowserLinks(_world.Context, page => seen = page).Open(address, done));
        Assert.Equal(opened, seen);
        Assert.Equal(opened is not null, answer.Value);
    }

    [Fact]
    public void Events_are_written_as_lines_of_json_or_not_at_all_without_a_file()
    {
        Assert.False(new EventFile("", _world.Context).IsOn);
        var path = _world.File("events.log");
        var log = new EventFile(path, _world.Context);
        // The values are chosen to strain JSON: quotes, letters outside ASCII, a nested list, and
        // an infinity, for which JSON has no number. Every line must still parse by itself.
        log.Write("te_login", new Dictionary<string, object?> { ["nick"] = "경비 \"1\"", ["power"] = double.PositiveInfinity, ["list"] = new List<int> { 1, 2 } });
        log.Write("te_logout", new Dictionary<string, object?>());
        var lines = File.ReadAllLines(path).Select(line => JsonDocument.Parse(line).RootElement).ToList();
        Assert.Equal("경비 \"1\"", lines[0].GetProperty("values").GetProperty("nick").GetString());
        Assert.Equal("te_logout", lines[1].GetProperty("name").GetString());

        // A folder cannot be opened as a file, so writing fails. The first failure turns the log
        // off, which is why two writes leave a single report.
        var broken = new EventFile(_world.Folder, _world.Context);
        broken.Write("a", new Dictionary<string, object?>());
        broken.Write("b", new Dictionary<string, object?>());
        Assert.False(broken.IsOn);
        Assert.Single(_world.Reports);
    }

    [Fact]
    public void A_coupon_gives_its_rewards_within_its_dates_until_they_are_confirmed()
    {
        // Equal to the hand clock's start, which stands still throughout this test. WATCH begins
        // at this very moment and is valid, LATE ends at it and is not, so the start is inclusive
        // and the end exclusive.
        var now = new DateTime(2026, 3, 1, 12, 0, 0);
        Coupon[] table =
        [
            new("WATCH", ["Goods,1,500"], now, now.AddDays(1)),
            new("LATE", [], now.AddDays(-2), now),
            new("EARLY", [], now.AddSeconds(1), now.AddDays(2)),
        ];
        CouponResult Redeem(string account, string code, bool confirm = false)
        {
            Restart();
            var service = new LocalCoupons(table, _file, new LocalServerClock(_file, _world.Context), _world.Context);
            // Confirming comes before redeeming, so the answer shows the state after the
            // confirmation.
            if (confirm) service.Confirm(account, code);
            var answer = _world.Ask<CouponAnswer>(done => service.Redeem(account, code, done)).Value!;
            Assert.Equal(answer.Result == CouponResult.Redeemed ? ["Goods,1,500"] : [], answer.Rewards);
            return answer.Result;
        }

        // Case and surrounding spaces do not matter. Redeeming again without confirming gives the
        // rewards again, so a crash before they are handed out loses nothing.
        Assert.Equal(CouponResult.Redeemed, Redeem("a", " watch "));
        Assert.Equal(CouponResult.Redeemed, Redeem("a", "WATCH"));
        Assert.Equal(CouponResult.AlreadyUsed, Redeem("a", "watch", confirm: true));
        Assert.Equal(CouponResult.AlreadyUsed, Redeem("a", "WATCH"));
        // Use is recorded per account: a's confirmation does not block b, and b's does not undo
        // a's.
        Assert.Equal(CouponResult.Redeemed, Redeem("b", "WATCH"));
        Assert.Equal(CouponResult.AlreadyUsed, Redeem("b", "WATCH", confirm: true));
        Assert.Equal(CouponResult.AlreadyUsed, Redeem("a", "WATCH"));
        Assert.Equal(CouponResult.OutsideItsTime, Redeem("a", "LATE"));
        Assert.Equal(CouponResult.OutsideItsTime, Redeem("a", "EARLY"));
        Assert.Equal(CouponResult.Invalid, Redeem("a", "NONE"));
    }

    [Fact]
    public void Only_the_latest_reminders_are_shown_at_their_server_time()
    {
        // Reminders carry server time, here nine hours ahead of UTC. Comparing them with UTC
        // directly would show them nine hours late.
        _world.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("home", TimeSpan.FromHours(9), null, null);
        var clock = new LocalServerClock(_file, _world.Context);
        var shown = new List<string>();
        var reminders = new LocalReminders(clock, _world.Clock, reminder => shown.Add(reminder.Title));
        Reminder In(double seconds, string title) => new(clock.Now.AddSeconds(seconds), title, "");
        reminders.Replace([In(5, "replaced")]);
        reminders.Replace([In(10, "b"), In(4, "a"), In(-1, "past"), In(1e8, "years")]);
        // The past reminder is still counted as waiting, though it is never shown.
        Assert.Equal(4, reminders.Waiting.Count);
        // Six seconds pass the 4 of a and also the 5 of the replaced reminder, which must stay
        // silent.
        _world.Pass(6);
        Assert.Equal(["a"], shown);
        reminders.Replace([]);
        // Twelve seconds in all, beyond the 10 of b, which the empty list has withdrawn.
        _world.Pass(6);
        Assert.Equal(["a"], shown);
    }

    [Fact]
    public void A_completed_purchase_is_reported_at_each_start_until_it_is_confirmed()
    {
        // Captured by the question callback, so changing it also affects a store that is already
        // open.
        var wanted = true;
        var ended = new List<Answer<Purchase>>();
        LocalStore Start()
        {
            Restart();
            ended.Clear();
            var store = new LocalStore([new Product("crystal_1", "4", 4, "TEST")], 10, question => question.Answer(wanted),
                _file, new LocalServerClock(_file, _world.Context), _world.Context);
            store.Open("me", ended.Add);
            // Purchases left from earlier starts must wait for the main thread and not arrive
            // inside Open.
            Assert.Empty(ended);
            _world.Main.Deliver();
            return store;
        }
        string? Buy(LocalStore store, string product)
        {
            // Drops what Start delivered, so that Single sees just the end of this purchase. A
            // failed purchase still names its product.
            ended.Clear();
            store.Buy(product);
            _world.Main.Deliver();
            var end = Assert.Single(ended);
            Assert.Equal(product, end.Value!.Product);
            return end.Error;
        }

        var store = Start();
        Assert.Null(Buy(store, "crystal_1"));
        Assert.Equal(LocalStore.UnknownProduct, Buy(store, "none"));
        wanted = false;
        Assert.Equal(LocalStore.Cancelled, Buy(store, "crystal_1"));
        wanted = true;
        _file.Conduct.Refusal = "disk full";
        Assert.Equal("disk full", Buy(store, "crystal_1"));

        // The first purchase was not confirmed, so it returns at both starts. Single also proves
        // that the unknown, cancelled and unsaved purchases left nothing behind.
        Start();
        store = Start();
        store.Confirm(Assert.Single(ended).Value!);
        store = Start();
        Assert.Empty(ended);

        // The store also hands out the test money: ten a week.
        Assert.Null(Buy(store, "crystal_1"));
        // At 4 apiece, two purchases make 8 of the 10; a third would make 12.
        Assert.Equal(LocalStore.AllowanceSpent, Buy(store, "crystal_1"));
        _world.Pass(TimeSpan.FromDays(7).TotalSeconds);
        Assert.Null(Buy(store, "crystal_1"));

        // Money spent while the clock was two months ahead counts as spent now, and is back a week later.
        _world.Clock.Advance(TimeSpan.FromDays(60));
        store = Start();
        for (var i = 0; i < 2; i++) Assert.Null(Buy(store, "crystal_1"));
        _world.Clock.Advance(TimeSpan.FromDays(-60));
        Assert.Equal(LocalStore.AllowanceSpent, Buy(Start(), "crystal_1"));
        _world.Clock.Advance(TimeSpan.FromDays(7));
        Assert.Null(Buy(Start(), "crystal_1"));

        // An evening with a clock that is behind brings nothing back.
        _world.Clock.Advance(TimeSpan.FromDays(-600));
        Start();
        _world.Clock.Advance(TimeSpan.FromDays(600));
        store = Start();
        // The 4 spent just before the clock went back still count, so one purchase reaches 8 and
        // the next is refused.
        Assert.Null(Buy(store, "crystal_1"));
        Assert.Equal(LocalStore.AllowanceSpent, Buy(store, "crystal_1"));
    }

    [Theory]
    [InlineData(true, AdEnd.Watched)]
    [InlineData(false, AdEnd.ClosedEarly)]
    public void An_ad_card_reports_whether_it_was_watched_to_its_end(bool watched, AdEnd end)
    {
        var cards = 0;
        // The card reports at once, but Ask still requires the answer to wait for delivery.
        var ads = new CardAds(seen => { cards++; seen(watched); }, _world.Context);
        Assert.Equal(new(end), _world.Ask<AdEnd>(ads.Show));
        ads.Conduct.Refusal = "no ad";
        Assert.False(ads.Ready);
        Assert.Equal("no ad", _world.Ask<AdEnd>(ads.Show).Error);
        // A refused ad must not open a card, so the count stays at one.
        Assert.Equal(1, cards);
    }

    [Fact]
    public void All_services_start_together_or_return_an_error()
    {
        var setup = new LocalSetup(_world.File("all.db"), "0.1.0") { Seed = new Dictionary<string, string> { ["login"] = "{\"Version\":\"0.1.0\"}" } };
        using (var services = GameServices.Local(setup, _world.Context).Value!)
        {
            // The database returns JSON text, hence the quotes inside the expected string.
            Assert.Equal("\"0.1.0\"", _world.Ask<string>(done => services.Database("login").Get(["Version"], done)).Value);
            Assert.True(services.Contents("", 0).Connected);
            Assert.False(services.Analytics.IsOn);
        }
        // On Unix /dev/null is not a folder, so no file can be created beneath it. The failure
        // must come back as an error and not as an exception.
        Assert.True(GameServices.Local(new LocalSetup("/dev/null/save.db", "0.1.0"), _world.Context).Failed);
    }
}
