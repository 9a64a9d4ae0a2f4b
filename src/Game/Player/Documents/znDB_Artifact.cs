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
        var level = artifactInfo.level;
        artifactInfo.level = 1;
        while (otherDataList.GetArtifactGachaLevelData(artifactInfo.level) is { isMax: false } && otherDataList.GetArtifactGachaLevelData(artifactInfo.level + 1) is not null)
        {
            znGameUtil.GetArtifactExp(artifactInfo, out var total, out var current);
            if (current < total) break;
            artifactInfo.level++;
        }
        if (artifactInfo.level != level) SaveArtifactLevel();
    }

    public void SaveArtifact(znArtifactInfoParam artifact) => SaveData1s(nameof(artifactInfo), nameof(artifactInfo.infoList), artifact);

    public void SaveArtifactLevel() => SaveData1s(nameof(artifactInfo), nameof(artifactInfo.level));
}
