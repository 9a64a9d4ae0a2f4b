namespace Wardens.Game;

/// <summary>The line to the contents server, and the clock by which the whole game lives.</summary>
public sealed partial class znVirtualServerManager : Component
{
    const double RefreshSeconds = 30, LongestFrame = 10, CheckSeconds = 3;

    /// <summary>How long the clock may run on without an answer from the server.</summary>
    static readonly TimeSpan LongestSilence = TimeSpan.FromMinutes(2);

    static znVirtualServerManager? _instance;
    long m_lTimeTicks;
    double m_fElapsedTime, _sinceCheck;
    bool bStartUpdate, m_bRefreshError, bDisConnectTimeServer;

    public static znVirtualServerManager instance
    {
        get
        {
            if (_instance) return _instance;
            var node = new Node(nameof(znVirtualServerManager));
            node.Persist();
            return _instance = node.Add<znVirtualServerManager>();
        }
    }

    /// <summary>The server time.</summary>
    public DateTime NOW
    {
        get
        {
            if (!INIT_TIME) Log.ErrorOnce("GetServerTime Error Init - False");
            return new(m_lTimeTicks);
        }
    }

    /// <summary>False until the server has told its time.</summary>
    public bool INIT_TIME { get; private set; }

    /// <summary>The server time when the server told it last; 0 before.</summary>
    public long LAST_REQUEST_TICKS { get; private set; }

    /// <summary>False when the line to the server is cut.</summary>
    public bool IsValidTime() => GameHost.Services.Device.Online && !m_bRefreshError && LAST_REQUEST_TICKS != 0
        && m_lTimeTicks - LAST_REQUEST_TICKS <= LongestSilence.Ticks;

    /// <summary>Asks for the time and keeps the clock going from now on.</summary>
    public void InitTimeServer()
    {
        INIT_TIME = bDisConnectTimeServer = false;
        bStartUpdate = true;
        Refresh();
    }

    /// <summary>Sets the clock by the server's, and calls back when it has answered.</summary>
    public void Refresh(Action? done = null)
    {
        m_fElapsedTime = 0;
        GameHost.Services.Clock.Ask(answer =>
        {
            m_bRefreshError = answer.Failed;
            if (answer.Failed || answer.Value < TimeSpan.TicksPerDay) Log.Warning($"REFRESH_TIME_ERROR {answer.Error}");
            else
            {
                LAST_REQUEST_TICKS = m_lTimeTicks = answer.Value;
                INIT_TIME = true;
            }
            done?.Invoke();
        });
    }

    protected override void Update()
    {
        if (!bStartUpdate) return;
        // After a long sleep of the machine only the server knows the time.
        var seconds = App.Current.Clock.RealDelta;
        if (seconds < LongestFrame) m_lTimeTicks += (long)(seconds * (double)TimeSpan.TicksPerSecond);
        m_fElapsedTime += seconds;
        if (seconds >= LongestFrame) Refresh(znLocalServer.Instance.CheckResetsNow);
        else if (m_fElapsedTime >= RefreshSeconds) Refresh();
        else CheckLine(seconds);
    }

    /// <summary>Tells the player once when the line is cut.</summary>
    void CheckLine(double seconds)
    {
        _sinceCheck += seconds;
        if (_sinceCheck < CheckSeconds) return;
        _sinceCheck = 0;
        if (!INIT_TIME || bDisConnectTimeServer || IsValidTime()) return;
        bDisConnectTimeServer = true;
        Ui.ShowDisconnectMessage();
    }
}
