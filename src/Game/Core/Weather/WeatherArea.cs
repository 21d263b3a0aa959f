/*
 * Adds the sky and the day-night light to the world scene, and reports the hour to drives.
 */
namespace Tamberlyn.Game;

sealed class WeatherArea : GameArea
{
    public override void BuildWorldScene()
    {
        SkyBuilder.Build();
        new SceneObject(nameof(LightDayNight)).Add<LightDayNight>();
    }

    public override void RegisterDriveCommands() => DriveValues.Register("hour", static () => LightDayNight.Instance?.realtimeCurrent * 24);
}
