/*
 * Hollows out caves in one chunk at a time. CarveCaves cuts the chunk's own carvers if it lies
 * deep enough, then CarveConstructions applies the structure carvers of the deep chunks around it.
 * Both rely on IsDeep, which keeps its answer in the chunk. An error is reported and not passed on
 * to the caller.
 */
namespace Tamberlyn.Game;

/// <summary>Cave generation. Each chunk carves only its own cells, including its part of cave structures that start in a neighbour.</summary>
public static partial class ChunkGeneration
{
    /// <summary>Minimum distance in blocks between caves and the surface; doubled below villages.</summary>
    const int SurfaceMargin = 16;

    public static void CarveCaves(Chunk chunk)
    {
        if (chunk.currentCaves == Chunk.GenerationType.Full && (chunk.isFilledBlockData || chunk.isWasPreviouslyHidden))
            return;
        // Set before the check for caves, so a chunk of a world without them is marked as well.
        chunk.currentCaves = Chunk.GenerationType.Full;
        if (WorldData.Instance is not { hasCave: true, caveData: not null })
            return;
        try
        {
            chunk.InitBlockArray();
            if (IsDeep(chunk))
            {
                chunk.GenerateOwnCarvers();
                chunk.Carve();
                chunk.isNotHaveBlockData = false;
            }
            CarveConstructions(chunk);
        }
        catch (Exception error)
        {
            CrashReportLogger.SendException("CaveGeneration", error);
        }
    }

    static void CarveConstructions(Chunk chunk)
    {
        // The 3 by 3 by 3 chunks around and including this one. A shallow chunk goes through them
        // too, because a structure of a deep neighbour can reach into it.
        for (var place = 0; place < 27; place++)
        {
            if (chunk.GetAround(place) is not { } owner || !IsDeep(owner))
                continue;
            owner.GenerateOwnCarvers();
            foreach (var carver in owner.structureCarvers ?? [])
            {
                carver.Carve(chunk);
                // Only the owner's own pass adds inhabitants; otherwise a structure that spans
                // several chunks would be populated once for each.
                if (owner == chunk && StructureBuilder.IsHost)
                    (carver as GenericStructureCarver)?.AddInhabitants(chunk);
            }
        }
    }

    /// <summary>Whether the chunk is deep enough for caves. The required depth is greater under water and villages.</summary>
    static bool IsDeep(Chunk chunk)
    {
        // 0 means undecided; 1 and -1 are the kept answers, so the heights are sampled once.
        if (chunk.deepness == 0)
            chunk.deepness = (sbyte)(FindIsDeep(chunk) ? 1 : -1);
        return chunk.deepness > 0;
    }

    static bool FindIsDeep(Chunk chunk)
    {
        var water = PerlinNoise.WaterLevel;
        var (lowest, deepest) = (255, 0);
        for (var x = 0; x < 16; x += 3)
            for (var z = 0; z < 16; z += 3)
            {
                int height = PerlinNoise.GetHeightMap(chunk.position.X + x, chunk.position.Z + z);
                lowest = Math.Min(lowest, height);
                deepest = Math.Max(deepest, water - height);
            }
        var room = lowest - chunk.position.Y - 7 - WorldData.Instance!.caveData!.offsetSurface - (SurfaceMargin + 2 * deepest);
        // With lowest ground at 80, no offset and no water, a chunk at Y 32 has room 80 - 32 - 7 -
        // 16 = 25 and passes even under a village. At Y 48 room is 9, which passes only if no
        // village structure is near.
        if (room < 0)
            return false;
        var surroundings = new BoxShapeStruct();
        surroundings.Set(chunk.position + new Vector3Int(7, 15, 7), new Vector3(32));
        return room >= SurfaceMargin || !VillageSystemStandard.IsIntersectsAnyVillageStructure(surroundings);
    }
}
