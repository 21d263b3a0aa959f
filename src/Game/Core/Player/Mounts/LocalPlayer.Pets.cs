namespace Tamberlyn.Game;

/// <summary>Pets, and what the player offers to a wild creature.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>What the local player has fed to a wild creature, until the server's order shows whether another player was first.</summary>
    ItemFoodData? offeredFood;

    public void SpawnPet(int id, string key) => Entity.pets.Spawn(id, key, PlayerEntity.Round(Entity.Transform.Position), Entity.Transform.Forward);

    public void TameCreatureLPC(CreatureEntity creature)
    {
        if (NetworkManager.IsReadyForRPC(Entity))
            Entity.RPC_TameCreature(creature);
    }

    /// <summary>Asks the server to tame the creature. The food comes back if another player was first.</summary>
    internal void OfferFood(CreatureEntity creature, ItemFoodData food)
    {
        offeredFood = food;
        TameCreatureLPC(creature);
    }

    internal ItemFoodData? TakeOfferedFood()
    {
        var food = offeredFood;
        offeredFood = null;
        return food;
    }
}
