namespace Tamberlyn.Game;

sealed class WeatherArea : GameArea
{
    public override void BuildWorldScene()
    {
        new SceneObject("Sky").Add<SkyBoxEntity>();
        new SceneObject(nameof(LightDayNight)).Add<LightDayNight>();
    }
}
