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

    /// <summary>The kiln stands at the first grade of which not all are as good as new. So what a table lacks for an evening, or gets later, can still be found.</summary>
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
