namespace Tamberlyn.Game;

/// <summary>Saves the developer editor's structure as a file that world generation loads.</summary>
public sealed class BuilderSave(BlockSpawner spawner)
{
    /// <summary>The folder of all structure files. Saves go to its subfolder "Editor".</summary>
    public string LibraryFolder { get; set; } = Path.Combine(Assets.Root, StructureLibrary.Folder);

    /// <summary>The grid and one more row on its far sides, because blocks can be placed against the outside of the last row.</summary>
    CellBox SavedRange => new(Vector3Int.Zero, spawner.Settings.GridSize);

    /// <summary>Null if the grid is empty.</summary>
    public StructureData? SaveCurrentStructure()
    {
        var box = CellBox.Around(spawner.BlockDictionary.Keys.Where(SavedRange.Contains));
        if (box != CellBox.Empty)
            return spawner.CreateStructure(box);
        Log.Info("THERE IS NO STRUCTURE");
        return null;
    }

    /// <summary>Can be undone.</summary>
    public void ClearScene() => spawner.TryDespawnArea(SavedRange);

    public string GetPath(string name) => Path.Combine(LibraryFolder, "Editor", name + ".yaml");

    /// <summary>Structures are known by their file name alone, so a name that another folder uses is not available.</summary>
    public bool IsNameAvailable(string name) => name.Length > 0 && name.All(char.IsAsciiLetterOrDigit)
        && Directory.EnumerateFiles(LibraryFolder, name + ".yaml", SearchOption.AllDirectories).All(file => Path.GetFullPath(file) == Path.GetFullPath(GetPath(name)));
}
