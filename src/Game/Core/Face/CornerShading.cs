namespace Tamberlyn.Game;

/// <summary>
/// Ambient occlusion and smooth light for faces shaded like a structure. Both work on the 3 × 3 cells in front of the face,
/// numbered (u + 1) × 3 + v + 1; corners 0 to 3 lie towards (-u, -v), (-u, +v), (+u, +v) and (+u, -v).
/// </summary>
static class CornerShading
{
    public const int CellCount = 9, Center = 4;

    static readonly (int EdgeU, int EdgeV, int Diagonal)[] corners = [(1, 3, 0), (1, 5, 2), (7, 5, 8), (7, 3, 6)];

    /// <summary>The offset from a block to one of the cells in front of its face.</summary>
    public static Vector3Int GetOffset(Face.BlockSide side, int cell)
    {
        var (u, v, outward) = (cell / 3 - 1, cell % 3 - 1, (int)side % 2 * 2 - 1);
        return ((int)side / 2) switch { 0 => new(outward, v, u), 1 => new(u, outward, v), _ => new(u, v, outward) };
    }

    /// <summary>How much a corner is darkened, given one bit per impassable cell.</summary>
    public static float GetOcclusion(LightData settings, Face.BlockSide side, int corner, int blockedCells)
    {
        var (edgeU, edgeV, diagonal) = corners[corner];
        var edges = (blockedCells >> edgeU & 1) + (blockedCells >> edgeV & 1);
        return settings.GetSideLight(side) + edges * settings.hardLightValue + (edges < 2 && (blockedCells >> diagonal & 1) != 0 ? settings.softLightValue : 0);
    }

    /// <summary>The average level of a corner's lit cells, or 0 if one of its cells is marked as outside with a negative level.</summary>
    public static int GetLevel(int corner, ReadOnlySpan<int> levels)
    {
        var (center, edgeU, edgeV, diagonal) = (levels[Center], levels[corners[corner].EdgeU], levels[corners[corner].EdgeV], levels[corners[corner].Diagonal]);
        var lit = Math.Sign(center) + Math.Sign(edgeU) + Math.Sign(edgeV);
        if ((center | edgeU | edgeV | diagonal) < 0 || lit == 0)
            return 0;
        // With only one lit cell nearby, light from the diagonal would leak through a wall.
        return lit >= 2 && diagonal != 0 ? (center + edgeU + edgeV + diagonal) / (lit + 1) : (center + edgeU + edgeV) / lit;
    }
}
