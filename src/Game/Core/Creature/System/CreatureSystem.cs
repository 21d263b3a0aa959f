namespace Tamberlyn.Game;

/// <summary>Runs the active creatures: behaviour every frame and movement every physics step, each within a time budget.</summary>
public sealed partial class CreatureSystem : AgentSystem
{
    const int HighPrioCount = 36;

    // Time slices in milliseconds.
    const double LogicSlice = 0.1, PhysicsSlice = 0.4, HighPrioLogicSlice = 1, HighPrioPhysicsSlice = 4;

    static readonly AgentSet<Creature> creatures = new(HighPrioCount);

    readonly TimeSlicedPass<Creature> logic = new(creatures.Active, LogicSlice, static creature => !creature.isHighPrioUpdate && UpdateLogic(creature));
    readonly TimeSlicedPass<Creature> highPrioLogic = new(creatures.Ring, HighPrioLogicSlice, static creature => creature.isHighPrioUpdate && UpdateLogic(creature));
    readonly TimeSlicedPass<Creature> physics = new(creatures.Active, PhysicsSlice, static creature => !creature.isHighPrioUpdate && UpdatePhysics(creature));
    readonly TimeSlicedPass<Creature> highPrioPhysics = new(creatures.Ring, HighPrioPhysicsSlice, static creature => creature.isHighPrioUpdate && UpdatePhysics(creature));
    readonly CaveSpawner caveSpawner = new();
    readonly PetRecall petRecall = new();

    /// <summary>In the order of admission. A creature leaves the list when it dies.</summary>
    public static IReadOnlyList<Creature> AllActiveCreatures => creatures.Active;

    public static int CreaturesCount => creatures.Active.Count;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => creatures.Clear();

    /// <summary>Creates a creature of that kind in a cell and activates it. Returns null for an unknown id or a cell outside the world. Master only.</summary>
    /// <param name="setUp">Runs before the creature becomes active.</param>
    public static Creature? SpawnCreatureAt(Vector3Int position, int creatureId, Action<Creature>? setUp = null)
    {
        if (CreatureData.CreateCreature(creatureId, position, Random.Shared.NextSingle() * 360) is not { } creature)
            return null;
        creature.attackerPosition = BlockTickSystemMK2.Cause;
        setUp?.Invoke(creature);
        creature.chunk!.AddCreature(creature);
        AddActiveCreature(creature);
        return creature;
    }

    /// <summary>Starts to simulate a creature, and shows or spawns its networked object. Master only.</summary>
    public static void AddActiveCreature(Creature creature)
    {
        if (!creatures.Add(creature) || !NetworkManager.IsRunning)
            return;
        if (creature.chunk is null)
            Log.Error("Added creature without chunk!");
        if (!creature.HasEntity && creature.SpawnEntity() is null)
        {
            creatures.Remove(creature);
            return;
        }
        creature.ShowEntity();
        creature.creatureEntity!.FixY();
        creatures.Classify(creature);
        creature.ChangeState(idleState);
        // Otherwise a whole herd would start to walk in the same frame.
        creature.idleTime -= Random.Shared.NextSingle() * IdleSeconds;
        if (creature.TryRejoinOwner())
            creature.ChangeState(tamedState);
        if (creature.creatureStats.isWasSpawnedNearPlayer)
            CaveSpawner.AddFromSpawned(creature);
    }

    /// <summary>Starts to run a mirror. Guests only.</summary>
    public static void Client_AddActiveCreature(Creature creature)
    {
        if (creatures.Add(creature))
            creatures.Classify(creature);
    }

    /// <summary>The networked object stays, for the next activation.</summary>
    public static void RemoveActiveCreature(Creature creature, bool isAlsoHide)
    {
        if (!creatures.Remove(creature) || !isAlsoHide)
            return;
        creature.HideEntity();
        if (NetworkManager.IsRunning)
            creature.ServerChecker?.HardSyncPosition();
    }

    /// <summary>Moves the creature to the list of the chunk that it stands in. Where there is no chunk, it stays in its old one.</summary>
    public static void UpdateCreatureChunk(Creature creature)
    {
        var cell = creature.Cell;
        if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is not { } chunk || chunk == creature.chunk)
            return;
        creature.chunk?.RemoveCreature(creature);
        chunk.AddCreature(creature);
        creature.chunk = chunk;
    }

    /// <summary>Follows the shadow setting.</summary>
    public static void ReloadShaders()
    {
        foreach (var creature in creatures.Active)
            creature.creatureEntity.OrNull()?.ReloadShader();
    }

    protected override void UpdateFrame()
    {
        creatures.UpdateDistances();
        logic.Run();
        highPrioLogic.Run();
        // Outside the time slices, so that every creature moves smoothly however many there are.
        foreach (var creature in creatures.Active)
            if (creature.specialUpdateMode != Agent.SpecialUpdateMode.Hide)
                creature.creatureEntity!.FollowCreature();
        if (!NetworkManager.IsMasterClient)
            return;
        caveSpawner.Update();
        petRecall.Update();
        var players = PlayerEntity.All;
        for (var i = 0; i < players.Count; i++)
            players[i].nightHunt.Update();
    }

    protected override void UpdatePhysicsStep()
    {
        physics.Run();
        highPrioPhysics.Run();
    }

    static bool UpdateLogic(Creature creature)
    {
        if (creature.specialUpdateMode == Agent.SpecialUpdateMode.Hide || creature.behaviourState is not { } state)
            return false;
        var entity = creature.creatureEntity!;
        state.OnStay(creature);
        entity.UpdateCreatureAnimations();
        entity.UpdateAction();
        return true;
    }

    static bool UpdatePhysics(Creature creature)
    {
        if (creature.specialUpdateMode == Agent.SpecialUpdateMode.Hide)
            return false;
        if (!creature.usedAsMount)
        {
            creature.Move(IsStanding(creature));
            // Far away, only those in the air need physics, or they would hang there.
            if (creature.specialUpdateMode != Agent.SpecialUpdateMode.RenderRotationGravity || !creature.isGrounded && creature.moveState != MoveState.Swim)
                creature.DoPhysics();
        }
        UpdateCreatureChunk(creature);
        creature.ServerChecker?.TrySendNetworkData();
        return true;
    }

    static bool IsStanding(Creature creature) =>
        creature.visibleState is Creature.VisibleState.Still or Creature.VisibleState.Idle or Creature.VisibleState.Damaged || creature.attackCDTime > Time.Now;

    protected override void TakeOverMirrors()
    {
        foreach (var player in PlayerEntity.All)
            player.observer.MarkPopulated();
        foreach (var entity in CreatureEntity.All.ToArray())
        {
            // The nights and caves bring new beasts, and nobody knows any more which of the old ones a guest has hatched.
            if (!entity.IsLinked || entity.creature.creatureStats.isWasSpawnedNearPlayer)
            {
                entity.Runner?.Despawn(entity.Object);
                continue;
            }
            var creature = entity.creature;
            if (creature.isDead)
            {
                creature.Die();
                continue;
            }
            creature.chunk = null;
            UpdateCreatureChunk(creature);
            // The old master has populated the chunk already.
            creature.chunk?.isCreatureDataCreated = true;
            creature.Reinit();
        }
    }
}
