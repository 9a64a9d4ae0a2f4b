namespace Wardens.Game;

/// <summary>Stands a picture of a spawn layout among the figures: what is lower covers what is higher. Whatever a place has sorts itself.</summary>
public sealed class znStageObjectSorter : Component
{
    protected override void Created() => Node.DrawOrder = znGameUtil.GetSortingOrderByY(Node.WorldPosition.Y);
}
