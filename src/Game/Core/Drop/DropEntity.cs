using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>A stack that lies in the world for a while. The master spawns it and grants the pick-up; every peer lets its own copy fall.</summary>
public sealed partial class DropEntity : NetworkManager.NetworkPredicted
{
    const string Path = "Prefabs/Drop/DropEntity";
    const string DeathPath = "Prefabs/Drop/DeathDropEntity";

    /// <summary>In seconds. Long enough to come back for what did not fit.</summary>
    const float LifeTime = 600;

    /// <summary>The same for what a player has lost by dying, who may first sleep, or look for a weapon.</summary>
    const float DeathLifeTime = 3600;

    /// <summary>The largest horizontal offset from the center of a cell. It keeps a drop within one column, so a wall beside it never lifts it.</summary>
    const float MaxOffset = 0.24f;

    /// <summary>Limits the drops of the master: beyond it, an old one makes room for a new one, those of deaths last.</summary>
    internal const int MaxDrops = 2048;

    /// <summary>The same for those of all guests. An eighth of it holds what lies in fourteen full chests.</summary>
    internal const int MaxGuestDrops = 4096;

    /// <summary>The <see cref="source"/> of what falls, burns or is washed away by itself, where nobody has changed anything.</summary>
    internal const long NaturalSource = long.MinValue;

    /// <summary>In blocks. The size of a region whose drops make room together, and how far one may join another before something is lost.</summary>
    const float HeapSize = 64;

    /// <summary>
    /// With that many drops in the world, a new one joins an equal one nearby. Otherwise a player who digs with a full inventory would soon slow the
    /// game down.
    /// </summary>
    internal const int CrowdSize = 256;

    /// <summary>In blocks.</summary>
    const float JoinDistance = 3;

    /// <summary>A drop from a save stays at least this long, so that it does not expire behind the loading screen.</summary>
    const float MinSecondsAfterLoad = 30;

    static readonly List<DropEntity> spawnedDrops = [];

    /// <summary>Drops that wait in the hub's stage queue, in its order.</summary>
    static readonly Queue<LostItemEvent> queuedDrops = [];

    /// <summary>The address of the guest who dropped it (<see cref="Session.Runner.GetAddressId"/>), the complement of the last changer's address if it fell by itself, <see cref="NaturalSource"/>, or 0. The next master needs it, too.</summary>
    [Networked] private partial long source { get; set; }

    /// <summary>The seconds that a drop from a save had lain before.</summary>
    float savedAge;

    /// <summary>The <see cref="Time.Now"/> at which the drop expires.</summary>
    float lifeTimer;

    /// <summary>The <see cref="source"/> of what breaks now.</summary>
    internal static long CurrentSource { get; private set; }

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<DropEntity> All => spawnedDrops;

    [Networked] public partial DropStack Stack { get; set; }

    /// <summary>Seconds after appearing before the drop can be picked up.</summary>
    [Networked] public partial float TakeDelay { get; set; }

    /// <summary>Who lost it by dying, if known.</summary>
    [Networked] private partial PlayerRef LostBy { get; set; }

    /// <summary>What a pick-up adds; null if <see cref="Stack"/> is invalid.</summary>
    public Slot? drop { get; private set; }

    /// <summary>Whether a player lost it by dying. Set by the template, so every peer knows.</summary>
    public bool IsFromDeath { get; private set; }

    /// <summary>How many seconds it has lain there.</summary>
    internal float Age => MaxAge - (lifeTimer - Time.Now);

    float MaxAge => IsFromDeath ? DeathLifeTime : LifeTime;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += queuedDrops.Clear;

    /// <summary>What lies on the ground or is about to, for a save.</summary>
    internal static IEnumerable<LostItemEvent> GetLostItems() =>
        spawnedDrops.Where(static entity => entity.drop is not null).Select(static entity => entity.ToLostItem()).Concat(queuedDrops).Concat(NetworkManager.UnconfirmedPickUps);

    public static void RegisterTemplates()
    {
        Template.Register(Path, static () => CreateTemplate().SceneObject);
        Template.Register(DeathPath, static () =>
        {
            var drop = CreateTemplate();
            drop.IsFromDeath = true;
            return drop.SceneObject;
        });
    }

    /// <summary>Asks the master for a drop with the slot's contents. With a negative delay it can be taken immediately.</summary>
    public static void Spawn(Slot? dropSlot, Vector3 position, float takeDelay, bool isRandom, PlayerRef? lostBy = null, long source = 0)
    {
        if (dropSlot?.baseData is null)
        {
            Log.Error(dropSlot is null ? "You should never pass empty drop slot here!" : "You should pass only existing slot with base data in it!");
            return;
        }
        if (isRandom)
        {
            var range = new FloatRange(-MaxOffset, MaxOffset);
            // The neighboring column may be solid.
            position = ClampToColumn(position + new Vector3(range.PickRandom(), 0, range.PickRandom()), Vector3Int.CellOf(position));
        }
        if (NetworkManager.IsMasterClient)
            SpawnOnMaster(DropStack.From(dropSlot), position, takeDelay, lostBy, source: source);
        else if (NetworkManager.IsClient)
        {
            NetworkManager.RPC_ServerSpawnDropEntity(NetworkManager.Instance!.Runner, position, DropStack.From(dropSlot), takeDelay);
            LocalPlayer.Instance?.SendRecordSoon();
        }
    }

    /// <summary>Call it on a new master. What the last one has dropped would take the places of its own things.</summary>
    internal static void TakeOver()
    {
        foreach (var drop in spawnedDrops)
            if (IsFromMaster(drop.source))
                (drop.source, drop.Position) = (NaturalSource, drop.Location);
    }

    /// <summary>Runs a change, and counts what it drops as dropped by its cause.</summary>
    /// <param name="source">The address of a guest, <see cref="NaturalSource"/>, or 0 for the master.</param>
    /// <param name="change">What may drop something.</param>
    internal static void SpawnFor(long source, Action change)
    {
        CurrentSource = source;
        try
        {
            change();
        }
        finally
        {
            CurrentSource = 0;
        }
    }

    /// <summary>Like <see cref="Spawn"/>, but in one of the next frames, so that many drops at once don't stall the game.</summary>
    public static void SpawnSoon(Slot slot, Vector3 position, float takeDelay, bool isRandom, long source = 0)
    {
        // Nearly all that wait come in one frame (see NetworkManager.MaxStageBacklog).
        if (source != 0 && queuedDrops.Count >= MaxDrops && queuedDrops.Count(drop => drop.source == source) >= MaxDrops)
            return;
        if (NetworkManager.IsMasterClient)
            queuedDrops.Enqueue(new LostItemEvent(position, DropStack.From(slot), isFromDeath: false) { source = source });
        NetworkManager.AddNetworkStageCallback(() =>
        {
            queuedDrops.TryDequeue(out _);
            Spawn(slot, position, takeDelay, isRandom, source: source);
        });
    }

    /// <param name="stack">What lies there.</param>
    /// <param name="position">The center of its bottom.</param>
    /// <param name="takeDelay">Seconds before it can be picked up.</param>
    /// <param name="lostBy">The player who lost it by dying, or none if only the death is known.</param>
    /// <param name="age">For a drop from a save, how many seconds it had lain there.</param>
    /// <param name="source">The address of the guest who dropped it, <see cref="NaturalSource"/>, or 0.</param>
    internal static void SpawnOnMaster(DropStack stack, Vector3 position, float takeDelay, PlayerRef? lostBy = null, float age = 0, long source = 0)
    {
        if (NetworkManager.Instance?.Runner is not { } runner)
            return;
        position = LimitBounds(position);
        position = ClampToColumn(position, Vector3Int.CellOf(position));
        if (source == NaturalSource)
            source = FindNaturalSource(position);
        var excess = FindExcess(source, lostBy.GetValueOrDefault());
        // Before it displaces others of its source, as when a large house burns down, it also joins one farther away.
        if (spawnedDrops.Count >= CrowdSize && lostBy is null && takeDelay <= 0 && FindJoinable(stack, position, source, excess?.source == source ? HeapSize : JoinDistance) is { } joined)
        {
            (stack, position, age) = (stack with { Count = stack.Count + joined.Stack.Count }, joined.Origin, Math.Min(age, joined.Age));
            runner.Despawn(joined.Object);
        }
        else if (excess is not null)
            runner.Despawn(excess.Object);
        runner.Spawn(lostBy is null ? Path : DeathPath, position, Quaternion.Identity, beforeSpawned: spawned =>
        {
            var entity = spawned.Get<DropEntity>()!;
            (entity.Stack, entity.TakeDelay, entity.Position, entity.Rotation) = (stack, takeDelay, position, Quaternion.Identity);
            entity.savedAge = Math.Clamp(age, 0, entity.MaxAge - MinSecondsAfterLoad);
            (entity.source, entity.LostBy) = (source, lostBy.GetValueOrDefault());
        });
    }

    /// <summary>The source of what falls by itself there. It counts for whoever changed something there, so that nobody clears away from afar what an accident has left.</summary>
    internal static long FindNaturalSource(Vector3 position) => WorldEntity.Instance!.Edits.FindLastChanger(Vector3Int.CellOf(position)) is { } address ? ~address : NaturalSource;

    /// <summary>
    /// What makes room for a new drop: of the source that has most, the oldest of the most frequent kind, where most of that lies. So litter goes before loot.
    /// The master's and those of guests displace only their own kind. Those of deaths go last, and other people's after the player's own.
    /// </summary>
    static DropEntity? FindExcess(long source, PlayerRef lostBy)
    {
        var drops = spawnedDrops.FindAll(drop => IsFromMaster(drop.source) == IsFromMaster(source));
        if (drops.Count < (IsFromMaster(source) ? MaxDrops : MaxGuestDrops))
            return null;
        var litter = drops.GroupBy(static drop => GetOwner(drop.source)).MaxBy(static drops => drops.Count())!
            .GroupBy(static drop => (drop.IsFromDeath, drop.LostBy, drop.Stack.Id)).MaxBy(kind => (!kind.Key.IsFromDeath, kind.Key.LostBy == lostBy, kind.Count()))!;
        return litter.GroupBy(static drop => Vector3Int.CellOf(drop.Location / HeapSize)).MaxBy(static heap => heap.Count())!.First();
    }

    static bool IsFromMaster(long source) => source is 0 or ~0L;

    /// <summary>What a guest has dropped and what falls by itself where it has built share its places.</summary>
    static long GetOwner(long source) => source < ~0L ? ~source : source;

    /// <summary>A drop that anybody can pick up and that forms one stack with the new one.</summary>
    static DropEntity? FindJoinable(DropStack stack, Vector3 position, long source, float maxDistance)
    {
        var stackSize = NetworkManager.GetDataById(stack.Id)?.GetStack() ?? 0;
        return spawnedDrops.Where(other => !other.IsFromDeath && other.source == source && other.Stack with { Count = stack.Count } == stack && other.Stack.Count + stack.Count <= stackSize
            && Time.Now >= other.cantTakeTime && Vector3.Distance(other.Location, position) < maxDistance)
            .MinBy(other => Vector3.Distance(other.Location, position));
    }

    LostItemEvent ToLostItem() => new(Origin, Stack, IsFromDeath)
    {
        age = Age,
        source = source,
    };

    static DropEntity CreateTemplate()
    {
        var root = new SceneObject("Drop");
        var drop = root.Add<DropEntity>();
        drop.dropParent = new SceneObject("Model", root.Transform).Transform;
        root.Add<NetworkObject>();
        return drop;
    }

    static Vector3 ClampToColumn(Vector3 position, Vector3 center) =>
        center + Vector3.Clamp(position - center, new(-MaxOffset, -1, -MaxOffset), new(MaxOffset, 1, MaxOffset));

    protected override void OnSpawned(PlayerRef inputAuthority)
    {
        spawnedDrops.Add(this);
        (Location, drop) = (Position, Stack.ToSlot());
        (cantTakeTime, lifeTimer) = (Time.Now + TakeDelay, Time.Now + MaxAge - savedAge);
        if (drop?.baseData is { } data)
            BuildModel(data);
    }

    protected override void Despawned()
    {
        spawnedDrops.Remove(this);
        if (Runner!.HasEnded && drop is not null)
            GameTimeEventHandler.Instance?.KeepForSave(ToLostItem());
    }

    protected override void OnPhysicsStep()
    {
        if (Runner is null)
            return;
        DoCustomPhysics(Time.PhysicsDelta);
        if (lifeTimer < Time.Now && HasStateAuthority)
            Runner.Despawn(Object);
    }
}
