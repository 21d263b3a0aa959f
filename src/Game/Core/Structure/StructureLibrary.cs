/*
 * Fills All from the YAML files in one pass; if the folder is missing, All stays as it was.
 */
namespace Tamberlyn.Game;

/// <summary>Loads every file under assets/Data/Structures into the shared <see cref="StructureData"/> named after it.</summary>
public static class StructureLibrary
{
    public const string Folder = "Data/Structures";

    public static IReadOnlyList<StructureData> All { get; private set; } = [];

    public static void Load()
    {
        var folder = Path.Combine(Assets.Root, Folder);
        if (!Directory.Exists(folder))
            return;
        var files = Directory.GetFiles(folder, "*.yaml", SearchOption.AllDirectories);
        // GetFiles promises no order, so sorting, with AsOrdered below, keeps All in the same
        // order despite parallel reading.
        Array.Sort(files, StringComparer.Ordinal);
        // Subfolders don't count in the name, so file names must be unique across them.
        All = [.. files.AsParallel().AsOrdered().Select(static file => StructureFile.Read(file, NamedContent<StructureData>.Get(Path.GetFileNameWithoutExtension(file))))];
    }
}
