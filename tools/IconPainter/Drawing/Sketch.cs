using SkiaSharp;

namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>
/// A small image under construction. Parts are laid on from back to front; each pixel remembers its material
/// and its tone, so that markings painted later keep the light of the surface below them.
/// </summary>
sealed class Sketch(int width = 32, int height = 32)
{
    readonly Ramp?[] ramps = new Ramp?[width * height];
    readonly Tone[] tones = new Tone[width * height];
    SKMatrix turn = SKMatrix.Identity;

    public int Width => width;
    public int Height => height;

    /// <summary>Lays on a lit part of one material, with a dark line around it unless the form says otherwise.</summary>
    public Sketch Part(SKPath path, Ramp ramp, Form form)
    {
        var relief = new Relief(Placed(path), form, width, height);
        var tones = ToneMap(relief);
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
        {
            if (relief.Covers(x, y))
                Set(x, y, ramp, tones[y * width + x]);
            else if (form.Outlined && TouchesPart(relief, x, y))
                Set(x, y, ramp, Tone.Line);
        }
        return this;
    }

    /// <summary>Lays on a part in one even tone, without a line around it.</summary>
    public Sketch Mark(SKPath path, Ramp ramp, Tone tone = Tone.Base)
    {
        Within(path, (x, y) => Set(x, y, ramp, tone));
        return this;
    }

    /// <summary>Gives what is already drawn another material and keeps its light; outlines stay.</summary>
    public Sketch Stain(SKPath path, Ramp ramp)
    {
        Within(path, (x, y) =>
        {
            int i = y * width + x;
            if (ramps[i] is not null && tones[i] != Tone.Line) ramps[i] = ramp;
        });
        return this;
    }

    /// <summary>Brightens (or darkens, below 0) what is already drawn by whole tones; outlines stay.</summary>
    public Sketch Glaze(SKPath path, int steps)
    {
        Within(path, (x, y) =>
        {
            int i = y * width + x;
            if (ramps[i] is null || tones[i] == Tone.Line) return;
            tones[i] = (Tone)Math.Clamp((int)tones[i] + steps, (int)Tone.Dark, (int)Tone.Shine);
        });
        return this;
    }

    /// <summary>Single pixels, given as x, y pairs.</summary>
    public Sketch Dots(Ramp ramp, Tone tone, params int[] points)
    {
        for (int i = 0; i + 1 < points.Length; i += 2) Set(points[i], points[i + 1], ramp, tone);
        return this;
    }

    /// <summary>Lays another sketch on this one, with its upper left corner at x, y.</summary>
    public Sketch Lay(Sketch other, int x, int y)
    {
        for (int row = 0; row < other.Height; row++)
        for (int column = 0; column < other.Width; column++)
            if (other.ramps[row * other.Width + column] is { } ramp) Set(x + column, y + row, ramp, other.tones[row * other.Width + column]);
        return this;
    }

    /// <summary>Takes away what is drawn inside the outline.</summary>
    public Sketch Cut(SKPath path)
    {
        Within(path, (x, y) => ramps[y * width + x] = null);
        return this;
    }

    /// <summary>Draws with everything turned clockwise around the image's centre.</summary>
    public Sketch Turned(float degrees, Action<Sketch> draw) =>
        Under(SKMatrix.CreateRotationDegrees(degrees, width / 2f, height / 2f), draw);

    /// <summary>Draws with everything moved and scaled around the image's centre.</summary>
    public Sketch Placed(float moveX, float moveY, float scale, Action<Sketch> draw) =>
        Under(SKMatrix.CreateScale(scale, scale, width / 2f, height / 2f)
            .PostConcat(SKMatrix.CreateTranslation(moveX, moveY)), draw);

    public SKBitmap ToBitmap()
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
        {
            int i = y * width + x;
            bitmap.SetPixel(x, y, ramps[i]?[tones[i]] ?? SKColors.Transparent);
        }
        return bitmap;
    }

    Sketch Under(SKMatrix change, Action<Sketch> draw)
    {
        var before = turn;
        turn = before.PreConcat(change);
        draw(this);
        turn = before;
        return this;
    }

    SKPath Placed(SKPath path)
    {
        if (turn.IsIdentity) return path;
        var copy = new SKPath(path);
        copy.Transform(turn);
        return copy;
    }

    void Within(SKPath path, Action<int, int> paint)
    {
        var relief = new Relief(Placed(path), Form.Flat, width, height);
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            if (relief.Covers(x, y)) paint(x, y);
    }

    void Set(int x, int y, Ramp ramp, Tone tone)
    {
        if (x < 0 || y < 0 || x >= width || y >= height) return;
        ramps[y * width + x] = ramp;
        tones[y * width + x] = tone;
    }

    // A lone pixel that differs from all of its neighbours reads as dirt, so it takes the tone around it.
    Tone[] ToneMap(Relief relief)
    {
        var tones = new Tone[width * height];
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
            if (relief.Covers(x, y)) tones[y * width + x] = ToneOf(relief.LightAt(x, y));
        var clean = (Tone[])tones.Clone();
        Span<Tone> around = stackalloc Tone[4];
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
        {
            if (!relief.Covers(x, y)) continue;
            int count = 0;
            if (relief.Covers(x - 1, y)) around[count++] = tones[y * width + x - 1];
            if (relief.Covers(x + 1, y)) around[count++] = tones[y * width + x + 1];
            if (relief.Covers(x, y - 1)) around[count++] = tones[(y - 1) * width + x];
            if (relief.Covers(x, y + 1)) around[count++] = tones[(y + 1) * width + x];
            if (count < 3 || around[..count].Contains(tones[y * width + x])) continue;
            around[..count].Sort();
            clean[y * width + x] = around[count / 2];
        }
        return clean;
    }

    static Tone ToneOf(float light) => light switch
    {
        < 0.12f => Tone.Dark,
        < 0.46f => Tone.Shade,
        < 0.80f => Tone.Base,
        < 1.02f => Tone.Light,
        _ => Tone.Shine,
    };

    static bool TouchesPart(Relief relief, int x, int y) =>
        relief.Covers(x - 1, y) || relief.Covers(x + 1, y) || relief.Covers(x, y - 1) || relief.Covers(x, y + 1);
}
