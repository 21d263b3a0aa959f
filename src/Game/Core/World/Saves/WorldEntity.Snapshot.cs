namespace Tamberlyn.Game;

/// <summary>Copies the world's state for a save, on the main thread.</summary>
public sealed partial class WorldEntity
{
    const int MaxChunkCount = 64 * 16 * 64;

    /// <summary>By chunk id. Spares a save the cache misses of visiting every chunk of a large world.</summary>
    readonly bool[] hasInhabitantState = new bool[MaxChunkCount];

    /// <summary>Safe on any thread.</summary>
    internal void MarkInhabitantState(int chunkId)
    {
        if ((uint)chunkId < MaxChunkCount)
            hasInhabitantState[chunkId] = true;
    }

    /// <remarks>Optimized from the start, or the runtime would recompile the loop in the middle of a save.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    WorldSnapshot TakeSnapshot()
    {
        var clock = LightDayNight.Instance;
        var spawn = Vector3Int.Truncate(specificPosition);
        var data = new WorldSave
        {
            dayTime = (byte)(Math.Clamp(clock?.realtimeCurrent ?? 0, 0, 1) * 255),
            daysPassed = clock?.daysPassed ?? 0,
            spawnX = spawn.X, spawnY = spawn.Y, spawnZ = spawn.Z,
            addons = [.. AddonSystem.GetToggledAddons()],
            inittedAddons = [.. AddonSystem.GetInittedAddons()],
            snapshotName = basedOnSnapshot,
            questId = QuestSystem.questId,
            enableQuestTutorialPointers = QuestSystem.PointersEnabled,
            hostId = SessionManager.UserId,
        };
        var state = new WorldState
        {
            Players = new(playerSaveDictionary),
            Chests = new(chestSaveDictionary),
            HourEvents = GameTimeEventHandler.Instance?.GetSaveDataHourEvent() ?? [],
            MinuteEvents = GameTimeEventHandler.Instance?.GetSaveDataMinuteEvent() ?? [],
            Scripts = MechanismsSystem.Instance?.GetScriptsSave() ?? [],
            Vehicles = GetVehiclesSaveData(),
            BanList = [.. NetworkManager.BanList],
        };
        // A guest's last record can be minutes older than the world.
        foreach (var guest in PlayerEntity.All)
            if (!guest.IsMine && guest.KnownPosition is { } position && state.Players.TryGetValue(guest.Guid, out var record))
                state.Players[guest.Guid] = record.CopyAt(position);
        for (var id = 0; id < MaxChunkCount; id++)
        {
            if (!hasInhabitantState[id] || ChunkProvider.SafeGetById(id) is not { } chunk)
                continue;
            CopyCreatures(chunk, state);
            CopyCharacters(chunk, state);
        }
        CopyCorpses(state);
        var (blocks, rotations) = Edits.CopyForSave();
        return new WorldSnapshot(WorldSaveUtil.GenerateInfSave(this), data, state, blocks, rotations, ChunkGeneration.HiddenMapSave?.ToArray() ?? []);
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
            foreach (var creature in chunk.creatures)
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
}
