/*
 * Classifies items and seeds; ItemMaterial names also form armor texture paths.
 */
namespace Tamberlyn.Game;

public enum ItemType { Weapon, Armor, Tool, Resource, Food, Potion, Dye, Other }

public enum ItemMaterial { Bone, Metal, Wood, Leather, Stone, Plant }

public enum SeedType : byte { TreeSeed, PlantSeed }
