/*
 * Developer cheats, nearly all of them buttons that send one request packet each. Buttons that
 * need typed input read it through Numbers and stop when it yields null; those that act on a
 * warden first ask Warden which one is shown on the matching tab. BattleClear ends the running
 * battle directly, while Battle looks up a sector and opens the deck screen for it. Messages go
 * through Complain, which logs them and shows them in the game.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>The developers' tools: a popup over any screen that acts on the screen below it.</summary>
public sealed class znUIAdimin : znUIPopup
{
    [Child] Text txtNow;
    [Child] TextField InputFieldPackageReward, InputFieldPackageRewardCount, InputFieldSkillKey, InputFieldSkillLevel, InputFieldBattle;

    /// <summary>
    /// The time is written when the popup is filled and does not tick on afterwards.
    /// </summary>
    public override void SetData() => SetNowTimeTxt();

    protected override void Created() => Node.MoveTo(Ui.GetNode(znUINode.Message), keepPlace: false);

    /// <summary>
    /// The invariant culture keeps the weekday name written by dddd in English, whatever the
    /// device's language.
    /// </summary>
    void SetNowTimeTxt() => txtNow.Value = znVirtualServerManager.instance.NOW.ToString("yyyy-MM-dddd-HH-mm", CultureInfo.InvariantCulture);

    [Button("Goods")]
    void Goods() => znAddminGetGoodsPacket.Request();

    [Button("Rune")]
    void Rune() => znAddminGetGoodsPacket3.Request();

    [Button("Leader")]
    void Leader() => znAddminGetLeaderPacket.Request();

    [Button("ItemAll")]
    void ItemAll() => znItemAllPacket.Request();

    [Button("GetPackageReward")]
    void GetPackageReward()
    {
        // The pattern fails on null, and Numbers has by then told the player why.
        if (Numbers(InputFieldPackageReward, InputFieldPackageRewardCount) is not var (key, count)) return;
        if (Find<znDataInfoReward>(key) is not { } row)
        {
            Complain("패키지 데이터가 없습니다. key값을 확인 해 주세요");
            return;
        }
        // The typed count replaces the amount that the reward row itself gives.
        var reward = row.GetInfoParam();
        reward.pCount = count;
        znAddminGetGoodsPacket2.Request([reward]);
    }

    [Button("Levelup50")]
    void Levelup50() => Levelup(50);

    [Button("Levelup100")]
    void Levelup100() => Levelup(100);

    /// <summary>Raises the captain, or the warden whose level page is open.</summary>
    static void Levelup(int level)
    {
        if (Ui.CurPanel<znUICharacterPanel>()) znAdminCharacterLevelUpPacket.Request(level);
        // Without a warden on its level page nothing is sent and no message appears.
        if (Warden(znWardenTab.StatInfo) is { } warden) znAdminLeaderLevelUpPacket.Request(warden.key, level);
    }

    [Button("GradeUp")]
    void GradeUp()
    {
        if (Warden(znWardenTab.GradeUp) is { } warden) znAdminLeaderGradeUpPacket.Request(warden.key);
    }

    [Button("SkillLevelUp")]
    void OnClickSkillLevelUp()
    {
        if (Numbers(InputFieldSkillKey, InputFieldSkillLevel) is var (key, level)) znAdmin_CharacterSkillLevelUpPacket.Request(key, level);
    }

    /// <summary>
    /// Sends znAddminDBClearPacket, whereas DBClear sends znAddminDBClearPacket2; mind the number
    /// when changing either.
    /// </summary>
    [Button("CompleteGuide")]
    void CompleteGuide() => znAddminDBClearPacket.Request();

    [Button("ResetTimeReward")]
    void ResetTimeReward() => znAdminResetTimeRewardGetTimePacket.Request();

    /// <summary>Sets out for any sector of any stage.</summary>
    [Button("Battle")]
    void Battle()
    {
        // With a single field the second number comes back as 0 and is dropped.
        if (Numbers(InputFieldBattle) is not var (key, _)) return;
        if (Find<znDataInfoSector>(key) is not { } sector || sector.GetStage() is not { } stage)
        {
            Complain("입력 텍스트를 확인 해주세요!");
            return;
        }
        Close();
        // The battle info has to be set before the deck is shown. RowOn adds the content row that
        // plays on this stage, or 0.
        Player.battleInfo.SetData(stage._key, 0, sector.index, RowOn(stage._key));
        Player.ShowBattleDeck(true);
    }

    [Button("BattleClear")]
    void BattleClear()
    {
        Close();
        // Outside a battle this is null, and the button only closes the popup.
        if (znBattleScene.battle is { } battle) battle.BattleEnd(znBattleEndReason.Clear);
    }

    [Button("AllCashClear")]
    void AllCashClear()
    {
        // Clears the stored preferences only; the game keeps running, so the message asks the
        // player to restart.
        znSecurePrefs.DeleteAll();
        Complain("캐시를 클리어 했습니다. 다시 시작해주세요");
    }

    /// <summary>
    /// The request goes out before the game quits, and only from the first callback; the second
    /// does nothing.
    /// </summary>
    [Button("DBClear")]
    void DBClear() => Ui.MessageBox("디비를 클리어하고 게임을 종료합니다.", () =>
    {
        znAddminDBClearPacket2.Request();
        znGlobalObject.Quit();
    }, () => { });

    [Button("LoginScene")]
    void LoginScene() => znSceneLoader.LoadLoginScene();

    /// <summary>The dungeon, side quest, story, trial or contest that plays on a stage; 0 on the road.</summary>
    static int RowOn(int stage) =>
        All<znDataInfoContents>().FirstOrDefault(row => row.stage == stage)?._key
        ?? All<znDataInfoSubQuest>().FirstOrDefault(row => row.stage == stage)?._key
        ?? All<znDataInfoStoryStage>().FirstOrDefault(row => row.stageKey == stage)?._key
        ?? All<znDataInfoTrial>().FirstOrDefault(row => row.stageKey == stage)?._key
        ?? All<znDataInfoRanking>().FirstOrDefault(row => row.stage == stage)?._key ?? 0;

    /// <summary>
    /// Null unless the warden panel is the current one and stands on the given tab, so each cheat
    /// works only on its own page.
    /// </summary>
    static znCharacterInfo? Warden(znWardenTab tab) => Ui.CurPanel<znUIWardenPanel>() is { } panel && panel.tapIndex == (int)tab ? znUIWardenPanel.current : null;

    /// <summary>The numbers in one or two text fields; null, with a message, if something else is written there.</summary>
    static (int First, int Second)? Numbers(TextField first, TextField? second = null)
    {
        // The single & runs both parses even if the first fails, so that both variables are
        // assigned. A missing second field counts as "0". Signs and outer spaces pass; empty text,
        // separators and numbers beyond int do not: "12" and "3" give (12, 3), "12" and "" give
        // null.
        if (int.TryParse(first.Value, CultureInfo.InvariantCulture, out var one) & int.TryParse(second is null ? "0"
            : second.Value, CultureInfo.InvariantCulture, out var two)) return (one, two);
        Complain("숫자 형식을 입력 해 주세요");
        return null;
    }

    static void Complain(string text)
    {
        Log.Error(text);
        znGameMessageManager.Instance.SetText(text);
    }
}
