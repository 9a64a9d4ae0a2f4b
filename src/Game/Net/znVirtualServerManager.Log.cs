using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>The notes about the player's goods, which go to a log server a batch at a time. Without its address nothing is noted.</summary>
public sealed partial class znVirtualServerManager
{
    const int _itemLogIndex = 0, _purchaseLogIndex = 4;

    const float LogSeconds = 10;

    /// <summary>Number of notes that are sent without delay when the last batch left long ago.</summary>
    const int ManyLogs = 10;

    static readonly TimeSpan LongPause = TimeSpan.FromMinutes(10);

    static readonly JsonSerializerOptions LogOptions = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = System.Text.Json.Serialization.JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    readonly List<(znLogReason Reason, string Text)> m_QueueIncreaseItemLog = [];
    string _serverLogURL = "";
    Job m_logCoroutine;
    long _lastSendTick;

    /// <summary>Notes can be switched off altogether.</summary>
    public bool LOG_ENABLE { get; set; } = true;

    /// <summary>Notes a change of what the player has.</summary>
    /// <param name="Tkey">What it is about.</param>
    public void AddLog(string Tkey, double add, double prev, double next, znLogReason logReason)
    {
        if (!LOG_ENABLE || _serverLogURL.Length == 0 || Account.accountID.Length == 0) return;
        m_QueueIncreaseItemLog.Add((logReason, JsonSerializer.Serialize(new znItemLogRecord(Account.accountID, Tkey, add, prev, next, logReason.ToString()), LogOptions)));
        if (m_logCoroutine.Running && (NOW.Ticks - _lastSendTick <= LongPause.Ticks || m_QueueIncreaseItemLog.Count < ManyLogs)) return;
        m_logCoroutine.Stop();
        m_logCoroutine = Run(_LogCoroutine());
    }

    IEnumerator<Wait> _LogCoroutine()
    {
        while (true)
        {
            var isPurchase = m_QueueIncreaseItemLog.ToLookup(log => log.Reason is >= znLogReason.I_InappPurchasingStart and <= znLogReason.I_InappPurchasingCheck, log => log.Text);
            m_QueueIncreaseItemLog.Clear();
            foreach (var (type, logs) in ((int, IEnumerable<string>)[])[(_itemLogIndex, isPurchase[false]), (_purchaseLogIndex, isPurchase[true])])
                if (logs.Any()) yield return Wait.For(SendLog(type, string.Join('/', logs)));
            _lastSendTick = NOW.Ticks;
            yield return Wait.RealSeconds(LogSeconds);
        }
    }

    /// <summary>Sends a batch once: notes that were lost are not worth a second try.</summary>
    IEnumerator<Wait> SendLog(int nType, string strData)
    {
        var isSent = false;
        GameHost.Services.Web.Send(new(_serverLogURL, HttpMethod.Put)
        {
            Body = Encoding.UTF8.GetBytes($"S_LOG&{nType}&{strData}"), Headers = new Dictionary<string, string> { ["Content-Type"] = "application/text" },
        }, _ => isSent = true);
        yield return Wait.Until(() => isSent);
    }
}
