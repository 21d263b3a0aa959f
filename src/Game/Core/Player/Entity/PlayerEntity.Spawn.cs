namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>Spawns the local player at the world's fixed spawn position or, if it has none, at a suitable one.</summary>
    public static void SpawnPlayer()
    {
        var network = NetworkManager.Instance!;
        var (position, yaw) = WorldEntity.Instance!.specificPosition is var fixedPosition && fixedPosition != default ? (fixedPosition, 0) : SpawnPointFinder.Find();
        network.Runner!.Spawn(PlayerTemplate.Path, position, Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * Angles.ToRadians), network.LocalPlayer);
    }
}
