namespace Wardens.Game;

/// <summary>The conditions of an offer to one player. The shop checks them twice a second, so this must not allocate.</summary>
public static class znShopCondition
{
    /// <param name="who">Finds the captain or a warden by key, even one that the player does not have yet.</param>
    /// <param name="lamps">How many lamps are lit on the road.</param>
    /// <param name="guide">The key of the current guide quest.</param>
    /// <param name="isDefeated">The player has lost a battle.</param>
    public static bool Check(znDataInfoShopPersonal offer, Func<int, znCharacterInfoParam?> who, int lamps, int guide, bool isDefeated)
    {
        foreach (var row in offer.conditionList)
            if (!(row.type switch
            {
                znE_SHOP_PERSONAL_TYPE.NewLeader => who(row.param1) is { level: > 0 },
                znE_SHOP_PERSONAL_TYPE.StageClear => lamps > row.param1,
                znE_SHOP_PERSONAL_TYPE.Level => who(row.param1)?.level >= row.param2,
                znE_SHOP_PERSONAL_TYPE.Guide => guide >= row.param1,
                znE_SHOP_PERSONAL_TYPE.FirstDefeat => isDefeated,
                znE_SHOP_PERSONAL_TYPE.LeaderGrade => who(row.param1) is { level: > 0 } warden && warden.reinforce >= row.param2,
                _ => true,
            })) return false;
        return true;
    }
}
