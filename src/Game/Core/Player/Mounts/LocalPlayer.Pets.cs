namespace Tamberlyn.Game;

/// <summary>Pets, and the food that the player offers to animals.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>What the local player has fed to creatures, until the server's order shows whether each piece was accepted.</summary>
    readonly Queue<ItemFoodData?> offeredFood = [];

    public void SpawnPet(int id, string key) => Entity.pets.Spawn(id, key, PlayerEntity.Round(Entity.Transform.Position), Entity.Transform.Forward);

    /// <summary>Asks the server to tame or heal the creature. The food comes back if another player was first, or if it has all its health by then.</summary>
    public void TameCreatureLPC(CreatureEntity creature, ItemFoodData? food = null)
    {
        if (!NetworkManager.IsReadyForRPC(Entity))
            return;
        offeredFood.Enqueue(food);
        Entity.RPC_TameCreature(creature);
    }

    internal ItemFoodData? TakeOfferedFood() => offeredFood.TryDequeue(out var food) ? food : null;
}
