namespace Tamberlyn.Game;

/// <summary>A free-standing model of one block, one unit wide, for hands and drops. It is tinted with the light at its holder's cell.</summary>
public sealed class BlockEntity : Component
{
    public const string _PREFAB_PATH = "Prefabs/Block/BlockEntityPrefab";

    /// <summary>Seconds between light lookups while the holder stays in one cell.</summary>
    const float RelightInterval = 0.1f;

    MeshFilter meshFilter = null!;
    MeshRenderer meshRenderer = null!;
    BlockData? _blockData;
    Material[] _materials = [];
    Mesh? _mesh;
    PlayerEntity? holdingPlayer;
    float _updateColorTimer;
    ModelLight? shownLight;
    Vector3Int oldPos;

    /// <summary>A first-person hand reaches into walls, so a player's block is lit from the head instead of from its own position.</summary>
    Vector3Int HolderCell => Vector3Int.CellOf(holdingPlayer.Exists() ? holdingPlayer.Transform.Position + Vector3.UnitY : Transform.Position);

    public static void RegisterTemplate() => Template.Register(_PREFAB_PATH, static () =>
    {
        var root = new SceneObject("Block");
        var entity = root.Add<BlockEntity>();
        (entity.meshFilter, entity.meshRenderer) = (root.Add<MeshFilter>(), root.Add<MeshRenderer>());
        return root;
    });

    /// <param name="forceFirst">Uses the shader for the first-person hand.</param>
    public static BlockEntity Instance(Transform parent, BlockData blockData, bool forceFirst)
    {
        var entity = Assets.Load<Template>(_PREFAB_PATH)!.Instantiate(parent).Get<BlockEntity>()!;
        entity.InitializeBlock(blockData, forceFirst);
        return entity;
    }

    public static void UpdateShader1View(Material material)
    {
        var content = GameDataBase.Instance;
        material.Shader = (SettingsManager.IsItemShadowsEnabled ? content.itemShadowInternalShader1stView : content.itemFogShader1stView)!;
        material.RenderQueue = RenderQueue.Geometry + 1;
    }

    public static void UpdateShader3D(Material material)
    {
        var content = GameDataBase.Instance;
        material.Shader = (SettingsManager.IsItemShadowsEnabled ? content.itemShadowShader : content.itemFogShader)!;
        material.RenderQueue = RenderQueue.Geometry;
    }

    /// <summary>A block without face textures, such as one of custom shape, gets no mesh.</summary>
    public void InitializeBlock(BlockData blockData, bool force1st)
    {
        DestroyResources();
        (_blockData, holdingPlayer, shownLight) = (blockData, SceneObject.GetInParents<PlayerEntity>(), null);
        _materials = Array.ConvertAll(GetFaceMaterials(blockData), static _ => new Material(GameDataBase.Instance.itemFogShader!));
        UpdateTextures();
        Array.ForEach(_materials, force1st ? UpdateShader1View : UpdateShader3D);
        meshRenderer.SharedMaterials = _materials;
        meshFilter.SharedMesh = _mesh = _materials.Length == 0 ? null : ChunkCustomMesh.GetBlockMesh(blockData);
        // Block meshes keep terrain light in their vertex colors, which the item shader would take for a tint.
        _mesh?.SetColors([]);
        UpdateColor();
    }

    public void UpdateShader1View() => Array.ForEach(_materials, UpdateShader1View);

    public void UpdateShader3D() => Array.ForEach(_materials, UpdateShader3D);

    public void UpdateColor()
    {
        if (_blockData is not null && WorldEntity.IsGameReady)
            SetLight(ModelLight.At(HolderCell, minBrightness: 0, ModelLight.MoonLight));
    }

    /// <summary>The block is never darker than its own light level.</summary>
    public void SetLight(ModelLight light)
    {
        var own = (_blockData?.light ?? 0) / 15f;
        light = new(Math.Max(own, light.Brightness), Math.Max(own, light.Lamp));
        if (light == shownLight)
            return;
        shownLight = light;
        foreach (var material in _materials)
            light.ApplyTo(material);
    }

    protected override void OnCreate() => BlockTextureManager.TexturesApplied += UpdateTextures;

    protected override void OnFrame()
    {
        var cell = HolderCell;
        if (cell == oldPos && Time.Now < _updateColorTimer)
            return;
        (oldPos, _updateColorTimer) = (cell, Time.Now + RelightInterval);
        UpdateColor();
    }

    protected override void OnDestroy()
    {
        BlockTextureManager.TexturesApplied -= UpdateTextures;
        DestroyResources();
    }

    static Material?[] GetFaceMaterials(BlockData block) => (block.isHalfBlock ? block.originalBlock! : block).cacheMaterials;

    /// <summary>Takes the faces of the current texture pack.</summary>
    void UpdateTextures()
    {
        if (_blockData is null)
            return;
        foreach (var (material, face) in _materials.Zip(GetFaceMaterials(_blockData)))
            material.MainTexture = face?.MainTexture;
    }

    void DestroyResources()
    {
        foreach (var material in _materials)
            Destroy(material);
        Destroy(_mesh);
    }
}
