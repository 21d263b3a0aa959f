using System.Numerics;
using Tamberlyn.Engine;
using static Tamberlyn.Painter.FigureCanvas;

namespace Tamberlyn.Painter;

/// <summary>Patterns and features that many creatures share.</summary>
static class Markings
{
    public const string Pupil = "#2c2030", EyeWhite = "#fffaf2", Ivory = "#efe5c8", Black = "#2e2a31", White = "#f3f1ec";

    /// <summary>The underside of boxes and the lowest <paramref name="share"/> of their sides, with a ragged edge.</summary>
    public static FigureCanvas Belly(this FigureCanvas canvas, string boxes, string color, float share = 0.16f) =>
        canvas.Coat(boxes, color, texel => texel.Depth > 1 - share + (Noise(texel.Position / 2) - 0.5f) * 0.2f, grain: 0.3f);

    /// <summary>The top of boxes and the highest <paramref name="share"/> of their sides.</summary>
    public static FigureCanvas Saddle(this FigureCanvas canvas, string boxes, string color, float share = 0.3f) =>
        canvas.Coat(boxes, color, texel => texel.Depth < share + (Noise(texel.Position / 2) - 0.5f) * 0.3f);

    public static FigureCanvas Side(this FigureCanvas canvas, string boxes, BoxSide side, string color) =>
        canvas.Coat(boxes, color, texel => texel.Side == side, grain: 0.3f);

    /// <summary>Wavy bands across <paramref name="axis"/>, one per <paramref name="period"/> pixels.</summary>
    public static FigureCanvas Stripes(this FigureCanvas canvas, string boxes, string color, Vector3 axis, float period, float share = 0.4f, float wobble = 0.5f) =>
        canvas.Coat(boxes, color, texel => Fraction(Vector3.Dot(texel.Position, axis) / period + wobble * Noise(texel.Position / 5)) < share, grain: 0.2f);

    public static FigureCanvas Spots(this FigureCanvas canvas, string boxes, string color, float spacing, float radius) =>
        canvas.Coat(boxes, color, texel => Cell(texel, spacing).Center < radius, grain: 0.1f);

    /// <summary>The borders between irregular plates: a giraffe's net, a turtle's shell.</summary>
    public static FigureCanvas Net(this FigureCanvas canvas, string boxes, string color, float spacing, float width = 0.9f) =>
        canvas.Coat(boxes, color, texel => Cell(texel, spacing).Edge < width, grain: 0.1f);

    /// <summary>Staggered rows of short marks, which read as feathers or scales.</summary>
    public static FigureCanvas Feathers(this FigureCanvas canvas, string boxes, string color) =>
        canvas.Coat(boxes, color, texel => texel.Y % 2 == 1 && (texel.X + texel.Y) % 4 < 2, grain: 0.1f);

    /// <summary>Cuts away the lower edge of upright sides unevenly, for long fur and crests seen against the sky.</summary>
    public static FigureCanvas Fringe(this FigureCanvas canvas, string boxes, int depth) =>
        canvas.Paint(boxes, texel => texel.Side == BoxSide.Bottom || texel.IsUpright && texel.Height - texel.Y <= Hash(texel.X, 0, 0) * (depth + 1) ? Rgba.Clear : null);

    /// <summary>Cuts teeth into the upper edge of a flat crest.</summary>
    public static FigureCanvas Serrate(this FigureCanvas canvas, string boxes, int period) =>
        canvas.Paint(boxes, texel => texel.Y < (int)(Fraction((texel.Position.Z + texel.Position.X) / period) * period) ? Rgba.Clear : null);

    public static FigureCanvas Teeth(this FigureCanvas canvas) =>
        canvas.Paint("teeth", texel => Rgba.Hex(texel.IsUpright && texel.X % 2 == 0 ? EyeWhite : "#7c2a34"));

    /// <summary>Eyes on the front of a box. A hunter has a coloured iris under a slanted brow.</summary>
    public static FigureCanvas FrontEyes(this FigureCanvas canvas, string box, int x, int y, string? iris = null) => iris is null
        ? canvas.Stamp(box, BoxSide.Front, x, y, ["WP", "WP"], ('W', EyeWhite), ('P', Pupil))
        : canvas.Stamp(box, BoxSide.Front, x, y - 1, ["PP", "IIP", "IPP"], ('I', iris), ('P', Pupil));

    /// <summary>Eyes on the sides of a box, <paramref name="fromFront"/> pixels behind its front edge.</summary>
    public static FigureCanvas SideEyes(this FigureCanvas canvas, string box, int fromFront, int y, string? iris = null)
    {
        string[] rows = iris is null ? ["PW", "PP"] : ["PPP", "IPI", ".II"];
        return canvas.Paint(box, texel =>
        {
            var column = (texel.Side == BoxSide.Right ? texel.Width - 1 - texel.X : texel.X) - fromFront - 1;
            if (texel.Side is not (BoxSide.Right or BoxSide.Left) || (uint)(texel.Y - y) >= rows.Length || (uint)column >= rows[0].Length)
                return null;
            return rows[texel.Y - y][column] switch { 'P' => Rgba.Hex(Pupil), 'W' => Rgba.Hex(EyeWhite), 'I' => Rgba.Hex(iris!), _ => null };
        });
    }

    /// <summary>A nose pad in the middle of the upper edge of the front.</summary>
    public static FigureCanvas Nose(this FigureCanvas canvas, string box, string color = Pupil) => canvas.Paint(box, texel =>
        texel.Side == BoxSide.Front && texel.Y < 2 && MathF.Abs(texel.X + 0.5f - texel.Width / 2f) < texel.Width * (texel.Y == 0 ? 0.3f : 0.15f) + 0.05f ? Rgba.Hex(color) : null);

    public static FigureCanvas Nostrils(this FigureCanvas canvas, string box, string color = Pupil) => canvas.Stamp(box, BoxSide.Front, 1, 1, ["N", "N"], ('N', color));

    public static FigureCanvas InnerEars(this FigureCanvas canvas, string color) =>
        canvas.Coat("ear", color, texel => texel is { Side: BoxSide.Front, X: > 0, Y: > 0 } && texel.X < texel.Width - 1, grain: 0);

    public static FigureCanvas Claws(this FigureCanvas canvas, string box, string color) =>
        canvas.Coat(box, color, texel => texel.Side == BoxSide.Front && texel.Y > 0 && texel.X % 2 == 1, grain: 0);

    /// <summary>The distance to the nearest of a scatter of points on the texel's side, and to the border with the next point's cell, in pixels.</summary>
    public static (float Center, float Edge) Cell(Texel texel, float spacing)
    {
        var position = texel.Side switch
        {
            BoxSide.Top or BoxSide.Bottom => new Vector2(texel.Position.X, texel.Position.Z),
            BoxSide.Right or BoxSide.Left => new Vector2(texel.Position.Z, texel.Position.Y),
            _ => new Vector2(texel.Position.X, texel.Position.Y),
        } / spacing;
        float nearest = float.MaxValue, second = float.MaxValue;
        for (var x = (int)MathF.Floor(position.X) - 1; x <= position.X + 1; x++)
            for (var y = (int)MathF.Floor(position.Y) - 1; y <= position.Y + 1; y++)
            {
                var distance = Vector2.Distance(position, new Vector2(x + 0.2f + 0.6f * Hash(x, y, 1), y + 0.2f + 0.6f * Hash(x, y, 2)));
                (nearest, second) = distance < nearest ? (distance, nearest) : (nearest, MathF.Min(second, distance));
            }
        return (nearest * spacing, (second - nearest) * spacing);
    }

    static float Fraction(float value) => value - MathF.Floor(value);
}
