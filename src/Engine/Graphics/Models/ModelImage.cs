/*
 * Rasterizes textured quads in software with an orthographic projection. Draw projects the corners
 * onto the view axes from GetAxes, fits them to the image and fills a buffer with 4 x 4 samples
 * per pixel, which Downsample then averages into the texture. The buffer's rows run from the top
 * down while the texture's run from the bottom up, so rows are flipped on reading and writing. A
 * depth buffer sorts out opaque samples, but translucent ones depend on the drawing order.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Draws box models into a square texture without a GPU, for icons.</summary>
public sealed class ModelImage(int size, float yaw = 45, float pitch = 30)
{
    /// <summary>Samples per pixel and axis.</summary>
    const int Samples = 4;

    /// <summary>
    /// The model, filling the image and seen from the upper left of its front. If <paramref name="framing"/> is given, those faces set the zoom instead.
    /// </summary>
    public Texture2D Draw(IReadOnlyList<ModelFace> faces, Func<string, Texture2D> getTexture, IEnumerable<ModelFace>? framing = null)
    {
        var (right, up, forward) = GetAxes();
        Vector3 Project(Vector3 point) => new(Vector3.Dot(point, right), Vector3.Dot(point, up), Vector3.Dot(point, forward));

        // At least one face is needed here, as Aggregate throws on an empty list.
        var points = (framing ?? faces).SelectMany(face => new[] { face.A, face.B, face.C, face.D }).Select(corner => Project(corner.Position)).ToList();
        var low = points.Aggregate(Vector3.Min);
        var high = points.Aggregate(Vector3.Max);
        // Leaves a margin of one pixel per side. For size 32 and a larger extent of 1.5, that is
        // 30 * 4 / 1.5 = 80 samples per unit.
        var scale = (size - 2) * Samples / Math.Max(high.X - low.X, high.Y - low.Y);
        var center = (low + high) / 2;

        var width = size * Samples;
        var pixels = new Pixel[width * width];
        var depths = new float[width * width];
        Array.Fill(depths, float.MaxValue);
        var textures = faces.Select(face => face.TextureName).Distinct().ToDictionary(name => name, getTexture);
        // One partly transparent pixel moves all faces with that texture to the last pass.
        // Textures with only alpha 0 and 255 stay in the first, where depth testing suffices.
        var translucent = textures.Where(static pair => IsTranslucent(pair.Value)).Select(static pair => pair.Key).ToHashSet();
        // Translucent faces come last, the farthest first.
        foreach (var face in faces.OrderBy(face => translucent.Contains(face.TextureName)).ThenByDescending(face => Project((face.A.Position + face.C.Position) / 2).Z))
            DrawFace(face);
        return Downsample(pixels, width);

        // Spans the face from corners A, B and D alone, so it must be a parallelogram.
        void DrawFace(ModelFace face)
        {
            var texture = textures[face.TextureName];
            // A face pointing straight up gets 1, one pointing down 0.62.
            var shade = 0.81f + 0.19f * face.Normal.Y + 0.06f * face.Normal.Z + 0.11f * face.Normal.X;
            Vector3 a = ToImage(face.A), across = ToImage(face.D) - a, rise = ToImage(face.B) - a;
            // Signed, so either winding gives valid s and t below, and both sides of a face are
            // drawn. Near zero the face is seen edge-on and the division would fail.
            var area = across.X * rise.Y - across.Y * rise.X;
            if (MathF.Abs(area) < 0.01f)
                return;
            var corners = new[] { a, a + across, a + rise, a + across + rise };
            // Clamping matters when the framing faces cover less than the model, which then
            // extends past the image.
            int left = Math.Max(0, (int)corners.Min(corner => corner.X)), end = Math.Min(width - 1, (int)corners.Max(corner => corner.X) + 1);
            int top = Math.Max(0, (int)corners.Min(corner => corner.Y)), bottom = Math.Min(width - 1, (int)corners.Max(corner => corner.Y) + 1);
            for (var y = top; y <= bottom; y++)
                for (var x = left; x <= end; x++)
                {
                    float dx = x + 0.5f - a.X, dy = y + 0.5f - a.Y;
                    // Solves d = across * s + rise * t. With across (10, 0), rise (0, -20) and d
                    // (5, -10), the area is -200 and both s and t are 0.5.
                    float s = (dx * rise.Y - dy * rise.X) / area, t = (across.X * dy - across.Y * dx) / area;
                    if (s is < 0 or > 1 || t is < 0 or > 1)
                        continue;
                    var uv = face.A.Uv + (face.D.Uv - face.A.Uv) * s + (face.B.Uv - face.A.Uv) * t;
                    // Counts rows from the top: in a texture 16 high, v = 1 gives row 0, which is
                    // read as y = 15.
                    var row = Math.Clamp((int)((1 - uv.Y) * texture.Height), 0, texture.Height - 1);
                    var pixel = texture[Math.Clamp((int)(uv.X * texture.Width), 0, texture.Width - 1), texture.Height - 1 - row];
                    var index = y * width + x;
                    var depth = a.Z + across.Z * s + rise.Z * t;
                    // Fully transparent texels leave no depth, so whatever is behind a cutout's
                    // holes stays visible.
                    if (pixel.A == 0 || depth >= depths[index])
                        continue;
                    pixels[index] = Blend(new Pixel(ToByte(pixel.R * shade), ToByte(pixel.G * shade), ToByte(pixel.B * shade), pixel.A), pixels[index]);
                    // Translucent samples write no depth, so nearer ones can still blend over
                    // them.
                    if (pixel.A == 255)
                        depths[index] = depth;
                }
        }

        Vector3 ToImage(ModelVertex corner)
        {
            var point = (Project(corner.Position) - center) * scale;
            return new Vector3(width / 2f + point.X, width / 2f - point.Y, point.Z);
        }
    }

    (Vector3 Right, Vector3 Up, Vector3 Forward) GetAxes()
    {
        float turn = (180 - yaw) * MathF.PI / 180, tilt = pitch * MathF.PI / 180;
        // Points away from the viewer, so a larger Z is farther. With a pitch near 90 it aligns
        // with UnitY, and the cross product below has almost no length to normalize.
        var forward = new Vector3(MathF.Sin(turn) * MathF.Cos(tilt), -MathF.Sin(tilt), MathF.Cos(turn) * MathF.Cos(tilt));
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, forward));
        return (right, Vector3.Cross(forward, right), forward);
    }

    Texture2D Downsample(Pixel[] pixels, int width)
    {
        var image = new Texture2D(size, size);
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                float r = 0, g = 0, b = 0, a = 0;
                for (var j = 0; j < Samples; j++)
                    for (var i = 0; i < Samples; i++)
                    {
                        var pixel = pixels[(y * Samples + j) * width + x * Samples + i];
                        // Weighting by alpha keeps empty samples from darkening the edges. With 8
                        // of 16 samples opaque, the color is unchanged and alpha becomes 2040 /
                        // 16, cut to 127.
                        r += pixel.R * pixel.A;
                        g += pixel.G * pixel.A;
                        b += pixel.B * pixel.A;
                        a += pixel.A;
                    }
                if (a > 0)
                    image[x, size - 1 - y] = new Pixel((byte)(r / a), (byte)(g / a), (byte)(b / a), (byte)(a / (Samples * Samples)));
            }
        return image;
    }

    static bool IsTranslucent(Texture2D texture)
    {
        foreach (var pixel in texture.Pixels)
            if (pixel.A is > 0 and < 255)
                return true;
        return false;
    }

    static Pixel Blend(Pixel above, Pixel below)
    {
        if (above.A == 255 || below.A == 0)
            return above;
        // What is below only counts as far as the upper pixel lets it through. The early return
        // leaves below.A above 0, so the sum can't be zero.
        float top = above.A / 255f, rest = below.A / 255f * (1 - top), sum = top + rest;
        return new Pixel(ToByte((above.R * top + below.R * rest) / sum), ToByte((above.G * top + below.G * rest) / sum), ToByte((above.B * top + below.B * rest) / sum), ToByte(sum * 255));
    }

    /// <summary>
    /// Clamps because shading can exceed 1 on slanted faces.
    /// </summary>
    static byte ToByte(float value) => (byte)Math.Clamp(MathF.Round(value), 0, 255);
}
