using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Copies small textures into the UI atlas and updates the copies when their pixels change.</summary>
static class PictureAtlas
{
    const int LargestSide = 128;

    public sealed record Place(Texture2D Page, int X, int Y, Vector2 Offset, Vector2 Scale)
    {
        public int Version;
    }

    static readonly Dictionary<Texture2D, Place> places = new(ReferenceEqualityComparer.Instance);
    static int generation;

    /// <summary>Returns the texture's atlas region, allocating it if needed; null for textures too large for the atlas.</summary>
    public static Place? Find(Texture? texture)
    {
        if (texture is not Texture2D { Width: <= LargestSide, Height: <= LargestSide } picture)
            return null;
        if (generation != AtlasPages.Generation)
            places.Clear();
        generation = AtlasPages.Generation;
        if (places.TryGetValue(picture, out var known))
            return known;
        var (page, x, y) = AtlasPages.Take(picture.Width + 2, picture.Height + 2);
        var place = new Place(page, x + 1, y + 1, new Vector2(x + 1, y + 1) / AtlasPages.Size, new Vector2(picture.Width, picture.Height) / AtlasPages.Size);
        // The allocation may have discarded the atlas.
        if (generation != AtlasPages.Generation)
            places.Clear();
        generation = AtlasPages.Generation;
        places[picture] = place;
        Copy(picture, place);
        return place;
    }

    /// <summary>Recopies the textures that changed since the last frame.</summary>
    public static void Update()
    {
        if (generation != AtlasPages.Generation)
            return;
        foreach (var (picture, place) in places)
            if (picture.Version != place.Version)
                Copy(picture, place);
    }

    /// <summary>Copies the texture with its edge pixels extruded by one, so that filtering doesn't bleed in neighboring regions.</summary>
    static void Copy(Texture2D picture, Place place)
    {
        place.Version = picture.Version;
        var (width, height) = (picture.Width, picture.Height);
        var pixels = picture.Pixels;
        var framed = new Pixel[(width + 2) * (height + 2)];
        for (var y = 0; y < height + 2; y++)
        {
            var row = pixels.Slice(Math.Clamp(y - 1, 0, height - 1) * width, width);
            var target = framed.AsSpan(y * (width + 2), width + 2);
            row.CopyTo(target[1..]);
            (target[0], target[^1]) = (row[0], row[^1]);
        }
        place.Page.SetPixels(place.X - 1, place.Y - 1, width + 2, height + 2, framed);
    }
}
