namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>Brings the local player into the world: where the world wants it, or at an inviting place.</summary>
    public static void SpawnPlayer()
    {
        var network = NetworkManager.Instance!;
        var (place, yaw) = WorldEntity.Instance!.specificPosition is var wanted && wanted != default ? (wanted, 0) : StartPlace.Find();
        network.Runner!.Spawn(PlayerTemplate.Path, place, Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * Angles.ToRadians), network.LocalPlayer);
    }
}
