namespace Tamberlyn.Game;

/// <summary>A projectile that flies straight until it hits a block or a player. It exists only on the peer that fired it.</summary>
public sealed class ProjectileEntity : Component
{
    const float MaxFlightSeconds = 3;

    /// <summary>The longest move between two collision tests, in blocks.</summary>
    const float MaxStep = 0.25f;

    static readonly Vector3 PlayerHalfSize = new(0.5f, 1, 0.5f);

    /// <summary>Item models are flat and point to the upper right of their texture; this turns the tip forward.</summary>
    static readonly Quaternion ModelRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -MathF.PI / 2) * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 4);

    Vector3 velocity;
    int damage;
    float force;
    string attackerName = "";

    public static void Spawn(Vector3 position, Quaternion rotation, float speed, int damage, int itemId, float force)
    {
        var root = new SceneObject("Projectile");
        root.Transform.SetPositionAndRotation(position, rotation);
        var item = ItemDataBase.Get(itemId);
        item?.prefab?.Instantiate(root.Transform).Transform.LocalRotation = ModelRotation;
        var projectile = root.Add<ProjectileEntity>();
        (projectile.velocity, projectile.damage, projectile.force) = (Vector3.Transform(Vector3.UnitZ, rotation) * speed, damage, force);
        projectile.attackerName = item?.GetTranslatedTitle() ?? "";
        Destroy(root, MaxFlightSeconds);
    }

    protected override void OnFrame()
    {
        var move = velocity * Time.Delta;
        var steps = (int)MathF.Ceiling(move.Length() / MaxStep);
        for (var i = 0; i < steps; i++)
        {
            Transform.Position += move / steps;
            if (!TryHitPlayer() && !LightGeneration.IsCollider(BlockProvider.Get(Vector3Int.CellOf(Transform.Position))))
                continue;
            Destroy(SceneObject);
            return;
        }
    }

    bool TryHitPlayer()
    {
        foreach (var player in PlayerEntity.All)
        {
            if (!Vector3.LessThanAll(Vector3.Abs(player.Transform.Position + Vector3.UnitY * PlayerHalfSize.Y - Transform.Position), PlayerHalfSize))
                continue;
            player.TakeDamagePlayerLPC(attackerName, damage, MathF.Atan2(velocity.X, velocity.Z) * Angles.ToDegrees, force);
            return true;
        }
        return false;
    }
}
