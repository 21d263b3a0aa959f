/*
 * Manages the life of a creature's scene object. The template is a bare object, and Link gives it
 * a Creature, a view, a model and a collider. A peer without the creature asks the master through
 * SendDataRequest; SendSpawnedData answers, and OnRPC_RecieveSpawnedData builds and links a
 * mirror. Requests to spawn or despawn go to the master, whose handlers check the sender before
 * they act. Despawned undoes the links to rider, owner and active creatures.
 */
using System.Diagnostics.CodeAnalysis;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The networked scene object of a <see cref="Creature"/>: spawning, linking and removal.</summary>
public sealed partial class CreatureEntity : AgentEntity
{
    public const string TemplatePath = "Prefabs/Creatures/Creature/Creature";

    const float MaxPetSpawnDistance = 32;

    /// <summary>
    /// Filled by Spawned and emptied by Despawned, whether or not a creature is linked. Code that
    /// goes through it has to test IsLinked before it touches the creature.
    /// </summary>
    static readonly HashSet<CreatureEntity> spawned = [];

    /// <summary>Null until <see cref="AgentEntity.IsLinked"/>.</summary>
    public Creature creature = null!;

    /// <summary>Everything visible, and the collider.</summary>
    public SceneObject creatureGO = null!;
    /// <summary>
    /// Null until Link has run SpawnCollider.
    /// </summary>
    public BoxCollider? boxCollider;

    /// <summary>Includes those of inactive and dead creatures.</summary>
    public static IReadOnlyCollection<CreatureEntity> All => spawned;

    internal override Agent? LinkedAgent => creature;

    /// <summary>
    /// Runs once when the module loads. The set is static and would otherwise carry the entities of
    /// one world into the next.
    /// </summary>
    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += spawned.Clear;

    /// <summary>
    /// One template serves all kinds. The kind is unknown when the object is made, so the body
    /// stays empty until Link.
    /// </summary>
    public static void RegisterTemplate() => Template.Register(TemplatePath, static () =>
    {
        var root = new SceneObject("Creature");
        root.Add<CreatureEntity>().creatureGO = new SceneObject("Body", root.Transform);
        root.Add<NetworkObject>();
        return root;
    });

    /// <summary>Asks the master for a wild creature, which it grants to itself and to those who may run "add_mob".</summary>
    public static void SpawnCreatureLPC(int creatureId, Vector3Int spawnPosition) => RPC_SpawnCreature(NetworkManager.Instance?.Runner, creatureId, spawnPosition);

    /// <summary>Asks the master for a pet that belongs to the local player.</summary>
    public static void SpawnPetLPC(int creatureId, Vector3Int spawnPosition) => RPC_SpawnPet(NetworkManager.Instance?.Runner, creatureId, spawnPosition);

    /// <summary>Finds the creature that an object, such as that of its collider, belongs to.</summary>
    public static bool TryGetCreature(SceneObject? target, [NotNullWhen(true)] out CreatureEntity? creature) => (creature = target.OrNull()?.GetInParents<CreatureEntity>()) is not null;

    /// <summary>Ends the object on every peer, with a puff of smoke. Master only.</summary>
    public void DestroyLPC()
    {
        if (Runner is not { } runner)
            return;
        // Sent before the object is despawned, because the handler needs the creature and its
        // position for the smoke.
        RPC_Destroy();
        runner.Despawn(Object);
    }

    /// <summary>Removes the creature for good. Only the owner of a pet and the master may.</summary>
    public void DespawnLPC()
    {
        // Checks only that there is a network session; OnRPC_Despawn decides on the master whether
        // the sender may do this.
        if (Runner is not null)
            RPC_Despawn();
    }

    internal override void SendSpawnedData(PlayerRef reciever)
    {
        var stats = creature.creatureStats;
        // The visible state travels inside the motion, where OnRPC_SyncMotion reads it back.
        RPC_RecieveSpawnedData(reciever, stats.id, stats.health, stats.isWasSpawnedNearPlayer, stats.destroyOnDeath, CaptureFirst(creature, (int)creature.visibleState, creature.IsDangerous()));
        creature.ServerChecker?.SendFullData(reciever);
    }

    /// <summary>
    /// The order matters. The creature is set first because the later steps read it, and the model
    /// comes before the collider because the definition's HitBox is only measured when LoadModel
    /// first runs.
    /// </summary>
    internal void Link(Creature target)
    {
        (creature, target.creatureEntity) = (target, this);
        Name = target.CreatureData.Name;
        CreateView(target);
        SpawnModel();
        SpawnCollider();
    }

    protected override void Spawned()
    {
        // Added first, so that the entity is already listed while base.Spawned runs.
        spawned.Add(this);
        base.Spawned();
    }

    protected override void Despawned()
    {
        spawned.Remove(this);
        // An entity that never received its creature has nothing more to undo.
        if (!IsLinked)
            return;
        // The rider gets off while the creature still has its entity; that reference is cleared at
        // the end.
        if (creature.usedAsMount)
            creature.masterPlayer?.Dismount();
        // The list is keyed by title, so a newer pet of the same kind may have taken the entry. It
        // is removed only if it still points to this entity.
        if (creature.masterPlayer is { } owner && owner.PetList.GetValueOrDefault(creature.CreatureData.title) == this)
            owner.PetList.Remove(creature.CreatureData.title);
        CreatureSystem.RemoveActiveCreature(creature, isAlsoHide: false);
        creature.creatureEntity = null;
    }

    protected override void SendDataRequest() => RPC_ResponseSpawnedData();

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private static partial void RPC_SpawnCreature(Runner? runner, int creatureId, Vector3Int spawnPosition);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private static partial void RPC_SpawnPet(Runner? runner, int creatureId, Vector3Int spawnPosition);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent, ReceiversOnly = true)]
    private partial void RPC_ResponseSpawnedData();

    [RemoteCall(To.Player, From = From.Master, Rate = Rate.Crowd, ReceiversOnly = true)]
    private partial void RPC_RecieveSpawnedData(PlayerRef target, int creatureId, float creatureHealth, bool isWasSpawnedNearPlayer, bool destroyOnDeath, AgentMotion motion);

    [RemoteCall(To.All, From = From.Master, Rate = Rate.Crowd)]
    private partial void RPC_Destroy();

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private partial void RPC_Despawn();

    static void OnRPC_SpawnCreature(int creatureId, Vector3Int spawnPosition, CallInfo call)
    {
        // Nothing is spawned unless both checks pass. If SpawnCreatureAt returns null, the
        // assignment of the source is skipped.
        if (NetworkManager.MayRun(call, "add_mob") && NetworkManager.AllowsSpawn(call))
            CreatureSystem.SpawnCreatureAt(spawnPosition, creatureId)?.source = NetworkManager.GetAddress(call);
    }

    /// <summary>
    /// Gives the sender a pet in place of any earlier one of the same kind. A request from the
    /// master's own peer skips the CanBePet test, but not the others. The earlier pets are copied
    /// to an array first, because despawning can change the set that is being searched.
    /// </summary>
    static void OnRPC_SpawnPet(int creatureId, Vector3Int spawnPosition, CallInfo call)
    {
        if (CreatureDataBase.Get(creatureId) is not { } data || !call.IsLocal && !CanBePet(data) || PlayerEntity.GetPlayerByRef(call.Sender) is not { } owner
            || !owner.CanReach(spawnPosition, MaxPetSpawnDistance) || !NetworkManager.AllowsSpawn(call))
            return;
        // Not from the owner's list, which is empty after they have come back.
        foreach (var previous in spawned.Where(pet => pet.IsLinked && pet.creature is { isPet: true } && pet.creature.CreatureData == data && pet.creature.IsOwnedBy(owner)).ToArray())
            previous.creature.Despawn();
        // The callback sets pet flag, source and owner, and SendToAll follows, so the data that
        // goes out already names the owner.
        CreatureSystem.SpawnCreatureAt(spawnPosition, creatureId, pet =>
        {
            pet.isPet = true;
            pet.source = NetworkManager.GetAddress(call);
            pet.SetOwner(owner);
        })?.creatureEntity.OrNull()?.SendToAll();
    }

    /// <summary>
    /// A kind that cannot be tamed still qualifies if an entry in the list of pet items refers to
    /// it.
    /// </summary>
    static bool CanBePet(CreatureData data) => data.canBeTamed || GameDataBase.Instance.petsItemDataList.Exists(product => product.creature?.id == data.id);

    void OnRPC_ResponseSpawnedData(CallInfo call)
    {
        // A request that arrives before the master's own entity is linked gets no answer.
        if (IsLinked && NetworkManager.CanAnswer(call, creature.Position))
            SendSpawnedData(call.Sender);
    }

    void OnRPC_RecieveSpawnedData(int creatureId, float creatureHealth, bool isWasSpawnedNearPlayer, bool destroyOnDeath, AgentMotion motion)
    {
        // A second answer finds the entity linked and is ignored, so a mirror is built only once.
        // The position is clamped to the world before its cell is looked up, and an unknown id or
        // a missing chunk leaves the entity unlinked.
        if (IsLinked || !WorldEntity.IsGameReady || CreatureData.CreateCreature(creatureId, Vector3Int.CellOf(Agent.ClampToWorld(motion.Position)), motion.RotationY) is not { } mirror)
            return;
        var stats = mirror.creatureStats;
        (stats.health, stats.isWasSpawnedNearPlayer, stats.destroyOnDeath) = (Math.Min(creatureHealth, mirror.MaxHealth), isWasSpawnedNearPlayer, destroyOnDeath);
        // Applied before Link, because SpawnModel lights the model by the cell that the creature
        // is in.
        motion.ApplyTo(mirror);
        Link(mirror);
        // The mirror starts out as Idle, and the next call then brings in the state and motion
        // that the master sent.
        CreatureSystem.ApplyClientStateToCreature(mirror, Creature.VisibleState.Idle);
        OnRPC_SyncMotion(motion);
        CreatureSystem.Client_AddActiveCreature(mirror);
        // A creature that died before this peer learned of it goes straight through the death
        // handler. This has to follow Client_AddActiveCreature, since the handler takes the
        // creature out of the active ones again.
        if (stats.IsDead)
            OnDyingRPC();
    }

    void OnRPC_Destroy()
    {
        // Peers on which the creature is hidden or its body inactive show no smoke.
        if (IsLinked && creature.specialUpdateMode != Agent.SpecialUpdateMode.Hide && creatureGO.ActiveSelf)
            SpawnDestroyParticle();
    }

    void OnRPC_Despawn(CallInfo call)
    {
        // A wild creature goes only at the master's request, a pet also at its owner's. The owner
        // is found from the sender of the call, not from anything the message says.
        if (IsLinked && (call.Sender == Runner!.MasterPlayer || creature.isPet && PlayerEntity.GetPlayerByRef(call.Sender) is { } sender && creature.IsOwnedBy(sender)))
            creature.Despawn();
    }
}
