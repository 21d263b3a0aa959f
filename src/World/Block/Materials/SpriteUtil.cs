namespace Tamberlyn.World;

/// <summary>Packs textures into an atlas and slices an atlas into a texture array.</summary>
public static partial class SpriteUtil
{
    /// <summary>The number of tiles in an atlas and of layers in a texture array.</summary>
    public const int MAX_SPRITES = 1024;
    public const int SPRITES_ROW = 32;

    static string AtlasPath => Path.Combine(ThreadSafeEngine.PersistentPath, "Textures", "CurrentAtlas.png");

    /// <summary>Packs the textures into a square atlas in rows from the top left. Null entries stay transparent.</summary>
    public static Sprite CreateAtlas(IReadOnlyList<Texture2D?> textures, int atlasSize, int spriteSize)
    {
        var columns = atlasSize / spriteSize;
        if (textures.Count != columns * columns)
            throw new ArgumentException($"Length {textures.Count} != Depth {columns * columns}", nameof(textures));
        var atlas = new Texture2D(atlasSize, atlasSize) { Name = "Atlas" };
        for (var i = 0; i < textures.Count; i++)
        {
            if (textures[i] is not { } texture)
                continue;
            var (x, y) = GetTilePosition(i, columns, spriteSize);
            try
            {
                atlas.SetPixels(x, y, spriteSize, spriteSize, texture.GetPixels(0, 0, spriteSize, spriteSize));
            }
            catch (Exception error)
            {
                Log.Error($"{error.Message} {x} {y} {spriteSize}");
            }
        }
        return new Sprite(atlas, pivot: Vector2.Zero);
    }

    /// <summary>Cuts the sprite's whole texture into layers.</summary>
    public static TextureArray SpriteTo2DArray(Sprite sprite, int atlasSize, int spriteSize)
    {
        var columns = atlasSize / spriteSize;
        var layers = new TextureArray(spriteSize, spriteSize, columns * columns) { Name = "Blocks" };
        for (var i = 0; i < layers.LayerCount; i++)
        {
            var (x, y) = GetTilePosition(i, columns, spriteSize);
            layers.SetLayer(i, sprite.Texture.GetPixels(x, y, spriteSize, spriteSize));
        }
        return layers;
    }

    public static void SaveAtlas(Texture2D atlas)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(AtlasPath)!);
        File.WriteAllBytes(AtlasPath, atlas.ToPng());
        Log.Info($"Editor only atlas copy was saved to: {AtlasPath}");
    }

    static (int X, int Y) GetTilePosition(int slot, int columns, int spriteSize) => (slot % columns * spriteSize, (columns - 1 - slot / columns) * spriteSize);
}
