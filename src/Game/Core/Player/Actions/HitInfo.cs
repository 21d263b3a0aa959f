namespace Tamberlyn.Game;

/// <summary>What the player aims at.</summary>
public struct HitInfo
{
    /// <summary>There is a block within reach.</summary>
    public bool isHitBlock;

    /// <summary>The block aimed at, and the cell in front of it where another one would go.</summary>
    public Vector3Int blockDestroyPos;
    public Vector3Int blockBuildPos;

    /// <summary>Where exactly.</summary>
    public Vector3 absoluteBuildingPos;

    /// <summary>The face aimed at.</summary>
    public Face.BlockSide face;

    /// <summary>How a block must stand to look at the player: 0 +z, 1 +x, 2 −z, 3 −x.</summary>
    public byte side;

    /// <summary>The upper half of the face, or a face that looks down.</summary>
    public bool isHitUpperSide;
}
