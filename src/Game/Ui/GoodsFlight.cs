namespace Wardens.Game;

/// <summary>Lets goods fly from where the player has seen them to his purse on the screen. They are his already; this is only a picture.</summary>
public static class GoodsFlight
{
    const int Pieces = 6;
    const float Seconds = 0.5f, Between = 0.05f;

    /// <summary>Starts the flight, if the game is visible and the screen shows a purse for the goods.</summary>
    /// <param name="from">The pictures of the goods.</param>
    public static void Start(IReadOnlyList<(Image From, znRewardInfoParam Reward)> from)
    {
        if (!App.Current.Renderer.IsVisible || Entrance.IsMotionReduced || Ui.IsPopupShow() || Ui.CurPanel<znUIPanel>() is not { } panel) return;
        var purses = panel.Node.GetAll<znUIGoodsInfo>().Where(purse => purse is { ActiveInTree: true, isPurse: true }).ToList();
        foreach (var goods in from.Where(shown => shown.Reward.pType == znRewardType.Goods).GroupBy(shown => shown.Reward.pValue))
        {
            if (purses.Find(purse => (int)purse.type == goods.Key) is not { } purse) continue;
            foreach (var (icon, _) in goods)
                for (var piece = 0; piece < Pieces; piece++) Fly(icon, purse, piece, Ui.GetNode(znUINode.Drag));
            purse.Receive(Seconds);
        }
    }

    static void Fly(Image icon, znUIGoodsInfo purse, int number, Node above)
    {
        var node = new Node("Flying", above);
        node.Add<Rect>().Size = new(44);
        var picture = node.Add<Image>();
        (picture.Sprite, picture.KeepShape, picture.Catches) = (icon.Sprite, true, false);
        Vector2 start = icon.Node.WorldPosition.AsVector2(), end = purse.Node.Find("Icon")!.WorldPosition.AsVector2();
        // They burst apart a little, then all go the same way.
        var aside = Vector2.Transform(new Vector2(0, 70), Matrix3x2.CreateRotation(number * MathF.Tau / Pieces));
        node.WorldPosition = new(start, 0);
        node.Get<Image>()!.Run(Way());

        IEnumerator<Wait> Way()
        {
            yield return Wait.RealSeconds(number * Between);
            yield return Wait.For(Tween.Run(Seconds, Ease.InQuad, part =>
                node.WorldPosition = new(Vector2.Lerp(start, end, part) + aside * MathF.Sin(MathF.PI * MathF.Sqrt(part)), 0), real: true));
            node.Destroy();
        }
    }
}
