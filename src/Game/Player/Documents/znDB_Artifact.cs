namespace Wardens.Game;

/// <summary>The artifacts, also those that the player does not have.</summary>
public sealed class znDB_Artifact : znDB_GameBase
{
    public znArtifactInfoWrapper artifactInfo = new();

    public override void FollowTables()
    {
        Follow(nameof(artifactInfo), artifactInfo.infoList, artifact => artifact.key, All<znDataInfoArtifact>(), row => row._key, row => new() { key = row._key });
        var levels = otherDataList.artifactGachaLevelInfo;
        artifactInfo.level = FollowLevel(nameof(artifactInfo), artifactInfo.level, (levels.Find(row => row.isMax) ?? levels.LastOrDefault())?.level ?? 1);
    }

    public void SaveArtifact(znArtifactInfoParam artifact) => SaveData1s(nameof(artifactInfo), nameof(artifactInfo.infoList), artifact);

    public void SaveArtifactLevel() => SaveData1s(nameof(artifactInfo), nameof(artifactInfo.level));
}
