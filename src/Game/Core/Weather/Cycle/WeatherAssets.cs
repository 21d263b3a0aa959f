/*
 * Gives WorldAssets one check per kind of weather file. A check returns the message of the first
 * rule that the data breaks, or null if it keeps them all, so the code that runs the weather can
 * rely on these limits.
 */
namespace Tamberlyn.Game;

/// <summary>Reads and validates the weather files that biomes refer to.</summary>
static class WeatherAssets
{
    public static void RegisterConverters()
    {
        // fogMultiplier matters just with addFog, because the fog is left alone otherwise.
        WorldAssets.RegisterConverter<WeatherData>(static data =>
            data.radius is < 1 or > 64 ? "radius must be between 1 and 64"
            : !IsRange(data.duration) || !IsRange(data.pause) || !IsRange(data.spawnHeight) ? "duration, pause and spawnHeight must be [min, max]"
            : data is { addFog: true, fogMultiplier: <= 0 } ? "fogMultiplier must be positive" : null);
        WorldAssets.RegisterConverter<PrecipitationData>(static data =>
            data.texture is null ? "a texture is required"
            : data.dropsPerColumn is < 1 or > 32 || data.gustSeconds <= 0 ? "dropsPerColumn must be between 1 and 32, and gustSeconds positive" : null);
        // A positive cooldown makes StrikeRepeatedly wait between two strikes.
        WorldAssets.RegisterConverter<LightningData>(static data =>
            data.lightningSegmentsMin < 1 || data.lightningSegmentsMax < data.lightningSegmentsMin ? "the segments must be a range that starts at 1 or more"
            : data.lightningPhasesMax < data.lightningPhasesMin ? "lightningPhasesMax is below lightningPhasesMin"
            : data.lightningCooldownMin <= 0 ? "lightningCooldownMin must be positive" : null);
        WorldAssets.RegisterConverter<TornadoData>(static data =>
            !IsRange(data.amount) ? "amount must be [min, max]"
            : data.size.X <= 0 || data.size.Y > TornadoState.MaxSize ? $"size must be above 0 and at most {TornadoState.MaxSize}"
            : data.speed.X < 0 || data.speed.Y > TornadoState.MaxSpeed ? $"speed must be between 0 and {TornadoState.MaxSpeed}"
            : data.damageCooldown <= 0 || data.redirectionInterval.X <= 0 ? "damageCooldown and redirectionInterval must be positive" : null);
    }

    /// <summary>
    /// [0, 0] passes; as the duration of a set's first weather it makes that weather permanent. A
    /// minimum above the maximum fails, because Random.Next would throw on it in PickSeconds.
    /// </summary>
    static bool IsRange(Vector2Int range) => 0 <= range.X && range.X <= range.Y;
}
