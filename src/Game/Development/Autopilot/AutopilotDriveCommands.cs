/*
 * Binds words of a drive script to skills of the pilot. Each entry works in two stages: the outer
 * function takes the arguments from the line, and the function it returns looks up blocks and
 * items and starts the skill once a pilot exists. An unknown name therefore shows up only when the
 * command runs.
 */
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>The drive commands of the <see cref="Autopilot"/>; tools/drives/README.md lists them.</summary>
static class AutopilotDriveCommands
{
    public static void Register()
    {
        Register("walk-to X Y Z", static line =>
        {
            // This is a function, called only when the walk begins, not a finished position.
            var cell = line.Cell(1);
            return pilot => pilot.WalkTo(cell());
        });
        Register("gather KIND COUNT", static line =>
        {
            var (name, count) = (line.Word(1), line.Integer(2, 1));
            return pilot => pilot.Gather(Autopilot.FindKinds(name), count);
        });
        Register("craft KIND [COUNT]", static line =>
        {
            var (name, count) = (line.Word(1), line.Integer(2, 1));
            return pilot => pilot.Craft(Autopilot.FindKinds(name), count);
        });
        Register("take ITEM", static line =>
        {
            var name = line.Word(1);
            return pilot => pilot.Hold(FindItemOrBlock(name));
        });
        Register("place ITEM [X Y Z]", static line =>
        {
            // The count includes the command word, so "place torch" has 2 words and leaves the
            // cell null, which lets the pilot choose a spot; "place torch 4 70 9" has 5.
            var (name, cell) = (line.Word(1), line.Count > 2 ? line.Cell(2) : null);
            return pilot => cell is null ? pilot.PlaceNear(FindItemOrBlock(name)) : pilot.PlaceAt(FindItemOrBlock(name), cell());
        });
        Register("use BLOCK", static line =>
        {
            var name = line.Word(1);
            return pilot => pilot.Use(FindBlock(name));
        });
        Register("consume KIND", static line =>
        {
            var name = line.Word(1);
            return pilot => pilot.Consume(Autopilot.FindKinds(name));
        });
        Register("fill-container ITEM", static line =>
        {
            var name = line.Word(1);
            return pilot => pilot.Fill(FindItemOrBlock(name));
        });
        Register("build-hut KIND...", static line =>
        {
            // For two names the count is 3, so this reads words 1 and 2.
            var names = Enumerable.Range(1, line.Count - 1).Select(line.Word).ToArray();
            return pilot => pilot.BuildHut([.. names.SelectMany(Autopilot.FindKinds)]);
        });
        Register("go-inside", static _ => static pilot => pilot.GoInside());
        Register("fight", static _ => static pilot => pilot.FightNearest());
    }

    /// <summary>
    /// Each run gets a new pilot, so held keys and the measured mouse sensitivity don't carry over
    /// between commands.
    /// </summary>
    static void Register(string usage, Func<DriveLine, Func<Autopilot, System.Collections.IEnumerator>> read) =>
        DriveCommands.Register(usage, line => Autopilot.Command(read(line)));
}
