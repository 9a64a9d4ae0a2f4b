/*
 * Plays one session that changes the collection, a relation, a blessing and the chat, then starts
 * a second game on the same folder and checks that the state came back. Seen joins that state into
 * one string, read at the end of the first session and again in the second. The first game must be
 * disposed before the second opens the folder. Community and Seen read the static managers on each
 * call, so they follow whichever game is running.
 */
namespace Wardens.Game.Tests;

/// <summary>Changes to collection, relations and blessings, and a restart.</summary>
public sealed class PeopleEveningTests : FolderTest
{
    static znCommunityDB Community => znFBManager.Instance.community;

    /// <summary>The state that must survive the restart.</summary>
    static string Seen => string.Join(" | ",
        Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal),
        string.Join(",", Player.collectedList.Get(znCollectType.Leader)?.list ?? []),
        string.Join(",", Player.GetRelationInfo(1)!.param.activeLevelList),
        Player.GetAccountBuff(1)!.level,
        string.Join(",", Player.addBuffInfo.GetBuffList(znAddBuffType.Relation).Concat(Player.addBuffInfo.GetBuffList(znAddBuffType.Account))
            .Select(buff => $"{buff.key}:{buff.level}")),
        string.Join(",", Community.chatInfoList.Select(message => message.message)),
        string.Join(",", Community.blockUserDic));

    [Fact]
    public void Collection_relations_and_blessings_are_saved()
    {
        var left = "";
        using (var game = new TestGame(Folder).Started().SignedIn().Named())
        {
            Player.isAdRemove = true;
            // The wardens that relation 1 lists are handed out first, so that its step can be
            // activated below.
            Server.ProcessRewards([.. Find<znDataInfoRelation>(1)!.leaderKeyList.Select(key => Reward(znRewardType.Leader, key))]);
            Ui.AllBackUI();

            Open("UIL_CollectPanel");
            game.Press("BtnAll");
            Ui.AllBackUI();
            Open("UIRelationPanel");
            game.Press("UIRelationBuffItem0/BtnActive");
            Ui.AllBackUI();
            Ui.CreatePopup("UIAccountBuffInfoUI");
            game.Wait(0.5);
            game.Press("Buff1/BtnActive");
            game.Wait(0.5);
            Ui.AllBackUI();

            Guide(19);
            game.Press("BtnChat");
            game.Wait(0.5);
            game.App.Scene.Find("InputField")!.Get<TextField>()!.Value = "All lamps burn.";
            game.Press("BtnSubmit");
            // A player who has changed his name is listed under the new one.
            Community.SendBlackList("shade", "Shade");
            Community.SendBlackList("hale", "Hale");
            // The sender is already blocked, so "Boo." must not reach the chat list, yet the new
            // name Gloom replaces Shade in the block list.
            Community.SendMessage(new() { type = znChatType.Normal, message = "Boo.", gameID = "shade", accountID = "shade", nick_name = "Gloom" });
            game.Wait(0.5);
            left = Seen;
            Assert.EndsWith("All lamps burn. | [shade, Gloom],[hale, Hale]", left);
            Assert.Equal([], game.Lines);
            // The 0 is the activated step of relation 1, counted from 0, and the 1 is the level of
            // account buff 1. The next check rules out an empty part in the middle.
            Assert.Contains(" | 0 | 1 | ", left);
            Assert.DoesNotContain(" |  | ", left);

            void Open(string panel)
            {
                Ui.CreatePanel(panel);
                game.Wait(0.5);
            }
        }
        using var next = new TestGame(Folder, days: 0.1).Started().SignedIn();
        next.Wait(0.5);
        Assert.Equal(left, Seen);
        Assert.Equal([], next.Lines);
    }
}
