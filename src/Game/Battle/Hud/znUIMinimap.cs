namespace Wardens.Game;

/// <summary>Shows the places of all fighters around the captain.</summary>
public sealed class znUIMinimap : Component
{
    [Child("PC")] znUIMinimapUnit _pc;
    [Child] Node Units;

    readonly znObjectPool<znUIMinimapUnit> _unitPool = new();
    readonly List<znUIMinimapUnit> _gone = [];

    /// <summary>Pixels for each unit of the field.</summary>
    public float distRate { get; set; } = 4;

    /// <summary>Called when all fighters are in their places.</summary>
    public void Init()
    {
        if (znBattleScene.battle?.pc is not { } captain) return;
        _pc.SetData(captain.character);
        UpdateTarget();
    }

    public void UpdateTarget()
    {
        _unitPool.RemoveAll();
        foreach (var actor in znCharacterManager.Instance.characterList) AddUnit(actor);
    }

    /// <summary>Adds an actor, but not the captain, who is the middle of the map, nor the followers of wardens.</summary>
    public void AddUnit(znCharacter target)
    {
        if (target && target.info.data is { noTargeting: false, characterType: not (znCharacterType.Warden or znCharacterType.Player) }) _unitPool.New()?.SetData(target);
    }

    protected override void Created() => _unitPool.Init(Units, "MinimapUnit");

    protected override void Update()
    {
        if (znBattleScene.battle?.pc is not { } captain) return;
        foreach (var unit in _unitPool.usingList)
            if (!unit.UpdatePos(captain.character, distRate)) _gone.Add(unit);
        foreach (var unit in _gone) _unitPool.Remove(unit);
        _gone.Clear();
    }
}

/// <summary>The mark of an actor on the small map.</summary>
public sealed class znUIMinimapUnit : Component
{
    znCharacter? _target;

    Image Icon => Node.Get<Image>()!;

    public void SetData(znCharacter target)
    {
        (_target, Node.Scale) = (target, Vector3.One);
        znGameUtil.SetMinimapIcon(target.info, Icon);
    }

    /// <summary>Follows him; false once he is gone.</summary>
    public bool UpdatePos(znCharacter pc, float distRate)
    {
        if (!_target || _target.isDead)
        {
            Icon.Enabled = false;
            return false;
        }
        if (_target.comActor is { } role) role.SetShowMinimap(Icon);
        Node.Position = (_target.position - pc.position) * distRate;
        return true;
    }
}
