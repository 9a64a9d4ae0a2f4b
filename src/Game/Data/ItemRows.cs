namespace Wardens.Game;

public enum znE_ITEM_TYPE { Weapon, Armor, Accessory, Count, Rune, None, SpecialWeapon = 1001 }

/// <summary>The grades of items, and of results in dungeons.</summary>
public enum znE_GRADE { C = 1, B, A, S, SR, SSR }

/// <summary>A piece of gear, a rune or a special weapon.</summary>
public class znDataInfoItem(RowReader r) : znDataInfoBase(r)
{
    public znE_ITEM_TYPE type { get; } = r.Enum<znE_ITEM_TYPE>("ItemType", "ItemType 비정상! {1}");
    public int baseStatKey { get; } = r.Key("BaseStat", znDataInfoType.ItemStat);
    public int levelStatKey { get; } = r.Key("LevelStat", znDataInfoType.ItemStat);

    /// <summary>The item that several of this one combine into.</summary>
    public int nextKey { get; } = r.Key("NextKey", r.Kind);
    public string icon { get; } = r.Picture("Icon");
    public int grade { get; } = r.Int("Grade");
    public int starGrade { get; } = r.Int("StarGrade");
    public int collectBuff { get; } = r.Key("CollectBuff", znDataInfoType.AddBuff);

    public znDataInfoItemStat? baseStat { get; private set; }
    public znDataInfoItemStat? levelStat { get; private set; }

    public override bool DoAfterLoad()
    {
        if (baseStatKey > 0) baseStat = Need<znDataInfoItemStat>(baseStatKey);
        if (levelStatKey > 0) levelStat = Need<znDataInfoItemStat>(levelStatKey);
        return true;
    }
}

/// <summary>A weapon with a skill, made for one character.</summary>
public sealed class znDataInfoSpecialWeapon(RowReader r) : znDataInfoItem(r)
{
    public int ownerKey { get; } = r.Key("OwnerKey", znDataInfoType.Character);
    public int skillKey { get; } = r.Key("SkillKey", znDataInfoType.Skill);
    public string skinName { get; } = r.Text("SkinName");

    /// <summary>Text key of where it comes from.</summary>
    public string acceptExplain { get; } = r.TextKey("AcceptExplain");

    public znDataInfoSkill? skillDataInfo { get; private set; }

    public override bool DoAfterLoad() => base.DoAfterLoad()
        && (ownerKey <= 0 || Join<znDataInfoCharacter>(ownerKey, owner => owner.SetSpecialWeapon(this), "znDataInfoSpecialWeapon OwnerKey 비정상! {0}"))
        && (skillKey < 1 || Join<znDataInfoSkill>(skillKey, skill => skillDataInfo = skill, "znDataInfoSpecialWeapon SkillKey 비정상! {0}"));
}

/// <summary>What using an item of the bag gives.</summary>
public enum znE_INVENTORY_REWARD_TYPE { None, Reward, TimeReward, TimeReward_Gold, TimeReward_KExp, TimeReward_RuneDismentle, LeaderSelect }

/// <summary>A consumable item in the bag.</summary>
public sealed class znDataInfoInventory(RowReader r) : znDataInfoBase(r)
{
    /// <summary>The minutes of a time reward, or the key of a reward group.</summary>
    public int param1 { get; } = r.Int("Param1");

    public string icon { get; } = r.Picture("Icon");
    public string desc { get; } = r.TextKey("Desc");
    public znE_INVENTORY_REWARD_TYPE rewardType { get; } =
        r.Enum<znE_INVENTORY_REWARD_TYPE>("RewardType", "{0} znE_INVENTORY_REWARD_TYPE 비정상 {1}");

    public bool IsTimeReward() =>
        rewardType is >= znE_INVENTORY_REWARD_TYPE.TimeReward and <= znE_INVENTORY_REWARD_TYPE.TimeReward_RuneDismentle;

    public string GetGameDesc() => znGameText.GetText(desc);
}

/// <summary>A relic that strengthens the whole watch.</summary>
public sealed class znDataInfoArtifact(RowReader r) : znDataInfoBase(r)
{
    public int grade { get; } = r.Int("Grade");
    public int collectBuff { get; } = r.Key("CollectBuff", znDataInfoType.AddBuff);
    public string icon { get; } = r.Picture("Icon");
}

/// <summary>The chance that an artifact rises from a level (its key), and the copies that it takes.</summary>
public sealed class znDataInfoArtifactLevelInfo(RowReader r) : znDataInfoBase(r)
{
    public float rate { get; } = r.Float("Rate");
    public int cost { get; } = r.Int("Cost");
}
