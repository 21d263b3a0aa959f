namespace Tamberlyn.Game;

public sealed partial class PlayerSave
{
    /// <summary>As long as a string in a remote call.</summary>
    const int MaxKillerLength = 64;

    /// <summary>In seconds: saved times are differences of larger ones.</summary>
    const float MaxTimeError = 0.1f;

    /// <summary>
    /// The one check of every record, whether it comes from a guest, a host or a file: a copy with no more in it than a player of this world can have.
    /// It lists each field, so that a new one isn't taken unchecked.
    /// </summary>
    /// <param name="ownNickname">The nickname that the master has assigned to the player.</param>
    public PlayerSave ToStored(string? ownNickname) => new()
    {
        id = id, nickname = ownNickname,
        experience = experience, health = health, thirst = thirst, hunger = hunger, air = air,
        positionX = positionX, positionY = positionY, positionZ = positionZ,
        rotationX = float.IsFinite(rotationX) ? rotationX % 360 : 0, rotationY = float.IsFinite(rotationY) ? rotationY : 0,
        isCrouch = isCrouch, isFly = isFly,
        killer = killer is { Length: <= MaxKillerLength } ? killer : null, deathCause = deathCause,
        inventory = Fit(inventory, new Inventory()), equipment = Fit(equipment, new Equipment()), quickbar = Fit(quickbar, new QuickBar()),
        potionEffects = potionEffects?.Where(static effect => effect is { remainingTime: > 0 } && IsFromPotion(effect)).DistinctBy(static effect => effect.potionType).ToArray(),
        building = building is { Product: not null } && !BlockUtil.IsOutsideWorld(building.pos) ? building : null,
        home = home is not null && !BlockUtil.IsOutsideWorld(home.bed) && !BlockUtil.IsOutsideWorld(home.bedside) ? home : null,
        lostItems = lostItems?.ToStored(),
    };

    static bool IsFromPotion(PotionSave effect) => ItemDataBase.dataBase.OfType<ItemPotionData>().Any(potion => potion.potionType == effect.potionType
        && potion.effectValue == effect.effect && effect.remainingTime <= potion.effectTime + MaxTimeError && effect.maximumTime <= potion.effectTime + MaxTimeError);

    /// <summary>The container has the right number of slots, and takes only known items.</summary>
    static InventorySave[]? Fit(InventorySave[]? slots, Inventory container)
    {
        if (slots is null)
            return null;
        container.Load(slots);
        return container.Save();
    }
}
