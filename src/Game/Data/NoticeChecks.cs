namespace Wardens.Game;

/// <summary>Decides whether the artifacts deserve a red dot.</summary>
public static class znArtifactNoticeCheck
{
    static IPlayerFacts Player => DataHost.Now.Player;

    static bool IsOpen => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Artifact);

    /// <summary>True when the player can draw artifacts, or raise one.</summary>
    public static bool Check() => IsOpen && (CanDraw() || Player.Artifacts.Any(Check));

    /// <summary>True when the player can raise an artifact of a grade.</summary>
    public static bool Check(int grade) => IsOpen && Player.Artifacts.Any(artifact =>
        Find<znDataInfoArtifact>(artifact.pKey)?.grade == grade && Check(artifact));

    /// <summary>True when an artifact can be raised; at the highest level any copy can be traded in.</summary>
    public static bool Check(IOwnedArtifact artifact)
    {
        if (artifact.pLevel == 0) return false;
        if (artifact.pLevel >= otherData.artifactMaxLevel) return artifact.pCount > 0;
        return artifact.pCount >= Need<znDataInfoArtifactLevelInfo>(artifact.pLevel)?.cost;
    }

    /// <summary>The kiln gives only what can still rise.</summary>
    static bool CanDraw() => otherDataList.GetArtifactGachaLevelData(Player.ArtifactGachaLevel) is { } level
        && Player.HasGoods(znE_GOODS_TYPE.ArtifactTicket, level.cost) && Player.Artifacts.Any(artifact => artifact.pLevel < otherData.artifactMaxLevel);
}

/// <summary>Decides whether the shop deserves a red dot: for a day of the three-day pass whose reward waits.</summary>
public static class znShopNoticeCheck
{
    public static bool Check() =>
        otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Shop) && DataHost.Now.Player.ThreeDayPass is { IsBuy: true } pass
        && pass.RewardDay < pass.Day && pass.RewardDay < otherDataList.threeDayPassRewardList.Count;
}
