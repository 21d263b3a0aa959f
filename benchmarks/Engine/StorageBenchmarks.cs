/*
 * Each run writes 36 keys to a JSON file in a new temporary folder and saves after every key, so
 * the cost includes 36 calls of Save.
 */
using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Benchmarks;

/// <summary>The settings screen saves each of its values on its own.</summary>
[MemoryDiagnoser]
public class StorageBenchmarks
{
    readonly KeyValueStore store = new(Path.Combine(Directory.CreateTempSubdirectory("benchmark").FullName, "settings.json"));
    int value;

    [Benchmark(Description = "Save 36 settings one by one")]
    public void SaveSettings()
    {
        // A new number in each run makes every SetInt a real change.
        value++;
        for (var i = 0; i < 36; i++)
        {
            store.SetInt($"setting {i}", value);
            store.Save();
        }
    }
}
