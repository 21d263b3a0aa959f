/*
 * Registers the looping effects, the particles and the tornado template, and gives clouds,
 * weather, audio and block sounds a scene object each. The drive commands themselves are left to
 * WeatherDriveCommands.
 */
namespace Tamberlyn.Game;

/// <summary>Weather, clouds, block effects and the world's sounds.</summary>
sealed class WeatherEffectsArea : GameArea
{
    public override void RegisterContent()
    {
        LoopingEffect.RegisterLoader();
        ParticleDataBase.Register();
        TornadoEntity.Register();
    }

    public override void BuildWorldScene()
    {
        new SceneObject("Clouds").Add<CloudGeneration>();
        new SceneObject("Weather").Add<WeatherSystem>();
        new SceneObject(nameof(AudioSystem)).Add<AudioSystem>();
        new SceneObject("BlockSounds").Add<DynamicAudioSource>();
    }

    public override void RegisterDriveCommands() => WeatherDriveCommands.Register();
}
