namespace Tamberlyn.World;

/// <summary>Loads every file under assets/Data/Structures into the shared <see cref="StructureData"/> named after it.</summary>
public static class StructureLibrary
{
    public const string Folder = "Data/Structures";

    public static IReadOnlyList<StructureData> All { get; private set; } = [];

    /// <summary>Throws unless the key of a data file lists one or more structures that exist.</summary>
    public static void CheckList(string assetPath, string key)
    {
        if (Assets.FindFile(assetPath, ".yaml") is not { } file)
            return;
        var root = DataNode.Load(file);
        var names = root[key]?.Items.ToArray() is { Length: > 0 } items ? items : throw root.Error($"'{key}' needs at least one structure");
        if (Array.Find(names, static name => !All.Any(structure => structure.Name == name.Text)) is { } unknown)
            throw unknown.Error($"there is no structure '{unknown.Text}' in assets/{Folder}");
    }

    public static void Load()
    {
        var folder = Path.Combine(Assets.Root, Folder);
        if (!Directory.Exists(folder))
            return;
        var files = Directory.GetFiles(folder, "*.yaml", SearchOption.AllDirectories);
        Array.Sort(files, StringComparer.Ordinal);
        All = [.. files.AsParallel().AsOrdered().Select(static file => StructureFile.Read(file, NamedContent<StructureData>.Get(Path.GetFileNameWithoutExtension(file))))];
    }
}
