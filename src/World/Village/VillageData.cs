namespace Tamberlyn.World;

/// <summary>Village generation settings: houses, inhabitants and terrain constraints.</summary>
public sealed class VillageData : EngineObject
{
    public bool isPreventGenerationOutOfWorld;

    /// <summary>Houses need room below and above, so that none stands on another.</summary>
    public bool isPreventGenerationAboveEachOther;
    public bool isClearAllBlocksAboveStructure;
    public bool isOverrideNearBlocksWithAir;
    public bool isFixGroundBelowStructureToGrass;

    /// <summary>Smooth the ground of villages and houses.</summary>
    public bool isFlatVillageTerritory;

    /// <summary>Initial size of a village; it grows as houses are added.</summary>
    public Vector3 defaultVillageSize = new(16, 16, 16);
    public int easyMinVillages;
    public int mediumMinVillages;
    public int hardMinVillages;
    public int easyMaxVillages;
    public int mediumMaxVillages;
    public int hardMaxVillages;
    public StructureProbability[] structures = [];
    public InhabitantData.CharacterProbability[] characters = [];
    public CreatureProbability[] creatures = [];
    public int maxSpawnHeight;
    public int minSpawnHeight;

    /// <summary>Max height range of a village's terrain.</summary>
    public int maxVillageHeightDifference;
    public int villageSmoothingRadius;
    public int houseSmoothingRadius;
    public int houseSmoothingOffset;
    public bool useAverageForUnderwaterVillages;
    public bool useNewSmoothing;

    /// <summary>Terrain lower than the water level plus this is not smoothed. A large negative value also smooths lake and river beds.</summary>
    public int noSmoothWaterLevel;
    public bool dontSpawnCharactersInWater;

    /// <summary>Zero for no limit.</summary>
    public Vector3Int maximumVillageSize;

    /// <summary>Max distance from a house outside the village's bounds to the nearest other house.</summary>
    public float maxOutsideHouseDistance;

    /// <summary>A house type and its min and max count.</summary>
    public sealed class StructureProbability
    {
        public Vector2Int minMax;
        public StructureData? structure;
    }

    public sealed class CreatureProbability
    {
        public Vector2Int minMax;
        public InhabitantData? character;
    }
}
