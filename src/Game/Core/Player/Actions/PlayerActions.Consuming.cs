namespace Tamberlyn.Game;

/// <summary>What a hold with an item in hand does. The hand interactions time it, and call the methods here when their animation has run.</summary>
public sealed partial class PlayerActions
{
    /// <summary>Seconds between two consumptions or fills.</summary>
    const float eatFoodDelay = 1;

    float eatFoodCdTime;

    /// <summary>The block that fills the container in hand.</summary>
    BlockData? fillOnBlockData;

    bool IsConsumptionCoolingDown => eatFoodCdTime > Time.Now;

    /// <summary>Called in every frame of the hold. Items that can't be consumed or filled hit instead.</summary>
    void ItemInHandAction(HitInfo hitInfo, ItemData itemData)
    {
        pressTime = Time.Now;
        if (itemData is ItemPotionData or ItemFoodData)
        {
            // Only a drink from a container can be topped up.
            if (itemData.itemFilledData is not null)
                FindFillBlock(hitInfo);
            if (Consume(itemData))
                TryAddEmpty(itemData.itemFilledData);
            return;
        }
        if (itemData.itemEmptyData is { } container && itemData != ItemDataBase.Instance!.bucketEmpty)
        {
            if (IsConsumptionCoolingDown)
                return;
            if (IsAvailableFill(hitInfo, container))
            {
                fillInteraction.FillWithAnimation(container, TryFill);
                return;
            }
            fillInteraction.ResetAnimation();
        }
        BlockInHandAction(hitInfo, null);
    }

    bool TryEat(ItemFoodData food)
    {
        if (!TryBeginConsumption())
            return false;
        Entity.stateData.hunger = Math.Clamp(Entity.stateData.hunger + food.hunger, 0, PlayerStateData.Full);
        Entity.Audio_Eat();
        TryRemoveHandItem(isCheckMode: true, null);
        ApplyFoodDamage(food);
        return true;
    }

    /// <summary>Returns true only when the drink is used up.</summary>
    bool TryDrink(ItemFoodData food)
    {
        if (!TryBeginConsumption())
            return false;
        Entity.stateData.thirst = Math.Clamp(Entity.stateData.thirst + food.thirst, 0, PlayerStateData.Full);
        Entity.Audio_Drink();
        var isUsedUp = food.consumption < 1 ? TryRemoveHandItem(isCheckMode: true, null) : !TryTopUp(food) && TryDamageItemInHand(default);
        ApplyFoodDamage(food);
        if (!isUsedUp)
            QuestSystem.RaiseSip(food);
        return isUsedUp;
    }

    bool TryUsePotion(ItemPotionData potion)
    {
        if (!TryBeginConsumption())
            return false;
        player.AddEffect(potion);
        Entity.Audio_Drink();
        return TryRemoveHandItem(isCheckMode: true, null);
    }

    /// <summary>Who drinks from a flask at the water leaves it full.</summary>
    bool TryTopUp(ItemFoodData drink)
    {
        if (drink.itemFilledData?.GetEmpty()?.itemEmptyData?.GetOutput(fillOnBlockData)?.outputFilledItem != drink || player.HandSlot is not SlotItem flask)
            return false;
        flask.durability = drink.maxDurability;
        player.QuickBar.RaiseChanged();
        return true;
    }

    /// <summary>The liquid stays in the world.</summary>
    bool TryFill(ItemEmptyData container)
    {
        eatFoodCdTime = Time.Now + eatFoodDelay;
        return container.GetOutput(fillOnBlockData) is { } variant && TryRemoveHandItem(isCheckMode: true, variant);
    }

    /// <summary>Returns true in the frame in which the item is used up.</summary>
    bool Consume(ItemData item) => item switch
    {
        ItemPotionData potion => potionInteraction.PotionWithAnimation(potion, TryUsePotion),
        ItemFoodData { hunger: >= 1 } food => eatInteraction.EatWithAnimation(food, TryEat),
        ItemFoodData { thirst: >= 1 } drink => drinkInteraction.DrinkWithAnimation(drink, TryDrink),
        _ => false,
    };

    bool IsAvailableFill(HitInfo hitInfo, ItemEmptyData container)
    {
        FindFillBlock(hitInfo);
        return container.GetOutput(fillOnBlockData) is not null && TryLockInteraction(Interaction.Filling);
    }

    void FindFillBlock(HitInfo hitInfo) => fillOnBlockData = FindFillCell(hitInfo) is { } cell ? BlockDataBase.Get(BlockProvider.Get(cell)) : null;

    bool TryBeginConsumption()
    {
        if (IsConsumptionCoolingDown || !TryLockInteraction(Interaction.Consuming))
            return false;
        eatFoodCdTime = Time.Now + eatFoodDelay;
        return true;
    }

    /// <summary>Applied after the food has left the hand, because a death drops what the player carries.</summary>
    void ApplyFoodDamage(ItemFoodData food)
    {
        if (food.damage > 0 && !Entity.IsInsideAdventureArea)
            Entity.DamageSelf(food.damage, PlayerEntity.DeathCause.Poison);
    }
}
