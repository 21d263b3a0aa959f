namespace Tamberlyn.Game;

/// <summary>The drive commands for playing with a guest; tools/drives/README.md describes them.</summary>
static class GuestDriveCommands
{
    static GuestGame? game;

    public static void Register()
    {
        DriveCommands.RegisterAction("start-guest", static _ => static () => game = new GuestGame());
        DriveCommands.Register("guest COMMAND ...", static line =>
        {
            var command = line.TextAfterFirstWord;
            // Finds mistakes before the run, as in the other lines.
            DriveFile.Parse(line.Location, command);
            return () => (game ?? throw new DriveException("there is no guest; start-guest starts it")).Run(command);
        });
    }
}
