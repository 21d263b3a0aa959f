namespace Tamberlyn.World;

/// <summary>
/// Ambient occlusion and smooth light of structures. A corner of a face depends on four cells in front of the face: the center one,
/// its two edge neighbors towards the corner, and the diagonal one between those.
/// </summary>
static class CornerShading
{
    /// <summary>How much the corner is darkened, including the shade of its side.</summary>
    public static float GetOcclusion(LightData settings, Face.BlockSide side, bool isEdge0Solid, bool isEdge1Solid, bool isDiagonalSolid)
    {
        var edges = (isEdge0Solid ? 1 : 0) + (isEdge1Solid ? 1 : 0);
        return settings.GetSideLight(side) + edges * settings.hardLightValue + (edges < 2 && isDiagonalSolid ? settings.softLightValue : 0);
    }

    /// <summary>The average level of the lit cells.</summary>
    public static int GetLevel(int center, int edge0, int edge1, int diagonal)
    {
        var lit = Math.Sign(center) + Math.Sign(edge0) + Math.Sign(edge1);
        // With only one lit cell nearby, light from the diagonal would leak through a wall.
        return lit == 0 ? 0 : lit >= 2 && diagonal != 0 ? (center + edge0 + edge1 + diagonal) / (lit + 1) : (center + edge0 + edge1) / lit;
    }
}
