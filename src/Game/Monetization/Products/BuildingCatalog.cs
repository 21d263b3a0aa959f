/*
 * Builds building products from YAML and hands each to the general building list or to the add-on
 * that its entry names. AddTo and CheckContent both go through ReadEntries and Read, so the check
 * sees products made by the same rules, but builds its own instances and stores none. AddTo needs
 * the add-ons to be in AddonDataBase already, because an unknown add-on id throws.
 */
namespace Tamberlyn.Game;

/// <summary>Loads the building products from DataBase/Buildings.yaml.</summary>
static class BuildingCatalog
{
    const string FilePath = "DataBase/Buildings";
    const string AddonKey = "addon";

    public static void AddTo(GameDataBase content)
    {
        foreach (var (id, values) in ReadEntries())
        {
            var building = Read(id, values);
            if (values[AddonKey] is not { } addonId)
                content.buildingsItemDataList.Add(building);
            else if (AddonDataBase.Instance.addons.FirstOrDefault(addon => addon.id == addonId.Text) is { } addon)
                addon.buildingsData = [.. addon.buildingsData.Where(other => other.id != id), building];
            else
                throw addonId.Error($"there is no add-on '{addonId.Text}'");
        }
    }

    /// <summary>Checks what cannot be checked while loading, because the structures load in parallel.</summary>
    public static void CheckContent()
    {
        WorldData.Initialize();
        foreach (var (id, values) in ReadEntries())
        {
            var building = Read(id, values);
            // The pattern rejects a missing structure as well as one whose cell data is null or
            // empty.
            if (building.structure is not { dataV2.Length: > 0 } structure)
                throw values.Error($"there is no structure '{building.structure?.Name}' in assets/{StructureLibrary.Folder}");
            if (structure.dataV2.Length > ushort.MaxValue)
                throw values.Error($"a building may have at most {ushort.MaxValue} cells");
            if (building.icon is null)
                throw values.Error($"there is no icon assets/{GetIconPath(id)}");
            // Offsets count from the pivot, so the lowest floor lies at minus pivotY: with pivotY
            // 2, some cell must have Offset.Y -2.
            if (!TemplateCell.GetAll(structure).Any(cell => cell.Offset.Y == -structure.pivotY))
                throw values.Error("the lowest floor has no block, so the building cannot stand on the ground");
        }
    }

    static IEnumerable<KeyValuePair<string, DataNode>> ReadEntries() =>
        Assets.FindFile(FilePath, ".yaml") is { } file ? DataNode.Load(file).Entries.Select(static entry => KeyValuePair.Create(entry.Key, entry.Value)) : [];

    static BuildingProductData Read(string id, DataNode values)
    {
        var building = new BuildingProductData { id = id, type = BaseGameProductData.Type.Building, canBeBuildAsManual = true };
        // The add-on key is named separately because the product has no such field; AddTo
        // evaluates it.
        DataReader.Fill(building, values, AddonKey);
        building.structure ??= NamedContent<StructureData>.Get(id);
        building.icon ??= Assets.Load<Sprite>(GetIconPath(id));
        return building;
    }

    static string GetIconPath(string id) => $"Textures/Icons/Buildings/{id}";
}
