namespace Tamberlyn.Game;

/// <summary>
/// An atlas of all block faces, for meshes drawn with a single texture: clouds, structures and previews.
/// A block's sprites are regions of it; texture packs overwrite their pixels.
/// </summary>
static class BlockAtlas
{
    const int Columns = 32;
    const int Size = 32;
    static readonly Dictionary<Texture2D, int> places = [];

    public static Texture2D Sheet { get; } = new(Columns * Size, Columns * Size) { Name = "BlockAtlas" };

    /// <summary>Assigns each block's atlas sprites and UVs.</summary>
    public static void Place(IReadOnlyCollection<BlockData> blocks)
    {
        foreach (var block in blocks)
        {
            block.side = Find(block.singleSide);
            block.bottom = Find(block.singleBottom);
            block.top = Find(block.singleTop);
            block.left = Find(block.singleLeft);
            block.right = Find(block.singleRight);
            block.front = Find(block.singleFront);
            block.back = Find(block.singleBack);
            block.UpdateUV();
        }
        Paint(blocks);
    }

    /// <summary>Copies the blocks' current textures into the atlas.</summary>
    public static void Paint(IEnumerable<BlockData> blocks)
    {
        foreach (var block in blocks)
            foreach (var (usual, shown) in block.pictures.AllTextures.Zip(BlockTexture.Of(block).AllTextures))
                if (usual is not null && shown is not null && places.TryGetValue(usual, out var place))
                {
                    var picture = shown.Width == Size && shown.Height == Size ? shown : shown.Scaled(Size, Size);
                    Sheet.SetPixels(place % Columns * Size, place / Columns * Size, Size, Size, picture.Pixels);
                }
    }

    static Sprite? Find(Texture2D? picture)
    {
        if (picture is null || places.Count == Columns * Columns && !places.ContainsKey(picture))
            return null;
        if (!places.TryGetValue(picture, out var place))
            places.Add(picture, place = places.Count);
        return new Sprite(Sheet, new Rect(place % Columns * Size, place / Columns * Size, Size, Size)) { Name = picture.Name };
    }
}
