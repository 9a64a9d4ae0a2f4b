namespace Wardens.Week;

public sealed partial class WeekPlayer
{
    /// <summary>The best who stands in front and the best who helps, then the strongest others, with an eye on the foes' attribute.</summary>
    /// <param name="foes">Their attribute.</param>
    /// <param name="among">Who is asked; else all wardens.</param>
    internal static List<znCharacterInfo> Line(znAttributeType foes = znAttributeType.None, Func<znCharacterInfo, bool>? among = null)
    {
        var best = Player.leaderInfolist.Where(leader => leader.isActive && among?.Invoke(leader) != false)
            .OrderByDescending(leader => leader.combat * (1 + 0.05f * (leader.data.grade - (int)znE_GRADE.A)) * (1 + Merit(leader.data))).ToList();
        List<znCharacterInfo> line = [.. First(znClassType.Tanker), .. First(znClassType.Supporter)];
        line.AddRange(best.Where(leader => !line.Contains(leader) && leader.data.classType is not (znClassType.Tanker or znClassType.Supporter)));
        return [.. line.Take(otherDataList.GetStageDeckCount(Player.pcInfo.level) - 1)];

        // What matters is how much somebody deals, but in front how little he takes: light and dark hurt each other.
        float Merit(znDataInfoCharacter leader) => leader.classType == znClassType.Tanker
            ? -znGameUtil.GetDamageRatio(foes, leader.attribute) : znGameUtil.GetDamageRatio(leader.attribute, foes);

        IEnumerable<znCharacterInfo> First(znClassType type) => best.Where(leader => leader.data.classType == type).Take(1);
    }

    /// <summary>The power that the player sees below the line: the captain, the wardens, and whoever follows them.</summary>
    internal static float Strength(List<znCharacterInfo> line) => line.Append(Player.pcInfo).Sum(Power);

    /// <summary>Somebody's power, with those who follow him.</summary>
    internal static float Power(znCharacterInfo who) => znGameUtil.GetLeaderCombat(who.key, who.combat);

    /// <summary>Whoever strikes from near goes ahead, as the deck's own button has it.</summary>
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
