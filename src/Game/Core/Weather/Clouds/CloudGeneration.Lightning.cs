using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Picks the targets of lightning on the master, and lets the nearest cloud strike on every peer.</summary>
public sealed partial class CloudGeneration
{
    const int MaxTargetRetries = 10;
    const float RetrySeconds = 3;

    /// <summary>Decay of <see cref="Flash"/> per second.</summary>
    const float FlashFadeSpeed = 4;

    Routine? _lightningRoutine;
    AudioSource? thunder;

    /// <summary>Brightness of the current lightning flash, 0 to 1.</summary>
    public static float Flash { get; internal set; }

    /// <summary>The column (x, z) of the most recent strike.</summary>
    public Vector2Int? LastStrike { get; private set; }

    [ModuleInitializer]
    internal static void ResetFlashOnWorldEnd() => WorldLifetime.Ended += static () => Flash = 0;

    /// <summary>Starts striking random targets, replacing any earlier routine. Does nothing unless this peer is the master.</summary>
    public void SpawnLightnings(LightningData data)
    {
        if (!NetworkManager.IsMasterClient)
            return;
        StopLigtnings();
        _lightningRoutine = StartRoutine(StrikeRepeatedly(data));
    }

    public void StopLigtnings() => StopRoutine(_lightningRoutine);

    /// <summary>Strikes a column. The master's strikes reach every peer; anyone else's are only a local effect.</summary>
    public void SpawnLightningLPC(int x, int z, LightningData data)
    {
        var seed = Random.Shared.Next();
        NetworkManager.SendLightning(x, z, data, seed);
        SpawnLightning(x, z, data, seed);
    }

    /// <param name="seed">Determines the phases and the shape of the bolt.</param>
    public void SpawnLightning(int x, int z, LightningData data, int seed)
    {
        if (BlockUtil.IsOutsideWorld(x, 0, z))
            return;
        LastStrike = new(x, z);
        var impact = new Vector3Int(x, Math.Max(PerlinNoise.GetHeightMap(x, z), WeatherSystem.Biome.waterLevel), z);
        var hasEffect = NetworkManager.IsMasterClient && LightningImpact.OnLightningStrike(impact, data);
        // A dedicated server has no clouds, but its storms hurt all the same.
        if (_clouds.MinBy(cloud => cloud.SqrDistanceFrom(x, z)) is not { } nearest)
            return;
        nearest.SpawnLightning(data, impact, seed, hasEffect);
        // Played by an object of the world scene, so that the thunder ends with the world.
        thunder ??= SceneObject.Add<AudioSource>();
        thunder.PlayOneShot(data.lightningStrikeSound.FirstOrDefault(), SettingsManager.SoundVolume);
    }

    static void UpdateFlash() => Flash = Math.Max(Flash - FlashFadeSpeed * Time.Delta, 0);

    IEnumerator StrikeRepeatedly(LightningData data)
    {
        while (true)
        {
            if (FindTarget(data) is not var (x, z))
            {
                yield return Wait.Seconds(RetrySeconds);
                continue;
            }
            SpawnLightningLPC(x, z, data);
            yield return Wait.Seconds(new FloatRange(data.lightningCooldownMin, data.lightningCooldownMax).PickRandom());
        }
    }

    static (int X, int Z)? FindTarget(LightningData data)
    {
        for (var retry = 0; retry <= MaxTargetRetries; retry++)
        {
            var (x, z) = (Random.Shared.Next(WorldConstants.WorldBlockSizeX), Random.Shared.Next(WorldConstants.WorldBlockSizeZ));
            if (data.canStrikeMountains || PerlinNoise.GetHeightMap(x, z) < WeatherSystem.MountainLevel)
                return (x, z);
        }
        return null;
    }
}
