namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>Spawns the local player at the world's fixed spawn position or, if it has none, at a suitable one.</summary>
    public static void SpawnPlayer()
    {
        var network = NetworkManager.Instance!;
        var (place, yaw) = WorldEntity.Instance!.specificPosition is var wanted && wanted != default ? (wanted, 0) : StartPlace.Find();
        network.Runner!.Spawn(PlayerTemplate.Path, place, Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * Angles.ToRadians), network.LocalPlayer);
    }
}
