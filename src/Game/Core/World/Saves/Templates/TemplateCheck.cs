/*
 * Goes through the product list and throws at the first world that can't be read or whose content
 * the databases don't know. A world is read from its template's files or from a local pack
 * archive. The finders return a reason, or null if they find nothing wrong, and Check turns that
 * reason or a read error into the exception. Both kinds of world end in FindError, which compares
 * settings and saved entries with the game's data.
 */
using System.IO.Compression;

namespace Tamberlyn.Game;

/// <summary>The content check of the ready-made worlds and packs that ship with the game.</summary>
static class TemplateCheck
{
    /// <exception cref="DataException">A world is damaged, or does not match the game's content.</exception>
    public static void CheckContent()
    {
        foreach (var product in GameDataBase.Instance.worldsItemDataList)
        {
            // A template written in YAML has no FilePath and matches neither branch, and a pack
            // without a local copy is passed over.
            if (product.worldSaveSO is { FilePath: { } path } template)
                Check(path + ".dat", () => FindError(product.worldInfo, template.ReadSave()));
            else if (product.worldSaveSO is null && Downloader.Default.GetLocalPath(product.downloadUrl) is { } archive)
                Check(archive, () => FindPackError(product, archive));
        }
    }

    /// <summary>
    /// Takes a delegate so that reading happens inside the try, and a file error is reported under
    /// the file's name.
    /// </summary>
    static void Check(string file, Func<string?> findError)
    {
        string? reason;
        try
        {
            reason = findError();
        }
        catch (Exception error) when (error is InvalidDataException || WorldSaveUtil.IsFileError(error))
        {
            reason = $"the world can't be read: {error.Message}";
        }
        if (reason is not null)
            throw new DataException(file, 1, reason);
    }

    static string? FindPackError(WorldProductData product, string path)
    {
        using var archive = ZipFile.OpenRead(path);
        if (ZipFileUtil.ReadRecord<WorldInfoSave>(archive, product.packName + ".inf") is not { } info
            || ZipFileUtil.ReadRecord<WorldSave>(archive, product.packName + ".dat") is not { } save)
            return $"the archive must hold {product.packName}.inf and {product.packName}.dat";
        // A pack starts with the product's settings. Other settings would generate other terrain under its blocks.
        var settings = RecordFile.Decode<WorldInfoSave>(info);
        // Reflection also covers fields added later. A field whose type lacks value equality would
        // count as different even with equal contents.
        if (Array.Find(typeof(WorldInfoSave).GetFields(), field => !Equals(field.GetValue(settings), field.GetValue(product.worldInfo))) is { } different)
            return $"the worldInfo of '{product.id}' in GameDataBase.yaml must have {different.Name}: {different.GetValue(settings)}";
        return FindError(settings, RecordFile.Decode<WorldSave>(save));
    }

    static string? FindError(WorldInfoSave info, WorldSave save)
    {
        // Comes first because the block message below needs a valid size to turn an index into a
        // position.
        if (!info.IsValid || !info.IsLandKnown)
            return "the world's settings are out of range";
        foreach (var (index, id) in PairArray.Read(save.blocks))
            if (BlockDataBase.Get(id) is null)
                return $"there is no block with id {id}, at {BlockUtil.GetWorldPositionByIndex(index, (WorldSize)info.size)}";
        var state = WorldState.ReadFrom(save);
        if (state.SkippedCount > 0)
            return $"{state.SkippedCount} of its entries can't be read";
        // Empty slots are let through by their id before ToSlot looks for an item.
        foreach (var (cell, chest) in state.Chests)
            if (chest.inventory?.FirstOrDefault(static slot => slot.thingId != InventorySave.EmptyId && slot.ToSlot() is null) is { } unknown)
                return $"there is no item with id {unknown.thingId}, in the chest at {cell}";
        // SavedInhabitants.LoadCreatures drops unknown creatures without a message, so they have
        // to be reported here.
        return state.Creatures.Values.SelectMany(static creatures => creatures).FirstOrDefault(static stats => CreatureDataBase.Get(stats.id) is null) is { } creature
            ? $"there is no creature with id {creature.id}"
            : null;
    }
}
