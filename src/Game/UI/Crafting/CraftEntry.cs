/*
 * Shows one recipe's product in a pooled cell and remembers the recipe behind it. Build attaches
 * the click handler and the tooltip once; SetData then refills the same cell whenever the list is
 * rebuilt. The tooltip reads the cell's recipe when it is asked for, so it follows a refill.
 */
namespace Tamberlyn.Game;

/// <summary>One cell of a recipe list. Without a recipe it is a filler.</summary>
public sealed class CraftEntry : ProductCell
{
    public Text enchantmentText = null!;
    public CraftData? data;

    /// <summary>The index of the ingredient set that the player holds; 0 in an unavailable cell.</summary>
    public int recipeId;

    public static CraftEntry Build(Transform parent, Action<CraftEntry> onClick)
    {
        var entry = BuildCell(parent, onClick);
        entry.enchantmentText = SlotEntry.BuildEnchantmentText(entry.Transform, Size, hasDurabilityBar: false);
        HoverTip.Add(entry.SceneObject, () => entry.data is not { outputItem: { } product } recipe ? null
            : recipe.enchantment >= 1 ? TipsView.Describe(product, recipe.enchantment) : TipsView.Describe(product));
        return entry;
    }

    /// <summary>
    /// A null cell or a filler matches nothing, not even another filler, so selecting null takes
    /// the frame off every recipe cell.
    /// </summary>
    public static bool IsSameOutput(CraftEntry? a, CraftEntry? b) =>
        a?.data is { } first && b?.data is { } second && first.outputItem == second.outputItem && first.enchantment == second.enchantment;

    public BaseData? GetOutput() => data?.outputItem;

    public void SetData(CraftData? recipe, int setIndex)
    {
        (data, recipeId) = (recipe, setIndex);
        iconImage.Sprite = GetOutput()?.GetIcon();
        iconImage.Enabled = recipe is not null;
        enchantmentText.Value = recipe is { enchantment: >= 1 } ? $"+{recipe.enchantment}" : "";
        SceneObject.Name = recipe is null ? $"Filler{Transform.SiblingIndex}" : $"Recipe{recipe.Name}";
    }
}
