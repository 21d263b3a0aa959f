namespace Tamberlyn.Game;

/// <summary>The definition of an item: anything the player can hold that is not a block. Defined in assets/DataBase/Items.</summary>
public abstract partial class ItemData : BaseData
{
    /// <summary>Index into the item table; the item id is this plus 512.</summary>
    public int id;
    public string title = "";
    public LocalizationString localizeTitle = new();
    public LocalizationString localizeDescription = new();
    public Currency currency = new();
    public int stack = 1;
    public ItemType type;
    public InventoryCategory category;
    public ItemMaterial material;

    /// <summary>The model shown when the item is held or dropped.</summary>
    public Template? prefab;
    public bool isHideInInventory;

    /// <summary>For ammunition: the item that a projectile drops on impact.</summary>
    public ItemData? drop;

    /// <summary>For ammunition: its look and sound as a projectile.</summary>
    public HitEffect.Settings? hitEffect;
    public Sprite? icon;
    public Texture2D? texture;

    // Set by ItemDataBase.ApplyModifiers.
    public ItemEmptyData? itemEmptyData;
    public ItemFilledData? itemFilledData;
    public ItemPlaceData? itemPlaceData;

    public override int GetID() => id + ItemDataBase.FirstId;
    public override string GetTitle() => title;
    public override string GetTranslatedTitle() => localizeTitle.Get();
    public override string GetTranslatedDescription() => localizeDescription.Get();
    public override string GetTranslatedDescription(int enchantment) => GetTranslatedDescription();
    public override Sprite? GetIcon() => icon;
    public override int GetStack() => stack;
    public override DataType GetDataType() => DataType.Item;
    public override int GetMaxDurability() => 0;
    public override int GetMaterial() => (int)material;
    public override BaseData GetBase() => this;
    public override Currency GetCurrency() => currency;
    public override InventoryCategory GetInventoryCategory() => category;
    public override bool IsHideInInventory() => isHideInInventory;

    public virtual Template? GetPrefab() => prefab;
    public virtual ItemType GetItemType() => type;
    public virtual InventoryCategory GetItemCategory() => category;
    public virtual ItemData? GetDrop() => drop;
    public virtual void SetDrop(ItemData? newDrop) => drop = newDrop;
    public virtual Texture2D? GetTexture() => texture;

    /// <summary>Ends a description. Some materials differ from the one before only in this.</summary>
    protected string DescribeDurability() => GetMaxDurability() > 0 ? $"\\n{LocalizationManager.GetLocalizeData().durability}: {GetMaxDurability()}" : "";
}

public sealed class ItemDyesData : ItemData;

public sealed class ItemResourcesData : ItemData;

public sealed class ItemOtherData : ItemData;
