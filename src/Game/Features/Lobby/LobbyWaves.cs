namespace Wardens.Game;

/// <summary>What comes out of the dark while the watch sits by the fire. One blow is enough, and its loot flies into the fire.</summary>
public sealed class LobbyWaves : Component
{
    const int Snuffler = 10410007, Most = 3;

    /// <summary>Seconds in which the camp is quiet.</summary>
    const float FirstPeace = 20, ShortestPeace = 25, LongestPeace = 60;

    const float SummonTime = 0.6f, LootAfter = 1, LootEach = 0.1f;

    readonly List<znCharacter> _foes = [];
    readonly znObjectPool<znLobbyDropItem> _drops = new();
    LobbyCamp _camp = null!;

    public IReadOnlyList<znCharacter> Foes => _foes;

    public void RemoveDropItem(znLobbyDropItem item) => _drops.Remove(item);

    protected override void Started()
    {
        _camp = Node.Get<LobbyCamp>()!;
        _drops.Init(new Node("LobbyDropItems"), "LobbyDropItem");
        Run(C_Waves());
    }

    static float Between(float from, float to) => float.Lerp(from, to, DataHost.Now.ShowRandom.NextSingle());

    IEnumerator<Wait> C_Waves()
    {
        yield return Wait.Seconds(FirstPeace);
        while (true)
        {
            var places = Enumerable.Range(0, Math.Min(Most, _camp.Guests.Count)).Select(_ => Edge()).ToList();
            foreach (var place in places) znEffectManager.Instance.CreateEffect("Lobby_Mon_Summon_Effect", place, Quaternion.Identity);
            yield return Wait.Seconds(SummonTime);
            foreach (var place in places) Appear(place);
            while (_foes.Count > 0) yield return Wait.Seconds(1);
            yield return Wait.Seconds(Between(ShortestPeace, LongestPeace));
        }
    }

    /// <summary>Somewhere at the left or right end of the yard.</summary>
    static Vector3 Edge()
    {
        var place = new Vector3(Between(7, 9) * (DataHost.Now.ShowRandom.Next(2) * 2 - 1), Between(-3.6f, -2.6f), 0);
        return znGameUtil.GetValidPosition(place, 3, out var ground) ? ground : place;
    }

    void Appear(Vector3 place)
    {
        var foe = _camp.Spawn(znGameUtil.CreateCharacterInfo(Snuffler, 1, 0), place, znCharacterState.DisableSkill);
        foe.cbDamage = (who, _) => Fall(who);
        _foes.Add(foe);
    }

    void Fall(znCharacter foe)
    {
        if (!_foes.Remove(foe)) return;
        Run(C_Loot(foe.position, foe.radius));
        if (!foe.isDead) foe.info.SelfDead();
    }

    IEnumerator<Wait> C_Loot(Vector3 position, float radius)
    {
        yield return Wait.Seconds(LootAfter);
        for (var count = DataHost.Now.ShowRandom.Next(3, 9); count > 0; count--)
        {
            _drops.New()?.SetData(position, radius, _camp.lobbyFire.Node);
            yield return Wait.Seconds(LootEach);
        }
    }
}
