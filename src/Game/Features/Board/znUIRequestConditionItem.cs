/*
 * Holds the small pieces that the request list and the staffing popup share. Condition items come
 * from a pool: Fill makes one for each demand of a request, and Set wipes what a reused item
 * showed before. Places for wardens are pooled too; they show a warden or stand empty, and pass
 * clicks on through cb_select. The rank and probability items only draw stars with a ring or a
 * percentage.
 */
namespace Wardens.Game;

/// <summary>A condition of a request: a level, a rank, or a number of wardens of one kind. Held down, it explains itself.</summary>
public sealed class znUIRequestConditionItem : Widget, IRequestCondition
{
    [Child] Text LevelText, GradeText, TypeCountText;
    [Child] Image TypeIcon;
    [Child] Node Grade, Satisfied;

    /// <summary>
    /// The level or reinforce number for the tooltip; 0 for conditions on a kind, which carry their
    /// number in typeInfo.
    /// </summary>
    int _value;

    public znRequestConditionType conditionType { get; private set; } = znRequestConditionType.Count;

    public znRequestRequireTypeInfoParam? typeInfo { get; private set; }

    /// <summary>Shows all that a request asks for but the number of wardens.</summary>
    public static void Fill(znObjectPool<znUIRequestConditionItem> items, znRequestInfoParam request)
    {
        // Old items go back first, so Fill can be repeated on the same pool.
        items.RemoveAll();
        // A level or reinforce of 0 means that the request does not ask for it, so no item
        // appears.
        if (request.requireLeaderLevel > 0) items.New()!.SetLevel(request.requireLeaderLevel);
        if (request.requireLeaderReinforce > 0) items.New()!.SetReinforce(request.requireLeaderReinforce);
        foreach (var kind in request.requireLeaderAttrList) items.New()!.SetAttr(kind);
        foreach (var kind in request.requireLeaderClassList) items.New()!.SetClass(kind);
    }

    public void SetLevel(int level)
    {
        Set(znRequestConditionType.LeaderLevel, level, null);
        LevelText.Value = znGameText.GetText("GT_Level_Value", level);
    }

    public void SetReinforce(int reinforce)
    {
        Set(znRequestConditionType.LeaderReinforce, reinforce, null);
        GradeText.Value = $"{reinforce}";
    }

    /// <summary>
    /// The number in kind.type becomes an enum name inside the icon's name, so renaming a member of
    /// znAttributeKind changes which icon is asked for. SetClass does the same with znClassKind.
    /// </summary>
    public void SetAttr(znRequestRequireTypeInfoParam kind) => SetKind(znRequestConditionType.LeaderAttr, kind, $"Ui_Skin_Icon_Attribute_{(znAttributeKind)kind.type}");

    public void SetClass(znRequestRequireTypeInfoParam kind) => SetKind(znRequestConditionType.LeaderClass, kind, $"Ui_Icon_Class_{(znClassKind)kind.type}");

    public void SetSatisfied(bool isSatisfied) => Satisfied.Active = isSatisfied;

    /// <summary>
    /// A level condition of 30 asks for GT_RequestCondition_LeaderLevel with 30. The kind cases may
    /// rely on typeInfo, because SetKind is what sets those two types and it passes the kind along.
    /// Count has no text.
    /// </summary>
    protected override string? GetTooltip(string name)
    {
        var count = typeInfo?.count ?? 0;
        return conditionType switch
        {
            znRequestConditionType.LeaderLevel or znRequestConditionType.LeaderReinforce => znGameText.GetText($"GT_RequestCondition_{conditionType}", _value),
            znRequestConditionType.LeaderAttr => znGameText.GetText("GT_RequestCondition_LeaderAttr", znGameText.GetText($"GT_Attr_{(znAttributeKind)typeInfo!.type}"), count),
            znRequestConditionType.LeaderClass => znGameText.GetText("GT_RequestCondition_LeaderClass", znGameText.GetText($"GT_Class_{(znClassKind)typeInfo!.type}"), count),
            _ => null,
        };
    }

    protected override void Created() => znUIEventButton.EventBind(this, Node);

    void SetKind(znRequestConditionType type, znRequestRequireTypeInfoParam kind, string icon)
    {
        Set(type, 0, kind);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, icon, TypeIcon);
        TypeCountText.Value = $"{kind.count}";
    }

    /// <summary>
    /// Shows one of three looks: the level text, the grade, or the icon of a kind.
    /// </summary>
    void Set(znRequestConditionType type, int value, znRequestRequireTypeInfoParam? kind)
    {
        (conditionType, _value, typeInfo) = (type, value, kind);
        (LevelText.Node.Active, Grade.Active, TypeIcon.Node.Active) = (type == znRequestConditionType.LeaderLevel,
            type == znRequestConditionType.LeaderReinforce, kind is not null);
        // A reused item may still be lit from its last request; it stays dark until SetSatisfied
        // is called.
        Satisfied.Active = false;
    }
}

/// <summary>A place for a warden who answers a request.</summary>
public sealed class znUIRequestPickLeaderSlotItem : Widget
{
    [Child] znUILeaderItem_Small UILeaderItem_Small;
    [Child] Node Info, Empty;

    public znCharacterInfo? info { get; private set; }

    /// <summary>Called with the warden when his place is clicked.</summary>
    public Action<znCharacterInfo>? cb_select { get; set; }

    /// <summary>
    /// 0 stands for an empty place, which lets the staffing popup search the places by key without
    /// a null check.
    /// </summary>
    public int leaderKey => info?.key ?? 0;

    /// <summary>
    /// Null empties the place; a click on it then does nothing.
    /// </summary>
    public void SetData(znCharacterInfo? leader)
    {
        info = leader;
        (Info.Active, Empty.Active) = (leader is not null, leader is null);
        if (leader is not null) UILeaderItem_Small.SetData(leader, setGray: true);
    }

    [Button]
    void Choose()
    {
        if (info is not null) cb_select?.Invoke(info);
    }
}

/// <summary>The stars of a request, and the ring in the colour of its rank.</summary>
public sealed class znUIRequestRankItem : Component
{
    [Child] Image BG;
    [Child] Tally Stars;

    public void SetData(int rank)
    {
        // The rank sets both the stars and the ring: rank 3 gives three stars and
        // Ui_Skin_Common_Round_Slot3.
        Stars.Count = rank;
        znAddressables.LoadImage(znGameUtil.CommonAtlas, $"Ui_Skin_Common_Round_Slot{rank}", BG);
    }
}

/// <summary>How often requests of a rank come.</summary>
public sealed class znUIRequestProbabilityItem : Component
{
    [Child] Tally Stars;
    [Child] Text PercentText;

    public void SetData(int starCount)
    {
        Stars.Count = starCount;
        // Stays blank until SetPercent; the board panel sets the stars once and the percentage at
        // each refill.
        PercentText.Value = "";
    }

    public void SetPercent(string text) => PercentText.Value = text;
}
