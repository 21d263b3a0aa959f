namespace Tamberlyn.World;

/// <summary>Holds the current world's village plan and builds each chunk's part of it.</summary>
public sealed class VillageSystemStandard
{
    /// <summary>Cells above a house that are cleared of trees and slopes.</summary>
    internal const int ClearedHeight = 32;

    /// <summary>Null until a world is loaded.</summary>
    public static VillageSystemStandard? Instance { get; private set; }

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => Instance = null;

    public required VillageSystem villageSystem { get; init; }

    /// <summary>Plans the villages. Runs once for each world, before any chunk is generated.</summary>
    public static void Init()
    {
        var world = GenerationSettings.Current!;
        var system = new VillageSystem(world.isGenerateStructures ? world.biome.villageData : null, world.seed);
        Instance = new VillageSystemStandard { villageSystem = system };
        system.GenerateVillages(WorldData.Instance is { hasCharacters: true });
        if (world.isGenerateLandmarks && world.biome.landmarkData is { } landmarks)
            LandmarkBuilder.Build(landmarks, world.seed, system.villages);
        system.GeneratePortals(world.isGenerateStructures ? world.biome.portal?.ForVersion(world.version) : null);
    }

    public static bool IsIntersectsAnyVillageStructure(BoxShapeStruct box) => Instance is { } standard && standard.villageSystem.IsIntersectsAnyHouse(box);

    /// <summary>Builds the chunk's part of the houses that overlap it.</summary>
    public static void Build(Chunk chunk)
    {
        if (Instance?.villageSystem is not { } system || system.GetVillageChunk(chunk.id) is not { } plan)
            return;
        foreach (var house in plan.houses)
            Build(chunk, house, system.villageData ?? new VillageData());
        plan.houses.Clear();
        // Keep the plan until its villagers have spawned.
        if (plan.characters.Count == 0)
            system.RemoveVillageChunk(chunk.id);
    }

    /// <summary>Whether the chunk is still to get villagers from its village's plan.</summary>
    public static bool HasPendingCharacters(Chunk chunk) => chunk is { isCharacterDataCreated: false, isCharacterSaveDictionaryContainsKey: false }
        && GenerationSettings.Current is { isGenerateCharacters: true } && Instance?.villageSystem.GetVillageChunk(chunk.id) is { characters.Count: > 0 };

    static void Build(Chunk chunk, VillageStructure house, VillageData data)
    {
        var structure = house._data;
        var corner = house.Origin;
        var first = corner - chunk.position;
        for (var x = Math.Max(-first.X, 0); x < structure.sizeX && first.X + x < 16; x++)
            for (var z = Math.Max(-first.Z, 0); z < structure.sizeZ && first.Z + z < 16; z++)
            {
                if (data.isFixGroundBelowStructureToGrass)
                    FixGround(chunk, house.Corner + new Vector3Int(x, 0, z));
                var height = structure.sizeY + (data.isClearAllBlocksAboveStructure ? ClearedHeight : 0);
                for (var y = Math.Max(-first.Y, 0); y < height && first.Y + y < 16; y++)
                    Write(chunk, structure, corner, x, y, z, data.isOverrideNearBlocksWithAir);
            }
    }

    static void Write(Chunk chunk, StructureData structure, Vector3Int corner, int x, int y, int z, bool fillEmptyWithAir)
    {
        var cell = corner + new Vector3Int(x, y, z);
        var isInside = y < structure.sizeY;
        var index = isInside ? structure.IndexOf(x, y, z) : 0;
        var block = isInside ? structure.dataV2[index] : (ushort)BlockDataBase.AirID;
        if (block == BlockDataBase.EmptyID)
        {
            // No grass grows on paths and floors.
            var isOnFloor = structure.pivotY > 0 && structure.dataV2[structure.IndexOf(x, structure.pivotY - 1, z)] != BlockDataBase.EmptyID;
            if (y < structure.pivotY || !fillEmptyWithAir && !isOnFloor)
                return;
            block = BlockDataBase.AirID;
        }
        if (block == BlockDataBase.AirID && chunk.GetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15) == BlockDataBase.AirID)
            return;
        BlockProvider.SetAsBuilding(chunk, cell.X, cell.Y, cell.Z, block, true);
        StructureBuilder.SetState(chunk, cell, block, isInside && block != BlockDataBase.AirID ? structure.GetState(index) : (byte)0);
        if (block == BlockDataBase.Instance.chest.id)
            WorldHost.Effects.FillChest(cell, structure);
    }

    /// <summary>Replaces bare dirt at the base of the house with the biome's surface block.</summary>
    static void FixGround(Chunk chunk, Vector3Int cell)
    {
        if (cell.Y < chunk.position.Y || cell.Y > chunk.position.Y + 15 || GenerationSettings.Current!.biome is not { surfaceBlock: { } surface } biome)
            return;
        int block = chunk.GetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15);
        if (block == biome.groundBlock?.id || block == WorldData.DepthToLayer[255]?.blockData?.id)
            chunk.SetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15, (ushort)surface.id, true);
    }
}
