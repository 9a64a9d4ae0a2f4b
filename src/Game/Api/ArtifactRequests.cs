/*
 * Loads the player's artifacts, draws new ones, raises them and trades in spare copies, keeping
 * Player.artifactInfo in step with the server's answers. In each exchange a static Request sends
 * the keys or the count, if any, and a static Response handles the answer. Loading replaces the
 * whole of Player.artifactInfo, while raising and trading in change only entries already found
 * there. Raising one artifact and raising several share a single path that updates levels, buffs
 * and the result popup.
 */
namespace Wardens.Game;

/// <summary>Asks for the artifacts.</summary>
public sealed class znArtifactInfosPacket() : znWebPacket<znArtifactInfosPacket.ResponseData>("/ArtifactInfos", server => server.ArtifactInfos)
{
    public class ResponseData : znwResponse
    {
        public znArtifactInfoWrapper info = new();
        public bool showMessage;
    }

    public static void Request() => new znArtifactInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        // Taken before any buff changes, and matched by Show after the last change, so that the
        // notice spans the whole update.
        if (data.showMessage) znCombatPowerNotice.SetPrev();
        Player.artifactInfo = data.info;
        // The buff comes from the table row of the artifact's key. The level passed is the
        // artifact's whole level, not what it gained, here as well as after a raise.
        foreach (var artifact in data.info.infoList)
            AddBuff(znAddBuffType.Artifact, Need<znDataInfoArtifact>(artifact.key)?.collectBuff, artifact.level);
        // Takes no arguments, so it has to follow the assignment of the new info.
        Player.CalcArtiactExp();
        if (data.showMessage) znCombatPowerNotice.Show();
    }
}

/// <summary>Draws artifacts for tickets.</summary>
public sealed class znArtifactGachaPacket() : znWebPacket<znArtifactGachaPacket.RequestData, znArtifactGachaPacket.ResponseData>("/ArtifactGacha", server => server.ArtifactGacha)
{
    public class RequestData : znwRequest
    {
        public int gachaCount;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int count) => new znArtifactGachaPacket().Send(new() { gachaCount = count });

    /// <summary>
    /// Writes nothing to Player.artifactInfo: the rewards are only shown, after an open panel has
    /// been refreshed.
    /// </summary>
    public static void Response(ResponseData data)
    {
        WithPanel<znUIArtifactPanel>(panel => panel.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>What came of trying to raise an artifact.</summary>
public sealed class znArtifactLevelupResult
{
    /// <summary>
    /// The state after the try. Its level and count overwrite the player's, so they must hold the
    /// current values even when the try failed.
    /// </summary>
    public znArtifactInfoParam param = new();
    public int tryCount, successCount;

    /// <summary>The level before.</summary>
    public int prevLeve;
}

/// <summary>Tries once to raise an artifact.</summary>
public sealed class znArtifactLevelupPacket()
    : znWebPacket<znArtifactLevelupPacket.RequestData, znArtifactLevelupPacket.ResponseData>("/ArtifactLevelup", server => server.ArtifactLevelup)
{
    public class RequestData : znwRequest
    {
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public znArtifactLevelupResult result = new();

        /// <summary>The level that decides which artifacts are drawn, and for how many tickets.</summary>
        public int level;

        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int key) => new znArtifactLevelupPacket().Send(new() { key = key });

    /// <summary>
    /// Wraps the answer as a list of one, so a single raise updates the player and opens the popup
    /// just as a raise of several does.
    /// </summary>
    public static void Response(ResponseData data) => znArtifactLevelupAllPacket.Response(new() { resultList = [data.result], rewardList = data.rewardList, level = data.level });
}

/// <summary>Raises artifacts as far as their copies reach.</summary>
public sealed class znArtifactLevelupAllPacket()
    : znWebPacket<znArtifactLevelupAllPacket.RequestData, znArtifactLevelupAllPacket.ResponseData>("/ArtifactLevelupAll", server => server.ArtifactLevelupAll)
{
    public class RequestData : znwRequest
    {
        public List<int> keyList = [];
    }

    public class ResponseData : znwResponse
    {
        public List<znArtifactLevelupResult> resultList = [];
        public List<znRewardInfoParam> rewardList = [];

        /// <inheritdoc cref="znArtifactLevelupPacket.ResponseData.level"/>
        public int level;
    }

    public static void Request(List<int> keyList) => new znArtifactLevelupAllPacket().Send(new() { keyList = keyList });

    public static void Response(ResponseData data)
    {
        znCombatPowerNotice.SetPrev();
        foreach (var result in data.resultList)
        {
            // Level and count are totals that replace the old ones: an artifact at level 3 with 10
            // copies, answered with 4 and 2, ends at level 4 with 2 copies. A key the player does
            // not hold is passed over here, though its buff is still applied below.
            if (Player.artifactInfo.GetArtifactInfo(result.param.key) is { } artifact) (artifact.level, artifact.count) = (result.param.level, result.param.count);
            AddBuff(znAddBuffType.Artifact, Need<znDataInfoArtifact>(result.param.key)?.collectBuff, result.param.level);
        }
        Player.artifactInfo.level = data.level;
        Player.CalcArtiactExp();
        WithPanel<znUIArtifactPanel>(panel => panel.SetData());
        // The popup gets the results when it is created but the rewards only afterwards, so it
        // cannot use Rewards while it is being created.
        if (Ui.CreatePopup("UIArtifactLevelupResultPopup", data.resultList) is znUIArtifactLevelupResultPopup popup) popup.Rewards = data.rewardList;
        znCombatPowerNotice.Show();
    }
}

/// <summary>Changes the copies of artifacts at their highest level into tickets.</summary>
public sealed class znArtifactExchangePacket()
    : znWebPacket<znArtifactExchangePacket.RequestData, znArtifactExchangePacket.ResponseData>("/ArtifactExchange", server => server.ArtifactExchange)
{
    public class RequestData : znwRequest
    {
        public List<int> keyList = [];
    }

    public class ResponseData : znwResponse
    {
        public List<znArtifactInfoParam> resultList = [];
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(List<int> keyList) => new znArtifactExchangePacket().Send(new() { keyList = keyList });

    public static void Response(ResponseData data)
    {
        // Trading in changes only the number of copies. Levels stay as they are, so neither buffs
        // nor the combat power notice are touched.
        foreach (var record in data.resultList)
            if (Player.artifactInfo.GetArtifactInfo(record.key) is { } artifact) artifact.count = record.count;
        WithPanel<znUIArtifactPanel>(panel => panel.SetData());
        Ui.ShowRewardUI(data.rewardList);
    }
}
