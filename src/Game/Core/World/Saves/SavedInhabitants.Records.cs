namespace Tamberlyn.Game;

/// <summary>Reads the inhabitants of a save, skipping invalid entries, and copies the current ones for the next.</summary>
public sealed partial class SavedInhabitants
{
    /// <summary>In one chunk of a save. More would only come from a hostile file or player, who could freeze the game with them.</summary>
    internal const int MaxPerChunk = 10_000;

    internal void LoadCreatures(WorldState state)
    {
        creatureSpawnedChunksSaveSet.UnionWith(state.CreatureChunks.Where(IsChunkOrigin));
        agressiveCreatureSpawnedChunksSaveSet.UnionWith(state.AggressiveCreatureChunks.Where(IsChunkId));
        foreach (var (origin, creatures) in state.Creatures)
            if (creatures is not null && IsChunkOrigin(origin))
                creatureSaveDictionary[origin] = Limit(creatures.Where(static stats =>
                    stats is not null && CreatureDataBase.Get(stats.id) is not null && IsValid(stats.position, stats.home, stats.rotationY, stats.health)), static stats => (stats.masterId, stats.id));
    }

    internal void LoadCharacters(WorldState state)
    {
        characterSpawnedChunksSaveSet.UnionWith(state.CharacterChunks.Where(IsChunkOrigin));
        foreach (var (origin, characters) in state.Characters)
        {
            if (characters is null || !IsChunkOrigin(origin))
                continue;
            var valid = characterSaveDictionary[origin] = [];
            foreach (var (index, stats) in Limit(characters.Index().Where(static entry => entry.Item is { id: >= 0 } stats
                && CharacterDataBase.Get(stats.id) is not null && IsValid(stats.position, stats.home, stats.rotationY, stats.health)), static entry => (entry.Item.id, entry.Item.minAreaSize)))
            {
                if (state.Customizations.GetValueOrDefault((origin, index)) is { } customization)
                    characterCustomizationSaveDictionary[(origin, valid.Count)] = customization;
                valid.Add(stats);
            }
        }
    }

    /// <remarks>Optimized from the start, or the runtime would recompile the loop in the middle of a save.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    internal void CopyTo(WorldState state)
    {
        for (var id = 0; id < MaxChunkCount; id++)
        {
            if (!hasInhabitantState[id] || ChunkProvider.SafeGetById(id) is not { } chunk)
                continue;
            CopyCreatures(chunk, state);
            CopyCharacters(chunk, state);
        }
        CopyCorpses(state);
    }

    /// <summary>Includes the saved creatures of a chunk that was not visited in this session.</summary>
    void CopyCreatures(Chunk chunk, WorldState state)
    {
        if (chunk.isCreatureDataCreated)
            state.CreatureChunks.Add(chunk.position);
        if (chunk.isCreatureDataCreatedAgressive)
            state.AggressiveCreatureChunks.Add(chunk.id);
        if (!chunk.MayHoldCreatures)
            return;
        lock (chunk.creatures)
        {
            List<CreatureStats> records = chunk.HasUnloadedCreatures ? [.. creatureSaveDictionary[chunk.position].Select(static stats => stats.Clone())] : [];
            // Those that only live near players are spawned anew, and pets leave the adventure area with their owners.
            foreach (var creature in chunk.creatures.Where(static creature => !(creature.creatureStats.isWasSpawnedNearPlayer || creature.isPet && WorldEntity.IsInsideAdventureArea(creature.Position))))
                records.Add(creature.creatureStats.Clone());
            if (records.Count > 0)
                state.Creatures[chunk.position] = records;
        }
    }

    /// <summary>Includes the saved villagers of a chunk that was not visited in this session.</summary>
    void CopyCharacters(Chunk chunk, WorldState state)
    {
        if (chunk.isCharacterDataCreated)
            state.CharacterChunks.Add(chunk.position);
        if (!chunk.MayHoldCharacters)
            return;
        lock (chunk.characters)
        {
            var records = new List<CharacterStats>();
            foreach (var character in chunk.HasUnloadedCharacters ? CreateSavedCharacters(chunk).Concat(chunk.characters) : chunk.characters)
            {
                if (character.isCustomized)
                    state.Customizations[(chunk.position, records.Count)] = character.customizationStats.Clone();
                records.Add(character.stats.Clone());
            }
            if (records.Count > 0)
                state.Characters[chunk.position] = records;
        }
    }

    /// <summary>A creature or villager that has just died is in no chunk until it respawns, but must not be lost.</summary>
    static void CopyCorpses(WorldState state)
    {
        foreach (var entity in CreatureEntity.All)
            if (entity.creature is { isDead: true, IsDeathFinal: false, chunk: { } chunk } creature)
            {
                var stats = creature.creatureStats.Clone();
                stats.health = creature.MaxHealth;
                GetRecords(state.Creatures, chunk).Add(stats);
            }
        foreach (var entity in CharacterEntity.All)
            if (entity.character is { isDead: true, IsDeathFinal: false, chunk: { } chunk } character)
            {
                var (stats, records) = (character.stats.Clone(), GetRecords(state.Characters, chunk));
                stats.health = character.data.health;
                if (character.isCustomized)
                    state.Customizations[(chunk.position, records.Count)] = character.customizationStats.Clone();
                records.Add(stats);
            }

        static List<T> GetRecords<T>(Dictionary<Vector3Int, List<T>> lists, Chunk chunk) =>
            lists.TryGetValue(chunk.position, out var records) ? records : lists[chunk.position] = [];
    }

    /// <summary>Whoever brings a crowd to a stable or a village must not take the places of what lives there, so the largest herd goes first.</summary>
    static List<T> Limit<T>(IEnumerable<T> inhabitants, Func<T, object> getHerd)
    {
        List<T> all = [.. inhabitants];
        return all.Count <= MaxPerChunk ? all : [.. all.GroupBy(getHerd).OrderBy(static herd => herd.Count()).SelectMany(static herd => herd).Take(MaxPerChunk)];
    }

    static bool IsValid(Vector3 position, Vector3 home, float rotationY, float health) =>
        WorldEntity.IsInsideWorld(position) && WorldEntity.IsInsideWorld(home) && float.IsFinite(rotationY + health);

    static bool IsChunkOrigin(Vector3Int position) => !BlockUtil.IsOutsideWorld(position) && ((position.X | position.Y | position.Z) & 15) == 0;

    static bool IsChunkId(int id) => (uint)id < WorldConstants.WorldChunkSizeX * WorldConstants.WorldChunkSizeY * WorldConstants.WorldChunkSizeZ;
}
