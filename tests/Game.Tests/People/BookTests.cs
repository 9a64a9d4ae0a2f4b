using Wardens.Engine;

namespace Wardens.Game.Tests;

/// <summary>The book of returned things, played from its pages.</summary>
public sealed class BookTests : GameTest
{
    static znGameInfo Player => znGameInfo.Instance;

    static double Crystals => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal);

    [Fact]
    public void Each_find_pays_once_singly_or_a_whole_page_at_a_press()
    {
        Game.SignedIn().Named();
        znLocalServer.Instance.ProcessRewards([.. Player.specialWeaponInfoList.Take(5).Select(weapon => new znRewardInfoParam { pType = znRewardType.SpecialWeapon, pValue = weapon.key, pCount = 1 })]);
        znUIManager.Instance.AllBackUI();
        znUIManager.Instance.CreatePanel("UIL_CollectPanel")!.AddMeta(znUIMetaType.Tap, (int)znCollectType.SpecialWeapon);
        Game.Wait(0.5);
        var (before, each) = (Crystals, znDataInfoManager.Find<znDataInfoReward>(znDataInfoManager.otherData.collectReward)!.count);
        Game.Press("CollectSpecialWeaponItem2/RewardInfo");
        Assert.Equal(each, Crystals - before);
        Assert.Null(Cell(2).Find("RewardInfo") is { Active: true } waits ? waits : null);
        znUIManager.Instance.AllClosePopup();
        // The sixth is missing: it lies under its lock.
        Assert.Equal((false, true), (Cell(5).Find("RewardInfo")!.Active, Cell(5).Find("LockInfo")!.Active));

        for (var i = 0; i < 5; i++)
        {
            Game.Press("BtnAll");
            znUIManager.Instance.AllClosePopup();
        }
        Assert.Equal(5 * each, Crystals - before);
        Assert.False(Game.App.Scene.Find("BtnAll")!.Find("Notify")!.Active);
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void The_pages_of_the_wardens_go_round_whoever_is_here()
    {
        Game.SignedIn().Named();
        znUIManager.Instance.CreatePanel("UIL_CollectPanel");
        Game.Wait(0.5);
        Game.Press("CollectLeaderItem0/BtnDetail");
        Game.Wait(0.5);
        var seen = new List<string>();
        do
        {
            seen.Add(Game.TextOf("LeaderName"));
            Game.Press("BtnRight");
        }
        while (Game.TextOf("LeaderName") != seen[0]);
        Assert.Equal(24, seen.Distinct().Count());
        Game.Press("BtnLeft");
        Assert.Equal(seen[^1], Game.TextOf("LeaderName"));
        Assert.Null(Game.App.Scene.Find("BtnGetReward"));
        Assert.Equal([], Game.Lines);
    }

    Node Cell(int index) => Game.App.Scene.Find($"CollectSpecialWeaponItem{index}")!;
}
