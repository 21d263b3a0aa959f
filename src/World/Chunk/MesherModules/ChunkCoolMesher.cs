namespace Tamberlyn.World;

/// <summary>Meshes block by block into a single submesh, shaded like a structure. No preset contains it.</summary>
public sealed class ChunkCoolMesher : ChunkMesherModule
{
    protected override string DebugName => "Cool verticies";
    protected override int DebugPriority => 1;

    protected override void Run(ChunkMesherData data)
    {
        if (WorldData.Instance is { isUseCoolGraphic: true })
            FaceGeneration.CoolMesher.Run(data);
    }
}
