using System.Reflection;

namespace Tamberlyn.Game;

/// <summary>
/// The registry of all items. A new item needs no field here: its data file states its id.
/// Ids are part of save files and messages between players and never change.
/// </summary>
public sealed partial class ItemDataBase : EngineObject
{
    public const int FirstId = 512;
    public const int LastId = 999;

    /// <summary>Indexed by item id minus <see cref="FirstId"/>.</summary>
    public static ItemData?[] dataBase = [];

    /// <summary>Every item by id.</summary>
    public IReadOnlyDictionary<int, ItemData> items = new Dictionary<int, ItemData>();

    /// <summary>Modifiers for containers and for items that place blocks.</summary>
    public ItemModifierBase[] itemModifiers = [];

    public static ItemDataBase? Instance { get; private set; }

    public static void Initialize()
    {
        if (Instance.Exists())
            return;
        Instance = Assets.Load<ItemDataBase>("DataBase/ItemDataBase") ?? throw new InvalidOperationException("The item registry DataBase/ItemDataBase is missing");
        Instance.Init();
    }

    /// <summary>The item with that id, or null.</summary>
    public static ItemData? Get(int id) => (uint)(id - FirstId) < (uint)dataBase.Length ? dataBase[id - FirstId] : null;

    /// <summary>Builds <see cref="dataBase"/> from <see cref="items"/>.</summary>
    public void Init()
    {
        var table = new ItemData?[items.Keys.DefaultIfEmpty(FirstId - 1).Max() + 1 - FirstId];
        foreach (var (id, item) in items)
        {
            item.id = id - FirstId;
            table[item.id] = item;
        }
        dataBase = table;
        ApplyModifiers(table);
    }

    /// <summary>Attaches each modifier to its item, if the item is in the table.</summary>
    public static void ApplyModifiers(ItemData?[] items)
    {
        foreach (var modifier in Instance?.itemModifiers ?? [])
        {
            if (Array.Find(items, item => item is not null && item == modifier?.baseItem) is not { } target)
                continue;
            switch (modifier)
            {
                case ItemEmptyData empty: target.itemEmptyData = empty; break;
                case ItemFilledData filled: target.itemFilledData = filled; break;
                case ItemPlaceData placeData: target.itemPlaceData = placeData; break;
            }
        }
    }

    /// <summary>The fields of the items that code refers to by name.</summary>
    internal static IReadOnlyList<FieldInfo> ItemFields { get; } =
        [.. typeof(ItemDataBase).GetFields(BindingFlags.Public | BindingFlags.Instance).Where(static field => field.FieldType == typeof(ItemData))];
}
