namespace Tamberlyn.Game;

/// <summary>The result of the player's block raycast.</summary>
public struct HitInfo
{
    /// <summary>There is a block within reach.</summary>
    public bool isHitBlock;

    /// <summary>The block that was hit, and the adjacent cell where a new block would be placed.</summary>
    public Vector3Int blockDestroyPos;
    public Vector3Int blockBuildPos;

    /// <summary>The hit point in world space.</summary>
    public Vector3 absoluteBuildingPos;

    /// <summary>The face that was hit.</summary>
    public Face.BlockSide face;

    /// <summary>The rotation with which a placed block faces the player: 0 +z, 1 +x, 2 −z, 3 −x.</summary>
    public byte side;

    /// <summary>The hit is on the upper half of a side face, or on a bottom face.</summary>
    public bool isHitUpperSide;
}
