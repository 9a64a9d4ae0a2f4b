/*
 * Tests draws from the shop's packages: their price, the wardens they bring, and the rewards for
 * draw levels and for the steps of a monthly draw. Tests set up tickets and progress, send a
 * request and compare totals, since the drawn wardens themselves are random. Level reads the
 * server's record directly, and setting it is the short way to a certain progress. Refusals are
 * mostly tried with enough tickets in the purse, so that only the rule in question can cause them.
 */
namespace Wardens.Game.Tests;

/// <summary>Prices, rewards and levels of draws.</summary>
public sealed class GachaTests : SignedInTest
{
    /// <summary>
    /// The first two are packages, the last two are ways to pay for the bell: in crystals or in
    /// tokens. A draw needs a package and a payment that belong together.
    /// </summary>
    const int Bell = 1, Crates = 2, BellCrystals = 13, BellTokens = 14;

    static znShopGachaLevelInfoParam Level => Server.db_shop.shopGachaLevelInfo.GetInfo(Bell)!;

    [Fact]
    public void Ten_rings_cost_ten_tokens_and_bring_ten_wardens()
    {
        Give(znE_GOODS_TYPE.MemberTicket, 12);
        // A warden drawn again becomes a stone, which Wardens counts too, so ten draws add exactly
        // ten whatever comes up.
        var (tokens, held) = (Held(znE_GOODS_TYPE.MemberTicket), Wardens);
        znShopGachaPurchasePacket.Request(Bell, BellTokens, 10);
        Assert.Equal((tokens - 10, held + 10), (Held(znE_GOODS_TYPE.MemberTicket), Wardens));
        // Ten draws give ten experience. The server's record is checked here and the client's copy
        // after it.
        Assert.Equal((1, 10), (Level.level, Level.exp));
        Assert.Equal(10, Player.GetShopGachaLevelInfo(Bell)!.exp);
        Assert.Empty(Game.Lines);
    }

    /// <summary>Wardens and the stones of further copies.</summary>
    static double Wardens => Player.leaderInfolist.Count(leader => leader.isActive) + Player.goodsInfo.leaderStone.infoList.Sum(stone => stone.count);

    [Theory]
    [InlineData(Crates, BellTokens, 1)]
    [InlineData(Bell, 101, 1)]
    [InlineData(Bell, BellTokens, 0)]
    [InlineData(Bell, BellTokens, -1)]
    [InlineData(Bell, BellTokens, int.MaxValue)]
    [InlineData(Bell, BellTokens, 21)]
    public void An_invalid_or_unaffordable_draw_is_refused(int package, int shop, int count)
    {
        // Brings the purse to exactly 20 tokens whatever it held before, so that 21 draws are one
        // too many.
        Give(znE_GOODS_TYPE.MemberTicket, 20 - (int)Held(znE_GOODS_TYPE.MemberTicket));
        Refused(() => znShopGachaPurchasePacket.Request(package, shop, count));
    }

    /// <summary>Draws beyond a level use the rates of the next one. Changed tables never lead to free or endless draws.</summary>
    [Theory]
    [InlineData(1, 145, 5, 2, 0)]
    [InlineData(1, 145, 10, 2, 5)]
    [InlineData(1, 400, 10, 3, 110)]
    [InlineData(20, 0, 10, 20, 0)]
    [InlineData(99, 7, 10, 99, 7)]
    public void Each_draw_counts_once_towards_the_level(int level, int exp, int draws, int nextLevel, int nextExp)
    {
        // Level 1 takes 150 draws: 145 + 5 reaches level 2 with 0, and 145 + 10 carries 5 over.
        // With 400 + 10, two levels use up 300 and 110 remain. Levels 20 and 99 have nothing above
        // them to reach, so level and experience stay as they are while the wardens still come.
        Give(znE_GOODS_TYPE.Crystal, 1000);
        (Level.level, Level.exp) = (level, exp);
        var held = Wardens;
        znShopGachaPurchasePacket.Request(Bell, BellCrystals, draws);
        Assert.Equal((nextLevel, nextExp, held + draws), (Level.level, Level.exp, Wardens));
    }

    [Fact]
    public void A_draw_level_pays_its_reward_once_it_is_reached()
    {
        Level.level = 3;
        // One level not yet reached spoils the whole list. Level 2 must not be paid on the way, or
        // the valid request below would fail.
        Refused(() => znShopGachaLevelRewardPacket.Request(Bell, [2, 4]));
        // Naming a level twice must not pay it twice.
        Refused(() => znShopGachaLevelRewardPacket.Request(Bell, [2, 2]));
        var held = Wardens;
        znShopGachaLevelRewardPacket.Request(Bell, [2, 3]);
        Assert.Equal(held + 2, Wardens);
        Refused(() => znShopGachaLevelRewardPacket.Request(Bell, [3]));
    }

    [Fact]
    public void Fifty_pages_and_twenty_five_orders_bring_the_first_gift()
    {
        Guide(58);
        foreach (var (package, shop, tickets, draws) in ((int, int, znE_GOODS_TYPE, int)[])[(3, 34, znE_GOODS_TYPE.SkillTicket, 50), (4, 44, znE_GOODS_TYPE.SpecialWeaponTicket, 25)])
        {
            // Tops the purse up to exactly the number of draws, so nothing is left after the last
            // one and the tickets counted at the end come from the gift alone.
            Give(tickets, draws - Held(tickets));
            // Stops one draw short, at 49 or 24, where no reward may be announced yet.
            znShopGachaPurchasePacket.Request(package, shop, draws - 1);
            Assert.False(znGachaAlarmChecker.CheckGachaLevelReward(Find<znDataInfoShopPackage>(package)!));
            znShopGachaPurchasePacket.Request(package, shop, 1);
            Ui.AllClosePopup();
            Ui.CreatePopup("UIGachaLevelRewardPopup", Find<znDataInfoShopPackage>(package)!);
            Game.Wait(0.5);
            Game.Press("UIGachaLevelRewardPopup/BtnReceive");
            Assert.Equal(tickets == znE_GOODS_TYPE.SkillTicket ? 2 : 1, Held(tickets));
            Ui.AllClosePopup();
        }
    }

    [Fact]
    public void Draw_level_rewards_have_the_grade_named_on_their_card()
    {
        foreach (var row in All<znDataInfoGachaLevelRewardInfo>())
        {
            // The name is split into words and the grade must equal one of them, so a grade that
            // is only part of a longer word does not count.
            var rewards = znGameUtil.GetAllRewards(row.rewardKey);
            // A card without a name shows its only possible reward.
            if (row.GetName().Length == 0) Assert.Single(rewards);
            else Assert.All(rewards, reward => Assert.Contains($"{GradeOf(reward)}", row.GetName().Split(' ')));
        }

        // A skill reward names a player skill, which leads to the skill that has the grade. Other
        // kinds are looked up as items, and one without an item row makes the test fail.
        static znE_GRADE GradeOf(znRewardInfoParam reward) => (znE_GRADE)(reward.pType switch
        {
            znRewardType.Leader => Find<znDataInfoCharacter>(reward.pValue)!.grade,
            znRewardType.Skill => Find<znDataInfoSkill>(Find<znDataInfoPlayerSkill>(reward.pValue)!.skillId)!.grade,
            _ => Find<znDataInfoItem>(reward.pValue)!.grade,
        });
    }

    [Fact]
    public void The_draw_of_the_month_pays_each_step_once_while_it_runs()
    {
        const int orrek = 51, tokens = 512, first = 511, last = 515;
        // The next one begins in February.
        Give(znE_GOODS_TYPE.CharacterPickUpTicket, 200);
        // The purse holds 200 tickets, so it is the date that stops this draw.
        Refused(() => znShopGachaPurchasePacket.Request(orrek + 1, tokens + 10, 1));
        Refused(() => znGachaPickupStepRewardPacket.Request(orrek + 1, first + 10));

        Game.Dispose();
        // The same folder is opened again, on a date five days earlier than the other early game
        // in these tests would need, when this draw runs.
        Game = new TestGame(Folder, days: -1095).Started().SignedIn();
        Give(znE_GOODS_TYPE.CharacterPickUpTicket, 200);
        Refused(() => znGachaPickupStepRewardPacket.Request(orrek, first));
        var held = Wardens;
        // Two requests show that points add up: 100 + 50 draws make 150 points and 150 wardens.
        znShopGachaPurchasePacket.Request(orrek, tokens, 100);
        znShopGachaPurchasePacket.Request(orrek, tokens, 50);
        Assert.Equal((150, held + 150), (Player.shopGachaPickUpInfoList.Find(info => info.key == orrek)!.currentPoint, Wardens));
        Assert.True(znGachaAlarmChecker.CheckPickUpGacha(Find<znDataInfoShopPackage>(orrek)!), "Its reward has no dot");
        // The last step can be claimed before the others, and its reward is one more warden.
        znGachaPickupStepRewardPacket.Request(orrek, last);
        Assert.Equal(held + 151, Wardens);
        Refused(() => znGachaPickupStepRewardPacket.Request(orrek, last));
        // A later table has one step more.
        Server.db_shop.shopGachaPickUPInfo.infoList.Find(info => info.key == orrek)!.rewardList.RemoveAt(0);
        // Fetches the list anew after a step was taken out of the saved record. The missing step
        // must come back unclaimed, while the claim of the last one must survive.
        znGachaPickUpInfosPacket.Request();
        Refused(() => znGachaPickupStepRewardPacket.Request(orrek, last));
        znGachaPickupStepRewardPacket.Request(orrek, first);
        Assert.Equal(2, Player.shopGachaPickUpInfoList.Find(info => info.key == orrek)!.rewardList.Count(step => step.isGetReward));
    }

    [Fact]
    public void The_tutorial_draw_works_once_and_at_the_normal_price()
    {
        Guide(2);
        // Starts from an odd number to show that the ten draws are added to earlier progress: 33 +
        // 10 = 43.
        Level.exp = 33;
        Refused(() => znTutorialGachaCharacterPacket.Request(0, Bell));
        Give(znE_GOODS_TYPE.MemberTicket, 10);
        // A draw without a price in tokens gives no wardens.
        Refused(() => znTutorialGachaCharacterPacket.Request(0, 20));
        znTutorialGachaCharacterPacket.Request(6006, Bell);
        Assert.Equal((10, 0, 43), (Wardens, Held(znE_GOODS_TYPE.MemberTicket), Player.GetShopGachaLevelInfo(Bell)!.exp));
        Give(znE_GOODS_TYPE.MemberTicket, 10);
        // Tokens for a second draw are there, so it is refused because the first has been used.
        Refused(() => znTutorialGachaCharacterPacket.Request(6006, Bell));
    }
}
