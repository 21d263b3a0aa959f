namespace Tamberlyn.Painter;

/// <summary>A small image that wraps round at its edges, so that whatever is drawn on it tiles.</summary>
public sealed class Bitmap(int width, int height)
{
    public const int FaceSize = 32;

    readonly Rgba[] pixels = new Rgba[width * height];

    public Bitmap() : this(FaceSize, FaceSize) { }

    public int Width => width;

    public int Height => height;

    public Rgba this[int x, int y]
    {
        get => pixels[Wrap(y, height) * width + Wrap(x, width)];
        set => pixels[Wrap(y, height) * width + Wrap(x, width)] = value;
    }

    public static Bitmap From(Func<int, int, Rgba> paint, int width = FaceSize, int height = FaceSize)
    {
        var image = new Bitmap(width, height);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                image[x, y] = paint(x, y);
        return image;
    }

    public Bitmap Copy() => From((x, y) => this[x, y], width, height);

    public Bitmap Map(Func<Rgba, Rgba> change) => From((x, y) => change(this[x, y]), width, height);

    public Bitmap Fill(Rgba color)
    {
        Array.Fill(pixels, color);
        return this;
    }

    public Bitmap Rect(int x, int y, int w, int h, Rgba color)
    {
        for (var j = 0; j < h; j++)
            for (var i = 0; i < w; i++)
                this[x + i, y + j] = color;
        return this;
    }

    /// <summary>A rectangle's one-pixel edge: the light falls on its upper and left sides.</summary>
    public Bitmap Bevel(int x, int y, int w, int h, Rgba light, Rgba dark)
    {
        Rect(x, y + h - 1, w, 1, dark);
        Rect(x + w - 1, y, 1, h, dark);
        Rect(x, y, w - 1, 1, light);
        Rect(x, y, 1, h - 1, light);
        return this;
    }

    public Bitmap Line(int x0, int y0, int x1, int y1, Rgba color)
    {
        var steps = Math.Max(Math.Abs(x1 - x0), Math.Abs(y1 - y0));
        for (var i = 0; i <= steps; i++)
        {
            var t = steps == 0 ? 0 : i / (float)steps;
            this[(int)MathF.Round(x0 + (x1 - x0) * t), (int)MathF.Round(y0 + (y1 - y0) * t)] = color;
        }

        return this;
    }

    /// <summary>An ellipse, shaded like a ball lit from the upper left.</summary>
    public Bitmap Ball(float cx, float cy, float rx, float ry, Ramp ramp, int darkest = 1, int lightest = 5)
    {
        for (var y = (int)(cy - ry) - 1; y <= cy + ry + 1; y++)
            for (var x = (int)(cx - rx) - 1; x <= cx + rx + 1; x++)
            {
                float dx = (x - cx) / rx, dy = (y - cy) / ry, distance = dx * dx + dy * dy;
                if (distance > 1) continue;
                var light = 0.5f - (dx + dy * 1.2f) * 0.42f - distance * 0.18f;
                this[x, y] = ramp[darkest + (int)MathF.Round(Math.Clamp(light, 0, 1) * (lightest - darkest))];
            }

        return this;
    }

    /// <summary>
    /// Lays a little drawing made of letters on the image: digits are shades of the first ramp,
    /// a to f shades of the second, u to z shades of the third; anything else leaves the image as it is.
    /// </summary>
    public Bitmap Stamp(string art, int left, int top, Ramp digits, Ramp? letters = null, Ramp? late = null, bool mirror = false)
    {
        var rows = art.Split('\n');
        var widest = rows.Max(row => row.TrimEnd('\r').Length);
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
            {
                var color = rows[y][x] switch
                {
                    >= '0' and <= '9' and var digit => digits[digit - '0'],
                    >= 'a' and <= 'f' and var letter => (letters ?? digits)[letter - 'a'],
                    >= 'u' and <= 'z' and var letter => (late ?? letters ?? digits)[letter - 'u'],
                    _ => Rgba.Clear,
                };
                if (color.A > 0) this[left + (mirror ? widest - 1 - x : x), top + y] = color;
            }

        return this;
    }

    public Bitmap Draw(Bitmap other, int left = 0, int top = 0)
    {
        for (var y = 0; y < other.Height; y++)
            for (var x = 0; x < other.Width; x++)
                this[left + x, top + y] = other[x, y].Over(this[left + x, top + y]);
        return this;
    }

    public Bitmap Enlarged(int factor) => From((x, y) => this[x / factor, y / factor], width * factor, height * factor);

    static int Wrap(int value, int size) => (value % size + size) % size;
}
