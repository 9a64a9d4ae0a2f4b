namespace Wardens.Game;

public sealed partial class znTargetComponent
{
    /// <summary>Fills a list with the actors that a search finds around this one. False when it could not search at all: then not even the events of a miss may happen.</summary>
    public bool Search(string key, Vector3 offset, List<znCharacter> found) => Search(znFindTargetTable.Instance.GetData(key), offset, found);

    public bool Search(znFindTargetData? findData, Vector3 offset, List<znCharacter> found) => Search(findData, character.position, offset, false, found);

    /// <param name="isDeadIgnore">The dead count too.</param>
    public bool Search(znFindTargetData? findData, Vector3 position, Vector3 offset, bool isDeadIgnore, List<znCharacter> found) =>
        !character.IsState(znCharacterState.CantFindEnemy) && SearchNoCheckState(findData, position, offset, isDeadIgnore, found);

    /// <summary>Chooses a target: the one it has, or one that a new search finds.</summary>
    /// <param name="innerDist">Targets that are nearer than this do not count.</param>
    public znCharacter? Search(znFindTargetData findData, float innerDist, Vector3 offset)
    {
        if (character.IsState(znCharacterState.CantFindEnemy)) return null;
        if (aggroList.Count == 0 && findData.IsNewFindTarget || !SetTarget(GetTarget(findData)))
        {
            using var found = TargetList.New();
            Search(findData, offset, found);
            if (found.Count == 0)
            {
                if (!CheckBaseTarget(findData)) return null;
                found.Add(baseTarget!);
            }
            SetTarget(FirstBeyond(found, innerDist));
        }
        else if (!CheckTarget(findData, _target, 0, false)) return null;
        return target;
    }

    /// <inheritdoc cref="Search(znFindTargetData?, Vector3, Vector3, bool, List{znCharacter})"/>
    public bool SearchNoCheckState(znFindTargetData? findData, Vector3 position, Vector3 offset, bool isDeadIgnore, List<znCharacter> found)
    {
        found.Clear();
        return (findData is not { center: znFindCenter.Target } || CenterOnTarget(findData, ref position)) && SearchAround(findData, position, offset, isDeadIgnore, found);
    }

    /// <summary>The same around that very place, also for a search that has its middle at the target.</summary>
    public bool SearchAround(znFindTargetData? findData, Vector3 position, Vector3 offset, bool isDeadIgnore, List<znCharacter> found)
    {
        found.Clear();
        if (findData is null) return false;
        if (findData.type == znFindType.Position)
        {
            findData = findData.Fixed(fixedFindData, false);
            position = fixedTargetPosition;
        }

        if (findData.type == znFindType.AITarget && target is { } aimed)
        {
            if (!CheckTarget(findData, aimed, aimed.radius, isDeadIgnore)) return false;
            found.Add(aimed);
        }
        else if (findData.type == znFindType.Self) found.Add(character);
        else if (findData.type == znFindType.Collider) return SearchBox(findData, position, isDeadIgnore, found);
        else
        {
            znCharacterManager.Instance.SearchCharacter(character, findData, findData.type, character.GetDataDistance(findData), position, offset, found);
            if (findData is { center: znFindCenter.Owner, IsOneTargetType: true } && found.Count > 1) KeepOne(findData.type, found);
        }
        return true;
    }

    public bool CheckDistance(float distance, Vector3 position, float radius) => Vector3.Distance(character.position, position) < distance + radius;

    public bool CheckTargetDistance(znFindTargetData findData, Vector3 position, float offset) =>
        CheckDistance(character.GetDataDistanceSearch(findData), position, offset);

    public bool CheckBaseTarget(znFindTargetData findData) =>
        baseTarget && !baseTarget.isDead && CheckDistance(character.GetDataDistance(findData), baseTarget.position, baseTarget.radius);

    /// <summary>Whether an actor still matches the search.</summary>
    public bool CheckTarget(znFindTargetData findData, znCharacter? actor, float offset, bool isDeadIgnore)
    {
        if (!actor || actor.isDead && !isDeadIgnore || actor.info.data.noTargeting) return false;
        if (findData.dataDistance == znDistanceType.Search && HasAggro(actor)) return true;
        var reach = character.GetDataDistance(findData);
        return reach > 0 ? CheckDistance(reach, actor.position, actor.centerDistace + offset) : findData.type == znFindType.AITarget && IsOpponent(actor);
    }

    static znCharacter? FirstBeyond(List<znCharacter> found, float innerDist)
    {
        foreach (var actor in found)
            if (innerDist <= 0 || actor.toDistsq >= innerDist) return actor;
        return null;
    }

    static void KeepOne(znFindType type, List<znCharacter> found)
    {
        var kept = found[type == znFindType.RandomEnemy ? znGameUtil.IntRandom(0, found.Count) : 0];
        found.Clear();
        found.Add(kept);
    }

    /// <summary>Moves the middle of a search to the target, or to the one that the search itself chooses; false when he is too far away.</summary>
    bool CenterOnTarget(znFindTargetData findData, ref Vector3 position)
    {
        if (!target && !ForceFindTarget()) return false;
        var focus = _target!;
        if (findData.IsOneTargetType)
        {
            using var found = TargetList.New();
            if (!SearchNoCheckState(findData.OwnerCentered(), position, Vector3.Zero, false, found) || found.Count == 0) return false;
            focus = found[0];
        }
        position = findData.isLastPosition ? lastTargetPosition : focus.position;
        return CheckTargetDistance(findData, position, focus.centerDistace);
    }

    /// <summary>Finds the opponents in the box in front of the actor.</summary>
    bool SearchBox(znFindTargetData findData, Vector3 position, bool isDeadIgnore, List<znCharacter> found)
    {
        var box = character.animationEventColliderInfo;
        (box.offset, box.size) = (new(findData.GetOffset(), 0, 0), new(findData.distance, findData.width, 0));
        var hit = App.Current.Colliders.In(character.GetAniEventColllierPos(position), box.size.AsVector2());
        foreach (var collider in hit)
            if (collider.Node.Get<znCharacter>() is { info: not null } actor && (isDeadIgnore || !actor.isDead) && IsOpponent(actor) && !actor.info.data.noTargeting)
                found.Add(actor);
        // Sorted by place, so that the order does not depend on how they are drawn.
        found.Sort(static (one, other) => (one.position.Y, one.info.uid).CompareTo((other.position.Y, other.info.uid)));
        return hit.Count > 0;
    }
}
