/*
 * Prints the cost of frames in one flat world as more is added to it: first nothing, then the
 * drops, then arrows on top of them. The stages build on each other, so their order matters, and
 * each is given time to settle before WeatherReport measures it. The inventory pages are timed
 * last, one frame each, with the drops still in the world.
 */
using System.Numerics;
using System.Runtime;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Measures the CPU time that 2000 drops and 50 arrows in view add to a frame, and the frames in which the creative inventory opens or changes its page.</summary>
static class DropReport
{
    const int Drops = 2000;
    const int DropsPerRow = 50;
    const int Arrows = 50;
    const float ArrowSpeed = 3;

    public static void Run()
    {
        PlayReport.Start("seed=7 size=Small biome=Steppe type=Flat hour=11 mode=Building", hasDriver: false);
        var player = LocalPlayer.Instance!;
        player.TeleportPlayerLPC(player.Entity.Transform.Position, Vector2.Zero);
        PlayReport.Play(8);
        WeatherReport.Measure("No drops");

        BaseData[] kinds = [.. InventoryDataBase.Natural.Take(10), .. InventoryDataBase.Furniture.Take(5), .. InventoryDataBase.ResourcesAndMaterials.Take(10)];
        // Lays the drops out in 40 rows of 50 in front of the player: the last, 1999, gets x
        // offset 24 and z offset 43. The 25 kinds take turns.
        for (var i = 0; i < Drops; i++)
            DropEntity.Spawn(SlotProvider.Create(kinds[i % kinds.Length], 1), player.Entity.Transform.Position + new Vector3(i % DropsPerRow - DropsPerRow / 2, 1, 4 + i / DropsPerRow), -1, isRandom: true);
        PlayReport.Play(2);
        WeatherReport.Measure($"{DropEntity.All.Count} drops");

        // Upwards, so that they stay in flight and in view during the measurement.
        var arrowId = ItemDataBase.Instance!.arrowWood.GetID();
        for (var i = 0; i < Arrows; i++)
            ProjectileEntity.Spawn(player.Entity.Transform.Position + new Vector3(i - Arrows / 2, 2, 40), Angles.FromEuler(-90, 0, 0), ArrowSpeed, 1, arrowId, 0, -1, 0, hideOnImpact: false);
        PlayReport.Play(0.5f);
        WeatherReport.Measure($"{DropEntity.All.Count} drops and {SceneObject.FindAll<ProjectileEntity>().Count()} arrows");
        // Counted again after the measurement, to show whether the arrows lasted through it.
        Console.WriteLine($"{SceneObject.FindAll<ProjectileEntity>().Count()} arrows were still in flight");

        var hud = player.playerInterface;
        MeasureFrame("Opening the creative inventory", hud.ShowInventory);
        foreach (var category in Enum.GetValues<InventoryCategory>())
            MeasureFrame($"Page {category}", () => hud.inventoryMenu.SelectCategory(category));
        hud.HideInventory();
        // The first opening includes just-in-time compilation, so this one shows the cost of a
        // repeated opening.
        MeasureFrame("Opening it again", hud.ShowInventory);
        App.Stop();
    }

    static void MeasureFrame(string name, Action action)
    {
        // Lets work left over from the previous action finish outside the measured frame.
        PlayReport.Play(0.2f);
        // The number of methods compiled on this thread tells how far compilation explains a slow
        // frame.
        var (start, methods) = (SimulationReport.GetThreadMilliseconds(), JitInfo.GetCompiledMethodCount(currentThread: true));
        action();
        App.RunFrame();
        Console.WriteLine($"{name}: {SimulationReport.GetThreadMilliseconds() - start:0.0} ms of thread CPU time, {JitInfo.GetCompiledMethodCount(currentThread: true) - methods} methods compiled");
    }
}
