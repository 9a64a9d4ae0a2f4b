using Microsoft.Xna.Framework.Graphics;
using Color = Microsoft.Xna.Framework.Color;

namespace Wardens.Engine.Tests;

public class PainterTests
{
    static readonly Sprite Halves = Sprite.FromSvg("halves", """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 20">
          <rect width="20" height="10" fill="#F00"/><rect y="10" width="20" height="10" fill="#00F"/>
        </svg>
        """);

    /// <summary>Draws on 40 x 40 units and returns the colours there: first the place, y up.</summary>
    static Func<int, int, Color> Draw(GraphicsDevice? device, Action<Painter> drawing, float scale = 1)
    {
        using var painter = new Painter(device) { Scale = scale };
        var size = (int)(40 * scale);
        using var target = new RenderTexture(device, size, size);
        painter.Begin(Painter.ViewOf(new Vector2(40), new Vector2(size)), target, Color.Transparent);
        drawing(painter);
        painter.End();
        var pixels = target.Read();
        return (x, y) => pixels[(size - 1 - (int)((y + 0.5f) * scale)) * size + (int)((x + 0.5f) * scale)];
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.5f)]
    public void Draws_where_told_with_y_up(float scale) => Window.Run(device =>
    {
        var at = Draw(device, painter => painter.Draw(Halves, Matrix3x2.CreateTranslation(10, 4), new Vector2(20, 20)), scale);
        Assert.Equal([Color.Red, Color.Blue], [at(20, 20), at(20, 8)]);
        Assert.Equal(Color.Transparent, at(20, 30));
        Assert.Equal(Color.Transparent, at(5, 10));
    });

    [Fact]
    public void Without_a_device_accepts_everything()
    {
        using var painter = new Painter(null);
        painter.Begin(Matrix3x2.Identity);
        painter.PushClip(default, Vector2.One);
        painter.Draw(Halves, Matrix3x2.Identity, Vector2.One);
        painter.DrawSliced(Halves, Matrix3x2.Identity, Vector2.One);
        painter.DrawMesh([], [], Matrix3x2.Identity);
        painter.DrawLine(default, Vector2.One, 1, Color.Red);
        painter.Draw(new TextLayout("text", new TextStyle()), Matrix3x2.Identity, Vector2.One);
        painter.PopClip();
        painter.End();
        Assert.True(painter.Prepare(Halves, Halves.Size));
    }
}
