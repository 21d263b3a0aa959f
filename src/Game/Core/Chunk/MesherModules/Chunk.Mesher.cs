namespace Tamberlyn.Game;

public sealed partial class Chunk
{
    /// <summary>The installed way to make a mesh, in order.</summary>
    public static IChunkMesherModule[] _ChunkMesherModules = [];

    /// <summary>Fills the chunk's mesh buffers; runs on a worker. Sets <see cref="isMeshArraysFilled"/> when there is something to draw.</summary>
    public void RunMesher()
    {
        var data = new ChunkMesherData(this);
        foreach (var module in _ChunkMesherModules)
            module.Execute(data);
    }
}

/// <summary>One stage in making a chunk's mesh. One instance serves all workers, so it keeps nothing.</summary>
public interface IChunkMesherModule
{
    void Execute(ChunkMesherData chunkMesherData);
}

/// <summary>What the stages of one run share.</summary>
public sealed partial class ChunkMesherData(Chunk chunk)
{
    public readonly Chunk chunk = chunk;
}
