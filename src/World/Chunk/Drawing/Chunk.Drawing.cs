namespace Tamberlyn.World;

public sealed partial class Chunk
{
    /// <summary>The scene object that draws the chunk while it is shown.</summary>
    public ChunkEntity? entity;

    /// <summary>Sort key in the mesh queue: squared distance to the player, plus a penalty unless <see cref="isHighPrio"/> is set.</summary>
    internal float meshSortKey;
}
