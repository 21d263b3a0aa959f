namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>Spawns the local player where the save left them, or else at the world's fixed spawn position or a suitable one.</summary>
    public static void SpawnPlayer(PlayerSave? save = null)
    {
        var network = NetworkManager.Instance!;
        var world = WorldEntity.Instance!;
        var known = (ServerScene.IsAlwaysSpawnAtSpecificPosition ? null : save?.GetPosition()) ?? (world.specificPosition != default ? world.specificPosition : null);
        var (position, yaw) = known is { } fixedPosition ? (fixedPosition, 0) : SpawnPointFinder.Find();
        NetworkManager.SpawnObject<PlayerEntity>(PlayerTemplate.Path, position, Quaternion.CreateFromAxisAngle(Vector3.UnitY, yaw * Angles.ToRadians), PrepareSpawn, network.LocalPlayer);
        if (Instance is not { } player)
            return;
        if (save is not null)
            player.ApplySave(save);
        world.OnEnterPlayerSave(player);
    }
}
