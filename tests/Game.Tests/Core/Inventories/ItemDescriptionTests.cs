/*
 * Checks how an item's description is put together from its translated text and its main value,
 * and how seeds look up their growth modifiers. The items are built by hand with just the fields
 * that matter, so no database is loaded.
 */
namespace Tamberlyn.Game.Tests.Core.Inventories;

public class ItemDescriptionTests
{
    static readonly LocalizationString text = new() { en = "Good:" };

    /// <summary>
    /// The rows fix which value wins. A tool shows 4 although its metal damage is 6, and
    /// enchantment 3 raises that to 10, while a weapon or armor gains one point per level. Food
    /// shows hunger unless it is 0, and ignores enchantment; a potion prefers its time to its
    /// value.
    /// </summary>
    public static TheoryData<ItemData, int, string> Descriptions => new()
    {
        { new ItemToolsData { woodDamage = 1, stoneDamage = 4, metalDamage = 6, dirtDamage = 2 }, 0, "Good: 4" },
        { new ItemToolsData { woodDamage = 1, stoneDamage = 4, metalDamage = 6, dirtDamage = 2 }, 3, "Good: 10" },
        { new ItemToolsData { woodDamage = 1, stoneDamage = 1, metalDamage = 1, dirtDamage = 7 }, 0, "Good: 7" },
        { new ItemWeaponData { hitDamage = 5 }, 2, "Good: 7" },
        { new ItemArmorsData { defence = 12 }, 5, "Good: 17%" },
        { new ItemFoodData { hunger = 0, thirst = 7 }, 5, "Good: 7" },
        { new ItemFoodData { hunger = 1, thirst = 7 }, 0, "Good: 1" },
        { new ItemPotionData { effectTime = 30, effectValue = 5 }, 0, "Good: 30 s." },
        { new ItemPotionData { effectValue = 5 }, 0, "Good: 5 points." },
        { new ItemPotionData(), 0, "" },
        { new ItemGemData { enchantLevel = 3 }, 0, "Enchantment +3" },
        { new ItemSeedData(), 4, "Good:" },
    };

    [Theory]
    [MemberData(nameof(Descriptions))]
    public void The_description_ends_with_the_main_value(ItemData item, int enchantment, string description)
    {
        item.localizeDescription = text;
        // Level 0 goes through the overload without an argument, so both overloads are covered.
        Assert.Equal(description, enchantment > 0 ? item.GetTranslatedDescription(enchantment) : item.GetTranslatedDescription());
    }

    [Fact]
    public void Soil_and_biome_modifiers_are_looked_up_separately()
    {
        var (dirt, sand) = (new BlockData(), new BlockData());
        // The entry for dirt comes second, so a lookup that just took the first would return 0.5
        // instead of 2.
        var seed = new ItemSeedData { soilGrowthModifiers = [new() { soilData = sand, modifier = 0.5f }, new() { soilData = dirt, modifier = 2 }] };
        Assert.Equal(2, seed.GetSoilGrowthModifier(dirt));
        // A seed without biome modifiers gets 0, which means that it grows in no biome.
        Assert.Equal(0, seed.GetBiomeGrowthModifier(new BiomeData()));
    }
}
