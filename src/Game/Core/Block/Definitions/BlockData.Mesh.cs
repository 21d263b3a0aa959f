namespace Tamberlyn.Game;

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

    // The same offsets for the form that is turned upward.
    public Vector3 rotationOffsetY;
    public Vector3 positionOffsetY;
    public Vector3 rotationInteractedOffsetY;
    public Vector3 positionInteractedOffsetY;

    /// <summary>Joins its neighbours of the same category with the tiles below.</summary>
    public bool isRuled;
    public RuledCategory ruledCategory;

    // The tile for no, one, two opposite, two adjacent, three and four joined neighbours.
    public Mesh? None;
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

    /// <summary>For authors: begins a block of custom shape that stands on the floor, faces its builder and drops itself.</summary>
    public void InitCustomMesh()
    {
        Log.Info("Init Custom Meshes");
        positionOffset.Y = -0.5f;
        positionInteractedOffset = positionOffsetY = positionOffset;
        rotationOffset.Y = 90;
        rotationInteractedOffset = rotationOffsetY = rotationOffset;
        title = Name;
        rotation = BlockRotation.XZ;
        transparency = BlockTransparency.Transparent;
        drops = [new DropData { baseData = this }];
    }
}
