namespace Tamberlyn.World;

/// <summary>Holds the current world's village plan and builds each chunk's part of it.</summary>
public sealed class VillageSystemStandard
{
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
            Build(chunk, house, system.villageData);
        plan.houses.Clear();
        // Keep the plan until its villagers have spawned.
        if (plan.characters.Count == 0)
            system.RemoveVillageChunk(chunk.id);
    }

    /// <summary>Whether the chunk is still to get villagers from its village's plan.</summary>
    public static bool HasPendingCharacters(Chunk chunk) => chunk is { isCharacterDataCreated: false, isCharacterSaveDictionaryContainsKey: false }
        && GenerationSettings.Current is { isGenerateCharacters: true } && Instance?.villageSystem.GetVillageChunk(chunk.id) is { characters.Count: > 0 };

    static void Build(Chunk chunk, VillageStructure house, VillageData? village)
    {
        if (village is { isFixGroundBelowStructureToGrass: true })
            for (var x = Math.Max(house.Corner.X, chunk.position.X); x < Math.Min(house.Corner.X + house.Size.X, chunk.position.X + 16); x++)
                for (var z = Math.Max(house.Corner.Z, chunk.position.Z); z < Math.Min(house.Corner.Z + house.Size.Z, chunk.position.Z + 16); z++)
                    FixGround(chunk, new(x, house.Corner.Y, z));
        house.WriteTo(chunk.position, Vector3Int.One * 16, village, (cell, block, state) =>
        {
            if (block == BlockDataBase.AirID && chunk.GetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15) == BlockDataBase.AirID)
                return;
            BlockProvider.SetAsBuilding(chunk, cell.X, cell.Y, cell.Z, block, true);
            StructureBuilder.SetState(chunk, cell, block, state);
            if (block == BlockDataBase.Instance.chest.id)
                WorldHost.Effects.FillChest(cell, house._data);
        });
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
