namespace Tamberlyn.Game;

/// <summary>A vehicle, which can be spawned for free while its add-on is enabled.</summary>
public sealed class VehicleProductData : BaseGameProductData
{
    public enum Preset { LightTruck, Armored, Sport, SimpleCar }

    /// <summary>From the seat to the top of the rider's head, in blocks.</summary>
    const float RiderHeight = 1.35f;

    public string addonId = "";

    /// <summary>The tuning that <see cref="data"/> starts from in the data file.</summary>
    public Preset? preset;
    public VehicleData data = new();
    public EVehicleControl controls;

    /// <summary>The size of the collision box, which stands on the vehicle's position. Measured from the model.</summary>
    public Vector3 bounds;

    internal FigureModel Model { get; private set; } = null!;

    /// <summary>Moves the model so that its footprint is centered on the vehicle's position.</summary>
    internal Vector3 ModelOffset { get; private set; }

    public static VehicleProductData Read(DataNode node)
    {
        var product = new VehicleProductData();
        DataReader.Fill(product, node);
        if (product.preset is { } preset)
        {
            product.Setup(preset);
            // The file's own values override the preset.
            if (node["data"] is { } overrides)
                DataReader.Fill(product.data, overrides);
            if (node["controls"] is { } flags)
                product.controls = DataReader.Read<EVehicleControl>(flags);
        }
        product.Model = Assets.Load<FigureModel>($"{FigureModel.Folder}/Vehicles/{product.id}") ?? throw node.Error($"there is no model {FigureModel.Folder}/Vehicles/{product.id}");
        if (product.FindError() is { } error)
            throw node.Error(error);
        product.GetBounds();
        return product;
    }

    public void SetupAsLightTruck() => SetupCar(20, 10, 6, 2.5f, 4, 0.25f, 10, 2, 100);

    public void SetupArmored() => SetupCar(15, 7.5f, 4, 2, 2.5f, 0.2f, 10, 1, 1000);

    public void SetupSport() => SetupCar(30, 12, 8, 3.5f, 5, 0.25f, 25, 2, 100);

    public void SetupSimpleCar() => SetupCar(24, 11, 6.5f, 3, 4.5f, 0.25f, 25, 2, 100);

    /// <summary>Measures <see cref="bounds"/>: the model with its rider, but without rotors.</summary>
    public void GetBounds()
    {
        var (min, max) = (Vector3.Zero, GetBonePosition(VehicleBones.Rider) + new Vector3(0, RiderHeight, 0));
        foreach (var box in Model.Boxes.Where(box => Model.Bones[box.Bone].Name is not (VehicleBones.Rotor or VehicleBones.TailRotor)))
        {
            var toModel = box.Rotation * Matrix4x4.CreateScale(1 / FigureModel.PixelsPerBlock) * Model.GetRestMatrix(box.Bone);
            var part = Bounds.FromCorners(box.From, box.To).Transform(toModel);
            (min, max) = (Vector3.Min(min, part.Min), Vector3.Max(max, part.Max));
        }
        bounds = (max - min) with { Y = max.Y };
        ModelOffset = (-(min + max) / 2) with { Y = 0 };
    }

    /// <summary>In the model's space and rest pose, in blocks.</summary>
    internal Vector3 GetBonePosition(string name) => Model.GetRestMatrix(Model.Bones.Index().First(bone => bone.Item.Name == name).Index).Translation;

    void Setup(Preset kind)
    {
        Action[] setups = [SetupAsLightTruck, SetupArmored, SetupSport, SetupSimpleCar];
        setups[(int)kind]();
    }

    void SetupCar(float maxVelocity, float maxBackVelocity, float acceleration, float deceleration, float backAcceleration, float maxSteer, float steering,
        float accidentBounce, float durability)
    {
        data.Set(maxVelocity, maxBackVelocity, acceleration, deceleration, backAcceleration, maxSteer, steering, slopeDown: 0, slopeUp: 0, accidentBounce, durability);
        controls = EVehicleControl.LeftRight | EVehicleControl.ForwardBackward | EVehicleControl.Horn;
    }

    string? FindError()
    {
        const float MaxSpeed = VehicleEntity.MaxSpeed;
        if (id.Length > VehicleEntity.MaxIdLength)
            return $"an id has at most {VehicleEntity.MaxIdLength} characters";
        if (!AddonDataBase.Instance.addons.Any(addon => addon.id == addonId))
            return $"there is no content pack '{addonId}'";
        if (data is not { maxVelocity: > 0 and <= MaxSpeed, maxBackVelocity: >= 0 and <= MaxSpeed, maxVerticalVelocity: >= 0 and <= MaxSpeed, accidentBounce: >= 0 and <= MaxSpeed })
            return $"speeds must be between 0 and {MaxSpeed}, and maxVelocity above 0";
        if (data is not { durability: > 0, maxSteer: > 0, slopeUp: >= 0 })
            return "durability and maxSteer must be above 0, and slopeUp must not be negative";
        if (VehicleBones.Required.FirstOrDefault(name => !Model.Bones.Any(bone => bone.Name == name)) is { } missingBone)
            return $"the model has no bone '{missingBone}'";
        return VehicleVisual.DamageTextureSuffixes.Select(suffix => Model.TexturePath + suffix).FirstOrDefault(static path => Assets.FindFile(path, ".png") is null) is { } texture
            ? $"there is no texture '{texture}'" : null;
    }
}
