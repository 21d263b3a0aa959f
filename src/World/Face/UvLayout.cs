namespace Tamberlyn.World;

/// <summary>How a mesher addresses textures.</summary>
interface IUvLayout
{
    /// <summary>True: (u, v, layer) in <see cref="ChunkMesh.uvs2D"/>. False: (u, v) in <see cref="ChunkMesh.uvs"/>, and the material selects the texture.</summary>
    static abstract bool HasLayer { get; }
}

readonly struct PlainUvs : IUvLayout
{
    public static bool HasLayer => false;
}

readonly struct LayeredUvs : IUvLayout
{
    public static bool HasLayer => true;
}
