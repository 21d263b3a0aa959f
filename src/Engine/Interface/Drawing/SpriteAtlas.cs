using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Copies small textures into the UI atlas and updates the copies when their pixels change.</summary>
static class SpriteAtlas
{
    const int MaxSpriteSize = 128;

    public sealed record Region(Texture2D Page, int X, int Y, Vector2 Offset, Vector2 Scale)
    {
        public int Version;
    }

    static readonly Dictionary<Texture2D, Region> regions = new(ReferenceEqualityComparer.Instance);
    static int generation;

    /// <summary>Returns the texture's atlas region, allocating it if needed; null for textures too large for the atlas.</summary>
    public static Region? GetRegion(Texture? texture)
    {
        if (texture is not Texture2D { Width: <= MaxSpriteSize, Height: <= MaxSpriteSize } source)
            return null;
        if (generation != AtlasPages.Generation)
            regions.Clear();
        generation = AtlasPages.Generation;
        if (regions.TryGetValue(source, out var cached))
            return cached;
        var (page, x, y) = AtlasPages.Allocate(source.Width + 2, source.Height + 2);
        var region = new Region(page, x + 1, y + 1, new Vector2(x + 1, y + 1) / AtlasPages.Size, new Vector2(source.Width, source.Height) / AtlasPages.Size);
        // The allocation may have discarded the atlas.
        if (generation != AtlasPages.Generation)
            regions.Clear();
        generation = AtlasPages.Generation;
        regions[source] = region;
        Copy(source, region);
        return region;
    }

    /// <summary>Recopies the textures that changed since the last frame.</summary>
    public static void Update()
    {
        if (generation != AtlasPages.Generation)
            return;
        foreach (var (source, region) in regions)
            if (source.Version != region.Version)
                Copy(source, region);
    }

    /// <summary>Copies the texture with its edge pixels extruded by one, so that filtering doesn't bleed in neighboring regions.</summary>
    static void Copy(Texture2D source, Region region)
    {
        region.Version = source.Version;
        var (width, height) = (source.Width, source.Height);
        var pixels = source.Pixels;
        Span<Pixel> padded = stackalloc Pixel[width + 2];
        for (var y = 0; y < height + 2; y++)
        {
            var row = pixels.Slice(Math.Clamp(y - 1, 0, height - 1) * width, width);
            row.CopyTo(padded[1..]);
            (padded[0], padded[^1]) = (row[0], row[^1]);
            region.Page.SetPixels(region.X - 1, region.Y - 1 + y, width + 2, 1, padded);
        }
    }
}
