/*
 * Converts a WorldTemplate into the two files of a saved world, .inf for its info and .dat for its
 * content, and stores them loose or in a zip. Write calls CreateSave, which first clears generated
 * plants, then turns cell texts into block numbers and states, fills chests and places creatures
 * and villagers. Chest loot and creature directions draw from the template's own random generator,
 * so a change in their order changes the saved world.
 */
using System.IO.Compression;

namespace Tamberlyn.Tools.TemplateMaker;

/// <summary>Writes a template in the format of a saved world.</summary>
static class TemplateWriter
{
    /// <summary>A fixed date keeps an unchanged archive byte for byte the same.</summary>
    static readonly DateTimeOffset ArchiveDate = new(2026, 1, 1, 0, 0, 0, TimeSpan.Zero);

    public static void Write(WorldTemplate template, string assetsFolder)
    {
        var name = template.Blocks.Name;
        (string Name, byte[] Content)[] files = [(name + ".inf", RecordFile.Encode(template.Info)), (name + ".dat", RecordFile.Encode(CreateSave(template)))];
        // CreateDirectory also accepts a folder that already exists.
        var folder = Directory.CreateDirectory(Path.Combine(assetsFolder, template.IsPack ? "Content/Worlds" : "Worlds")).FullName;
        if (template.IsPack)
            WriteArchive(Path.Combine(folder, name + ".zip"), files);
        else
            foreach (var file in files)
                File.WriteAllBytes(Path.Combine(folder, file.Name), file.Content);
        var info = template.Info;
        Console.WriteLine($"{name}: {files[1].Content.Length / 1024} KB, seed {info.seed}, spawn {info.spawnX} {info.spawnY} {info.spawnZ}, dayTime {info.dayTime}");
    }

    static void WriteArchive(string path, (string Name, byte[] Content)[] files)
    {
        // File.Create empties an older archive, and disposing the ZipArchive finishes the zip and
        // closes the file.
        using var archive = new ZipArchive(File.Create(path), ZipArchiveMode.Create);
        foreach (var file in files)
        {
            var entry = archive.CreateEntry(file.Name, CompressionLevel.SmallestSize);
            // Must be set before Open, because an entry's date can't be changed once writing has
            // begun in Create mode.
            entry.LastWriteTime = ArchiveDate;
            // Disposed at the end of each round, since an archive in Create mode allows one open
            // entry at a time.
            using var stream = entry.Open();
            stream.Write(file.Content);
        }
    }

    static WorldSave CreateSave(WorldTemplate template)
    {
        // Comes before the loop, because it adds air cells that the loop has to store.
        RemoveGeneratedPlants(template);
        var (blocks, states, state) = (new Dictionary<int, ushort>(), new Dictionary<int, byte>(), new WorldState());
        foreach (var (x, y, z, text) in template.Blocks.Cells)
        {
            // Nothing is generated above the plants and the sea, so air need not be stored there.
            if (text == "air" && y > Math.Max(template.GetGroundY(x, z) + 1, template.SeaY))
                continue;
            var cell = template.Origin + new Vector3Int(x, y, z);
            // The index counts z first, then y, then x: cell (1, 2, 3) becomes 3 + 256 * (2 + 256
            // * 1) = 66051. A coordinate outside 0 to 255 would land on the index of another cell.
            var index = cell.Z + WorldTemplate.WorldWidth * (cell.Y + WorldTemplate.WorldHeight * cell.X);
            (blocks[index], var cellState) = StructureFile.ReadCell(ToNode(text));
            // Only states other than 0 are stored, which keeps the rotations short.
            if (cellState != 0)
                states[index] = cellState;
            // The first word is the block's name, so "chest south" counts as well. The chest is
            // keyed by its world cell, but its loot is looked up by the cell relative to the
            // origin.
            if (text.Split(' ')[0] == "chest")
                state.Chests[cell] = new ChestSave(cell, FillChest(template, new Vector3Int(x, y, z)));
        }
        foreach (var (kind, offset) in template.Creatures)
            AddCreature(state, kind, template.Origin + offset, template.Blocks.Draw(0, 359));
        foreach (var (kind, offset) in template.Villagers)
            AddVillager(state, kind, template, offset);
        var save = new WorldSave { blocks = PairArray.From(blocks), rotations = PairArray.From(states), hiddenMap = [] };
        state.WriteTo(save);
        // Follows WriteTo, so that the template has no players whatever that call fills in.
        save.players = null;
        return save;
    }

    /// <summary>Generated grass and flowers would otherwise stand on floors, roads and water.</summary>
    static void RemoveGeneratedPlants(WorldTemplate template)
    {
        // Looks at cells that replace the topmost ground block on dry land. Add leaves anything
        // the template has put above them, such as its own flowers. The copy is needed because Add
        // changes the cells.
        foreach (var (x, y, z, _) in template.Blocks.Cells.ToArray())
            if (y > template.SeaY && y == template.GetGroundY(x, z))
                template.Blocks.Add(x, y + 1, z, "air");
    }

    static InventorySave[] FillChest(WorldTemplate template, Vector3Int offset)
    {
        // A chest listed without stacks stays empty; an unlisted one gets each default stack with
        // a chance of two in three.
        var stacks = template.Chests.GetValueOrDefault(offset) ?? [.. template.DefaultLoot.Where(_ => template.Blocks.Draw(0, 2) > 0)];
        // "bread 3" becomes the number of bread and the count 3. The count is required and must
        // fit in a byte.
        return [.. stacks.Select(static stack => stack.Split(' ')).Select(static words => new InventorySave
        {
            thingId = (ushort)FindThing(words[0]).GetID(), count = byte.Parse(words[1]),
        })];
    }

    /// <summary>
    /// An item is preferred to a block of the same name. A misspelled name stops the run.
    /// </summary>
    static BaseData FindThing(string name) =>
        (BaseData?)DefinitionLibrary.Instance.FindItem(name) ?? DefinitionLibrary.Instance.FindBlock(name) ?? throw new InvalidOperationException($"There is no item or block '{name}'");

    static void AddCreature(WorldState state, string kind, Vector3Int cell, float yaw)
    {
        var data = CreatureDataBase.Find(kind) ?? throw new InvalidOperationException($"There is no creature '{kind}'");
        // Clearing the low four bits rounds down to a multiple of 16, so x = 130 belongs to the
        // chunk at 128.
        var chunk = new Vector3Int(cell.X & ~15, cell.Y & ~15, cell.Z & ~15);
        state.Creatures.TryAdd(chunk, []);
        state.Creatures[chunk].Add(new CreatureStats { id = data.id, position = cell - new Vector3(0, 0.5f, 0), rotationY = yaw, health = data.health });
    }

    static void AddVillager(WorldState state, string kind, WorldTemplate template, Vector3Int offset)
    {
        var data = CharacterDataBase.Find(kind) ?? throw new InvalidOperationException($"There is no villager '{kind}'");
        // The full world height is used for y, so the range limits villagers sideways but not up
        // or down.
        var (cell, range) = (template.Origin + offset, new Vector3Int(template.VillagerRange, WorldTemplate.WorldHeight, template.VillagerRange));
        var chunk = new Vector3Int(cell.X & ~15, cell.Y & ~15, cell.Z & ~15);
        state.Characters.TryAdd(chunk, []);
        state.Characters[chunk].Add(new CharacterStats
        {
            id = data.id, position = cell - new Vector3(0, 0.5f, 0), rotationY = 180, health = data.health, minAreaSize = template.Origin - range, maxAreaSize = template.Origin + range,
        });
    }

    static DataNode ToNode(string text) => DataNode.Parse(new StringReader(text), text);
}
