namespace Tamberlyn.Game;

/// <summary>How the chunk is drawn.</summary>
public sealed partial class Chunk
{
    /// <summary>The scene object that draws the chunk while it is shown.</summary>
    public ChunkEntity? entity;

    /// <summary>Squared distance from the player when the chunk was queued for meshing.</summary>
    internal float mesherDistance;
}
