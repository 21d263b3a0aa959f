namespace Tamberlyn.World;

public sealed partial class BlockData
{
    /// <summary>The model of a block of custom shape; the offsets place it in its cell.</summary>
    public Template? customMeshPrefab;
    public Mesh? customMesh;
    public Vector3 rotationOffset;
    public Vector3 positionOffset;

    /// <summary>The model of the opened state.</summary>
    public Mesh? interactedMesh;
    public Vector3 rotationInteractedOffset;
    public Vector3 positionInteractedOffset;

    // Offsets for the variant with CellState.Upper set.
    public Vector3 rotationOffsetY;
    public Vector3 positionOffsetY;
    public Vector3 rotationInteractedOffsetY;
    public Vector3 positionInteractedOffsetY;

    /// <summary>Connects to neighbors of the same category, using the tile meshes below.</summary>
    public bool isRuled;
    public RuledCategory ruledCategory;

    // Tile meshes for zero, one, two opposite, two adjacent, three and four connected neighbors.
    public Mesh? None;

    /// <summary>Leads up the side of the next block, and through the top of the cell. Only wires have them.</summary>
    public Mesh? Rise, Column;

    public Mesh? One;
    public Mesh? TwoOpposite;
    public Mesh? TwoAdjacent;
    public Mesh? Three;
    public Mesh? Four;

    public RuledMeshFallback noneFallback;
    public RuledMeshFallback oneFallback;
    public RuledMeshFallback twoOppositeFallback;
    public RuledMeshFallback twoAdjacentFallback;
    public RuledMeshFallback threeFallback;
    public RuledMeshFallback fourFallback;

    public Vector3 NoneRotation;
    public Vector3 OneRotation;
    public Vector3 TwoOppositeRotation;
    public Vector3 TwoAdjacentRotation;
    public Vector3 ThreeRotation;
    public Vector3 FourRotation;
}
