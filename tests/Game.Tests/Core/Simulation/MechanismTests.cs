/*
 * Checks how a signal travels over wires and what devices do with it, in a running survival world.
 * A test builds a small circuit with Put, starts a signal through Signal, a lever or the player's
 * own position, and then reads block states, light or scene objects. A device that opens or
 * switches on gains 8 in its state, so 1 becomes 9, and a further signal takes the 8 away again.
 * Coordinates are relative to the origin that the base class picked.
 */
namespace Tamberlyn.Game.Tests.Core.Simulation;

public class MechanismTests() : SimulationTest(FlatWorld + " mode=Survival")
{
    static MechanismsSystem Mechanisms => MechanismsSystem.Instance!;

    /// <summary>
    /// The starting cell may be empty: the signal goes out from it to its neighbours.
    /// </summary>
    void Signal(int x, int y, int z) => Mechanisms.ProceedSignal(Cell(x, y, z), isPressurePlate: false);

    bool IsOpen(int x, int y, int z) => CellState.IsOpen(StateAt(x, y, z));

    /// <summary>
    /// The frames after the move let the world react to the new position, so that a plate underfoot
    /// has already fired when this returns.
    /// </summary>
    void Teleport(int x, int y, int z)
    {
        Local.PerformTeleport(Cell(x, y, z) - new Vector3(0, 0.3f, 0));
        RunFrames(10);
    }

    /// <summary>
    /// The four wires at y = 0 form a ring, where a device toggled twice would end at 1 again. The
    /// gate at (4, 1, 0) touches just the gate before it, and the one at (0, 1, 0) lies straight
    /// above the start, with no wire leading up.
    /// </summary>
    [Fact]
    public void A_signal_follows_wires_through_loops_and_upwards_but_not_through_devices()
    {
        foreach (var (x, y, z) in (ReadOnlySpan<(int, int, int)>)[(1, 0, 0), (2, 0, 0), (2, 0, 1), (1, 0, 1), (2, 1, 0)])
            Put(x, y, z, Blocks.wire);
        (int X, int Y, int Z, bool IsReached)[] gates = [(3, 1, 0, true), (4, 1, 0, false), (1, 0, 2, true), (-1, 0, 0, true), (0, 1, 0, false)];
        foreach (var gate in gates)
            Put(gate.X, gate.Y, gate.Z, Blocks.gateWood, 1);
        Signal(0, 0, 0);
        Assert.All(gates, gate => Assert.Equal(gate.IsReached ? 9 : 1, StateAt(gate.X, gate.Y, gate.Z)));
    }

    [Fact]
    public void Wires_placed_by_hand_climb_walls_and_steps()
    {
        var (x, y, z) = Cell(0, 0, 0);
        Put(3, 0, 0, Blocks.stone);
        Put(4, 2, 0, Blocks.stone);
        Put(3, 3, 0, Blocks.hatch);
        Drive($"give wire 4\nteleport {x + 1} {y} {z - 3}");
        // The wires land at (1, 0, 0), (2, 0, 0), (3, 1, 0) and (3, 2, 0): along the ground,
        // diagonally up the step, then up the wall to below the hatch.
        foreach (var face in (string[])[$"{x + 1} {y - 1} {z} top", $"{x + 2} {y - 1} {z} top", $"{x + 3} {y} {z} top", $"{x + 4} {y + 2} {z} -x"])
            Drive($"aim {face}\nclick right\nwait 0.5");
        Assert.Equal(Blocks.wire, At(3, 2, 0));
        Signal(0, 0, 0);
        Assert.True(IsOpen(3, 3, 0));
    }

    [Fact]
    public void A_signal_reaches_devices_in_chunks_that_are_not_generated_yet()
    {
        var end = new Vector3Int(70, 0, 0);
        for (var x = 0; x < end.X; x++)
            Put(x, 0, 1, Blocks.wire);
        Put(end.X, 0, 1, Blocks.gateWood, 2);
        Put(end.X, 0, 2, Blocks.door, 1);
        Put(end.X, 1, 2, Blocks.door, 5);
        // A gate passes nothing on, so the door beside it needs this wire of its own.
        Put(end.X - 1, 0, 2, Blocks.wire);
        // Guards the premise: if this chunk had its block data, the test would prove nothing about
        // distant ones.
        Assert.False(ChunkProvider.SafeGet(Cell(end.X, 0, 0).X, Cell(0, 0, 0).Y, Cell(0, 0, 0).Z)!.isFilledBlockData);
        Signal(0, 0, 0);
        Assert.Equal((10, 9, 13), (StateOf(1, 0), StateOf(2, 0), StateOf(2, 1)));

        // Reads the recorded edit, since the chunk has no block data to ask.
        int StateOf(int z, int y) => WorldEntity.Instance!.Edits.GetRecordedChange(Cell(end.X, y, z))!.Value.State;
    }

    [Fact]
    public void A_signal_stops_after_a_thousand_cells()
    {
        // Fills 11 x 11 x 11 = 1331 touching cells, more than the limit of 1000. For example, i =
        // 60 gives x = 1 + 5, y = 0 and z = 5 - 5, the cell (6, 0, 0).
        for (var i = 0; i < 11 * 11 * 11; i++)
            WorldGeneration.bulkUpdateBlocksInstant.AddBlock(Cell(1 + i % 11, i / 121, i / 11 % 11 - 5), 0, BlockDataBase.WireID);
        WorldGeneration.bulkUpdateBlocksInstant.Execute();
        Put(-1, 0, 0, Blocks.hatch);
        Assert.Contains("Maximum scheme size of 1000 reached", Logged(() => Signal(0, 0, 0)));
        // The hatch touches the start and still stays shut, so a scheme that is too large switches
        // nothing, not even what lies nearest.
        Assert.False(IsOpen(-1, 0, 0));
    }

    [Fact]
    public void A_door_is_toggled_through_either_half_and_the_upper_half_follows()
    {
        Put(1, 0, 0, Blocks.door, 2);
        Put(1, 1, 0, Blocks.door, 6);
        // The lower half goes from 2 to 10 and the upper from 6 to 14. The second signal arrives
        // beside the upper half and shuts both.
        foreach (var (y, states) in (ReadOnlySpan<(int, (int, int))>)[(0, (10, 14)), (1, (2, 6))])
        {
            Signal(0, y, 0);
            RunFrames(2);
            Assert.Equal(states, (StateAt(1, 0, 0), StateAt(1, 1, 0)));
        }
        // A modified client has opened the upper half alone.
        Put(1, 1, 0, Blocks.door, 14);
        Signal(0, 0, 0);
        Assert.Equal((10, 14), (StateAt(1, 0, 0), StateAt(1, 1, 0)));

        // A half that somebody has put above a chest.
        Put(1, 0, 0, Blocks.chest);
        Put(1, 1, 0, Blocks.door, 6);
        // This cell is beside the upper half, whose missing lower half must not be written over
        // the chest.
        Signal(1, 1, 1);
        Assert.Equal(Blocks.chest, At(1, 0, 0));
    }

    [Fact]
    public void A_lever_switches_a_lantern_and_springs_back()
    {
        Put(0, 0, 0, Blocks.lever, 1);
        Put(1, 0, 0, Blocks.lanternYellowCity);
        var (lantern, hit) = (Cell(1, 0, 0), new HitInfo().WithBlock(Cell(0, 0, 0)));
        Local.Actions.InteractBlock(hit);
        RunSeconds(0.9);
        Assert.Equal((9, 15), (StateAt(0, 0, 0), (int)LightProvider.GetBlockLight(lantern.X, lantern.Y, lantern.Z)));
        // By now 2.3 seconds have passed and the lever is back, but the lantern stays lit: the
        // next press is what turns it off.
        RunSeconds(1.4);
        Assert.Equal(1, StateAt(0, 0, 0));

        Local.Actions.InteractBlock(hit);
        Assert.Equal(0, LightProvider.GetBlockLight(lantern.X, lantern.Y, lantern.Z));
        // Resets the lever at once, without waiting for its time to run out.
        Mechanisms.ClearAllTurnedSwitches();
        Assert.Equal(1, StateAt(0, 0, 0));
    }

    [Theory, InlineData(BlockDataBase.PressurePlateID, false), InlineData(BlockDataBase.WireTrapID, true)]
    public void A_plate_fires_once_per_visit_and_a_tripwire_once_ever(int trigger, bool isOpenAfterSecondVisit)
    {
        Put(0, 0, 0, BlockDataBase.Get(trigger)!);
        Put(1, 0, 0, Blocks.hatch);
        Teleport(0, 0, 0);
        // Standing still must not fire the trigger again, as a second signal would shut the hatch.
        for (var i = 0; i < 5; i++)
        {
            RunFrames();
            Assert.True(IsOpen(1, 0, 0));
        }
        Teleport(-2, 0, 0);
        Teleport(0, 0, 0);
        Assert.Equal(isOpenAfterSecondVisit, IsOpen(1, 0, 0));
    }

    [Fact]
    public void An_arrow_trap_shoots_the_way_it_faces_and_knocks_a_player_back()
    {
        Put(0, 0, 0, Blocks.arrowTrap, 1);
        Teleport(4, 0, 0);
        RunSeconds(0.5);
        // The signal comes from the side, which leaves the line of fire along x free.
        Signal(0, 0, 1);
        RunFrames(30);
        Assert.True(Player.Transform.Position.X > Cell(4, 0, 0).X + 0.1f);
        Assert.Empty(SceneObject.FindAll<ProjectileEntity>());
    }

    [Fact]
    public void Spikes_and_fireworks_end_by_themselves_and_a_rocket_stops_at_a_roof()
    {
        Put(1, 0, 0, Blocks.spikeTrap);
        Put(-1, 0, 0, Blocks.fireworks);
        Put(-1, 2, 0, Blocks.stone);
        Signal(0, 0, 0);
        RunFrames(30);
        Assert.Single(SceneObject.FindAll<SpikesHelper>());
        // The rocket was launched two cells below the stone and hangs in the stone's cell instead
        // of passing through.
        Assert.Equal(Cell(-1, 2, 0), Vector3Int.CellOf(SceneObject.FindFirst<FireworksHelper>()!.Transform.Position));
        RunSeconds(4);
        Assert.Equal((0, 0), (SceneObject.FindAll<SpikesHelper>().Count(), SceneObject.FindAll<FireworksHelper>().Count()));
    }

    [Fact]
    public void A_script_belongs_to_its_command_block()
    {
        var runner = NetworkManager.Instance!.Runner;
        Put(1, 0, 0, Blocks.commandBlock);
        NetworkManager.RPC_AddScriptData(runner, Cell(2, 0, 0), "day");
        NetworkManager.RPC_AddScriptData(runner, Cell(1, 0, 0), "\u200Bset_tick_add 0\u200B");
        // The script for (2, 0, 0) was refused, as no command block stands there. The zero-width
        // spaces around the other do not keep its command from running below.
        Assert.Equal([Cell(1, 0, 0)], Mechanisms.scripts.Keys);
        Signal(0, 0, 0);
        Assert.False(Ticks.CanAddTicks);
        Put(1, 0, 0, Blocks.empty);
        Assert.Empty(Mechanisms.scripts);
    }

    [Fact]
    public void Loading_scripts_skips_cells_outside_the_world()
    {
        var index = BlockUtil.GetIndexByWorldPosition(Cell(0, 0, 0));
        // Both impossible indexes are dropped without an error, and the text of 70 characters is
        // cut to 64.
        Mechanisms.LoadScripts([(-1, "day"), (int.MaxValue, "day"), (index, new string('x', 70))]);
        Assert.Equal([(index, new string('x', 64))], Mechanisms.GetScriptsSave());
    }
}
