using System.Collections.Concurrent;

namespace Tamberlyn.Engine;

/// <summary>A texture with CPU-side pixels. Row 0 is the bottom. Changes are uploaded the next time it is drawn.</summary>
public sealed class Texture2D : Texture
{
    /// <summary>The maximum width and height of an image file. Content packs come from others, and a small file can declare gigabytes of pixels.</summary>
    internal const int MaxFileSize = 4096;

    static readonly ConcurrentDictionary<string, Texture2D> missing = new();
    readonly Pixel[] pixels;
    int dirtyRowStart;
    int dirtyRowEnd;
    int writtenRowStart;
    int writtenRowEnd;

    public Texture2D(int width, int height, bool hasMipmaps = false)
    {
        CheckSize(width, height);
        Width = width;
        Height = height;
        HasMipmaps = hasMipmaps;
        pixels = new Pixel[width * height];
        dirtyRowStart = writtenRowStart = height;
    }

    /// <summary>
    /// For large textures that are mostly empty: rows that were never written take no time to upload, and must not be sampled. Not for textures with mipmaps.
    /// </summary>
    public bool IsSparse { get; init; }

    /// <summary>Loads a texture by asset path. If it is missing, logs one error and returns a placeholder.</summary>
    public static Texture2D Find(string path) => Assets.Load<Texture2D>(path) ?? missing.GetOrAdd(path, CreatePlaceholder);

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

    /// <summary>Copies a region whose lower left corner is (x, y).</summary>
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

    public void Fill(Pixel pixel) => FillRows(0, Height, pixel);

    public void FillRows(int first, int count, Pixel pixel)
    {
        pixels.AsSpan(first * Width, count * Width).Fill(pixel);
        MarkChanged(first, count);
    }

    /// <summary>Returns a resized copy: filtered when shrinking, nearest-neighbor when enlarging.</summary>
    public Texture2D Scaled(int width, int height) => Png.Scale(this, width, height);

    /// <summary>Loads a PNG or JPEG file of up to <see cref="MaxFileSize"/>. Small images get mipmaps by default.</summary>
    public static Texture2D LoadPng(string file, bool? hasMipmaps = null) => Png.Read(File.ReadAllBytes(file), file, hasMipmaps, MaxFileSize);

    /// <summary>Decodes an image. Pass a maximum width and height for untrusted data; it is checked before decoding.</summary>
    public static Texture2D FromPng(ReadOnlySpan<byte> bytes, bool hasMipmaps = false, int maxSize = int.MaxValue) => Png.Read(bytes, "image", hasMipmaps, maxSize);

    public byte[] ToPng() => Png.Write(this);

    /// <summary>Incremented on every pixel change.</summary>
    internal int Version { get; private set; } = 1;

    /// <summary>Returns the rows changed since the last call and resets the range.</summary>
    internal (int First, int Count) TakeDirtyRows()
    {
        var rows = (dirtyRowStart, Math.Max(dirtyRowEnd - dirtyRowStart, 0));
        (dirtyRowStart, dirtyRowEnd) = (Height, 0);
        return rows;
    }

    /// <summary>The range of all rows that have been written since the texture was created.</summary>
    internal (int First, int Count) WrittenRows => (writtenRowStart, Math.Max(writtenRowEnd - writtenRowStart, 0));

    static Texture2D CreatePlaceholder(string path)
    {
        Log.Error($"There is no texture '{path}' in {Assets.Root}; using a placeholder");
        var placeholder = new Texture2D(32, 32) { Name = path };
        for (var y = 0; y < placeholder.Height; y++)
            for (var x = 0; x < placeholder.Width; x++)
                placeholder[x, y] = (x / 8 + y / 8) % 2 == 0 ? new Pixel(255, 0, 255) : new Pixel(25, 0, 25);
        return placeholder;
    }

    void MarkChanged(int row, int count)
    {
        dirtyRowStart = Math.Min(dirtyRowStart, row);
        dirtyRowEnd = Math.Max(dirtyRowEnd, row + count);
        writtenRowStart = Math.Min(writtenRowStart, row);
        writtenRowEnd = Math.Max(writtenRowEnd, row + count);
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
