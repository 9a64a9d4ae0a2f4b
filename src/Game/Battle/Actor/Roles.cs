namespace Wardens.Game;

/// <summary>The captain. The player can steer him.</summary>
public sealed class znPlayerComponent : znActorComponent
{
    protected override void Init() => Node.Layer = znGameUtil.GetLayer(znLayerType.Player);
}

/// <summary>A warden. Those who follow him grow weaker when he falls.</summary>
public sealed class znLeaderComponent : znActorComponent
{
    protected override void Dead__()
    {
        if (Player.GetLeaderDeckInfo(character.info.key) is not { count: > 0 } deck) return;
        foreach (var member in deck.members)
        {
            if (znCharacterManager.Instance.GetCharacter(member.uid) is not { isDead: false } follower) continue;
            follower.info.stat.SetStatRatioWithComputeStat(otherData.lostLeaderMemberStatRatio);
            if (follower.comActor is znMemberComponent role) role.OnLeaderDead();
        }
    }
}

/// <summary>One of the watch, who follows a leader.</summary>
public sealed class znMemberComponent : znActorComponent
{
    znEffectObject? eoLeaderDeadEffect;

    /// <summary>Shows that he fights without his leader.</summary>
    public void OnLeaderDead()
    {
        ClearEffect();
        eoLeaderDeadEffect = znEffectManager.Instance.CreateEffectByData("DeBuff_Weaken", Node, Vector3.Zero);
    }

    public void ClearEffect() => znEffectManager.Instance.Destroy(ref eoLeaderDeadEffect);

    protected override void Init() => character.AddState(znCharacterState.StartAttackTimeRandom, true);
}

/// <summary>An ordinary foe.</summary>
public sealed class znMonsterComponent : znActorComponent
{
    public override void SetShowMinimap(Image icon) => icon.Enabled = character.isShow;

    protected override void Init() => character.AddState(znCharacterState.StartAttackTimeRandom, true);
}

/// <summary>A thing to hit or to guard. Once seen it stays on the small map.</summary>
public sealed class znObjectComponent : znActorComponent
{
    public bool isShowMinimap { get; private set; }

    public override void SetShowMinimap(Image icon) => icon.Enabled = isShowMinimap;

    protected override void Init() => Run(C_Seen());

    IEnumerator<Wait> C_Seen()
    {
        while (!znGameCamera.gameCamera) yield return Wait.NextFrame;
        while (!character.isShow) yield return Wait.Seconds(0.3f);
        isShowMinimap = true;
    }
}

/// <summary>A summoned character.</summary>
public sealed class znSummonComponent : znActorComponent
{
    public znCharacter? summoner { get; private set; }

    /// <summary>Sets the summoner. When he has places for his summons, this one moves to a place in the group of that index.</summary>
    public void SetSummoner(znCharacter? summoner, int index)
    {
        if (!summoner) return;
        this.summoner = summoner;
        if (summoner.Node.Get<znSummonerComponent>() is not { isSpawnPos: true } places || places.GetSpawnPos(index) is not { Count: > 0 } points) return;
        var point = points[znGameUtil.IntRandom(0, points.Count)];
        var place = point.WorldPosition;
        znGameUtil.GetRandomPos(ref place, 1);
        (character.position, Node.Rotation) = (place, point.Rotation);
    }
}
