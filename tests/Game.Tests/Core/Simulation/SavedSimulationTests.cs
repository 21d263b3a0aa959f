/*
 * Checks what survives leaving a world and opening it again by name. Each test sets something
 * going, halts the ticks so that it cannot finish early, leaves, reopens the world and waits for
 * the rest to happen. Blocks are read after the reopened world reports that it is ready.
 */
namespace Tamberlyn.Game.Tests.Core.Simulation;

public class SavedSimulationTests : SimulationTest
{
    [Fact]
    public void Seeds_fuses_fires_and_scripts_continue_after_a_save_and_switches_are_saved_off()
    {
        var (name, runner) = (WorldEntity.Instance!.name, NetworkManager.Instance!.Runner);
        PlayerActions.PlantSeed(Cell(-6, -1, 0), (ItemSeedData)DefinitionLibrary.Instance.FindItem("birchSeed")!);
        PlayerActions.PlantSeed(Cell(-6, -1, -6), (ItemSeedData)DefinitionLibrary.Instance.FindItem("wheatSeed")!);
        Put(0, 0, -5, Blocks.lever);
        // The lever is pressed before the command block stands beside it; otherwise the script
        // would grow the seeds before the save.
        Local.Actions.InteractBlock(new HitInfo().WithBlock(Cell(0, 0, -5)));
        Put(1, 0, -5, Blocks.commandBlock);
        NetworkManager.RPC_AddScriptData(runner, Cell(1, 0, -5), "grow_all");
        Put(6, 0, 2, Blocks.dynamite);
        NetworkManager.RPC_TriggerDynamite(runner, Cell(6, 0, 2));
        Put(-7, 0, 7, Blocks.dynamite, CellState.GuestMade);
        Put(6, 0, -6, Blocks.fire);
        Put(7, 0, -6, Blocks.plankOak);
        // Leaving takes many frames, in which the fuse and the fire must not finish.
        (Ticks.CanUpdateTicks, LightDayNight.Instance!.timeSpeed) = (false, 0);
        LeaveWorld();

        UseMainContext();
        SavedWorlds.Open(name);
        Drive("wait-for world = ready");
        // Pressing the lever too early would miss the script or the sown soil, so wait until the
        // saved blocks are back.
        RunUntil(() => At(1, 0, -5) == Blocks.commandBlock && At(-6, -1, 0) == Blocks.dirtCult && At(-6, -1, -6) == Blocks.dirtCult);
        Assert.Equal((0, CellState.GuestMade), (StateAt(0, 0, -5), StateAt(-7, 0, 7)));
        Local.Actions.InteractBlock(new HitInfo().WithBlock(Cell(0, 0, -5)));
        Assert.Equal((Blocks.woodBirch, Blocks.bushWheat), (At(-6, 0, 0), At(-6, 0, -6)));
        // The crater two cells deep shows that the saved fuse burned down, and the vanished plank
        // that the fire went on.
        RunUntil(() => At(6, -2, 2) == Blocks.air && At(6, 0, -6) == Blocks.air && At(7, 0, -6) == Blocks.air);
    }

    /// <summary>Otherwise, what a stranger has poured out in the sky would come nearer with each opening.</summary>
    [Fact]
    public void A_flood_that_was_saved_midway_goes_on_when_somebody_touches_it()
    {
        var name = WorldEntity.Instance!.name;
        Ticks.CanUpdateTicks = false;
        Put(0, 0, 0, Blocks.water);
        // With the ticks halted, the water spreads by exactly these two batches.
        RunBatches(2);
        LeaveWorld();

        UseMainContext();
        SavedWorlds.Open(name);
        Drive("wait-for world = ready");
        Drive("wait 4");
        // Four seconds have passed without the water getting as far as (4, 0, 0).
        Assert.Equal((Blocks.water, Blocks.air), (At(2, 0, 0), At(4, 0, 0)));
        // Placing and removing a block next to the water wakes it up again.
        Put(3, 0, 0, Blocks.stone);
        Put(3, 0, 0, Blocks.air);
        RunUntil(() => At(6, 0, 0) == Blocks.water);
    }
}
