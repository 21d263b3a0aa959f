/*
 * Holds the build's configuration in one shared instance, created on the first access to Instance.
 * Load starts from the field initializers and lets DataReader fill the object from the YAML file
 * if it is found.
 */
namespace Tamberlyn.Game;

/// <summary>Build-time configuration, loaded from Settings/Config.yaml.</summary>
public sealed partial class Config
{
    /// <summary>
    /// Lazy runs Load once, even when several threads ask first, and hands the same object to all
    /// of them.
    /// </summary>
    static readonly Lazy<Config> loaded = new(Load);

    public string androidId = "com.tamberlyn.game";
    public string appleId = "0";
    public string siteUrl = "";
    public string reviewUrl = "";
    /// <summary>
    /// When empty, JsonRemoteConfig reads its default file instead.
    /// </summary>
    public string remoteConfigUrl = "";
    public List<SocialLink> socialLinks = [];
    public bool testBuild;
    public bool designBuild;
    public bool editorAdsEnable = true;
    public bool androidAdsEnable = true;
    public bool iosAdsEnable = true;
    public bool tutorialEnable = true;
    public string contentBaseUrl = "Content";
    public Chunk.ModuleType forceMaterialModuleType = Chunk.ModuleType.DefaultNoOverride;

    public static Config Instance => loaded.Value;

    /// <summary>Developer tools are shown.</summary>
    public static bool TestBuild => Instance.testBuild;

    /// <summary>The camera can be orthographic.</summary>
    public static bool DesignBuild => Instance.designBuild;
    public static bool AndroidAdsEnable => Instance.androidAdsEnable;
    public static bool TutorialEnable => Instance.tutorialEnable;

    static Config Load()
    {
        var config = new Config();
        // A missing file is not fatal: the initializers above stay in force and a warning is
        // logged.
        if (Assets.FindFile("Settings/Config", ".yaml") is { } file)
            DataReader.Fill(config, DataNode.Load(file));
        else
            Log.Warning("Settings/Config.yaml is missing; using the defaults");
        return config;
    }
}
