/*
 * Registers a LandmarkData converter that rejects a record when FindError returns a text, which
 * names the first rule the record breaks; null means that it passed.
 */
namespace Tamberlyn.Game;

/// <summary>Validates the landmarks that biomes define.</summary>
static class LandmarkAssets
{
    /// <summary>A landmark must fit into the smallest world.</summary>
    const int MaxRadius = 120;

    const int MaxHeight = 180;

    public static void RegisterConverter() => WorldAssets.RegisterConverter<LandmarkData>(FindError);

    /// <summary>
    /// With a height of [20, 40], a craterFloor of 20 fails and 19 passes.
    /// </summary>
    internal static string? FindError(LandmarkData data) =>
        !IsRange(data.height, MaxHeight) ? $"height must be [min, max], from 1 to {MaxHeight}"
        : !IsRange(data.radius, MaxRadius) ? $"radius must be [min, max], from 1 to {MaxRadius}"
        : data.spacing < data.radius.X ? "spacing must be at least the min radius, or the landmarks stand in each other"
        : data.craterSize is not (> 0 and < 1) ? "craterSize must be above 0 and below 1"
        : data.craterFloor >= data.height.X ? "craterFloor must be below the min height"
        : !IsRange(data.towerRadius, MaxRadius) ? $"towerRadius must be [min, max], from 1 to {MaxRadius}"
        : data.hillHeight < 0 ? "hillHeight must not be negative" : null;

    /// <summary>
    /// Both ends are inclusive: with a limit of 120, [120, 120] passes, while [0, 5] and [9, 4]
    /// fail.
    /// </summary>
    static bool IsRange(Vector2Int range, int limit) => 1 <= range.X && range.X <= range.Y && range.Y <= limit;
}
