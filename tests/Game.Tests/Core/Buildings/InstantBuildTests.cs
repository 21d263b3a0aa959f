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

    /// <summary>The host lets nobody change from afar what surrounds another player, and a building must not have a hole there.</summary>
    [Fact]
    public void A_guest_builds_from_afar_only_when_nobody_else_stands_on_the_site()
    {
        var host = Host(FlatWorld + " mode=Building");
        Join();
        Drive("wait-for loaded = true\nteleport 100 66 100");
        // A hall whose floor takes the place of the ground.
        var walls = new CellBox(default, new(11, 4, 11)).Where(static cell => cell.Y == 0 || cell.X is 0 or 11 || cell.Z is 0 or 11).ToArray();
        var origin = new Vector3Int(94, 65, 148);
        host.Drive("teleport 100 66 154\nwait-for grounded = true");
        Drive($"wait-for position-of {PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!.Nickname} = 100 66 154 within 1");
        Local.playerInterface.templatePlacingView.ShowPreview(TestStructures.Create(new(12, 5, 12), [.. walls.Select(static cell => (cell, "plankOak", (byte)0))]), origin);
        Drive($"wait 0.2\nkey Enter\nwait-for \"{LocalizationManager.GetLocalizeData().cantBuildHere}\"\nexpect building = preview");
        host.Drive("teleport 100 66 120");
        Drive("wait 1\nkey Enter\nwait-for building = none");
        // The host would have taken back by then what it refuses.
        host.Drive("wait 2");
        Drive("teleport 100 66 140");
        var planks = DefinitionLibrary.Instance.FindBlock("plankOak")!.id;
        RunUntil(() => new CellBox(new(94, 60, 148), new(106, 75, 160)).Count(cell => BlockProvider.Get(cell) == planks) == walls.Length);
    }
}
