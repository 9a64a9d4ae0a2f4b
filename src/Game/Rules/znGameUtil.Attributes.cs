/*
 * Settles how attributes and classes match up, and converts both between their type enums and
 * their kind enums. Fire beats Nature, Nature beats Water and Water beats Fire, while Light and
 * Dark beat each other. The damage ratio tests the winning side first, so Light against Dark takes
 * attributeDamageRatio in both directions, and Fire against Fire gives 0. Leadership figures and
 * their colors both rest on IsMerit, which asks GetMemberClassType for any leader but a Warrior.
 */
namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>The attribute that an attribute is strong against.</summary>
    public static znAttributeType GetWeekAttribute(znAttributeType type) => type switch
    {
        znAttributeType.Fire => znAttributeType.Nature,
        znAttributeType.Water => znAttributeType.Fire,
        znAttributeType.Nature => znAttributeType.Water,
        znAttributeType.Light => znAttributeType.Dark,
        znAttributeType.Dark => znAttributeType.Light,
        _ => znAttributeType.None,
    };

    /// <summary>The attribute that is strong against an attribute.</summary>
    public static znAttributeType GetStrongAttribute(znAttributeType type) => type switch
    {
        znAttributeType.Fire => znAttributeType.Water,
        znAttributeType.Water => znAttributeType.Nature,
        znAttributeType.Nature => znAttributeType.Fire,
        znAttributeType.Light => znAttributeType.Dark,
        znAttributeType.Dark => znAttributeType.Light,
        _ => znAttributeType.None,
    };

    /// <summary>How much of its damage a hit gains or loses by the attributes.</summary>
    public static float GetDamageRatio(znAttributeType attacker, znAttributeType target) =>
        target == GetWeekAttribute(attacker) ? otherData.attributeDamageRatio
        : target == GetStrongAttribute(attacker) ? otherData.attributeWeekDamageRatio : 0;

    /// <summary>The class of members that a warden of a class leads best.</summary>
    public static znClassType GetMemberClassType(znClassType leader) => leader switch
    {
        znClassType.Tanker or znClassType.Archer or znClassType.Wizard => leader,
        znClassType.Warrior => znClassType.Tanker,
        znClassType.Supporter => znClassType.Wizard,
        _ => znClassType.None,
    };

    /// <summary>
    /// A Supporter leading a Wizard earns the merit, but leading another Supporter gets the
    /// demerit.
    /// </summary>
    public static float GetLeadershipMerit(znClassType leader, znClassType member) =>
        IsMerit(leader, member) ? otherData.leadershipClassMerit : otherData.leadershipClassDemerit;

    /// <summary>
    /// Uses the same test as GetLeadershipMerit, so the color always agrees with the figure.
    /// </summary>
    public static Color GetLeadershipMeritColor(znClassType leader, znClassType member) =>
        IsMerit(leader, member) ? GetColotByString("#029502") : new(255, 0, 0);

    /// <summary>
    /// Kinds are numbered one lower than types; anything outside Fire to Dark becomes Count,
    /// meaning no kind.
    /// </summary>
    public static znAttributeKind ConvertBasicAttrType(znAttributeType type) =>
        type is >= znAttributeType.Fire and <= znAttributeType.Dark ? (znAttributeKind)(type - 1) : znAttributeKind.Count;

    /// <summary>
    /// Undoes the shift, but Count stays Count and does not turn into None.
    /// </summary>
    public static znAttributeType ConvertAttrType(znAttributeKind type) =>
        type < znAttributeKind.Count ? (znAttributeType)(type + 1) : znAttributeType.Count;

    /// <summary>
    /// Classes up to Wizard keep their number in both enums, so a cast is enough; Warrior and
    /// Supporter are matched by name.
    /// </summary>
    public static znClassKind ConvertBasicClassType(znClassType type) => type switch
    {
        <= znClassType.Wizard => (znClassKind)type,
        znClassType.Warrior => znClassKind.Warrior,
        znClassType.Supporter => znClassKind.Supporter,
        _ => znClassKind.Count,
    };

    /// <summary>
    /// The reverse mapping; its cast likewise needs both enums to agree up to Wizard.
    /// </summary>
    public static znClassType ConvertClassType(znClassKind type) => type switch
    {
        <= znClassKind.Wizard => (znClassType)type,
        znClassKind.Warrior => znClassType.Warrior,
        znClassKind.Supporter => znClassType.Supporter,
        _ => znClassType.Count,
    };

    /// <summary>Warriors lead all members well.</summary>
    static bool IsMerit(znClassType leader, znClassType member) => leader == znClassType.Warrior || member == GetMemberClassType(leader);
}
