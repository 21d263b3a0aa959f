namespace Tamberlyn.Game;

/// <summary>What a kind of animal, monster or villager is like.</summary>
public sealed partial class CreatureData : EngineObject
{
    public enum CreatureType { Character, Animal, Bird, Fish }

    public enum BehaviourType { Friendly, Neutral, Enemy }

    public int id;
    public CreatureType creatureType = CreatureType.Animal;
    public BehaviourType behaviourType;

    /// <summary>A creature of this kind that belongs to the chunk at its place; null where there is none.</summary>
    public Creature? CreateCreature(Vector3Int position, float rotationY) =>
        ChunkProvider.SafeGet(position.X, position.Y, position.Z) is { } chunk ? new Creature { chunk = chunk, Position = position } : null;
}
