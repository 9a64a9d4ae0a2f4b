namespace Wardens.Game;

/// <summary>The game server inside the game. It holds the player's documents, answers the requests by changing them, and saves them.</summary>
public sealed partial class znLocalServer : znSingleton<znLocalServer>
{
    const int DocumentCount = (int)znDBType.Count;

    /// <summary>Seconds until the player is told again that nothing is saved.</summary>
    const double UnsavedWarningInterval = 300;

    static readonly Type[] Classes =
    [
        typeof(znDB_Account), typeof(znDB_Player), typeof(znDB_WardenLeader), typeof(znDB_Item), typeof(znDB_Rune), typeof(znDB_Skill),
        typeof(znDB_WorldMap), typeof(znDB_BattleDeck), typeof(znDB_Battle), typeof(znDB_Contents), typeof(znDB_Quest), typeof(znDB_Library),
        typeof(znDB_BattlePass), typeof(znDB_Portrait), typeof(znDB_SubQuest), typeof(znDB_RequestBoard), typeof(znDB_Shop),
        typeof(znDB_SpecialWeapon), typeof(znDB_Costume), typeof(znDB_Artifact), typeof(znDB_AttendPass), typeof(znDB_CommonPass),
        typeof(znDB_RelayShop), typeof(znDB_ExChange), typeof(znDB_VIP), typeof(znDB_PurchaseEvent),
    ];

    /// <summary>By type; empty until all have been read.</summary>
    znDB_GameBase[] dataBase = [];

    znDBSaveQueue _dbUpdater = NewQueue();
    znTimerInfoPoller? _timeUpdater;
    double _nextUnsavedWarning, _askedAt;

    /// <summary>True once the documents have been ready. Before that the player has nothing to lose, though each start writes something.</summary>
    bool _hasPlayed;

    public znDB_Gateway db_gateway { get; } = new();
    public znDB_BlockInfo db_blockInfo { get; } = new();

    public znDB_Account db_account => (znDB_Account)GetDB(znDBType.Account);
    public znDB_Player db_player => (znDB_Player)GetDB(znDBType.Player);
    public znDB_WardenLeader db_leader => (znDB_WardenLeader)GetDB(znDBType.Leader);
    public znDB_Item db_item => (znDB_Item)GetDB(znDBType.Item);
    public znDB_Rune db_rune => (znDB_Rune)GetDB(znDBType.Rune);
    public znDB_Skill db_skill => (znDB_Skill)GetDB(znDBType.Skill);
    public znDB_WorldMap db_worldmap => (znDB_WorldMap)GetDB(znDBType.WorldMap);
    public znDB_BattleDeck db_deck => (znDB_BattleDeck)GetDB(znDBType.BattleDeck);
    public znDB_Battle db_battle => (znDB_Battle)GetDB(znDBType.Battle);
    public znDB_Contents db_contents => (znDB_Contents)GetDB(znDBType.Contents);
    public znDB_Quest db_quest => (znDB_Quest)GetDB(znDBType.Quest);
    public znDB_Library db_library => (znDB_Library)GetDB(znDBType.Library);
    public znDB_BattlePass db_battlepass => (znDB_BattlePass)GetDB(znDBType.BattlePass);
    public znDB_Portrait db_portrait => (znDB_Portrait)GetDB(znDBType.Portrait);
    public znDB_SubQuest db_subquest => (znDB_SubQuest)GetDB(znDBType.SubQuest);
    public znDB_RequestBoard db_requstboard => (znDB_RequestBoard)GetDB(znDBType.RequestBoard);
    public znDB_Shop db_shop => (znDB_Shop)GetDB(znDBType.Shop);
    public znDB_SpecialWeapon db_specialweapon => (znDB_SpecialWeapon)GetDB(znDBType.SpecialWeapon);
    public znDB_Costume db_costume => (znDB_Costume)GetDB(znDBType.Costume);
    public znDB_Artifact db_artifact => (znDB_Artifact)GetDB(znDBType.Artifact);
    public znDB_AttendPass db_attendPass => (znDB_AttendPass)GetDB(znDBType.AttendPass);
    public znDB_CommonPass db_commonPass => (znDB_CommonPass)GetDB(znDBType.CommonPass);
    public znDB_RelayShop db_relayShop => (znDB_RelayShop)GetDB(znDBType.RelayShop);
    public znDB_ExChange db_exchange => (znDB_ExChange)GetDB(znDBType.ExChange);
    public znDB_VIP db_vip => (znDB_VIP)GetDB(znDBType.VIP);
    public znDB_PurchaseEvent db_purchaseEvent => (znDB_PurchaseEvent)GetDB(znDBType.PurchaseEvent);

    /// <summary>True when all documents have been read.</summary>
    public bool complete => db_gateway.isLoaded && dataBase.Length == DocumentCount;

    /// <summary>True when the documents are ready for requests.</summary>
    public bool posComplete { get; private set; }

    /// <summary>An advertisement was watched, and what it pays for has not been taken yet.</summary>
    public bool isADView { get; private set; }

    /// <summary>True when the player's latest progress would be lost if the game ended now.</summary>
    public bool isUnsaved => _hasPlayed && GameHost.Services.File is { IsUnsaved: true };

    public znDB_GameBase GetDB(znDBType type) => dataBase[(int)type];

    public void LoadGateway() => db_gateway.Load();

    public void AddUpdateDB(DocumentPart part, double delay) => _dbUpdater.Add(part, delay);

    /// <summary>Runs at the end of each frame, with the real seconds since the last one. Changes that were answered in the frame are saved with it.</summary>
    public void Update(double seconds)
    {
        if (posComplete) _timeUpdater?.Update(seconds);
        _dbUpdater.Update(seconds);
        if (isUnsaved) TellUnsaved();
    }

    /// <summary>After a sleep of the machine it may be another day.</summary>
    public void CheckResetsNow() => _timeUpdater?.CheckThisFrame();

    /// <summary>Does something once all that has changed so far is safe on disk, such as telling a shop that its goods have arrived.</summary>
    public void WhenSaved(Action act) => _dbUpdater.WhenSaved(act);

    /// <summary>Writes all waiting changes at once.</summary>
    public void Save() => _dbUpdater.SaveAll();

    /// <summary>Saves what waits and asks for no more resets: the player is on his way to the login.</summary>
    public void SaveAndStop()
    {
        Save();
        _timeUpdater = null;
    }

    /// <summary>Saves and releases the documents.</summary>
    public void DBClear()
    {
        Save();
        _dbUpdater = NewQueue();
        dataBase = [];
        _due.Clear();
        posComplete = false;
    }

    public void OnResetDaily() => Reset(document => document.OnResetDaily());

    public void OnResetWeekly() => Reset(document => document.OnResetWeekly());

    public void OnResetWeekly2() => Reset(document => document.OnResetWeekly2());

    public void OnResetMonthly() => Reset(document => document.OnResetMonthly());

    static znDBSaveQueue NewQueue() =>
        new(() => znFBManager.Instance is { duplicateLogin: false, game: { isComplete: true } game } && GameHost.Services.Device.Online ? game.reference : null);

    /// <summary>Tells the player that nothing is saved, unless he has just read it.</summary>
    public void TellUnsaved()
    {
        // The message closes with its scene, so it comes back until the player has read it. On the way to the title the texts are missing for a moment.
        if (Ui.IsMessageBox() || App.Current.Clock.RealNow < _nextUnsavedWarning || !znGameText.IsHasText("GT_DB_SaveFailed")) return;
        Ui.MessageBox(znGameText.GetText("GT_DB_SaveFailed", Disk.Trouble ?? znGameText.GetText("GT_DB_NotWritten")),
            () => _nextUnsavedWarning = App.Current.Clock.RealNow + UnsavedWarningInterval);
    }

    /// <summary>Asks before the window closes with unsaved progress, even over another message. Closing it once more is allowed.</summary>
    public bool MayClose()
    {
        const string question = "GT_GameQuit_Unsaved";
        if (!isUnsaved) return true;
        if (!Ui.IsMessageBox(question))
        {
            _askedAt = App.Current.Clock.RealNow;
            Ui.AskFirst(question, znGlobalObject.Quit);
        }
        // If the question cannot be shown, the window may close. The second press of a double click does not count as closing it once more.
        return !Ui.IsMessageBox(question) || App.Current.Clock.RealNow > _askedAt + 1;
    }

    /// <summary>A document that fails does not keep the others from their reset.</summary>
    void Reset(Action<znDB_GameBase> reset)
    {
        foreach (var document in dataBase)
            try
            {
                reset(document);
            }
            catch (Exception fault)
            {
                Log.Error($"The reset of {document.type} failed: {fault}");
            }
    }
}
