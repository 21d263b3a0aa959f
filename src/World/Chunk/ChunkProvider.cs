namespace Tamberlyn.World;

/// <summary>The registry of the world's chunks: the chunk id is the index. Positions are world blocks.</summary>
public static partial class ChunkProvider
{
    /// <summary>Null while there is no world.</summary>
    public static Chunk?[]? Chunks;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += DestroyAll;

    /// <summary>Without a world, allocates a registry of one chunk for previews and tools.</summary>
    public static void Set(int x, int y, int z, Chunk chunk)
    {
        Chunks ??= new Chunk?[1];
        Chunks[ChunkUtil.GetChunkIdByWorldPosition(x, y, z)] = chunk;
    }

    public static Chunk? Get(int x, int y, int z) => SafeGetById(ChunkUtil.GetChunkIdByWorldPosition(x, y, z));

    /// <summary>Returns null for positions outside the world.</summary>
    public static Chunk? SafeGet(int x, int y, int z) => BlockUtil.IsOutsideWorld(x, y, z) ? null : Get(x, y, z);

    public static Chunk? GetById(int id) => Chunks![id];

    public static Chunk? SafeGetById(int id) => Chunks is { } chunks && (uint)id < (uint)chunks.Length ? chunks[id] : null;

    /// <summary>Releases the chunks. Their workers must have stopped.</summary>
    public static void DestroyAll() => Chunks = null;

    public static Chunk? TryGetChunk(Vector3Int position)
    {
        var id = ChunkUtil.GetChunkIdByWorldPosition(position);
        if (id < 0)
            Log.Warning("Someone ask not existing chunk?");
        return SafeGetById(id);
    }

    public static Chunk? TryGetChunkNoWarn(Vector3Int position) => SafeGetById(ChunkUtil.GetChunkIdByWorldPosition(position));
}
