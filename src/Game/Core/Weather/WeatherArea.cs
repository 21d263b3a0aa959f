namespace Tamberlyn.Game;

sealed class WeatherArea : GameArea
{
    public override void BuildWorldScene()
    {
        SkyBuilder.Build();
        new SceneObject(nameof(LightDayNight)).Add<LightDayNight>();
        new SceneObject(nameof(DistantLand)).Add<DistantLand>();
    }

    public override void RegisterDriveCommands() => DriveValues.Register("hour", static () => LightDayNight.Instance?.realtimeCurrent * 24);
}
