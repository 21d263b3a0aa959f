using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>Draws box models without a GPU: for icons and for looking at them from several sides.</summary>
public sealed class ModelView(int size, float yaw = 45, float pitch = 30)
{
    const int Samples = 4;

    /// <summary>The model, filling the image. The camera looks at its front from the upper left. If <paramref name="framing"/> is given, those faces set the zoom instead.</summary>
    public Bitmap Draw(IReadOnlyList<ModelFace> faces, Func<string, Bitmap> getTexture, IEnumerable<ModelFace>? framing = null)
    {
        var (right, up, forward) = Axes();
        Vector3 Project(Vector3 point) => new(Vector3.Dot(point, right), Vector3.Dot(point, up), Vector3.Dot(point, forward));

        var points = (framing ?? faces).SelectMany(face => new[] { face.A, face.B, face.C, face.D }).Select(corner => Project(corner.Position)).ToList();
        var low = points.Aggregate(Vector3.Min);
        var high = points.Aggregate(Vector3.Max);
        var scale = (size - 2) * Samples / Math.Max(high.X - low.X, high.Y - low.Y);
        var middle = (low + high) / 2;

        var wide = size * Samples;
        var pixels = new Rgba[wide * wide];
        var depths = new float[wide * wide];
        Array.Fill(depths, float.MaxValue);
        var isGlassy = faces.Select(face => face.TextureName).Distinct().ToDictionary(name => name, name => getTexture(name).IsGlassy);
        // What can be seen through comes last, the farthest first.
        foreach (var face in faces.OrderBy(face => isGlassy[face.TextureName])
            .ThenByDescending(face => Project((face.A.Position + face.C.Position) / 2).Z))
            DrawFace(face);
        return Average(pixels, wide);

        void DrawFace(ModelFace face)
        {
            var image = getTexture(face.TextureName);
            var shade = 0.81f + 0.19f * face.Normal.Y + 0.06f * face.Normal.Z + 0.11f * face.Normal.X;
            Vector3 a = Place(face.A), across = Place(face.D) - a, rise = Place(face.B) - a;
            var area = across.X * rise.Y - across.Y * rise.X;
            if (MathF.Abs(area) < 0.01f) return;
            var corners = new[] { a, a + across, a + rise, a + across + rise };
            int left = Math.Max(0, (int)corners.Min(c => c.X)), end = Math.Min(wide - 1, (int)corners.Max(c => c.X) + 1);
            int top = Math.Max(0, (int)corners.Min(c => c.Y)), bottom = Math.Min(wide - 1, (int)corners.Max(c => c.Y) + 1);
            for (var y = top; y <= bottom; y++)
                for (var x = left; x <= end; x++)
                {
                    float dx = x + 0.5f - a.X, dy = y + 0.5f - a.Y;
                    float s = (dx * rise.Y - dy * rise.X) / area, t = (across.X * dy - across.Y * dx) / area;
                    if (s is < 0 or > 1 || t is < 0 or > 1) continue;
                    var uv = face.A.Uv + (face.D.Uv - face.A.Uv) * s + (face.B.Uv - face.A.Uv) * t;
                    var pixel = image[
                        Math.Clamp((int)(uv.X * image.Width), 0, image.Width - 1),
                        Math.Clamp((int)((1 - uv.Y) * image.Height), 0, image.Height - 1)];
                    var at = y * wide + x;
                    var depth = a.Z + across.Z * s + rise.Z * t;
                    if (pixel.A == 0 || depth >= depths[at]) continue;
                    pixels[at] = pixel.Scaled(shade).Over(pixels[at]);
                    if (pixel.A == 255) depths[at] = depth;
                }
        }

        Vector3 Place(ModelVertex corner)
        {
            var point = (Project(corner.Position) - middle) * scale;
            return new Vector3(wide / 2f + point.X, wide / 2f - point.Y, point.Z);
        }
    }

    (Vector3 Right, Vector3 Up, Vector3 Forward) Axes()
    {
        float turn = (180 - yaw) * MathF.PI / 180, tilt = pitch * MathF.PI / 180;
        var forward = new Vector3(MathF.Sin(turn) * MathF.Cos(tilt), -MathF.Sin(tilt), MathF.Cos(turn) * MathF.Cos(tilt));
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, forward));
        return (right, Vector3.Cross(forward, right), forward);
    }

    Bitmap Average(Rgba[] pixels, int wide) => Bitmap.From((x, y) =>
    {
        float r = 0, g = 0, b = 0, a = 0;
        for (var j = 0; j < Samples; j++)
            for (var i = 0; i < Samples; i++)
            {
                var pixel = pixels[(y * Samples + j) * wide + x * Samples + i];
                r += pixel.R * pixel.A;
                g += pixel.G * pixel.A;
                b += pixel.B * pixel.A;
                a += pixel.A;
            }

        return a == 0 ? Rgba.Clear : new Rgba((byte)(r / a), (byte)(g / a), (byte)(b / a), (byte)(a / (Samples * Samples)));
    }, size, size);
}
