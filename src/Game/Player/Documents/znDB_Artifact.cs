namespace Wardens.Game;

/// <summary>The artifacts, also those that the player does not have.</summary>
public sealed class znDB_Artifact : znDB_GameBase
{
    public znArtifactInfoWrapper artifactInfo = new();

    public override void FollowTables()
    {
        Follow(nameof(artifactInfo), artifactInfo.infoList, artifact => artifact.key, All<znDataInfoArtifact>(), row => row._key, row => new() { key = row._key });
        SetLevel();
    }

    /// <summary>Sets the kiln to the lowest grade that still has artifacts to raise.
    /// So artifacts that are missing from the tables for a while, or are added later, can still be drawn.</summary>
    public void SetLevel()
    {
        var levels = otherDataList.artifactGachaLevelInfo.OrderBy(row => row.level).ToList();
        var level = (levels.Find(row => row.isMax || IsUnfinished(row.level)) ?? levels.LastOrDefault())?.level ?? 1;
        if (level == artifactInfo.level) return;
        artifactInfo.level = level;
        SaveArtifactLevel();

        bool IsUnfinished(int grade) => artifactInfo.infoList.Exists(artifact => !artifactInfo.IsFinished(artifact.key) && Find<znDataInfoArtifact>(artifact.key)!.grade == grade);
    }

    public void SaveArtifact(znArtifactInfoParam artifact) => SaveData1s(nameof(artifactInfo), nameof(artifactInfo.infoList), artifact);

    public void SaveArtifactLevel() => SaveData1s(nameof(artifactInfo), nameof(artifactInfo.level));
}
