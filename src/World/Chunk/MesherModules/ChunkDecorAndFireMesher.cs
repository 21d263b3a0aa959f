/*
 * Passes the chunk and its rows to FaceGeneration.DecorAndFireMesher without checking the greedy
 * switch, so this geometry remains when cubes are off.
 */
namespace Tamberlyn.World;

/// <summary>Meshes custom block models and fire.</summary>
public sealed class ChunkDecorAndFireMesher : ChunkMesherModule
{
    protected override string DebugName => "Decor verticies";
    protected override int DebugPriority => 1;

    protected override void Run(ChunkMesherData data) => FaceGeneration.DecorAndFireMesher.Run(data.chunk, data.rows);
}
