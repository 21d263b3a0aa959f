namespace Tamberlyn.Game;

/// <summary>Spawns its creature, or its villager when it has none.</summary>
public sealed class ItemEggData : ItemData
{
    public CharacterData? characterData;
    public CreatureData? creatureData;
}
