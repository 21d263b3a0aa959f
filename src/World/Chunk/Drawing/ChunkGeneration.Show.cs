namespace Tamberlyn.World;

/// <summary>Shows and hides meshed chunks. Main thread only.</summary>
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
        WorldHost.Effects.ShowParticles(chunk);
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
        WorldHost.Effects.HideParticles(chunk);
    }

    /// <summary>Queues a remesh if the chunk is shown.</summary>
    public static void ManualChunkUpdate(Chunk chunk)
    {
        if (chunk is { isSpawned: true, entity: not null })
            WorldGeneration.AddToMesherShow(chunk);
    }

    /// <summary>Builds the mesh synchronously, for tools.</summary>
    public static void CreateChunkMesh(Chunk chunk) => chunk.RunMesher();

    /// <summary>Uploads the finished mesh to the chunk's entity and assigns a material to each submesh.</summary>
    public static void DrawChunkMesh(Chunk chunk)
    {
        if (chunk.isNotHaveMeshData || !chunk.isMeshArraysFilled || chunk is not { entity: { } entity, mesh: { } mesh })
            return;
        var oldCount = entity.meshVerticiesCount;
        entity.meshVerticiesCount = mesh.FillMesh(entity.meshFilter!);
        ChunkEntityPool.Instance?.VertexCount += entity.meshVerticiesCount - oldCount;
        // The pooled entity may still hold another chunk's geometry.
        if (entity.meshVerticiesCount == 0)
            entity.mesh!.Clear();
        chunk.GetMaterialConfiguration();
        entity.meshRenderer!.SharedMaterials = (chunk.GetModuleData(ChunkModuleDataType.MaterialConfiguration) as ChunkMaterialConfigurationData)?.result ?? [];
        chunk.RemoveModuleData(ChunkModuleDataType.MaterialConfiguration);
        ClearMeshBuffers(chunk);
    }

    /// <summary>Clears the CPU-side mesh buffers, after upload or because the chunk was hidden while it was being meshed.</summary>
    internal static void ClearMeshBuffers(Chunk chunk)
    {
        chunk.mesh?.ClearArrays();
        chunk.isMeshArraysFilled = false;
    }

    static ChunkEntity CreateEntityInstance(Chunk chunk)
    {
        if (chunk.entity is { } existing)
            return existing;
        var entity = ChunkEntityPool.Instance!.GetChunk(chunk.position);
        entity.chunkData = chunk;
        return chunk.entity = entity;
    }
}
