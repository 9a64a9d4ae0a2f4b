using System.Diagnostics;
using System.Globalization;
using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>A game in real time that is killed at any moment, again and again, while its player calls wardens and raises the captain.</summary>
public static class KillBench
{
    const int Players = 5, Kills = 6, Wealth = 1_000_000_000;
    const double FrameTime = 1000 / 60d;

    /// <summary>What the player sees. Each token that is spent becomes a warden, and the captain's level only rises.</summary>
    readonly record struct Seen(int Level, int Tokens, int Wardens)
    {
        public static Seen Now
        {
            get
            {
                var player = Player;
                return new(player.pcInfo.level, (int)player.goodsInfo.GetGoods(znE_GOODS_TYPE.MemberTicket),
                    player.leaderInfolist.Count(leader => leader.isActive) + player.goodsInfo.leaderStone.infoList.Sum(stone => (int)stone.count));
            }
        }

        public static Seen Parse(string line) => line.Split(' ').Select(number => int.Parse(number, CultureInfo.InvariantCulture)).ToArray() is [var level, var tokens, var wardens]
            ? new(level, tokens, wardens) : throw new InvalidDataException(line);

        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Level} {Tokens} {Wardens}");
    }

    /// <summary>Counts the outcomes that the player had seen and that a kill undid or doubled. Starting a game takes most of the time, so several players play at once.</summary>
    public static double Run()
    {
        var evenings = Enumerable.Range(0, Players).Select(_ => Task.Factory.StartNew(PlayAndKill, TaskCreationOptions.LongRunning)).ToArray();
        var (wrong, outcomes) = (evenings.Sum(evening => evening.Result.Wrong), evenings.Sum(evening => evening.Result.Outcomes));
        Console.WriteLine($"  {outcomes} outcomes were seen, {Players * Kills} times a game was killed");
        return outcomes > 0 ? wrong : double.PositiveInfinity;
    }

    static (int Wrong, int Outcomes) PlayAndKill()
    {
        var folder = Directory.CreateTempSubdirectory("wardens-");
        var (wrong, outcomes) = (0, 0);
        Seen? last = null;
        for (var kill = 0; kill <= Kills; kill++)
        {
            using var game = Process.Start(new ProcessStartInfo("dotnet", [typeof(KillBench).Assembly.Location, "evening", folder.FullName]) { RedirectStandardOutput = true })!;
            var first = Seen.Parse(game.StandardOutput.ReadLine()!);
            if (last is { } before)
                wrong += Math.Max(before.Level - first.Level, 0) + Math.Max(before.Wardens - first.Wardens, 0)
                    + Math.Abs(before.Tokens + before.Wardens - first.Tokens - first.Wardens);
            Thread.Sleep(Random.Shared.Next(1500));
            game.Kill();
            var now = first;
            // The last line may be cut off.
            foreach (var line in game.StandardOutput.ReadToEnd().Split('\n').SkipLast(1)) now = Seen.Parse(line);
            game.WaitForExit();
            outcomes += now.Level - first.Level + now.Wardens - first.Wardens;
            last = now;
        }
        folder.Delete(recursive: true);
        return (wrong, outcomes);
    }

    /// <summary>Plays until the process is killed. Prints what the player sees whenever it has changed, one frame after it was drawn.</summary>
    public static int Play(string folder)
    {
        Log.MinPrintedLevel = LogLevel.Error;
        var app = new App(new AppSetup { Content = "content", Data = folder });
        GameHost.BeginLocal(app, GameSettings.Read("content"));
        app.LoadScene("LoginScene");
        app.Run(() => znGlobalObject.isLoadComplete, 60);
        znAccountManager.Instance.Login(znLoginType.Guest, () => znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq()), _ => { });
        Showcase.ToLobby();
        if (Player.goodsInfo.GetGoods(znE_GOODS_TYPE.MemberTicket) < Wealth / 2)
        {
            znLocalServer.Instance.ProcessRewards([.. ((znE_GOODS_TYPE[])[znE_GOODS_TYPE.Gold, znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.MemberTicket])
                .Select(goods => new znRewardInfoParam(goods, Wealth))]);
            app.Step();
            GameHost.Services.File!.Flush();
        }
        var seen = Seen.Now;
        Console.WriteLine(seen);
        for (var clock = Stopwatch.StartNew(); ; clock.Restart())
        {
            if (Random.Shared.Next(4) == 0) znShopGachaPurchasePacket.Request(packageKey: 1, shopKey: 14, purchaseCount: 1);
            if (Random.Shared.Next(8) == 0) znCharacterLevelUpPacket.Request(1, true);
            app.Frame(FrameTime / 1000);
            Thread.Sleep((int)Math.Max(0, FrameTime - clock.Elapsed.TotalMilliseconds));
            if (seen == Seen.Now) continue;
            seen = Seen.Now;
            Console.WriteLine(seen);
        }
    }
}
