namespace Tamberlyn.Game;

/// <summary>Owns the clouds, and blends their size, speed and brightness when the weather changes.</summary>
public sealed partial class CloudGeneration : Component
{
    const int CloudLayer = 14;
    const float ChangeSeconds = 10;

    /// <summary>Each cloud is this much higher than the previous one, so that overlapping faces don't z-fight.</summary>
    const float HeightStep = 0.07f;

    readonly List<CloudEntity> _clouds = [];
    Material? material;

    // (size, speed, light)
    Vector3 current = Vector3.One, source = Vector3.One, target = Vector3.One;
    float changeStartTime;

    public static CloudGeneration? Instance { get => field.OrNull(); set; }

    /// <summary>Creates the clouds if the biome has any.</summary>
    public static void Init()
    {
        if (WeatherSystem.Biome.enableCloud)
            Instance?.CreateClouds();
    }

    public void CreateClouds()
    {
        if (ServerScene.IsHeadLessServer || WorldData.Instance is not { cloudList.Length: > 0 } world)
            return;
        material = new Material(Shader.Find("Cloud")) { MainTexture = BlockAtlas.Texture };
        for (var i = 0; i < world.cloudCount; i++)
        {
            var holder = new SceneObject("Cloud", Transform) { Layer = CloudLayer };
            holder.Transform.LocalPosition = new Vector3(Random.Shared.NextSingle() * CloudEntity.LayerSize, world.cloudLevel + i * HeightStep,
                Random.Shared.NextSingle() * CloudEntity.LayerSize);
            holder.Add<MeshFilter>();
            holder.Add<MeshRenderer>().SharedMaterial = material;
            var cloud = holder.Add<CloudEntity>();
            cloud.SetData(ArrayUtil.GetRandomElement(world.cloudList)!);
            cloud.Create();
            _clouds.Add(cloud);
        }
        SetShadowSupport(SettingsManager.IsCloudShadowsEnabled);
    }

    public void SetShadowSupport(bool value)
    {
        foreach (var cloud in _clouds)
            cloud.Get<MeshRenderer>()!.CastShadows = value;
    }

    public void ConvertToSpecialClouds(CloudsData data) => ChangeClouds(data.cloudsSpeedMult, data.cloudsLightLevel, data.cloudsSizeMult);

    public void ConvertFromSpecialClouds() => ChangeClouds(1, 1, 1);

    /// <summary>Blends from the present look, so a change may interrupt another one without a jump.</summary>
    public void ChangeClouds(float speed, float light, float size) => (source, target, changeStartTime) = (current, new Vector3(size, speed, light), Time.Now);

    protected override void OnCreate()
    {
        Instance = this;
        WorldEntity.OnGameReadyEvent += Init;
    }

    protected override void OnDestroy()
    {
        WorldEntity.OnGameReadyEvent -= Init;
        Destroy(material);
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected override void OnFrame()
    {
        UpdateFlash();
        if (current == target)
            return;
        var progress = (Time.Now - changeStartTime) / ChangeSeconds;
        current = progress < 1 ? Vector3.Lerp(source, target, progress) : target;
        material?.SetFloat("_MaxLightIntensity", current.Z);
        foreach (var cloud in _clouds)
        {
            cloud.SetSizeMultiplier(current.X);
            cloud.SetSpeedMultiplier(current.Y);
        }
    }
}
