namespace Tamberlyn.Game;

/// <summary>Using up and wearing down what is in the selected quickbar slot.</summary>
public sealed partial class PlayerActions
{
    bool WearsItems => !Entity.isGodMode && WorldEntity.Instance is { modeData.noDurability: false };

    /// <summary>Removes one item from the hand.</summary>
    /// <param name="isCheckMode">Changes nothing in creative play.</param>
    /// <param name="addItem">The filled container that the player gets in exchange.</param>
    bool TryRemoveHandItem(bool isCheckMode, ItemEmptyData.FilledVariant? addItem)
    {
        if (isCheckMode && Entity.IsCreativePlay)
            return true;
        if (player.QuickBar.Remove(player.HandSlot))
            GiveBack(addItem?.outputFilledItem);
        return true;
    }

    /// <summary>Returns the empty container of an item that was used up. In creative play the full one is kept instead.</summary>
    void TryAddEmpty(ItemFilledData? filledData)
    {
        if (!Entity.IsCreativePlay)
            GiveBack(filledData?.GetEmpty());
    }

    /// <summary>Returns true if the item broke, or is of a kind that doesn't wear.</summary>
    bool TryDamageItemInHand(HitInfo hitInfo)
    {
        if (!WearsItems || player.HandSlot is not { } slot)
            return false;
        var (blockHits, entityHits) = (hitInfo is { isHitBlock: true, isHitInstantDestroy: false } ? 1 : 0, hitInfo.isHitEntity ? 1 : 0);
        int? wear = slot.baseData switch
        {
            ItemWeaponData => 2 * blockHits + entityHits,
            ItemToolsData => blockHits + 2 * entityHits,
            // Only drinking empties a flask; hitting with it does not.
            ItemFoodData food => hitInfo.isHitBlock || hitInfo.isHitEntity ? 0 : food.consumption,
            _ => null,
        };
        // A granted item is a SlotItem even if it has no durability.
        if (slot is not SlotItem item || wear is null || slot.baseData!.GetMaxDurability() == 0)
            return true;
        item.durability -= wear.Value;
        if (item.durability > 0)
        {
            player.QuickBar.RaiseChanged();
            return false;
        }
        DestroyCurrentItem(item);
        return true;
    }

    void DestroyCurrentItem(Slot slot)
    {
        var sounds = GameDataBase.Instance;
        var sound = (slot.baseData as ItemData)?.material switch
        {
            ItemMaterial.Wood => sounds.crashWoodItemSound,
            ItemMaterial.Metal => sounds.crashIronItemSound,
            ItemMaterial.Bone => sounds.crashBoneItemSound,
            _ => null,
        };
        if (sound is not null)
            AudioManager.Existing.OrNull()?.PlaySoundAtPosition(sound, Entity.Transform.Position);
        player.QuickBar.Remove(slot);
    }

    /// <summary>Puts one item into the hand if that is empty now, or else wherever it fits. Without room it is dropped.</summary>
    internal void GiveBack(BaseData? item)
    {
        if (item is null)
            return;
        var slot = SlotProvider.Create(item, 1);
        if (player.HandSlot is null && player.playerInterface.quickbarView is { } view)
            player.QuickBar.Update(slot, view.GetActiveEntryIndex());
        else
            player.QuickBar.AddWith(player.Inventory, slot);
    }
}
