namespace Tamberlyn.Game;

/// <summary>Puts finished chunks into the scene and takes them out again. Main thread.</summary>
public static partial class ChunkGeneration
{
    public static void ShowChunk(Chunk chunk)
    {
        if (!chunk.isNotHaveMeshData)
        {
            var entity = CreateEntityInstance(chunk);
            DrawChunkMesh(chunk);
            if (!entity.meshRenderer!.Enabled)
                entity.SetMRVisible(true);
        }
        ParticleManager.ConvertPendingToActiveParticles(chunk);
    }

    /// <summary>The chunk's blocks, light and flags stay, so it can come back without being generated again.</summary>
    public static void HideChunk(Chunk chunk)
    {
        chunk.isSpawned = chunk.isRaycasted = false;
        chunk.isAbortRender = chunk.isWasPreviouslyHidden = true;
        if (chunk.entity is { } entity)
        {
            entity.SetMRVisible(false);
            ChunkEntityPool.Instance?.Release(entity);
            chunk.entity = null;
        }
        ParticleManager.HideChunkActiveParticles(chunk);
    }

    /// <summary>A new mesh for a chunk that is shown.</summary>
    public static void ManualChunkUpdate(Chunk chunk)
    {
        if (chunk is { isSpawned: true, entity: not null })
            WorldGeneration.AddToMesherShow(chunk);
    }

    /// <summary>Meshes at once, for tools.</summary>
    public static void CreateChunkMesh(Chunk chunk) => chunk.RunMesher();

    /// <summary>Hands the finished mesh to the chunk's object, with a material for each of its parts.</summary>
    public static void DrawChunkMesh(Chunk chunk)
    {
        if (chunk.isNotHaveMeshData || !chunk.isMeshArraysFilled || chunk is not { entity: { } entity, mesh: { } mesh })
            return;
        entity.meshVerticiesCount = mesh.FillMesh(entity.meshFilter!);
        // Nothing is left to see, and the object may still hold what another chunk looked like.
        if (entity.meshVerticiesCount == 0)
            entity.mesh!.Clear();
        chunk.GetMaterialConfiguration();
        entity.meshRenderer!.SharedMaterials = (chunk.GetModuleData(ChunkModuleDataType.MaterialConfiguration) as ChunkMaterialConfigurationData)?.result ?? [];
        chunk.RemoveModuleData(ChunkModuleDataType.MaterialConfiguration);
        DropMesh(chunk);
    }

    /// <summary>Empties the chunk's mesh buffers. One that was finished when the chunk was hidden already would be out of date when it comes back.</summary>
    internal static void DropMesh(Chunk chunk)
    {
        chunk.mesh?.ClearArrays();
        chunk.isMeshArraysFilled = false;
    }

    static ChunkEntity CreateEntityInstance(Chunk chunk)
    {
        if (chunk.entity is { } known)
            return known;
        var entity = ChunkEntityPool.Instance!.GetChunk(chunk.position);
        entity.chunkData = chunk;
        return chunk.entity = entity;
    }
}
