namespace Tamberlyn.Game;

/// <summary>
/// The creatures and villagers as they were in the loaded save, by chunk origin. A chunk creates its own from them when it is first
/// generated; from then on the chunk's lists hold the current state.
/// </summary>
public sealed partial class SavedInhabitants
{
    const int MaxChunkCount = 64 * 16 * 64;

    public readonly Dictionary<Vector3Int, List<CreatureStats>> creatureSaveDictionary = [];
    public readonly Dictionary<Vector3Int, List<CharacterStats>> characterSaveDictionary = [];

    /// <summary>By chunk origin and index in the chunk's list.</summary>
    public readonly Dictionary<(Vector3Int, int), CharacterCustomizationStats> characterCustomizationSaveDictionary = [];

    // Chunks whose inhabitants were spawned in an earlier session, so that generation must not spawn them again.
    public readonly HashSet<Vector3Int> creatureSpawnedChunksSaveSet = [];
    public readonly HashSet<Vector3Int> characterSpawnedChunksSaveSet = [];

    /// <summary>By chunk id.</summary>
    public readonly HashSet<int> agressiveCreatureSpawnedChunksSaveSet = [];

    /// <summary>By chunk id. Spares a save the cache misses of visiting every chunk of a large world.</summary>
    readonly bool[] hasInhabitantState = new bool[MaxChunkCount];

    /// <summary>Safe on any thread.</summary>
    internal void MarkInhabitantState(int chunkId)
    {
        if ((uint)chunkId < MaxChunkCount)
            hasInhabitantState[chunkId] = true;
    }

    /// <summary>Forgets a saved villager and its appearance.</summary>
    public void TryRemoveCharacter(Chunk chunk, CharacterStats stats)
    {
        if (characterSaveDictionary.GetValueOrDefault(chunk.position) is not { } saved || saved.IndexOf(stats) is not (>= 0 and var index))
            return;
        saved.RemoveAt(index);
        // Appearances are keyed by index, so those after it move down.
        characterCustomizationSaveDictionary.Remove((chunk.position, index));
        for (var i = index; i < saved.Count; i++)
            if (characterCustomizationSaveDictionary.Remove((chunk.position, i + 1), out var customization))
                characterCustomizationSaveDictionary[(chunk.position, i)] = customization;
    }

    /// <summary>
    /// Keeps a new master from creating the villagers again whose mirrors it has taken over: from the save that it got when it joined, or else
    /// from the plans of their villages. Villagers have no identity, so each stands for the nearest one of its kind and area.
    /// </summary>
    internal void RemoveCopiesOf(IEnumerable<CharacterStats> mirrors)
    {
        List<CharacterStats> unsaved = [];
        foreach (var stats in mirrors)
        {
            var (chunk, saved) = characterSaveDictionary
                .SelectMany(static entry => entry.Value.Select(record => (Chunk: ChunkProvider.SafeGet(entry.Key.X, entry.Key.Y, entry.Key.Z), Record: record)))
                .Where(entry => entry.Chunk is { HasUnloadedCharacters: true } && entry.Record.id == stats.id && entry.Record.minAreaSize == stats.minAreaSize)
                .OrderBy(entry => Vector3.DistanceSquared(entry.Record.position, stats.position))
                .FirstOrDefault();
            if (chunk is not null)
                TryRemoveCharacter(chunk, saved);
            else
                unsaved.Add(stats);
        }
        VillageSystemStandard.RemovePlannedCopiesOf(unsaved);
    }

    /// <summary>Initializes a new chunk's spawn flags from the save.</summary>
    internal void RestoreSpawnFlags(Chunk chunk)
    {
        chunk.isCreatureDataCreated = creatureSpawnedChunksSaveSet.Contains(chunk.position);
        chunk.isCreatureDataCreatedAgressive = agressiveCreatureSpawnedChunksSaveSet.Contains(chunk.id);
        chunk.isCharacterDataCreated = characterSpawnedChunksSaveSet.Contains(chunk.position);
        chunk.isCreatureSaveDictionaryContainsKey = creatureSaveDictionary.ContainsKey(chunk.position);
        chunk.isCharacterSaveDictionaryContainsKey = characterSaveDictionary.ContainsKey(chunk.position);
    }

    /// <summary>Whether the chunk that holds the cell got its creatures in an earlier session.</summary>
    internal bool HasSavedCreaturesAt(Vector3Int cell) => creatureSpawnedChunksSaveSet.Contains(GetChunkOrigin(cell));

    /// <summary>Whether the chunk that holds the cell got its villagers in an earlier session.</summary>
    internal bool HasSavedCharactersAt(Vector3Int cell) => characterSpawnedChunksSaveSet.Contains(GetChunkOrigin(cell));

    internal IEnumerable<Character> CreateSavedCharacters(Chunk chunk) => characterSaveDictionary[chunk.position].Select((stats, index) =>
        new Character(chunk, null, CharacterDataBase.Get(stats.id)!, stats, characterCustomizationSaveDictionary.GetValueOrDefault((chunk.position, index))));

    static Vector3Int GetChunkOrigin(Vector3Int cell) => new(cell.X & WorldConstants.Mask16, cell.Y & WorldConstants.Mask16, cell.Z & WorldConstants.Mask16);
}
