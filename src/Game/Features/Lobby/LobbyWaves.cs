namespace Wardens.Game;

/// <summary>The foes that attack the camp. One blow is enough, and their loot flies into the fire.</summary>
public sealed class LobbyWaves : Component
{
    const int Snuffler = 10410007;

    /// <summary>Seconds until the first wave, and between two checks whether a wave has fallen.</summary>
    const float CheckInterval = 2;

    /// <summary>They are smaller here than in a fight, so that all of them can be seen beside the buttons.</summary>
    const float Size = 0.8f;

    const float Scatter = 0.08f;

    const float SummonTime = 0.6f, LootAfter = 1, LootEach = 0.1f;

    [Child] Place Place;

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

    static float RandomBetween(float from, float to) => float.Lerp(from, to, DataHost.Now.CosmeticRandom.NextSingle());

    IEnumerator<Wait> C_Waves()
    {
        yield return Wait.Seconds(CheckInterval);
        while (true)
        {
            // A fight behind another screen is not heard.
            yield return Wait.Until(static () => Ui.CurPanel<znUIPanel>() is null or znUILobby);
            var places = _camp.Guests.Zip(Place.Spots("wait"), (_, mark) => ScatterAround(mark)).ToList();
            foreach (var place in places) znEffectManager.Instance.CreateEffect("Lobby_Mon_Summon_Effect", place, Quaternion.Identity, Size);
            yield return Wait.Seconds(SummonTime);
            foreach (var place in places)
            {
                Appear(place);
                yield return Wait.NextFrame;
            }
            do
            {
                yield return Wait.Seconds(CheckInterval);
                SetOut();
            }
            while (_foes.Count > 0);
        }
    }

    /// <summary>Not quite on the mark, so that no two waves stand alike.</summary>
    static Vector3 ScatterAround(Node mark) => mark.WorldPosition + new Vector3(RandomBetween(-Scatter, Scatter), RandomBetween(-Scatter, Scatter), 0);

    void Appear(Vector3 place)
    {
        var foe = _camp.Spawn(znGameUtil.CreateCharacterInfo(Snuffler, 1, 0), place, znCharacterState.DisableSkill, Size);
        foe.comAI.ChangeAI(znAIChangeType.Clear, "AIS_Wait");
        foe.cbDamage = (who, _) => Fall(who);
        _foes.Add(foe);
    }

    /// <summary>Sends the next waiting foe to attack the watch, or, when none waits, one that has not met a warden yet.</summary>
    void SetOut()
    {
        // A change of scene may already have destroyed them.
        _foes.RemoveAll(static foe => !foe);
        if (_foes.Count == 0 || _camp.Guests.Count == 0) return;
        var next = _foes.Find(foe => foe.comAI.getCurrentState() == "AIS_Wait") ?? _foes[0];
        znAIOrderExecutor.SetPos(next, _camp.Guests[DataHost.Now.CosmeticRandom.Next(_camp.Guests.Count)].character.position);
        next.comAI.ChangeAI(znAIChangeType.Clear, "Lobby_PickPos");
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
        for (var count = DataHost.Now.CosmeticRandom.Next(3, 9); count > 0; count--)
        {
            _drops.New()?.SetData(position, radius, _camp.lobbyFire.Node);
            yield return Wait.Seconds(LootEach);
        }
    }
}
