/*
 * Defines each add-on only by the arguments it passes to AbstractAddon, which does the work when
 * AddonSystem initializes it in a world that has become ready.
 */
using static Tamberlyn.Game.AddonManager;

namespace Tamberlyn.Game;

public sealed class LuckyBlockWorldAddon() : AbstractAddon(LUCKY_BLOCK_KEY, InventoryCategory.Other);

public sealed class FurnitureAddon() : AbstractAddon(FURNITURE_KEY, InventoryCategory.Furniture, hasRecipes: true);

public sealed class DinosaursAddon() : AbstractAddon(DINOSAURS_KEY, InventoryCategory.Other);

/// <summary>
/// Recipes and catalogue entries only: a new survival player is given none of the weapons.
/// </summary>
public sealed class WeaponAddon() : AbstractAddon(WEAPONS_KEY, InventoryCategory.WeaponsAndArmors, hasRecipes: true, handsOut: false);

/// <summary>
/// The category also selects the recipe list, so these recipes join the workbench's furniture.
/// </summary>
public sealed class GalacticAddon() : AbstractAddon(GALACTIC_KEY, InventoryCategory.Furniture, hasRecipes: true);

public sealed class DragonAddon() : AbstractAddon(DRAGON_KEY, InventoryCategory.Other);

public sealed class TechnoAddon() : AbstractAddon(TECHNO_KEY, InventoryCategory.Furniture, hasRecipes: true);

/// <summary>
/// Without hasRecipes, craft data in the pack would not reach the workbench.
/// </summary>
public sealed class MagicAddon() : AbstractAddon(MAGIC_KEY, InventoryCategory.WeaponsAndArmors);

public sealed class UnicornsAddon() : AbstractAddon(UNICORNS_KEY, InventoryCategory.Other);

/// <summary>The shop offers the vehicles while its switch is on; it changes nothing in the world.</summary>
public sealed class VehicleAddon() : AbstractAddon(TRANSPORT_KEY, category: null, handsOut: false);

public sealed class IndustrialAddon() : AbstractAddon(INDUSTRIAL_KEY, InventoryCategory.Furniture, hasRecipes: true);
