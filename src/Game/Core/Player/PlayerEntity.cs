namespace Tamberlyn.Game;

/// <summary>One connected player.</summary>
public sealed partial class PlayerEntity : Component
{
    /// <summary>The local player.</summary>
    public static PlayerEntity? Instance;

    public Camera? camera;

    /// <summary>The origin of the chunk that the player is in.</summary>
    public Vector3Int lastPlayerChunkPosition;

    /// <summary>The player moved in this frame.</summary>
    public bool isChangedPos;
}
