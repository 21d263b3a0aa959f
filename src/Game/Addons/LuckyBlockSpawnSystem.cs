namespace Tamberlyn.Game;

/// <summary>
/// Scatters lucky blocks over the surface, and replaces each one that is destroyed. Runs in worlds with the lucky block pack. Every peer
/// has one, but only the master's acts, so that another peer can take over.
/// </summary>
public sealed class LuckyBlockSpawnSystem
{
    static LuckyBlockSpawnSystem? running;

    const int MaxDraws = 1000, MinHeight = 2;

    /// <summary>Nobody finds more. Blocks that players place and break again would otherwise litter the world.</summary>
    readonly Allowance finds = new(capacity: 5, refillPerMinute: 1);

    // The last entry of each table is never drawn.
    readonly int[] _agressiveAnimalsIds = [2, 30, 47, 21, 16];
    readonly int[] _passiveAnimalIds = [31, 23, 9, 14, 5];

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () => running = null;

    public static void Start()
    {
        running = new LuckyBlockSpawnSystem();
        if (NetworkManager.IsMasterClient)
            running.GenerateInitialBlocks();
    }

    /// <summary>Called on every peer for each block that is replaced, whoever did it.</summary>
    internal static void OnBlockReplaced(int id, Vector3Int position)
    {
        // Not from within the change itself.
        if (id == BlockDataBase.LuckyBlockId && running is { } system && NetworkManager.IsMasterClient)
            NetworkManager.AddNetworkStageCallback(() => system.OnBlockDestroyedHandler(id, position));
    }

    /// <summary>In a world that has some, only those that are missing: <see cref="finds"/> may have run out.</summary>
    public void GenerateInitialBlocks()
    {
        Log.Info("LB gen");
        var present = WorldEntity.Instance!.Edits.FindChangedCells([BlockDataBase.LuckyBlockId]).Count;
        for (var left = WorldConstants.WorldBlockSizeX switch { > 1000 => 80, < 501 => 5, _ => 20 } - present; left > 0; left--)
            SpawnRandom();
    }

    public void OnBlockDestroyedHandler(int id, Vector3Int position)
    {
        if (id != BlockDataBase.LuckyBlockId || !finds.TryTake(1))
            return;
        SpawnRandom();
        switch (Random.Shared.Next(10))
        {
            case 0: SpawnAgressiveMob(position); break;
            case 1: SpawnNeutralMob(position); break;
        }
    }

    /// <summary>Returns the cell, or null if it finds no free cell in the world's top layers.</summary>
    public Vector3Int? SpawnRandom()
    {
        for (var draw = 0; draw < MaxDraws; draw++)
        {
            var position = BlockUtil.GetRandomPositionInWorld();
            if (BlockUtil.IsNotAir(BlockProvider.Get(position)))
                continue;
            // A chunk that does not exist yet reads as air; the block would end up buried.
            while (position.Y > MinHeight && !IsOnUnloadedGround(position) && !BlockUtil.IsNotAir(BlockProvider.Get(position with { Y = position.Y - 1 })))
                position = position with { Y = position.Y - 1 };
            // Somebody may have built there, which an unloaded chunk doesn't show.
            if (WorldEntity.Instance!.Edits.GetRecordedChange(position) is not null)
                continue;
            BlockTickSystemMK2.Resume(() => NetworkManager.SendUpdateBlockOthers(position, (byte)Random.Shared.Next(2), BlockDataBase.LuckyBlockId, dropReplaced: true), BlockTickSystemMK2.MaxChainDistance);
            return position;
        }
        return null;
    }

    public void SpawnAgressiveMob(Vector3Int position) => SpawnFrom(_agressiveAnimalsIds, position, isBeast: true);

    public void SpawnNeutralMob(Vector3Int position) => SpawnFrom(_passiveAnimalIds, position, isBeast: false);

    static bool IsOnUnloadedGround(Vector3Int cell) =>
        cell.Y == PerlinNoise.GetHeightMap(cell.X, cell.Z) + 1 && ChunkProvider.TryGetChunkNoWarn(cell with { Y = cell.Y - 1 }) is null;

    /// <param name="isBeast">It lives near players only, and doesn't wait for whoever comes next.</param>
    static void SpawnFrom(int[] ids, Vector3Int position, bool isBeast) => CreatureSystem.SpawnCreatureAt(position, ids[Random.Shared.Next(ids.Length - 1)],
        creature => creature.creatureStats.isWasSpawnedNearPlayer = creature.creatureStats.destroyOnDeath = isBeast);
}
