/*
 * Prepares a texture pack for download: one method writes its manifest, the other checks texture
 * sizes and only logs warnings. The two are independent, so a manifest is written even if the
 * sizes are wrong.
 */
namespace Tamberlyn.Game;

public sealed partial class BlockTextureDataBase
{
    /// <summary>Authoring helper: writes the manifest that accompanies the archive of a downloadable pack.</summary>
    public void GenerateManifest()
    {
        // Entries keep the order of the blocks, and an empty slot still yields an entry, so
        // indices match.
        var manifest = new BlockTextureManifest { blocks = Array.ConvertAll(blocks, CreateManifestEntry) };
        var file = $"{App.PersistentPath}/{Name}.manifest";
        File.WriteAllBytes(file, BinarySerializer.Serialize(manifest));
        Log.Info($"Manifest generated at {file}");
    }

    /// <summary>Authoring helper: warns unless all textures are square and of the same size.</summary>
    public void CheckForWidthHeight()
    {
        // Zero means no square texture has been seen yet; the first one sets the reference. For
        // widths 16, 16 and 32, only the third is reported.
        var size = 0;
        for (var i = 0; i < blocks.Length; i++)
            foreach (var texture in blocks[i]?.AllTextures ?? [])
            {
                if (texture is null)
                    continue;
                if (texture.Width != texture.Height)
                    Log.Warning($"Block at index {i} has wrong size");
                else if (size == 0)
                    size = texture.Width;
                else if (texture.Width != size)
                    Log.Warning($"Block at index {i} has wrong dimension, should be the same as others {size}x{size}");
            }
    }

    BlockTextureEntry CreateManifestEntry(BlockTexture? block)
    {
        return new BlockTextureEntry
        {
            singleSide = PathOf(block?.singleSide),
            singleBottom = PathOf(block?.singleBottom),
            singleTop = PathOf(block?.singleTop),
            singleLeft = PathOf(block?.singleLeft),
            singleRight = PathOf(block?.singleRight),
            singleFront = PathOf(block?.singleFront),
            singleBack = PathOf(block?.singleBack),
        };

        // Must match the keys that CloudTexturePackLoader builds from pack name and archive entry
        // name, or its lookup by path returns null.
        string? PathOf(Texture2D? texture) => texture is null ? null : $"{Name}/{texture.Name}.png";
    }
}
