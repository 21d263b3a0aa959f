namespace Tamberlyn.Game;

/// <summary>A world template that ships as an asset; assets/Data/README.md describes its file.</summary>
public sealed class WorldSaveSO : EngineObject
{
    public WorldSaveSerialized worldSaveSerialized = new();
    public WorldSave worldSave = new();
    public WorldInfoSave worldInfo = new();

    /// <summary>The path of the ".inf" and ".dat" without their extension; null for a template that is written in YAML.</summary>
    public string? FilePath { get; private init; }

    /// <summary>A template in the format of a saved world. Only its settings are read now. Throws if they are unreadable.</summary>
    public static WorldSaveSO FromFiles(string path) => new() { FilePath = path, worldInfo = RecordFile.Read<WorldInfoSave>(path + ".inf") };

    /// <summary>Lets data files name a template's files, relative to the assets, in place of its fields.</summary>
    internal static void RegisterConverter() => DataReader.RegisterConverter(static node =>
    {
        if (node.IsMap)
        {
            var template = new WorldSaveSO();
            DataReader.Fill(template, node);
            return template;
        }
        try
        {
            var path = Path.Combine(Assets.Root, node.Text);
            return File.Exists(path + ".dat") ? FromFiles(path) : throw new FileNotFoundException("its .dat file is missing");
        }
        catch (Exception error) when (WorldSaveUtil.IsFileError(error))
        {
            throw node.Error($"the template '{node.Text}' can't be read: {error.Message}");
        }
    });

    /// <summary>The template's world. Files are read at every call, and throw if they are damaged. Safe on a worker.</summary>
    public WorldSave ReadSave()
    {
        if (FilePath is not null)
            return RecordFile.Read<WorldSave>(FilePath + ".dat");
        WorldSerializedToWorldSave();
        return worldSave;
    }

    /// <summary>Rebuilds the pair arrays of <see cref="worldSave"/> from the authored cells.</summary>
    public void WorldSerializedToWorldSave()
    {
        worldSave.blocks = ToPairArray(worldSaveSerialized.blocks);
        worldSave.rotations = ToPairArray(worldSaveSerialized.rotations);
        worldSave.hiddenMap = ToPairArray(worldSaveSerialized.hiddenMap);
    }

    /// <summary>Makes the template the world that the next session hosts.</summary>
    public void Load() => SessionManager.SetValues(worldInfo, ReadSave());

    static object[] ToPairArray(WorldSaveSerialized.Data[] cells) => PairArray.From(Array.ConvertAll(cells, static cell => KeyValuePair.Create(cell.index, cell.value)));

    /// <summary>The template's cells in a form that can be written by hand.</summary>
    public sealed class WorldSaveSerialized
    {
        public Data[] blocks = [];
        public Data[] rotations = [];
        public Data[] hiddenMap = [];

        public sealed class Data
        {
            public int index;
            public ushort value;
        }
    }
}
