namespace Tamberlyn.Game;

/// <summary>What the inventory window needs to know about the game. It asks again at every redraw, since god mode can change.</summary>
/// <param name="CanCraft">Whether survival play has a button for the crafting window.</param>
/// <param name="HasInventory">Whether there is a button for the player's own inventory.</param>
public sealed record InventoryMenuOptions(Func<bool> IsCreative, Func<bool> CanCraft, Func<bool> HasInventory, Action OnCraft);
