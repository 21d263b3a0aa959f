namespace Tamberlyn.Game;

/// <summary>The rules of crafting.</summary>
public abstract partial class CraftMenuBase
{
    bool isCraftRefused;
    YesNoDialogView? offerDialog;

    /// <summary>Whether enchanted items count as ingredients. The product then inherits the highest enchantment among them.</summary>
    protected virtual bool allowSearchEnchanted => false;

    /// <summary>Why something like the needed ingredient, which the player does have, can't be used; null if there is no such reason.</summary>
    protected virtual TextSource? FindObstacle(CraftData recipe) => null;

    public static bool IsLevelEnough(CraftData? recipe) =>
        recipe is not null && (WorldEntity.Instance is not { mode: WorldMode.Survival } || PlayerEntity.Instance?.GetLevel() >= recipe.levelCraft);

    bool IsAvailable(CraftData recipe, out int setIndex) => IsCanCraft(recipe, out setIndex) && IsLevelEnough(recipe);

    /// <param name="recipeIdInInputs">The first ingredient set that the player holds.</param>
    public bool IsCanCraft(CraftData? recipe, out int recipeIdInInputs)
    {
        var index = Array.FindIndex(recipe?.inputs ?? [], set => set.Ingredients.Any() && set.Ingredients.All(needed => CountHeld(needed.Data) >= needed.Count));
        recipeIdInInputs = Math.Max(index, 0);
        return index >= 0;
    }

    /// <summary>The ingredient set of which the player lacks the least; the first of them if several are equal.</summary>
    int FindClosestSet(CraftData recipe) =>
        Enumerable.Range(0, recipe.inputs.Length).MinBy(set => recipe.inputs[set].Ingredients.Sum(needed => Math.Max(needed.Count - CountHeld(needed.Data), 0)));

    string DescribeMissing(CraftData recipe) => string.Join(", ",
        from needed in recipe.inputs[FindClosestSet(recipe)].Ingredients
        let missing = needed.Count - CountHeld(needed.Data)
        where missing > 0
        select $"{missing} × {needed.Data.GetTranslatedTitle()}");

    /// <summary>Whether the selected recipe can be made. If not, it tells the player why.</summary>
    public bool CraftAvailabilityCheck()
    {
        if (GetSelectedEntry()?.data is not { } recipe)
            return false;
        if (!IsCanCraft(recipe, out _))
        {
            AudioManager.Instance?.PlaySoundError();
            if (FindObstacle(recipe) is { } obstacle)
                PlayerInterface.Notify(obstacle);
            else if (Enum.IsDefined(recipe.GetOutput()?.GetInventoryCategory() ?? GetInventoryCategory()))
                offerDialog = hub?.OfferIngredients(DescribeMissing(recipe));
            return false;
        }
        if (IsLevelEnough(recipe))
            return true;
        hub?.ShowThingInfo(recipe.outputItem!, recipe);
        return false;
    }

    public virtual void OnClickCreateButton() => isCraftRefused = !CraftAvailabilityCheck() || !TryCraft(GetSelectedEntry()!.data!);

    /// <summary>Crafts again while the button is held. Stops without a message when the ingredients have run out.</summary>
    bool RepeatCreate()
    {
        if (GetSelectedEntry() is not { isAvailable: true })
            return false;
        isCraftRefused = false;
        OnClickCreateButton();
        return !isCraftRefused;
    }

    /// <summary>The stacks of all containers count together.</summary>
    int CountHeld(BaseData ingredient) => FindStacks(ingredient).Sum(static stack => stack.Slot.count);

    IEnumerable<(Inventory Container, Slot Slot)> FindStacks(BaseData ingredient) =>
        from container in (Inventory[])[inventory, quickbar, equipment]
        from slot in container.SlotArray
        where slot.Holds(ingredient) && (allowSearchEnchanted || slot.EnchantmentLevel < 1)
        select (container, slot);

    /// <summary>Returns false if there is no room for the product.</summary>
    bool TryCraft(CraftData recipe)
    {
        var output = recipe.outputItem!;
        var product = SlotProvider.Create(output, recipe.outputCount);
        var ingredients = FindIngredients(recipe);
        var freesSlot = ingredients.Exists(static used => used.Taken == used.Slot.count);
        if (!freesSlot && !quickbar.IsCanAdd(product) && !inventory.IsCanAdd(product))
        {
            AudioManager.Instance?.PlaySoundError();
            hub?.ShowToolTip(LocalizationManager.GetLocalizeData().inventoryFull);
            return false;
        }
        (product as SlotItem)?.enchantment = allowSearchEnchanted ? ingredients.Max(static used => used.Slot.EnchantmentLevel) : recipe.enchantment;
        var upgraded = product is SlotItem ? ingredients.Find(static used => used.Slot.baseData!.GetMaxDurability() > 0 && used.Taken == used.Slot.count) : default;
        var place = upgraded.Container?.GetIndex(upgraded.Slot) ?? -1;
        foreach (var (container, slot, taken) in ingredients)
            container.Remove(slot, taken);
        // An enchanted or better tool stays where the player had it, so that the hand is not suddenly empty.
        if (place >= 0)
            upgraded.Container!.Update(product.Copy(), place);
        else
            quickbar.AddWith(inventory, product.Copy());

        UpdateMenu();
        if (GetSelectedEntry() is { isAvailable: false })
            SelectEntry(null);
        if (output.GetDataType() is BaseData.DataType.Block && WorldEntity.Instance is { modeData.noCraft: false })
            SocialManager.AddCraftScore();
        AudioManager.Instance?.PlaySound(Assets.Load<AudioClip>("Sounds/Interface/craft"));
        data.craftParticles.Play(output.GetIcon());
        QuestSystem.RaiseAnyResource();
        QuestSystem.RaiseCraft(product);
        LocalPlayer.Instance?.AddExpirience(recipe.expCraft);
        return true;
    }

    /// <summary>What a craft takes from each stack.</summary>
    List<(Inventory Container, Slot Slot, int Taken)> FindIngredients(CraftData recipe)
    {
        // Searched again: the set in the recipe's cell may be one that the player no longer holds.
        IsCanCraft(recipe, out var setIndex);
        var used = new List<(Inventory, Slot, int)>();
        foreach (var (ingredient, count) in recipe.inputs[setIndex].Ingredients)
        {
            var stacks = FindStacks(ingredient).ToArray();
            var missing = count;
            // One stack that suffices is preferred to several.
            foreach (var (container, slot) in stacks.OrderByDescending(stack => stack.Slot.count >= count))
            {
                if (missing == 0)
                    break;
                var taken = Math.Min(slot.count, missing);
                missing -= taken;
                used.Add((container, slot, taken));
            }
        }
        return used;
    }
}
