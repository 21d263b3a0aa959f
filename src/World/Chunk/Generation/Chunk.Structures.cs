namespace Tamberlyn.World;

/// <summary>The chunk's queue of structures to build, and filling a chunk from structure data.</summary>
public sealed partial class Chunk
{
    List<(Vector3Int Anchor, StructureData Data)>? structures;

    /// <summary>Queues a structure unless one is already queued at that position. Thread-safe.</summary>
    public void AddStructure(Vector3Int pos, StructureData? data)
    {
        if (data is null)
            return;
        var queue = (structures ?? Interlocked.CompareExchange(ref structures, [], null) ?? structures);
        lock (queue)
            if (!queue.Exists(queued => queued.Anchor == pos))
                queue.Add((pos, data.ForVersion(GenerationSettings.Current!.version)));
    }

    /// <summary>Empties the queue and returns its structures in order.</summary>
    public (Vector3Int Anchor, StructureData Data)[] DequeueStructures()
    {
        if (structures is not { } queue)
            return [];
        lock (queue)
        {
            (Vector3Int, StructureData)[] taken = [.. queue];
            queue.Clear();
            return taken;
        }
    }

    /// <summary>Fills the chunk from a 16 × 16 × 16 structure and registers it as the only chunk. For tools that render without a world.</summary>
    public void WithStructureData(StructureData structureData)
    {
        if (structureData.SizeXYZ != new Vector3Int(16, 16, 16))
            throw new ArgumentException($"Not able to create chunk from dimensions {structureData.sizeX}/{structureData.sizeY}/{structureData.sizeZ}");
        InitBlockArray();
        InitRotationArray();
        InitLightArray();
        structureData.dataV2.CopyTo(blocks!, 0);
        structureData.rotation.CopyTo(Rotations!, 0);
        var sunHeights = LightGeneration.sunMap!;
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
                sunHeights[LightGeneration.GetColumnIndex(x, z)] = SunHeightOf(x, z, sunHeights[LightGeneration.GetColumnIndex(x, z)]);
        isNotHaveBlockData = false;
        pendingRenderSides = AllSides;
        ChunkProvider.Set(0, 0, 0, this);
    }

    /// <summary>The lowest y that is open to the sky. If the top cell is solid, the highest air cell below it.</summary>
    byte SunHeightOf(int x, int z, byte old)
    {
        var y = 16;
        while (y > 0 && GetBlockFast(x, y - 1, z) is BlockDataBase.AirID or BlockDataBase.EmptyID)
            y--;
        if (y < 16)
            return (byte)y;
        for (y = 15; y >= 0; y--)
            if (GetBlockFast(x, y, z) == BlockDataBase.AirID)
                return (byte)y;
        return old;
    }
}
