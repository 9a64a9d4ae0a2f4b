using System.Text.Json.Nodes;
using static Wardens.Game.znDataInfoType;

namespace Wardens.Game.Tests;

/// <summary>Loads the save of a player who owns a little of everything with changed tables, and with damaged or outdated documents.</summary>
public sealed class SaveTests : FolderTest
{
    /// <summary>A row of each kind that documents refer to, and the document that must be as before once the row is back; null where something worn is taken off,
    /// or something daily begins anew.</summary>
    static readonly (znDataInfoType Kind, int Key, znDBType? Back)[] Rows =
    [
        (Character, 10210001, null), (Character, 10110001, null), (Item, 320004, null), (Item, 301011, znDBType.Item), (SpecialWeapon, 310001, null),
        (Skill, 2100001, znDBType.Skill), (Artifact, 330001, znDBType.Artifact), (Inventory, 350001, znDBType.Account), (CharacterCostume, 10210001, null),
        (IllustBook, 1, znDBType.Costume), (Relation, 1, znDBType.Library), (Portrait, 1, znDBType.Portrait), (PortraitFrame, 1, znDBType.Portrait), (PortraitQuest, 22, null),
        (Contents, 5, znDBType.Contents), (Ranking, 1, znDBType.Contents), (Trial, 1, null), (SubQuest, 1, znDBType.SubQuest), (StoryGroup, 1, znDBType.Contents),
        (Achieve, 301, znDBType.Quest), (DailyQuest, 101, null), (WeekQuest, 201, null), (TrialQuest, 501, null), (PassDailyQuest, 11, null), (GuideQuest, 60, znDBType.Account),
        (PassRewardSeason, 1, znDBType.BattlePass), (CommonPassGroup, 1, znDBType.CommonPass), (CommonPassQuest, 1, znDBType.CommonPass), (Event, 1, znDBType.Account), (EventQuest, 11, znDBType.Account), (EventReward, 101, znDBType.Account),
        (Shop, 102, null), (ShopVip, 1, znDBType.Shop), (ShopPersonal, 136, null), (ShopSpecialRewardGroup, 1, znDBType.Shop), (RelayShopGroup, 1, znDBType.RelayShop),
        (ExChangeItem, 1, znDBType.ExChange), (PurchaseEventGroup, 1, znDBType.PurchaseEvent), (PurchaseEventItem, 11, znDBType.PurchaseEvent),
        (Request, 11, null), (RequestName, 1, null), (RequestReward, 11, null),
    ];

    static readonly znDBType[] Pages = [.. Enum.GetValues<znDBType>().SkipLast(1)];

    readonly TestGame _game;
    readonly List<string> _first, _grown, _screens, _heard = [];

    public SaveTests()
    {
        _game = new TestGame(Folder, days: -1090, gold: 1).Started().SignedIn().Named();
        Guide(60);
        _first = Save();
        KeptTests.PlayEverything(_game);
        Give(znRewardType.InventoryUse, 350001, 3);
        znSkillAutoEquipPacket.Request();
        znItemAutoEquipPacket.Request(Player.pcInfo.key, znE_ITEM_TYPE.Weapon);
        znRuneAutoEquipPacket.Request(Player.leaderInfolist[0].key);
        znSetProfileLeaderListPacket.Request(Player.leaderInfolist[0].key);
        _grown = Save();
        znUIWardenPanel.current = Player.leaderInfolist[0];
        // Refusals before this point do not concern the screens.
        Hear("");
        _screens = [.. from asset in _game.App.Assets.All.ToList()
                       where asset.Place.StartsWith("layouts/") && asset.Address != "theme" && _game.App.Assets.LoadNow<Node>(asset.Address) is { } root
                           && root.Get<znUIPanelHaveTitleBar>() && Look(asset.Address)
                       select asset.Address];
        _heard.Clear();
    }

    public override void Dispose()
    {
        _game.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Saves_survive_removed_and_added_table_rows()
    {
        Open(_grown);
        SignIn("");
        var whole = Save();
        foreach (var (kind, key, back) in Rows)
        {
            TestTables.WithAnother(kind, key).Load();
            Open(whole);
            SignIn($"{kind} {key}");
            _screens.ForEach(screen => Look(screen));
            SignIn($"{kind} {key}, again");
            TestTables.Now.Load();
            SignIn($"{kind} {key}, back");
            if (back is { } page && Text(Save()[(int)page]) != Text(whole[(int)page])) _heard.Add($"{kind} {key}: {page} has changed");
        }
        Assert.True(_heard.Count == 0, string.Join('\n', _heard));

        static string Text(string page)
        {
            var json = (JsonObject)JsonNode.Parse(page)!;
            Wake(json);
            // The new row is that of a newer season.
            json.Remove(nameof(znDB_BattlePass.passSeason));
            return json.ToJsonString();
        }

        // The record of the new row is inactive now.
        static void Wake(JsonNode? node)
        {
            (node as JsonObject)?.Remove(nameof(znDB_GameBase.resting));
            foreach (var part in node is JsonObject record ? record.Select(member => member.Value) : node as JsonArray ?? Enumerable.Empty<JsonNode?>()) Wake(part);
        }
    }

    /// <summary>A damaged document is replaced by one from the first evening, among others that are much newer. The damage is reported once.</summary>
    [Fact]
    public void Each_damaged_document_is_replaced_by_its_copy()
    {
        foreach (var page in Pages)
        {
            Open([.. _grown.Select((text, type) => type == (int)page ? "\"mud\"" : text)]);
            SignIn($"{page}", isTold: true);
            _screens.ForEach(screen => Look(screen));
            SignIn($"{page}, again");
        }
        Assert.True(_heard.Count == 0, string.Join('\n', _heard));
    }

    static string[] Place(znDBType page) => [$"DB_{page}", znAccountManager.Instance.gameID];

    static List<string> Save() => [.. Pages.Select(page => SavedJson.Write(Server.GetDB(page)))];

    /// <summary>Replaces documents in the save. Their copies are those of the first evening.</summary>
    void Open(List<string> pages)
    {
        Leave();
        znFBManager.Instance.game.reference.SetAll([.. Pages.SelectMany(page => new (IReadOnlyList<string>, string?)[]
        {
            (Place(page), pages[(int)page]), (["LAST_LOGIN", .. Place(page)], _first[(int)page]),
        })]);
    }

    /// <summary>Signs in again, and records all warnings and messages.</summary>
    void SignIn(string what, bool isTold = false)
    {
        Leave();
        _game.SignedIn().Wait(1);
        znUIWardenPanel.current = Player.leaderInfolist[0];
        if (isTold)
        {
            Assert.Equal(znGameText.GetText("GT_DB_Restored"), _game.Box);
            _game.Press("BTN_OK");
            _game.Lines.Clear();
        }
        // Changes made by new tables are saved, otherwise later writes would go to wrong places. Only quests are recounted at each sign-in.
        _game.Lines.AddRange(from page in PlayerGame.Unsaved(_game.App)
                             where page is not (znDBType.Account or znDBType.Quest or znDBType.Portrait or znDBType.CommonPass)
                             select $"{page} was not saved");
        Hear(what);
    }

    /// <summary>Opens a screen; returns false if it causes a warning.</summary>
    bool Look(string screen)
    {
        Ui.CreatePanel(screen);
        _game.Wait(0.2);
        var isQuiet = Hear(screen);
        Ui.AllBackUI();
        return isQuiet;
    }

    bool Hear(string what)
    {
        if (_game.Box.Length > 0) _game.Lines.Add(_game.Box);
        // A rune and its wearer refer to each other.
        znCharacterInfoParam[] characters = [Server.db_player.info, .. Server.db_leader.wardensList];
        var worn = characters.Where(character => character.runeEquipInfo is not null).Select(character => (character.key, character.runeEquipInfo!.uid)).Order();
        if (!worn.SequenceEqual(Server.db_rune.runeInfoList.Where(rune => rune.ownerKey > 0).Select(rune => (rune.ownerKey, rune.uid)).Order()))
            _game.Lines.Add("The runes have other wearers");
        // A new warden has no texts.
        _heard.AddRange(from line in _game.Lines where !line.Contains("GT_Leader_Story") select $"{what}: {line}");
        _game.Lines.Clear();
        while (_game.Box.Length > 0) _game.Press("BTN_OK");
        return _heard.Count == 0 || !_heard[^1].StartsWith(what);
    }

    /// <summary>Waits a moment without input.</summary>
    void Leave()
    {
        Server.SaveAndStop();
        _game.App.Assets.Put("Nowhere", new Node("Nowhere", new Node("templates") { Active = false }));
        _game.App.LoadScene("Nowhere");
        _game.App.Step();
        Player.Clear();
    }
}
