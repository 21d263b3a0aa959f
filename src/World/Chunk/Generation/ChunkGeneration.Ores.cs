/*
 * Fills the underground cells of a chunk either fully, with sea bed and veins, or in a simple form
 * with layers only. Both variants start with BeginOres, which skips finished work and allocates
 * the blocks, and end with FinishOres, which builds the underground structures and flags the chunk
 * so that player edits are applied again. Veins are computed once per owning chunk, on the first
 * request by it or a neighbour, and then shared.
 */
namespace Tamberlyn.World;

/// <summary>
/// Underground layers and ores. Veins cross chunk borders; each chunk reads its neighbors' veins and writes only its own cells,
/// so the result does not depend on generation order.
/// </summary>
public static partial class ChunkGeneration
{
    /// <summary>Generates the layers, the ores and the sea bed.</summary>
    public static void CreateOreData(Chunk chunk)
    {
        if (!BeginOres(chunk, Chunk.GenerationType.Full))
            return;
        var biome = GenerationSettings.Current!.biome;
        var (shore, ground) = ((ushort)biome.shoreBlock!.id, (ushort)biome.groundBlock!.id);
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
            {
                var (worldX, worldZ) = (chunk.position.X + x, chunk.position.Z + z);
                int height = PerlinNoise.GetHeightMap(worldX, worldZ);
                var sand = GetSandWidth(biome, height);
                // On land everything goes through GenerateOre. Under water, with height 40, sand 3
                // and a single surface depth, bed is 35: cells up to 35 get layers, 36 and 37
                // ground, 38 and 39 shore.
                var bed = PerlinNoise.WaterLevel - height < 1 ? int.MaxValue : height - sand - (biome.isDoubleSurfaceDepth ? 3 : 2);
                for (var y = 0; y < 16 && chunk.position.Y + y < height; y++)
                {
                    var worldY = chunk.position.Y + y;
                    if (worldY <= bed)
                        BlockProvider.GenerateOre(worldX, worldY, worldZ, height, sand, chunk);
                    else if (worldY > 0)
                        chunk.blocks![x << 8 | y << 4 | z] = worldY > height - sand ? shore : ground;
                }
            }
        // Runs after the layers, because veins are written into the finished cells. The chunk's
        // own veins, mask 0, come last.
        if (GenerationSettings.Current!.isGenerateOres)
            for (var offsetMask = 7; offsetMask >= 0; offsetMask--)
                if (FindVeinOwner(chunk, offsetMask) is { } owner)
                    GetOrCreateVeins(owner).WriteTo(chunk.blocks!, offsetMask);
        FinishOres(chunk);
    }

    /// <summary>Generates only the layers, for distant chunks.</summary>
    public static void CreateOreDataSimple(Chunk chunk)
    {
        if (!BeginOres(chunk, Chunk.GenerationType.Simple))
            return;
        // Stops one cell lower than the full variant, leaving the top terrain cell as it is.
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
            {
                int height = PerlinNoise.GetHeightMap(chunk.position.X + x, chunk.position.Z + z);
                for (var y = 0; y < 16 && chunk.position.Y + y < height - 1; y++)
                    BlockProvider.GenerateOre(chunk.position.X + x, chunk.position.Y + y, chunk.position.Z + z, height, 0, chunk);
            }
        FinishOres(chunk);
    }

    static bool BeginOres(Chunk chunk, Chunk.GenerationType type)
    {
        // A full result also satisfies a simple request, but a simple one is redone when full ores
        // are wanted. This relies on the enum values rising from None through Simple to Full.
        if (chunk.currentOres >= type && (chunk.isFilledBlockData || chunk.isWasPreviouslyHidden))
            return false;
        chunk.currentOres = type;
        chunk.InitBlockArray();
        return true;
    }

    static void FinishOres(Chunk chunk)
    {
        StructureBuilder.BuildUnderground(chunk);
        chunk.isModifiedWithGeneration = true;
    }

    /// <summary>Thickness of the sand on the sea floor, proportional to the water depth.</summary>
    static int GetSandWidth(BiomeData biome, int height) => Math.Max((int)MathF.Round(biome.underwaterSandWidth * (PerlinNoise.WaterLevel - height)), 0);

    /// <summary>
    /// Walks one neighbour step for each set bit: 4 uses neighbors[0], 2 neighbors[2] and 1
    /// neighbors[4]. Mask 5 therefore goes through neighbors[0] and then that chunk's neighbors[4].
    /// Returns null if a chunk on the way is missing, and its veins are then left out.
    /// </summary>
    static Chunk? FindVeinOwner(Chunk chunk, int offsetMask)
    {
        var found = chunk;
        for (var axis = 0; axis < 3 && found is not null; axis++)
            if ((offsetMask & 4 >> axis) != 0)
                found = found.neighbors[axis * 2];
        return found;
    }

    static OreVeins GetOrCreateVeins(Chunk chunk)
    {
        if (chunk.oreVeins is { } existing)
            return existing;
        // Several neighbours may ask at once from different threads. The check is repeated inside
        // the lock, so one thread computes the veins and the others get the same object.
        lock (chunk)
            return chunk.oreVeins ??= CreateVeins(chunk);
    }

    static OreVeins CreateVeins(Chunk chunk)
    {
        var veins = new OreVeins();
        var biome = GenerationSettings.Current!.biome;
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
            {
                var (worldX, worldZ) = (chunk.position.X + x, chunk.position.Z + z);
                int height = PerlinNoise.GetHeightMap(worldX, worldZ);
                var sand = GetSandWidth(biome, height);
                // Veins start below the sand and the surface layers: with height 64 and no sand,
                // at y 60 or lower.
                for (var y = 0; y < 16 && chunk.position.Y + y < height - sand - 3; y++)
                    if (BlockProvider.FindLayer(chunk.position.Y + y, height, sand) is { } layer)
                        BlockProvider.TryGenerateProbabilityObjects(worldX, chunk.position.Y + y, worldZ, chunk, layer.oreDensity, layer.ores, veins);
            }
        return veins;
    }
}
