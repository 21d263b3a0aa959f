namespace Tamberlyn.Game;

/// <summary>
/// A soft dark spot on the ground below a figure. It stands in for the sun's shadow while shadows are switched off, so that figures
/// don't seem to float. All spots share one mesh and material and are drawn together.
/// </summary>
sealed class GroundShadow : Component
{
    /// <summary>The spot shrinks while its figure rises, and vanishes at this height, in blocks.</summary>
    const int MaxHeight = 6;

    /// <summary>Distance from the ground, against z-fighting.</summary>
    const float Clearance = 0.025f;

    const float MinVisibleChange = 0.005f;

    static Material? material;

    Figure figure = null!;
    MeshRenderer spot = null!;
    Vector3 fullScale;

    /// <summary>The figure's height above the ground, in blocks.</summary>
    float height = -1;

    /// <param name="size">Width and length, in blocks.</param>
    public static void AddTo(Figure figure, Vector2 size)
    {
        if (App.IsHeadless)
            return;
        var spot = BuildSpot(figure.Transform, size / figure.Transform.LocalScale.X);
        var shadow = spot.SceneObject.Add<GroundShadow>();
        (shadow.figure, shadow.spot, shadow.fullScale) = (figure, spot, spot.Transform.LocalScale);
    }

    /// <summary>A spot that lies on the ground at the parent's origin and stays as it is.</summary>
    public static MeshRenderer BuildSpot(Transform parent, Vector2 size)
    {
        var holder = new SceneObject(nameof(GroundShadow), parent) { Layer = parent.SceneObject.Layer };
        (holder.Transform.LocalPosition, holder.Transform.LocalEuler, holder.Transform.LocalScale) = (new(0, Clearance, 0), new(90, 0, 0), new(size, 1));
        holder.Add<MeshFilter>().SharedMesh = PrimitiveMeshes.Quad;
        var renderer = holder.Add<MeshRenderer>();
        (renderer.SharedMaterial, renderer.CastShadows) = (material = material.OrNull() ?? BuildMaterial(), false);
        return renderer;
    }

    protected override void OnLateFrame()
    {
        var feet = figure.Transform.Position;
        var ground = SettingsManager.IsShadowsEnabled || !figure.Renderer.Enabled ? null : FindGround(feet);
        spot.Enabled = ground is not null;
        if (ground is null || MathF.Abs(feet.Y - ground.Value - height) < MinVisibleChange)
            return;
        height = feet.Y - ground.Value;
        Transform.LocalPosition = new Vector3(0, (Clearance - height) / figure.Transform.LocalScale.Y, 0);
        Transform.LocalScale = fullScale * (1 - height / MaxHeight);
    }

    /// <summary>The height of the ground below a point; null over liquids and in the air.</summary>
    static float? FindGround(Vector3 feet)
    {
        var below = Vector3Int.CellOf(feet - new Vector3(0, 0.1f, 0));
        for (var depth = 0; depth < MaxHeight; depth++, below += Vector3Int.Down)
        {
            var block = BlockProvider.GetIgnorePerlin(below);
            if (block is BlockDataBase.WaterID or BlockDataBase.LavaID)
                return null;
            // The feet can be lower than the top of the cell, on half blocks and stairs.
            if (BlockDataBase.Get(block) is { passability: BlockPassability.NotPassable })
                return MathF.Min(feet.Y, below.Y + 0.5f);
        }
        return null;
    }

    // Before the transparent queues, where draws are sorted by distance and other particles would break up the batch.
    static Material BuildMaterial() =>
        new(Shader.Find("Particle")) { MainTexture = Assets.Load<Texture2D>("Textures/Effects/shadow"), RenderQueue = RenderQueue.AlphaTest + 1 };
}
