/*
 * Hooks villagers into the game's start-up: templates and the definition loader are registered, a
 * start step then loads the definitions, and the world scene gets an object that carries the
 * villager system.
 */
namespace Tamberlyn.Game;

sealed class CharacterArea : GameArea
{
    public override void RegisterContent()
    {
        CharacterSMR.RegisterTemplate();
        CharacterEntity.RegisterTemplate();
        CharacterDataBase.Register();
    }

    public override IEnumerable<StartStep> StartSteps => [new(StartOrder.Characters, "CharacterDataBase.Initialize", CharacterDataBase.Initialize)];

    public override void BuildWorldScene() => new SceneObject("Villagers").Add<CharacterSystem>();

    public override void RegisterDriveCommands() => CharacterDriveCommands.Register();
}
