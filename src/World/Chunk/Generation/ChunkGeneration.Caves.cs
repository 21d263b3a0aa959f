/*
 * Carves a chunk in two passes: its own carvers, if it lies deep enough, and then the structure
 * carvers of all loaded chunks in its 3 × 3 × 3 neighbourhood. The depth verdict is cached in each
 * chunk, because neighbours ask for it too. An exception is reported and ends the carving of that
 * chunk only.
 */
namespace Tamberlyn.World;

/// <summary>Cave generation. Each chunk carves only its own cells, including its part of cave structures that start in a neighbor.</summary>
public static partial class ChunkGeneration
{
    /// <summary>Minimum distance in blocks between caves and the surface; doubled below villages.</summary>
    const int SurfaceMargin = 16;

    public static void CarveCaves(Chunk chunk)
    {
        if (chunk.currentCaves == Chunk.GenerationType.Full && (chunk.isFilledBlockData || chunk.isWasPreviouslyHidden))
            return;
        chunk.currentCaves = Chunk.GenerationType.Full;
        if (WorldData.Instance is not { hasCave: true, caveData: not null })
            return;
        try
        {
            // Needed even for a shallow chunk, since a structure from a deeper neighbour can reach
            // into it.
            chunk.InitBlockArray();
            if (IsDeepEnoughForCaves(chunk))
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
        for (var index = 0; index < 27; index++)
        {
            if (chunk.GetNeighborhoodChunk(index) is not { } owner || !IsDeepEnoughForCaves(owner))
                continue;
            owner.GenerateOwnCarvers();
            foreach (var carver in owner.structureCarvers ?? [])
            {
                carver.Carve(chunk);
                // Only the owner adds inhabitants, or a structure that spans several chunks would
                // get them once per chunk.
                if (owner == chunk && StructureBuilder.IsHost)
                    (carver as GenericStructureCarver)?.AddInhabitants(chunk);
            }
        }
    }

    /// <summary>Whether the chunk is deep enough for caves. The required depth is greater under water and villages.</summary>
    static bool IsDeepEnoughForCaves(Chunk chunk)
    {
        if (chunk.caveDepthState == 0)
            chunk.caveDepthState = (sbyte)(ComputeIsDeepEnoughForCaves(chunk) ? 1 : -1);
        return chunk.caveDepthState > 0;
    }

    static bool ComputeIsDeepEnoughForCaves(Chunk chunk)
    {
        var water = PerlinNoise.WaterLevel;
        var (minHeight, maxWaterDepth) = (255, 0);
        for (var x = 0; x < 16; x += 3)
            for (var z = 0; z < 16; z += 3)
            {
                int height = PerlinNoise.GetHeightMap(chunk.position.X + x, chunk.position.Z + z);
                minHeight = Math.Min(minHeight, height);
                maxWaterDepth = Math.Max(maxWaterDepth, water - height);
            }
        // With minHeight 64, no water and offsetSurface 0, a chunk at y 16 has clearance 64 - 16 -
        // 7 - 16 = 25 and always passes. At y 32 it has 9 and passes only away from villages; at y
        // 48 it has -7 and fails. Each block of water depth costs two blocks of clearance.
        var clearance = minHeight - chunk.position.Y - 7 - WorldData.Instance!.caveData!.offsetSurface - (SurfaceMargin + 2 * maxWaterDepth);
        if (clearance < 0)
            return false;
        var surroundings = new BoxShapeStruct();
        surroundings.Set(chunk.position + new Vector3Int(7, 15, 7), new Vector3(32));
        return clearance >= SurfaceMargin || !VillageSystemStandard.IsIntersectsAnyVillageStructure(surroundings);
    }
}
