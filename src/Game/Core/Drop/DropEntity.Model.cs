namespace Tamberlyn.Game;

/// <summary>The model, which spins and bobs above the ground.</summary>
public sealed partial class DropEntity
{
    const float HoverHeight = 0.34f;
    const float BobHeight = 0.05f;
    const float RadiansPerSecond = 1.6f;

    /// <summary>Farther from the player, in blocks, the model stands still.</summary>
    const float AnimationDistance = 20;

    Transform dropParent = null!;
    ItemEntity? tint;
    float phase;

    /// <summary>Applies the item shadow setting to every drop.</summary>
    public static void ReloadShaders()
    {
        foreach (var entity in spawnedDrops)
        {
            entity.tint?.UpdateShader();
            entity.SceneObject.GetInChildren<BlockEntity>(includeInactive: true)?.UpdateShader3D();
        }
    }

    protected override void OnFrame()
    {
        if (isPickUpRequested && Time.Now >= cantTakeTime)
            SetPickUpRequested(false);
        if (PlayerEntity.Instance is { } player && Vector3.DistanceSquared(player.Transform.Position, Location) < AnimationDistance * AnimationDistance)
            Animate();
        tint?.Update(Location);
    }

    void BuildModel(BaseData data)
    {
        var model = SlotModel.Build(data, dropParent);
        // A plain block model lights itself.
        if (model.GetInChildren<BlockEntity>() is null)
            (tint = new ItemEntity(model)).Update(Location);
        phase = Random.Shared.NextSingle() * MathF.Tau;
        Animate();
    }

    void Animate()
    {
        var angle = phase + Time.Now * RadiansPerSecond;
        dropParent.LocalPosition = new(0, HoverHeight + BobHeight * MathF.Sin(angle * 1.5f), 0);
        dropParent.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle);
    }
}
