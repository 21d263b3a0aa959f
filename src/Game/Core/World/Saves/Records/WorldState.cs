/*
 * Converts the byte streams of a world's save record to typed containers and back. Reading starts
 * from empty containers and replaces each one whose stream has content, while a running count
 * collects the entries that were skipped. Writing serializes every container into the record field
 * it is read from, so a container added to one direction needs its counterpart in the other. The
 * record's cells, time of day, spawn position and addons do not pass through here.
 */
namespace Tamberlyn.Game;

/// <summary>The deserialized streams of a <see cref="WorldSave"/>. Shares nothing mutable with the live world, so any thread can use it.</summary>
sealed class WorldState
{
    public Dictionary<string, PlayerSave> Players = [];
    public Dictionary<Vector3Int, ChestSave> Chests = [];
    public Dictionary<Vector3Int, List<CreatureStats>> Creatures = [];
    public Dictionary<Vector3Int, List<CharacterStats>> Characters = [];
    public Dictionary<(Vector3Int, int), CharacterCustomizationStats> Customizations = [];
    public HashSet<Vector3Int> CreatureChunks = [];
    public HashSet<int> AggressiveCreatureChunks = [];
    public HashSet<Vector3Int> CharacterChunks = [];
    public KeyValuePair<int, List<TimedEvent>>[] HourEvents = [];
    public KeyValuePair<int, List<TimedEvent>>[] MinuteEvents = [];
    public List<WorldEntity.VehicleSaveData> Vehicles = [];
    public KeyValuePair<string, string>[] BanList = [];
    public (int Index, string Text)[] Scripts = [];

    /// <summary>Entries that could not be read, and are missing from the containers.</summary>
    public int SkippedCount { get; private set; }

    /// <summary>A missing or empty stream reads as an empty container. The values inside are not validated.</summary>
    /// <exception cref="System.Runtime.Serialization.SerializationException">A stream is damaged.</exception>
    public static WorldState ReadFrom(WorldSave save)
    {
        // An exception from any stream leaves this method before the return, so the caller never
        // gets a half-filled state.
        var state = new WorldState();
        state.Read(save.players, ref state.Players);
        state.Read(save.chests, ref state.Chests);
        state.Read(save.creatures, ref state.Creatures);
        state.Read(save.characters, ref state.Characters);
        state.Read(save.charactersCustomization, ref state.Customizations);
        state.Read(save.spawnedCreaturesChunks, ref state.CreatureChunks);
        state.Read(save.spawnedAgressiveCreaturesChunks, ref state.AggressiveCreatureChunks);
        state.Read(save.spawnedCharacterChunks, ref state.CharacterChunks);
        state.Read(save.gameHourTimeEvent, ref state.HourEvents);
        state.Read(save.gameMinuteTimeEvent, ref state.MinuteEvents);
        state.Read(save.vehicles, ref state.Vehicles);
        state.Read(save.banList, ref state.BanList);
        state.Read(save.commandBlocks, ref state.Scripts);
        return state;
    }

    /// <summary>
    /// Replaces only the streams below and leaves the record's other fields as they are. Entries
    /// skipped on reading are not in the containers, so they are not written back.
    /// </summary>
    public void WriteTo(WorldSave save)
    {
        save.players = BinarySerializer.Serialize(Players);
        // The seal covers the exact bytes assigned just above, so it has to come after them and be
        // renewed whenever they change.
        save.playersSeal = PlayerSaveUtil.LoadIdentity().Seal(save.players);
        save.chests = BinarySerializer.Serialize(Chests);
        save.creatures = BinarySerializer.Serialize(Creatures);
        save.characters = BinarySerializer.Serialize(Characters);
        save.charactersCustomization = BinarySerializer.Serialize(Customizations);
        save.spawnedCreaturesChunks = BinarySerializer.Serialize(CreatureChunks);
        save.spawnedAgressiveCreaturesChunks = BinarySerializer.Serialize(AggressiveCreatureChunks);
        save.spawnedCharacterChunks = BinarySerializer.Serialize(CharacterChunks);
        save.gameHourTimeEvent = BinarySerializer.Serialize(HourEvents);
        save.gameMinuteTimeEvent = BinarySerializer.Serialize(MinuteEvents);
        save.vehicles = BinarySerializer.Serialize(Vehicles);
        save.banList = BinarySerializer.Serialize(BanList);
        save.commandBlocks = BinarySerializer.Serialize(Scripts);
    }

    /// <summary>
    /// T is inferred from the field passed by reference, so changing a field's declared type also
    /// changes how its stream is decoded.
    /// </summary>
    void Read<T>(byte[]? stream, ref T container)
    {
        // The pattern fails for null as well as for length 0; the container then keeps its initial
        // empty value.
        if (stream is not { Length: > 0 })
            return;
        container = BinarySerializer.Deserialize<T>(stream, out var skippedCount);
        // Adds up over all streams: 2 entries skipped in one and 1 in another give 3.
        SkippedCount += skippedCount;
    }
}
