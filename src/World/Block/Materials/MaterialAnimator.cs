namespace Tamberlyn.World;

/// <summary>Plays the flipbook animations of water, lava and fire on all their materials.</summary>
public sealed class MaterialAnimator : Component
{
    static readonly List<Setting> settings = [];
    static MaterialAnimator? instance;

    public static bool IsInitialized { get; private set; }

    /// <summary>Starts the animator. Requires the block definitions to be loaded.</summary>
    public static void Initialize()
    {
        if (!instance.Exists())
        {
            Scenes.MakePersistent(new SceneObject("MaterialAnimator").Add<MaterialAnimator>().SceneObject);
        }
        if (IsInitialized)
            return;
        MaterialAnimatorDatabase.Initialize();
        settings.AddRange(MaterialAnimatorDatabase.materialAnimatorDb.Select(data => new Setting(data)));
        IsInitialized = true;
    }

    /// <summary>Animates the material if its block is animated.</summary>
    public static void TryAddAnimatedMaterial(BlockData blockData, Material material)
    {
        Initialize();
        foreach (var setting in settings)
            setting.TryAddAnimatedMaterial(blockData, material);
    }

    /// <summary>Unregisters all materials. The animations keep running for materials added later.</summary>
    public static void ClearAnimatedMaterials()
    {
        foreach (var setting in settings)
            setting.ClearMaterials();
    }

    protected override void OnCreate() => instance = this;

    protected override void OnFrame()
    {
        foreach (var setting in settings)
            setting.TryAnimateMaterials();
    }

    /// <summary>One animated block with its materials.</summary>
    sealed class Setting(MaterialAnimatorData data)
    {
        readonly List<Material> materials = [];
        int frame;
        double nextFrameTime = data.updateFrequency;

        public void TryAddAnimatedMaterial(BlockData blockData, Material material)
        {
            if (ReferenceEquals(blockData, data.blockData))
                materials.Add(material);
        }

        public void ClearMaterials() => materials.Clear();

        public void TryAnimateMaterials()
        {
            // A wait longer than one animation frame means that the clock was reset.
            var wait = nextFrameTime - Time.Now;
            if (wait >= 0 && wait <= data.updateFrequency || data.textures.Length == 0)
                return;
            nextFrameTime = Time.Now + data.updateFrequency;
            frame = (frame + 1) % data.textures.Length;
            foreach (var material in materials)
                material.MainTexture = data.textures[frame];
        }
    }
}
