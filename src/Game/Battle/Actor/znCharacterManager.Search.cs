/*
 * Answers who is on the field by going through characterList, which the rest of the class fills
 * and empties. The first SearchCharacter prepares a data-driven search and hands it to the second,
 * which filters by state, type and reach, then sorts. The group, leader and deck lookups only
 * append, without measuring or sorting. Results go into the list the caller passes, which is not
 * emptied first. Distances travel from filter to sort through toDistsq on each actor, so a later
 * search overwrites them.
 */
namespace Wardens.Game;

public sealed partial class znCharacterManager
{
    // Made once: a fight sorts all the time.
    static readonly Comparison<znCharacter> Nearest = (a, b) => a.isShow != b.isShow ? b.isShow.CompareTo(a.isShow) : a.toDistsq.CompareTo(b.toDistsq);
    /// <summary>
    /// Ignores isShow, unlike Nearest, so an unseen actor can come first.
    /// </summary>
    static readonly Comparison<znCharacter> Farthest = (a, b) => b.toDistsq.CompareTo(a.toDistsq);
    static readonly Comparison<znCharacter> Weakest = (a, b) => a.info.hpRate.CompareTo(b.info.hpRate);

    /// <summary>Captain and wardens first, then those who fight at the front, then the wounded.</summary>
    static readonly Comparison<znCharacter> NeedsShield = (a, b) =>
    {
        // False sorts before true, so b is compared with a to put our own first.
        if (BattleCrowd.IsOurs(a) != BattleCrowd.IsOurs(b)) return BattleCrowd.IsOurs(b).CompareTo(BattleCrowd.IsOurs(a));
        // Shorter attack distance first: 1 comes before 5, whatever their health. Both actors need
        // a charStat here.
        var reach = a.info.data.charStat!.attackDistance.CompareTo(b.info.data.charStat!.attackDistance);
        return reach != 0 ? reach : a.info.hpRate.CompareTo(b.info.hpRate);
    };

    /// <summary>
    /// Gives the earliest arrival of that type, even if he is dead; callers check isDead
    /// themselves.
    /// </summary>
    public znCharacter? GetCharacter(znCharacterType type)
    {
        foreach (var actor in characterList)
            if (actor && actor.info.data.characterType == type) return actor;
        return null;
    }

    /// <summary>
    /// Builds a new list on each call and includes the dead.
    /// </summary>
    public List<znCharacter> GetCharacterAll(znCharacterType type) => characterList.FindAll(actor => actor && actor.info.data.characterType == type);

    /// <summary>
    /// An int is looked up as key and a ulong as uid, so the type of the argument decides which is
    /// meant. Among actors with the same key the earliest wins.
    /// </summary>
    public znCharacter? GetCharacter(int key)
    {
        foreach (var actor in characterList)
            if (actor && actor.info.key == key) return actor;
        return null;
    }

    public znCharacter? GetCharacter(ulong uid)
    {
        foreach (var actor in characterList)
            if (actor && actor.info.uid == uid) return actor;
        return null;
    }

    /// <summary>Adds all living members of an actor's group, himself included.</summary>
    public void GetOrderGroup(znCharacter owner, List<znCharacter> list)
    {
        // The owner is found like the others, so he is missing if he is dead or no longer in the
        // list.
        foreach (var actor in characterList)
            if (actor && !actor.isDead && actor.comAI.orderGroup == owner.comAI.orderGroup) list.Add(actor);
    }

    public void GetLeaders(List<znCharacter> list)
    {
        foreach (var actor in characterList)
            if (actor && !actor.isDead && actor.info.data.characterType == znCharacterType.WardenLeader) list.Add(actor);
    }

    /// <summary>Adds a leader and his living followers.</summary>
    public void GetLeaderMemberDeck(znCharacter leader, List<znCharacter> list)
    {
        // The leader goes in first and unchecked, even when he is dead or has no deck.
        list.Add(leader);
        if (Player.GetLeaderDeckInfo(leader.info.key) is not { } deck) return;
        foreach (var member in deck.members)
            if (member.key >= 1 && GetCharacter(member.uid) is { isDead: false } follower) list.Add(follower);
    }

    /// <summary>Adds the actors that a search finds. The caller has already worked out the type and the distance.</summary>
    public void SearchCharacter(znCharacter owner, znFindTargetData findData, znFindType type, float distance, Vector3 pos, Vector3 offset, List<znCharacter> found)
    {
        // Position has to become Enemy here, because the overload below only logs an error for it.
        if (type == znFindType.Position)
        {
            type = znFindType.Enemy;
            if (owner.comTarget.fixedFindData is not null && findData.indicator) findData.CreateEllipse();
        }
        // The ground is seen at a slant, and so is the circle on it.
        if (findData is { ellipse: { } shape, indicator: { } field }) shape.SetInfo(distance, distance * Slant(field.Node.Rotation));
        // An ellipse replaces the distance test. With the field turned 60 degrees about x, Slant
        // gives 0.5, so a distance of 4 makes a shape of 4 by 2.
        SearchCharacter(owner, type, distance, pos, offset, findData.ellipse, found, findData.characterType, findData.tribeType, findData.attributeType);
    }

    /// <summary>Adds all matching actors that are near enough, sorted to suit the type. Large ones are reached from further away.</summary>
    public void SearchCharacter(znCharacter owner, znFindType targetType, float distance, Vector3 pos, Vector3 offset, znShapeTest? shape, List<znCharacter> found,
        znCharacterType characterType = znCharacterType.Count, znTribeType tribeType = znTribeType.Count, znAttributeType attritype = znAttributeType.Count)
    {
        // Leaders and deck ignore distance, shape and the filters, and stay unsorted.
        if (targetType == znFindType.AllLeader) GetLeaders(found);
        else if (targetType == znFindType.Deck) GetLeaderMemberDeck(owner, found);
        else if (targetType is znFindType.Collider or znFindType.Position) Log.Error($"FindTarget 타입 비정상! {targetType}");
        else
        {
            var center = pos + offset;
            var ownTeam = owner.info.data.teamType;
            foreach (var actor in characterList)
            {
                // Applies to Self too: an owner marked noTargeting does not find himself.
                if (!actor || actor.isDead || actor.info.data is not { noTargeting: false } data) continue;
                // Count means no filter. Tribe and attribute, however, matter only for their own
                // search types, which then ignore teams.
                if (characterType != znCharacterType.Count && data.characterType != characterType) continue;
                var isMeant = targetType switch
                {
                    znFindType.All => true,
                    znFindType.Ally or znFindType.AllyHPLow or znFindType.ShieldTarget => data.teamType == ownTeam,
                    znFindType.Enemy or znFindType.RandomEnemy or znFindType.FarEnemy => data.teamType != ownTeam,
                    znFindType.Self => actor == owner,
                    znFindType.AllyWithoutSelf => data.teamType == ownTeam && actor != owner,
                    znFindType.AllWithoutSelf => actor != owner,
                    znFindType.Attribute => data.attribute == attritype,
                    znFindType.TribeType => data.tribeType == tribeType,
                    _ => false,
                };
                if (!isMeant) continue;
                if (shape is not null)
                {
                    // Only the actor's position counts here, not his size.
                    if (shape.IsIn(center, actor.position)) found.Add(actor);
                    continue;
                }
                // A plain distance despite the name, not a square, so it can be compared with
                // distance below.
                actor.toDistsq = Vector3.Distance(center, actor.position);
                // With distance 3, half height 0.9 and radius 0.3, he is found below 3.9. The
                // added size also lets a Self search with distance 0 find its owner.
                if (actor.toDistsq < Math.Max(actor.centerDistace, actor.radius) + distance) found.Add(actor);
            }
            // Reorders the whole list, including what the caller had already put in.
            SortringTargetListByType(targetType, found);
        }
    }

    /// <summary>
    /// Nearest and Farthest read toDistsq, so it must be filled beforehand. RandomEnemy falls to
    /// the default and comes out nearest first; no random choice is made here.
    /// </summary>
    public void SortringTargetListByType(znFindType targetType, List<znCharacter> found)
    {
        if (found.Count < 2) return;
        found.Sort(targetType switch
        {
            znFindType.FarEnemy => Farthest,
            znFindType.AllyHPLow => Weakest,
            znFindType.ShieldTarget => NeedsShield,
            _ => Nearest,
        });
    }

    /// <summary>The cosine of the turn about x.</summary>
    static float Slant(Quaternion turn) => 1 - 2 * (turn.X * turn.X + turn.Z * turn.Z);
}
