namespace Tamberlyn.World;

/// <summary>Underground generation: rock layers and ore veins.</summary>
public static partial class BlockProvider
{
    /// <summary>Fills an underground cell of the chunk with the block of its rock layer.</summary>
    public static void GenerateOre(int x, int worldY, int z, int surfaceHeight, int sandWidth, Chunk chunk)
    {
        if (FindLayer(worldY, surfaceHeight, sandWidth) is not { } layer)
            return;
        var block = layer.blockData!;
        if (TrySpawnRock(x, z, surfaceHeight) && GenerationSettings.Current!.biome.mountainData is { mountainBlock: { } rock } mountain && WorldData.IsAboveLayer(layer.aboveId, (byte)rock.id))
            block = GetRock(mountain, x, worldY, z)!;
        chunk.blocks![ChunkCells.IndexOf(x, worldY, z)] = (byte)block.id;
    }

    /// <summary>
    /// Randomly starts an ore vein at the cell. The vein can extend into the chunks at +x, +y and +z, which apply their part in
    /// <see cref="ChunkGeneration.CreateOreData"/>.
    /// </summary>
    internal static bool TryGenerateProbabilityObjects(int x, int worldY, int z, Chunk chunk, float density, List<ProbabilityObject<OreHeap>> ores, OreVeins veins)
    {
        var random = chunk.randomBlock;
        if (ores.Count == 0 || random.Next(0, 1000) > (int)(density * 1000) || !ProbabilityUtil.GetDensityProbability(density, random)
            || IsInCliffFace(new(x, worldY, z)))
            return false;
        var ore = ProbabilityUtil.GetObjectProbability(ores, random);
        var id = (byte)ore.block!.id;
        var cell = new Vector3Int(x & 15, worldY & 15, z & 15);
        veins.Add(cell, id);
        var steps = ore.size.X + (ore.size.Y - ore.size.X) % random.Next(1, 1000);
        for (; steps > 0; steps--)
        {
            cell += LightConstant.Directions[random.Next(1, 1000) % 6];
            if ((cell.X | cell.Y | cell.Z) < 0)
                continue;
            if ((cell.X | cell.Y | cell.Z) > 31 || !IsUnderground(chunk.position + cell))
                return true;
            veins.Add(cell, id);
        }
        return true;
    }

    /// <summary>The layer of a cell; null above the ground and below the world.</summary>
    internal static LayerData? FindLayer(int worldY, int surfaceHeight, int sandWidth)
    {
        var depth = surfaceHeight - sandWidth;
        return worldY < 1 || worldY >= depth - 1 ? null : WorldData.DepthToLayer[(int)(255f / depth * (depth - worldY))];
    }

    static bool IsUnderground(Vector3Int cell)
    {
        if (cell.Y < 2 || BlockUtil.IsOutsideWorld(cell) || IsInCliffFace(cell))
            return false;
        var height = PerlinNoise.GetHeightMap(cell.X, cell.Z);
        return GenerationSettings.Current!.biome.isDoubleSurfaceDepth ? cell.Y <= height - 3 : cell.Y < height;
    }

    /// <summary>There, single ore blocks would look like holes from afar, and appear only when a player comes near.</summary>
    static bool IsInCliffFace(Vector3Int cell) =>
        PerlinNoise.IsCliff(cell.X, cell.Z) && cell.Y > PerlinNoise.GetHeightMap(cell.X, cell.Z) - LandmarkBuilder.GetFall(cell.X, cell.Z, 1);
}
