/*
 * Allocates and exposes the flat array of chunk slots.
 */
namespace Tamberlyn.World;

public static partial class ChunkProvider
{
    /// <summary>
    /// Slots start as null, and calling this again drops the chunks held so far.
    /// </summary>
    public static void Init() =>
        Chunks = new Chunk?[WorldConstants.WorldChunkSizeX * WorldConstants.WorldChunkSizeY * WorldConstants.WorldChunkSizeZ];

    /// <summary>
    /// Returns the array itself, so changes to it affect the provider.
    /// </summary>
    public static Chunk?[]? GetAll() => Chunks;
}
