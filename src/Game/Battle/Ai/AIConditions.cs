namespace Wardens.Game;

public enum znAIConditionType
{
    None, FindTarget, NoTarget, DestPosition, SkillReady, HitCount, Time, TotalTime, HP, BattleDistance, Empty, DeckLeaderDistance, Buff,
    TeamCount, OrderCount,
}

/// <summary>How a condition combines with those before it; None ignores them.</summary>
public enum znAIConditionOp { None, And, Or }

public enum znCompareSign { Equal, Greater, Less }

/// <summary>Something that must hold before an AI acts. Each kind has a class of its own; this one always holds.</summary>
public class znAIConditionData
{
    static readonly Dictionary<znAIConditionType, Func<znXmlNode, znAIConditionData>> Kinds = new()
    {
        [znAIConditionType.FindTarget] = node => new znAIConditionData_SearchTarget(node, isFound: true),
        [znAIConditionType.NoTarget] = node => new znAIConditionData_SearchTarget(node, isFound: false),
        [znAIConditionType.DestPosition] = node => new znAIConditionData_DestPosition(node),
        [znAIConditionType.SkillReady] = node => new znAIConditionSkillReady(node),
        [znAIConditionType.HitCount] = node => new znAIConditionHitCount(node),
        [znAIConditionType.Time] = node => new znAIConditionTime(node),
        [znAIConditionType.TotalTime] = node => new znAIConditionTotalTime(node),
        [znAIConditionType.HP] = node => new znAIConditionHP(node),
        [znAIConditionType.BattleDistance] = node => new znAIConditionBattleDistance(node),
        [znAIConditionType.Empty] = _ => new znAIConditionData(),
        [znAIConditionType.DeckLeaderDistance] = node => new znAIConditionDeckLeaderDistance(node),
        [znAIConditionType.Buff] = node => new znAIConditionBuff(node),
        [znAIConditionType.TeamCount] = node => new znAIConditionTeamCount(node),
        [znAIConditionType.OrderCount] = node => new znAIConditionOrderCount(node),
    };

    public znAIConditionOp op { get; private set; }

    /// <summary>None, with a line in the log, when there is no such kind.</summary>
    public static znAIConditionData? Load(znXmlNode node)
    {
        var kind = node.Get("Type", znAIConditionType.None);
        if (!Kinds.TryGetValue(kind, out var make))
        {
            node.ErrorPrint($"AICondition 생성실패 - {kind}");
            return null;
        }
        var condition = make(node);
        condition.op = node.Get("OP", znAIConditionOp.None);
        node.CheckAttrs();
        return condition;
    }

    public virtual bool Run(znCharacter owner) => true;

    /// <summary>The same condition for one skill: where it asks for the reach of a skill, it searches as that skill does.</summary>
    public virtual znAIConditionData ForSkill(znFindTargetData findData) => this;
}

/// <summary>A search finds a target, or it finds none. Neither ever holds for an actor that is not shown.</summary>
public sealed class znAIConditionData_SearchTarget(znXmlNode node, bool isFound) : znAIConditionData
{
    readonly (float Distance, znDistanceType Source) _innerDistance = znFindTargetData.GetDistance(node, "InnerDistance");

    /// <summary>The search for its targets.</summary>
    public znFindTargetData? findData { get; private set; } = znFindTargetTable.Instance.GetData(node, "FindTarget");

    public static znCharacter? GetTarget(znCharacter owner, znFindTargetData? findData, float innerDistance) =>
        findData is null || !owner.comTarget ? null
        : findData.type == znFindType.Self ? owner
        : owner.comTarget.Search(findData, innerDistance, Vector3.Zero);

    public override bool Run(znCharacter owner) =>
        findData is not null && owner.isShow && GetTarget(owner, findData, owner.GetDataDistance(_innerDistance.Source, _innerDistance.Distance)) != null == isFound;

    public override znAIConditionData ForSkill(znFindTargetData findData)
    {
        if (this.findData?.dataDistance != znDistanceType.Skill) return this;
        var copy = (znAIConditionData_SearchTarget)MemberwiseClone();
        copy.findData = findData;
        return copy;
    }
}

/// <summary>The actor is where it was going.</summary>
public sealed class znAIConditionData_DestPosition(znXmlNode node) : znAIConditionData
{
    readonly (float Distance, znDistanceType Source) _offsetDistance = znFindTargetData.GetDistance(node, "OffsetDistance");

    public override bool Run(znCharacter owner)
    {
        var bag = owner.comAI.aiValue;
        var target = owner.comMove.moveType == znMoveType.ToTarget ? owner.comTarget.target : null;
        if (bag is null || !target && owner.comMove.moveType != znMoveType.ToPosition) return false;
        var place = target ? target.position : new Vector3(bag.GetValueFloat(znMetaKey.PosX), bag.GetValueFloat(znMetaKey.PosY), bag.GetValueFloat(znMetaKey.PosZ));
        if (Vector3.Distance(owner.position, place) >= (target ? target.radius : 0) + owner.GetDataDistance(_offsetDistance.Source, _offsetDistance.Distance)) return false;
        if (target && target.info.data.teamType == owner.info.data.teamType) owner.comTarget.ClearAggro();
        if (bag.GetValueInt(znMetaKey.DefaultRatation) > 0) owner.RotationToTarget(Vector3.UnitX, true);
        return true;
    }
}

/// <summary>An active skill is ready to be cast.</summary>
public sealed class znAIConditionSkillReady : znAIConditionData
{
    readonly int _slotIndex;

    public znAIConditionSkillReady(znXmlNode node)
    {
        _slotIndex = node.Get("Index", 0);
        if (_slotIndex < 0) node.ErrorPrint("SkillReady AICondition의 Index가 비정상(1부터 시작)");
    }

    public override bool Run(znCharacter owner)
    {
        foreach (var skill in owner.comSkill.skillList)
            if (skill.info.index == _slotIndex) return skill.info.isActive && skill.isReady;
        return false;
    }
}

/// <summary>The actor has been hit so many times since this held last.</summary>
public sealed class znAIConditionHitCount(znXmlNode node) : znAIConditionData
{
    readonly int _count = node.Get("Count", 0);

    public override bool Run(znCharacter owner)
    {
        if (owner.info.hitCount < _count) return false;
        owner.info.hitCount = 0;
        return true;
    }
}

/// <summary>The state has lasted so many seconds.</summary>
public sealed class znAIConditionTime(znXmlNode node) : znAIConditionData
{
    readonly float _time = node.Get("Time", 0f);

    public override bool Run(znCharacter owner) => owner.comAI.aiChart?.currentState is { } state && state.accTime >= _time;
}

/// <summary>The seconds since the actor appeared lie between two limits.</summary>
public sealed class znAIConditionTotalTime(znXmlNode node) : znAIConditionData
{
    readonly float _start = node.Get("TimeStart", 0f), _end = node.Get("TimeEnd", 0f);

    public override bool Run(znCharacter owner) => owner.comAI.aiChart?.currentState is not null && owner.accTime >= _start && owner.accTime <= _end;
}

/// <summary>The health of the actor, or of the first one a search finds, is above or below a percentage.</summary>
public sealed class znAIConditionHP(znXmlNode node) : znAIConditionData
{
    readonly bool _isOver = node.Get("CheckType") == "Over";
    readonly float _rate = node.Get("CheckValue", 0f) / 100;
    readonly znFindTargetData? _findTarget = znFindTargetTable.Instance.GetData(node, "FindTarget");

    public override bool Run(znCharacter owner)
    {
        if (_findTarget is null) return Holds(owner);
        // This search must not change the actor's own target.
        using var found = TargetList.New();
        return owner.comTarget.Search(_findTarget, Vector3.Zero, found) && found.Count > 0 && Holds(found[0]);
    }

    bool Holds(znCharacter subject) => _isOver ? subject.info.hpRate > _rate : subject.info.hpRate < _rate;
}

/// <summary>The target is near enough for a fight.</summary>
public sealed class znAIConditionBattleDistance(znXmlNode node) : znAIConditionData
{
    readonly float _distance = node.Get("Distance", 0f);

    public override bool Run(znCharacter owner)
    {
        var limit = _distance > 0 ? _distance : Math.Max(otherData.battleDistance, owner.info.data.charStat!.attackDistance);
        return owner.comTarget.target is { } target && limit >= Vector3.Distance(owner.position, target.position);
    }
}

/// <summary>The target of a follower is further from him than a set distance.</summary>
public sealed class znAIConditionDeckLeaderDistance(znXmlNode node) : znAIConditionData
{
    readonly float _distance = node.Get("Distance", 0f);

    public override bool Run(znCharacter owner)
    {
        if (znBattleScene.battle?.GetDeckMember(owner.info.key) is not { } leader) return false;
        return owner.comTarget.target is { } target && Vector3.Distance(owner.position, target.position) > Math.Max(_distance, leader.radius * 2);
    }
}

/// <summary>The actor has a buff of a kind, or has none.</summary>
public sealed class znAIConditionBuff(znXmlNode node) : znAIConditionData
{
    readonly znE_BUFF_TYPE _buff = node.Get("Buff", znE_BUFF_TYPE.None);
    readonly bool _exist = node.Get("Exist", true);
    readonly string _isHeal = $"{node.Get("IsHeal", false)}";

    public override bool Run(znCharacter owner)
    {
        foreach (var buff in owner.info.buffList)
            if (buff.data.type == _buff && buff.CheckAiCondition(_isHeal)) return _exist;
        return !_exist;
    }
}

/// <summary>Compares the number of a team's living members with a given one.</summary>
public sealed class znAIConditionTeamCount(znXmlNode node) : znAIConditionData
{
    readonly znTeamType _team = node.Get("Team", znTeamType.None);
    readonly int _count = node.Get("Count", 0);
    readonly znCompareSign _sign = node.Get("Sign", znCompareSign.Equal);

    public override bool Run(znCharacter owner)
    {
        var living = 0;
        foreach (var actor in znCharacterManager.Instance.characterList)
            if (actor && !actor.isDead && actor.info.data.teamType == _team) living++;
        return Math.Sign(living - _count) == _sign switch { znCompareSign.Greater => 1, znCompareSign.Less => -1, _ => 0 };
    }
}

/// <summary>The actor has given the same order so many times in a row.</summary>
public sealed class znAIConditionOrderCount(znXmlNode node) : znAIConditionData
{
    readonly int _count = node.Get("Count", 0);

    public override bool Run(znCharacter owner) => owner.comAI.orderCount >= _count;
}
