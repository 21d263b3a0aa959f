/*
 * Hooks the player code into the game's start through the overrides of GameArea: ordered start
 * steps, the social manager, templates and drive commands.
 */
namespace Tamberlyn.Game;

sealed class PlayerArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps =>
    [
        new(StartOrder.Levels, "LevelDatabase.Initialize", LevelDatabase.Initialize),
        new(StartOrder.StaticColliders, "PhysicSap.InitStaticColliders", PhysicSap.InitStaticColliders),
    ];

    /// <summary>
    /// Only the access to Instance matters here, so its value is discarded.
    /// </summary>
    public override void Initialize() => _ = PlayerSocialManager.Instance;

    public override void RegisterContent()
    {
        PlayerTemplate.Register();
        PlayerParticles.Register();
        BobblerRenderingHelper.RegisterTemplate();
    }

    public override void RegisterDriveCommands()
    {
        PlayerDriveCommands.Register();
        AvatarDriveCommands.Register();
    }
}
