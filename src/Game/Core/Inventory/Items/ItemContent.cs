/*
 * Prepares item definitions in two separate steps. The converters must be registered before files
 * that use the shorthand are read; the defaults are applied to an item already read, since they
 * fill only what it left unset.
 */
namespace Tamberlyn.Game;

/// <summary>Registers the converters for the shorthand in item files, and fills in an item's default icon, texture and model from its name.</summary>
static class ItemContent
{
    public static void RegisterConverters(DefinitionLibrary library)
    {
        DataReader.RegisterConverter<Currency>(ReadPrice);
        DataReader.RegisterConverter<AbstractPowerUp>(AbstractPowerUp.Read);
        DataReader.RegisterConverter<BiomeData>(node => NamedContent<BiomeData>.Get(node.Text));
        DataReader.RegisterConverter<StructureData>(node => NamedContent<StructureData>.Get(node.Text));
        DataReader.RegisterConverter<CreatureData>(static node => CreatureDataBase.Find(node.Text, node));
        DataReader.RegisterConverter<CharacterData>(static node => CharacterDataBase.Find(node.Text, node));
        DataReader.RegisterConverter<List<BiomeGrowthModifier>>(node =>
            [.. node.Entries.Select(entry => new BiomeGrowthModifier { biomeData = NamedContent<BiomeData>.Get(entry.Key), modifier = entry.Value.Float() })]);
        DataReader.RegisterConverter<List<SoilGrowthModifier>>(node =>
            [.. node.Entries.Select(entry => new SoilGrowthModifier { soilData = library.Find<BlockData>(entry.Key, entry.Value), modifier = entry.Value.Float() })]);
        // Slots are written as a map from name to count, such as "bread: 3".
        DataReader.RegisterConverter<Slot[]>(node => [.. node.Entries.Select(entry => new Slot { baseData = library.Find<BaseData>(entry.Key, entry.Value), count = entry.Value.Int() })]);
        // Entry order matters here: Inventory.Fill puts the i-th entry into slot i.
        DataReader.RegisterConverter<List<SlotStart>>(node => [.. node.Entries.Select(entry => new SlotStart { data = library.Find<BaseData>(entry.Key, entry.Value), count = entry.Value.Int() })]);
    }

    /// <summary>
    /// The steps build on each other, so their order matters. An item with only an icon takes its
    /// texture from it, one with only a texture gets an icon made from that, and the model is
    /// created from the texture. With neither, icon, texture and model stay null unless the file
    /// set a model.
    /// </summary>
    public static void ApplyDefaults(ItemData item)
    {
        item.title = item.title.Length > 0 ? item.title : item.Name;
        // The lookup uses Name, not the title, so a custom title does not change which icon is
        // found.
        item.icon ??= Assets.Load<Sprite>($"Textures/Icons/Items/{item.Name}");
        item.texture ??= item.icon?.Texture;
        item.icon ??= item.texture is { } itemTexture ? new Sprite(itemTexture) : null;
        if (item is ItemFoodData food)
            food.particle ??= food.texture;
        item.prefab ??= item.texture is { } texture ? ItemModel.CreateTemplate(item.Name, texture) : null;
        // Comes last so that a model generated just above gets the hit effect too. Unlike the
        // assignments before it, this one replaces a prefab that is already set.
        if (item is { prefab: { } model, hitEffect: { } hitEffect })
            item.prefab = HitEffect.AddTo(model, hitEffect);
    }

    /// <summary>A plain number is gold; other currencies are maps.</summary>
    static Currency ReadPrice(DataNode node)
    {
        // The value 12 sets amount to 12 and leaves the other fields at the defaults of a new
        // Currency; a map is filled into that same object.
        var price = new Currency();
        if (node.IsMap)
            DataReader.Fill(price, node);
        else
            price.amount = node.Int();
        return price;
    }
}
