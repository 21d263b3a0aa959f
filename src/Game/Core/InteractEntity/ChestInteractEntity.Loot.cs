using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>The loot of generated chests. World generation fills them on worker threads, also on guests, who may have to take over from the master.</summary>
public sealed partial class ChestInteractEntity
{
    const int LootSeedOffset = 111;

    /// <summary>A probability is compared with a draw from 0 to this value, inclusive.</summary>
    const int LootRollMax = 100000;

    /// <summary>The contents of generated chests. They count only while the cell has no stored record, and are never saved.</summary>
    static readonly ConcurrentDictionary<Vector3Int, ChestSave> natureChests = [];

    /// <summary>Held for a whole chest, so that the same order of fills gives the same loot.</summary>
    static readonly Lock lootLock = new();

    static SeededRandom? _ChestRandom;

    public static bool TryFillChest(Vector3Int pos, StructureData? structure, bool isNature) => TryFillChest(pos, structure?.chestItems, isNature);

    /// <summary>Rolls each entry of the loot table once. Returns false if the chest already has contents.</summary>
    /// <param name="isNature">The chest was generated with the world, and is not stored until it is opened. Otherwise, call this on the master's main thread.</param>
    public static bool TryFillChest(Vector3Int pos, DropData[]? items, bool isNature)
    {
        if (!isNature && !NetworkManager.IsMasterClient || items is not { Length: > 0 } || WorldEntity.Instance is not { } world)
            return false;
        if (!isNature && (world.chestSaveDictionary.ContainsKey(pos) || FindOpenChest(pos) is not null))
            return false;
        var chest = new ChestInteractEntity(new ChestSave(pos));
        lock (lootLock)
        {
            if (isNature && natureChests.ContainsKey(pos))
                return false;
            var random = _ChestRandom ??= new SeededRandom(unchecked(world.seed + LootSeedOffset));
            foreach (var item in items)
                if (item.dropProbability * LootRollMax > random.Next(LootRollMax + 1) && item.GetSlotData(random) is { baseData: not null, count: > 0 } slot)
                    chest.inventory.TryAdd(slot);
            if (isNature)
                return natureChests.TryAdd(pos, chest.ToRecord());
        }
        chest.Save();
        return true;
    }

    /// <summary>Removes the generated loot of the chest at this position.</summary>
    public static bool TryRemoveNatureChest(Vector3Int pos) => natureChests.TryRemove(pos, out _);

    /// <summary>The positions of the generated chests in the chunks built so far.</summary>
    internal static ICollection<Vector3Int> NatureChestPositions => natureChests.Keys;

    [ModuleInitializer]
    internal static void ResetLootOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        lock (lootLock)
        {
            natureChests.Clear();
            _ChestRandom = null;
        }
    };
}
