namespace Wardens.Game;

/// <summary>The profile of another player, as the contents server knows it. It came from outside: what can be shown of it is shown.</summary>
public sealed class znUIUserProfilePopup : znUIProfilePopup_Base
{
    /// <summary>Limits for data from outside.</summary>
    const int LongestName = 20, LongestIntroduce = 30, MostLeaders = 7;

    public override void SetData()
    {
        SetNickName(Cut(Subject.nick, LongestName));
        SetLevel(Math.Max(1, Subject.accountLevel));
        SetPortrait(Known(znDataInfoType.Portrait, Subject.portraitID), Known(znDataInfoType.PortraitFrame, Subject.portraitFrameID));
        SetIntroduce(Cut(Subject.selfIntroduce, LongestIntroduce));
        SetRanking(0);

        var deck = Subject.deckDic?.GetValueOrDefault((int)znServerDeckType.Profile) ?? [];
        var leaders = deck.OfType<DeckCharacterPacket>().Where(IsKnown).Take(MostLeaders).ToList();
        ShowLeaders(leaders.Select(leader => znGameUtil.CreateCharacterInfo(leader.key, Math.Clamp(leader.level, 1, otherData.playerMaxLevel), Math.Max(0, leader.reinforce))),
            deck is [{ } head, ..] && IsKnown(head) ? head.key : 0);
    }

    /// <summary>Counts the wardens' own bonuses, but not those of this player's account and captain.</summary>
    protected override float PowerOf(znCharacterInfo leader)
    {
        if (leader.key != Player.pcInfo.key) znGameUtil.ComputeCharacterStatBuff(leader, leader);
        return znGrowthFormula.GetCombat(leader.stat);
    }

    static bool IsKnown(DeckCharacterPacket leader) => Find<znDataInfoCharacter>(leader.key) is { characterType: znCharacterType.WardenLeader or znCharacterType.Player };

    /// <summary>Key of a portrait or frame, or 0 if the tables do not have it.</summary>
    static int Known(znDataInfoType type, int key) => Find<znDataInfoPortraitFrame>(key, type) is null ? 0 : key;

    static string Cut(string? text, int most) => znGameText.GetSubString(text ?? "", most, "…");
}
