namespace Wardens.Game;

/// <summary>The artifacts, also those that the player does not have.</summary>
public sealed class znDB_Artifact : znDB_GameBase
{
    public znArtifactInfoWrapper artifactInfo = new();

    public override void FollowTables()
    {
        Follow(nameof(artifactInfo), artifactInfo.infoList, artifact => artifact.key, All<znDataInfoArtifact>(), row => row._key, row => new() { key = row._key });
        var most = otherDataList.artifactGachaLevelInfo.Where(row => row.isMax).Select(row => row.level).DefaultIfEmpty(int.MaxValue).Min();
        var level = Math.Min(Math.Max(artifactInfo.level, 1), most);
        if (artifactInfo.level == level) return;
        artifactInfo.level = level;
        SaveArtifactLevel();
    }

    public void SaveArtifact(znArtifactInfoParam artifact) => SaveData1s(nameof(artifactInfo), nameof(artifactInfo.infoList), artifact);

    public void SaveArtifactLevel() => SaveData1s(nameof(artifactInfo), nameof(artifactInfo.level));
}
