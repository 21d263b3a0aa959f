using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Spawning and despawning networked objects.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Command blocks spawn creatures and villagers for guests until the master simulates this many. A large village with its animals has half of it.</summary>
    const int MaxAgentsForSpawn = 300;

    /// <summary>How many the master simulates that the guests of one address have spawned. The eggs of others go on working.</summary>
    const int MaxAgentsPerAddress = 100;

    /// <summary>Including those that rest because no player is near. Whoever joins asks for the data of all.</summary>
    const int MaxRestingAgentsPerAddress = 500;

    /// <summary>Eggs hatch only in chunks with fewer. A save restores <see cref="SavedInhabitants.MaxPerChunk"/>, and the host's own animals could be among the rest.</summary>
    const int MaxInhabitantsForEggs = 100;

    /// <summary>Spawns a template that has a <typeparamref name="T"/>. Returns null if it has none, or outside a session.</summary>
    /// <param name="prefabPath">The template.</param>
    /// <param name="position">Its position.</param>
    /// <param name="rotation">Its rotation.</param>
    /// <param name="onBeforeSpawned">Sets networked properties before the other peers receive the object.</param>
    /// <param name="owner">The input authority; the master if omitted.</param>
    public static T? SpawnObject<T>(string prefabPath, Vector3 position, Quaternion rotation, Action<NetworkObject>? onBeforeSpawned = null, PlayerRef? owner = null)
        where T : Component
    {
        if (CurrentRunner is not { } runner)
            return null;
        var spawned = runner.Spawn(prefabPath, position, rotation, owner ?? runner.MasterPlayer, onBeforeSpawned);
        if (spawned?.Get<T>() is { } component)
            return component;
        runner.Despawn(spawned);
        Log.Error($"Cant find '{prefabPath}' prefab!");
        return null;
    }

    /// <summary>Spawns the creature or villager of a spawn egg. Master only.</summary>
    /// <param name="position">The cell.</param>
    /// <param name="creatureId">The id of the creature or villager type.</param>
    /// <param name="isCharacter">True for a villager.</param>
    /// <param name="tempEntity">It does not respawn after its death.</param>
    /// <param name="source">The address of the guest who spawns it.</param>
    public static void LPC_SpawnEntity(Vector3Int position, int creatureId, bool isCharacter, bool tempEntity, long source = 0)
    {
        Agent? agent = isCharacter ? CharacterSystem.SpawnCharacterAt(position, creatureId, tempEntity) : CreatureSystem.SpawnCreatureAt(position, creatureId, creature =>
        {
            creature.creatureStats.destroyOnDeath = tempEntity;
            // A guest's beasts don't wait for whoever comes next.
            creature.creatureStats.isWasSpawnedNearPlayer = source != 0 && creature.CreatureData.behaviourType == CreatureData.BehaviourType.Enemy;
        });
        agent?.source = source;
        agent?.Entity.OrNull()?.SendToAll();
    }

    /// <summary>Whether the guests of an address may spawn another creature or villager; 0 if nobody can tell whose it is.</summary>
    internal static bool HasRoomForAgents(long source = 0)
    {
        var agents = CreatureSystem.AllActiveCreatures.Concat<Agent>(CharacterSystem.AllActiveCharacters);
        if (source == 0)
            return agents.Count() < MaxAgentsForSpawn;
        var all = CreatureEntity.All.Concat<AgentEntity>(CharacterEntity.All);
        return agents.Count(agent => agent.source == source) < MaxAgentsPerAddress && all.Count(entity => entity.LinkedAgent?.source == source) < MaxRestingAgentsPerAddress;
    }

    /// <summary>Limits count the guests of one address together. 0 for the master.</summary>
    internal static long GetAddress(CallInfo call) => call.Runner?.GetAddressId(call.Sender) ?? 0;

    /// <summary>Limits how many creatures another player can spawn. Call it once for each request.</summary>
    public static bool AllowsSpawn(CallInfo call) => call.IsLocal
        || HasRoomForAgents(GetAddress(call)) && (WorldEntity.Instance is { modeData.noHealth: true } || Instance?.GetPeer(call.Sender).SurvivalEggs.TryTake(1) == true);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    public static partial void RPC_SpawnEntity(Runner? runner, Vector3Int position, int creatureId, bool isCharacter);

    static void OnRPC_SpawnEntity(Vector3Int position, int creatureId, bool isCharacter, CallInfo call)
    {
        if (FindHeldEgg(call.Sender, creatureId, isCharacter) is not { } egg)
            return;
        if (!BuildRights.IsProtected(position) && CanUse(call.Sender, position)
            && ChunkProvider.SafeGet(position.X, position.Y, position.Z) is { } chunk && chunk.creatures.Count + chunk.characters.Count < MaxInhabitantsForEggs && AllowsSpawn(call))
            BlockTickSystemMK2.RunFrom(PlayerEntity.GetPlayerByRef(call.Sender)!.KnownPosition, () => LPC_SpawnEntity(position, creatureId, isCharacter, tempEntity: true, GetAddress(call)));
        else
            RPC_ReturnItem(call.Runner, call.Sender, egg.GetID(), 0);
    }

    static ItemEggData? FindHeldEgg(PlayerRef player, int creatureId, bool isCharacter) => PlayerEntity.GetPlayerByRef(player) is { hand.Data: ItemEggData egg }
        && (isCharacter ? egg.characterData?.id : egg.creatureData?.id) == creatureId ? egg : null;
}
