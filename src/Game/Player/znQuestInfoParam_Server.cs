namespace Wardens.Game;

/// <summary>The progress of a quest on the side of the local server, which counts it.</summary>
public sealed class znQuestInfoParam_Server : znQuestInfoParam
{
    /// <summary>Forgets the progress and the rest of the chain; key and target stay.</summary>
    public void Clear() => (value, level, next, isGetReward) = (0, 1, 0, false);

    public void SetEnd() => isGetReward = true;

    public void TutoDone(bool isDone) => tutorialDone = isDone;
}
