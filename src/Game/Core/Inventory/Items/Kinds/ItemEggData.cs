namespace Tamberlyn.Game;

/// <summary>A spawn egg. Spawns <see cref="creatureData"/>, or the villager <see cref="characterData"/> if that is null.</summary>
public sealed class ItemEggData : ItemData
{
    public CharacterData? characterData;
    public CreatureData? creatureData;
}
