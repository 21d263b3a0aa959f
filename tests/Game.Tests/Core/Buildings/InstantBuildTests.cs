namespace Tamberlyn.Game.Tests.Core.Buildings;

public class InstantBuildTests : GuestTest
{
    [Fact]
    public void Doors_beds_and_stairs_turn_with_the_building_and_the_host_sees_the_same_blocks()
    {
        var host = Host(FlatWorld + " mode=Building");
        Join();
        Drive("wait-for loaded = true");
        // Per turn: the directions of the template's +x and +z in the world.
        (Vector3Int Right, Vector3Int Forward)[] axes = [(new(1, 0, 0), new(0, 0, 1)), (new(0, 0, -1), new(1, 0, 0)), (new(-1, 0, 0), new(0, 0, -1)), (new(0, 0, 1), new(-1, 0, 0))];
        var structure = TestStructures.Create(new(4, 2, 2),
            (new(0, 0, 0), "door", 1), (new(0, 1, 0), "door", 5), (new(1, 0, 1), "bedRed", 0), (new(1, 0, 0), "bedRed", 6), (new(2, 0, 0), "stepWood", 3), (new(3, 0, 0), "stone", 12));
        for (var turn = 0; turn < 4; turn++)
        {
            var (origin, (right, forward)) = (PlayerCell + new Vector3Int(8 * turn - 12, 0, 6), axes[turn]);
            Local.playerInterface.templatePlacingView.ShowPreview(structure, origin + new Vector3Int(1, 0, 0));
            Drive("wait 0.1\nkey A\n" + string.Concat(Enumerable.Repeat("click object RotateCW\n", turn)) + "key Enter\nwait-for building = none");
            (Vector3Int Cell, string Block, int State)[] expected =
            [
                (origin, "door", (1 + turn) % 4), (origin + Vector3Int.Up, "door", (1 + turn) % 4 + 4),
                (origin + right + forward, "bedRed", turn), (origin + right, "bedRed", (turn + 2) % 4 + 4),
                (origin + right + right, "stepWood", (3 + turn) % 4), (origin + right + right + right, "stone", 12),
            ];
            var checks = string.Join('\n', expected.Select(static e => $"wait-for block {e.Cell.X} {e.Cell.Y} {e.Cell.Z} = {e.Block}\nexpect block-state {e.Cell.X} {e.Cell.Y} {e.Cell.Z} = {e.State}"));
            Drive(checks.Replace("wait-for", "expect") + "\nwait 0.2");
            host.Drive(checks);
        }
    }

    /// <summary>The host would take back what is too far away, and a building must not have a hole there.</summary>
    [Fact]
    public void A_guests_building_waits_until_its_builder_comes_near_enough()
    {
        var host = Host(FlatWorld + " mode=Building");
        Join();
        Drive("wait-for loaded = true\nteleport 100 66 100");
        Local.playerInterface.templatePlacingView.ShowPreview(TestStructures.Create(new(12, 1, 12), [.. new CellBox(default, new(11, 0, 11)).Select(static cell => (cell, "plankOak", (byte)0))]), new(94, 66, 148));
        Drive("wait 0.2\nkey Enter\nwait 2");
        Assert.InRange(CountPlanks(), 0, 143);
        Drive("teleport 100 66 125");
        Drive("wait-for building = none");
        Assert.Equal(144, CountPlanks());
        host.Drive("wait 2\nteleport 100 66 140\nwait-for loaded = true");
        host.Drive("expect block 94 66 148 = plankOak\nexpect block 105 66 148 = plankOak\nexpect block 94 66 159 = plankOak\nexpect block 105 66 159 = plankOak");

        static int CountPlanks() => new CellBox(new(90, 66, 140), new(110, 66, 165)).Count(static cell => WorldEntity.Instance!.Edits.GetExpectedBlock(cell) == DefinitionLibrary.Instance.FindBlock("plankOak")!.id);
    }
}
