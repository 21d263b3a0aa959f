namespace Tamberlyn.Game;

/// <summary>The kind's model, and the sizes and offsets that are measured from it where the definition leaves them out.</summary>
public sealed partial class CreatureData
{
    public const string RiderBone = "Rider";

    const string ModelFolder = "Models/Figures/Creatures/", FallbackModel = "pig";

    /// <summary>Half extents. The path finder plans for bodies that are one cell wide, and trees leave about three cells of headroom.</summary>
    static readonly Vector3 minColliderSize = new(0.15f), maxColliderSize = new(0.45f, 1.45f, 0.45f);

    /// <summary>How far an attack reaches beyond the nose.</summary>
    const float Reach = 0.9f;

    /// <summary>Height of a riding player's seat above the origin of the player's model.</summary>
    const float RiderHipHeight = 0.6f;

    const float DefaultHipHeight = 0.3f;

    bool hasModelDefaults;

    /// <summary>The model's box in the rest pose, without spread wings.</summary>
    public Bounds HitBox { get; private set; }

    /// <summary>The length of its legs.</summary>
    public float HipHeight { get; private set; }

    /// <summary>Where a rider sits: the model's rider bone, or else the middle of its back.</summary>
    public Vector3 SeatPosition { get; private set; }

    /// <summary>Loads the model, with the pig standing in for a missing one. The first call completes the definition. Main thread only.</summary>
    public FigureModel LoadModel()
    {
        var own = Assets.Load<FigureModel>(ModelFolder + char.ToLowerInvariant(Name[0]) + Name[1..]);
        var model = own ?? Assets.Load<FigureModel>(ModelFolder + FallbackModel)!;
        if (hasModelDefaults)
            return model;
        hasModelDefaults = true;
        if (own is null)
            Log.Warning($"Cant find model prefab for creature {Name}/Prefab/{Name}, replaced to pig");
        ApplyModelDefaults(model);
        return model;
    }

    void ApplyModelDefaults(FigureModel model)
    {
        var bounds = new Bounds(model.Mesh.Bounds.Center * modelSize, model.Mesh.Bounds.Extents * modelSize);
        var top = bounds.Max.Y;
        var halfWidth = model.Boxes.FirstOrDefault(static box => box.Name == "body") is { } body
            ? (body.To.X - body.From.X) / 2 / FigureModel.PixelsPerBlock * model.GetRestMatrix(body.Bone).X.Length() * modelSize
            : MathF.Min(bounds.Extents.X, bounds.Extents.Z);
        HitBox = bounds with { Extents = bounds.Extents with { X = MathF.Min(bounds.Extents.X, halfWidth * 1.5f) } };
        SeatPosition = FindBonePosition(model, RiderBone) ?? new(0, top * 0.85f, 0);
        HipHeight = MathF.Max(FindBonePosition(model, "RightBackLeg")?.Y ?? DefaultHipHeight, 0.05f);

        SetDefault(ref colliderSize, Vector3.Clamp(new(halfWidth, top / 2, halfWidth), minColliderSize, maxColliderSize));
        SetDefault(ref healthBarOffset, new(0, top + 0.2f, 0));
        SetDefault(ref EffectPositionOffset, new(0, top, 0));
        SetDefault(ref riderOffset, new(0, -RiderHipHeight, 0));
        SetDefault(ref cameraOffset, new(0, SeatPosition.Y + riderOffset.Y, 0));
        // The camera's default position frames a player.
        var distance = MathF.Max(bounds.Extents.Length() * 3.6f, 1.2f);
        SetDefault(ref killerCameraOffset, new Vector3(0, bounds.Center.Y + distance * 0.1f, distance) - CreatureEntity.KillerCameraDefaultPosition);
        if (attackRange == 0)
            attackRange = MathF.Max(bounds.Max.Z, 0.4f) + Reach;
        if (idleAnimations.Length == 0)
            idleAnimations = [.. model.Animations?.GetTaggedClips("Idle") ?? []];
    }

    Vector3? FindBonePosition(FigureModel model, string name)
    {
        for (var i = 0; i < model.Bones.Count; i++)
            if (model.Bones[i].Name == name)
                return model.GetRestMatrix(i).Translation * modelSize;
        return null;
    }

    static void SetDefault(ref Vector3 value, Vector3 fallback) => value = value == default ? fallback : value;
}
