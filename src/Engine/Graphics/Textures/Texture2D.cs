using System.Collections.Concurrent;

namespace Tamberlyn.Engine;

/// <summary>A picture in memory. Rows count from the bottom; changes show in the next frame that draws with it.</summary>
public sealed class Texture2D : Texture
{
    static readonly ConcurrentDictionary<string, Texture2D> missing = new();
    readonly Pixel[] pixels;
    int firstChanged;
    int afterChanged;

    public Texture2D(int width, int height, bool hasMipmaps = false)
    {
        CheckSize(width, height);
        Width = width;
        Height = height;
        HasMipmaps = hasMipmaps;
        pixels = new Pixel[width * height];
    }

    /// <summary>The picture under an asset path; where there is none a visible placeholder, said once in the log.</summary>
    public static Texture2D Find(string path) => Assets.Load<Texture2D>(path) ?? missing.GetOrAdd(path, MakePlaceholder);

    /// <summary>All pixels, row by row from the bottom.</summary>
    public ReadOnlySpan<Pixel> Pixels => pixels;

    public Pixel this[int x, int y]
    {
        get => pixels[Index(x, y)];
        set
        {
            pixels[Index(x, y)] = value;
            MarkChanged(y, 1);
        }
    }

    /// <summary>A copy of a region; x and y name its lower left corner.</summary>
    public Pixel[] GetPixels(int x, int y, int width, int height)
    {
        CheckRegion(x, y, width, height);
        var region = new Pixel[width * height];
        for (var row = 0; row < height; row++)
            pixels.AsSpan((y + row) * Width + x, width).CopyTo(region.AsSpan(row * width));
        return region;
    }

    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<Pixel> region)
    {
        CheckRegion(x, y, width, height);
        if (region.Length != width * height)
            throw new ArgumentException($"{region.Length} pixels don't fill {width} x {height}", nameof(region));
        for (var row = 0; row < height; row++)
            region.Slice(row * width, width).CopyTo(pixels.AsSpan((y + row) * Width + x));
        MarkChanged(y, height);
    }

    public void SetPixels(ReadOnlySpan<Pixel> all) => SetPixels(0, 0, Width, Height, all);

    public void Fill(Pixel pixel)
    {
        pixels.AsSpan().Fill(pixel);
        MarkChanged(0, Height);
    }

    /// <summary>A copy in another size: averaged when it gets smaller, with sharp pixels when it grows.</summary>
    public Texture2D Scaled(int width, int height) => Png.Scale(this, width, height);

    /// <summary>Reads a PNG (or JPEG) file. Small pictures get mipmaps unless it is said otherwise.</summary>
    public static Texture2D LoadPng(string file, bool? hasMipmaps = null) => Png.Read(File.ReadAllBytes(file), file, hasMipmaps);

    /// <summary>Pictures from outside can claim any size; the largest allowed one is checked before they are unpacked.</summary>
    public static Texture2D FromPng(ReadOnlySpan<byte> bytes, bool hasMipmaps = false, int largest = int.MaxValue) => Png.Read(bytes, "picture", hasMipmaps, largest);

    public byte[] ToPng() => Png.Write(this);

    /// <summary>Counts up with every change of a pixel.</summary>
    internal int Version { get; private set; } = 1;

    /// <summary>The rows that changed since this was asked last.</summary>
    internal (int First, int Count) TakeChangedRows()
    {
        var rows = (firstChanged, Math.Max(afterChanged - firstChanged, 0));
        (firstChanged, afterChanged) = (Height, 0);
        return rows;
    }

    static Texture2D MakePlaceholder(string path)
    {
        Log.Error($"There is no picture '{path}' in {Assets.Root}; a placeholder shows in its place");
        var placeholder = new Texture2D(32, 32) { Name = path };
        for (var y = 0; y < placeholder.Height; y++)
            for (var x = 0; x < placeholder.Width; x++)
                placeholder[x, y] = (x / 8 + y / 8) % 2 == 0 ? new Pixel(255, 0, 255) : new Pixel(25, 0, 25);
        return placeholder;
    }

    void MarkChanged(int row, int count)
    {
        firstChanged = Math.Min(firstChanged, row);
        afterChanged = Math.Max(afterChanged, row + count);
        Version++;
    }

    int Index(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height
        ? y * Width + x
        : throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) is outside of '{Name}' ({Width} x {Height})");

    void CheckRegion(int x, int y, int width, int height)
    {
        if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) with {width} x {height} is outside of '{Name}' ({Width} x {Height})");
    }
}
