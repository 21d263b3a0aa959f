using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>One pixel of a figure's texture.</summary>
/// <param name="X">Column from the left of its side.</param>
/// <param name="Y">Row from the top of its side.</param>
/// <param name="Position">Where it lies on the figure at rest, in pixels and without the root bone's scale; y is the height above the ground.</param>
readonly record struct Texel(string Box, BoxSide Side, int X, int Y, int Width, int Height, Vector3 Position)
{
    public bool IsUpright => Side < BoxSide.Top;

    /// <summary>0 at the top of its box, 1 at the bottom.</summary>
    public float Depth => Side switch { BoxSide.Top => 0, BoxSide.Bottom => 1, _ => (Y + 0.5f) / Height };
}

/// <summary>
/// Paints a figure's texture by box name and 3D position, so that patterns continue across edges and survive a change of the layout.
/// Later calls paint over earlier ones. Boxes are given as names separated by spaces, or "*" for all; "horn" also means "horn2", "horn3" and so on.
/// </summary>
sealed class FigureCanvas
{
    readonly FigureModel model;
    readonly Bitmap image;
    readonly List<(int X, int Y, Texel Texel)> texels = [];

    public FigureCanvas(FigureModel model)
    {
        this.model = model;
        image = new Bitmap(model.TextureSize.X, model.TextureSize.Y);
        foreach (var box in model.Boxes.Where(box => box.Original is null))
            foreach (var side in Enum.GetValues<BoxSide>())
                AddTexels(box, side);
    }

    /// <summary>Sets the colour of each texel; null keeps it.</summary>
    public FigureCanvas Paint(string boxes, Func<Texel, Rgba?> getColor)
    {
        var names = boxes.Split(' ');
        if (boxes != "*" && Array.Find(names, name => !model.Boxes.Any(box => IsNamed(box.Name, name))) is { } unknown)
            throw new ArgumentException($"The figure '{model.Name}' has no box '{unknown}'.");
        foreach (var (x, y, texel) in texels)
            if ((boxes == "*" || names.Any(name => IsNamed(texel.Box, name))) && getColor(texel) is { } color)
                image[x, y] = color;
        return this;
    }

    /// <summary>Changes the colour of every opaque texel.</summary>
    public FigureCanvas Repaint(Func<Texel, Rgba, Rgba> getColor)
    {
        foreach (var (x, y, texel) in texels)
            if (image[x, y].A > 0)
                image[x, y] = getColor(texel, image[x, y]);
        return this;
    }

    /// <summary>Covers boxes with a shaded coat: lighter on top, darker towards the underside, with streaks of fur as strong as <paramref name="grain"/>.</summary>
    public FigureCanvas Coat(string boxes, string color, Func<Texel, bool>? where = null, float grain = 0.5f)
    {
        var ramp = Ramp.Around(color, 0.8f);
        return Paint(boxes, texel =>
        {
            if (where?.Invoke(texel) == false)
                return null;
            var light = texel.Side switch { BoxSide.Top => 3.6f, BoxSide.Bottom => 2, _ => 3.5f - 1.3f * MathF.Pow((texel.Y + 0.5f) / texel.Height, 2) };
            var streaks = Noise(texel.Position * (texel.IsUpright ? new Vector3(0.8f, 0.35f, 0.8f) : new Vector3(0.8f, 0.8f, 0.35f))) - 0.5f;
            // Half steps of the ramp keep the banded look of pixel art.
            var shade = MathF.Round((light + streaks * 2 * grain) * 2) / 2;
            return ramp[(int)shade].Towards(ramp[(int)shade + 1], shade % 1);
        });
    }

    /// <summary>
    /// Draws pixel art on a side, its upper left corner at (x, y), and its mirror image: on the other half of the side, or for the right side on the left one.
    /// Each letter is looked up in the palette; other characters are transparent.
    /// </summary>
    public FigureCanvas Stamp(string boxes, BoxSide side, int x, int y, string[] rows, params (char Letter, string Color)[] palette)
    {
        var colors = palette.ToDictionary(entry => entry.Letter, entry => Rgba.Hex(entry.Color));
        Rgba? Sample(int column, int row) =>
            row >= y && row - y < rows.Length && column >= x && column - x < rows[row - y].Length && colors.TryGetValue(rows[row - y][column - x], out var color) ? color : null;
        var mirroredSide = side switch { BoxSide.Right => BoxSide.Left, BoxSide.Left => BoxSide.Right, _ => side };
        return Paint(boxes, texel => texel.Side == mirroredSide ? Sample(texel.Width - 1 - texel.X, texel.Y) : null)
            .Paint(boxes, texel => texel.Side == side ? Sample(texel.X, texel.Y) : null);
    }

    /// <summary>The texture. Unused pixels repeat the nearest painted one, so that mipmaps have no seams.</summary>
    public Bitmap ToBitmap()
    {
        var result = image.Copy();
        var filled = texels.Select(texel => (texel.X, texel.Y)).ToHashSet();
        var open = new Queue<(int X, int Y)>(texels.Select(texel => (texel.X, texel.Y)));
        while (open.TryDequeue(out var from))
            foreach (var (x, y) in new[] { (from.X - 1, from.Y), (from.X + 1, from.Y), (from.X, from.Y - 1), (from.X, from.Y + 1) })
                if (x >= 0 && y >= 0 && x < result.Width && y < result.Height && filled.Add((x, y)))
                {
                    result[x, y] = result[from.X, from.Y];
                    open.Enqueue((x, y));
                }
        return result;
    }

    /// <summary>True inside a sphere whose surface is made irregular by noise, for patches and spots.</summary>
    public static bool IsInPatch(Texel texel, float x, float y, float z, float radius) =>
        Vector3.Distance(texel.Position, new Vector3(x, y, z)) < radius * (0.7f + 0.6f * Noise(texel.Position / 4));

    /// <summary>Smooth value noise from 0 to 1, with features about one unit wide.</summary>
    public static float Noise(Vector3 position)
    {
        var cell = Vector3.Round(position, MidpointRounding.ToNegativeInfinity);
        var t = position - cell;
        t *= t * (new Vector3(3) - 2 * t);
        float Row(int y, int z) => float.Lerp(Hash((int)cell.X, (int)cell.Y + y, (int)cell.Z + z), Hash((int)cell.X + 1, (int)cell.Y + y, (int)cell.Z + z), t.X);
        return float.Lerp(float.Lerp(Row(0, 0), Row(1, 0), t.Y), float.Lerp(Row(0, 1), Row(1, 1), t.Y), t.Z);
    }

    static bool IsNamed(string box, string name) => box == name || box.AsSpan().TrimEnd("0123456789").SequenceEqual(name);

    public static float Hash(int x, int y, int z)
    {
        var hash = (uint)(x * 374761393 + y * 668265263 + z * 1442695041);
        hash = (hash ^ hash >> 13) * 1274126177;
        return ((hash ^ hash >> 16) & 0xFFFF) / 65535f;
    }

    void AddTexels(FigureBox box, BoxSide side)
    {
        var toFigure = model.GetRestMatrix(box.Bone) * Matrix4x4.CreateScale(FigureModel.PixelsPerBlock / model.GetRestMatrix(0).M11);
        var (left, top, width, height) = box.GetTextureRect(side);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var position = box.GetPosition(side, new Vector2((x + 0.5f) / width, (y + 0.5f) / height)) / FigureModel.PixelsPerBlock;
                texels.Add((left + x, top + y, new Texel(box.Name, side, x, y, width, height, Vector3.Transform(position, toFigure))));
            }
    }
}
