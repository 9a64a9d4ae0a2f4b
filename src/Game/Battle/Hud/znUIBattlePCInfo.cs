/*
 * Fills the captain's plate once in SetInfo and then keeps only the health up to date. C_Look
 * polls it every 0.3 seconds and ends when the captain no longer exists. A click on the icon gives
 * the call order, but only while the battle is active.
 */
namespace Wardens.Game;

/// <summary>The captain at the top left. A click on his face calls back those who follow him.</summary>
public sealed class znUIBattlePCInfo : Widget
{
    const float LookTime = 0.3f, LowHealth = 0.3f;

    [Child] Bar HPBar;
    [Child] Image Icon;
    [Child] Text NameValue, LevelValue;
    [Child] Node Alert;
    [Child] znUIAccountBuffInfoBattle AccountBuffInfo;

    znCharacter? _character;

    public void SetInfo(znCharacter captain)
    {
        _character = captain;
        NameValue.Value = captain.info.data.GetName();
        LevelValue.Value = znGameText.GetLevelString(captain.info.level);
        znAddressables.LoadImage("CharacterIconAtlas", znGameUtil.GetIconInCoat(captain.info, $"{captain.info.data.icon}_Window"), Icon);
        AccountBuffInfo.SetData();
        if (ActiveInTree) Run(C_Look());
    }

    [Button("Icon")]
    void Call()
    {
        if (_character && znBattleScene.battle is { isBattleActive: true } battle) battle.BattleOrder(_character, znBattleOrderType.Call);
    }

    IEnumerator<Wait> C_Look()
    {
        while (_character)
        {
            HPBar.Value = _character.info.hpRate;
            // Exactly at 0.3 the alert keeps its last state; 0.29 turns it on, 0.31 off.
            if (HPBar.Value != LowHealth) Alert.Active = HPBar.Value < LowHealth;
            yield return Wait.Seconds(LookTime);
        }
    }
}
