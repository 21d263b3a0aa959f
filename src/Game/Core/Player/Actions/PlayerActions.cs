namespace Tamberlyn.Game;

/// <summary>
/// What the local player does to the world and to others: aiming, hitting, building, using items, consuming and shooting. Everything begins in
/// <see cref="GetInteraction"/>.
/// </summary>
public sealed partial class PlayerActions(LocalPlayer player)
{
    PlayerEntity Entity => player.Entity;
}
