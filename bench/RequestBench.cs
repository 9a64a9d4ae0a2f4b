using System.Diagnostics;
using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>A whole game without a window, in which a player who has everything logs in and changes weapons.</summary>
public static class RequestBench
{
    const int Frames = 150, CallsEachFrame = 100, Runes = 400, Letters = 50;

    /// <summary>The microseconds of processor time that one "/ItemEquip" takes, with all that it saves.</summary>
    public static double Equip() => Play(app =>
    {
        var weapons = znLocalServer.Instance.db_item.itemInfoList.FindAll(item => item.itemType == (int)znE_ITEM_TYPE.Weapon);
        var key = Player.pcInfo.key;
        Spend(CallsEachFrame);
        // The lobby goes on meanwhile, and music may still be rendered: neither counts.
        var (with, without) = (double.MaxValue, double.MaxValue);
        for (var round = 0; round < 5; round++) (with, without) = (Math.Min(with, Spend(CallsEachFrame)), Math.Min(without, Spend(0)));
        return (with - without) / (Frames * CallsEachFrame);

        double Spend(int calls)
        {
            var start = Process.GetCurrentProcess().TotalProcessorTime;
            for (var frame = 0; frame < Frames; frame++)
            {
                for (var i = 0; i < calls; i++) znItemEquipPacket.Request(key, (int)znE_ITEM_TYPE.Weapon, weapons[i % 2].key, true);
                app.Step();
            }
            return (Process.GetCurrentProcess().TotalProcessorTime - start).TotalMicroseconds;
        }
    });

    /// <summary>The milliseconds that a hundred rings at once take until their answer is there; the median of some.</summary>
    public static double Ring() => Play(app =>
    {
        const int bell = 1, tokens = 14, rings = 100, rounds = 21;
        znLocalServer.Instance.ProcessRewards([new(znE_GOODS_TYPE.MemberTicket, rings * rounds)]);
        return Times.Median([.. Enumerable.Range(0, rounds).Select(_ =>
        {
            var time = Times.Of(() => znShopGachaPurchasePacket.Request(bell, tokens, rings));
            app.Step();
            return time;
        })]);
    });

    /// <summary>The milliseconds from the first question of the login to the lobby, once the documents are there.</summary>
    public static double Login() => Play(app =>
    {
        var start = 0L;
        znLocalServer.Instance.Answered += (request, _) =>
        {
            if (request == typeof(znAccountBuffInfosPacket2)) start = Stopwatch.GetTimestamp();
        };
        znSceneLoader.LoadLoginScene();
        app.Run(() => znGlobalObject.isLoadComplete);
        Enter();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    });

    /// <summary>The milliseconds that a look behind all buttons of the lobby takes, once all of them are open; the median of some.</summary>
    public static double RedDots() => Play(_ =>
    {
        const int looks = 201;
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 60, level = 1 });
        return Times.Median([.. Enumerable.Range(0, looks).Select(_ => Times.Of(() =>
        {
            foreach (var button in Enum.GetValues<znLobbyMenuType>()) znLobbyMenuAlarm.Check(button);
        }))]);
    });

    static double Play(Func<App, double> measure) => BenchGame.Alone(app =>
    {
        GameHost.BeginLocal(app, GameSettings.Read("content"));
        app.LoadScene("LogoScene");
        app.Step();
        app.Run(() => znGlobalObject.isLoadComplete);
        znLocalServer.Instance.db_gateway.NewUser(znAccountManager.Instance.data = new() { accountID = "player", gameID = "1" });
        Enter();
        Grow();
        return measure(app);
    }, new DateTimeOffset(2030, 1, 5, 20, 0, 0, TimeSpan.Zero));

    static void Enter()
    {
        znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq());
        Showcase.ToLobby();
    }

    /// <summary>Gives the player all that there is.</summary>
    static void Grow()
    {
        var server = znLocalServer.Instance;
        var rune = znDataInfoManager.Instance.GetDatas(znDataInfoType.Item).Values.Cast<znDataInfoItem>().First(row => row.type == znE_ITEM_TYPE.Rune);
        List<znRewardInfoParam> all =
        [
            .. server.db_item.itemInfoList.Select(item => Reward(znRewardType.Item, item.key)),
            .. server.db_skill.skillInfoList.Select(skill => Reward(znRewardType.Skill, skill.key)),
            .. server.db_leader.wardensList.Select(leader => Reward(znRewardType.Leader, leader.key)),
            .. server.db_specialweapon.specialWeaponInfo.infoList.Select(weapon => Reward(znRewardType.SpecialWeapon, weapon.key)),
            .. server.db_artifact.artifactInfo.infoList.Select(artifact => Reward(znRewardType.Artifact, artifact.key)),
        ];
        server.ProcessRewards(all);
        server.db_rune.runeInfoList.AddRange(Enumerable.Range(0, Runes).Select(_ => server.CreateRune(rune)));
        server.db_rune.SaveAll();
        server.PostAdd(Enumerable.Range(0, Letters).Select(i => new znPostInfoParam { id = $"{i}", reward = Reward(znRewardType.Goods, 0) }), 0);
        server.RuneInfos();

        static znRewardInfoParam Reward(znRewardType type, int key) => new() { pType = type, pValue = key, pCount = 10 };
    }
}
