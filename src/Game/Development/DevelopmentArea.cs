/*
 * Adds the development tools to the game: drive commands, a memory value that is measured on each
 * read, the debug buttons of a world and three scenes built by name.
 */
namespace Tamberlyn.Game;

sealed class DevelopmentArea : GameArea
{
    public override void RegisterDriveCommands()
    {
        RandomPlayDriveCommands.Register();
        AutopilotDriveCommands.Register();
        GuestDriveCommands.Register();
        DriveValues.Register("memory", static () => ResourceUsage.Measure().Megabytes);
    }

    public override void BuildWorldScene() => DebugInterface.Build();

    public override void RegisterScenes()
    {
        Scenes.Register("gallery", Gallery.Build);
        Scenes.Register("bench", CoolMeshDrawer.Build);
        Scenes.Register("faces", MyDrawer.Build);
    }
}
