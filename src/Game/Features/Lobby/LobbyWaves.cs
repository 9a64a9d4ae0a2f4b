namespace Wardens.Game;

/// <summary>What comes out of the dark while the watch sits by the fire. One blow is enough, and its loot flies into the fire.</summary>
public sealed class LobbyWaves : Component
{
    const int Snuffler = 10410007;

    /// <summary>Seconds before the first of them, and between two looks whether all have fallen: then the next come.</summary>
    const float Look = 2;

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
        yield return Wait.Seconds(Look);
        while (true)
        {
            // Nobody wants to hear a fight behind another screen.
            yield return Wait.Until(static () => Ui.CurPanel<znUIPanel>() is null or znUILobby);
            var places = _camp.Guests.Select((_, i) => Edge(i % 2 * 2 - 1)).ToList();
            foreach (var place in places) znEffectManager.Instance.CreateEffect("Lobby_Mon_Summon_Effect", place, Quaternion.Identity);
            yield return Wait.Seconds(SummonTime);
            foreach (var place in places)
            {
                Appear(place);
                yield return Wait.NextFrame;
            }
            do
            {
                yield return Wait.Seconds(Look);
                SetOut();
            }
            while (_foes.Count > 0);
        }
    }

    /// <summary>Somewhere at the left or right end of the yard. Further in the watch would hardly sit; here the buttons on the left cover them.</summary>
    /// <param name="side">-1 for the left, 1 for the right.</param>
    static Vector3 Edge(int side)
    {
        var place = new Vector3(Between(7.4f, 8.6f) * side, Between(-4, -3.5f), 0);
        return znGameUtil.GetValidPosition(place, 3, out var ground) ? ground : place;
    }

    void Appear(Vector3 place)
    {
        var foe = _camp.Spawn(znGameUtil.CreateCharacterInfo(Snuffler, 1, 0), place, znCharacterState.DisableSkill);
        foe.cbDamage = (who, _) => Fall(who);
        _foes.Add(foe);
    }

    /// <summary>They wait at the edge of the light, and one after the other goes for the fire.</summary>
    void SetOut()
    {
        var next = _foes.Find(foe => foe.comAI.getCurrentState() == "AIS_Idle");
        if (next is null) return;
        znAIOrderExecutor.SetPos(next, _camp.lobbyFire.position);
        next.comAI.ChangeAI(znAIChangeType.Clear, "AIS_Stroll");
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
