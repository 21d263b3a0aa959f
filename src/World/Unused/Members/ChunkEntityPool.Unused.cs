namespace Tamberlyn.World;

public sealed partial class ChunkEntityPool
{
    /// <summary>Creates the pool and adds chunk objects that already exist in the scene.</summary>
    public static void Init(List<ChunkEntity> entities)
    {
        Init();
        Instance?.FillChunkEntities(entities);
    }

    public void FillChunkEntities(List<ChunkEntity> entities)
    {
        foreach (var entity in entities)
        {
            entity.InitMesh();
            _chunkEntityPool.Add(entity);
            Release(entity);
        }
    }
}
