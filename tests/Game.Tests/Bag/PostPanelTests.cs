/*
 * Checks how the mail panel lists, refuses, pays out and drops letters. Most tests write letters
 * straight into the server's list and then send znPostInfosPacket, which brings them into
 * Player.postList; others use Server.PostAdd, after which no such request is made. The results are
 * read from the goods held, the letters left and the text of the message box. Expiry depends on
 * game time, so the waits between the presses are part of what is tested.
 */
namespace Wardens.Game.Tests;

public sealed class PostPanelTests : SignedInTest
{
    /// <summary>
    /// The first rune in the item table serves, since these tests only need something that fills
    /// the rune inventory.
    /// </summary>
    static int Rune => znDataInfoManager.Instance.GetDatas(znDataInfoType.Item).Values.Cast<znDataInfoItem>().First(row => row.type == znE_ITEM_TYPE.Rune)._key;

    static string Full => znGameText.GetText("GT_CANT_GET_POST_RESONE_RUNE_MAX");

    /// <summary>The letters that the open mail panel shows.</summary>
    List<Node> Letters => [.. Game.App.Scene.Find("UIPostPanel")!.GetAll<znUIPostItem>().Select(item => item.Node).Where(letter => letter.ActiveInTree)];

    [Fact]
    public void Take_all_leaves_letters_without_room_and_expired_letters_disappear()
    {
        Game.Named();
        var gold = Held(znE_GOODS_TYPE.Gold);
        // The last rune finds no room and comes by mail.
        Give(znRewardType.Rune, Rune, Player.GetRuneInventoryMax() + 1);
        var letters = Server.db_account.postInfoList.infoList;
        // The rune can never be taken here, so this minute is what finally removes its letter.
        letters[0].remainTime = 60;
        // The letter "0" has start and end 0 and stays without expiring. The letter "-5" runs from
        // -10 to -5, is over already and must not arrive, so two letters are listed and not three.
        foreach (var seconds in (double[])[0, -5])
            letters.Add(new() { id = $"{seconds}", reward = Reward(znRewardType.Goods, (int)znE_GOODS_TYPE.Gold, 30), startTime = seconds * 2, endTime = seconds });
        znPostInfosPacket.Request();

        Game.Press("BtnPost");
        Game.App.Run(() => Game.App.Scene.Find("UIPostItem1") is not null);
        Assert.Equal(2, Player.postList.Count);
        Game.Press("UIPostItem0/BtnGet");
        Assert.Equal(Full, Game.Box);
        Game.Press("BTN_OK");

        Game.Press("UIPostPanel/BtnAll");
        // The gold letter is paid although the rune before it is refused.
        Assert.Equal(gold + 30, Held(znE_GOODS_TYPE.Gold));
        Assert.Equal(Rune, Player.postList.Single().reward.pValue);
        Game.Wait(2);
        Game.Press("UIPopupReward/BtnGet");
        Game.Press("UIPostPanel/BtnAll");
        Assert.Equal(Full, Game.Box);
        Game.Press("BTN_OK");

        // With the two seconds waited above, more than the 60 seconds of the rune letter have now
        // passed.
        Game.Wait(60);
        Assert.Empty(Player.postList);
        Assert.True(Game.App.Scene.Find("TextEmpty")!.ActiveInTree);
    }

    [Fact]
    public void Letters_that_cannot_be_taken_do_not_block_the_others()
    {
        Game.Named();
        var (gold, now) = (Held(znE_GOODS_TYPE.Gold), znGameUtil.GetCurrentSeconds());
        znRewardInfoParam coins = Reward(znRewardType.Goods, (int)znE_GOODS_TYPE.Gold, 30);
        // The first two letters hold rewards with key 987 that cannot be taken, "short" ends after
        // 20 seconds, and "good" has no end.
        Server.db_account.postInfoList.infoList.AddRange(
        [
            new() { id = "sold out", reward = Reward(znRewardType.CashProduct, 987) }, new() { id = "forgotten", reward = Reward(znRewardType.Item, 987) },
            new() { id = "short", reward = coins, startTime = now, endTime = now + 20 }, new() { id = "good", reward = coins },
        ]);
        znPostInfosPacket.Request();
        Game.Press("BtnPost");
        Game.Await("UIPostItem3");
        // One letter expires while the reward of another is shown.
        znPostGetPacket.Request(["good"]);
        Assert.Equal((gold + 30, 3), (Held(znE_GOODS_TYPE.Gold), Letters.Count));
        // 22 seconds outlast the 20 of "short". It must go even while the reward popup is open,
        // leaving only the two letters that cannot be taken.
        Game.Wait(22);
        Assert.Equal(2, Letters.Count);
        Game.Press("UIPopupReward/BtnGet");
        foreach (var button in (string[])["UIPostItem0/BtnGet", "UIPostItem1/BtnGet", "UIPostPanel/BtnAll"])
        {
            Game.Press(button);
            Assert.Equal(znGameText.GetText("GT_Post_Waits"), Game.Box);
            Game.Press("BTN_OK");
        }
        // One of the new letters has already expired.
        Server.db_account.postInfoList.infoList.Add(new() { id = "good", reward = coins });
        // More than 22 seconds have passed since now was read, so a letter that ends at now + 1 is
        // over before it is sent.
        Server.db_account.postInfoList.infoList.Add(new() { id = "over", reward = coins, startTime = now, endTime = now + 1 });
        znPostInfosPacket.Request();
        Game.Press("UIPostPanel/BtnAll");
        Assert.Equal(gold + 60, Held(znE_GOODS_TYPE.Gold));
        // The ids are sorted, so the order of the list does not matter.
        Assert.Equal(["forgotten", "sold out"], Player.postList.Select(letter => letter.id).Order());
        Assert.True(Game.App.Scene.Find("UIPostPanel")!.Find("BtnAll")!.Get<Button>()!.LooksDisabled);
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void Tickets_without_room_stay_in_their_letters()
    {
        Game.Named();
        Spend();
        // The purse holds 99 tickets. The heap of 150 cannot fit even into an empty purse, while
        // the 120 single tickets fit only in part.
        Server.PostAdd([Ticket("heap", 150), .. Enumerable.Range(0, 120).Select(i => Ticket($"{i}", 1))], 0);
        Game.App.Step();
        // Asking by id for all 120 single tickets must be refused as a whole, even though the
        // purse is empty and 99 would fit.
        Refused(() => znPostGetPacket.Request([.. Player.postList.Skip(1).Select(letter => letter.id)]));
        Game.Press("BtnPost");
        // A letter with more than the purse can hold is taken alone, into an empty purse.
        Game.Press("UIPostPanel/BtnAll");
        Assert.Equal((99, 120), (Held(znE_GOODS_TYPE.Stamina_Gold), Player.postList.Count));
        Spend();
        Game.Wait(2);
        Game.Press("UIPopupReward/BtnGet");
        Game.Press("UIPostPanel/BtnAll");
        // The emptied purse takes 99 of the 120 single tickets, so 21 letters remain.
        Assert.Equal((99, 21), (Held(znE_GOODS_TYPE.Stamina_Gold), Player.postList.Count));

        static void Spend() => Server.ConsumeGoods(znE_GOODS_TYPE.Stamina_Gold, Held(znE_GOODS_TYPE.Stamina_Gold));

        static znPostInfoParam Ticket(string id, int count) => new() { id = id, reward = new(znE_GOODS_TYPE.Stamina_Gold, count) };
    }

    [Fact]
    public void A_new_letter_shows_the_red_dot_of_the_mail_at_once()
    {
        Game.Named();
        Assert.True(Server.PostAdd([new() { id = "new", reward = Reward(znRewardType.Goods, (int)znE_GOODS_TYPE.Gold, 30) }], 0));
        Assert.True(Game.App.Scene.Find("BtnPost")!.Find("Notify")!.Active);
    }

    [Fact]
    public void Letters_that_were_already_taken_need_no_room_and_show_no_time()
    {
        Game.Named();
        // One place is left for two rune letters, of which one is marked as taken. If that one
        // were counted too, taking all would open the message box.
        Give(znRewardType.Rune, Rune, Player.GetRuneInventoryMax() - 1);
        Server.db_account.postInfoList.infoList.AddRange(((bool[])[true, false])
            .Select(isGet => new znPostInfoParam { id = $"{isGet}", isGet = isGet, reward = Reward(znRewardType.Rune, Rune, 1), remainTime = 86400 }));
        znPostInfosPacket.Request();
        Game.Press("BtnPost");
        Game.Await("UIPostItem1");
        // Each tuple holds the visibility of BtnGet, RemainTime and Complete. The open letter
        // stands first although it was added second, and the taken one hides its time even with
        // 86,400 seconds left.
        Assert.Equal([(true, true, false), (false, false, true)],
            Letters.ConvertAll(letter => (letter.Find("BtnGet")!.Active, letter.Find("RemainTime")!.Active, letter.Find("Complete")!.Active)));
        Game.Press("UIPostPanel/BtnAll");
        Assert.Equal(("", Player.GetRuneInventoryMax()), (Game.Box, Player.runeInfoList.Count));
    }
}
