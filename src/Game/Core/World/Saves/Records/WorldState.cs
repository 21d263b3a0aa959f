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

    /// <summary>A missing or empty stream reads as an empty container. The values inside are not validated.</summary>
    /// <exception cref="System.Runtime.Serialization.SerializationException">A stream is damaged.</exception>
    public static WorldState ReadFrom(WorldSave save)
    {
        var state = new WorldState();
        Read(save.players, ref state.Players);
        Read(save.chests, ref state.Chests);
        Read(save.creatures, ref state.Creatures);
        Read(save.characters, ref state.Characters);
        Read(save.charactersCustomization, ref state.Customizations);
        Read(save.spawnedCreaturesChunks, ref state.CreatureChunks);
        Read(save.spawnedAgressiveCreaturesChunks, ref state.AggressiveCreatureChunks);
        Read(save.spawnedCharacterChunks, ref state.CharacterChunks);
        Read(save.gameHourTimeEvent, ref state.HourEvents);
        Read(save.gameMinuteTimeEvent, ref state.MinuteEvents);
        Read(save.vehicles, ref state.Vehicles);
        Read(save.banList, ref state.BanList);
        Read(save.commandBlocks, ref state.Scripts);
        return state;
    }

    public void WriteTo(WorldSave save)
    {
        save.players = BinarySerializer.Serialize(Players);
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

    static void Read<T>(byte[]? stream, ref T container)
    {
        if (stream is { Length: > 0 })
            container = BinarySerializer.Deserialize<T>(stream);
    }
}
