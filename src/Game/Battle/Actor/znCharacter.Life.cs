namespace Wardens.Game;

public sealed partial class znCharacter
{
    const float DissolveTime = 1, RemoveAfter = 0.1f;

    Job coChangeMaterial;

    /// <summary>Created in advance, to keep that work out of the frame in which he falls.</summary>
    IEnumerable<Wait> _dissolving = null!;

    /// <summary>He has fallen, and lies there until everything has been said.</summary>
    internal bool IsLying { get; private set; }

    protected override void Created() => _dissolving = C_DeadProcessing();

    public void OnDamage(znDamageInfo damage)
    {
        if (info.data.teamType == znTeamType.Enemy && !isDead && damage.damage > 0 && App.Current.Renderer.IsVisible) Flash();
        ShowHit(damage);
        if (damage.damage > 0 || damage.attr.IsAttr(znDamageAttr.Evade)) Recoil(damage);
        ShowDamage(damage);
    }

    public void ShowDamage(znDamageInfo damage) => cbDamage?.Invoke(this, damage);

    public void OnDead() => comEventReceiver.OnDead();

    public void OnAddBuff(znBuffEffect buff)
    {
        if (comActor is { } role) role.OnAddBuff(buff);
    }

    public void OnRemoveBuff(znBuffEffect buff)
    {
        if (comActor is { } role) role.OnRemoveBuff(buff);
    }

    public void OnRemoveBuffList(List<znBuffEffect> buffs) => comEventReceiver.OnRemoveBuffList(buffs);

    public IDisposable? AddEffect(string name) => znEffectManager.Instance.Attach(this, name);

    /// <summary>Stops the actor and removes its effects. The AI decides how it dies.</summary>
    public void Dead(bool changeMaterial)
    {
        cbDead?.Invoke(this);
        EnableAgent(false, 0);
        agent.Enabled = false;
        if (obstacle) obstacle.Enabled = false;
        AddState(znCharacterState.AllStop, true);
        RemoveEffect();
    }

    /// <summary>Dissolves the body. Called when its last motion has ended.</summary>
    public void RemoveProcessByDead()
    {
        coChangeMaterial.Stop();
        coChangeMaterial = Run(_dissolving);
    }

    public void Remove() => znCharacterManager.Instance.Remove(this, RemoveAfter);

    /// <summary>Revives the actor at a place, in full health. It stays stopped until AllStop is lifted.</summary>
    public void Resurrect(Vector3 pos)
    {
        coChangeMaterial.Stop();
        IsLying = false;
        SetDissolve(0);
        InitComponent();
        position = pos;
        info.Resurrect(1);
        ccList.Clear();
        comAI.ChangeAIForce(znAIChangeType.Default);
        if (!IsState(znCharacterState.StaticObject)) EnableAgent(true, 0);
    }

    IEnumerable<Wait> C_DeadProcessing()
    {
        yield return Wait.NextFrame;
        IsLying = true;
        yield return Wait.Until(static () => znBattleScene.battle is not { IsEndDialogDue: true });
        IsLying = false;
        for (var passed = 0f; passed < DissolveTime; passed += App.Current.Clock.Delta)
        {
            SetDissolve(passed / DissolveTime);
            yield return Wait.NextFrame;
        }
        Remove();
    }

    void SetDissolve(float amount) => figure.Look = figure.Look with { Dissolve = amount };
}
