/*
 * Checks that a building which a guest places in one go in Building mode becomes the same blocks
 * for the guest and for the host. Each test starts a host, joins it, shows a structure from
 * TestStructures through templatePlacingView and confirms it with Enter or BuildStructure.
 * TemplatePreviewMesher.instance tells where a preview really stands where a test needs that
 * position. Block expectations then run through Drive for the guest and, where the host matters,
 * through host.Drive. A preview is shown only after the guest's world is loaded.
 */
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
        // A turn adds one to a direction modulo 4 and keeps the 4 that marks the other half. At
        // turn 3 the door is 0 and 4, the bed 3 and 5 and the stair 2, while the stone keeps its
        // 12.
        for (var turn = 0; turn < 4; turn++)
        {
            // The origins lie 8 cells apart, at -12, -4, 4 and 12 from the player, so that
            // buildings 4 cells long cannot overlap whichever way they turn.
            var (origin, (right, forward)) = (PlayerCell + new Vector3Int(8 * turn - 12, 0, 6), axes[turn]);
            // The preview starts one cell too far along +x. Key A has to bring it back, because
            // the expected cells are counted from origin.
            Local.playerInterface.templatePlacingView.ShowPreview(structure, origin + new Vector3Int(1, 0, 0));
            Drive("wait 0.1\nkey A\n" + string.Concat(Enumerable.Repeat("click object RotateCW\n", turn)) + "key Enter\nwait-for building = none");
            (Vector3Int Cell, string Block, int State)[] expected =
            [
                (origin, "door", (1 + turn) % 4), (origin + Vector3Int.Up, "door", (1 + turn) % 4 + 4),
                (origin + right + forward, "bedRed", turn), (origin + right, "bedRed", (turn + 2) % 4 + 4),
                (origin + right + right, "stepWood", (3 + turn) % 4), (origin + right + right + right, "stone", 12),
            ];
            var checks = string.Join('\n', expected.Select(static e => $"wait-for block {e.Cell.X} {e.Cell.Y} {e.Cell.Z} = {e.Block}\nexpect block-state {e.Cell.X} {e.Cell.Y} {e.Cell.Z} = {e.State}"));
            // The guest has its own blocks as soon as the building ends, so it checks without
            // waiting. The host gets them over the network and may need time.
            Drive(checks.Replace("wait-for", "expect") + "\nwait 0.2");
            host.Drive(checks);
        }
    }

    /// <summary>The host would take back what is too far away, and a building must not have a hole there.</summary>
    [Fact]
    public void A_guest_builds_only_what_is_near_enough_and_then_the_host_sees_all_of_it()
    {
        var host = Host(FlatWorld + " mode=Building");
        Join();
        Drive("wait-for loaded = true\nteleport 100 66 100");
        var floor = TestStructures.Create(new(12, 1, 12), [.. new CellBox(default, new(11, 0, 11)).Select(static cell => (cell, "plankOak", (byte)0))]);
        Local.playerInterface.templatePlacingView.ShowPreview(floor, new(94, 66, 230));
        // The refusal must leave the preview open, because the same one is confirmed again from
        // nearer.
        Drive($"wait 0.2\nkey Enter\nwait-for \"{LocalizationManager.GetLocalizeData().fishingTooFar}\"\nexpect building = preview");
        var corner = TemplatePreviewMesher.instance!.GetBuildPos();
        Drive($"teleport {corner.X} {corner.Y} {corner.Z - 10}\nwait 3\nkey Enter\nwait-for building = none");
        // The host would have taken back by then what it refuses.
        host.Drive($"wait 2\nteleport {corner.X} {corner.Y} {corner.Z - 5}\nwait-for loaded = true");
        // The corners include the cells farthest from the guest, which a limit on distance would
        // take back first.
        foreach (var (x, z) in ((int, int)[])[(0, 0), (11, 0), (0, 11), (11, 11)])
            host.Drive($"expect block {corner.X + x} {corner.Y} {corner.Z + z} = plankOak");
    }

    [Fact]
    public void A_guest_who_goes_on_before_a_building_is_finished_gets_the_next_one()
    {
        Host(FlatWorld + " mode=Building");
        Join();
        Drive("wait-for loaded = true\nteleport 100 66 100");
        var floor = TestStructures.Create(new(12, 1, 12), [.. new CellBox(default, new(11, 0, 11)).Select(static cell => (cell, "plankOak", (byte)0))]);
        Local.playerInterface.templatePlacingView.ShowPreview(floor, new(100, 66, 110));
        Drive("wait 0.2");
        var (first, mesher) = (TemplatePreviewMesher.instance!.GetBuildPos(), TemplatePreviewMesher.instance);
        mesher.BuildStructure(rotation: 0);
        // Follows BuildStructure directly, with no Drive between, so that the guest is gone before
        // the 144 blocks are finished.
        Local.PerformTeleport(new(100, 66, 230));
        Drive("wait-for z = 230 within 1\nwait 3");
        Local.playerInterface.templatePlacingView.ShowPreview(floor, new(100, 66, 218));
        Drive("wait 0.2");
        var next = mesher.GetBuildPos();
        // The first floor is still air while the guest is away and is written only after the
        // return, so the second build must not have to wait for it.
        Drive($"key Enter\nwait-for block {next.X} {next.Y} {next.Z} = plankOak\nexpect block {first.X} {first.Y} {first.Z} = air\nteleport 100 66 100\nwait-for block {first.X} {first.Y} {first.Z} = plankOak");
    }
}
