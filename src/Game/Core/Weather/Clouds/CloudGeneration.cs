namespace Tamberlyn.Game;

/// <summary>Owns the clouds, and blends their size, speed and brightness when the weather changes.</summary>
public sealed partial class CloudGeneration : Component
{
    const int CloudLayer = 14;
    const float ChangeSeconds = 10;

    /// <summary>
    /// This many boxes overlap and look like one cloud. All boxes stand on the same level, and the shader colors faces of the same direction
    /// alike, so coplanar faces don't z-fight.
    /// </summary>
    const int BoxesPerCloud = 4;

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

    public static Material CreateMaterial()
    {
        var material = new Material(Shader.Find("Cloud")) { MainTexture = BlockAtlas.Texture };
        material.SetFloat("_Columns", BlockAtlas.Columns);
        return material;
    }

    public void CreateClouds()
    {
        if (ServerScene.IsHeadLessServer || WorldData.Instance is not { cloudList.Length: > 0 } world)
            return;
        material = CreateMaterial();
        // Each cloud gets a cell of a grid, so that they cover the sky evenly.
        var clouds = MathF.Ceiling(world.cloudCount / BoxesPerCloud);
        var columns = MathF.Ceiling(MathF.Sqrt(clouds));
        var cellSize = new Vector3(CloudEntity.LayerSize / columns, 0, CloudEntity.LayerSize / MathF.Ceiling(clouds / columns));
        var (center, firstSize) = (Vector3.Zero, Vector3.Zero);
        for (var i = 0; i < world.cloudCount; i++)
        {
            var structure = ArrayUtil.GetRandomElement(world.cloudList)!;
            var offset = Vector3.Zero;
            if (i % BoxesPerCloud == 0)
            {
                var cell = i / BoxesPerCloud;
                center = cellSize * new Vector3(cell % columns, 0, MathF.Floor(cell / columns)) + GetRandomOffset(cellSize * 0.8f);
                firstSize = new Vector3(structure.sizeX, 0, structure.sizeZ);
            }
            else
                offset = GetRandomOffset(firstSize);
            AddBox(structure, center + offset + Vector3.UnitY * (world.cloudLevel + structure.sizeY * 0.5f));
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

    /// <summary>A horizontal offset from the middle of an area.</summary>
    static Vector3 GetRandomOffset(Vector3 areaSize) => areaSize * new Vector3(Random.Shared.NextSingle() - 0.5f, 0, Random.Shared.NextSingle() - 0.5f);

    void AddBox(StructureData structure, Vector3 position)
    {
        var holder = new SceneObject("Cloud", Transform) { Layer = CloudLayer };
        holder.Transform.LocalPosition = position;
        holder.Add<MeshFilter>();
        holder.Add<MeshRenderer>().SharedMaterial = material;
        var cloud = holder.Add<CloudEntity>();
        cloud.SetData(structure);
        cloud.Create();
        _clouds.Add(cloud);
    }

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
