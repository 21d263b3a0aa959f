namespace Tamberlyn.Game;

/// <summary>Definition of an animal, monster or villager type.</summary>
public sealed partial class CreatureData : EngineObject
{
    public enum CreatureType { Character, Animal, Bird, Fish }

    public enum BehaviourType { Friendly, Neutral, Enemy }

    public int id;

    /// <summary>Maximum health.</summary>
    public int health = 1;
    public CreatureType creatureType = CreatureType.Animal;
    public BehaviourType behaviourType;

    // Riding: the speed in blocks per second, the rider's offset from the seat, and what is added to the rider's camera position and box.
    public float mountedSpeed;
    public Vector3 riderOffset;
    public Vector3 cameraOffset;
    public Vector3 colliderSize;

    // Position and scale of the particles shown above it.
    public Vector3 EffectPositionOffset;
    public float EffectSizeModifier = 1;

    public string TemplatePath => $"Prefabs/Creatures/{Name}/Prefab/{Name}";

    /// <summary>Creates a creature owned by the chunk at the position. Returns null if there is no chunk there.</summary>
    public Creature? CreateCreature(Vector3Int position, float rotationY) =>
        ChunkProvider.SafeGet(position.X, position.Y, position.Z) is { } chunk
            ? new Creature { chunk = chunk, CreatureData = this, stats = new() { id = id, position = position, rotationY = rotationY, health = health } }
            : null;
}
