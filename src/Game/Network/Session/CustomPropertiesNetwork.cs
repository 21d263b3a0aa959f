/*
 * Carries the master's world settings to the other peers through networked properties. Register
 * supplies the template that the object is built from. When it spawns, Spawned publishes Instance,
 * lets the peer with state authority copy its SessionManager values in Fill, and then raises
 * IsSpawned. A reader should wait for IsSpawned before it relies on a setting, IsValid or
 * IsChosenLand. After that, NetworkTick keeps the day count in step with the clock.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Replicates the world settings to all peers. Each master fills it once from <see cref="SessionManager"/>, so that joining
/// players generate the same terrain.
/// </summary>
public sealed partial class CustomPropertiesNetwork : NetworkBehaviour
{
    public const string Path = "Prefabs/Network/CustomPropertiesNetwork";

    [Networked(Capacity = 16)] public partial string WorldName { get; set; }
    [Networked] public partial bool PvP { get; set; }
    [Networked] public partial int WorldSeed { get; set; }
    [Networked] public partial int PlayerCount { get; set; }
    /// <summary>
    /// Travels as a plain int, like WorldMode, WorldType and WorldDifficulty, so a number that the
    /// enum doesn't define can arrive. IsValid casts each of the four back and turns such numbers
    /// down.
    /// </summary>
    [Networked] public partial int WorldSize { get; set; }
    [Networked] public partial int WorldMode { get; set; }
    [Networked] public partial int WorldBiome { get; set; }
    [Networked] public partial int WorldWeather { get; set; }
    [Networked] public partial bool BlockRiversGeneration { get; set; }
    [Networked] public partial bool DeleteCreaturesOnStart { get; set; }
    [Networked] public partial bool EnableWater { get; set; }
    [Networked] public partial int WorldType { get; set; }
    [Networked] public partial bool WorldOnline { get; set; }
    [Networked] public partial int WorldDifficulty { get; set; }
    [Networked] public partial bool EnableTrees { get; set; }
    [Networked] public partial bool EnablePlants { get; set; }
    /// <summary>
    /// IsChosenLand leaves out this setting and EnableCharacters: a session that differs in animals
    /// still counts as the chosen land, one that differs in EnableTrees doesn't.
    /// </summary>
    [Networked] public partial bool EnableAnimals { get; set; }
    [Networked] public partial bool EnableCharacters { get; set; }
    [Networked] public partial bool EnableStructures { get; set; }
    [Networked] public partial bool EnableCaves { get; set; }
    [Networked] public partial bool EnableOres { get; set; }
    /// <summary>
    /// From 0 to 1, both included, or IsValid is false. NetworkTick doesn't update it, so it tells
    /// the time at which the master filled the settings, not the current one.
    /// </summary>
    [Networked] public partial float WorldDayTimeValue { get; set; }
    [Networked] public partial byte WorldDaysPassedValue { get; set; }
    [Networked] public partial bool WorldLoaded { get; set; }
    [Networked(Capacity = 64)] public partial string BasedOnSnapshot { get; set; }
    [Networked] public partial Vector3Int SpecificSpawnPosition { get; set; }
    [Networked] public partial bool SpawnBots { get; set; }
    [Networked] public partial bool OfficialServerValue { get; set; }

    /// <summary>The content packs that the master uses; see <see cref="AddonSystem.AddMasterAddons"/>.</summary>
    [Networked(Capacity = 255)] public partial string Addons { get; set; }

    /// <summary>See <see cref="GenerationSettings.version"/>.</summary>
    [Networked] public partial int GenerationVersion { get; set; }

    /// <summary>
    /// Set in Spawned and cleared in OnDestroy, not in Despawned. An instance found here can
    /// therefore have IsSpawned false, so check both.
    /// </summary>
    public static CustomPropertiesNetwork? Instance { get => field.OrNull(); private set; }

    /// <summary>Whether the settings can be read: from their arrival until the session ends.</summary>
    public bool IsSpawned { get; private set; }

    /// <summary>False if the master sent values from which no world can be built.</summary>
    public bool IsValid =>
        Enum.IsDefined((WorldSize)WorldSize) && Enum.IsDefined((WorldType)WorldType) && Enum.IsDefined((WorldMode)WorldMode)
        && Enum.IsDefined((WorldDifficulty)WorldDifficulty) && WorldBiome >= 0 && GenerationVersion >= 0 && GenerationVersion <= GenerationSettings.LatestVersion && WorldDayTimeValue is >= 0 and <= 1;

    /// <summary>
    /// Whether this is the land of the shared template that the player has chosen. Otherwise, newcomers would see another land than those who were there,
    /// once there is another master.
    /// </summary>
    public bool IsChosenLand => !SessionManager.IsGlobalOnlineWorld
        || (WorldSeed, WorldSize, WorldType, WorldBiome, BasedOnSnapshot, GenerationVersion, SpecificSpawnPosition)
            == (SessionManager.WorldSeed, SessionManager.WorldSize, SessionManager.WorldType, SessionManager.WorldBiome, SessionManager.BasedOnSnapshot, SessionManager.GenerationVersion, SessionManager.FileSpecificPosition)
        && (BlockRiversGeneration, EnableWater, EnableTrees, EnablePlants, EnableStructures, EnableCaves, EnableOres)
            == (SessionManager.BlockRiversGeneration, SessionManager.EnableWater, SessionManager.EnableTrees, SessionManager.EnablePlants, SessionManager.EnableStructures, SessionManager.EnableCaves, SessionManager.EnableOres);

    public static void Register() => Template.Register(Path, static () =>
    {
        var root = new SceneObject(nameof(CustomPropertiesNetwork));
        root.Add<CustomPropertiesNetwork>();
        root.Add<NetworkObject>();
        return root;
    });

    protected override void Spawned()
    {
        Instance = this;
        // The other peers must not fill: their SessionManager holds their own choice, which
        // IsChosenLand compares with what the master sent.
        if (HasStateAuthority)
            Fill();
        // Comes after Fill, so that code on the master that waits for this flag doesn't read
        // unfilled settings.
        IsSpawned = true;
    }

    protected override void Despawned() => IsSpawned = false;

    /// <summary>Guests don't count the days themselves, or friends who die side by side could respawn far apart (<see cref="RespawnPointFinder"/>).</summary>
    protected override void NetworkTick()
    {
        // Without a clock, the count is copied in neither direction; a later tick catches up.
        if (LightDayNight.Instance.OrNull() is not { } clock)
            return;
        // The authority decides the direction. A guest's clock is overwritten on each tick, while
        // the master writes just when its day changes, say from 7 to 8. A guest that gains
        // authority on day 12 already has 12 on its clock and goes on from there.
        if (!HasStateAuthority)
            clock.daysPassed = WorldDaysPassedValue;
        else if (WorldDaysPassedValue != clock.daysPassed)
            WorldDaysPassedValue = clock.daysPassed;
    }

    protected override void OnDestroy()
    {
        // If a newer object has spawned before this one is destroyed, Instance belongs to that one
        // and has to stay.
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    /// <summary>
    /// SessionManager must be complete before the object spawns, as later changes there aren't
    /// copied. A new setting that shapes the land also belongs in both sides of the comparison in
    /// IsChosenLand, and one with a limited range in IsValid.
    /// </summary>
    void Fill()
    {
        WorldName = SessionManager.WorldName;
        PvP = SessionManager.PvP;
        WorldSeed = SessionManager.WorldSeed;
        PlayerCount = SessionManager.PlayerCount;
        WorldSize = SessionManager.WorldSize;
        WorldMode = SessionManager.WorldMode;
        WorldBiome = SessionManager.WorldBiome;
        WorldWeather = SessionManager.WorldWeather;
        WorldOnline = SessionManager.WorldOnline;
        BlockRiversGeneration = SessionManager.BlockRiversGeneration;
        EnableWater = SessionManager.EnableWater;
        WorldType = SessionManager.WorldType;
        WorldDifficulty = SessionManager.WorldDifficulty;
        EnableTrees = SessionManager.EnableTrees;
        EnablePlants = SessionManager.EnablePlants;
        EnableAnimals = SessionManager.EnableAnimals;
        EnableCharacters = SessionManager.EnableCharacters;
        EnableStructures = SessionManager.EnableStructures;
        EnableCaves = SessionManager.EnableCaves;
        EnableOres = SessionManager.EnableOres;
        WorldDayTimeValue = SessionManager.WorldDayTimeValue;
        WorldDaysPassedValue = SessionManager.WorldDaysPassed;
        WorldLoaded = SessionManager.WorldLoaded;
        BasedOnSnapshot = SessionManager.BasedOnSnapshot;
        SpecificSpawnPosition = SessionManager.FileSpecificPosition;
        SpawnBots = SessionManager.SpawnBots;
        OfficialServerValue = SessionManager.OfficialServerValue;
        Addons = AddonSystem.GetReplicatedList();
        // A guest checks this against its own LatestVersion: if the master sends 5 and the guest
        // knows versions up to 4, IsValid is false on the guest.
        GenerationVersion = SessionManager.GenerationVersion;
    }
}
