namespace Wardens.Game;

/// <summary>The marks on a character's cell: that it marches already, and that it can grow.</summary>
public sealed class znUIWardenItemEquipNotify : Component
{
    [Child] Image? Equip, Notify;

    public void ActiveEquip(bool enable)
    {
        if (Equip) Equip.Enabled = enable;
    }

    public void ActiveNotify(bool enable)
    {
        if (Notify) Notify.Enabled = enable;
    }

    /// <summary>The captain and foes leave the marks as they are.</summary>
    public void SetData(znCharacterInfo info)
    {
        if (info.data.characterType == znCharacterType.Warden) ActiveEquip(info.param.battleCount > 0);
        if (info.data.characterType != znCharacterType.WardenLeader) return;
        ActiveEquip(Player.GetBattleDeckInfo()?.GetLeader(info.key) is not null);
        if (Notify) ActiveNotify(znLeaderAlarmCheck.CheckLeader(info));
    }
}
