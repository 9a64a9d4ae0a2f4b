namespace Wardens.Game;

/// <summary>The sectors of a stage as flags along a line, with a star at its end.</summary>
public sealed class znUIIncastleMissionFlagListView : Widget
{
    [Child] Node StarOn, StarOff;
    [Child] Bar ProgressBar;
    [Child] znUIListView<znUIMissionFlagItem> Content;

    /// <param name="position">The sector that comes next, from 1.</param>
    public void SetData(int position, znDataInfoStage stage)
    {
        var sectors = stage.sectorCount;
        (StarOff.Active, StarOn.Active) = (position < sectors, position >= sectors);
        // After the first win, the bar reaches the next flag.
        (ProgressBar.Max, ProgressBar.Value) = (Math.Max(sectors, 1), position > 1 ? Math.Min(position - 0.5f, sectors) : 0);
        var cell = Content.Node.GetAll<List>()[0].Cell!.Rect!;
        cell.Size = cell.Size with { X = ProgressBar.Node.Rect!.Size.X / ProgressBar.Max };
        // The star stands for the last one.
        Content.Fill([.. Enumerable.Range(1, Math.Max(sectors - 1, 0))], (flag, number) => flag.SetData(number, isClear: number < position));
    }
}

/// <summary>A sector: its number, and whether it is behind the player.</summary>
public sealed class znUIMissionFlagItem : Component
{
    [Child] Text FlagText;
    [Child] Node Off;

    public void SetData(int index, bool isClear) => (FlagText.Value, Off.Active) = ($"{index}", !isClear);
}
