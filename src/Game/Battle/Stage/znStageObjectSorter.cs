namespace Wardens.Game;

/// <summary>Sorts a picture of a spawn layout among the figures: lower ones cover higher ones. Pictures of a place do not need it.</summary>
public sealed class znStageObjectSorter : Component
{
    protected override void Created() => Node.DrawOrder = znGameUtil.GetSortingOrderByY(Node.WorldPosition.Y);
}
