namespace Tamberlyn.Game;

/// <summary>Moves water, lava and fire: shows their pictures one after the other on every material that was made for them.</summary>
public sealed class MaterialAnimator : Component
{
    static readonly List<Setting> settings = [];
    static MaterialAnimator? instance;

    public static bool IsInitialized { get; private set; }

    /// <summary>Begins to animate; needs the blocks.</summary>
    public static void Initialize()
    {
        if (!instance.Exists())
        {
            Scenes.Keep(new SceneObject("MaterialAnimator").Add<MaterialAnimator>().SceneObject);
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

    /// <summary>The old materials rest; the animations go on with those that are added next.</summary>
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
        double nextChange = data.updateFrequency;

        public void TryAddAnimatedMaterial(BlockData blockData, Material material)
        {
            if (ReferenceEquals(blockData, data.blockData))
                materials.Add(material);
        }

        public void ClearMaterials() => materials.Clear();

        public void TryAnimateMaterials()
        {
            // A longer wait than one frame's means that the clock began anew.
            var wait = nextChange - Time.Now;
            if (wait >= 0 && wait <= data.updateFrequency || data.textures.Length == 0)
                return;
            nextChange = Time.Now + data.updateFrequency;
            frame = (frame + 1) % data.textures.Length;
            foreach (var material in materials)
                material.MainTexture = data.textures[frame];
        }
    }
}
