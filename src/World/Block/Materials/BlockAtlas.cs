namespace Tamberlyn.World;

/// <summary>
/// An atlas of all block faces, for meshes drawn with a single texture: clouds, structures and previews.
/// A block's sprites are regions of it; texture packs overwrite their pixels.
/// </summary>
static class BlockAtlas
{
    /// <summary>Tiles in a row, and rows.</summary>
    public const int Columns = 32;

    const int TileSize = 32;
    static readonly Dictionary<Texture2D, int> slots = [];

    public static Texture2D Texture { get; } = new(Columns * TileSize, Columns * TileSize) { Name = "BlockAtlas" };

    /// <summary>Assigns each block's atlas sprites and UVs.</summary>
    public static void AssignSprites(IReadOnlyCollection<BlockData> blocks)
    {
        foreach (var block in blocks)
        {
            block.side = CreateSprite(block.singleSide);
            block.bottom = CreateSprite(block.singleBottom);
            block.top = CreateSprite(block.singleTop);
            block.left = CreateSprite(block.singleLeft);
            block.right = CreateSprite(block.singleRight);
            block.front = CreateSprite(block.singleFront);
            block.back = CreateSprite(block.singleBack);
            block.UpdateUV();
        }
        UpdatePixels(blocks);
    }

    /// <summary>Copies the blocks' current textures into the atlas.</summary>
    public static void UpdatePixels(IEnumerable<BlockData> blocks)
    {
        foreach (var block in blocks)
            foreach (var (original, current) in block.defaultTextures.AllTextures.Zip(BlockTexture.FromBlock(block).AllTextures))
                if (original is not null && current is not null && slots.TryGetValue(original, out var slot))
                {
                    var texture = current.Width == TileSize && current.Height == TileSize ? current : current.Scaled(TileSize, TileSize);
                    Texture.SetPixels(slot % Columns * TileSize, slot / Columns * TileSize, TileSize, TileSize, texture.Pixels);
                }
    }

    static Sprite? CreateSprite(Texture2D? texture)
    {
        if (texture is null || slots.Count == Columns * Columns && !slots.ContainsKey(texture))
            return null;
        if (!slots.TryGetValue(texture, out var slot))
            slots.Add(texture, slot = slots.Count);
        return new Sprite(Texture, new Rect(slot % Columns * TileSize, slot / Columns * TileSize, TileSize, TileSize)) { Name = texture.Name };
    }
}
