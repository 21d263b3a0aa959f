namespace Tamberlyn.World;

/// <summary>The scene object that renders one chunk. It returns to <see cref="ChunkEntityPool"/> when the chunk is hidden.</summary>
public sealed partial class ChunkEntity : Component
{
    public MeshFilter? meshFilter;
    public MeshRenderer? meshRenderer;

    /// <summary>The chunk being rendered; null while pooled.</summary>
    public Chunk? chunkData;
    public Mesh? mesh;

    /// <summary>Vertices of the last upload.</summary>
    public int meshVerticiesCount;

    /// <summary>Free in the pool.</summary>
    public bool isDespawned;

    /// <summary>Fixed bounds that contain any chunk mesh, so they need not be computed per mesh.</summary>
    public static Bounds MeshBounds { get; } = new(new Vector3(8), new Vector3(8.5f));

    public void InitMesh()
    {
        if (!meshFilter.Exists())
            return;
        mesh = new Mesh("Chunk") { Bounds = MeshBounds, IsDrawOnly = true };
        meshFilter.SharedMesh = mesh;
    }

    public void SetMRVisible(bool visible)
    {
        meshRenderer!.Enabled = visible;
        meshRenderer.IsOccluded = false;
        if (visible)
            ChunkEntityPool.UpdateShader(this);
        Enabled = visible;
    }

    protected override void OnCreate() => Enabled = false;
}
