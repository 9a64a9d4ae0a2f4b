namespace Wardens.Game;

/// <summary>The button of a season's pass in the lobby. It bears the name of the season.</summary>
public sealed class znUIBattlePassLobbyBtn : Widget
{
    [Child] Text Text;
    [Child] Node Notify;

    znBattlePassInfoParam? _info;

    public int seasonKey => _info?.seasonKey ?? 0;

    public void SetData(znBattlePassInfoParam info)
    {
        _info = info;
        Text.Value = Find<znDataInfoPassRewardSeason>(info.seasonKey)?.GetName() ?? "";
        SetNotify();
    }

    /// <summary>Looks whether something waits behind it.</summary>
    public void SetNotify()
    {
        // An answer may have brought a newer record.
        if (Player.battlepass.Find(pass => pass.seasonKey == seasonKey) is { } pass) _info = pass;
        if (_info is not null) Notify.Active = znPassRewardAlarmCheck.Check(_info).attr != 0;
    }

    [Button]
    void Open()
    {
        if (_info is not null) Ui.CreatePopup("UIBattlePassPopup", _info);
    }
}
