/*
 * Builds the template that ChunkEntityPool loads and instantiates, so Register must run before the
 * first pool is created.
 */
namespace Tamberlyn.World;

/// <summary>Registers the chunk prefab under its asset path.</summary>
public static class ChunkAssets
{
    public static void Register() => Template.Register(ChunkEntityPool.PrefabPath, () =>
    {
        var chunk = new SceneObject("ChunkPrefab");
        var entity = chunk.Add<ChunkEntity>();
        entity.meshFilter = chunk.Add<MeshFilter>();
        entity.meshRenderer = chunk.Add<MeshRenderer>();
        // Stays off until ShowChunk has uploaded a mesh.
        entity.meshRenderer.Enabled = false;
        return chunk;
    });
}
