namespace Tamberlyn.Game;

/// <summary>What a kind of villager is like.</summary>
public sealed partial class CharacterData : EngineObject
{
    /// <summary>The room that he takes.</summary>
    public Vector3 size = new(0.6f, 1.8f, 0.6f);

    /// <summary>A kind of villager and how many of it come with a place.</summary>
    public sealed class CharacterProbability
    {
        public CharacterData? character;
        public Vector2Int minMax;
    }
}
