using System.Reflection;

namespace Tamberlyn.Game;

/// <summary>The registry of all items. Ids run from 512 to 943, are part of save files and messages and never change.</summary>
public sealed partial class ItemDataBase : EngineObject
{
    public const int FirstId = 512;

    /// <summary>Indexed by item id minus <see cref="FirstId"/>.</summary>
    public static ItemData?[] dataBase = [];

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

    /// <summary>Builds <see cref="dataBase"/> from the item fields.</summary>
    public void Init()
    {
        var items = new ItemData?[ItemFields.Count(pair => pair.Id >= FirstId)];
        foreach (var (field, id) in ItemFields)
            if (id >= FirstId)
                items[id - FirstId] = (ItemData?)field.GetValue(this);
        dataBase = items;
        ApplyModifiers(items);
        for (var i = 0; i < items.Length; i++)
            if (items[i] is { } item)
                item.id = i;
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

    /// <summary>Content tool: makes every item that has no drop drop itself.</summary>
    public void FillEmptyDrop()
    {
        Init();
        foreach (var item in dataBase)
            if (item is { drop: null })
                item.drop = item;
    }

    /// <summary>Every item field with its id.</summary>
    internal static IReadOnlyList<(FieldInfo Field, int Id)> ItemFields { get; } =
        [.. typeof(ItemDataBase).GetFields(BindingFlags.Public | BindingFlags.Instance)
            .Where(field => field.IsDefined(typeof(ItemIdAttribute)))
            .Select(field => (field, field.GetCustomAttribute<ItemIdAttribute>()!.Id))];
}

/// <summary>The id of an item field; 0 if the item has none.</summary>
[AttributeUsage(AttributeTargets.Field)]
sealed class ItemIdAttribute(int id) : Attribute
{
    public int Id => id;
}
