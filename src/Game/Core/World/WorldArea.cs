/*
 * Gives the game's startup its hooks for the world: the data to initialize, the content to
 * register, the scene object to create and the drive commands.
 */
namespace Tamberlyn.Game;

sealed class WorldArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps => [new(StartOrder.WorldData, "WorldData.Initialize", WorldData.Initialize)];

    public override void RegisterContent()
    {
        WorldAssets.Register();
        BuildManager.Register();
    }

    public override void BuildWorldScene() => new SceneObject(nameof(WorldEntity)).Add<WorldEntity>();

    public override void RegisterDriveCommands() => WorldDriveCommands.Register();
}
