namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>New players start at least so far from the edge of the world.</summary>
    const int SpawnMargin = 64;

    /// <summary>Puts the local player somewhere on the ground.</summary>
    public static void SpawnPlayer()
    {
        var network = NetworkManager.Instance!;
        network.Runner!.Spawn(PlayerTemplate.Path, FindSpawnPosition(WorldEntity.Instance!), Quaternion.Identity, network.LocalPlayer);
    }

    static Vector3 FindSpawnPosition(WorldEntity world)
    {
        if (world.specificPosition != default)
            return world.specificPosition;
        var place = Vector3.Zero;
        for (var tries = 0; tries < 1000 && (tries == 0 || place.Y <= PerlinNoise.WaterLevel + 2); tries++)
        {
            var (x, z) = (Random.Shared.Next(SpawnMargin, WorldConstants.WorldBlockSizeX - SpawnMargin), Random.Shared.Next(SpawnMargin, WorldConstants.WorldBlockSizeZ - SpawnMargin));
            place = new Vector3(x, PerlinNoise.GetHeightMap(x, z) + 2, z);
        }
        return place;
    }
}
