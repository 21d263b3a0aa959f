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
        chunk.dShowChunkOnce = true;
    }

    /// <summary>The chunk's blocks, light and flags stay, so it can come back without being generated again.</summary>
    public static void HideChunk(Chunk chunk)
    {
        chunk.isSpawned = chunk.isRaycasted = chunk.isHidden = false;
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

    public static void DrawChunkMesh(Chunk chunk)
    {
        if (chunk.isNotHaveMeshData || !chunk.isMeshArraysFilled || chunk.entity is null)
            return;
        chunk.isMeshArraysFilled = false;
    }

    /// <summary>A mesh that was finished when the chunk was hidden already would be out of date when it comes back.</summary>
    internal static void DropMesh(Chunk chunk) => chunk.isMeshArraysFilled = false;

    static ChunkEntity CreateEntityInstance(Chunk chunk)
    {
        if (chunk.entity is { } known)
            return known;
        var entity = ChunkEntityPool.Instance!.GetChunk(chunk.position);
        entity.chunkData = chunk;
        return chunk.entity = entity;
    }
}
