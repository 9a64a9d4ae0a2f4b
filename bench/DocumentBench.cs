using System.Diagnostics;
using System.Text.Json;
using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>The documents of a player who has been on watch for long.</summary>
public static class DocumentBench
{
    /// <summary>How many times longer it takes to read the documents into records than only to parse their texts.</summary>
    public static double Read(int runs = 100) => Play(_ =>
    {
        var documents = Enumerable.Range(0, (int)znDBType.Count).Select(type => znLocalServer.Instance.GetDB((znDBType)type))
            .Select(document => (Text: SavedJson.Write(document), Type: document.GetType())).ToList();
        var (parse, read) = (new List<double>(), new List<double>());
        // Turn by turn, so that other work of the machine slows both. The first runs only warm up: on a busy machine the compiler takes its time.
        for (var run = -5 * runs; run < runs; run++)
        {
            var bare = Times.Of(() => documents.ForEach(document => JsonDocument.Parse(document.Text).Dispose()));
            var records = Times.Of(() => documents.ForEach(document => SavedJson.Read(document.Text, document.Type)));
            if (run < 0) continue;
            parse.Add(bare);
            read.Add(records);
        }
        return Times.Median(read) / Times.Median(parse);
    });

    /// <summary>The microseconds of all cores for an action that pays, changes a thing, counts for quests and is saved.</summary>
    public static double Save(int actions = 400_000) => Play(app =>
    {
        var server = znLocalServer.Instance;
        Act(actions / 4);
        using var process = Process.GetCurrentProcess();
        var start = process.TotalProcessorTime;
        Act(actions);
        process.Refresh();
        return (process.TotalProcessorTime - start).TotalMicroseconds / actions;

        void Act(int count)
        {
            for (var i = 0; i < count; i++)
            {
                var rune = server.db_rune.runeInfoList[i % server.db_rune.runeInfoList.Count];
                server.db_account.goodsInfo.AddValue(znE_GOODS_TYPE.Gold, i % 2 == 0 ? 5 : -5);
                server.db_account.SaveGoods();
                rune.isLock = !rune.isLock;
                server.db_rune.SaveLock(rune);
                server.UpdateQuest(znE_QUEST_TYPE.Rune, "Equip", "", 1);
                // 333 actions a frame are 20,000 a second.
                if (i % 333 == 0) app.Step();
            }
        }
    });

    /// <summary>Measures in a game with a player who has 300 items, 500 runes and 60 wardens.</summary>
    static double Play(Func<App, double> measure) => BenchGame.Alone(app =>
    {
        GameHost.BeginLocal(app, GameSettings.Read("content"));
        znGlobalObject.getInstance();
        znVirtualServerManager.instance.InitTimeServer();
        app.Run(() => znVirtualServerManager.instance.INIT_TIME);
        znGameText.LoadJsonText();
        app.Run(() => znGameText.loadComplete);
        znDataInfoManager.Instance.LoadData(GameDataBuilder.Build("content/tables"));

        var server = znLocalServer.Instance;
        znFBManager.Instance.login.Init("login");
        server.LoadGateway();
        app.Run(() => server.db_gateway.isLoaded);
        server.db_gateway.NewUser(znAccountManager.Instance.data = new() { accountID = "bench", gameID = "bench" });
        server.Load();
        app.Run(() => server.posComplete);
        Fill(server);
        return measure(app);
    });

    static void Fill(znLocalServer server)
    {
        var random = new Random(1);
        List<znItemOptionInfoParam> Options() => [.. Enumerable.Range(0, 4).Select(stat => new znItemOptionInfoParam
        {
            uid = (ulong)random.NextInt64(1L << 32), grade = 4, value = random.NextSingle(), isPercent = true, statType = stat,
        })];
        server.db_item.itemInfoList = [.. Enumerable.Range(301001, 300).Select(key => new znItemInfoParam { key = key, level = 40, count = 12, options = Options() })];
        server.db_rune.runeInfoList = [.. Enumerable.Range(0, 500).Select(i => new znRuneInfoParam
        {
            uid = (ulong)random.NextInt64(1L << 32), key = 305001 + i % 60, itemType = 4, ownerKey = i, optionCount = 4, options = Options(),
        })];
        server.db_leader.wardensList = [.. Enumerable.Range(10210001, 60).Select(key => new znCharacterInfoParam
        {
            key = key, level = 80, reinforce = 5, uid = (ulong)random.NextInt64(1L << 32), runeEquipInfo = new() { uid = 7, itemType = 4 },
            potentialInfo = new()
            {
                presetInfo = [.. Enumerable.Range(0, 2).Select(_ => new znPotentialPresetInfoParam
                {
                    options = [.. Enumerable.Range(0, 5).Select(stat => new znPotentialOptionInfoParam { uid = 9, grade = 3, value = random.NextSingle(), statType = stat })],
                })],
            },
        })];
        server.db_item.Save();
        server.db_rune.Save();
        server.db_leader.Save();
    }
}
