namespace Wardens.Game;

/// <summary>How cells show what the player has of something, and how far it is to its next step.</summary>
static class OwnedLook
{
    /// <summary>The colour of a picture: grey while the player lacks what it shows.</summary>
    public static Color GetColor(bool isOwned) => isOwned ? Color.White : new(128, 128, 128);

    /// <summary>Greys a picture with all its parts while the player lacks what it shows.</summary>
    public static void ShowOwned(this Node picture, bool isOwned) => picture.GetOrAdd<Veil>().Color = GetColor(isOwned);

    /// <summary>Fills a bar with copies; it turns green once there are enough of them.</summary>
    /// <param name="needed">The copies for the next step; none where there is no further one.</param>
    public static void ShowCopies(this Bar bar, double count, double? needed)
    {
        (bar.Max, bar.Value) = needed is { } most ? ((float)most, (float)count) : (1, 1);
        bar.Fill!.Node.Get<Image>()!.Color = Theme.ColorOf(needed is { } enough && count >= enough ? "moss" : "raised");
    }
}
