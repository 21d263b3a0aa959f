/*
 * Renders a grid to a bitmap by following rays from the camera. Take splits each pixel into
 * samples, and Trace walks each ray from front to back, adding the colour of each surface by the
 * share of light still left. Surface finds the exact point and texel within a cell, Lit adds sky,
 * sun and lamp light, and Faded blends distance into the Backdrop. The grid needs its light spread
 * before Take, and must stay unchanged while the rows run in parallel.
 */
using System.Numerics;
using SkiaSharp;
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Rendering;

/// <summary>Takes pictures of a grid of blocks, ray by ray.</summary>
sealed class Renderer(Grid grid, Weather weather)
{
    /// <summary>
    /// Per side of a pixel, so each pixel takes 9 rays.
    /// </summary>
    const int Samples = 3;
    const float Far = 420;
    static readonly Vector3 LampLight = new(1.5f, 0.92f, 0.42f);
    static readonly Vector3 DeepWater = Colors.Of("#2f7fb8");

    /// <summary>
    /// The height of a pixel at distance 1. Take sets it and the texture lookups on all threads
    /// read it, so one renderer can take just one picture at a time.
    /// </summary>
    float pixelAngle;

    /// <summary>Leaves the sky transparent, for pictures that lie over others.</summary>
    public bool SkyIsClear { get; init; }

    public SKBitmap Take(Camera camera, int width, int height)
    {
        // Dividing by 360 halves the angle while turning it into radians. An angle of 90 at height
        // 288 gives 2 / 288, about 0.0069.
        pixelAngle = 2 * MathF.Tan(camera.Angle * MathF.PI / 360) / height;
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var colors = new SKColor[width * height];
        // Each row writes its own part of colors, so no lock is needed; the bitmap gets the pixels
        // in one go afterwards.
        Parallel.For(0, height, y =>
        {
            for (int x = 0; x < width; x++)
            {
                Vector4 sum = default;
                for (int sample = 0; sample < Samples * Samples; sample++)
                {
                    float px = x + (sample % Samples + 0.5f) / Samples, py = y + (sample / Samples + 0.5f) / Samples;
                    // Both directions are divided by the height, which keeps pixels square: at 512
                    // by 288 the ray runs from about −1.78 to 1.78 sideways and from 1 at the top
                    // to −1 upwards.
                    var color = Trace(camera.Eye, camera.Ray((px * 2 - width) / height, 1 - py * 2 / height));
                    // Toning each sample before averaging stops a single glaring one from ruling
                    // the pixel. The weight by alpha is undone below by dividing by sum.W.
                    sum += new Vector4(Tone(new Vector3(color.X, color.Y, color.Z)), 1) * color.W;
                }
                float alpha = sum.W / (Samples * Samples);
                // The limit also keeps a fully clear pixel from dividing by zero.
                colors[y * width + x] = alpha < 0.02f ? SKColors.Transparent : Colors.ToColor(new Vector3(sum.X, sum.Y, sum.Z) / sum.W, alpha);
            }
        });
        bitmap.Pixels = colors;
        return bitmap;
    }

    // Strong light rolls off softly instead of burning out.
    static Vector3 Tone(Vector3 c) => Vector3.Min(c * (Vector3.One + c * 0.11f) / (Vector3.One + c * 0.34f) * 1.16f, Vector3.One);

    /// <summary>
    /// left is the share of light not yet taken up, and inside the liquid the ray has entered, or
    /// 0. The result holds the colour and its alpha.
    /// </summary>
    Vector4 Trace(Vector3 eye, Vector3 way)
    {
        Vector3 color = default;
        float left = 1;
        byte inside = 0;
        float entered = 0;
        foreach (var hit in new Walk(grid, eye, way, Far))
        {
            var look = grid.Palette[hit.Block];
            if (look.Form == Form.Liquid)
            {
                // One stretch of the same liquid shows its surface once, and a liquid around the
                // ray's start shows none.
                if (inside == hit.Block || hit.Face < 0) continue;
                (inside, entered) = (hit.Block, hit.Distance);
                var surface = Calm(Surface(look, hit, eye, way, out _), look);
                // 0 when looking straight down, near 1 when skimming the surface. At way.Y = −0.5
                // it is 0.125, so the mirrored sky makes up 0.125 of the shine and the surface
                // takes 0.6975 of the light left.
                float slant = hit.Face == 2 ? MathF.Pow(1 - MathF.Abs(way.Y), 3) : 0;
                var shine = Vector3.Lerp(Lit(surface, hit, eye + way * hit.Distance, way), Sky(way * new Vector3(1, -1, 1)), 0.05f + slant * 0.6f);
                float share = left * Math.Min(0.66f + slant * 0.3f, 1);
                color += Faded(shine, way, hit.Distance) * share;
                left -= share;
                continue;
            }
            var texel = Surface(look, hit, eye, way, out var at);
            // Holes in leaves and the gaps around boxes let the ray go on.
            if (texel.W < 0.5f) continue;
            if (inside != 0)
            {
                // Depth swallows the ground below the water.
                float seen = MathF.Exp(-(at.Distance - entered) * 0.3f);
                color += Faded(DeepWater * (weather.SkyLight + weather.SunLight * 0.5f), way, at.Distance) * left * (1 - seen);
                left *= seen;
                inside = 0;
            }
            // Half-clear texels of a clear cube take their alpha's share and let the rest pass on.
            bool glass = look.Clear && look.Form == Form.Cube && texel.W < 0.95f;
            float part = glass ? left * texel.W : left;
            color += Faded(Lit(texel, at, eye + way * at.Distance, way), way, at.Distance) * part;
            left -= part;
            if (left < 0.02f) return new Vector4(color, 1);
        }
        // With a clear sky the colour is divided by its coverage, as the weights have already
        // scaled it down.
        return SkyIsClear ? new Vector4(left < 1 ? color / (1 - left) : color, 1 - left) : new Vector4(color + Sky(way) * left, 1);
    }

    // Waves are softened, or a wide lake would show its tiles.
    static Vector4 Calm(Vector4 texel, Look look) => look.Glow > 0 ? texel : Vector4.Lerp(look.Top.At(0.5f, 0.5f, 64), texel, 0.45f) * new Vector4(0.6f, 0.72f, 0.86f, 1);

    Vector3 Faded(Vector3 color, Vector3 way, float distance)
    {
        if (SkyIsClear) return color;
        // About half the colour is left at the distance Haze, and 6 percent at twice that.
        float rest = MathF.Exp(-0.69f * MathF.Pow(distance / weather.Haze, 2));
        return Vector3.Lerp(Backdrop(way with { Y = Math.Max(way.Y, 0) * 0.3f }), color, rest);
    }

    /// <summary>The colour of whatever the ray meets in this cell; nothing (alpha 0) when it passes.</summary>
    Vector4 Surface(Look look, Hit hit, Vector3 eye, Vector3 way, out Hit at)
    {
        // Stays the cell's own hit unless a box or a crossed plane gives a more exact distance and
        // face.
        at = hit;
        var corner = new Vector3(hit.X, hit.Y, hit.Z);
        if (look.Form == Form.Cross) return CrossSurface(look, hit, eye - corner, way, ref at);
        // A cube or liquid in which the ray began has no entry face and counts as clear.
        if (look.Form != Form.Boxes) return hit.Face < 0 ? default : Texel(look, hit.Face, eye + way * hit.Distance - corner, hit.Distance, way);
        Vector4 found = default;
        float nearest = float.MaxValue;
        foreach (var (low, high) in look.Boxes)
        {
            if (!MeetsBox(eye - corner, way, low, high, out float distance, out int face) || distance >= nearest) continue;
            nearest = distance;
            at = hit with { Distance = distance, Face = face };
            found = Texel(look, face, eye + way * distance - corner, distance, way);
        }
        return found;
    }

    Vector4 Texel(Look look, int face, Vector3 point, float distance, Vector3 way)
    {
        var normal = Hit.NormalOf(face);
        // The width a sample covers, in 32nds of a cell, which grows with distance and slant. The
        // floor of 0.15 limits the growth at grazing angles, where the divisor would near zero.
        float footprint = 32 * pixelAngle / Samples * distance / Math.Max(MathF.Abs(Vector3.Dot(normal, way)), 0.15f) * 0.8f;
        return face switch
        {
            2 => look.Top.At(point.X, point.Z, footprint),
            3 => look.Bottom.At(point.X, point.Z, footprint),
            0 or 1 => look.Side.At(face == 0 ? 1 - point.Z : point.Z, point.Y, footprint),
            _ => look.Side.At(point.X, point.Y, footprint),
        };
    }

    Vector4 CrossSurface(Look look, Hit hit, Vector3 eye, Vector3 way, ref Hit at)
    {
        Vector4 found = default;
        float nearest = float.MaxValue;
        for (int side = 0; side < 2; side++)
        {
            // Planes x = z and x = 1 − z.
            float sign = side == 0 ? 1 : -1, slope = way.X - sign * way.Z;
            if (MathF.Abs(slope) < 1e-5f) continue;
            // Putting eye + way * t into x = z gives t = (eye.Z − eye.X) / (way.X − way.Z); the
            // other plane gives t = (1 − eye.X − eye.Z) / (way.X + way.Z).
            float distance = ((side == 0 ? 0 : 1) - eye.X + sign * eye.Z) / slope;
            var point = eye + way * distance;
            if (distance <= 0 || distance >= nearest || point.X is < 0 or > 1 || point.Y is < 0 or > 1 || point.Z is < 0 or > 1) continue;
            var texel = look.Side.At(point.X, point.Y, 32 * pixelAngle / Samples * distance);
            // A clear spot leaves nearest as it was, so the other plane can show through.
            if (texel.W < 0.5f) continue;
            nearest = distance;
            found = texel;
            at = hit with { Distance = distance, Face = 2 };
        }
        return found;
    }

    /// <summary>
    /// Clips the ray against the box axis by axis: it is inside from the latest entry to the
    /// earliest exit. A ray that starts within the box does not meet it.
    /// </summary>
    static bool MeetsBox(Vector3 eye, Vector3 way, Vector3 low, Vector3 high, out float distance, out int face)
    {
        distance = float.MinValue;
        face = -1;
        float leave = float.MaxValue;
        for (int axis = 0; axis < 3; axis++)
        {
            float near = (low[axis] - eye[axis]) / way[axis], away = (high[axis] - eye[axis]) / way[axis];
            // A ray going up an axis enters by the low side, such as face 1 (−x). The swap below
            // handles the other way.
            int entered = axis * 2 + 1;
            if (near > away) (near, away, entered) = (away, near, axis * 2);
            if (near > distance) (distance, face) = (near, entered);
            leave = Math.Min(leave, away);
        }
        return distance < leave && distance > 0;
    }

    Vector3 Lit(Vector4 texel, Hit hit, Vector3 point, Vector3 way)
    {
        var albedo = new Vector3(texel.X, texel.Y, texel.Z);
        var look = grid.Palette[hit.Block];
        // Glowing blocks ignore shade and may exceed 1, which Tone brings back into range.
        if (look.Glow > 0) return albedo * 1.9f;
        var normal = Hit.NormalOf(hit.Face);
        bool plant = look.Form == Form.Cross;
        var (sky, glow) = plant ? grid.LightAt(hit.X, hit.Y, hit.Z) : SoftLight(hit, point, normal, look.Form == Form.Boxes);
        float facing = plant ? 0.75f : Math.Max(Vector3.Dot(normal, weather.ToSun), 0);
        // The costly ray to the sun is sent only if the face turns towards it and sky light
        // arrives. The small step off the surface keeps a face from shading itself.
        float sun = facing > 0 && sky > 0 && Reaches(point + normal * 0.02f) ? facing : 0;
        // Fixed shades by direction keep the edges of a block visible even without sun.
        float side = plant ? 1 : normal.Y > 0.5f ? 1.06f : normal.Y < -0.5f ? 0.6f : normal.X != 0 ? 0.86f : 0.76f;
        return albedo * (weather.SkyLight * (sky * sky * side + 0.03f) + weather.SunLight * sun + LampLight * MathF.Pow(glow, 1.8f) * side);
    }

    // Between the centres of the four cells in front of the face; solid cells are dark, which shades inner edges.
    (float Sky, float Glow) SoftLight(Hit hit, Vector3 point, Vector3 normal, bool inCell)
    {
        var at = inCell ? new Vector3(hit.X, hit.Y, hit.Z) + new Vector3(0.5f) : point + normal * 0.5f;
        if (inCell) return grid.LightAt(hit.X, hit.Y, hit.Z);
        // The two axes along the face: for the top face the axis is 1, so a is z and b is x.
        int axis = hit.Face / 2, a = (axis + 1) % 3, b = (axis + 2) % 3;
        Span<int> cell = [(int)MathF.Floor(at.X), (int)MathF.Floor(at.Y), (int)MathF.Floor(at.Z)];
        // Cell centres lie at .5, so 3.75 becomes 3.25: cell 3 gets the weight 0.75 and cell 4
        // gets 0.25. The four shares add up to 1.
        float u = at[a] - 0.5f, v = at[b] - 0.5f;
        int u0 = (int)MathF.Floor(u), v0 = (int)MathF.Floor(v);
        float sky = 0, glow = 0;
        for (int k = 0; k < 4; k++)
        {
            cell[a] = u0 + (k & 1);
            cell[b] = v0 + (k >> 1);
            float share = ((k & 1) == 1 ? u - u0 : 1 - u + u0) * ((k >> 1) == 1 ? v - v0 : 1 - v + v0);
            var light = grid.LightAt(cell[0], cell[1], cell[2]);
            sky += light.Sky * share;
            glow += light.Glow * share;
        }
        return (sky, glow);
    }

    bool Reaches(Vector3 point)
    {
        foreach (var hit in new Walk(grid, point, weather.ToSun, 160))
        {
            var look = grid.Palette[hit.Block];
            // Liquids cast no shadow, nor does the cell the ray starts in.
            if (look.Form == Form.Liquid || hit.Face < 0) continue;
            // Uses the same limit of 0.5 as Trace, so sunlight falls through the holes that the
            // camera sees through.
            if (look.Form != Form.Cube ? Surface(look, hit, point, weather.ToSun, out _).W >= 0.5f : Texel(look, hit.Face, point + weather.ToSun * hit.Distance - new Vector3(hit.X, hit.Y, hit.Z), hit.Distance, weather.ToSun).W >= 0.5f) return false;
        }
        return true;
    }

    Vector3 Backdrop(Vector3 way)
    {
        way = Vector3.Normalize(way);
        float up = Math.Clamp(way.Y, 0, 1);
        // Changes fastest near the horizon: at up = 0.5 the colour is already 84 percent zenith.
        var color = Vector3.Lerp(weather.Horizon, weather.Zenith, 1 - MathF.Pow(1 - up, 2.6f));
        if (!weather.ShowSun) return color;
        float near = Math.Max(Vector3.Dot(way, weather.ToSun), 0);
        // The power 24 gives a wide, faint halo and 200 a narrow one.
        return color + weather.SunColor * (MathF.Pow(near, 24) * 0.07f + MathF.Pow(near, 200) * 0.1f);
    }

    Vector3 Sky(Vector3 way)
    {
        var color = Backdrop(way);
        var sun = weather.ToSun;
        if (weather.Stars && way.Y > 0.05f) color += new Vector3(0.8f, 0.85f, 1) * Star(way);
        // Without the test for the sun's side, the square would appear again at the opposite point
        // of the sky.
        if (weather.ShowSun && Vector3.Dot(way, sun) > 0)
        {
            // The sun is a square, like everything else in this world.
            var side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, sun));
            var up = Vector3.Cross(sun, side);
            float x = Vector3.Dot(way, side), y = Vector3.Dot(way, up);
            if (Math.Max(MathF.Abs(x), MathF.Abs(y)) < 0.055f) return weather.SunColor;
        }
        // Clouds stop just above the horizon, as CloudAt divides by way.Y.
        return way.Y < 0.03f ? color : Vector3.Lerp(color, weather.CloudColor, CloudAt(way));
    }

    float CloudAt(Vector3 way)
    {
        const float level = 90, cell = 14;
        // Where the ray meets a flat layer 90 above the eye: way.Y = 0.03 gives 3000, where the
        // fading below leaves about 0.1.
        float distance = level / way.Y;
        float x = way.X * distance / cell, z = way.Z * distance / cell;
        // Rounding down before the noise gives a whole cell one value, so clouds have square
        // edges.
        float cover = Noise.Smooth(MathF.Floor(x) * 0.21f, MathF.Floor(z) * 0.33f, 77) * 0.65f + Noise.Smooth(MathF.Floor(x) * 0.6f, MathF.Floor(z) * 0.6f, 78) * 0.35f;
        return cover > 1 - weather.Clouds * 0.85f ? 0.85f * MathF.Exp(-distance / 1400) : 0;
    }

    static float Star(Vector3 way)
    {
        float x = MathF.Atan2(way.X, way.Z) * 110, y = MathF.Asin(way.Y) * 110;
        float chance = Noise.Cell((int)MathF.Floor(x), (int)MathF.Floor(y), 5);
        // Few cells pass the limit, and their brightness runs from 0.18 to 0.9 as chance nears 1.
        return chance > 0.988f ? (chance - 0.985f) * 60 : 0;
    }
}
