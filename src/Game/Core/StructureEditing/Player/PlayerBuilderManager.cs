using System.Text.Json;

namespace Tamberlyn.Game;

/// <summary>Keeps the player's saved structures and their file, and knows which one the builder is editing.</summary>
public sealed class PlayerBuilderManager : BehaviourSingleton<PlayerBuilderManager>
{
    public const int NoStructure = -1;

    static readonly JsonSerializerOptions jsonOptions = new() { IncludeFields = true, WriteIndented = true };

    public int choosenStructureID = NoStructure;

    /// <summary>Created for editing and not saved yet.</summary>
    JsonStructure? _newStructure;
    bool _saveRequired;

    /// <summary>Raised when another structure is chosen while the builder is open.</summary>
    public event Action? StructureChosen;

    public static string FilePath => Path.Combine(App.PersistentPath, "SavedStructures.json");

    /// <summary>The structure in the builder has unsaved edits.</summary>
    public bool IsStructureChanged { get; private set; }

    /// <summary>Read on first use, because <see cref="Initialize"/> is deferred while a scene is being built.</summary>
    OrderedDictionary<int, JsonStructure> CachedStructures => field ??= LoadStructuresData();

    public static StructureData CreateStructureData(JsonStructure structure)
    {
        var states = structure.rotation;
        if (states.Length > 0)
            Array.Resize(ref states, structure.data.Length);
        return new()
        {
            Name = structure.name,
            useLegacyIDs = Array.Exists(structure.data, static id => id > byte.MaxValue),
            data = structure.data,
            rotation = states,
            sizeX = structure.sizeX, sizeY = structure.sizeY, sizeZ = structure.sizeZ,
            pivotX = structure.pivotX, pivotY = structure.pivotY, pivotZ = structure.pivotZ,
        };
    }

    /// <param name="id">An id from <see cref="GetDataList"/>.</param>
    public StructureData CreateStructureData(int id) => CreateStructureData(CachedStructures[id]);

    public List<(int Id, string Name)> GetDataList() => [.. CachedStructures.Values.Select(static structure => (structure.id, structure.name))];

    public JsonStructure? GetChoosenStructure() => _newStructure?.id == choosenStructureID ? _newStructure : CachedStructures.GetValueOrDefault(choosenStructureID);

    public void SetStructureChanged() => IsStructureChanged = true;

    /// <summary>Opens an empty structure with the lowest free id in the builder.</summary>
    public void CreateNewStructure()
    {
        var id = 0;
        while (CachedStructures.ContainsKey(id) || id == choosenStructureID)
            id++;
        _newStructure = new JsonStructure { id = id };
        LoadBuilder(id);
    }

    /// <summary>Opens a structure in the builder, dropping any unsaved edits.</summary>
    public void LoadBuilder(int id)
    {
        (choosenStructureID, IsStructureChanged) = (id, false);
        if (StructureChosen is { } reload)
            reload();
        else
            Scenes.Load(SceneUtil.BuilderScene);
    }

    /// <summary>Stores the structure under the chosen id. If the file can't be written, returns false and the edits still count as unsaved.</summary>
    public bool SaveStructure(JsonStructure structure, string name)
    {
        (structure.id, structure.name) = (choosenStructureID, name);
        CachedStructures[choosenStructureID] = structure;
        (_newStructure, _saveRequired) = (null, true);
        IsStructureChanged = !TrySaveChanges();
        return !IsStructureChanged;
    }

    public void DeleteStructure(int id)
    {
        if (_newStructure?.id == id)
            _newStructure = null;
        CachedStructures.Remove(id);
        _saveRequired = true;
        TrySaveChanges();
    }

    /// <summary>Writes the file if it is out of date. Returns false if that failed; the next call tries again.</summary>
    public bool TrySaveChanges()
    {
        if (_saveRequired)
            _saveRequired = !SaveStructuresData(new() { structures = [.. CachedStructures.Values] });
        return !_saveRequired;
    }

    protected override void Initialize() => Scenes.MakePersistent(SceneObject);

    OrderedDictionary<int, JsonStructure> LoadStructuresData()
    {
        if (SafeFile.Load(FilePath, static content => ParseStructures(content, skipsInvalid: false), out var damagedFile) is { } structures)
            return structures;
        if (damagedFile is null)
            return [];
        DamagedFileDialog.Show(damagedFile);
        _saveRequired = true;
        try
        {
            return ParseStructures(File.ReadAllBytes(damagedFile), skipsInvalid: true);
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }

    static OrderedDictionary<int, JsonStructure> ParseStructures(byte[] content, bool skipsInvalid)
    {
        var structures = new OrderedDictionary<int, JsonStructure>();
        foreach (var structure in JsonSerializer.Deserialize<BuilderStructuresSaveData>(content, jsonOptions)?.structures ?? [])
            if ((structure?.IsValid() != true || !structures.TryAdd(structure.id, structure)) && !skipsInvalid)
                throw new JsonException($"structure {structure?.id} is invalid");
        return structures;
    }

    bool SaveStructuresData(BuilderStructuresSaveData data)
    {
        try
        {
            SafeFile.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(data, jsonOptions), keepBackup: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Can't write {FilePath}: {error.Message}");
            return false;
        }
    }
}
