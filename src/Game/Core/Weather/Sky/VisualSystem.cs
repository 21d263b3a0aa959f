namespace Tamberlyn.Game;

/// <summary>Applies the graphics settings to the world scene. With bloom on, the sky objects and flames use brighter materials, so that they glow.</summary>
public sealed class VisualSystem : BehaviourSingleton<VisualSystem>
{
    public static readonly bool IsUseBloomForTorches = true;

    public MeshRenderer? starsMR, moonMR, sunMR;
    public StarsController? starsController;

    // Used while bloom is on.
    public Material ppStarsMaterial = null!, ppMoonMaterial = null!, ppSunMaterial = null!, ppTorchMaterial = null!;

    public Material normalStarsMaterial = null!, normalMoonMaterial = null!, normalSunMaterial = null!, normalTorchMaterial = null!;

    public bool isShadowsActive, isBloomActive, isDepthActive, isSSAOActive;

    public static void SetSSAOActive(bool isActive)
    {
        Existing?.isSSAOActive = isActive;
        RenderSettings.AmbientOcclusion = isActive;
    }

    /// <summary>Reads the settings and applies bloom and depth of field.</summary>
    public void Init()
    {
        isShadowsActive = SettingsManager.IsShadowsEnabled;
        isSSAOActive = SettingsManager.IsAmbientOcclusionEnabled;
        SetBloomActive(SettingsManager.IsBloomEnabled);
        SetDepthActive(SettingsManager.IsDepthEnabled);
        if (WorldEntity.IsGameReady)
            UpdateVolume();
        else
            WorldEntity.OnGameReadyEvent += UpdateVolume;
    }

    public void SetBloomActive(bool isActive)
    {
        RenderSettings.Bloom = isBloomActive = isActive;
        var starsMaterial = isActive ? ppStarsMaterial : normalStarsMaterial;
        starsMR?.SharedMaterial = starsMaterial;
        moonMR?.SharedMaterial = isActive ? ppMoonMaterial : normalMoonMaterial;
        sunMR?.SharedMaterial = isActive ? ppSunMaterial : normalSunMaterial;
        starsController?.SetMaterial(starsMaterial);
        if (IsUseBloomForTorches)
            ParticleManager.ForceMaterialRedraw();
    }

    public void SetDepthActive(bool isActive) => RenderSettings.DepthOfField = isDepthActive = isActive;

    /// <summary>Lets the main camera use the active effects. It has no cost while all are off.</summary>
    public void UpdateVolume() => Camera.Main?.PostProcessing = true;

    protected override void OnEnable() => SettingsManager.Applied += ApplySettings;

    protected override void OnStart() => ApplySettings();

    protected override void OnDisable() => SettingsManager.Applied -= ApplySettings;

    protected override void OnDestroy() => RenderSettings.Bloom = RenderSettings.DepthOfField = RenderSettings.AmbientOcclusion = false;

    void ApplySettings()
    {
        Init();
        SetSSAOActive(isSSAOActive);
    }
}
