namespace Tamberlyn.Game;

/// <summary>The order of the start-up steps. Later steps may use what earlier ones have prepared.</summary>
public enum StartOrder
{
    Settings,
    MaterialAnimations,
    GameDataBase,
    Locale,
    Recipes,
    Inventory,
    Creatures,
    Characters,
    Levels,
    Quests,
    LaunchCounter,
    Economy,
    StaticColliders,
    WorldData,
    LightTables,
    CustomMeshes,
    ContentPacks,
    Vehicles,
    FogKeyword,
}
