/*
 * Runs the per-block stage of a chunk's meshing behind two switches. The base class seals Run, so
 * a subclass cannot skip the check and only chooses, in MeshBlocks, which FaceGeneration mesher
 * receives the data.
 */
namespace Tamberlyn.World;

/// <summary>Base for the first stage of the flat-lit presets, which draws whatever the dark and sunlit stages cannot merge.</summary>
public abstract class ChunkPerBlockMesher : ChunkMesherModule
{
    protected override string DebugName => "Normal verticies";
    protected override int DebugPriority => 1;

    protected sealed override void Run(ChunkMesherData data)
    {
        // The static switch must be on, and a loaded world can still veto the stage. Without a
        // WorldData instance the pattern matches, so the static switch alone decides.
        if (Chunk.dUseNormalMesher && WorldData.Instance is not { isUseNormalMesher: false })
            MeshBlocks(data);
    }

    protected abstract void MeshBlocks(ChunkMesherData data);
}

public sealed class ChunkNormalMesher : ChunkPerBlockMesher
{
    protected override void MeshBlocks(ChunkMesherData data) => FaceGeneration.NormalMesher.Run(data);
}

public sealed class ChunkNormalShadowMesher : ChunkPerBlockMesher
{
    protected override string DebugName => "Normal shadow verticies";

    protected override void MeshBlocks(ChunkMesherData data) => FaceGeneration.NormalShadowMesher.Run(data);
}

public sealed class ChunkArray2DMesher : ChunkPerBlockMesher
{
    protected override void MeshBlocks(ChunkMesherData data) => FaceGeneration.Array2DMesher.Run(data);
}

public sealed class ChunkShadowArray2DMesher : ChunkPerBlockMesher
{
    protected override void MeshBlocks(ChunkMesherData data) => FaceGeneration.ShadowArray2DMesher.Run(data);
}
