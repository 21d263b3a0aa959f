/*
 * Turns a product's model into a complete visual: collider, body, wheels, lamps and damage plumes.
 * Build sets the product data and then runs the Add methods, of which AddBody must be first,
 * because the others attach to its body or search its figure. Everything but the collider and the
 * alarm animator hangs below the body, so it follows when the body is lowered or pitched. Lamps
 * and plumes for changing states are created here once, then shown or hidden.
 */
namespace Tamberlyn.Game;

/// <summary>Assembles the visual from the bones of the product's model.</summary>
public sealed partial class VehicleVisual
{
    /// <summary>How far a person's eyes sink when sitting down on a surface at the level of the feet, in blocks.</summary>
    const float SittingDrop = 0.53f;
    const float MinSnapHeight = 0.1f;

    static readonly Color headlightColor = new(1, 0.96f, 0.75f);
    static readonly Color taillightColor = new(1, 0.1f, 0.05f);
    static readonly Color signalColor = new(1, 0.62f, 0.05f);

    public static VehicleVisual Build(VehicleProductData product, Transform parent)
    {
        var visual = new SceneObject("Visual", parent) { Layer = RenderLayers.Vehicle }.Add<VehicleVisual>();
        visual.data = product;
        // The center is raised by half the height, so the box stands on the vehicle's origin
        // instead of being sunk halfway into the ground.
        visual.collider = visual.SceneObject.Add<BoxCollider>();
        (visual.collider.Size, visual.collider.Center) = (product.bounds, new(0, product.bounds.Y / 2, 0));
        // The camera moves back by the vehicle's length plus 2 blocks: a length of 4 gives -6.
        visual.cameraOffset = new(0, 0, -(product.bounds.Z + 2));
        visual.AddBody();
        visual.AddWheels();
        visual.AddLamps();
        visual.AddDamageStages();
        return visual;
    }

    /// <summary>
    /// Adds the same offset that AddBody gives the figure, so that children of the body line up
    /// with the model's bones.
    /// </summary>
    Vector3 GetPoint(string bone) => data.GetBonePosition(bone) + data.ModelOffset;

    SceneObject AddChild(string name, Vector3 position = default, bool isActive = true)
    {
        var child = new SceneObject(name, body);
        child.Transform.LocalPosition = position;
        child.SetActive(isActive);
        return child;
    }

    void AddBody()
    {
        body = new SceneObject("Body", Transform).Transform;
        figure = data.Model.Build(body);
        figure.Transform.LocalPosition = data.ModelOffset;
        tint = new AgentTint(figure.Renderer);
        GroundShadow.AddTo(figure, new Vector2(data.bounds.X, data.bounds.Z) * 1.2f);
        // The rider point stays at the bone, while the snap point is lowered for sitting but kept
        // at least 0.1 above the origin. A seat at 1.2 gives 0.67; one at 0.5 would give -0.03 and
        // is raised to 0.1.
        var seat = GetPoint(VehicleBones.Rider);
        riderPoint = AddChild("RiderPoint", seat).Transform;
        snapPoint = AddChild("SnapPoint", seat with { Y = Math.Max(seat.Y - SittingDrop, MinSnapHeight) }).Transform;
    }

    void AddWheels()
    {
        // OfType drops null results, so a bone that isn't found yields no wheel instead of an
        // error. Only wheels that rotate with velocity get ground effects; rotors don't.
        IEnumerable<VehicleWheel> Find(string[] bones, VehicleWheel.EWheelType type, bool useSteer = false) => bones.Select(figure.FindBone).OfType<Transform>()
            .Select(bone => new VehicleWheel { holder = bone, type = type, useSteer = useSteer, useEffects = type == VehicleWheel.EWheelType.RotateOnVelocity });

        wheels =
        [
            .. Find(VehicleBones.FrontWheels, VehicleWheel.EWheelType.RotateOnVelocity, useSteer: true),
            .. Find(VehicleBones.BackWheels, VehicleWheel.EWheelType.RotateOnVelocity),
            .. Find([VehicleBones.Rotor], VehicleWheel.EWheelType.Rotor),
            .. Find([VehicleBones.TailRotor], VehicleWheel.EWheelType.AlwaysRotate),
        ];
    }

    void AddLamps()
    {
        var (front, back) = (Array.ConvertAll(VehicleBones.Headlights, GetPoint), Array.ConvertAll(VehicleBones.Taillights, GetPoint));
        // Headlights and taillights share one holder, so they can only be switched together.
        lights = AddChild("Lights", isActive: false);
        foreach (var point in front)
        {
            VehicleLamps.AddLamp(lights, point).Material!.Color = headlightColor;
            VehicleLamps.AddBeam(lights, point).Material!.Color = headlightColor;
        }
        foreach (var point in back)
            VehicleLamps.AddLamp(lights, point).Material!.Color = taillightColor;

        var (forwardHolder, backHolder) = (AddChild("FrontAlarms", isActive: false), AddChild("BackAlarms", isActive: false));
        // The animator sits on the visual's own object rather than on a holder, because it
        // switches both holders on and off itself.
        alarmAnimator = SceneObject.Add<AlarmsAnimator>();
        // The beacon counts as a front lamp, so that it stays dark for the stop signals.
        alarmAnimator.Init(forwardHolder, [.. front.Append(GetPoint(VehicleBones.Beacon)).Select(point => VehicleLamps.AddLamp(forwardHolder, point, scale: 1.3f))],
            backHolder, [.. back.Select(point => VehicleLamps.AddLamp(backHolder, point, scale: 1.3f))]);

        // This holder stays active, unlike the others: the flasher hides its lamps by clearing
        // their colors, which its Init does at once.
        var flasher = AddChild("Flasher");
        // Each flasher lamp is moved outward by one lamp size so that it doesn't cover the lamp
        // beside it: x = -0.6 becomes -0.82, while x = 0 stays. Front before back is also the
        // order in which they flash.
        MeshRenderer[] flares = [.. front.Concat(back).Select(point => VehicleLamps.AddLamp(flasher, point + new Vector3(Math.Sign(point.X) * VehicleLamps.Size, 0, 0)))];
        flasherAnimator = flasher.Add<FlasherAnimator>();
        flasherAnimator.Init(flares, Array.ConvertAll(flares, static _ => signalColor));
    }

    void AddDamageStages()
    {
        // Ground vehicles smoke from the front, slightly above the first headlight; with a length
        // of 4, that is 1.28 ahead of the center. Other types smoke from the middle, at 85% of
        // their height.
        var engine = data.data.type == ETransportType.Ground
            ? new Vector3(0, GetPoint(VehicleBones.Headlights[0]).Y + 0.2f, data.bounds.Z * 0.32f)
            : new Vector3(0, data.bounds.Y * 0.85f, 0);
        (lowDamage, midDamage, highDamage) = (AddChild("LowDamage", engine, false), AddChild("MidDamage", engine, false), AddChild("HighDamage", engine, false));
        AddPlume(lowDamage, "Particle", "smoke", rate: 4, seconds: 1.2f, new Color(0.9f, 0.9f, 0.9f, 0.5f));
        AddPlume(midDamage, "Particle", "smoke", rate: 10, seconds: 1.5f, new Color(0.4f, 0.4f, 0.4f, 0.7f));
        AddPlume(highDamage, "Particle", "smoke", rate: 14, seconds: 1.8f, new Color(0.15f, 0.15f, 0.15f, 0.8f));
        // The last stage has a second plume, a short-lived orange glow within the dark smoke.
        AddPlume(highDamage, "ParticleGlow", "smoke", rate: 36, seconds: 0.6f, new Color(1, 0.45f, 0.1f));
    }

    static void AddPlume(SceneObject stage, string shader, string texture, float rate, float seconds, Color color)
    {
        // The burst count of 0 leaves emission to the rate alone. Lifetimes vary between 70% and
        // 100% of the given seconds, so 1.2 gives 0.84 to 1.2.
        var plume = EffectTemplates.AddBurst(stage, shader, texture, count: 0);
        (plume.IsLooping, plume.IsWorldSpace, plume.EmissionRate, plume.Lifetime) = (true, true, rate, new(seconds * 0.7f, seconds));
        (plume.ShapeSize, plume.Speed, plume.Gravity, plume.Drag, plume.Size) = (new(0.3f), new(0.1f, 0.5f), new(0, 4, 0), 1.5f, new(0.5f, 0.9f));
        plume.SizeOverLife = new((0, 0.6f), (1, 1.6f));
        plume.ColorOverLife = new((0, color), (1, color.WithAlpha(0)));
    }
}
