namespace Tamberlyn.Game;

// What the player's attacks need of creatures, until the creature simulation provides it.
public sealed partial class CreatureEntity
{
    public void TakeDamageForceLPC(int damage, float direction, float force) => TakeDamageLPC(damage);
}

public sealed partial class Creature
{
    public bool IsDangerous() => CreatureData?.behaviourType == CreatureData.BehaviourType.Enemy;
}

public sealed partial class CreatureData
{
    /// <summary>Experience for a kill.</summary>
    public int exp;
    public ItemFoodData[] tamingFoods = [];

    public bool CanBeTamedWith(ItemFoodData food) => tamingFoods.Contains(food);
}
