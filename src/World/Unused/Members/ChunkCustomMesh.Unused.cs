/*
 * Fills the texture coordinates of a preview cube side by side, with the layer of the texture
 * array as the third component.
 */
namespace Tamberlyn.World;

public static partial class ChunkCustomMesh
{
    /// <summary>Writes a block's texture array UVs for a preview cube of 24 vertices, four per side.</summary>
    public static void SetBlockUVs(Span<Vector3> uvs, BlockData blockData)
    {
        // The span needs four entries for each side in previewCubeSides, or Slice throws.
        for (var group = 0; group < previewCubeSides.Length; group++)
        {
            var side = previewCubeSides[group];
            var layer = Array2DSpriteManager.GetBlockSpriteIndex(blockData, (int)side);
            // Group 2 covers vertices 8 to 11. The front side runs through its corners in the
            // opposite direction, starting at (0, 1).
            var corners = uvs.Slice(group * 4, 4);
            (corners[0], corners[1], corners[2], corners[3]) = side == Face.BlockSide.Front
                ? (new(0, 1, layer), new(0, 0, layer), new(1, 0, layer), new(1, 1, layer))
                : (new Vector3(0, 0, layer), new Vector3(0, 1, layer), new Vector3(1, 1, layer), new Vector3(1, 0, layer));
        }
    }
}
