namespace Wardens.Game;

/// <summary>What is said before and after a battle.</summary>
public sealed class znUIBattleDialog : Widget
{
    /// <param name="kind">The table in which the lines stand.</param>
    public void SetData(IReadOnlyList<int> lines, Action finished, znDataInfoType kind) => finished();

    public void SetActive(bool isActive) => Node.Active = isActive;
}
