/*
 * Runs a showcase fight for up to 180 seconds of game time and writes its figures to a text file
 * for reading; it asserts nothing itself. Callbacks add up hits by the attacker's model, while the
 * loop counts frames by model and AI state.
 */
namespace Wardens.Game.Tests;
public sealed class TraceTests : SignedInTest
{
    [Fact]
    public void Trace()
    {
        znBattleSceneBase.isUnseen = true;
        var lamp = int.Parse(Environment.GetEnvironmentVariable("LAMP") ?? "2");
        Showcase.Fight(101, lamp);
        using var w = new StreamWriter("/tmp/trace.txt");
        var hits = new Dictionary<string, (int N, float Sum)>();
        // The old callback is called first, so whatever listened before still works. Hits whose
        // attacker is no longer found go under "?".
        void Join(znCharacter a) { var old = a.cbDamage; a.cbDamage = (c, d) => { old?.Invoke(c, d); var by = znCharacterManager.Instance.GetCharacter(d.ownerUID)?.info.data.model ?? "?"; var h = hits.GetValueOrDefault(by); hits[by] = (h.N + 1, h.Sum + d.damage); }; }
        foreach (var a in znCharacterManager.Instance.characterList) { Join(a); w.WriteLine($"{a.info.data.model} L{a.info.level} hp {a.info.curHP:0} atk {a.info.GetStat(znE_STAT.Attack):0.0} speed {a.info.GetStat(znE_STAT.AtkSpeed):0.00} move {a.info.GetStat(znE_STAT.MoveSpeed)} radius {a.radius:0.00} height {a.height:0.00} reach {a.info.data.charStat!.attackDistance} at {a.position.X:0.0},{a.position.Y:0.0}"); }
        var start = Game.App.Clock.Now; var moving = new Dictionary<string, int>(); var frames = 0;
        while (!znBattleScene.battle!.isBattleComplete && Game.App.Clock.Now < start + 180)
        {
            Game.App.Step(); frames++;
            foreach (var a in znCharacterManager.Instance.characterList) if (!a.isDead) { var k = a.info.data.model + " " + a.comAI.getCurrentState(); moving[k] = moving.GetValueOrDefault(k) + 1; }
        }
        w.WriteLine($"{Player.battleInfo.reason} {Game.App.Clock.Now - start:0}");
        // Fighters of the same model share a count, so two who idle throughout give 200%.
        foreach (var (who, n) in moving.OrderBy(x => x.Key)) w.WriteLine($"{who} {n * 100 / frames}%");
        foreach (var (who, (n, sum)) in hits) w.WriteLine($"{who}: {n} hits {sum:0}");
    }
}
