/*
 * Raises the captain's level and changes the costumes of the captain and the wardens. A static
 * Request fills the packet's request data and sends it; the static Response writes the values from
 * the answer into Player and then refreshes what is on screen. Nothing is changed at the time of
 * sending, so the answer decides the level, the gold and the costume. The two costume packets
 * share one path and differ in the server method given to the base constructor.
 */
namespace Wardens.Game;

/// <summary>Raises the captain's level for gold.</summary>
public sealed class znCharacterLevelUpPacket()
    : znWebPacket<znCharacterLevelUpPacket.RequestData, znCharacterLevelUpPacket.ResponseData>("/CharacterLevelUp", server => server.CharacterLevelUp)
{
    public class RequestData : znwRequest
    {
        public int addLevel;

        /// <summary>The player holds the button down.</summary>
        public bool isRepeat;
    }

    public class ResponseData : znwResponse
    {
        public int level;

        /// <summary>The gold that is left.</summary>
        public double exp;

        public bool isRepeat;
    }

    public static void Request(int addLevel, bool isRepeat)
    {
        // Looks at the present level alone and not at the sum: with a maximum of 100, a captain at
        // level 99 still sends addLevel 10, and the level in the answer counts.
        if (Player.pcInfo.level < otherData.playerMaxLevel) new znCharacterLevelUpPacket().Send(new() { addLevel = addLevel, isRepeat = isRepeat });
    }

    public static void Response(ResponseData data)
    {
        if (Player.pcInfo.key == 0) return;
        var lists = otherDataList;
        // Compares the level reached with the one just below it. If the count is 1 at level 9 and
        // 2 at level 10, an answer with level 10 shows the message and one with level 11 does not.
        if (lists.GetStageDeckCount(data.level - 1) != lists.GetStageDeckCount(data.level)) znGameMessageManager.Instance.SetGameText("GT_DeckPlusOne");
        // Comes before the gold, level and deck changes below, so that ShowMain has the power from
        // before to set against the new one.
        znCombatPowerNotice.SetPrevMain();
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Gold, data.exp, false);
        Player.pcInfo.SetLevel(data.level);
        Player.pcInfo.growthType = znGrowthType.LevelUp;
        var changed = znDeckPowerReporter.SetDeckInfo(data.level);
        // The places are indexes into pcMemberDeck.members. A member without a data row gets no
        // message, but its place still goes to the panel with the others.
        foreach (var place in changed)
            if (Find<znDataInfoCharacter>(Player.pcMemberDeck.members[place].key) is { } member)
                znGameMessageManager.Instance.SetText(znGameText.GetText("GT_MemberPlusOne", member.GetName()), count: 2);
        WithPanel<znUICharacterPanel>(panel => panel.SetLevelupResult(changed));
        znCombatPowerNotice.ShowMain();
        znDeckPowerReporter.SendMainPowerRanking();
    }
}

/// <summary>Changes what the captain wears.</summary>
public sealed class znCharacterCostumeChangePacket()
    : znWebPacket<znCharacterCostumeChangePacket.RequestData, znCharacterCostumeChangePacket.ResponseData>("/CharacterStatLevelUp", server => server.CharacterCostumeChange)
{
    public class RequestData : znwRequest
    {
        public int costumeKey;
    }

    public class ResponseData : znwResponse
    {
        public int costumeKey;
    }

    public static void Request(int costumeKey) => new znCharacterCostumeChangePacket().Send(new() { costumeKey = costumeKey });

    public static void Response(ResponseData data)
    {
        Player.pcInfo.param.costumeKey = data.costumeKey;
        if (znGlobalObject.curScene is znLobbyScene lobby) lobby.ResetSkinCharacter();
        WithPanel<znUICharacterPanel>(panel =>
        {
            panel.SetData((int)znCharacterTab.Costume, null);
            panel.ChangeCharacterUICostume(data.costumeKey);
        });
    }
}

/// <summary>Changes what a warden wears.</summary>
public sealed class znLeaderCostumeChangePacket()
    : znWebPacket<znLeaderCostumeChangePacket.RequestData, znLeaderCostumeChangePacket.ResponseData>("/CharacterStatLevelUp", server => server.LeaderCostumeChange)
{
    public class RequestData : znwRequest
    {
        public int leaderKey, costumeKey;
    }

    public class ResponseData : znwResponse
    {
        public int leaderKey, costumeKey;
    }

    public static void Request(int leaderkey, int costumeKey) => new znLeaderCostumeChangePacket().Send(new() { leaderKey = leaderkey, costumeKey = costumeKey });

    public static void Response(ResponseData data)
    {
        // A warden that the player does not have is skipped here, yet the lobby and the panel are
        // still refreshed.
        if (Player.GetCharacterInfo(data.leaderKey) is { } leader) leader.param.costumeKey = data.costumeKey;
        if (znGlobalObject.curScene is znLobbyScene lobby) lobby.ResetSkinCharacter();
        WithPanel<znUIWardenPanel>(panel => panel.SetData((int)znWardenTab.Costume, null));
    }
}
