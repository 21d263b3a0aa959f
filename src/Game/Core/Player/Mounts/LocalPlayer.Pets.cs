namespace Tamberlyn.Game;

/// <summary>Pets, and the food that the player offers to animals.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>What the local player has fed to a creature, until the server's order shows whether it was accepted.</summary>
    ItemFoodData? offeredFood;

    public void SpawnPet(int id, string key) => Entity.pets.Spawn(id, key, PlayerEntity.Round(Entity.Transform.Position), Entity.Transform.Forward);

    public void TameCreatureLPC(CreatureEntity creature)
    {
        if (NetworkManager.IsReadyForRPC(Entity))
            Entity.RPC_TameCreature(creature);
    }

    /// <summary>Asks the server to tame or heal the creature. The food comes back if another player was first, or if it has all its health by then.</summary>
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
