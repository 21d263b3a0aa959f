namespace Tamberlyn.Game;

/// <summary>Moves structures between the player builder and <see cref="PlayerBuilderManager"/>, and reports edits to it.</summary>
public sealed class JsonDataSaver : Component
{
    PlayerBuilderManager manager = null!;
    bool isLoading;

    public PlayerBuilderBlockSpawner Spawner { get; } = new();

    /// <summary>The saved name of the open structure, or the one that is proposed for it.</summary>
    public string StructureName => manager.GetChoosenStructure()?.name is { Length: > 0 } name ? name : $"Building{manager.choosenStructureID}";

    /// <summary>Loads the chosen structure, and every one that is chosen later.</summary>
    public static JsonDataSaver Build()
    {
        var saver = new SceneObject(nameof(JsonDataSaver)).Add<JsonDataSaver>();
        saver.manager = PlayerBuilderManager.Instance;
        saver.manager.StructureChosen += saver.LoadPlayerStructure;
        saver.Spawner.BlocksChanged += saver.OnBlocksChanged;
        saver.LoadPlayerStructure();
        return saver;
    }

    /// <summary>Returns false if the file could not be written.</summary>
    public bool SavePlayerStructure(string name) => manager.SaveStructure(new(Spawner.CreateStructure(CellBox.Around(Spawner.BlockDictionary.Keys))), name);

    protected override void OnDestroy() => manager.StructureChosen -= LoadPlayerStructure;

    void LoadPlayerStructure()
    {
        if (manager.GetChoosenStructure() is not { } structure)
        {
            Log.Info("There was no structure to load, so we created one");
            manager.CreateNewStructure();
            return;
        }
        isLoading = true;
        Spawner.Load(structure);
        isLoading = false;
    }

    void OnBlocksChanged()
    {
        if (!isLoading)
            manager.SetStructureChanged();
    }
}
