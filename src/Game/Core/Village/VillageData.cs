namespace Tamberlyn.Game;

/// <summary>Which houses and people make a village, and how it lies in the land.</summary>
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

    /// <summary>The size with which a village begins; it grows with its houses.</summary>
    public Vector3 defaultVillageSize = new(16, 16, 16);
    public int easyMinVillages;
    public int mediumMinVillages;
    public int hardMinVillages;
    public int easyMaxVillages;
    public int mediumMaxVillages;
    public int hardMaxVillages;
    public StructureProbability[] structures = [];
    public CharacterData.CharacterProbability[] characters = [];
    public CreatureProbability[] creatures = [];
    public int maxSpawnHeight;
    public int minSpawnHeight;

    /// <summary>How much the ground of a village may rise and fall.</summary>
    public int maxVillageHeightDifference;
    public int villageSmoothingRadius;
    public int houseSmoothingRadius;
    public int houseSmoothingOffset;
    public bool useAverageForUnderwaterVillages;
    public bool useNewSmoothing;

    /// <summary>Ground lower than this above the water stays as it is; far below 0, the beds of lakes and rivers are levelled too.</summary>
    public int noSmoothWaterLevel;
    public bool dontSpawnCharactersInWater;

    /// <summary>Zero for no limit.</summary>
    public Vector3Int maximumVillageSize;

    /// <summary>How far a house outside the village may stand from its nearest neighbour.</summary>
    public float maxOutsideHouseDistance;

    /// <summary>A kind of house and how many of it there are.</summary>
    public sealed class StructureProbability
    {
        public Vector2Int minMax;
        public StructureData? structure;
    }

    public sealed class CreatureProbability
    {
        public Vector2Int minMax;
        public CreatureData? character;
    }
}
