namespace Wardens.Week;

public sealed partial class WeekPlayer
{
    /// <summary>The best tank and the best supporter, then the strongest others, taking the foes' attribute into account.</summary>
    /// <param name="foes">Their attribute.</param>
    /// <param name="among">Which wardens may be chosen; by default all.</param>
    internal static List<znCharacterInfo> Line(znAttributeType foes = znAttributeType.None, Func<znCharacterInfo, bool>? among = null)
    {
        var best = Player.leaderInfolist.Where(leader => leader.isActive && among?.Invoke(leader) != false)
            .OrderByDescending(leader => leader.combat * (1 + 0.05f * (leader.data.grade - (int)znE_GRADE.A)) * (1 + Merit(leader.data))).ToList();
        List<znCharacterInfo> line = [.. First(znClassType.Tanker), .. First(znClassType.Supporter)];
        line.AddRange(best.Where(leader => !line.Contains(leader) && leader.data.classType is not (znClassType.Tanker or znClassType.Supporter)));
        return [.. line.Take(otherDataList.GetStageDeckCount(Player.pcInfo.level) - 1)];

        // Counts how much damage a warden deals, but for a tank how little he takes. The two differ, because light and dark hurt each other.
        float Merit(znDataInfoCharacter leader) => leader.classType == znClassType.Tanker
            ? -znGameUtil.GetDamageRatio(foes, leader.attribute) : znGameUtil.GetDamageRatio(leader.attribute, foes);

        IEnumerable<znCharacterInfo> First(znClassType type) => best.Where(leader => leader.data.classType == type).Take(1);
    }

    /// <summary>The power that the player sees below the line: that of the captain, the wardens and the members who follow them.</summary>
    internal static float Strength(List<znCharacterInfo> line) => line.Append(Player.pcInfo).Sum(Power);

    /// <summary>A character's power, together with that of his members.</summary>
    internal static float Power(znCharacterInfo who) => znGameUtil.GetLeaderCombat(who.key, who.combat);

    /// <summary>Puts wardens into the line, those with the shortest reach in front, as the button of the line's screen does.</summary>
    internal static void SetLine(List<znCharacterInfo> line)
    {
        var preset = Player.battleInfo.battleDeckIndex;
        var places = line.OrderBy(leader => leader.data.charStat!.attackDistance)
            .Select((leader, i) => new znDeckPosParam { index = i + 1, key = leader.key, uid = leader.uid }).ToList();
        if (Player.GetBattleDeckInfo(preset) is { } deck && places.TrueForAll(place => deck.deckList.Exists(known => known.key == place.key && known.index == place.index))) return;
        znBattleDeckClearPacket.Request(preset);
        if (places.Count > 0) znDeckSetLeaderPacket.Request(preset, places);
    }
}
