namespace Tamberlyn.World;

/// <summary>Makes the plants of structures (glades, groves, kelp) follow the terrain instead of floating above slopes.</summary>
public static partial class StructureBuilder
{
    static bool HasPlantsOnGround(StructureData structure)
    {
        for (var x = 0; x < structure.sizeX; x++)
            for (var z = 0; z < structure.sizeZ; z++)
                if (IsPlantOnGround(structure, x, z))
                    return true;
        return false;
    }

    /// <summary>The vertical offset that puts a column's plants on the ground; null if they cannot grow there.</summary>
    static int? GetPlantHeightOffset(PlacedStructure placed, Vector3Int corner, int x, int z)
    {
        if (!IsPlantOnGround(placed.Data, x, z))
            return 0;
        var plant = GetFlattenedHeight(corner.X + x, corner.Z + z) + 1;
        var isUnderwater = placed.Anchor.Y > PerlinNoise.WaterLevel && plant < PerlinNoise.WaterLevel;
        var rise = plant - placed.Anchor.Y;
        return isUnderwater || Math.Abs(rise) > MaxDownwardExtent ? null : rise;
    }

    /// <summary>Removes a plant whose ground block is carved away by the structure, such as a ruin dug into a slope.</summary>
    static void RemovePlantOverHole(Chunk chunk, StructureData structure, Vector3Int corner, int x, int z)
    {
        var plant = new Vector3Int(corner.X + x, GetFlattenedHeight(corner.X + x, corner.Z + z) + 1, corner.Z + z);
        var y = plant.Y - 1 - corner.Y;
        if ((uint)y < structure.sizeY && (uint)(plant.Y - chunk.position.Y) < 16
            && structure.dataV2[structure.IndexOf(x, y, z)] is BlockDataBase.AirID or BlockDataBase.WaterID or BlockDataBase.LavaID
            && BlockDataBase.Get(BlockProvider.GetIgnorePerlin(plant)) is { shape: BlockShape.Plant })
            TryWriteBlock(chunk, plant, BlockDataBase.AirID, isUndergroundOnly: false);
    }

    /// <summary>Whether the column begins with a plant at the height of the pivot.</summary>
    static bool IsPlantOnGround(StructureData structure, int x, int z)
    {
        for (var y = 0; y < structure.pivotY; y++)
            if (structure.dataV2[structure.IndexOf(x, y, z)] != BlockDataBase.EmptyID)
                return false;
        return structure.pivotY < structure.sizeY && structure.dataV2[structure.IndexOf(x, structure.pivotY, z)] is not BlockDataBase.EmptyID and var block
            && BlockDataBase.Get(block) is { shape: BlockShape.Plant or BlockShape.SeaPlant };
    }
}
