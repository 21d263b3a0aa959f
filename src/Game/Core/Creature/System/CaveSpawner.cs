namespace Tamberlyn.Game;

/// <summary>
/// Keeps a few cave creatures around each player who is underground, and despawns those that are left behind, also of the animals that
/// <see cref="NightHunt"/> has sent. Master only.
/// </summary>
sealed class CaveSpawner
{
    /// <summary>The interval between attempts. Most of them hit rock, so a creature that is killed is not replaced at once.</summary>
    const float UpdateSeconds = 0.5f;

    /// <summary>Nothing appears closer than this to a player.</summary>
    const float MinSpawnDistance = 8;

    const int MinPlayerDepth = 2;

    /// <summary>In cells. Light goes no farther from a lamp or from where the sky is seen.</summary>
    const int MaxLightDistance = 15;

    /// <summary>What players have dug above that is no cave, but a cellar or a house in a hill.</summary>
    const int MinMineDepth = 16;

    /// <summary>Each creature of the spawner, and the player against whose limit it counts; null until it has been assigned.</summary>
    static readonly Dictionary<Creature, PlayerEntity?> owners = [];

    static readonly HashSet<Vector3Int> reached = [];
    static readonly Queue<(Vector3Int Cell, int Distance)> unexplored = new();

    readonly List<Creature> examined = [];
    float updateTime;

    static SpawnLogicData Settings => WorldData.Instance!.spawnLogicData!;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += owners.Clear;

    /// <summary>Takes charge of a creature that has become active.</summary>
    public static void AddFromSpawned(Creature creature) => owners.TryAdd(creature, null);

    public void Update()
    {
        if (Time.Now < updateTime || WorldData.Instance?.spawnLogicData is null)
            return;
        updateTime = Time.Now + UpdateSeconds;
        TryDespawnCreatures();
        if (WorldEntity.Instance is { isGenerateAnimals: true } && WorldData.Instance.caveData is { creatures.Count: > 0 } caves)
            TrySpawnCreatures(caves);
    }

    void TryDespawnCreatures()
    {
        examined.AddRange(owners.Keys);
        foreach (var creature in examined)
        {
            if (creature.isDead || !creature.creatureStats.isWasSpawnedNearPlayer)
                owners.Remove(creature);
            else if (IsDismissed(creature) || !IsNear(creature, owners[creature]) && !TryAddCreatureToAnyNearPlayer(creature))
            {
                owners.Remove(creature);
                creature.Despawn();
            }
        }
        examined.Clear();
    }

    /// <summary>By day and after a player's death, those on the surface go as soon as nobody sees it. Those that a guest has hatched stay near that guest.</summary>
    static bool IsDismissed(Creature creature) => creature.source == 0 && (!CreatureSystem.IsAgressionDayTime || owners[creature] is { HasTruce: true }) && creature.madTime <= 0 && !IsUnderground(creature.Cell, 0) && !PlayerEntity.IsSeenByAny(creature.Center);

    static bool TryAddCreatureToAnyNearPlayer(Creature creature)
    {
        foreach (var player in PlayerEntity.All)
            if (IsNear(creature, player) && (creature.source == 0 ? !IsMaxCreaturesPerPlayer(player) : IsHatchedBy(player, creature)))
            {
                owners[creature] = player;
                return true;
            }
        return false;
    }

    static void TrySpawnCreatures(CaveData caves)
    {
        var players = PlayerEntity.All;
        for (var i = 0; i < players.Count && owners.Keys.Count(static creature => creature.source == 0) < Settings.globalMaxCreatures; i++)
        {
            var (player, cell) = (players[i], Vector3Int.CellOf(players[i].Transform.Position));
            if (player.isNetDied || !IsUnderground(cell, MinPlayerDepth) || IsMaxCreaturesPerPlayer(player) || !TryGetAvailableToSpawnPlace(cell, Settings.spawnRadius, out var position))
                continue;
            var kind = ProbabilityUtil.GetObjectProbability(caves.creatures);
            // It would respawn on the surface, still hostile.
            if (CreatureSystem.SpawnCreatureAt(position, kind.id, static creature => creature.creatureStats.isWasSpawnedNearPlayer = creature.creatureStats.destroyOnDeath = true) is { } spawned)
                owners[spawned] = player;
        }
    }

    /// <summary>Draws a point in the sphere. If that is in a cave, the result is the floor below it.</summary>
    static bool TryGetAvailableToSpawnPlace(Vector3Int origin, float radius, out Vector3Int position)
    {
        Vector3 offset;
        do
            offset = new Vector3(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle()) * 2 - Vector3.One;
        while (offset.LengthSquared() > 1);
        position = Vector3Int.CellOf(origin + offset * radius);
        if (ChunkProvider.SafeGet(position.X, position.Y, position.Z) is not { isFilledBlockData: true } || Agent.GetBlock(position) != BlockDataBase.AirID)
            return false;
        while (Agent.GetBlock(position + Vector3Int.Down) == BlockDataBase.AirID)
            position += Vector3Int.Down;
        return MovePhysics.IsBlocked(position + Vector3Int.Down) && IsUnderground(position, WorldEntity.Instance!.Edits.GetRecordedChange(position) is null ? 0 : MinMineDepth) && HasNaturalCeiling(position)
            && PlayerEntity.GetClosestAlivePlayerToPoint(position) is { } nearest && Vector3.Distance(nearest.Transform.Position, position) >= MinSpawnDistance
            && (!Settings.isSpawnOnlyInDarkestPlaces || IsDark(position));
    }

    /// <summary>Nothing comes into a room that somebody has lined.</summary>
    static bool HasNaturalCeiling(Vector3Int cell)
    {
        while (!MovePhysics.IsBlocked(cell) && IsUnderground(cell, 0))
            cell += Vector3Int.Up;
        return IsNaturalRock(cell);
    }

    static bool IsNaturalRock(Vector3Int cell) => BlockUtil.IsOutsideWorld(cell) || MovePhysics.IsBlocked(cell) && WorldEntity.Instance!.Edits.GetRecordedChange(cell) is null;

    /// <summary>Whether no light would get there without the walls and roofs of players. Otherwise, whoever roofs a pit would bring beasts to those who live in it.</summary>
    static bool IsDark(Vector3Int cell)
    {
        reached.Clear();
        unexplored.Clear();
        reached.Add(cell);
        unexplored.Enqueue((cell, 0));
        while (unexplored.TryDequeue(out var next))
        {
            if (SeesSky(next.Cell) || BlockProvider.GetData(next.Cell.X, next.Cell.Y, next.Cell.Z)?.light > next.Distance)
                return false;
            if (next.Distance < MaxLightDistance)
                foreach (var offset in FaceUtil.DirectionFaces)
                    if (!IsNaturalRock(next.Cell + offset) && reached.Add(next.Cell + offset))
                        unexplored.Enqueue((next.Cell + offset, next.Distance + 1));
        }
        return true;

        static bool SeesSky(Vector3Int cell)
        {
            // In most columns, the first cell ends it.
            for (var above = cell with { Y = PerlinNoise.GetHeightMap(cell.X, cell.Z) }; above.Y > cell.Y; above += Vector3Int.Down)
                if (IsNaturalRock(above))
                    return false;
            return true;
        }
    }

    public static bool IsUnderground(Vector3Int cell, int margin) => !BlockUtil.IsOutsideWorld(cell.X, cell.Z) && cell.Y + margin < PerlinNoise.GetHeightMap(cell.X, cell.Z);

    static bool IsNear(Creature creature, PlayerEntity? player) => player.Exists() && player.CanReach(creature.Position, Settings.despawnRadius);

    /// <summary>Such creatures have been paid for, and <see cref="NetworkManager.AllowsSpawn"/> limits them.</summary>
    static bool IsHatchedBy(PlayerEntity player, Creature creature) => creature.source == player.Runner?.GetAddressId(player.GetPlayer());

    static bool IsMaxCreaturesPerPlayer(PlayerEntity player)
    {
        var count = 0;
        foreach (var owner in owners.Values)
            if (owner == player)
                count++;
        return count >= Settings.perPlayerMaxCreatures;
    }
}
