namespace Tamberlyn.Game;

/// <summary>The scene object that draws one chunk. It is used again for others when its chunk is hidden.</summary>
public sealed partial class ChunkEntity : Component
{
    public MeshFilter? meshFilter;
    public MeshRenderer? meshRenderer;

    /// <summary>The chunk that it draws now.</summary>
    public Chunk? chunkData;
    public Mesh? mesh;

    /// <summary>Vertices of the last upload.</summary>
    public int meshVerticiesCount;

    /// <summary>Made visible, and the player hasn't moved since.</summary>
    public bool isJustShown;

    /// <summary>Free in the pool.</summary>
    public bool isDespawned;

    /// <summary>The box around any chunk's mesh, so that none has to be computed.</summary>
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
        if (visible)
            meshRenderer.ReceiveShadows = meshRenderer.CastShadows = SettingsManager.IsShadowsEnabled;
        isJustShown = true;
        Enabled = visible;
    }

    protected override void OnCreate() => Enabled = false;

    protected override void OnFrame()
    {
        if (!isDespawned && isJustShown && PlayerEntity.Instance is { isChangedPos: true })
            isJustShown = false;
    }
}
