using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Frame times of the player builder with its whole volume filled: CPU time alone, or the frame rate with a window.</summary>
static class BuilderReport
{
    public static void Run(bool hasDriver)
    {
        var folder = Directory.CreateTempSubdirectory("tamberlyn-builder");
        App.Start(new EngineOptions { Name = "Tamberlyn", GlLoader = hasDriver ? null : Tamberlyn.Benchmarks.SilentDriver.GetProcAddress, DataFolder = folder.FullName });
        GameStart.Begin(null, SceneUtil.BuilderScene);
        while (SceneObject.FindFirst<BuilderInterface>() is null)
            App.RunFrame();
        var spawner = SceneObject.FindFirst<BuilderInterface>()!.Spawner;
        WeatherReport.Measure("Empty");
        // A cube, a ladder as an example of a detailed model, and a plant.
        foreach (var name in (string[])["stone", "stair", "herbGreen"])
        {
            Fill(BlocksPalette.AllBlocks.First(block => block.Name == name));
            WeatherReport.Measure($"Full of {name}");
        }
        var frame = 0;
        WeatherReport.Measure("Refilled with cubes in every frame", () =>
        {
            spawner.History.ClearChanges();
            Fill(frame++ % 2 == 0 ? BlockDataBase.Instance.stone : BlockDataBase.Instance.sand);
        });
        App.Stop();
        folder.Delete(recursive: true);

        void Fill(BlockData block) => spawner.TrySpawnArea(PlayerBuilderBlockSpawner.Volume, new(block.id, 0));
    }
}
