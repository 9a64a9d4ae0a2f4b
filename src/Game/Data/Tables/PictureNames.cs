/*
 * Lists the addresses of pictures that the game needs and tells which are missing from the assets.
 * An address is either a bare name, for figures and places, or `Atlas[Picture]`. In gives a
 * lenient test for a single cell, before its atlas is known; FindMissing tests full addresses, put
 * together by FromRows from the loaded tables and by FromValues from fixed names and enum values.
 * An empty name gives an empty address or one that ends in `[]`, and FindMissing skips both.
 */
namespace Wardens.Game;

/// <summary>The pictures, figures and places that the tables ask for.</summary>
public static class PictureNames
{
    /// <summary>Tells whether a name exists: that of a figure or a place, or of a picture in any atlas, since the cell does not say in which.</summary>
    public static Func<string, bool> In(Assets assets)
    {
        // An address such as `ItemIcon[Sword]` contributes `ItemIcon`. The list is made once and
        // kept by the returned function, so atlases added to the assets later are not seen.
        var atlases = assets.All.Where(file => file.Address.EndsWith(']')).Select(file => file.Address[..file.Address.IndexOf('[')]).Distinct().ToList();
        // A picture in any atlas will do here, so a name that exists only in the wrong atlas
        // passes this test and is caught by FindMissing.
        return name => assets.Has(name) || atlases.Exists(atlas => assets.Has($"{atlas}[{name}]"));
    }

    /// <summary>A message for each picture that is missing where the game looks for it.</summary>
    public static IEnumerable<string> FindMissing(Assets assets) =>
        FromRows().Concat(FromValues()).Where(address => address.Length > 0 && !address.EndsWith("[]", StringComparison.Ordinal) && !assets.Has(address))
            .Distinct().Order(StringComparer.Ordinal).Select(address => $"the tables ask for the picture {address}");

    /// <summary>
    /// Takes its rows from All, so the tables must be loaded before the result is enumerated. A new
    /// column that names a picture has to be added here to be checked.
    /// </summary>
    static IEnumerable<string> FromRows()
    {
        foreach (var row in All<znDataInfoCharacter>())
        {
            // A bare address, as for sector maps and region prefabs below, because these are not
            // pictures in an atlas.
            yield return row.model;
            yield return $"CharacterIconAtlas[{row.icon}]";
            yield return $"CharacterIconAtlas[{row.iconSmall}]";
            yield return $"IllustAtlas[{row.illust}]";
            // Leaders need a second small picture with this ending. As the ending is added to the
            // name, an empty iconSmall gives `[_SoulStone]`, which the filter for empty names does
            // not skip.
            if (row.characterType == znCharacterType.WardenLeader) yield return $"CharacterIconAtlas[{row.iconSmall}_SoulStone]";
        }
        // Here the row itself names the atlas, so both cells have to fit together; most other
        // tables have a fixed atlas.
        foreach (var row in All<znDataInfoSkill>()) yield return $"{row.atlas}[{row.icon}]";
        foreach (var row in All<znDataInfoBuff>()) yield return $"SkillIcon[{row.icon}]";
        foreach (var row in All<znDataInfoItem>()) yield return $"ItemIcon[{row.icon}]";
        foreach (var row in All<znDataInfoSpecialWeapon>()) yield return $"ItemIcon[{row.icon}]";
        foreach (var row in All<znDataInfoArtifact>()) yield return $"ItemIcon[{row.icon}]";
        foreach (var row in All<znDataInfoCharacterCostume>()) yield return $"ItemIcon[{row.icon}]";
        foreach (var row in All<znDataInfoInventory>()) yield return $"CommonAtlas[{row.icon}]";
        foreach (var row in All<znDataInfoSingleIllust>()) yield return $"IllustAtlas[{row.illustName}]";
        foreach (var row in All<znDataInfoSingleIllust>()) yield return $"CommonAtlas[{row.icon}]";
        foreach (var row in All<znDataInfoIllustBook>()) yield return $"CommonAtlas[{row.icon}]";
        foreach (var row in All<znDataInfoIllustBookContent>()) yield return $"{row.atlas}[{row.image}]";
        foreach (var row in All<znDataInfoRelation>()) yield return $"Library[{row.icon}]";
        // Both kinds share one row class, so the class alone can't tell which table is meant and
        // the kind is passed along.
        foreach (var kind in new[] { znDataInfoType.Portrait, znDataInfoType.PortraitFrame })
            foreach (var row in All<znDataInfoPortraitFrame>(kind)) yield return $"{row.atlas}[{row.icon}]";
        foreach (var row in All<znDataInfoShopPackage>()) yield return $"Contents[{row.pickupImgName}]";
        foreach (var row in All<znDataInfoContentsGroup>()) yield return $"Contents[{row.bgName}]";
        foreach (var row in All<znDataInfoContents>()) yield return $"Contents[{row.bg}]";
        foreach (var row in All<znDataInfoSubQuestGroup>()) yield return $"Contents[{row.icon}]";
        foreach (var row in All<znDataInfoSubQuest>()) yield return $"Contents[{row.bg}]";
        foreach (var row in All<znDataInfoStoryGroup>()) yield return $"Contents[{row.uiBG}]";
        foreach (var row in All<znDataInfoRanking>()) yield return $"Contents[{row.bg}]";
        foreach (var row in All<znDataInfoGachaLevelGroup>()) yield return $"Shop[{row.banner}]";
        foreach (var row in All<znDataInfoShop>().Concat(All<znDataInfoShopContents>())) yield return $"{row.atlas}[{row.image}]";
        foreach (var row in All<znDataInfoSector>()) yield return row.mapPrefab;
        // Each region needs its place and three states of its icon.
        foreach (var row in All<znDataInfoWorldMapRegion>())
        {
            yield return row.prefab;
            yield return $"CommonAtlas[{row.icon}]";
            yield return $"CommonAtlas[{row.iconSelect}]";
            yield return $"CommonAtlas[{row.iconDisable}]";
        }
        var lists = otherDataList;
        foreach (var goods in lists.startGoodsInfo) yield return $"CommonAtlas[{goods.icon}]";
        // Both lists have rows with an icon of the same sort, so they are joined and checked
        // alike.
        foreach (var drop in lists.killMobReward.Concat(lists.killSpawnMobReward)) yield return $"CommonAtlas[{drop.icon}]";
    }

    /// <summary>The pictures that screens name after a value: a class, a rank, an attribute.</summary>
    static IEnumerable<string> FromValues()
    {
        // These names stand in no table, so no check of cells would find them missing.
        foreach (var name in new[] { "ItemIcon", "RuneIcon", "WardenIcon", "SkillIcon", "AD" }) yield return $"CommonAtlas[Ui_Icon_Item_{name}]";
        // The spelling is part of the address, `Waepon` and the capitals of `UI_Skin` below
        // included; a corrected letter asks for another picture.
        foreach (var name in new[] { "Icon_Grade_SpecialWaepon", "LeaderWeapon_Slot", "Cha_Rune" }) yield return $"CommonAtlas[Ui_Skin_{name}]";
        yield return "CommonAtlas[UI_Skin_Icon_BoardReward]";
        // Count and None are no classes with an icon. A class added to the enum is asked for at
        // once.
        foreach (var name in Enum.GetNames<znClassType>().Except([nameof(znClassType.Count), nameof(znClassType.None)])) yield return $"CommonAtlas[Ui_Icon_Class_{name}]";
        for (var attribute = znAttributeType.None; attribute < znAttributeType.Count; attribute++)
        {
            yield return $"CommonAtlas[Ui_Skin_Icon_Attribute_{attribute}]";
            // None has an icon of its own but no background for skills.
            if (attribute != znAttributeType.None) yield return $"BattleAtlas[Ui_Skin_Skill_Bg_{attribute}]";
        }
        // Covers every member of the enum, so a new grade needs all of these pictures. Some names
        // end in the number of the grade and others in its name.
        foreach (var grade in Enum.GetValues<znE_GRADE>())
        {
            // The number follows directly: for a grade with the value 3 this gives
            // `Ui_Skin_Icon_Grade3`, and `Ui_Skin_Cha_Warden_Card_Grade_3` where the kind itself
            // ends in an underscore.
            foreach (var kind in new[] { "Icon_Grade", "Icon_Left_Grade", "Icon_Leader_Grade", "Cha_Warden_Card_Grade_", "Common_Round_Slot" })
                yield return $"CommonAtlas[Ui_Skin_{kind}{(int)grade}]";
            yield return $"CommonAtlas[Ui_Skin_Grade_Slot_{grade}]";
            yield return $"CommonAtlas[Ui_Skin_Grade_Line_{grade}]";
            // Only grades whose value is above that of S have this line.
            if (grade > znE_GRADE.S) yield return $"CommonAtlas[Ui_Skin_Cha_Warden_Card_Line_Grade_{(int)grade}]";
        }
        // Gives `star_0` to `star_3`.
        for (var tier = 0; tier < 4; tier++) yield return $"CommonAtlas[star_{tier}]";
        foreach (var name in new[] { "Captain", "Boss", "Armory", "Camp", "Tree", "Enemy" }) yield return $"BattleAtlas[Ui_Skin_Icon_Navi_{name}]";
    }
}
