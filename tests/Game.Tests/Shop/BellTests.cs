namespace Wardens.Game.Tests;

/// <summary>The screens around a draw, as a player uses and abuses them.</summary>
public sealed class BellTests : SignedInTest
{
    const int GuideOfAll = 60;

    static znUIManager Ui => znUIManager.Instance;

    public BellTests()
    {
        Game.Named();
        Server.db_account.guideQuest.NewData(znE_QUEST_GROUP_TYPE.Guide, znDataInfoManager.Find<znDataInfoQuest>(GuideOfAll, znDataInfoType.GuideQuest)!, Server);
        znGuideQuestInfoPacket2.Request();
        Give(znE_GOODS_TYPE.MemberTicket, 500);
        Game.App.Step();
    }

    double Tokens => Held(znE_GOODS_TYPE.MemberTicket);

    [Fact]
    public void Each_kind_of_draw_has_its_page_its_price_and_its_odds()
    {
        Game.Press("BtnShop");
        foreach (var (tab, page, ticket, picture) in ((string, string, znE_GOODS_TYPE, string)[])
        [
            ("EquipmentGacha", "UIGachaEquipment", znE_GOODS_TYPE.ItemTicket, "GachaPage_Crates"), ("SkillGacha", "UIGachaSkill", znE_GOODS_TYPE.SkillTicket, "GachaPage_Pages"),
            ("SpecialWeaponGacha", "UIGachaSpecialWeapon", znE_GOODS_TYPE.SpecialWeaponTicket, "GachaPage_Smith"), ("CharacterGacha", "UIGachaCharacter", znE_GOODS_TYPE.MemberTicket, "GachaPage_Wardens"),
        ])
        {
            Give(ticket, 5);
            Game.Press(tab);
            Assert.NotNull(Game.App.Scene.Find(picture));
            var held = Held(ticket);
            Game.Press($"{page}/BtnGachaBasic");
            Game.Press("BtnBuyOk");
            Assert.Equal(held - 1, Held(ticket));
            Game.Press("BtnIntroSkip");
            Finish();
            Game.Press("BtnClose", new Vector2(640, 90));
            // The player is where he was.
            Game.Press($"{page}/BtnProbability");
            Assert.True(Ui.CurPopup<znUIGachaProbabilityPopup>());
            Game.Back();
            Assert.False(Ui.IsPopupShow());
        }
        Assert.Empty(Game.Lines);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void However_wildly_the_player_presses_each_draw_has_one_price_and_the_music_comes_back(int seed)
    {
        var random = new Random(seed);
        var draws = 0;
        Server.Answered += (request, _) => draws += request == typeof(znShopGachaPurchasePacket) ? 1 : 0;
        var tokens = Tokens;
        Game.Press("BtnShop");
        for (var i = 0; i < 400; i++)
        {
            var buttons = (string[])["UIGachaCharacter/BtnGachaBasic", "BtnBuyOk", "BtnIntroSkip", "BtnIntroStart", "BtnDelaySkip", "Rings/BtnGachaBasic", "Confirm", "BtnClose"];
            var button = buttons[random.Next(buttons.Length)];
            if (random.Next(6) == 0) Game.Back();
            else if (Game.App.Scene.Find(button.Split('/')[0]) is { } shown && (button.Split('/') is not [_, var child] || shown.Find(child) is { ActiveInTree: true })) Game.Press(button);
            if (random.Next(4) == 0) Game.Wait(random.NextDouble());
            if (Ui.CurPanel<znUILobby>()) Game.Press("BtnShop");
            if (Game.Box.Length > 0) Game.Back();
        }
        Assert.True(draws > 3);
        Assert.Equal(tokens - draws, Tokens);
        for (var i = 0; i < 60 && !Ui.CurPanel<znUILobby>(); i++)
        {
            Game.Back();
            Game.Wait(0.5);
        }
        Assert.True(Ui.CurPanel<znUILobby>());
        Assert.False(Ui.IsPopupShow());
        Assert.False(znSoundManager.Instance.muteBGM);
        Assert.Empty(Game.Lines);
    }

    /// <summary>Looks at all that has come.</summary>
    void Finish()
    {
        while (Game.App.Scene.Find("TextTouchClose") is null)
            if (Ui.CurPopup<znUIGachaDirecting>()) Game.Press("Confirm");
            else Game.Wait(0.1);
    }
}
