/*
 * Registers the steps that set the weather, strike lightning or spawn a tornado, and the values
 * that report the outcome. Each command reads its arguments at once and returns an action for
 * later, so a malformed line fails early, while biome, player and tornadoes are looked up when the
 * step runs.
 */
namespace Tamberlyn.Game;

/// <summary>Drive commands and values for weather, block effects and sounds; tools/drives/README.md lists them.</summary>
static class WeatherDriveCommands
{
    public static void Register()
    {
        DriveCommands.RegisterAction("weather NAME [mountain]", static line =>
        {
            var (name, isMountain) = (line.Word(1), line.IsKeyword(2, "mountain"));
            return () =>
            {
                if (!ConsoleManager.TrySetWeather(isMountain, name))
                    throw new DriveException($"this biome has no weather '{name}'");
            };
        });
        DriveCommands.RegisterAction("lightning X Y Z", static line =>
        {
            // Y must be given but is not used; a coordinate with ~ follows the player until the
            // step runs.
            var getCell = line.Cell(1);
            return () => CloudGeneration.Instance!.SpawnLightningLPC(getCell().X, getCell().Z, FindSettings(static weather => weather.lightningData));
        });
        DriveCommands.RegisterAction("tornado X Y Z", static line =>
        {
            var getCell = line.Cell(1);
            return () => WeatherSystem.SpawnTornado(FindSettings(static weather => weather.tornadoData), new Vector2(getCell().X, getCell().Z));
        });

        DriveValues.Register("weather", static () => WeatherSystem.Instance?.data?.Name);
        DriveValues.Register("overcast", static () => WeatherSystem.Overcast);
        DriveValues.Register("rain-columns", static () => WeatherSystem.Instance?.rainCountNear);
        DriveValues.Register("last-strike", static () => CloudGeneration.Instance?.LastStrike is var (x, z) ? $"{x} {z}" : null);
        DriveValues.Register("tornadoes", static () => WeatherSystem.TornadosById.Count);
        DriveValues.Register("tornado", static line =>
        {
            // Ids are the lowest free numbers from 0, so a lone tornado spawned into an empty
            // registry is 0. An unknown id gives null.
            var id = line.Integer(1);
            return () => WeatherSystem.TornadosById.GetValueOrDefault(id)?.Transform.Position;
        });
        DriveValues.Register("ambience", static () => AudioManager.Existing?.audioSourceAmbient is { IsPlaying: true } source ? source.Clip!.Name : null);
    }

    /// <summary>
    /// Searches the biome's general weather in order, whatever the current weather is; OfType drops
    /// the entries without such settings.
    /// </summary>
    static T FindSettings<T>(Func<WeatherData, T?> select) where T : class =>
        WeatherSystem.Biome.generalWeather.Select(select).OfType<T>().FirstOrDefault() ?? throw new DriveException($"this biome has no weather with {typeof(T).Name}");
}
