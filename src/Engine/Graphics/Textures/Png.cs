/*
 * Converts between encoded images and Texture2D by way of SkiaSharp bitmaps, and holds no state.
 * Texture2D's loading, saving and scaling methods call in here. Read, Write and Scale share the
 * pixel layout from CreateImageInfo, which lets bitmap bytes be reinterpreted as Pixel, and pass
 * through FlipRows whenever pixels cross between bitmap and texture.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tamberlyn.Engine;

/// <summary>Decodes, encodes and resizes images.</summary>
static class Png
{
    /// <summary>Images up to this size are assumed to be world textures and get mipmaps by default.</summary>
    const int MaxAutoMipmapPixels = 256 * 256;

    public static Texture2D Read(ReadOnlySpan<byte> bytes, string source, bool? hasMipmaps, int maxSize = int.MaxValue)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException($"{source} is not an image");
        var info = CreateImageInfo(codec.Info.Width, codec.Info.Height);
        // The codec has read only the header so far, so an oversized image is rejected before
        // memory for its pixels is allocated.
        if (Math.Max(info.Width, info.Height) > maxSize)
            throw new InvalidDataException($"{source} has {info.Width} x {info.Height} pixels, more than {maxSize} x {maxSize}");
        using var bitmap = SKBitmap.Decode(codec, info) ?? throw new InvalidDataException($"{source} is damaged");
        // An explicit hasMipmaps wins. Otherwise the area decides: 1024 x 64 is 65536 pixels and
        // gets mipmaps, 512 x 256 doesn't.
        var texture = new Texture2D(info.Width, info.Height, hasMipmaps ?? info.Width * info.Height <= MaxAutoMipmapPixels) { Name = Path.GetFileNameWithoutExtension(source) };
        texture.SetPixels(FlipRows(MemoryMarshal.Cast<byte, Pixel>(bitmap.GetPixelSpan()), info.Width, info.Height));
        return texture;
    }

    public static byte[] Write(Texture2D texture)
    {
        using var bitmap = ToBitmap(texture);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public static Texture2D Scale(Texture2D texture, int width, int height)
    {
        using var bitmap = ToBitmap(texture);
        var sampling = width < texture.Width ? new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear) : new SKSamplingOptions(SKFilterMode.Nearest);
        using var scaled = bitmap.Resize(CreateImageInfo(width, height), sampling)
            ?? throw new ArgumentException($"'{texture.Name}' can't be scaled to {width} x {height}");
        // IsSparse isn't carried over, as SetPixels writes every row of the result.
        var result = new Texture2D(width, height, texture.HasMipmaps) { Name = texture.Name, UsesPointFilter = texture.UsesPointFilter, Wrap = texture.Wrap };
        result.SetPixels(FlipRows(MemoryMarshal.Cast<byte, Pixel>(scaled.GetPixelSpan()), width, height));
        return result;
    }

    /// <summary>
    /// The caller owns the bitmap and must dispose it.
    /// </summary>
    static SKBitmap ToBitmap(Texture2D texture)
    {
        var bitmap = new SKBitmap(CreateImageInfo(texture.Width, texture.Height));
        FlipRows(texture.Pixels, texture.Width, texture.Height).CopyTo(MemoryMarshal.Cast<byte, Pixel>(bitmap.GetPixelSpan()));
        return bitmap;
    }

    /// <summary>
    /// Unpremultiplied alpha keeps the colors of translucent pixels as they are; premultiplying
    /// would halve a red of 200 at half opacity.
    /// </summary>
    static SKImageInfo CreateImageInfo(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    /// <summary>Files begin with the top row, textures with the bottom one.</summary>
    static Pixel[] FlipRows(ReadOnlySpan<Pixel> rows, int width, int height)
    {
        // Row y lands in row height - 1 - y, so with 4 rows 0 goes to 3. Flipping is its own
        // inverse and serves both directions.
        var flipped = new Pixel[width * height];
        for (var y = 0; y < height; y++)
            rows.Slice(y * width, width).CopyTo(flipped.AsSpan((height - 1 - y) * width));
        return flipped;
    }
}
