/*
 * Holds one record for each relation in the table, which FollowTables ensures after removing
 * duplicates; the save methods write all of them or a single one.
 */
namespace Wardens.Game;

/// <summary>The relations between wardens that the player has activated.</summary>
public sealed class znDB_Library : znDB_GameBase
{
    public znRelationInfoWrapper relationWrapper = new();

    public override void FollowTables()
    {
        var count = relationWrapper.infoList.Count;
        // Follow would let duplicates pass: with rows 1 and 2, the records 1, 1, 2 all have a row
        // and none is missing. The first record of a key is kept.
        relationWrapper.infoList = [.. relationWrapper.infoList.DistinctBy(relation => relation.key)];
        if (relationWrapper.infoList.Count < count) SaveRelation();
        Follow(nameof(relationWrapper), relationWrapper.infoList, relation => relation.key, All<znDataInfoRelation>(), row => row._key, row => new() { key = row._key });
    }

    public void SaveRelation() => SaveData1s(nameof(relationWrapper));

    public void SaveRelation(int key)
    {
        if (relationWrapper.infoList.Find(relation => relation.key == key) is { } relation)
            SaveData1s(nameof(relationWrapper), nameof(relationWrapper.infoList), relation);
    }
}
