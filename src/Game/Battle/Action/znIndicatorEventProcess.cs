/*
 * When its event comes up in an attack or skill motion, picks a search, asks it for an indicator
 * timed to the motion's Attack event, then hands search and place to the owner's targeting. An
 * Attack action supplies its own search; otherwise SkillData chooses one and may replace the
 * target.
 */
namespace Wardens.Game;

/// <summary>Shows on the ground where the blow of the running motion will land, and aims it there.</summary>
public sealed class znIndicatorEventProcess(znXmlNode node) : znAIEventLoader
{
    public bool isSet { get; } = node.Get("Set", true);

    /// <summary>The search whose field is shown for a skill; a plain blow shows that of its action.</summary>
    public znFindTargetData? findData { get; } = znFindTargetTable.Instance.GetData(node, "FindTarget");

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        var (action, aim) = (owner.comAction, owner.comTarget);
        if (!isSet || !action.isAttackAction()) return;
        var target = aim.target;
        var data = action.IsCurrentActionAttribute(znActionAttribute.Attack) ? action.actionChart!.currentAction!.GetFindData() : SkillData(owner, ref target);
        if (data?.IsShowIndicator(znIndicatorProcess.Action) != true || action.GetAttackTime() == 0) return;
        if (data.type == znFindType.Position)
        {
            Log.ErrorOnce("Indicater에 FindData / Position 타입은 사용할 수 없음!");
            return;
        }
        // Passes the seconds left before the blow: an Attack event at 0.8 with the motion at 0.3
        // gives 0.5, and a blow already past gives 0.
        if (data.NewIndicator(owner, Math.Max(action.GetAttackTime() - action.accTime, 0), -1) is not { } indicator) return;
        if (data.center == znFindCenter.Target && !target && aim.ForceFindTarget()) target = aim.target;
        // Without any target even after the forced search, the field falls back to the owner's own
        // position.
        var place = data.center == znFindCenter.Target && target ? target.position : owner.position;
        aim.SetTargetByIndicator(data, place);
        indicator.UpdateInfo(place, owner.GetForward());
        if (indicator.type == znIndicatorType.Circle) data.CreateEllipse();
    }

    znFindTargetData? SkillData(znCharacter owner, ref znCharacter? target)
    {
        if (owner.comSkill.GetCurrentSkill() is not { } skill) return findData;
        using var found = TargetList.New();
        // An empty search leaves the caller's target as it was.
        if (owner.comTarget.Search(findData, Vector3.Zero, found) && found.Count > 0) target = found[0];
        return findData?.IsShowIndicator(znIndicatorProcess.Action) == true ? findData : skill.findData;
    }
}
