namespace Tamberlyn.Game;

/// <summary>The lobby's showcase: one structure, picked at random on each visit and meshed on a worker.</summary>
public sealed class StructureToChunk : Component
{
    public StructureData[] structureDatas = [];
    public LightData lightData = new();

    DioramaMesh? shown;
    Mesh? mesh;

    protected override void OnStart() => RandomRedraw().Forget();

    protected override void OnEnable()
    {
        BlockTextureManager.TexturesApplied += Redraw;
        SettingsManager.Applied += Redraw;
        Redraw();
    }

    protected override void OnDisable()
    {
        BlockTextureManager.TexturesApplied -= Redraw;
        SettingsManager.Applied -= Redraw;
    }

    protected override void OnDestroy() => Destroy(mesh);

    async Task RandomRedraw()
    {
        var structure = structureDatas[Random.Shared.Next(structureDatas.Length)];
        using var waitAction = LoadingMenu.KeepOpen(nameof(StructureToChunk));
        await ChunkCustomMesh.Ready;
        shown = await TaskProxy.Run(() => new DioramaMesh(new StructureChunk(structure, lightData)));
        if (this.Exists())
            Redraw();
    }

    /// <summary>Takes the materials of the current texture pack and settings; the geometry does not depend on them.</summary>
    void Redraw() => mesh = shown?.AddRenderer(SceneObject);
}
