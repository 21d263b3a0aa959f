/*
 * Draws a structure in the running game, undoes one click, saves it under a name, restarts the
 * process and checks that the list opens it with as many blocks as before.
 */
namespace Tamberlyn.Game.Tests.Core.StructureEditing;

public class PlayerBuilderRestartTests : MultiplayerTest
{
    [Fact]
    public void A_structure_is_drawn_undone_saved_and_opened_again_after_a_crash()
    {
        const string OpenList = "click object Editor\nwait 0.3";
        var game = Start("builder");
        game.Drive($"{OpenList}\nclick object CreateStructure\nwait-for structure-blocks = 0\ndrag 600 560 620 440 0.2\nwait-for structure-blocks > 10");
        // The number depends on how the drag meets the grid, so it is read and not fixed.
        var count = game.Read("structure-blocks");
        game.Drive($"click 620 480\nwait-for structure-blocks > {count}\nkey Z\nwait-for structure-blocks = {count}");
        game.Drive("key F2\ntype \"Terrace\"\nkey Enter\nwait-for \"Terrace\"\nwait-for no object StructureName");

        game.Restart();
        game.Drive($"{OpenList}\nclick \"Terrace\"\nwait-for structure-blocks = {count}");
    }
}
