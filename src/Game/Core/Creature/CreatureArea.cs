/*
 * Connects creatures to the game's start: their networked templates, the loading of their
 * definitions, the scene object that updates them, and their drive commands.
 */
namespace Tamberlyn.Game;

sealed class CreatureArea : GameArea
{
    public override void RegisterContent()
    {
        CreatureEntity.RegisterTemplate();
        AgentBurning.RegisterTemplate();
    }

    public override IEnumerable<StartStep> StartSteps => [new(StartOrder.Creatures, "CreatureDataBase.Initialize", CreatureDataBase.Initialize)];

    public override void BuildWorldScene() => new SceneObject("Creatures").Add<CreatureSystem>();

    public override void RegisterDriveCommands() => CreatureDriveCommands.Register();
}
