namespace Tamberlyn.Game;

/// <summary>
/// The materials that blocks are drawn with: a list for each way of drawing them, in which a block's material ids are the places of its faces.
/// </summary>
public sealed class MaterialDataBase : EngineObject
{
    static MaterialDataBase? instance;

    readonly BlockMaterialSet normal = new("default", isArray: false);
    readonly BlockMaterialSet normalShadow = new("defaultShadow", isArray: false);
    readonly BlockMaterialSet array = new("array2D", isArray: true);
    readonly BlockMaterialSet arrayShadow = new("array2DShadow", isArray: true);

    /// <summary>A rim around whatever is highlighted; goes after the materials of the model.</summary>
    public readonly Material outlineMaterial = new(Shader.Find("Outline"));

    /// <summary>For blocks that aren't built yet, drawn from the block atlas or from the texture array.</summary>
    public readonly Material previewBlockMaterial = new(Shader.Find("Glass"), "previewBlock");
    public readonly Material previewBlockA2DMaterial = new(Shader.Find("Glass"), "previewBlockA2D");

    public MaterialDataBase()
    {
        previewBlockMaterial.MainTexture = BlockAtlas.Sheet;
        previewBlockA2DMaterial.SetKeyword("_TEXTURE_ARRAY");
        foreach (var preview in (ReadOnlySpan<Material>)[previewBlockMaterial, previewBlockA2DMaterial])
            preview.SetFloat("_Opacity", 0.6f);
    }

    public static MaterialDataBase Instance => instance ??= Assets.Load<MaterialDataBase>("DataBase/MaterialDataBase") ?? new();

    /// <summary>The lists are built.</summary>
    public static bool Initialized { get; private set; }

    public static Material[] DefaultMaterials => Find(Instance.normal);
    public static Material[] DefaultShadowMaterials => Find(Instance.normalShadow);

    /// <summary>Empty while texture arrays are off, or shadows on.</summary>
    public static Material[] Array2DMaterials => ThreadSafeEngine.IsSupportAndUseArray2D && !SettingsManager.IsShadowsEnabled ? Find(Instance.array) : Instance.array.Materials;

    /// <summary>Empty while texture arrays or shadows are off.</summary>
    public static Material[] Array2DShadowMaterials => ThreadSafeEngine.IsSupportAndUseArray2D && SettingsManager.IsShadowsEnabled ? Find(Instance.arrayShadow) : Instance.arrayShadow.Materials;

    /// <summary>The materials that read the texture array.</summary>
    public static Material[] Array2DSourceMaterials => Instance.array.Sources;
    public static Material[] Array2DShadowSourceMaterials => Instance.arrayShadow.Sources;

    // For the models of blocks, by way of drawing.
    public Material defaultDecorSourceMaterial => normal.Decor;
    public Material defaultDecorShadowSourceMaterial => normalShadow.Decor;
    public Material array2DDecorSourceMaterial => array.Decor;
    public Material array2DDecorShadowSourceMaterial => arrayShadow.Decor;

    /// <summary>
    /// Builds the lists that the current settings need. Runs whenever the pictures of blocks, the use of texture arrays or the shadows change.
    /// </summary>
    public static void Initialize()
    {
        Initialized = false;
        if (WorldData.Instance is null)
            WorldData.Initialize();
        if (WorldData.Instance is null)
        {
            Log.Error("The blocks get no materials, because the settings of worlds are missing");
            return;
        }
        MaterialAnimator.ClearAnimatedMaterials();
        var isShadow = SettingsManager.IsShadowsEnabled;
        Instance.array.Clear();
        Instance.arrayShadow.Clear();
        if (ThreadSafeEngine.IsSupportAndUseArray2D)
            (isShadow ? Instance.arrayShadow : Instance.array).Build();
        // Liquids, plants and fire have their own materials even beside a texture array.
        (isShadow ? Instance.normalShadow : Instance.normal).Build();
        Initialized = true;
    }

    static Material[] Find(BlockMaterialSet set)
    {
        if (set.Materials.Length == 0)
            set.Build();
        return set.Materials;
    }
}
