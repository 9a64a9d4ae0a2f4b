using Wardens.Engine;

namespace Wardens.Game.Tests;

/// <summary>Real teams before the Straw General, against what the captains say that theirs have done.</summary>
public sealed class StrengthTests : SignedInTest
{
    static readonly int[] Wardens = [10210001, 10210002, 10210003, 10210004];

    [Theory]
    [InlineData(10, 1)]
    [InlineData(28, 4)]
    public void A_team_does_as_much_as_a_captains_of_the_same_power(int level, int grade)
    {
        Player.stageClearInfo.clearIndex = 1;
        Player.ConfigData(znConfigType.AutoBattle, true, true);
        Player.pcInfo.SetLevel(level);
        Player.leaderInfolist.ReplaceWith(Wardens.Select(key => znGameUtil.CreateCharacterInfo(key, level, grade)));
        var deck = Player.GetBattleDeckInfo()!;
        deck.deckList.AddRange(Wardens.Select((key, i) => new znDeckPosParam { index = i + 1, key = key, uid = (ulong)(i + 1) }));
        Player.battleInfo.SetData(301, 0, 1, 1);
        znBattleStartPacket.Request();
        znSceneLoader.LoadBattleScene();
        Game.App.Run(() => znBattleScene.battle is { isBattleActive: true }, 20);
        var general = znCharacterManager.Instance.characterList.MaxBy(actor => actor.info.curHP)!.info;
        double before = general.curHP;
        Game.App.Run(() => Player.battleInfo.reason != znBattleEndReason.None, 120);
        Assert.InRange((before - general.curHP) / Captains.DamageOf(deck.GetTotalCombat()), 0.75, 1.33);
    }
}
