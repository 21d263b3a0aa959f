using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Copies of small textures on the shared pages, kept up to date when their pixels change.</summary>
static class PictureAtlas
{
    const int LargestSide = 128;

    public sealed record Place(Texture2D Page, int X, int Y, Vector2 Offset, Vector2 Scale)
    {
        public int Version;
    }

    static readonly Dictionary<Texture2D, Place> places = new(ReferenceEqualityComparer.Instance);
    static int generation;

    /// <summary>Where the texture lies on a page; null for large ones, which are drawn by themselves.</summary>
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
        // Taking a page may have begun a new generation.
        if (generation != AtlasPages.Generation)
            places.Clear();
        generation = AtlasPages.Generation;
        places[picture] = place;
        Copy(picture, place);
        return place;
    }

    /// <summary>Takes over what changed since the last frame.</summary>
    public static void Update()
    {
        if (generation != AtlasPages.Generation)
            return;
        foreach (var (picture, place) in places)
            if (picture.Version != place.Version)
                Copy(picture, place);
    }

    /// <summary>With one more pixel all around, the same as the edge, which keeps the neighbours out of scaled pictures.</summary>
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
