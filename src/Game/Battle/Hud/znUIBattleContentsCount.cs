namespace Wardens.Game;

/// <summary>Counts how much of the battle's goal has been reached.</summary>
public class znUIBattleContentsCount : znUIBattleContentsBase
{
    [Child] Text CountLabel;
    [Child("CountValue")] Text _value;

    public override void SetData()
    {
        if (Player.battleInfo.GetStage() is not { } stage) return;
        CountLabel.Key = $"GT_CountLabel_{stage.type}";
        Player.stageMobInfo.GetClearCount(out var current, out var count);
        _value.Value = Write(current, count);
    }

    protected virtual string Write(int left, int all) => $"{all - left} / {all}";
}

/// <summary>How many have fallen, where there is no end to them.</summary>
public sealed class znUIBattleContentsInfiniteCount : znUIBattleContentsCount
{
    protected override string Write(int fallen, int all) => $"{fallen}";
}

/// <summary>Counts the camps, and points to those that cannot be seen yet.</summary>
public sealed class znUIBattleContentsWarden : znUIBattleContentsCount
{
    /// <summary>Least distance of the arrows from the edges of the screen.</summary>
    const float Edge = 200;

    [Child] Node GuideArrow;

    readonly List<Node> _arrowList = [];
    List<znCharacter> _camps = [];

    public override void SetData()
    {
        base.SetData();
        _camps = [.. Player.stageMobInfo.mobList.Where(mob => mob.data?.characterType == znCharacterType.Contents_Camp)
            .Select(mob => znCharacterManager.Instance.GetCharacter(mob.uid)).OfType<znCharacter>()];
        while (_arrowList.Count < _camps.Count) _arrowList.Add(GuideArrow.Clone(GuideArrow.Parent));
    }

    protected override void Created() => GuideArrow.Active = false;

    protected override void LateUpdate()
    {
        if (!znGameCamera.camera || znBattleScene.battle?.pc is not { } captain) return;
        var (center, screen) = (znGameCamera.camera.ToScreen(captain.character.center), App.Current.Screen.Size);
        for (var i = 0; i < _arrowList.Count; i++)
        {
            var camp = i < _camps.Count ? _camps[i] : null;
            _arrowList[i].Active = camp && camp is { isDead: false, isShow: false };
            if (!_arrowList[i].Active) continue;
            var at = Vector2.Clamp(znGameCamera.camera.ToScreen(camp!.center), new(Edge), screen - new Vector2(Edge));
            _arrowList[i].WorldPosition = new(at, 0);
            // The arrow is drawn upwards.
            _arrowList[i].Angle = MathF.Atan2(at.Y - center.Y, at.X - center.X) - MathF.PI / 2;
        }
    }
}
