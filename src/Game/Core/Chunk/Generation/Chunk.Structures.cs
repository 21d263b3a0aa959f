namespace Tamberlyn.Game;

/// <summary>Structures that generation queued for the chunk, and a whole chunk made from one.</summary>
public sealed partial class Chunk
{
    List<(Vector3Int Anchor, StructureData Data)>? structures;

    /// <summary>Queues a structure for the chunk's terrain. The first one at a place stays. Generation of other chunks may call it too.</summary>
    public void AddStructure(Vector3Int pos, StructureData? data)
    {
        if (data is null)
            return;
        var queue = TakeList(ref structures);
        lock (queue)
            if (!queue.Exists(queued => queued.Anchor == pos))
                queue.Add((pos, data));
    }

    /// <summary>The queued structures in their order; the queue is empty afterwards.</summary>
    public (Vector3Int Anchor, StructureData Data)[] TakeStructures()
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

    /// <summary>Makes this the only chunk there is, filled from a record of its own size. For tools that draw a chunk without a world.</summary>
    public void WithStructureData(StructureData structureData)
    {
        if (structureData.SizeXYZ != new Vector3Int(16, 16, 16))
            throw new ArgumentException($"Not able to create chunk from dimensions {structureData.sizeX}/{structureData.sizeY}/{structureData.sizeZ}");
        InitBlockArray();
        InitRotationArray();
        InitLightArray();
        structureData.dataV2.CopyTo(blocks!, 0);
        structureData.rotation.CopyTo(Rotations!, 0);
        var suns = LightGeneration.sunMap!;
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
                suns[LightGeneration.ColumnOf(x, z)] = SunHeightOf(x, z, suns[LightGeneration.ColumnOf(x, z)]);
        isNotHaveBlockData = false;
        pendingRenderSides = AllSides;
        ChunkProvider.Set(0, 0, 0, this);
    }

    /// <summary>The lowest of the free cells at the top; without one, the highest air below.</summary>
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
