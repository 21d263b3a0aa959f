namespace Tamberlyn.Game;

/// <summary>A world template that ships as an asset; assets/Data/README.md describes its file.</summary>
public sealed class WorldSaveSO : EngineObject
{
    public WorldSaveSerialized worldSaveSerialized = new();
    public WorldSave worldSave = new();
    public WorldInfoSave worldInfo = new();

    /// <summary>Rebuilds the pair arrays of <see cref="worldSave"/> from the authored cells.</summary>
    public void WorldSerializedToWorldSave()
    {
        worldSave.blocks = ToPairArray(worldSaveSerialized.blocks);
        worldSave.rotations = ToPairArray(worldSaveSerialized.rotations);
        worldSave.hiddenMap = ToPairArray(worldSaveSerialized.hiddenMap);
    }

    /// <summary>Makes the template the world that the next session hosts.</summary>
    public void Load()
    {
        WorldSerializedToWorldSave();
        SessionManager.SetValues(worldInfo, worldSave);
    }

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
