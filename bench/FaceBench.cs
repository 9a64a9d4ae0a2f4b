using System.Globalization;
using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>Measures how well the faces of captain and wardens are seen in fights of all kinds. All characters are drawn as silhouettes, in their usual order.</summary>
static class FaceBench
{
    /// <summary>Seconds of each battle that are watched, and seconds between two looks.</summary>
    const double Length = 10, LookEvery = 0.25;

    /// <summary>Pixels for a unit of the interface: half a window is enough to count.</summary>
    const float Scale = 0.5f;

    /// <summary>From one step of a colour to the next.</summary>
    const int Apart = 63;

    /// <summary>Stage and step: the first night, lamps of the road, each dungeon, and a contest.</summary>
    static readonly (int Stage, int Step)[] Battles =
        [(101, 1), (101, 10), (101, 30), (101, 52), (101, 60), (201, 3), (202, 3), (203, 3), (204, 3), (205, 3), (206, 3), (207, 3), (301, 1)];

    static (double Worst, double All)? _result;

    /// <summary>The shares of faces that are covered by more than half, in percent.</summary>
    public static (double Worst, double All) Run() => _result ??= BenchGame.Play(app =>
    {
        var painter = new Painter(new Offscreen().Device);
        using var picture = painter.NewPicture((int)(app.Screen.Size.X * Scale), (int)(app.Screen.Size.Y * Scale));
        var (worst, covered, seen) = (0d, 0, 0);
        foreach (var (stage, step) in Battles)
        {
            var faces = Watch(app, stage, step, () => Look(painter, picture));
            var hidden = faces.Count(share => share < 0.5);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"  {stage}/{step,-3} {100d * hidden / faces.Count,5:0.0} % of {faces.Count} faces covered, {5 * faces.Average():0.00} of five seen"));
            (worst, covered, seen) = (Math.Max(worst, 100d * hidden / faces.Count), covered + hidden, seen + faces.Count);
        }
        return (worst, 100d * covered / seen);
    });

    /// <summary>Fights for a while, and gathers what each look finds.</summary>
    static List<double> Watch(App app, int stage, int step, Func<IEnumerable<double>> look)
    {
        // Each battle goes the same way, whichever battles came before it.
        DataHost.Now = DataHost.Now with { Random = new Random(1) };
        if (stage == Battles[0].Stage && step == 1) FirstNight(app);
        else if (!Showcase.Fight(stage, step, Showcase.OpenWay(znDataInfoManager.Find<znDataInfoStage>(stage)!, step)))
            throw new InvalidOperationException($"Step {step} of stage {stage} cannot be fought.");
        var faces = new List<double>();
        for (var (end, next) = (app.Clock.RealNow + Length, app.Clock.RealNow); app.Clock.RealNow < end && Player.battleInfo.reason == znBattleEndReason.None; app.Step())
        {
            if (app.Clock.RealNow < next) continue;
            next += LookEvery;
            faces.AddRange(look());
        }
        znSceneLoader.LoadLobbyScene();
        app.Step();
        Showcase.ToLobby();
        return faces;
    }

    /// <summary>The first night without its lessons, in which all fighters would stand still.</summary>
    static void FirstNight(App app)
    {
        Showcase.Show("Tutorial_Battle");
        app.Run(() => znTutorialManager.Instance.current);
        znTutorialManager.Instance.current!.Node.Destroy();
        znBattleScene.battle!.BattleStop(false);
        znBattleScene.battle.uiBattle!.AutoBattle(true);
    }

    /// <summary>How much of each face is seen, from 0 to 1.</summary>
    static List<double> Look(Painter painter, RenderTexture picture)
    {
        var actors = znCharacterManager.Instance.characterList.FindAll(actor => actor && actor.isShow && actor.figure.Look.Dissolve == 0);
        actors = [.. actors.OrderBy(actor => actor.Node.DrawOrder).ThenBy(actor => actor.Node.Index)];
        var camera = znGameCamera.camera!.ToView * Matrix3x2.CreateScale(Scale);
        painter.Begin(camera * Painter.ViewOf(picture.Sprite.Size, picture.Sprite.Size), picture, Color.Black);
        for (var i = 0; i < actors.Count; i++)
        {
            var look = actors[i].figure.Look;
            actors[i].figure.Look = new Look(Color.White) { Flash = ColorOf(i), FlashAmount = 1, IsSilhouette = true };
            actors[i].figure.DrawNow(painter, Color.White);
            actors[i].figure.Look = look;
        }
        painter.End();
        var pixels = picture.Read();
        var seen = new List<double>();
        for (var i = 0; i < actors.Count; i++)
        {
            if (!Wardens.Game.BattleCrowd.IsOurs(actors[i]) || actors[i].isDead) continue;
            var (own, others) = Count(FaceOf(actors[i]), camera, i);
            if (own + others > 0) seen.Add(own / (double)(own + others));
        }
        return seen;

        (int Own, int Others) Count(Box face, in Matrix3x2 view, int place)
        {
            var (own, others) = (0, 0);
            var (middle, radius) = (Vector2.Transform(face.Center, view), face.Size.X / 2 * view.M11);
            for (var y = (int)(middle.Y - radius); y <= middle.Y + radius; y++)
                for (var x = (int)(middle.X - radius); x <= middle.X + radius; x++)
                {
                    if (x < 0 || y < 0 || x >= picture.Width || y >= picture.Height || Vector2.Distance(new(x, y), middle) > radius) continue;
                    // Characters drawn earlier stand behind this one and cover nothing of it.
                    var who = Who(pixels[(picture.Height - 1 - y) * picture.Width + x]);
                    if (who == place) own++;
                    else if (who > place) others++;
                }
            return (own, others);
        }
    }

    /// <summary>The colour of a character. Colours lie so far apart that a faint light over one does not turn it into another.</summary>
    static Color ColorOf(int place) => new((place + 1) % 5 * Apart, (place + 1) / 5 % 5 * Apart, (place + 1) / 25 * Apart);

    /// <summary>The fighter whose colour it is; -1 for none.</summary>
    static int Who(Color pixel)
    {
        return Step(pixel.R) + Step(pixel.G) * 5 + Step(pixel.B) * 25 - 1;

        static int Step(int value) => (value + Apart / 2) / Apart;
    }

    /// <summary>Where his face is now: it goes along with his head.</summary>
    static Box FaceOf(znCharacter actor)
    {
        var (figure, data) = (actor.figure, actor.figure.Data!);
        var head = figure.Bone("head")!;
        var middle = head.Position.AsVector2() + (data.Face.Center - new FigurePose(data).Joint(data.IndexOf("head"))) * figure.Zoom + figure.Offset;
        // Hair may be covered.
        var size = data.Face.Size * figure.Zoom * 0.7f;
        return Box.Of(Vector2.Transform(middle, actor.Node.Flat) - size / 2, size);
    }
}
