namespace Tamberlyn.Game;

public sealed partial class PlayerSave
{
    /// <summary>As long as a string in a remote call.</summary>
    const int MaxKillerLength = 64;

    /// <summary>A copy of a record that another machine has sent, with no more in it than a player can have. It lists each field, so that a new one isn't stored unchecked.</summary>
    /// <param name="ownNickname">The nickname that the master has assigned to the player.</param>
    public PlayerSave ToStored(string? ownNickname) => new()
    {
        id = id, nickname = ownNickname,
        experience = experience, health = health, thirst = thirst, hunger = hunger, air = air,
        positionX = positionX, positionY = positionY, positionZ = positionZ,
        rotationX = rotationX, rotationY = rotationY,
        isCrouch = isCrouch, isFly = isFly,
        killer = killer is { Length: <= MaxKillerLength } ? killer : null, deathCause = deathCause,
        inventory = Fit(inventory, new Inventory()), equipment = Fit(equipment, new Equipment()), quickbar = Fit(quickbar, new QuickBar()),
        potionEffects = potionEffects?.Where(static effect => effect is not null && Enum.IsDefined(effect.potionType)).DistinctBy(static effect => effect.potionType).ToArray(),
        building = GameDataBase.Instance.GetBuildingsListIncludeActiveAddons().Exists(product => product.id == building?.buildingId) ? building : null,
        home = home,
        lostItems = lostItems?.ToStored(),
    };

    /// <summary>The container has the right number of slots, and takes only known items.</summary>
    static InventorySave[]? Fit(InventorySave[]? slots, Inventory container)
    {
        if (slots is null)
            return null;
        container.Load(slots);
        return container.Save();
    }
}
