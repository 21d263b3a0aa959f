namespace Tamberlyn.World;

/// <summary>
/// UVs and vertex colors of half block faces, for meshes built block by block; the caller adds vertices and triangles.
/// Red and green encode the side, corner and rotation for the shader; blue and alpha are sunlight and block light.
/// </summary>
public static partial class FaceGeneration
{
    /// <summary>Corner codes of top and bottom faces per quarter turn: the base value of red, and whether red and green include the side code.</summary>
    static readonly (int Along, bool IsAlongSide, bool IsAcrossSide)[][] rotatedCorners =
    [
        [(0, false, true), (0, true, false), (1, true, false), (1, false, true)],
        [(1, false, true), (0, true, true), (0, true, false), (1, false, false)],
        [(1, false, false), (1, true, true), (0, true, true), (0, false, false)],
        [(0, false, false), (1, true, false), (1, true, true), (0, false, true)],
    ];

    public static void SetHalfDownColorAndRotationAny(MeshList<Color> colors, MeshList<Vector2> uvs, int rotation, float sun, float block, Face.BlockSide blockSide) =>
        SetHalf(colors, uvs.Extend(4), 0, rotation, sun, block, blockSide);

    public static void SetHalfUpColorAndRotationAny(MeshList<Color> colors, MeshList<Vector2> uvs, int rotation, float sun, float block, Face.BlockSide blockSide) =>
        SetHalf(colors, uvs.Extend(4), 0.5f, rotation, sun, block, blockSide);

    public static void SetHalfDownColorAndRotationArray2DAny(MeshList<Color> colors, MeshList<Vector3> uvs2D, int spriteId, int rotation, float sun, float block, Face.BlockSide blockSide) =>
        SetHalfLayer(colors, uvs2D, 0, spriteId, rotation, sun, block, blockSide);

    public static void SetHalfUpColorAndRotationArray2DAny(MeshList<Color> colors, MeshList<Vector3> uvs2D, int spriteId, int rotation, float sun, float block, Face.BlockSide blockSide) =>
        SetHalfLayer(colors, uvs2D, 0.5f, spriteId, rotation, sun, block, blockSide);

    static void SetHalfLayer(MeshList<Color> colors, MeshList<Vector3> uvs2D, float minV, int layer, int rotation, float sun, float block, Face.BlockSide side)
    {
        Span<Vector2> uvs = stackalloc Vector2[4];
        SetHalf(colors, uvs, minV, rotation, sun, block, side);
        var target = uvs2D.Extend(4);
        for (var i = 0; i < uvs.Length; i++)
            target[i] = new Vector3(uvs[i], layer);
    }

    static void SetHalf(MeshList<Color> colors, Span<Vector2> uvs, float minV, int rotation, float sun, float block, Face.BlockSide side)
    {
        var target = colors.Extend(4);
        var (sideNumber, code) = ((int)side + 1, 32 * ((int)side + 1));
        if (side is Face.BlockSide.Bottom or Face.BlockSide.Top)
        {
            (uvs[0], uvs[1], uvs[2], uvs[3]) = (new(1, 0), new(1, 1), new(0, 1), new(0, 0));
            var corners = rotatedCorners[CellState.GetQuarterTurns(rotation)];
            for (var i = 0; i < corners.Length; i++)
                target[i] = new Color(corners[i].Along + (corners[i].IsAlongSide ? code : 0), corners[i].IsAcrossSide ? -sideNumber : 1, sun, block);
            return;
        }
        var (first, last) = side is Face.BlockSide.Left or Face.BlockSide.Back ? (0, 1) : (1, 0);
        (uvs[0], uvs[1], uvs[2], uvs[3]) = (new(first, minV), new(first, minV + 0.5f), new(last, minV + 0.5f), new(last, minV));
        target[0] = new Color(first, -sideNumber, sun, block);
        target[1] = new Color(first + code, 0.5f, sun, block);
        target[2] = new Color(last + code, 0.5f, sun, block);
        target[3] = new Color(last, -sideNumber, sun, block);
    }
}
