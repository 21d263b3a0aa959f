namespace Tamberlyn.World;

/// <summary>The block materials: one array per rendering mode, indexed by <see cref="BlockData.materialIds"/>.</summary>
public sealed class MaterialDataBase : EngineObject
{
    static MaterialDataBase? instance;

    readonly BlockMaterialSet normal = new("default", usesTextureArray: false);
    readonly BlockMaterialSet normalShadow = new("defaultShadow", usesTextureArray: false);
    readonly BlockMaterialSet array = new("array2D", usesTextureArray: true);
    readonly BlockMaterialSet arrayShadow = new("array2DShadow", usesTextureArray: true);

    /// <summary>The highlight outline; append it after a model's own materials.</summary>
    public readonly Material outlineMaterial = new(Shader.Find("Outline"));

    /// <summary>Translucent materials for placement previews, using the block atlas and the texture array respectively.</summary>
    public readonly Material previewBlockMaterial = new(Shader.Find("Glass"), "previewBlock");
    public readonly Material previewBlockA2DMaterial = new(Shader.Find("Glass"), "previewBlockA2D");

    public MaterialDataBase()
    {
        previewBlockMaterial.MainTexture = BlockAtlas.Texture;
        previewBlockA2DMaterial.SetKeyword("_TEXTURE_ARRAY");
        foreach (var preview in (ReadOnlySpan<Material>)[previewBlockMaterial, previewBlockA2DMaterial])
            preview.SetFloat("_Opacity", 0.6f);
    }

    public static MaterialDataBase Instance => instance ??= Assets.Load<MaterialDataBase>("DataBase/MaterialDataBase") ?? new();

    /// <summary>True once the material arrays are built.</summary>
    public static bool Initialized { get; private set; }

    public static Material[] DefaultMaterials => GetOrBuildMaterials(Instance.normal);
    public static Material[] DefaultShadowMaterials => GetOrBuildMaterials(Instance.normalShadow);

    /// <summary>Empty while texture arrays are disabled or shadows are enabled.</summary>
    public static Material[] Array2DMaterials => GetArrayMaterials(Instance.array, isShadow: false);

    /// <summary>Empty while texture arrays or shadows are off.</summary>
    public static Material[] Array2DShadowMaterials => GetArrayMaterials(Instance.arrayShadow, isShadow: true);

    /// <summary>The source materials that sample the texture array.</summary>
    public static Material[] Array2DSourceMaterials => Instance.array.Sources;
    public static Material[] Array2DShadowSourceMaterials => Instance.arrayShadow.Sources;

    // Materials of custom block models, per rendering mode.
    public Material defaultDecorSourceMaterial => normal.Decor;
    public Material defaultDecorShadowSourceMaterial => normalShadow.Decor;
    public Material array2DDecorSourceMaterial => array.Decor;
    public Material array2DDecorShadowSourceMaterial => arrayShadow.Decor;

    /// <summary>Builds the material arrays for the current settings. Call it when block textures, texture array support or shadows change.</summary>
    public static void Initialize()
    {
        Initialized = false;
        if (WorldData.Instance is null)
            WorldData.Initialize();
        if (WorldData.Instance is null)
        {
            Log.Error("Block materials can't be built because WorldData is missing");
            return;
        }
        PlantHeights.Update();
        MaterialAnimator.ClearAnimatedMaterials();
        var isShadow = WorldHost.View.HasShadows;
        Instance.array.Clear();
        Instance.arrayShadow.Clear();
        if (ThreadSafeEngine.IsSupportAndUseArray2D)
            (isShadow ? Instance.arrayShadow : Instance.array).Build();
        // Liquids, webs and fire use per-texture materials even when the texture array is enabled.
        (isShadow ? Instance.normalShadow : Instance.normal).Build();
        Initialized = true;
    }

    static Material[] GetArrayMaterials(BlockMaterialSet set, bool isShadow)
    {
        if (ThreadSafeEngine.IsSupportAndUseArray2D && WorldHost.View.HasShadows == isShadow)
            return GetOrBuildMaterials(set);
        if (set.Materials.Length == 0)
            Log.Error(!ThreadSafeEngine.IsSupportAndUseArray2D ? "Cant use array2D textures, cause Array2D is not supported on this device"
                : isShadow ? "Cant init shadow array2d materials while they are not enabled in settings"
                : "Cant init unlit array2d materials while shadows mode enabled in settings");
        return set.Materials;
    }

    static Material[] GetOrBuildMaterials(BlockMaterialSet set)
    {
        if (set.Materials.Length == 0)
            set.Build();
        return set.Materials;
    }
}
