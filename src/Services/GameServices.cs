namespace Wardens.Services;

/// <summary>All that the game asks of the world outside. The program picks each service; the game knows the interfaces only.</summary>
public sealed class GameServices : IDisposable
{
    /// <summary>Opens the database of an address.</summary>
    public required Func<string, IDatabase> Database { get; init; }

    /// <summary>Makes the line to the contents server at an address and port; without an address to the one inside the game.</summary>
    public required Func<string, int, IContentsConnection> Contents { get; init; }

    public required ISignIn SignIn { get; init; }
    public required IServerClock Clock { get; init; }
    public required IDevice Device { get; init; }
    public required ILinks Links { get; init; }
    public required IWeb Web { get; init; }
    public required IEventLog Analytics { get; init; }
    public required ICoupons Coupons { get; init; }
    public required IReminders Reminders { get; init; }
    public required IStore Store { get; init; }
    public required IAds Ads { get; init; }
    public required IReview Review { get; init; }

    /// <summary>The player's file behind the local databases.</summary>
    public DatabaseFile? File { get; private init; }

    /// <summary>The contents server inside the game.</summary>
    public ContentsServer? ContentsServer { get; private init; }

    /// <summary>Makes the services that live on the player's machine.</summary>
    public static Answer<GameServices> Local(LocalSetup setup, ServiceContext context)
    {
        var opened = DatabaseFile.Open(setup.File, setup.Seed, context);
        if (opened.Value is not { } file) return new(null, opened.Error);
        var clock = new LocalServerClock(file, context);
        var contents = new ContentsServer(file, clock, context);
        return new(new()
        {
            File = file,
            ContentsServer = contents,
            Database = address => file.At(address, isPatient: true),
            Contents = (address, port) => address.Length == 0 ? new InProcessConnection(contents, context) : new TcpConnection(address, port, context),
            SignIn = new LocalSignIn(file, context),
            Clock = clock,
            Device = new LocalDevice(file, setup.Version),
            Links = new BrowserLinks(context, setup.OpenPage),
            Web = new Web(context),
            Analytics = new EventFile(setup.AnalyticsFile, context),
            Coupons = new LocalCoupons(setup.Coupons, file, clock, context),
            Reminders = new LocalReminders(clock, TimeProvider.System, setup.ShowReminder),
            Store = new LocalStore(setup.Products, setup.TestMoney, setup.AskToBuy, file, clock, context),
            Ads = new CardAds(setup.ShowCard, context),
            Review = new NoReview(context),
        });
    }

    /// <summary>Writes what waits and closes the player's file.</summary>
    public void Dispose() => File?.Dispose();
}

/// <summary>What the program hands to the local services.</summary>
/// <param name="File">The player's database.</param>
/// <param name="Version">The version of the program.</param>
public sealed record LocalSetup(string File, string Version)
{
    /// <summary>The JSON text with which the database of an address begins.</summary>
    public IReadOnlyDictionary<string, string> Seed { get; init; } = new Dictionary<string, string>();

    public IReadOnlyList<Product> Products { get; init; } = [];
    public IReadOnlyList<Coupon> Coupons { get; init; } = [];

    /// <summary>Asks the player whether to buy. By default nothing is bought.</summary>
    public Action<StoreQuestion> AskToBuy { get; init; } = question => question.Answer(false);

    /// <summary>What an account can spend in the store in a week.</summary>
    public decimal TestMoney { get; init; }

    /// <summary>Shows the card that stands in for an ad, and tells whether it was seen to its end.</summary>
    public Action<Action<bool>> ShowCard { get; init; } = seen => seen(true);

    /// <summary>Shows a note on the desktop, on any thread: the game may be asleep.</summary>
    public Action<Reminder>? ShowReminder { get; init; }

    /// <summary>Opens a page; by default the player's browser does.</summary>
    public Action<string>? OpenPage { get; init; }

    public string? AnalyticsFile { get; init; }
}
