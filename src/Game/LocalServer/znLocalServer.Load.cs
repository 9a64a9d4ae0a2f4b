using System.Globalization;
using System.Text.Json;

namespace Wardens.Game;

public sealed partial class znLocalServer
{
    DocumentLoad? _load;

    /// <summary>True when a document could not be read and was restored from the last login: the player must be told.</summary>
    public bool isRestored { get; set; }

    /// <summary>Reads the documents of the signed-in player, and makes them ready. Who has none gets new ones.</summary>
    public void Load() => Load([]);

    /// <param name="broken">Damaged documents; their copies are read instead.</param>
    void Load(HashSet<znDBType> broken)
    {
        DBClear();
        _timeUpdater = new();
        _load = new DocumentLoad(this, znAccountManager.Instance.gameID, broken);
        _load.Start();
    }

    /// <summary>Makes the documents ready, and keeps a copy in case one cannot be read later. One that cannot be made ready counts as damaged.</summary>
    void MakeReady(HashSet<znDBType> broken, List<znDB_GameBase> restored)
    {
        var copies = new List<(IReadOnlyList<string>, string?)>();
        Action<znDB_GameBase>[] hooks =
        [
            document => document.InitProcess(this), document => document.FollowTables(), document => document.PostProcess(), document => document.LoadPostProcessAffter(),
            document => copies.Add((DocumentLoad.CopyOf(document.Place), SavedJson.Write(document))),
        ];
        foreach (var hook in hooks)
            foreach (var document in dataBase)
                try
                {
                    hook(document);
                }
                catch (Exception fault)
                {
                    Log.Error($"{document.type} cannot be made ready: {fault}");
                    Restore(document.type, broken);
                    return;
                }
        restored.ForEach(document => document.Save());
        isRestored |= restored.Count > 0;
        posComplete = _hasPlayed = true;
        znFBManager.Instance.game.reference.SetAll(copies);
    }

    /// <summary>Reads all documents again, the failed one from its copy. If that does not help, reads all from their copies, and gives up when even that fails.</summary>
    void Restore(znDBType type, HashSet<znDBType> broken)
    {
        // What has been half done is not saved.
        _dbUpdater = NewQueue();
        if (broken.Count == DocumentCount)
        {
            DBClear();
            DocumentLoad.GiveUp();
        }
        else Load(broken.Contains(type) ? [.. Enum.GetValues<znDBType>().SkipLast(1)] : [.. broken, type]);
    }

    /// <summary>Deletes all that is saved of the signed-in player. Until he signs in anew nothing more is saved.</summary>
    public void DBDelete()
    {
        _dbUpdater = new(() => null);
        var gameID = znAccountManager.Instance.gameID;
        var documents = Enumerable.Range(0, DocumentCount).Select(type => PlaceOf((znDBType)type, gameID)).ToList();
        List<IReadOnlyList<string>> places = [.. documents, .. documents.Select(DocumentLoad.CopyOf), [DocumentLoad.Damaged, gameID], [znGameDB.LoginNode, gameID]];
        znFBManager.Instance.game.reference.SetAll(places.ConvertAll(place => (place, (string?)null)));
    }

    /// <summary>Where a document stands in the database.</summary>
    internal static IReadOnlyList<string> PlaceOf(znDBType type, string gameID) => [$"DB_{type}", gameID];

    /// <summary>Collects the documents of a player as they are read.</summary>
    sealed class DocumentLoad(znLocalServer server, string gameID, HashSet<znDBType> broken)
    {
        /// <summary>Where documents are kept that could not be read.</summary>
        public const string Damaged = "DAMAGED";

        readonly znDB_GameBase[] _documents = new znDB_GameBase[DocumentCount];
        readonly List<znDB_GameBase> _restored = [];
        int _count;

        /// <summary>Where a document is kept as it was at the last login.</summary>
        public static IReadOnlyList<string> CopyOf(IReadOnlyList<string> place) => ["LAST_LOGIN", .. place];

        public void Start()
        {
            for (var type = znDBType.Account; type < znDBType.Count; type++) Read(type, PlaceOf(type, gameID));
        }

        /// <summary>Tells the player that the save is damaged; he can only quit.</summary>
        public static void GiveUp() => Ui.MessageBoxGameText("GT_DB_Damaged", znGlobalObject.Quit);

        void Read(znDBType type, IReadOnlyList<string> place)
        {
            var game = znFBManager.Instance.game;
            game.GetValue(json =>
            {
                if (!broken.Contains(type) && Parse(type, json) is { } document) Add(type, document);
                else game.GetValue(copy => Recover(type, place, json, copy), [.. CopyOf(place)]);
            }, [.. place]);
        }

        /// <summary>Uses the copy from the last login instead. Only if nothing was ever saved does a new document begin.</summary>
        void Recover(znDBType type, IReadOnlyList<string> place, string? json, string? copy)
        {
            if (json is null && copy is null) Add(type, (znDB_GameBase)Activator.CreateInstance(Classes[(int)type])!);
            else if (Parse(type, copy) is { } document)
            {
                Log.Error($"{place[0]} could not be read. It is as it was at the last login.");
                var now = znGameUtil.GetServerTime().ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture);
                if (json is not null) znFBManager.Instance.game.reference.Set([Damaged, gameID, $"{place[0]} {now}"], json);
                _restored.Add(document);
                Add(type, document);
            }
            else
            {
                Log.Error($"{place[0]} could not be read, nor what it was at the last login. Nothing is changed.");
                GiveUp();
            }
        }

        static znDB_GameBase? Parse(znDBType type, string? json)
        {
            if (json is null) return null;
            try
            {
                return (znDB_GameBase)SavedJson.Read(json, Classes[(int)type]);
            }
            catch (JsonException fault)
            {
                Log.Error($"{type}: {fault.Message}");
                return null;
            }
        }

        void Add(znDBType type, znDB_GameBase document)
        {
            (document.type, document.gameID) = (type, gameID);
            _documents[(int)type] = document;
            // Of two loads the later one counts.
            if (++_count < DocumentCount || server._load != this) return;
            server.dataBase = _documents;
            server.MakeReady(broken, _restored);
        }
    }
}
