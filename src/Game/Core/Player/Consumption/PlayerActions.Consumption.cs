/*
 * Connects eating, drinking, potions and filling to the timed run in BasicInteraction.
 * PrepareEating has to come first: it creates the interactions and starts an animation routine for
 * each. While the action is held, a call such as EatWithAnimation advances the run and, at full
 * progress, invokes the callback. The routine follows through flags on the same interaction, so
 * item use and animation advance separately.
 */
using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

/// <summary>The timed actions that use up the held item. Each returns true in the frame in which its callback used the item.</summary>
public sealed partial class PlayerActions
{
    EatInteraction eatInteraction = null!;
    DrinkInteraction drinkInteraction = null!;
    PotionInteraction potionInteraction = null!;
    FillInteraction fillInteraction = null!;

    /// <summary>
    /// Empty until PrepareEating has run, so before that IsEating is false and a reset does
    /// nothing.
    /// </summary>
    BasicInteraction[] consumptionInteractions = [];

    /// <summary>
    /// Also true while filling. It turns true only after the wind-up, when the looping animation
    /// starts.
    /// </summary>
    public bool IsEating() => Array.Exists(consumptionInteractions, static action => action.isAnimatingLoop);

    public void ResetInteractAnimations()
    {
        foreach (var action in consumptionInteractions)
            action.ResetAnimation();
    }

    /// <summary>
    /// Call it once per player: the routines loop forever, so a second call would add more beside
    /// those of the replaced interactions.
    /// </summary>
    internal void PrepareEating(Transform handTr)
    {
        consumptionInteractions = [eatInteraction = new(player, handTr), drinkInteraction = new(player), potionInteraction = new(player), fillInteraction = new(player)];
        foreach (var action in consumptionInteractions)
            Entity.StartRoutine(action.Animate());
    }

    /// <summary>
    /// With 0.25 of the one second left, the run passes 0.75.
    /// </summary>
    internal void ShowInteractionProgress(float fill) => player.playerInterface.mainView.interactionProgress.Show(Math.Clamp(fill, 0, 1));

    internal void HideInteractionProgress() => player.playerInterface.mainView.interactionProgress.Hide();

    public sealed class EatInteraction(LocalPlayer player, Transform handTr) : BasicInteraction(player, Interaction.Consuming, HandsBool.IsEat, HandsBool.IsEating)
    {
        /// <summary>The block whose texture the crumbs have if the food has none.</summary>
        const byte FallbackCrumbsId = 21;

        public bool EatWithAnimation(ItemFoodData itemFoodData, Func<ItemFoodData, bool> endAction)
        {
            if (!TryUse(itemFoodData, endAction))
                return false;
            QuestSystem.RaiseEat(itemFoodData);
            return true;
        }

        protected override void SpawnParticles() => BlockUtil.SpawnEatParticles(FallbackCrumbsId, Vector3Int.CellOf(Player.CachedPos), handTr.Position, Player.Entity.Transform);

        protected override void PlaySound() => Player.Entity.Audio_Eat();
    }

    public sealed class DrinkInteraction(LocalPlayer player) : BasicInteraction(player, Interaction.Consuming, HandsBool.IsEat, HandsBool.IsEating)
    {
        /// <summary>The callback returns false for a sip that leaves some of the drink; the run ends all the same.</summary>
        public bool DrinkWithAnimation(ItemFoodData itemFoodData, Func<ItemFoodData, bool> endAction)
        {
            // TryUse would not do here: on false it skips the reset, so after a partial sip the
            // next held frame would drink again at once.
            if (!IsCanTryExecuteCallback())
                return false;
            var isUsedUp = endAction(itemFoodData);
            // If the action stays held, the next sip comes after about 2.17 seconds: 1 of pause,
            // 0.167 of wind-up and 1 of progress.
            ResetAnimation();
            if (isUsedUp)
                QuestSystem.RaiseDrink(itemFoodData);
            return isUsedUp;
        }
    }

    public sealed class PotionInteraction(LocalPlayer player) : BasicInteraction(player, Interaction.Consuming, HandsBool.IsEat, HandsBool.IsEating)
    {
        public bool PotionWithAnimation(ItemPotionData itemPotionData, Func<ItemPotionData, bool> endAction) => TryUse(itemPotionData, endAction);
    }

    /// <summary>
    /// Cannot advance while Consuming is the current interaction, whereas Consuming may take over
    /// from Filling, which the base class lets through.
    /// </summary>
    public sealed class FillInteraction(LocalPlayer player) : BasicInteraction(player, Interaction.Filling, HandsBool.IsFill, HandsBool.IsFilling)
    {
        public bool FillWithAnimation(ItemEmptyData itemEmptyData, Func<ItemEmptyData, bool> endAction)
        {
            if (!TryUse(itemEmptyData, endAction))
                return false;
            QuestSystem.RaiseFillWater(itemEmptyData.GetBaseItem()!);
            return true;
        }
    }
}
