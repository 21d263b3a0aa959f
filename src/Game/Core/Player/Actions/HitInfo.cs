namespace Tamberlyn.Game;

/// <summary>What the player's aim ray meets within reach. All actions are decided from this record.</summary>
public struct HitInfo
{
    /// <summary>The rotation with which a placed block faces the player: 0 +z, 1 +x, 2 −z, 3 −x.</summary>
    public byte side;
    public Vector3 origin;
    public Vector3 direction;

    /// <summary>The physics hit of the entity or vehicle.</summary>
    public RayHit hit;

    /// <summary>The block that was hit.</summary>
    public Vector3Int blockDestroyPos;

    /// <summary>The cell in front of the hit face, where a new block would go.</summary>
    public Vector3Int blockBuildPos;

    /// <summary>The hit point on the face, in world space.</summary>
    public Vector3 absoluteBuildingPos;

    /// <summary>The face that was hit.</summary>
    public Face.BlockSide blockSideBuild;

    /// <summary>The axis of the surface that was hit: 0, 1 or 2 for x, y or z.</summary>
    public int whichPlane;

    /// <summary>The hit is on the upper half of a side face, or on a bottom face.</summary>
    public bool isHitUpperSide;

    /// <summary>An entity, or a block above the world's floor, was hit.</summary>
    public bool isHitSomething;
    public bool isHitVehicle;
    public bool isHitEntity;
    public bool isHitBlock;

    /// <summary><see cref="blockBuildPos"/> is valid and within reach.</summary>
    public bool isHitBlockBuilding;

    /// <summary>The block has no durability.</summary>
    public bool isHitInstantDestroy;
    public bool isPressClick;
    public bool isHoldClick;

    /// <summary>The action comes from a button that only uses things, so it never falls back to hitting.</summary>
    public bool isUseOnly;

    // Set only when both a block and an entity were hit.
    public float blockDistance;
    public float entityDistance;

    public ushort interactedBlockId;

    /// <summary>The low four bits of the hit block's state.</summary>
    public byte interactedBlockRotation;
    public BlockData? interactedBlockData;
    public Collider? vehicleCollider;

    /// <summary>The ghost block of the building in progress that was hit. Nothing else is reported then.</summary>
    public BuildingTemplateBlock? previewBlock;

    /// <summary>The object of the collider in <see cref="hit"/>.</summary>
    public readonly SceneObject? Target => hit.Collider?.SceneObject;

    public readonly bool IsInteractBlock => isHitSomething && isHitBlock && interactedBlockData is { isInteractive: true };

    public readonly bool IsInteractEntity => isHitSomething && isHitEntity && CharacterEntity.TryGetCharacter(Target, out _);

    /// <summary>Makes the block in the cell the one that was hit.</summary>
    public readonly HitInfo WithBlock(Vector3Int cell)
    {
        var (id, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(cell.X, cell.Y, cell.Z);
        var block = BlockDataBase.Get(id);
        return this with
        {
            isHitSomething = true, isHitBlock = true, blockDestroyPos = cell, isHitInstantDestroy = block is { durability: 0 },
            interactedBlockId = id, interactedBlockRotation = state, interactedBlockData = block,
        };
    }
}
