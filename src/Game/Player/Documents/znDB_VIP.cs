/*
 * Keeps the VIP group key at 1 or more: on load, a lower key replaces the whole record.
 */
namespace Wardens.Game;

/// <summary>The player's VIP level.</summary>
public sealed class znDB_VIP : znDB_GameBase
{
    public znVIPParam vipParam = new() { vipGroupKey = 1 };

    public override void LoadPostProcess()
    {
        if (vipParam.vipGroupKey < 1) vipParam = new() { vipGroupKey = 1 };
    }

    public void SaveVipParam() => SaveData1s(nameof(vipParam));
}
