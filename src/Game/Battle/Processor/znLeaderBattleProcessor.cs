/*
 * Limits sight to a circle around the captain, as wide as his searchDistance. The base class
 * passes the centre and radius from GetPos and GetRenderingDistance to TargetRendering, while
 * CheckTargetByScene refuses foes who are not shown. PostProcess starts the repeated
 * UpdateDistance, which orders back wardens outside the circle.
 */
namespace Wardens.Game;

/// <summary>A dark place: one sees as far as the captain's lantern shines, and the wardens stay near it.</summary>
public sealed class znLeaderBattleProcessor : znBattleProcessor
{
    readonly List<znCharacter> outSideList = [];

    float Light => Player.pcInfo.data.charStat!.searchDistance;

    public override void PostProcess()
    {
        // The base version is not called, so the deck's wardens are not made sub targets of the
        // camera here.
        if (FieldCamera() is { } camera) (camera.isUpdateSize, camera.isUpdatePostion) = (false, false);
        znCoroutineRunner.SetCoroutineRepeat(1, 0.5f, UpdateDistance);
    }

    public override Vector3 GetPos() => Player.pcInfo.actor is { } captain ? captain.position : default;

    public override float GetRenderingDistance() => Light;

    public override void TargetRendering(znCharacter character, Vector3 point, float distance)
    {
        var way = character.position - point;
        // Allies show even in the dark; others need a clear line and reach, so light 8 shows an
        // actor of radius 1 up to 9.
        character.EnableRenderer(character.info.data.teamType == znTeamType.Ally
            || way.Length() <= character.radius + distance && !znGameUtil.CheckCollisionWall(point, way));
    }

    public override bool CheckTargetByScene(znCharacter owner, znCharacter target) =>
        !owner || !target || owner.info.data.teamType == target.info.data.teamType || target.isShow;

    public override float GetCameraOffset() => 0;

    /// <summary>Calls each warden who has left the light, once.</summary>
    void UpdateDistance()
    {
        if (Player.pcInfo.actor is not { } captain) return;
        using var leaders = TargetList.New();
        znCharacterManager.Instance.GetLeaders(leaders);
        foreach (var leader in leaders)
        {
            var isOutside = Vector3.Distance(leader.position, captain.position) > Light;
            // Equal means nothing changed since the last check. With light 8, a warden at 9 is
            // listed and called, at 10 skipped, and at 7 removed, so leaving again brings a new
            // call.
            if (isOutside == outSideList.Contains(leader)) continue;
            if (!isOutside) outSideList.Remove(leader);
            else
            {
                outSideList.Add(leader);
                if (znBattleScene.battle is { } battle) battle.BattleOrder(leader, znBattleOrderType.Call);
            }
        }
    }
}
