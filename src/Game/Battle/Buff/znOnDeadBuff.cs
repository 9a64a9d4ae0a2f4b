/*
 * Spreads a buff at its holder's death: OnDeadProcess searches around the place where he fell, but
 * on behalf of the giver's actor, and each one found gets the buff with this one's giver and
 * level. Without either actor nothing happens.
 */
namespace Wardens.Game;

/// <summary>Puts a buff on those around its holder when he dies.</summary>
public sealed class znOnDeadBuff : znBuffEffect
{
    znCharacterType characterType = znCharacterType.Count;
    int buffKey;
    znFindTargetData? findData;

    public override void OnDeadProcess()
    {
        if (findData is null || Find<znDataInfoBuff>(buffKey) is not { } row || attacker.actor is not { } from || target.actor is not { } fallen) return;
        using var found = TargetList.New();
        znCharacterManager.Instance.SearchCharacter(from, findData.type, from.GetDataDistance(findData), fallen.position, Vector3.Zero, null, found,
            characterType, findData.tribeType, findData.attributeType);
        foreach (var actor in found) Create(attacker, actor.info, row, level);
    }

    protected override void InitData__()
    {
        // Each cell is read only if the one before was good, so any error leaves findData null and
        // OnDeadProcess returns at once.
        if (data.param1.Length > 0 && !Cells.TryEnum(data.param1, out characterType)) Log.ErrorOnce($"Character Type Parse Fail : {data.param1}");
        else if (!int.TryParse(data.param2, out buffKey)) Log.ErrorOnce($"Buff Key Parse Fail : {data.param2}");
        else if ((findData = znFindTargetTable.Instance.GetData(data.param3)) is null) Log.ErrorOnce($"Key {key}의 Param3에 입력한 findData 없음!");
    }
}
