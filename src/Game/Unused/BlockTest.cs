namespace Tamberlyn.Game;

/// <summary>Shows a single block outside a world, for inspecting its faces and materials.</summary>
public sealed class BlockTest : Component
{
    const int BlockId = 7;

    MeshFilter filter = null!;
    MeshRenderer renderer = null!;
    MeshCollider collider = null!;

    protected override void OnCreate()
    {
        filter = Get<MeshFilter>() ?? SceneObject.Add<MeshFilter>();
        renderer = Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();
        collider = Get<MeshCollider>() ?? SceneObject.Add<MeshCollider>();
    }

    protected override void OnStart()
    {
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        if (!MaterialDataBase.Initialized)
            MaterialDataBase.Initialize();
        var block = BlockDataBase.Get(BlockId)!;
        filter.SharedMesh = collider.Mesh = ChunkCustomMesh.GetBlockMesh(block);
        renderer.SharedMaterials = block.cacheMaterials;
    }

    protected override void OnDestroy() => Destroy(filter.SharedMesh);
}
