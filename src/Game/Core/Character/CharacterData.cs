namespace Tamberlyn.Game;

/// <summary>Definition of a villager type.</summary>
public sealed partial class CharacterData : EngineObject
{
    public int id;

    /// <summary>Maximum health.</summary>
    public int health = 1;

    /// <summary>Bounding box size, in blocks.</summary>
    public Vector3 size = new(0.6f, 1.8f, 0.6f);

    /// <summary>A villager type and how many of it spawn with a village or structure.</summary>
    public sealed class CharacterProbability
    {
        public CharacterData? character;
        public Vector2Int minMax;
    }
}
