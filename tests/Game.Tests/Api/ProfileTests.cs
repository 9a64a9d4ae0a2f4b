/*
 * Covers the parts of a profile: shown wardens, name, portrait, introduction, relations and
 * pictures. Requests go through the packets, while Hire and direct edits of the documents set up
 * what a request needs. Where it matters what other players see, Seen asks the virtual server for
 * the user's public record and runs the game until the reply arrives.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class ProfileTests : GameTest
{
    const int Rowan = 10110001;

    /// <summary>
    /// The picture has to be in the tables before the sign-in.
    /// </summary>
    public ProfileTests() => Game.With((znDataInfoType.SingleIllust, new { Key = 1, GroupKey = Rowan, Index = 2 })).SignedIn();

    [Fact]
    public void Wardens_can_be_added_to_the_profile_removed_and_made_its_head()
    {
        var keys = Player.leaderInfolist.Take(7).Select(leader => leader.key).ToList();
        // Not hired yet, so the warden is not accepted and the profile stays empty.
        znSetProfileLeaderListPacket.Request(keys[0]);
        Assert.Equal("0:", Shown());
        Hire([.. keys]);

        // + adds a warden, - removes him, ^ makes him the head. After = stands the expected "head:list".
        foreach (var step in "+1=1: +1=1: +2=1:2 ^2=2:1 ^2=2:1 -2=0:1 ^2=2:1 +3=2:13 +4=2:134 +5=2:1345 +6=2:1345 ^6=6:1345 -3=6:145".Split(' '))
        {
            var key = keys[step[1] - '1'];
            if (step[0] == '+') znSetProfileLeaderListPacket.Request(key);
            else if (step[0] == '-') znRemoveProfileLeaderListPacket.Request(key);
            else znSetProfileLeaderHeadPacket.Request(key);
            Assert.Equal(step[3..], Shown());
        }

        // Numbers wardens from 1. IndexOf gives -1 for a missing head, which shows as 0.
        string Shown() => $"{keys.IndexOf(Player.profileLeaders.HeadKey) + 1}:{string.Concat(Player.profileLeaders.infoList.Select(key => keys.IndexOf(key) + 1))}";
    }

    [Fact]
    public void A_rename_that_cannot_be_paid_any_more_keeps_the_old_name()
    {
        Server.ResetGoods(znE_GOODS_TYPE.Crystal);
        Assert.Equal("Rowan", Rename("Rowan", false));
        // A negative amount adds crystals, here exactly the price of one new name.
        Server.ConsumeGoods(znE_GOODS_TYPE.Crystal, -otherData.nickNameChangeCost);
        // The crystal disappears after the request is sent and before its answer is handled, so
        // the price can no longer be paid.
        Assert.Equal("Rowan", Rename("Odda", true, () => Server.ConsumeGoods(znE_GOODS_TYPE.Crystal, 1)));
        Server.ConsumeGoods(znE_GOODS_TYPE.Crystal, -1);
        Assert.Equal("Odda", Rename("Odda", true));
        Assert.Equal("Odda", Rename("Orla", true));
        // The free rename worked at the guide's first quest, but is refused once the guide has
        // moved on.
        Server.db_account.guideQuest.key++;
        Assert.Equal("Odda", Rename("Orla", false));

        string? Rename(string name, bool isCost, Action? meanwhile = null)
        {
            znSetNicknamePacket.Request(name, isCost);
            meanwhile?.Invoke();
            // The answer comes later; the loading sign is gone when it has been handled.
            Game.App.Run(() => !Ui.isShowMiniLoading());
            var seen = Seen().nick;
            Assert.Equal(znAccountManager.Instance.nickName, seen);
            return seen;
        }
    }

    [Fact]
    public void A_portrait_is_unlocked_by_its_quest_and_then_seen_by_others()
    {
        // Picks a portrait whose quest is to have a certain warden, so that hiring him fulfils it.
        // Until then, both requests must change nothing.
        var portrait = Player.GetPortraitGroupInfo(znE_PORTRAIT_TYPE.Portrait)!.infoList.First(info => info.questInfo?.data is { type: znE_QUEST_TYPE.Leader, subType: "Have" });
        znPortraitActivePacket.Request(portrait);
        znPortraitSelectPacket.Request(portrait);
        Assert.Equal((false, 0), (portrait.param.isOn, Player.portraitId));

        Hire(int.Parse(portrait.questInfo!.data.subType2));
        znPortraitActivePacket.Request(portrait);
        znPortraitSelectPacket.Request(portrait);
        znSetIntroducePacket.Request(new string('z', 31));
        znSetIntroducePacket.Request(new string('z', 30));
        Assert.Equal((true, portrait.key, 30), (portrait.param.isOn, Player.portraitId, Player.profileIntroduce.Length));

        var seen = Seen();
        Assert.Equal((portrait.key, Player.profileIntroduce), (seen.portraitID, seen.selfIntroduce));
    }

    [Fact]
    public void A_relation_needs_all_its_wardens()
    {
        var relation = Player.relation[0];
        var (row, last) = (relation.data!, relation.data!.collectBuff.Count - 1);
        // Everyone but the first warden, so that exactly one is missing.
        Hire([.. row.leaderKeyList.Skip(1)]);
        znRelationActivatePacket.Request(relation.key, 0);
        Assert.Empty(relation.param.activeLevelList);

        Hire(row.leaderKeyList[0]);
        // One rank short of the last level: that one is refused, level 0 is accepted, and
        // repeating it adds no second entry.
        row.leaderKeyList.ForEach(key => Server.db_leader.GetCharacterInfo(key)!.reinforce = row.collectBuff[last].Level - 1);
        znRelationActivatePacket.Request(relation.key, last);
        znRelationActivatePacket.Request(relation.key, 0);
        znRelationActivatePacket.Request(relation.key, 0);
        Assert.Equal([0], relation.param.activeLevelList);
    }

    [Fact]
    public void Only_the_default_picture_and_owned_ones_can_be_shown()
    {
        Assert.False(Show(1));
        Server.db_costume.custumeInfo.singleIllustList.Single(picture => picture.illustkey == 1).isGet = true;
        Assert.True(Show(1));
        Assert.False(Show(Rowan));

        static bool Show(int key)
        {
            znIllustEquipPacket.Request(key, Rowan);
            // Tells whether picture 1 is selected, whatever key was asked for. Showing the default
            // picture, whose key is Rowan, therefore gives false.
            return Player.singleIllustList.Single(picture => picture.illustkey == 1).isSelect;
        }
    }

    /// <summary>What others see of the player.</summary>
    UserInfoPacket Seen()
    {
        UserInfoPacket? seen = null;
        Game.App.Step();
        znVirtualServerManager.instance.SendGetUserInfo(znAccountManager.Instance.accountID, reply => seen = reply.userInfo);
        Game.App.Run(() => seen is not null);
        return seen!;
    }

    static void Hire(params int[] wardens) =>
        Server.ProcessRewards([.. wardens.Select(key => Reward(znRewardType.Leader, key))]);
}
