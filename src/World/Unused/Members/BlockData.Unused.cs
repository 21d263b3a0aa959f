namespace Tamberlyn.World;

public sealed partial class BlockData
{
    /// <summary>Authoring helper: sets the defaults of a custom-shaped block that sits on the floor, faces the player who places it and drops itself.</summary>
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

    public BlockCollider GetBlockCollider() => collider;

    public BlockPassability GetBlockPassability() => passability;

    public Template? GetPrefab() => customMeshPrefab;

    /// <summary>Always null for blocks; code for held and dropped blocks reads <see cref="modelInHand"/>.</summary>
    public Template? GetModelInHand() => null;

    public Template? GetModelInDrop() => null;
}
