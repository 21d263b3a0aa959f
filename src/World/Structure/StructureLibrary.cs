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

    /// <summary>Throws if a half of a door or bed has no partner, or one that faces the wrong way.</summary>
    public static void CheckPairs()
    {
        foreach (var file in FindFiles())
            if (FindBrokenPair(NamedContent<StructureData>.Get(Path.GetFileNameWithoutExtension(file))) is { } cell)
                throw DataNode.Load(file)["floors"]!.Items.ElementAt(cell.Y).Error($"the door or bed in column {cell.X + 1} lacks a matching half: one of the two is upper, and those of a bed face each other");
    }

    /// <summary>Throws if a former version names no other, current structure as its successor. Old worlds would get the new one unnoticed.</summary>
    public static void CheckVersions()
    {
        foreach (var file in FindFiles())
            if (DataNode.Load(file)["replacedBy"] is { } successor && !All.Any(structure => structure.Name == successor.Text && structure.replacedBy.Length == 0))
                throw successor.Error($"there is no current structure '{successor.Text}' in assets/{Folder}");
    }

    public static void Load()
    {
        All = [.. FindFiles().AsParallel().AsOrdered().Select(static file => StructureFile.Read(file, NamedContent<StructureData>.Get(Path.GetFileNameWithoutExtension(file))))];
        LinkVersions(All);
    }

    /// <summary>Lines up the former versions of each structure, the latest first.</summary>
    internal static void LinkVersions(IReadOnlyCollection<StructureData> structures)
    {
        foreach (var structure in structures)
            structure.predecessor = null;
        foreach (var former in structures.Where(static structure => structure.replacedBy.Length > 0).OrderBy(static structure => structure.replacedIn))
        {
            var successor = NamedContent<StructureData>.Get(former.replacedBy);
            (former.predecessor, successor.predecessor) = (successor.predecessor, former);
        }
    }

    static string[] FindFiles()
    {
        var folder = Path.Combine(Assets.Root, Folder);
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.yaml", SearchOption.AllDirectories) : [];
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    /// <summary>The cell of a half whose partner does not point back at it.</summary>
    internal static Vector3Int? FindBrokenPair(StructureData structure)
    {
        foreach (var cell in structure.Cells)
        {
            var id = structure.dataV2[structure.IndexOf(cell)];
            if (BlockDataBase.Get(id) is not { isPartBlock: true } block || block.HasAdditionalParts())
                continue;
            var partner = BlockParts.GetPartner(cell, GetState(cell), block);
            if (!structure.Cells.Contains(partner) || structure.dataV2[structure.IndexOf(partner)] != id
                || CellState.IsSecondaryPart(GetState(partner)) == CellState.IsSecondaryPart(GetState(cell))
                || BlockParts.GetPartner(partner, GetState(partner), block) != cell)
                return cell;
        }
        return null;

        int GetState(Vector3Int cell) => structure.GetState(structure.IndexOf(cell));
    }
}
